import { forDays, isOfAllGoods } from '#assistant/answers/departments/stock.ts';
import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { list, recordLink } from '#assistant/wording/parts.ts';
import { fmx, html } from '#kit';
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

// What people ask about goods that have to be ordered. How long certain goods last, the warehouse tells.
addTopics(
  { words: 'дозаказ потребн обеспечен', unless: 'люд персонал сотрудник кредит', module: 'trade', uses: 'erp', answer },
  { words: 'заказать закупить', also: 'поставщик', module: 'trade', uses: 'erp', answer },
  {
    words: 'закончит хватит',
    unless: 'оплат платеж долж счет деньг денег отпуск поставщик',
    module: 'trade',
    uses: 'erp',
    answer: (question) => (isOfAllGoods(question) ? answer() : undefined),
  },
);
