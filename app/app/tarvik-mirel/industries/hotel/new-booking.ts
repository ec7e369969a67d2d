/*
 * Asks for the guest, nights, channel and price after a click on a free day, and enters the
 * booking through `book`. The nights are tested three times: one night before the form opens, the
 * chosen number in its field, and again on confirming.
 */
import { HB_SRC } from '#data';
import { A, dStore, fmtD, money, parseRu, toast } from '#kit';
import { guard, xAsk, xGet } from '#records';
import { refresh } from '#shell';
import { book, clash, hbOver, nights } from './bookings.ts';

/** Books a room from the day on that was clicked. */
A.hcNew = ({ dataset: { id, day } }) => {
  const room = xGet('hroom', id);
  const from = dStore(parseRu(day));
  if (!room || !from || !guard('hroom', 'edit', room)) return;
  if (room.st === 'repair') return toast(`Номер ${room.n} на ремонте`, 'warn');
  // Gives the message itself, or undefined where the nights are free, so it can serve as the
  // field's check.
  const taken = (n: number): string | undefined => {
    const rival = hbOver(room.id, { from, n });
    return rival && clash(rival);
  };
  if (taken(1)) return toast('На эту дату номер занят', 'warn');
  xAsk({
    title: `Бронь: номер ${room.n}`,
    sub: `Заезд ${fmtD(from)} · ${room.type}`,
    ok: 'Забронировать',
    fields: [
      { k: 'g', l: 'Гость или компания', req: true, max: 60 },
      { k: 'n', l: 'Ночей', t: 'number', def: 2, min: 1, max: 30, check: taken },
      { k: 'src', l: 'Канал', t: 'select', opts: HB_SRC, def: 'Телефон' },
      { k: 'rate', l: 'Цена за ночь', t: 'money', def: room.rate, min: 0 },
    ],
    onOk({ g, n, src, rate }) {
      // An empty field isn't checked.
      const wrong = taken(n || 1);
      if (wrong) return toast(wrong, 'warn');
      // A price left empty or at 0 becomes the room's own in `book`, so the toast reads it from
      // `b`.
      const b = book(room, { from, n: n || 1, guest: g, st: 'booked', src, rate });
      refresh();
      toast(`Бронь ${b.id}: ${g}, ${nights(b.n)} на ${money(b.n * b.rate, { full: true })}`);
    },
  });
};
