import { forDays, isOfAllGoods } from '#assistant/answers/departments/stock.ts';
import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { list, recordLink } from '#assistant/wording/parts.ts';
import { fmx, html } from '#kit';
import { can } from '#records';
import { trNeeds } from './needed.ts';

/** So many items are named; the needs' own screen shows the others. */
const MOST = 5;

function answer(): Answer {
  const needs = trNeeds().filter(({ need }) => need > 0);
  const lines = needs
    .slice(0, MOST)
    .map(
      ({ item: { sku, n, unit = 'шт.' }, need, cover }) =>
        html`${recordLink('sku', sku, n)}: заказать <b>${fmx(need)} ${unit}</b>, запаса хватит ${forDays(cover)}`,
    );
  return {
    html: lines.length
      ? html`<p>Заказ покроет срок поставки и месяц продаж:</p>${list(lines)}`
      : html`<p>Запасов хватает.</p>`,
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
