/*
 * Lets the assistant answer questions about bookings with the salon's masters: it counts the
 * visits on the day that the question names, or today if it names none, and offers the schedule.
 */
import { dayIn } from '#assistant/answers/times.ts';
import { addTopics } from '#assistant/answers/topics.ts';
import { fmtD, html, sameDay, today0 } from '#kit';
import { cnt, xRows } from '#records';

// Otherwise they would be taken for bookings of meeting rooms.
addTopics({
  words: 'запис',
  also: 'салон мастер',
  module: 'salon',
  type: 'appt',
  answer(question) {
    const day = dayIn(question) ?? today0();
    const rows = xRows('appt').filter(({ date }) => sameDay(date, day));
    return {
      html: html`<p>К мастерам ${fmtD(day, { rel: true })}: <b>${cnt('appt', rows.length)}</b>.</p>`,
      acts: [['Расписание', 'go:salon.sched']],
    };
  },
});
