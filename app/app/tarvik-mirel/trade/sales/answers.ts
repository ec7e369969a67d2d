/*
 * Answers the assistant's questions about sales: what is waiting to be shipped, what has left
 * today, and which transfer documents buyers haven't signed. Both answers read the sales afresh,
 * list the first few with links to the records, and offer to open the sales screen.
 */
import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { EDO_ST, isUnsigned } from '#data';
import { html, labelOf, money, plural } from '#kit';
import { cnt, xRows } from '#records';
import { trCredit } from '../agreements/credit.ts';
import { shipments, total } from './sales.ts';

/**
 * Shared by both answers, so they lead to the same place.
 */
const OPEN = ['Открыть реализации', 'go:trade.sales'] as const;

/**
 * A draft is marked as blocked by the rule that postSale applies: an exception on the sale
 * outweighs the buyer's credit block. Credit is therefore asked about only when there is no
 * exception.
 */
function toShip(): Answer {
  const { drafts, today } = shipments(xRows('sale'));
  return {
    html: html`<p>${drafts.length ? html`${plural(drafts.length, 'Ждёт', 'Ждут', 'Ждут')} отгрузки <b>${cnt('sale', drafts.length)}</b> на ${total(drafts)}:` : 'Отгружать сейчас нечего.'}</p>
      ${listFirst(drafts, (r) => html`${recordLink('sale', r.id, r.id)}, ${r.cp}: <b>${money(r.sum)}</b>${!r.exc && trCredit(r.cp).block && ', отгрузка заблокирована'}`)}
      <p>${today.length ? html`Сегодня отгружено на <b>${total(today)}</b>.` : 'Сегодня ещё ничего не отгружено.'}</p>`,
    acts: [OPEN],
  };
}

/**
 * The state of the document is followed by the reason in why, if the sale has one.
 */
function unsigned(): Answer {
  const sales = xRows('sale').filter(isUnsigned);
  return {
    html: sales.length
      ? html`<p>Покупатели ещё не подписали УПД: <b>${sales.length}</b>.</p>
          ${listFirst(sales, ({ id, cp, edo, why }) => html`${recordLink('sale', id, id)}, ${cp}: ${labelOf(EDO_ST, edo).toLowerCase()}${why && `. ${why}`}`)}`
      : html`<p>Покупатели подписали все УПД.</p>`,
    acts: [OPEN],
  };
}

// Both topics need access to sales in the trade module. The unless words of the second concern
// orders, suppliers and the reasons for a block, none of which toShip explains.
addTopics(
  { words: 'упд реализац', also: String.raw`не\sподписа отклон`, module: 'trade', type: 'sale', answer: unsigned },
  {
    words: 'реализаци отгрузк отгрузи отгруже',
    unless: String.raw`заказ поставщик почему нельзя не\sотгру блокир заблокир`,
    module: 'trade',
    type: 'sale',
    answer: toShip,
  },
);
