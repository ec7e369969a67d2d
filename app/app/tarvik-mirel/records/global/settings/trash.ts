/*
 * Shows deleted records and lets the user restore them, purge one or empty the trash. Drawing
 * starts from `trashed()`, narrows it by the shared `query` and builds the table. The buttons
 * carry only an entry's `tid`, and the handlers look the entry up again when clicked. Entries past
 * their term are purged by the loading hook, not by drawing.
 */
import {
  A,
  ago,
  av,
  btn,
  confirmBox,
  count,
  DAY,
  dropSecondClick,
  eachUser,
  empty,
  findHTML,
  html,
  ibtn,
  type Markup,
  mobileOn,
  named,
  note,
  panel,
  tableHTML,
  tag,
  toast,
} from '#kit';
import { refresh } from '#shell';
import { ENT } from '../../descriptor/registry.ts';
import { guard } from '../../engine/allow.ts';
import { idOf, xTitle } from '../../engine/lookup.ts';
import { xPurge } from '../../engine/operations/delete.ts';
import { xRestore } from '../../engine/operations/restore.ts';
import { TRASH, type TrashEntry, trashed } from '../../engine/trash.ts';
import { xLead } from '../../fields/lead.ts';
import { whenLoaded } from '../../storage/demo-value.ts';

/**
 * In days. The note above the table spells the number out in its text, so both must change
 * together.
 */
const KEPT = 30;

whenLoaded(() => {
  // The loop goes over a copy, so that purging cannot disturb it by changing `TRASH`.
  for (const { tid, at } of [...TRASH]) if (Date.now() - at >= KEPT * DAY) xPurge(tid);
});

/** What is searched for in the trash. */
let query: string;
eachUser(() => {
  query = '';
});

/**
 * An entry that has gone since the page was drawn gives `undefined`, and the handlers then leave
 * the records alone.
 */
const mine = (id = ''): TrashEntry | undefined => trashed().find(({ tid }) => tid === id);

/**
 * An entry of a type that `ENT` does not know is left out. The table relies on this when it reads
 * `ENT[t]!`.
 */
const found = ({ t, r }: TrashEntry): boolean =>
  !!ENT[t] && `${xTitle(t, r)} ${ENT[t].one}`.toLowerCase().includes(query.trim().toLowerCase());

/**
 * Only full days count: after two and a half days, 30 - 2 gives 28. A page left open past the term
 * shows 0, not a negative number.
 */
const left = ({ at }: TrashEntry): string =>
  count(Math.max(0, KEPT - Math.floor((Date.now() - at) / DAY)), 'день', 'дня', 'дней');

const table = (entries: readonly TrashEntry[]): Markup =>
  tableHTML(
    [
      {
        l: 'Запись',
        cls: 'cut',
        r: ({ t, r }) => named(xLead(t, r, 30), xTitle(t, r), idOf(t, r)),
      },
      { l: 'Тип', r: ({ t }) => tag(ENT[t]!.one) },
      { l: 'Удалил', cls: 'extra', r: ({ who }) => html`<span class="who">${av(who, 22)} ${who}</span>` },
      { l: 'Когда', r: ({ at }) => html`<span class="num">${ago(at)}</span>` },
      { l: 'Удалится через', r: (entry) => html`<span class="num">${left(entry)}</span>` },
      {
        l: '',
        num: true,
        r: ({ tid, t, r }) =>
          html`${btn('Восстановить', { icon: 'undo', cls: 'sm', a: 'xTrashRestore', data: { id: tid }, about: xTitle(t, r) })}${ibtn(
            'trash',
            'xTrashPurge',
            'Удалить навсегда',
            { s: 16, data: { id: tid }, about: xTitle(t, r) },
          )}`,
      },
    ],
    entries,
    { cls: 'trash' },
  );

/** The deleted records, and the ways back and out. */
export function xTrashHTML(): Markup {
  // Both lists are needed: `all` tells whether the trash is empty, `entries` whether the search
  // found anything. The search field therefore stays when nothing matches.
  const all = trashed();
  const entries = all.filter(found);
  const content = html`<div class="trash-search">${findHTML(query, 'Найти в корзине', { in: 'xTrashQ' }, 'Поиск в корзине', query ? entries.length : undefined)}</div>
    ${entries.length ? table(entries) : empty('search', 'Ничего не найдено')}`;
  return html`${note(
    'info',
    'Удалённые записи хранятся 30 дней, затем удаляются навсегда. Восстановленная запись вернётся на прежнее место со всей историей и комментариями.',
  )}
  ${
    all.length
      ? panel('Корзина', content, { flush: true, acts: btn('Очистить корзину', { cls: 'danger', a: 'xTrashEmpty' }) })
      : panel(
          'Корзина',
          empty('trash', 'Корзина пуста', 'Удалённые сделки, задачи, счета и другие записи появятся здесь'),
        )
  }`;
}

A.xTrashQ = (field: HTMLInputElement) => {
  query = field.value;
  refresh();
};

A.xTrashRestore = ({ dataset: { id } }) => {
  const entry = mine(id);
  if (entry) xRestore(entry.tid);
  // The next record has come beneath the pointer.
  dropSecondClick();
};

A.xTrashPurge = ({ dataset: { id } }) => {
  const entry = mine(id);
  // The right to delete is checked before the question is asked, so a refused user sees no dialog.
  if (!entry || !guard(entry.t, 'delete', entry.r)) return;
  confirmBox({
    title: 'Удалить навсегда?',
    text: `«${xTitle(entry.t, entry.r)}» нельзя будет восстановить.`,
    ok: 'Удалить навсегда',
    danger: true,
    onOk() {
      xPurge(entry.tid);
      refresh();
      toast('Запись удалена навсегда', 'info');
    },
  });
};

A.xTrashEmpty = () => {
  // One record that may not be deleted stops the whole action. It covers all of `trashed()`,
  // whatever the search has narrowed the table to.
  if (!trashed().every(({ t, r }) => guard(t, 'delete', r))) return;
  const records = count(trashed().length, 'запись будет удалена', 'записи будут удалены', 'записей будут удалены');
  confirmBox({
    title: 'Очистить корзину?',
    text: mobileOn() ? 'Записи удалятся навсегда, восстановить их будет нельзя.' : `${records} навсегда.`,
    ok: mobileOn() ? 'Удалить навсегда' : 'Очистить',
    danger: true,
    onOk() {
      for (const { tid } of trashed()) xPurge(tid);
      refresh();
      toast('Корзина очищена', 'info');
    },
  });
};
