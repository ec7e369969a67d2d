import { MKT, TRADE_ACCOUNTS } from '#data';
import {
  $,
  $$,
  A,
  btn,
  facts,
  field,
  fnum,
  formVals,
  html,
  inp,
  type Markup,
  panel,
  parseNum,
  putText,
  S,
  seg,
  sel,
  usd,
  write,
} from '#kit';
import { changeButton } from '#records';
import { CASH_USD, go, LIVE_HOOKS, refresh } from '#shell';
import { stopNote } from '../emergency-stop.ts';
import { accountOf, fee, type OrderDraft, shareOf, TYPES, total, typedQuantity } from './order.ts';

declare module '#kit/state/state.ts' {
  interface State {
    side: OrderDraft['side'];
    otype: OrderDraft['type'];
  }
}
S.side = 'buy';
S.otype = 'limit';

/** The market in the form, and its price when it came there: a redraw proposes nothing new. */
let offer = { k: '', px: 0 };

const form = () => $<HTMLFormElement>('.order form');

function offered(): number {
  if (offer.k !== S.sym || !form()) offer = { k: S.sym, px: MKT[S.sym].px };
  return offer.px;
}

/** What somebody has typed for each market, by field. It stays until the order is placed. */
const typed: Record<string, Record<string, string> | undefined> = {};

/** Begins with a fresh form, as after an order that has been placed. */
export function newOrder(): void {
  offer.k = '';
  delete typed[S.sym];
  form()?.reset();
  refresh();
}

/** The order as it stands in the form. What can't be read as a number is none. */
export function typedOrder(): OrderDraft {
  const all = formVals(form() ?? document.createElement('form'));
  const { ordPx = '', ordQty = '', ordAcc = '', ordLev = '', ordTp, ordSl } = all;
  // Nobody has seen the proposed prices while their part is folded.
  const isSeen = $<HTMLDetailsElement>('.order details')?.open;
  const price = parseNum(ordPx || 0) === 0 ? MKT[S.sym].px : parseNum(ordPx);
  return {
    k: S.sym,
    side: S.side,
    type: S.otype,
    px: S.otype === 'market' ? undefined : price,
    qty: typedQuantity(ordQty),
    acc: ordAcc,
    lev: Number.parseInt(ordLev, 10),
    exit: isSeen ? { tp: ordTp ? parseNum(ordTp) : undefined, sl: ordSl ? parseNum(ordSl) : undefined } : undefined,
  };
}

/** What the order comes to, and the fee for it. */
function amounts(): string[] {
  const order = typedOrder();
  return [total(order), fee(order)].map((value) => (Number.isFinite(value) ? usd(value) : '—'));
}

const QUANTITIES: Record<string, string | undefined> = { BTC: '0,25', ETH: '3' };

export function orderForm(): Markup {
  const { k, sym, dec } = MKT[S.sym];
  const px = offered();
  const value = (id: string, proposed: string) => typed[k]?.[id] ?? proposed;
  const [base] = sym.split('/');
  const isMarket = S.otype === 'market';
  const [sum, fee] = amounts();
  const numeric = html`inputmode="decimal" autocomplete="off"`;
  const account = accountOf(k);
  const body = html`<form class="stack" novalidate data-id="${k}" data-in="ordTyped">
    ${seg(
      [
        ['buy', 'Купить'],
        ['sell', 'Продать'],
      ],
      S.side,
      'ordSide',
      undefined,
      'Сторона',
    )}
    ${seg(
      Object.entries(TYPES).map(([type, { tab }]) => [type, tab] as const),
      S.otype,
      'ordType',
      undefined,
      'Тип ордера',
    )}
    <div class="pair">
      ${field('Цена, $', inp('ordPx', isMarket ? 'По рынку' : '', isMarket ? '' : value('ordPx', fnum(px, dec)), 'text', html`${numeric}${isMarket && html` disabled`}`))}
      ${field(`Количество, ${base}`, inp('ordQty', '', value('ordQty', QUANTITIES[k] ?? '50'), 'text', numeric))}
    </div>
    <div class="row fill" role="group" aria-label="${S.side === 'sell' ? 'Доля позиции' : 'Доля свободных денег'}">${[
      25, 50, 75, 100,
    ].map((share) => btn(`${share}%`, { cls: 'xs', a: 'ordPct', data: { v: share } }))}</div>
    ${
      S.side === 'buy' &&
      html`<details><summary>Тейк-профит и стоп-лосс</summary><div class="pair">
      ${field('TP, $', inp('ordTp', '', value('ordTp', fnum(px * 1.05, dec)), 'text', numeric))}
      ${field('SL, $', inp('ordSl', '', value('ordSl', fnum(px * 0.97, dec)), 'text', numeric))}
    </div></details>`
    }
    <div class="pair">
      ${field('Счёт', sel('ordAcc', [account, TRADE_ACCOUNTS[1].n], value('ordAcc', account)))}
      ${field('Плечо', sel('ordLev', ['1x', '2x', '3x', '5x'], value('ordLev', '1x')))}
    </div>
    ${facts([
      ['Сумма', html`<span data-sum>${sum}</span>`],
      ['Комиссия', html`<span data-sum>${fee}</span>`],
      ['Доступно', usd(CASH_USD, 0)],
    ])}
    ${stopNote()}
    ${changeButton('trading', `${S.side === 'buy' ? 'Купить' : 'Продать'} ${base}`, {
      cls: S.side === 'buy' ? 'okfill' : 'dangerfill',
      a: 'ordSubmit',
      submit: true,
    })}
  </form>`;
  return panel(null, body, { cls: 'order' });
}

A.ordSide = ({ dataset: { v } }) => {
  S.side = v as OrderDraft['side'];
  refresh();
};

/** Opens the terminal where Bitcoin can be bought, for those who come from elsewhere. */
A.buyBTC = () => {
  Object.assign(S, { sym: 'BTC', side: 'buy' });
  go('trading', 'terminal');
};

A.ordType = ({ dataset: { v } }) => {
  S.otype = v as OrderDraft['type'];
  refresh();
};

/** Shows the amounts of the order as it stands now. */
export function ordCalc(): void {
  if (!form()) return;
  const now = amounts();
  for (const [i, el] of $$('[data-sum]').entries()) write(el, now[i]);
}
LIVE_HOOKS.push(ordCalc);

A.ordTyped = (_, event) => {
  const { id, value } = event!.target as HTMLInputElement;
  typed[S.sym] = { ...typed[S.sym], [id]: value };
  ordCalc();
};

A.ordPct = ({ dataset: { v } }) => putText($('#ordQty')!, shareOf({ k: S.sym, side: S.side }, Number(v) / 100));
