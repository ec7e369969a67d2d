/*
 * Tells the assistant which adverts lack a token, both as a ready answer and as a context line for
 * the language model. Both go through barred, so they name the same adverts.
 */
import type { Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { html } from '#kit';
import { xRows } from '#records';
import { lacksErid } from '../adverts/advert.ts';
import { nameFirst } from './first.ts';

/** The adverts that nobody may see yet. */
function barred(): string {
  // Drafts don't count, as lacksErid lets them pass without a token.
  return nameFirst(xRows('ruad').filter(lacksErid), ({ n }) => n, ', ');
}

export const adverts = {
  module: 'ru',
  type: 'ruad',
  answer() {
    const names = barred();
    return {
      html: html`<p>${names ? `Без ERID нельзя размещать: ${names}.` : 'Все креативы с ERID.'} Отчёты в ОРД сдаём до 30-го числа следующего месяца.</p>`,
      acts: [['Реклама и ERID', 'go:ru.ads']],
    };
  },
} satisfies Partial<Topic>;

addContext({
  modules: ['ru'],
  type: 'ruad',
  // With nothing barred, the empty text is returned as it is, without the heading.
  text() {
    const names = barred();
    return names && `Реклама без ERID: ${names}`;
  },
});
