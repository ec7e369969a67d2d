/*
 * Tells whether bookable resources are free at a given time, and what the user has booked. A
 * question goes through resourcesIn to find the resources, then the day and time are read from it,
 * and state describes each resource from that minute on. Questions that name no resource can still
 * lead to ownBookings, which the topic on meetings also uses.
 */
import { type Booking, RESOURCES, type Resource, resN } from '#data';
import { dDiff, dStore, html, type Markup, spokenDay, today0 } from '#kit';
import { bookedOn, nextBookings } from '#record-types/office/booking.ts';
import { createButton, minuteNow, tmMin, xModDenied } from '#records';
import { list, recordLink, until } from '../../wording/parts.ts';
import { finder, formsOf, wordsOf } from '../../wording/words.ts';
import { isAboutMe } from '../departments/colleagues.ts';
import { dayIn } from '../times.ts';
import type { Answer, Topic } from '../topics.ts';

const isBooked = finder('брон заброн');

/** What people call the resources, as these are called here: "переговорка". */
export const inFullWords = (text: string): string =>
  text
    .replace(/столик/giu, 'стол')
    .replace(/переговорк\p{L}*/giu, 'переговорная')
    .replace(/(?<!\p{L})машин[ау](?!\p{L})/giu, 'автомобиль');

/** What a question wants to have: a room that it names, or all of a kind. */
export function resourcesIn(text: string): Resource[] {
  const question = inFullWords(text);
  // A name with a part in «» is matched by that part alone, otherwise by the whole name. Each of
  // its words must occur in the question.
  const named = RESOURCES.filter(({ n }) =>
    wordsOf(/«(.+)»/.exec(n)?.[1] ?? n).every((word) => formsOf(word)(question)),
  );
  // A named resource wins over its kind, so naming one room doesn't bring up all rooms.
  if (named.length) return named;
  return RESOURCES.filter(({ kind }) => formsOf(wordsOf(kind)[0])(question));
}

/** Until when a resource is free or taken, from that minute of the day on. */
function state(bookings: readonly Booking[], at: number): Markup {
  // A booking that ends exactly at `at` is already over. The filter makes a new array, so sorting
  // leaves the caller's bookings in their order.
  const later = bookings.filter(({ to }) => tmMin(to)! > at).sort((a, b) => tmMin(a.from)! - tmMin(b.from)!);
  const [next] = later;
  if (!next) return html`<b>свободно</b> до конца дня`;
  // With a booking from 11:00 to 12:00, minute 630 (10:30) gives free until 11:00, while 660
  // (11:00) gives taken until 12:00, as a start equal to `at` counts as begun.
  return tmMin(next.from)! > at ? html`<b>свободно</b> до ${next.from}` : html`занято до ${next.to}, ${next.who}`;
}

/** What the user has booked from today on. */
function ownBookings(): Answer {
  const own = nextBookings();
  return {
    html: own.length
      ? html`<p>Вы забронировали:</p>${list(own.map(({ id, t, res, date, from, to }) => html`${recordLink('booking', id, resN(res))}, ${until(date)}, ${from}–${to}: ${t}`))}`
      : html`<p>У вас ничего не забронировано.</p>`,
    acts: [['Открыть брони', 'go:booking.list']],
  };
}

/** For those who don't see the holding's calendar, meetings are what they have booked. */
export const aboutMeetings: Topic = {
  words: 'встреч совещан',
  module: 'booking',
  // Access is checked when this is called, not once when the module loads.
  when: () => xModDenied('dashboard'),
  answer: ownBookings,
};

export const aboutRooms: Topic = {
  words: 'переговорн переговорк зал. столик рампа. рампу. свобод занят занял брон заброн',
  module: 'booking',
  ofOne: true,
  answer(question) {
    const resources = resourcesIn(question);
    if (!resources.length) return isBooked(question) && isAboutMe(question) ? ownBookings() : undefined;
    const day = dayIn(question) ?? today0();
    const date = dStore(day);
    // A time with a colon is preferred; otherwise one or two digits after a separate "в" are taken
    // as an hour, so "в 15" becomes 15:00. Longer numbers such as a year don't match.
    const [asked] = /\d?\d:\d\d/.exec(question) ?? /(?<=\sв\s)\d\d?(?!\d)/.exec(question) ?? [];
    const isToday = dDiff(date) === 0;
    const at = asked ? tmMin(asked.includes(':') ? asked : `${asked}:00`) : undefined;
    // Without a time, today starts from the current minute and another day from 9:00. `??` is
    // needed because midnight is minute 0, which `||` would replace.
    const from = at ?? (isToday ? minuteNow() : 9 * 60);
    const booked = bookedOn(date);
    return {
      html: html`<p>${isToday ? 'Сегодня' : spokenDay(day)}${asked && ` в ${asked}`}:</p>
        ${list(
          resources.map(
            ({ id, n, cap }) =>
              html`${n}, ${cap} чел.: ${state(
                booked.filter(({ res }) => res === id),
                from,
              )}`,
          ),
        )}
        ${createButton('booking', 'Забронировать', { cls: 'sm pri' })}`,
      acts: [['Открыть расписание', 'go:booking']],
    };
  },
};
