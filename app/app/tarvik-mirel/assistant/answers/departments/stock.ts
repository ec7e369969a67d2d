import { isLow, PTYPES, ptPrice, type Sku, WH } from '#data';
import { count, fmx, html, inFull, type Markup, money, sum } from '#kit';
import { toOrder } from '#record-types/stock/reorder.ts';
import { xRows } from '#records';
import { runningOut } from '../../deeds/purchase.ts';
import { listFirst, recordLink } from '../../wording/parts.ts';
import { finder, formsOf, wordsOf } from '../../wording/words.ts';
import type { Answer, Topic } from '../topics.ts';

const OPEN = ['Открыть склад', 'go:erp.inventory'] as const;

/** How many days an item lasts. */
const lasts = ({ qty, sold }: Sku): number => (sold ? qty / sold : qty && Number.POSITIVE_INFINITY);

/** After "хватит". */
export const forDays = (days: number): string =>
  days ? `на ${count(days, 'день', 'дня', 'дней')}` : 'меньше чем на день';

function left(item: Sku): string {
  if (!item.qty) return 'нет в наличии';
  const days = Math.floor(lasts(item));
  const amount = `осталось ${fmx(item.qty, 2)}\u00a0${item.unit ?? ''}`;
  if (!Number.isFinite(days)) return amount;
  return `${amount}, хватит ${forDays(days)}`;
}

/** The items that the question names, by themselves or by their warehouse. */
function named(question: string): Sku[] {
  const words = wordsOf(question)
    .filter((word) => word.length > 3)
    .map(formsOf);
  const city = WH.find((wh) => formsOf(wh)(question));
  const here = xRows('sku').filter(({ wh }) => !city || wh === city);
  const items = here.filter(({ n }) => words.some((isIn) => isIn(n)));
  return items.length || !city ? items : here;
}

/** What is left of the items, first of those that run out first. */
const lines = (items: readonly Sku[]): Markup =>
  listFirst(
    items.toSorted((a, b) => lasts(a) - lasts(b)),
    (item) => html`${recordLink('sku', item.sku, item.n)}: ${left(item)}`,
  );

const levels = (items: readonly Sku[]): Answer => ({ html: html`<p>На складе:</p>${lines(items)}`, acts: [OPEN] });

const isOfGoods = finder('склад товар позици закуп поставщ erp запас');

/** Words that say nothing of what it is that runs out: "что скоро закончится?" */
const isVague = finder(
  'остат остал законч заканч конч хват скоро скольк что чего как сейчас уже нас какие нужно надо срочно заказ закаж',
);

/** Whether a question that names no goods is about goods at all. */
const isGeneral = (question: string): boolean =>
  isOfGoods(question) || wordsOf(question).every((word) => word.length <= 2 || isVague(word));

/** Whether a question is about all that the warehouses keep, and not about certain goods or something else. */
export const isOfAllGoods = (question: string): boolean => isGeneral(question) && !named(question).length;

/** The price type that a question names, by itself or by where it holds: "оптовая цена", "для дилеров". */
const priceTypeIn = (question: string): string | undefined =>
  PTYPES.find(({ n, use }) => [n, ...use].some((word) => formsOf(word)(question)))?.n;

const aboutPrices: Topic = {
  words: 'цена. цену. цены. стоит стоят',
  module: 'erp',
  answer(question) {
    const meant = named(question);
    if (!meant.length) return;
    const type = priceTypeIn(question);
    const line = (item: Sku) =>
      html`${recordLink('sku', item.sku, item.n)}: <b>${inFull(ptPrice(item, type ?? ''))}</b>`;
    return { html: html`${type && html`<p>Вид цены «${type}»:</p>`}${listFirst(meant, line)}`, acts: [OPEN] };
  },
};

/** "Сколько наушников?" asks for nothing but an item. */
export const aboutAmounts: Topic = {
  words: 'сколько',
  module: 'erp',
  answer(question) {
    const asked = wordsOf(question)
      .filter((word) => word.length > 2 && !isVague(word))
      .map(formsOf);
    const meant = asked.length ? xRows('sku').filter(({ n }) => asked.every((isIn) => isIn(n))) : [];
    return meant.length ? levels(meant) : undefined;
  },
};

const aboutLevels: Topic = {
  words:
    'склад остат остал закуп заказать закажи закончи закончат заканчива кончил кончает хватит хватает erp запас минимум',
  unless: 'оплат платеж долж счет деньг денег отпуск поставщик',
  module: 'erp',
  answer(question) {
    const meant = named(question);
    if (meant.length) return levels(meant);
    if (!isGeneral(question)) return;
    const low = xRows('sku').filter(isLow);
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

export const aboutStock: Topic[] = [aboutPrices, aboutLevels];
