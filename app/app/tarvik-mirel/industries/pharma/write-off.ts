/*
 * Writes off expired batches, one from its record or all at once from the note at the counter.
 * Either way a box asks first, and the quantity is set to 0 while the record stays. That is enough
 * to take a batch out of expiredStock, and so out of the note.
 */
import type { MedicineBatch } from '#data';
import { A, btn, confirmBox, count, fmx, fnum, html, type Markup, note } from '#kit';
import { can, guard, xEnter, xEnterAll } from '#records';
import { expiredStock } from './stock.ts';

/** Writes off one batch. */
export function writeOff({ id, ser, n, q }: MedicineBatch): void {
  confirmBox({
    title: `Списать партию ${ser}?`,
    text: html`${n}, ${fmx(q)} уп. Акт списания уйдёт в бухгалтерию, коды маркировки выбудут из оборота в «Честном знаке».`,
    ok: 'Списать',
    danger: true,
    onOk: () => xEnter('batch', id, { q: 0 }, () => 'Партия списана, акт отправлен в бухгалтерию'),
  });
}

/** So many expired batches are named. */
const NAMED = 3;

/** Tells what has expired and still lies there. */
export function expiredNote(): Markup | undefined {
  const batches = expiredStock();
  if (!batches.length) return;
  const list = batches.slice(0, NAMED).map(({ n, ser }) => `${n}, серия ${ser}`);
  // With five expired batches, three are named and 2 are left for the tail. With three or fewer
  // this is 0 or less, and the tail is dropped.
  const rest = batches.length - NAMED;
  return note(
    'alert',
    `Просрочено ${count(batches.length, 'партия', 'партии', 'партий')}: ${list.join('; ')}${rest > 0 ? ` и ещё ${fnum(rest)}` : ''}.`,
    'err',
    can('batch', 'edit') && btn('Списать', { cls: 'sm danger', a: 'phWoff' }),
  );
}

/** Writes off all of that. */
A.phWoff = () => {
  if (!guard('batch', 'edit')) return;
  // The list is fixed before the box opens, so exactly the batches named there are written off.
  // Those the user may not edit are left out.
  const batches = expiredStock().filter((r) => can('batch', 'edit', r));
  if (!batches.length) return;
  confirmBox({
    title: 'Списать просроченные партии?',
    text: html`${batches.map(({ n, ser, q }) => html`${n}, серия ${ser}: ${fmx(q)} уп.<br>`)}<br>Будет создан акт списания, коды выведены из оборота с причиной «уничтожение».`,
    ok: 'Списать',
    danger: true,
    onOk: () =>
      xEnterAll(
        'batch',
        'q',
        batches.map(({ id }) => [id, { q: 0 }]),
        () => 'Акт списания создан, коды выведены из оборота',
      ),
  });
};
