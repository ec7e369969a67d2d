/*
 * Holds two answers for shoppers' matters, on returns and on price tags, each leading to the same
 * screen. Their text is fixed and looks nothing up, so a change in the periods for returns has to
 * be made here by hand.
 */
import type { Topic } from '#assistant/answers/topics.ts';
import { html } from '#kit';

export const buyersRights = {
  module: 'ru',
  answer: () => ({
    html: html`<p>Товар надлежащего качества можно обменять или вернуть в течение 14 дней, кроме товаров из перечня: косметики, продуктов, бытовой химии, технически сложных товаров и других. Купленное в интернете возвращают в течение 7 дней. Если в товаре недостаток, деньги возвращают в течение 10 дней.</p>`,
    acts: [['Проверить возврат', 'go:ru.consumer']],
  }),
} satisfies Partial<Topic>;

export const priceTags = {
  module: 'ru',
  answer: () => ({
    html: html`<p>Ценники магазина в Москве можно скачать и напечатать в разделе «Покупатели».</p>`,
    acts: [['Покупатели', 'go:ru.consumer']],
  }),
} satisfies Partial<Topic>;
