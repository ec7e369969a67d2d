/*
 * Registers the trash screen, which lists deleted records of all known types with a button to
 * bring each one back. `render` reads the entries anew each time, draws at most `MOST` of them and
 * says how many more there are.
 */
import { ago, btn, count, empty, html } from '#kit';
import { ENT, type TrashEntry, trashed, xLead, xTitle } from '#records';
import { mNav, mRow, mSec } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';

/** So many entries are shown, the latest. */
const MOST = 60;

const row = ({ tid, t, r, at }: TrashEntry) =>
  mRow({
    lead: xLead(t, r, 36),
    title: xTitle(t, r),
    sub: `${ENT[t]!.one}, ${ago(at)}`,
    right: btn('Вернуть', { a: 'xTrashRestore', data: { id: tid }, about: xTitle(t, r) }),
  });

MS.xtrash = {
  title: 'Корзина',
  desc: 'Удалённые записи хранятся 30 дней: их можно вернуть или удалить навсегда.',
  hints: ['Восстановить', 'Удалить навсегда'],
  render() {
    // `row` reads `ENT[t]` without a check, so entries of a type that isn't there are dropped
    // first, and the counts below leave them out too.
    const entries = trashed().filter(({ t }) => ENT[t]);
    // With 75 entries this is 15 and the note appears; with 40 it is -20 and the note is left out.
    const older = entries.length - MOST;
    if (!entries.length)
      return html`${mNav('Корзина')}${empty('trash', 'Корзина пуста', 'Удалённые записи появятся здесь')}`;
    return html`${mNav('Корзина', btn('Очистить', { cls: 'ghost danger', a: 'xTrashEmpty' }))}
      ${mSec(count(entries.length, 'запись', 'записи', 'записей'), entries.slice(0, MOST).map(row))}
      ${older > 0 && html`<p class="muted">Показаны последние ${MOST}. Ещё ${older} появятся, когда вы вернёте или удалите эти</p>`}`;
  },
};
