import { isLow, type Sku } from '#data';
import { count, fmx, html, type Markup, money, sum } from '#kit';
import { toOrder } from '#record-types/stock/reorder.ts';
import { xRows } from '#records';
import { runningOut } from '../../deeds/purchase.ts';
import { list, recordLink } from '../parts.ts';
import type { Topic } from '../topics.ts';
import { finder, formsOf, wordsOf } from '../words.ts';

const OPEN = ['Открыть склад', 'go:erp.inventory'] as const;

/** So many items are named; the warehouse's screen shows the others. */
const MOST = 6;

/** How many days an item lasts. */
const lasts = ({ qty, sold }: Sku): number => (sold ? qty / sold : qty && Number.POSITIVE_INFINITY);

function left(item: Sku): string {
  if (!item.qty) return 'нет в наличии';
  const days = Math.floor(lasts(item));
  const amount = `осталось ${fmx(item.qty, 2)}\u00a0${item.unit ?? ''}`;
  if (!Number.isFinite(days)) return amount;
  return `${amount}, хватит ${days ? `на ${count(days, 'день', 'дня', 'дней')}` : 'меньше чем на день'}`;
}

/** The items that the question names. */
function named(question: string): Sku[] {
  const words = wordsOf(question)
    .filter((word) => word.length > 3)
    .map(formsOf);
  return xRows('sku').filter(({ n }) => words.some((isIn) => isIn(n)));
}

const lines = (items: readonly Sku[]): Markup =>
  list(items.slice(0, MOST).map((item) => html`${recordLink('sku', item.sku, item.n)}: ${left(item)}`));

const isOfGoods = finder('склад товар позици закуп поставщ erp запас');

/** Words that say nothing of what it is that runs out: "что скоро закончится?" */
const isVague = finder('остат остал законч заканч конч хват скоро скольк что чего как сейчас уже нас какие нужно');

export const aboutStock: Topic = {
  words: 'склад остат остал закуп закончи заканчива кончил кончает хватит хватает поставщ erp запас',
  unless: 'оплат платеж долж счет деньг денег отпуск',
  module: 'erp',
  answer(question) {
    const meant = named(question);
    const isOther = !isOfGoods(question) && wordsOf(question).some((word) => word.length > 2 && !isVague(word));
    if (!meant.length && isOther) return;
    if (meant.length) return { html: html`<p>На складе:</p>${lines(meant)}`, acts: [OPEN] };
    const low = xRows('sku')
      .filter(isLow)
      .sort((a, b) => lasts(a) - lasts(b));
    if (!low.length) return { html: html`<p>Запасов хватает: ниже минимума ничего нет.</p>`, acts: [OPEN] };
    const missing = runningOut();
    const suppliers = new Set(missing.map(({ sup }) => sup)).size;
    const cost = sum(missing.map(toOrder).map(({ q, p }) => q * p));
    return {
      html: html`<p>Ниже минимума <b>${count(low.length, 'позиция', 'позиции', 'позиций')}</b>:</p>
        ${lines(low)}
        <p>${missing.length ? `Предлагаю заказать у ${count(suppliers, 'поставщика', 'поставщиков', 'поставщиков')} на ${money(cost)}` : 'Всё это уже заказано'}.</p>`,
      acts: [['Сформировать заказы', 'do:createPO'], OPEN],
    };
  },
};
