/*
 * Runs the dialog of a class, in which guests are marked as come and further clients are booked.
 * Each action finds the class by the id in the clicked element, changes it through the functions
 * of bookings.ts and then draws from the stored data again. Drawing fills a dialog that is already
 * open, so opening comes first.
 */
import type { ClassGuest, GroupClass, Membership } from '#data';
import { $, A, btn, html, type Markup, note, openModal, patch, setModal, toast, topModal } from '#kit';
import { type AnyField, can, current, formId, formOf, guard, startForm, undoToast, xCtl, xGet } from '#records';
import { refresh } from '#shell';
import { book, bookable, classOf, isFull, mark, membershipOf, nameOf, unbook } from './bookings.ts';

const about = ({ hall, coach, who, cap }: GroupClass): string => `${hall} · ${coach} · ${who.length} из ${cap}`;

function guests({ id, who }: GroupClass): Markup {
  const line = (guest: ClassGuest, i: number) => {
    const name = nameOf(guest);
    // The right is checked on the membership that the visit would count on, which can be a newer
    // one than that of the booking. `fitCame` checks the same one again.
    const barred = !can('member', 'edit', membershipOf(guest));
    return html`<label class="item">
      <input type="checkbox" aria-label="Пришёл: ${name}" data-ch="fitCame" data-class="${id}" data-i="${i}"${guest.came && html` checked`}${barred && html` disabled`}>
      <div><b>${name}</b><small>${guest.came ? 'Отмечен по QR' : 'Записан'}</small></div>
    </label>`;
  };
  return html`${who.map(line)}`;
}

/** Draws the open dialog. Who else can be booked stands below the names, so that nobody has to scroll for it. */
function show(id: string): void {
  const c = classOf(id);
  if (!c) return;
  const others = new Set(bookable(c));
  // Takes the first member of the set, or `undefined` when nobody is left to book.
  const [next] = others;
  const closed = isFull(c)
    ? 'Мест нет: новые записи попадут в лист ожидания'
    : !next && 'Все активные клиенты уже записаны';
  // Past this return `next` is sure to exist, since a missing one has set `closed`. The form below
  // relies on that for its first value.
  if (closed)
    return void setModal({
      sub: about(c),
      body: guests(c),
      foot: html`<div class="grow">${note('info', closed)}</div>`,
    });

  const ro = !can('member', 'edit');
  // A club has many clients, so they are found by typing.
  const filter = (r: Membership) => others.has(r);
  const who: AnyField = { k: 'who', l: 'Клиент', t: 'ref', ref: 'member', req: true, ro, filter };
  const fid = formId();
  const foot = html`<div class="row grow">
    <div class="grow">${xCtl(who, next.id, {}, fid)}</div>
    ${btn('Записать', { cls: 'pri', a: 'fitAdd', data: { id }, disabled: ro })}
  </div>`;
  setModal({ sub: about(c), body: guests(c), foot });
  const root = topModal()!;
  // The form is started only after `setModal` has put its field into the dialog. `fid` ties the
  // two together.
  startForm({ t: '', mode: 'create', root, fid, fields: { who }, first: { who: next.id } });
  $('.pick', root)!.focus();
}

A.fitOpen = ({ dataset }) => {
  const c = classOf(dataset.id);
  if (!c) return;
  openModal({ title: `${c.n}, ${c.tm}`, sub: about(c), size: 'sm', data: c.id });
  show(c.id);
};

A.fitAdd = (button) => {
  const c = classOf(button.dataset.id);
  const r = xGet('member', current(formOf(button)!, 'who'));
  if (!c || !r || !guard('member', 'edit', r)) return;
  if (isFull(c)) return toast('Мест нет', 'warn');
  const { id } = c;
  // `book` stores this name with the guest, and `unbook` searches for the stored one, so undoing
  // works even if the client is renamed in between.
  const name = r.n;
  book(c, r);
  show(id);
  $('.body > :last-child', topModal())!.scrollIntoView({ block: 'nearest' });
  refresh();
  undoToast(`${name} записан(а) на «${c.n}»`, () => {
    unbook(id, name);
    // By the time of the undo the dialog may be closed or show another class, which must not be
    // overwritten.
    if (topModal()?.data === id) show(id);
    refresh();
  });
};

A.fitCame = (box: HTMLInputElement) => {
  const c = classOf(box.dataset.class);
  const guest = c?.who[Number(box.dataset.i)];
  if (!guest || !guard('member', 'edit', membershipOf(guest))) return;
  mark(c.id, Number(box.dataset.i), box.checked);
  // Only the names are drawn again, so a client already picked in the footer stays. Marking leaves
  // the number of guests, and with it the subtitle, unchanged.
  patch($('.body', topModal())!, guests(classOf(c.id)!));
};
