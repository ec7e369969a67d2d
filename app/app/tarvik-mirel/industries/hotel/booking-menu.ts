/*
 * Opens the menu of a booking on the chart and carries out what is chosen there. The items take
 * the booking's id along, and the actions find the booking again by it. Moving in, moving out and
 * prolonging a running stay write the room's record, from which `follow` brings the bookings in
 * line. A booking whose guest hasn't moved in is changed through `rebook`.
 */
import type { HotelRoom, RoomBooking } from '#data';
import { A, dDiff, dStore, fmtD, html, type MenuItem, menuHTML, money, openPop, toast } from '#kit';
import { can, guard, undoToast, xGet, xUpdate } from '#records';
import { refresh } from '#shell';
import { bookings, clash, hbOver, leaves, nights, rebook } from './bookings.ts';

/** Tells of a booking, and offers what can be done with it. */
A.hcBar = (el) => {
  const b = bookings().find(({ id }) => id === el.dataset.id);
  if (!b) return;
  const about = `${fmtD(b.from)} — ${fmtD(leaves(b))}, ${nights(b.n)} · ${money(b.n * b.rate, { full: true })} · ${b.src}`;
  const item = (label: string, icon: string, a: string, v?: string) => ({ label, icon, a, data: { id: b.id, v } });
  const longer = item('Продлить на сутки', 'plus', 'hcExt');
  const items: Partial<Record<RoomBooking['st'], MenuItem[]>> = {
    booked: [
      item('Заселить', 'login', 'hcSt', 'in'),
      longer,
      'sep',
      { ...item('Отменить бронь', 'x', 'hcCancel'), danger: true },
    ],
    in: [item('Выселить и отправить в уборку', 'logout', 'hcSt', 'out'), longer],
  };
  const head = { head: html`<b>${b.guest} · ${b.id}</b><br>${about}` };
  // Whoever may not edit the room still gets the details. A booking that is out or cancelled has
  // no entry in `items`, so its menu is only the head too.
  const mayUse = can('hroom', 'edit', xGet('hroom', b.room));
  openPop(el, menuHTML([head, ...((mayUse && items[b.st]) || [])]), { w: 260 });
};

/**
 * An action with a booking and its room, for those who may change the room. While the menu is open, the guest may have left
 * and another one moved in.
 */
const onBooking =
  (work: (b: RoomBooking, room: HotelRoom, to?: string) => void) =>
  ({ dataset }: HTMLElement): void => {
    const b = bookings().find(({ id, st }) => id === dataset.id && st !== 'out');
    const room = xGet('hroom', b?.room);
    if (b && room && guard('hroom', 'edit', room)) work(b, room, dataset.v);
  };

/** Why nobody can move in now. */
function barred(b: RoomBooking, { n, st, guest }: HotelRoom): string | undefined {
  if (st === 'busy') return `В номере ${n} ещё живёт ${guest}`;
  if (st === 'repair') return `Номер ${n} на ремонте`;
  if (st === 'clean') return `В номере ${n} ещё идёт уборка`;
  if (dDiff(b.from)! > 0) return `Заселить можно с ${fmtD(b.from)}: бронь начинается в этот день`;
  // The day of departure no longer counts: three nights from three days ago give 0 and are
  // refused, four give 1 and pass.
  if (dDiff(leaves(b))! <= 0) return `Бронь закончилась ${fmtD(leaves(b))}`;
}

// The chart follows what the room's record says of its guest.
A.hcSt = onBooking((b, room, to) => {
  if (to === 'in') {
    const wrong = barred(b, room);
    if (wrong) return toast(wrong, 'warn');
    // The guest and the booked day of arrival are what `bookingOf` looks for, so the stay is
    // joined to this booking and no second one is added.
    const stay = { st: 'busy', guest: b.guest, from: b.from, to: dStore(leaves(b)) } as const;
    xUpdate('hroom', room.id, stay, { entry: ['Заселил гостя', `${b.guest}, номер ${room.n}`] });
    toast(`${b.guest} заселён(а) в ${room.n}. Данные гостя переданы в МВД для учёта по месту пребывания`);
  } else {
    const gone = { st: 'clean', guest: '', from: '', to: '' } as const;
    xUpdate('hroom', room.id, gone, { entry: ['Выселил гостя', `${b.guest}, номер ${room.n}`] });
    toast(`Номер ${room.n} освобождён, горничная получила задачу на уборку`);
  }
});

A.hcExt = onBooking((b, room) => {
  // Only the night after the last one is tested: two nights from the 10th end on the 12th, so the
  // night of the 12th must be free.
  if (hbOver(room.id, { from: dStore(leaves(b)), n: 1 }, b))
    return toast('Продлить нельзя: следующая ночь занята', 'warn');
  const longer = { ...b, n: b.n + 1 };
  const to = fmtD(leaves(longer));
  // For a guest who lives there the nights are counted from the record's `to`, so that is what
  // must change.
  if (b.st === 'in')
    xUpdate(
      'hroom',
      room.id,
      { to: dStore(leaves(longer)) },
      { entry: ['Продлил проживание', `${b.guest}, до ${to}`] },
    );
  else rebook(room, longer);
  refresh();
  toast(`Продлено до ${to}`);
});

A.hcCancel = onBooking((b, room) => {
  rebook(room, { ...b, st: 'cancel' });
  refresh();
  undoToast(
    `Бронь ${b.id} отменена`,
    () => {
      // The nights may have been booked again while the toast was on show.
      const rival = hbOver(room.id, b);
      if (rival) return toast(clash(rival), 'warn');
      rebook(room, b);
      refresh();
    },
    'info',
  );
});
