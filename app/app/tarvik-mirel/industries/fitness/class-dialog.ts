import { type ClassGuest, FCL, type GroupClass, type Membership } from '#data';
import { $, A, btn, dDiff, html, type Markup, note, openModal, patch, setModal, toast, topModal } from '#kit';
import {
  type AnyField,
  can,
  current,
  formId,
  formOf,
  guard,
  startForm,
  undoToast,
  xCtl,
  xGet,
  xRef,
  xRows,
  xUpdate,
} from '#records';
import { refresh } from '#shell';

export const isFull = ({ who, cap }: GroupClass): boolean => who.length >= cap;

const classOf = (id: string | undefined): GroupClass | undefined => FCL.find((c) => c.id === id);

/** The memberships that let somebody in today. */
const valid = (): Membership[] =>
  xRows('member').filter(({ st, from, to }) => st === 'active' && dDiff(from)! <= 0 && dDiff(to)! >= 0);

/** The name may have been mended since the booking. */
const nameOf = ({ n, member }: ClassGuest): string => xGet('member', member)?.n ?? n;

/** The membership on which the guest's visit counts: where the booked one has ended, the one that was sold since then. */
function membershipOf(guest: ClassGuest): Membership | null {
  const booked = xGet('member', guest.member);
  if (guest.came) return booked;
  const now = valid().filter(({ n }) => n === nameOf(guest));
  return now.find((r) => r === booked) ?? now[0] ?? booked;
}

const about = ({ hall, coach, who, cap }: GroupClass): string => `${hall} · ${coach} · ${who.length} из ${cap}`;

function guestLine(guest: ClassGuest, i: number, id: string): Markup {
  const name = nameOf(guest);
  const barred = !can('member', 'edit');
  return html`<label class="item">
    <input type="checkbox" aria-label="Пришёл: ${name}" data-ch="fitCame" data-class="${id}" data-i="${i}"${guest.came && html` checked`}${barred && html` disabled`}>
    <div><b>${name}</b><small>${guest.came ? 'Отмечен по QR' : 'Записан'}</small></div>
  </label>`;
}

const guests = ({ id, who }: GroupClass): Markup => html`${who.map((guest, i) => guestLine(guest, i, id))}`;

/** Draws the open dialog. Who else can be booked stands below the names, so that nobody has to scroll for it. */
function show(c: GroupClass): void {
  const names = new Set(c.who.map(nameOf));
  const others = new Set(valid().filter(({ n }) => !names.has(n)));
  const [next] = others;
  const ro = !can('member', 'edit');
  // A club has many clients, so they are found by typing.
  const filter = (r: Membership) => others.has(r);
  const who: AnyField = { k: 'who', l: 'Клиент', t: 'ref', ref: 'member', req: true, ro, filter };
  const fid = formId();
  const closed = isFull(c)
    ? 'Мест нет: новые записи попадут в лист ожидания'
    : !next && 'Все активные клиенты уже записаны';
  const foot = closed
    ? html`<div class="grow">${note('info', closed)}</div>`
    : html`<div class="row grow">
        <div class="grow">${xCtl(who, next.id, {}, fid)}</div>
        ${btn('Записать', { cls: 'pri', a: 'fitAdd', data: { id: c.id }, disabled: ro })}
      </div>`;
  setModal(guests(c), foot, undefined, about(c));
  const root = topModal()!;
  startForm({ t: '', mode: 'create', root, fid, fields: { who }, first: { who: next?.id } });
  $('.pick', root)?.focus();
}

/** A new membership may have the number of one that was deleted for good. Who was booked with that stays, without one. */
export function leaveGuests({ id }: Membership): void {
  for (const guest of FCL.flatMap(({ who }) => who)) if (guest.member === id) delete guest.member;
}

A.fitOpen = ({ dataset }) => {
  const c = classOf(dataset.id);
  if (!c) return;
  openModal({ title: `${c.n}, ${c.tm}`, sub: about(c), size: 'sm', data: c.id });
  show(c);
};

/** Marks whether a guest has come. It counts as a visit. */
function mark(guest: ClassGuest, came: boolean): void {
  const r = membershipOf(guest);
  guest.came = came;
  if (!r) return;
  guest.member = r.id;
  const [vis, deed] = came ? [r.vis + 1, 'Отметил визит'] : [r.vis - 1, 'Снял отметку о визите'];
  xUpdate('member', r.id, { vis }, { entry: [deed, xRef('member', { ...r })] });
}

A.fitAdd = (button) => {
  const c = classOf(button.dataset.id);
  const r = xGet('member', current(formOf(button)!, 'who'));
  if (!c || !r || !guard('member', 'edit', r)) return;
  if (isFull(c)) return toast('Мест нет', 'warn');
  const guest: ClassGuest = { n: r.n, member: r.id };
  c.who.push(guest);
  show(c);
  $('.body > :last-child', topModal())!.scrollIntoView({ block: 'nearest' });
  refresh();
  undoToast(`${r.n} записан(а) на «${c.n}»`, () => {
    if (guest.came) mark(guest, false);
    c.who = c.who.filter((one) => one !== guest);
    if (topModal()?.data === c.id) show(c);
    refresh();
  });
};

A.fitCame = (box: HTMLInputElement) => {
  const c = classOf(box.dataset.class);
  const guest = c?.who[Number(box.dataset.i)];
  if (!guest || !guard('member', 'edit', membershipOf(guest))) return;
  mark(guest, box.checked);
  patch($('.body', topModal())!, guests(c));
};
