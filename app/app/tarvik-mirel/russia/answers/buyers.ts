import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { html } from '#kit';

const rights = {
  module: 'ru',
  answer: () => ({
    html: html`<p>Товар надлежащего качества можно обменять или вернуть в течение 14 дней, кроме товаров из перечня: косметики, продуктов, бытовой химии, технически сложных товаров и других. Купленное в интернете возвращают в течение 7 дней. Если в товаре недостаток, деньги возвращают в течение 10 дней.</p>`,
    acts: [['Проверить возврат', 'go:ru.consumer']],
  }),
} satisfies Partial<Topic>;

/** What else is given back and exchanged: debts, goods of suppliers, data. */
const OTHERS = 'долг кредит займ отпуск бот поставщик склад 1с. 1c. бухгалтер выгруз оформ';

addTopics(
  { ...rights, words: String.raw`зозпп прав\S*\s(?:у\s)?(?:покупател|потребител) защит\S+\sправ` },
  // Which returns there are, and how to enter one, is told with the orders.
  {
    ...rights,
    words: 'возврат вернуть обменять обмен.',
    also: String.raw`можно обязан вправе закон брак надлежащ хочет хотят дней без\sчека`,
    unless: OTHERS,
  },
  { ...rights, words: 'вернуть обменять обмен. обмена', also: 'товар покупк покупател чек.', unless: OTHERS },
  { ...rights, words: String.raw`обратно деньги\sназад`, also: 'покупател товар принять принес сдать', unless: OTHERS },
  {
    module: 'ru',
    words: 'ценник',
    answer: () => ({
      html: html`<p>Ценники магазина в Москве можно скачать и напечатать в разделе «Покупатели».</p>`,
      acts: [['Покупатели', 'go:ru.consumer']],
    }),
  },
);
