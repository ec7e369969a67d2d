/*
 * Draws the console's log with its search field and exports the log as CSV. The search text lives
 * in `S.audQ`: the `audQ` action stores it and refreshes, and `log` draws what `found` then
 * returns.
 */
import { AUDIT, type AuditRow } from '#data';
import { A, btn, count, eachUser, empty, findHTML, html, type Markup, panel, S } from '#kit';
import { auditRows } from '#modules/security/audit.ts';
import { csvCell, fileStamp, saveFile, xAudit } from '#records';
import { refresh } from '#shell';

declare module '#kit/state/state.ts' {
  interface State {
    /** What is searched for in the console's log. */
    audQ: string;
  }
}
eachUser(() => {
  S.audQ = '';
});

/** So many entries are shown at once. */
const SHOWN = 80;

function found(): AuditRow[] {
  const text = S.audQ.toLowerCase();
  // The three fields are searched as one text, so a match may run from the end of one into the
  // next. The cut comes after the filter: with 200 matches, `log` gets 80 rows and passes on 80 as
  // their number.
  return AUDIT.filter(({ who, what, obj }) => `${who} ${what} ${obj}`.toLowerCase().includes(text)).slice(0, SHOWN);
}

/** Who did what. */
export function log(): Markup {
  const rows = found();
  return html`<div class="toolbar">
      ${findHTML(S.audQ, 'Кто, что или объект', { in: 'audQ' }, 'Поиск в журнале', S.audQ ? rows.length : undefined)}
      <div class="grow"></div>
      ${btn('Выгрузить CSV', { icon: 'download', a: 'audCsv' })}
    </div>
    ${panel(null, rows.length ? auditRows(rows, 'Время') : empty('search', 'Ничего не найдено', 'Измените запрос'), { id: 'audit', flush: true })}`;
}

A.audQ = ({ value }: HTMLInputElement) => {
  S.audQ = value;
  refresh();
};

/** All of the log, whatever is searched for. */
const logFile = (): string =>
  `\uFEFFВремя;Кто;Действие;Объект;IP\n${AUDIT.map(({ t, who, what, obj, ip }) => [t, who, what, obj, ip].map(csvCell).join(';')).join('\n')}`;

A.audCsv = () => {
  // The text is put together before `xAudit` runs, so the entry about this export isn't in it.
  // That entry doesn't wait for the saving to end.
  void saveFile(`журнал-действий-${fileStamp()}.csv`, logFile());
  xAudit('Выгрузил журнал действий', `${count(AUDIT.length, 'строка', 'строки', 'строк')}, CSV`);
};
