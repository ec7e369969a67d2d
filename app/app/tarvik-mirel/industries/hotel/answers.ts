import { addTopics } from '#assistant/answers/topics.ts';
import { html } from '#kit';

// The form for bookings is that of meeting rooms.
addTopics({
  words: 'заброн бронир',
  also: 'номер',
  module: 'hotel',
  type: 'hroom',
  answer: () => ({
    html: html`<p>Номера бронируют в шахматке: нажмите на день заезда в строке номера.</p>`,
    acts: [['Открыть шахматку', 'go:hotel.chess']],
  }),
});
