import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { html } from '#kit';
import { xRows } from '#records';
import { nameFirst } from './first.ts';

/** The adverts that nobody may see yet. */
function barred(): string {
  const all = xRows('ruad').filter(({ st, erid }) => st !== 'draft' && !erid);
  return nameFirst(all, ({ n }) => n, ', ');
}

const adverts = {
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

addTopics(
  { ...adverts, words: 'erid ерид орд.' },
  // How adverts pay off is for the marketing.
  { ...adverts, words: 'реклам', also: String.raw`маркир токен закон штраф нельзя разме[сщ] пометк можно\sли\sзапус` },
);

addContext({
  modules: ['ru'],
  type: 'ruad',
  text() {
    const names = barred();
    return names && `Реклама без ERID: ${names}`;
  },
});
