import { MKT } from '#data';
import {
  $,
  A,
  btn,
  chips,
  closeModal,
  field,
  fmx,
  fnum,
  html,
  ibtn,
  inp,
  type Markup,
  openModal,
  parseNum,
  patch,
  S,
  seg,
  topModal,
  usd,
} from '#kit';
import { stopNote } from '#modules/trading/emergency-stop.ts';
import { placeOrder } from '#modules/trading/terminal/carry-out.ts';
import {
  accountOf,
  fee,
  heldOf,
  lacks,
  type OrderDraft,
  shareOf,
  total,
  typedQuantity,
} from '#modules/trading/terminal/order.ts';
import { riskWarning } from '#modules/trading/terminal/risk-warning.ts';
import { guardChange } from '#records';
import { CASH_USD, LIVE, live, pxHTML, refresh } from '#shell';
import { mgo, mReplace } from '../../shell/navigation.ts';

/** An order as it stands in the sheet. */
interface Entered extends Pick<OrderDraft, 'k' | 'side' | 'type'> {
  qty: string;
  px: string;
  /** The share of the money, or of what is held, that has been chosen, in percent. */
  share?: string;
  /** What is wrong with it, and in which field. */
  wrong?: ReturnType<typeof lacks>;
}

let entered: Entered;

/** What can be done with a market, each in its colour. */
export const SIDES = { sell: ['Продать', 'dangerfill'], buy: ['Купить', 'okfill'] } as const;

/** Above this price, people trade in fractions. */
const isDear = (k: string): boolean => MKT[k].px > 1000;

function order(): OrderDraft {
  const { k, side, type, qty, px } = entered;
  return {
    k,
    side,
    type,
    qty: typedQuantity(qty),
    px: type === 'limit' ? parseNum(px) : undefined,
    acc: accountOf(k),
    lev: 1,
  };
}

/** What the order comes to at the price of the moment. */
LIVE.mOrder = () => {
  const now = order();
  const [sum, cost] = [total(now), fee(now)].map((value) => usd(value > 0 && Number.isFinite(value) ? value : 0));
  const there = now.side === 'buy' ? `доступно ${usd(CASH_USD, 0)}` : `в позиции ${fmx(heldOf(now.k)?.qty ?? 0, 8)}`;
  return html`<div class="ends"><span>Сумма</span><b class="value num">${sum}</b></div>
    <small class="muted">Комиссия ${cost}, ${there}</small>`;
};

/** Grows and shrinks with the amount, above what is pressed to change that. */
LIVE.mOrderNotes = () => html`${stopNote()}${riskWarning(order())}`;

function body(): Markup {
  const { type, qty, px, share, wrong: [why, where] = [] } = entered;
  const numeric = (isWrong: boolean) =>
    html`inputmode="decimal" autocomplete="off" data-in="moCalc"${isWrong && html` aria-invalid="true"`}`;
  const entry = (label: string, key: 'Px' | 'Qty', control: (attrs: Markup) => Markup) => {
    const isWrong = where === key;
    return field(label, control(numeric(isWrong)), isWrong && why, isWrong ? 'err' : '');
  };
  const step = (icon: string, title: string, v: number) => ibtn(icon, 'moStep', title, { data: { v } });
  return html`<form class="stack m-order" id="moForm" novalidate>
    ${live('mOrderNotes')}
    ${seg(
      [
        ['market', 'По рынку'],
        ['limit', 'Лимит'],
      ],
      type,
      'moType',
      undefined,
      'Тип ордера',
    )}
    ${type === 'limit' && entry('Цена, $', 'Px', (attrs) => inp('moPx', '', px, 'text', attrs))}
    ${entry(
      'Количество',
      'Qty',
      (attrs) =>
        html`<div class="quantity">${step('minus', 'Меньше', -1)}${inp('moQty', '', qty, 'text', attrs)}${step('plus', 'Больше', 1)}</div>`,
    )}
    ${chips(
      [10, 25, 50, 100].map((part) => [part, `${part}%`]),
      share,
      'moPct',
    )}
    <div>${live('mOrder')}</div>
  </form>`;
}

/** Changes the order and shows what it has become. */
function enter(change: Partial<Entered>): void {
  Object.assign(entered, { wrong: undefined }, change);
  patch($('.body', topModal()!)!, body());
}

function openOrder(side: OrderDraft['side'], p = ''): void {
  if (!guardChange('trading')) return;
  const { k, sym, px, dec } = MKT[p] ?? MKT.BTC;
  const [label, cls] = SIDES[side];
  entered = { k, side, type: 'market', qty: isDear(k) ? '0,1' : '10', px: fnum(px, dec) };
  openModal({
    title: `${label} ${sym}`,
    sub: html`Цена ${pxHTML(k)} $`,
    body: body(),
    foot: btn(`${label} с Face ID`, {
      cls,
      icon: 'faceid',
      a: 'moConfirm',
      submit: true,
      attrs: html`form="moForm"`,
    }),
    size: 'sm',
    noFocus: true,
  });
}

A.mOrder = ({ dataset: { v, p } }) => openOrder(v === 'sell' ? 'sell' : 'buy', p);

A.moType = ({ dataset: { v } }) => enter({ type: v as OrderDraft['type'] });

A.moCalc = ({ id, value }: HTMLInputElement) => enter(id === 'moPx' ? { px: value } : { qty: value, share: undefined });

A.moStep = ({ dataset: { v } }) => {
  const qty = typedQuantity(entered.qty) || 0;
  const next = qty + Number(v) * (isDear(entered.k) ? 0.01 : 1);
  enter({ qty: fmx(Math.max(0, next), 8), share: undefined });
};

A.moPct = ({ dataset: { v: share } }) => enter({ qty: shareOf(entered, Number(share) / 100, 0.05), share });

A.moConfirm = () => {
  if (!guardChange('trading')) return;
  const now = order();
  const wrong = lacks(now);
  enter({ wrong });
  if (wrong) {
    $(`#mo${wrong[1]}`)?.focus();
    return;
  }
  closeModal(true);
  placeOrder(now);
  refresh();
};

/** Shows the sheet for the market on the screen, or for Bitcoin. */
A.mOrderDemo = () => {
  if (S.m.screen === 'asset') mReplace('asset', S.m.p);
  else mgo('asset', 'BTC');
  // A locked phone stays on its entry screen.
  if (S.m.screen === 'asset') openOrder('buy', S.m.p);
};
