/*
 * Answers questions about a cash gap or the money of the next two weeks from the lowest day of the
 * forecast. Both topics share `answer`, which calls `forecast` anew for each question. "No gap"
 * means that the balance never falls below `RESERVE`, not merely below zero.
 */
import { addTopics } from '#assistant/answers/topics.ts';
import { html, money, spokenDay, sum } from '#kit';
import { forecast, lowest, RESERVE } from './forecast.ts';

const answer = () => {
  // The "two weeks" in the text rest on the default of 14 days in `forecast`.
  const days = forecast();
  const least = lowest(days);
  return {
    html: html`<p>${least.left < RESERVE ? 'Остаток опустится ниже резерва' : 'Кассового разрыва нет'}: меньше всего денег на рублёвых счетах будет ${spokenDay(least.date)}, <b>${money(least.left)}</b>.</p>
      <p>За две недели поступит ${money(sum(days.map(({ got }) => got)))}, уйдёт ${money(sum(days.map(({ paid }) => paid)))}.</p>`,
    acts: [['Платёжный календарь', 'go:finance.calendar'] as const],
  };
};

addTopics(
  { words: String.raw`кассов\S+\sразрыв платежн\S+\sкалендар`, module: 'finance', type: 'bank', answer },
  {
    words: 'деньг денег денеж',
    also: String.raw`через\sнедел две\sнедел двух\sнедел`,
    module: 'finance',
    type: 'bank',
    answer,
  },
);
