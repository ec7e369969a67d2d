/*
 * Composes the tab for the user's day. The hero comes first, then a grid in which whatever dayAsks
 * returns stands before a wide column of work and a narrow one of first steps, bookings and news.
 * By default dayAsks gives an empty list, so the grid then starts with the columns. Nothing is
 * kept between calls: each section reads its records again when today runs.
 */
import { type Booking, NEWS, resN } from '#data';
import { fmtD, html, ic, item, type Markup, open, panel, tile } from '#kit';
import { nextBookings } from '#record-types/office/booking.ts';
import { tmSpan } from '#records';
import { firstSteps, personaHero } from './first-steps.ts';
import { assigned, decisions, requests, tasks } from './work.ts';

const meeting = (r: Booking): Markup =>
  item(
    html`${tile('cal')}<div><b>${r.t}</b><small>${fmtD(r.date, { rel: true })}, ${tmSpan(r)} · ${resN(r.res)}</small></div>`,
  );

/** The user's next bookings. */
function meetings(): Markup {
  // At most four bookings are drawn. With none, the panel stays and holds a muted line.
  const next = nextBookings();
  return next.length
    ? panel('Сегодня', next.slice(0, 4).map(meeting), { flush: true })
    : panel('Сегодня', html`<p class="muted">Встреч и броней нет</p>`);
}

const news = (): Markup =>
  panel(
    'Новости компании',
    NEWS.map(({ t, d, icon, age }) =>
      item(html`${ic(icon, 18)}<div><b>${t}</b><small>${d}</small></div><span class="muted num">${age} дн.</span>`),
    ),
    { flush: true },
  );

/** What others ask of the user, above everything else. */
export const dayAsks = open((): Markup[] => []);

/** What the day brings. */
export const today = (): Markup => html`${personaHero()}
  <div class="grid my-day">
    ${dayAsks()}
    <div class="c8 stack">${assigned()}${decisions()}${tasks()}${requests()}</div>
    <div class="c4 stack">${firstSteps()}${meetings()}${news()}</div>
  </div>`;
