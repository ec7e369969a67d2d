import { type ClassGuest, FCL, type GroupClass, type Membership } from '#data';
import { $, A, btn, dDiff, html, type Markup, note, openModal, patch, sel, toast, topModal } from '#kit';
import { can, guard, xGet, xRef, xRows, xUpdate } from '#records';
import { refresh } from '#shell';

export const isFull = ({ who, cap }: GroupClass): boolean => who.length >= cap;

const classOf = (id: string | undefined): GroupClass | undefined => FCL.find((c) => c.id === id);

/** The memberships that let somebody in today. */
const valid = (): Membership[] => xRows('member').filter(({ st, to }) => st === 'active' && dDiff(to)! >= 0);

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

/** Stands below the names, so that nobody has to scroll for it. */
function booking(c: GroupClass): Markup {
  const say = (text: string) => html`<div class="grow">${note('info', text)}</div>`;
  if (isFull(c)) return say('Мест нет: новые записи попадут в лист ожидания');
  const names = new Set(c.who.map(nameOf));
  const others = valid().filter(({ n }) => !names.has(n));
  if (!others.length) return say('Все активные клиенты уже записаны');
  const options = others.map(({ id, n, plan }) => [id, `${n} · ${plan}`] as const);
  const barred = !can('member', 'edit');
  return html`<div class="row grow">
    <div class="grow">${sel('fitWho', options, undefined, html`aria-label="Клиент"`)}</div>
    ${btn('Записать', { cls: 'pri', a: 'fitAdd', data: { id: c.id }, disabled: barred })}
  </div>`;
}

A.fitOpen = ({ dataset }) => {
  const c = classOf(dataset.id);
  if (!c) return;
  const dialog = openModal({ title: `${c.n}, ${c.tm}`, sub: about(c), size: 'sm', body: guests(c), foot: booking(c) });
  $('#fitWho', dialog)?.focus();
};

/** Brings the open dialog up to date. */
function show(c: GroupClass): void {
  const dialog = topModal()!;
  dialog.ariaDescription = about(c);
  patch($('header p', dialog)!, html`${about(c)}`);
  patch($('.body', dialog)!, guests(c));
  patch($('footer', dialog)!, booking(c));
}

A.fitAdd = ({ dataset }) => {
  const c = classOf(dataset.id);
  const r = xGet('member', $<HTMLSelectElement>('#fitWho')?.value);
  if (!c || !r || !guard('member', 'edit', r)) return;
  if (isFull(c)) return toast('Мест нет', 'warn');
  c.who.push({ n: r.n, member: r.id });
  show(c);
  $('.body > :last-child', topModal())!.scrollIntoView({ block: 'nearest' });
  refresh();
  toast(`${r.n} записан(а) на «${c.n}»`);
};

A.fitCame = (box: HTMLInputElement) => {
  const c = classOf(box.dataset.class);
  const guest = c?.who[Number(box.dataset.i)];
  if (!c || !guest) return;
  const r = membershipOf(guest);
  if (!guard('member', 'edit', r)) return;
  guest.came = box.checked;
  if (r) {
    guest.member = r.id;
    const [vis, deed] = guest.came ? [r.vis + 1, 'Отметил визит'] : [r.vis - 1, 'Снял отметку о визите'];
    xUpdate('member', r.id, { vis }, { entry: [deed, xRef('member', { ...r })] });
  }
  show(c);
};
