import { forDays, isOfAllGoods } from '#assistant/answers/departments/stock.ts';
import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { fmx, html, type Markup } from '#kit';
import { can } from '#records';
import { type Need, trNeeds } from './needed.ts';

const line = ({ item: { sku, n, unit = 'шт.' }, need, cover }: Need): Markup =>
  html`${recordLink('sku', sku, n)}: заказать <b>${fmx(need)} ${unit}</b>, запаса хватит ${forDays(cover)}`;

function answer(): Answer {
  const all = trNeeds();
  const needs = all.filter(({ need }) => need > 0);
  return {
    html: needs.length
      ? html`<p>Заказ покроет срок поставки и месяц продаж:</p>${listFirst(needs, line)}`
      : html`<p>${all.some(({ drafted }) => drafted) ? 'Всё нужное уже стоит в черновиках заказов поставщикам.' : 'Запасов хватает.'}</p>`,
    acts: [['Обеспечение потребностей', 'go:trade.needs']],
  };
}

/** Like the screen, it is for those who may see the stock list. */
const ofNeeds = { module: 'trade', uses: 'erp', when: () => can('sku', 'view'), answer } as const;

// What people ask about goods that have to be ordered. How long certain goods last, the warehouse tells.
addTopics(
  { ...ofNeeds, words: 'дозаказ потребн обеспечен', unless: 'люд персонал сотрудник кредит' },
  { ...ofNeeds, words: 'заказать закупить', also: 'поставщик' },
  {
    ...ofNeeds,
    words: 'закончит хватит',
    unless: 'оплат платеж долж счет деньг денег отпуск поставщик',
    answer: (question) => (isOfAllGoods(question) ? answer() : undefined),
  },
);
