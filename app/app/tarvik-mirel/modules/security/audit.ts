/*
 * Shows the log of actions, narrowed by a search text and a kind, and exports it as CSV. The
 * search field and the chips call actions that change the shared state in wanted and then refresh,
 * so audit() runs again and draws what found() lets through. The same cells() feed both the search
 * and the export, which keeps both in step with the columns. Wrapping xAudit makes an open log
 * redraw when an entry is added.
 */
import { AUDIT, type AuditRow } from '#data';
import {
  $,
  A,
  av,
  chips,
  count,
  eachUser,
  empty,
  findHTML,
  html,
  type Markup,
  named,
  panel,
  pill,
  tableHTML,
  tile,
} from '#kit';
import { fileStamp, saveFile, toCSV, xAudit, xRedraw } from '#records';
import { refresh } from '#shell';

const isAgent = ({ who }: AuditRow): boolean => /агент|контролёр/i.test(who);
const isUnknown = ({ who }: AuditRow): boolean => who === 'Неизвестный';

/** Tells of a row whether one of its words begins so. */
function speaksOf(...beginnings: string[]) {
  // A beginning counts only where no letter stands before it, so «ключ» finds «Ключ отозван» but
  // not «включил». The lookbehind does the work of \b, which knows no Cyrillic letters. The
  // beginnings go into the pattern unescaped, and that is why [её] works as a choice of letters.
  const any = new RegExp(`(?<!\\p{L})(${beginnings.join('|')})`, 'iu');
  return ({ what, obj }: AuditRow): boolean => any.test(`${what} ${obj}`);
}

/**
 * Kinds may overlap: a row with «Неудачный вход» belongs to both 'failed' and 'access', since
 * «вход» begins a word there too.
 */
const KINDS: [id: string, label: string, has: (row: AuditRow) => boolean][] = [
  ['all', 'Все', () => true],
  ['people', 'Люди', (row) => !isAgent(row) && !isUnknown(row)],
  ['agents', 'AI-агенты', isAgent],
  ['money', 'Деньги', speaksOf('₽', 'плат[её]ж', 'оплат', 'бюджет', 'сч[её]т', 'оклад', 'зарплат')],
  ['access', 'Доступ', speaksOf('доступ', 'вход', 'сеанс', 'пользовател', 'парол', 'секрет', 'ключ', '2fa')],
  ['failed', 'Ошибки входа', speaksOf('неудачный вход')],
];

/** A row as texts, in the order of the columns. */
const cells = ({ t, who, what, obj, ip }: AuditRow): string[] => [t, who, what, obj, ip];

/** What the log is narrowed down to. */
let wanted: { text: string; kind: string };
eachUser(() => {
  wanted = { text: '', kind: 'all' };
});

function found(): AuditRow[] {
  const text = wanted.text.trim().toLowerCase();
  const [, , has] = KINDS.find(([id]) => id === wanted.kind)!;
  // An empty text is part of every string, so without a search the kind alone decides. The line
  // break between cells keeps a search from matching across the border of two columns.
  return AUDIT.filter((row) => has(row) && cells(row).join('\n').toLowerCase().includes(text));
}

/** The picture of whoever did it. */
export const auditFace = (row: AuditRow): Markup =>
  isUnknown(row) ? tile('alert', 'err', 28) : isAgent(row) ? tile('bot', 'acc', 28) : av(row.who);

/** Entries of the log as a table. */
export const auditRows = (list: AuditRow[], when = 'Когда'): Markup =>
  tableHTML(
    [
      { l: when, r: ({ t }) => html`<span class="muted num">${t}</span>` },
      { l: 'Кто', r: (row) => named(auditFace(row), row.who) },
      { l: 'Действие', r: ({ what, sev }) => pill(what, sev === 'acc' ? 'info' : sev) },
      { l: 'Объект', cls: 'cut', k: 'obj' },
      { l: 'IP', cls: 'extra', r: ({ ip }) => html`<code>${ip}</code>` },
    ],
    list,
  );

export function audit(): Markup {
  const list = found();
  return html`<div class="toolbar">
      ${findHTML(wanted.text, 'Кто, что, объект', { in: 'auditFind' }, 'Поиск в журнале', wanted.text.trim() ? list.length : undefined)}
      ${chips(
        KINDS.map(([id, label]) => [id, label]),
        wanted.kind,
        'auditKind',
      )}
    </div>
    ${panel(null, list.length ? auditRows(list) : empty('search', 'Ничего не найдено', 'Измените запрос или посмотрите все записи журнала'), { id: 'audit', flush: true })}`;
}

A.auditFind = ({ value }: HTMLInputElement) => {
  wanted.text = value;
  refresh();
};

A.auditKind = ({ dataset }) => {
  wanted.kind = dataset.v!;
  refresh();
};

A.auditExport = () => {
  // The whole log is exported, whatever wanted says. Its rows are read before xAudit runs, so the
  // file doesn't hold the entry about its own export.
  void saveFile(`audit-${fileStamp()}.csv`, toCSV(['Когда', 'Кто', 'Действие', 'Объект', 'IP'], AUDIT.map(cells)));
  xAudit('Выгрузил журнал действий', `${count(AUDIT.length, 'строка', 'строки', 'строк')}, CSV`);
};

/** Whoever looks at the log sees what comes into it. */
xAudit.wrap((inner) => (...entry) => {
  // The entry goes in first, so that the redraw can show it. The panel's id 'audit' tells whether
  // the log is on the page.
  inner(...entry);
  if ($('#audit')) xRedraw();
});
