/*
 * Draws a grid of workers against the last three days, with their hours and whether the client has
 * confirmed them. table() narrows the shifts to those days and groups them by worker, and cell()
 * decides what a single day shows. A.osTsSend answers the button above the grid with a message
 * about the clients concerned.
 */
import { OSS_ST, type StaffShift } from '#data';
import {
  A,
  av,
  btn,
  dateStr,
  dDiff,
  empty,
  fmtD,
  fmx,
  groupBy,
  html,
  labelOf,
  type Markup,
  named,
  panel,
  pill,
  plural,
  tableHTML,
  toast,
} from '#kit';
import { hoursOf, isToConfirm } from '#record-types/outstaffing/hours.ts';
import { opens, xRows } from '#records';

/** A worker with their shifts of the three days. */
type Line = [who: string, shifts: StaffShift[]];

const hours = (n: number): string => `${fmx(n)} ч`;

/**
 * The order of the checks matters: a no-show is told apart first, and only then does a shift
 * without hours fall back to the label of its status. What is left has hours and becomes a button
 * that opens the shift.
 */
function cell(r: StaffShift | undefined): Markup {
  if (!r) return html`<span class="muted">—</span>`;
  if (r.st === 'noshow') return pill('Невыход', 'err');
  if (!r.hrs) return html`<span class="muted">${labelOf(OSS_ST, r.st)}</span>`;
  return btn(hours(r.hrs), {
    cls: `sm ${r.ok ? 'toned ok' : ''}`,
    data: opens('osshift', r.id),
    title: r.ok ? 'Подтверждено клиентом' : 'Ещё не подтверждено клиентом',
    about: `${r.who}, ${fmtD(r.date, { rel: true })}, ${r.ok ? 'подтверждено' : 'не подтверждено'}`,
  });
}

function table(shifts: readonly StaffShift[]): Markup {
  // Where dDiff gives no number, 1 stands in, which lies outside the window and drops the shift.
  const recent = shifts.filter(({ date }) => [-2, -1, 0].includes(dDiff(date) ?? 1));
  // A Map keeps the last value set for a key, so going backwards lets the client of a worker's
  // first shift win: of A, then B, it keeps A.
  const clients = new Map(recent.toReversed().map(({ who, cl }) => [who, cl]));
  if (!recent.length) return empty('clock', 'За эти дни смен не было');
  const day = (offset: number, l: string) => ({
    l,
    r: ([, own]: Line) => cell(own.find(({ date }) => dDiff(date) === offset)),
  });
  return tableHTML<Line>(
    [
      {
        l: 'Исполнитель',
        r: ([who]) => named(av(who, 28), who, html`<span class="folded">${clients.get(who)}</span>`),
      },
      { l: 'Клиент', cls: 'extra', r: ([who]) => clients.get(who) },
      day(-2, fmtD(dateStr(-2))),
      day(-1, 'Вчера'),
      day(0, 'Сегодня'),
      { l: 'Итого', num: true, r: ([, own]) => html`<b>${hours(hoursOf(own))}</b>` },
    ],
    [...groupBy(recent, ({ who }) => who)],
    { cls: 'pinned', sheet: true },
  );
}

export const timesheet = (): Markup =>
  panel('Табель за 3 дня', table(xRows('osshift')), {
    sub: 'Часы по отметкам прихода и ухода. Зелёным — подтверждено клиентом',
    flush: true,
    acts: btn('Отправить клиентам на подтверждение', { cls: 'sm', icon: 'send', a: 'osTsSend' }),
  });

A.osTsSend = () => {
  // Goes through all shifts, without the three-day window of the table.
  const unconfirmed = xRows('osshift').filter(isToConfirm);
  // The Set counts a client once, however many of their shifts wait.
  const n = new Set(unconfirmed.map(({ cl }) => cl)).size;
  if (!n) return toast('Все часы уже подтверждены', 'info');
  const got = plural(n, 'клиент получил', 'клиента получили', 'клиентов получили');
  toast(`${fmx(n)} ${got} табель на подтверждение в кабинете клиента`);
};
