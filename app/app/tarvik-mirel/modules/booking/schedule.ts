import { type Booking, RESOURCES, type Resource } from '#data';
import { A, addDays, chips, dateStr, html, type Markup, nameHTML, panel, S, seg, spokenDay, today0 } from '#kit';
import { bookedOn, isMyBooking } from '#record-types/office/booking.ts';
import { nearDays } from '#record-types/today.ts';
import { can, minuteNow, opens, tmMin, tmSpan, tmStr, xNew } from '#records';
import { refresh } from '#shell';
import { dayGrid, STAY, type Taken } from './day-grid.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The day on which bookings are shown, counted from today. */
    bkDay: number;
    /** What kind of resource the schedule shows. */
    bkKind: Resource['kind'];
  }
}
S.bkDay = 0;
S.bkKind = 'Переговорная';

function span(r: Booking): Taken {
  const time = tmSpan(r);
  const at = { from: tmMin(r.from)!, to: tmMin(r.to)! };
  // Whoever may not see the booking still sees that the time is taken.
  if (!can('booking', 'view', r)) return { ...at, inside: html`<b>Занято</b><small>${time}</small>` };
  return {
    ...at,
    inside: html`<b>${r.t}</b><small>${time}</small>`,
    cls: isMyBooking(r) ? 'own' : '',
    use: { ...opens('booking', r.id), tt: r.t, ttn: r.who, ttv: time },
  };
}

/** The resources of some kinds by the hour, on the chosen day. A click on a free time books it. */
export function bkGrid(kinds: readonly Resource['kind'][]): Markup {
  const booked = bookedOn(dateStr(S.bkDay));
  const tracks = RESOURCES.filter(({ kind }) => kinds.includes(kind)).map(({ id, n, cap, eq }) => ({
    name: nameHTML(n, `${cap} чел. · ${eq}`),
    spans: booked.filter(({ res }) => res === id).map(span),
    free: can('booking', 'create') ? { label: `Забронировать ${n}`, use: { a: 'bkNew', res: id } } : undefined,
  }));
  return panel(null, dayGrid('Ресурс', tracks, S.bkDay === 0 ? minuteNow() : undefined), { flush: true });
}

// On the chosen day, unless the button names another.
A.bkNew = ({ dataset: { res, at, day = S.bkDay } }) => {
  const from = Number(at);
  const preset = { res, date: dateStr(Number(day)), from: tmStr(from), to: tmStr(from + STAY) };
  xNew('booking', preset, { focus: 't' });
};

const dayChoice = (days: readonly (readonly [number, string])[]): Markup =>
  seg(days, S.bkDay, 'bkDay', undefined, 'День');

export const schedule = (): Markup => html`
  <div class="row">
    ${dayChoice(nearDays())}
    ${chips(
      [...new Set(RESOURCES.map(({ kind }) => kind))].map((kind) => [kind, kind]),
      S.bkKind,
      'bkKind',
    )}
  </div>
  ${bkGrid([S.bkKind])}`;

/** The rooms of the offices. The schedule may have left them on a day that isn't offered here. */
export function rooms(): Markup {
  const days = nearDays().slice(1, 3);
  return html`
    <div class="row">
      ${dayChoice(days)}
      ${!days.some(([day]) => day === S.bkDay) && html`<span class="muted">${spokenDay(addDays(today0(), S.bkDay))}</span>`}
    </div>
    ${bkGrid(['Переговорная', 'Зал'])}`;
}

A.bkDay = ({ dataset }) => {
  S.bkDay = Number(dataset.v);
  refresh();
};
A.bkKind = ({ dataset }) => {
  S.bkKind = dataset.v as Resource['kind'];
  refresh();
};
