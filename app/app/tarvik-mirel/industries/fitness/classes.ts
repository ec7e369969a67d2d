/*
 * Draws today's classes as a grid with a column per hall, below figures on how full they are. A
 * click on a class opens its dialog through `fitOpen`, which the import of class-dialog.ts
 * registers.
 */
import { FCL, type GroupClass, HALLS } from '#data';
import { A, html, inStatus, type Markup, sum, type Tone, toast } from '#kit';
import { xRows } from '#records';
import { vxGrid } from '../engine/time-grid.ts';
import { figures } from '../engine/vmod.ts';
import { isFull } from './bookings.ts';
import './class-dialog.ts';

function tone(c: GroupClass): Tone | undefined {
  if (isFull(c)) return 'err';
  // With 20 places, 14 guests are exactly 0.7 and get no tone, while 15 do. Full classes have
  // returned before.
  return c.who.length / c.cap > 0.7 ? 'acc' : undefined;
}

/** The classes of today by hall. */
export function fitClasses(): Markup {
  // Guests and places are summed before dividing, so large classes weigh more: 10 of 10 and 10 of
  // 30 make 50%.
  const booked = sum(FCL.map(({ who }) => who.length));
  const places = sum(FCL.map(({ cap }) => cap));
  return html`
    ${figures([
      ['Занятий сегодня', FCL.length, `${FCL.filter(isFull).length} без мест`, 'dumbbell'],
      ['Заполняемость', `${Math.round((booked / places) * 100)}%`, 'по записи в приложении', 'gauge'],
      ['Активных абонементов', inStatus(xRows('member'), 'active'), 'вход по QR', 'qr'],
    ])}
    ${vxGrid({
      cols: HALLS.map((hall) => ({ k: hall, l: hall })),
      from: 8,
      to: 21,
      step: 30,
      now: true,
      empty: 'vxFitNew',
      items: FCL.map((c) => ({
        col: c.hall,
        tm: c.tm,
        dur: c.dur,
        t: c.n,
        s: `${c.coach} · ${c.who.length}/${c.cap}`,
        tone: tone(c),
        st: isFull(c) ? 'мест нет' : undefined,
        use: { a: 'fitOpen', id: c.id },
      })),
    })}`;
}

A.vxFitNew = ({ dataset: { col, tm } }) =>
  toast(`Новое занятие в «${col}» в ${tm}: расписание меняет администратор клуба`, 'info');
