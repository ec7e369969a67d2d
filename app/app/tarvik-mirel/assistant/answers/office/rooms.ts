import { type Booking, RESOURCES, type Resource } from '#data';
import { DAY_WORDS, dDiff, dStore, html, type Markup, spokenDay, today0, typedDay } from '#kit';
import { bookedOn } from '#record-types/office/booking.ts';
import { createButton, tmMin } from '#records';
import { list } from '../../wording/parts.ts';
import { formsOf, wordsOf } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

/** What a question wants to have: a room that it names, or all of a kind. */
export function resourcesIn(question: string): Resource[] {
  const named = RESOURCES.filter(({ n }) =>
    wordsOf(/«(.+)»/.exec(n)?.[1] ?? n).every((word) => formsOf(word)(question)),
  );
  if (named.length) return named;
  return RESOURCES.filter(({ kind }) => formsOf(wordsOf(kind)[0])(question));
}

/** Until when a resource is free or taken, from that minute of the day on. */
function state(bookings: readonly Booking[], at: number): Markup {
  const later = bookings.filter(({ to }) => tmMin(to)! > at).sort((a, b) => tmMin(a.from)! - tmMin(b.from)!);
  const [next] = later;
  if (!next) return html`<b>свободно</b> до конца дня`;
  return tmMin(next.from)! > at ? html`<b>свободно</b> до ${next.from}` : html`занято до ${next.to}`;
}

export const aboutRooms: Topic = {
  words: 'переговорн свобод занят брон заброн',
  module: 'booking',
  ofOne: true,
  answer(question) {
    const resources = resourcesIn(question);
    if (!resources.length) return;
    const day = typedDay(new RegExp(DAY_WORDS, 'i').exec(question)?.[0] ?? '') ?? today0();
    const date = dStore(day);
    const [asked] = /\d?\d:\d\d/.exec(question) ?? /(?<=\sв\s)\d\d?(?!\d)/.exec(question) ?? [];
    const now = new Date();
    const isToday = dDiff(date) === 0;
    const at = asked ? tmMin(asked.includes(':') ? asked : `${asked}:00`) : undefined;
    const from = at ?? (isToday ? now.getHours() * 60 + now.getMinutes() : 9 * 60);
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
