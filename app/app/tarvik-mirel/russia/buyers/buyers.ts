/*
 * Builds the buyers' screen: the advisor first, beside it a column with the price tags and the
 * legal terms. The button names its action only as text, `ruTags`. Importing `price-tags.ts` puts
 * that action into `A`, so the import has to stay although nothing is taken from it.
 */
import { btn, html, item, type Markup, panel } from '#kit';
import { advisor } from './advisor.ts';
import './price-tags.ts';

const TERMS = [
  ['Обмен товара надлежащего качества', '14 дней'],
  ['Возврат денег за такой товар', '3 дня'],
  ['Возврат за товар с недостатком', '10 дней'],
  ['Отказ от онлайн-покупки', '7 дней'],
  ['Технически сложный товар', '15 дней'],
] as const;

export const buyers = (): Markup => html`<div class="grid">
  ${advisor()}
  <div class="stack c5">
    ${panel(
      'Ценники',
      'Наименование, цена за единицу и за 100 г или 1 л для фасованных товаров, дата. Печать на А4 по 9 штук.',
      { foot: btn('Скачать ценники магазина', { cls: 'pri', icon: 'printer', a: 'ruTags' }) },
    )}
    ${panel(
      'Сроки по закону',
      TERMS.map(([what, term]) => item(html`<span class="grow">${what}</span><b class="num">${term}</b>`)),
      { flush: true },
    )}
  </div>
</div>`;
