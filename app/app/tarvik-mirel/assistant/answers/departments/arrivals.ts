/*
 * Answers questions about goods that suppliers have yet to deliver. Orders are narrowed to those
 * neither in draft nor arrived, then to those containing the item that the question names, if any.
 * The second topic spreads the first, so it shares the answer and module and differs only in the
 * words that lead to it.
 */
import { hasArrived, type PurchaseOrder } from '#data';
import { html } from '#kit';
import { can, xRows } from '#records';
import { list, recordLink, until } from '../../wording/parts.ts';
import { finder, nameIn } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

/** What has been ordered from suppliers and hasn't come yet. */
export const onOrder = (): PurchaseOrder[] =>
  can('po', 'view') ? xRows('po').filter((order) => order.st !== 'draft' && !hasArrived(order)) : [];

const isOfAll = finder('что. поставк поставщик товар');

export const aboutArrivals: Topic = {
  words: 'приде прибу приед поступ поставк привез',
  unless: 'оплат плат деньг денег счет заказ договор',
  module: 'procurement',
  answer(question) {
    const orders = onOrder();
    const item = nameIn(
      question,
      orders.flatMap(({ lines }) => lines.map(({ n }) => n)),
    );
    // "Когда приедет курьер?" has a matching word but neither an item on order nor a general word,
    // so it gets no answer here.
    if (!item && !isOfAll(question)) return;
    const meant = orders.filter(({ lines }) => !item || lines.some(({ n }) => n === item));
    return {
      html: html`<p>${item ?? (meant.length ? 'Ждём от поставщиков' : 'Новых поставок не ждём')}${meant.length ? ':' : '.'}</p>
        ${list(meant.map(({ id, sup, eta }) => html`${recordLink('po', id, `${id}, ${sup}`)}: ${/\d/.test(eta) ? `поступит ${until(eta)}` : 'дата не назначена'}`))}`,
      acts: [['Заказы поставщикам', 'go:procurement.po']],
    };
  },
};

/** Orders on their way are those of suppliers when the question says so. */
export const aboutOrdersOnTheWay: Topic = {
  ...aboutArrivals,
  words: 'пути',
  also: 'поставщик поставк',
  unless: 'оплат плат договор',
};
