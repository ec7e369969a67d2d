/*
 * Shows couriers the cash they hold and lets them hand it in. The screen lists today's payments
 * and offers a button while there is cash; `A.crHand` asks for confirmation and `A.crHandOk` does
 * it. Both look the courier up by `ME` anew, so nothing is carried over from one step to the next.
 * A successful handover gives a cash order, of which the cashier and the courier are told.
 */
import { type Courier, cashier, type Delivery, ME } from '#data';
import { A, btn, closeModal, count, facts, html, inFull, type Markup, note, openModal, toast, verb } from '#kit';
import { handIn, unbanked } from '#record-types/delivery/courier-cash.ts';
import { courierOf } from '#record-types/delivery/courier-day.ts';
import { tellOther } from '#records';
import { attempt } from '#records/engine/attempt.ts';
import { mBtn, mCard, mHead, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import { myCour, myDv } from './own.ts';

/**
 * A delivery without `paidBy` counts as paid in cash, which decides both the icon and the text.
 */
function paid({ id, cust, cod, paidBy = 'наличными' }: Delivery): Markup {
  const look = paidBy === 'наличными' ? ({ icon: 'coins', tone: 'ok' } as const) : { icon: 'qr' };
  return mRow({ ...look, title: inFull(cod), sub: [id, cust, paidBy].join(' · ') });
}

function taken(): Markup {
  // Payments by other means are listed too, so these sums can come to more than the cash in hand.
  const rows = myDv().filter(({ st, cod }) => st === 'done' && cod > 0);
  return mSec(
    'Получено сегодня',
    rows.length
      ? rows.map(paid)
      : mRow({
          icon: 'coins',
          tone: 'mute',
          title: 'Сегодня наличных ещё не было',
          sub: 'Здесь появятся оплаты при вручении',
        }),
  );
}

MS.c_cash = {
  title: 'Касса',
  app: 'courier',
  tab: 'c_cash',
  desc: 'Наличные курьера: что получено за день, что оплачено по QR через СБП, сдача денег в кассу с подтверждением кассира.',
  hints: ['Наличные на руках', 'Разбивка по доставкам', 'Сдать в кассу'],
  render() {
    const { cash = 0 } = myCour() ?? {};
    return html`
      ${mHead('Касса', 'Наложенные платежи за смену')}
      ${mCard('Наличные на руках', html`<p class="value">${inFull(cash)}</p><p class="muted">Сдать до 21:00 в кассу склада Москва</p>`)}
      ${taken()}
      ${!cash && note('check2', 'Все наличные сданы', 'ok')}`;
  },
  // Without a courier's record the cash counts as zero, and with zero there is no button.
  foot() {
    const { cash = 0 } = myCour() ?? {};
    return cash > 0 && mBtn(`Сдать ${inFull(cash)} в кассу`, { a: 'crHand' }, 'pri', 'coins');
  },
};

A.crHand = () => {
  const courier = courierOf(ME);
  if (!courier?.cash) return;
  openModal({
    title: 'Сдать наличные',
    sub: 'Кассир подтвердит сумму, вы получите электронный приходный ордер',
    size: 'sm',
    body: facts([
      ['Сумма', html`<b>${inFull(courier.cash)}</b>`],
      ['Куда', 'Касса склада Москва'],
      ['Кассир', cashier()],
    ]),
    foot: btn('Сдать', { cls: 'pri', icon: 'check', a: 'crHandOk' }),
  });
};

/** For what the courier has got the money, as the cash order says. */
function basis(courier: Courier): { basis?: string } {
  // With no unbanked deliveries the result is an empty object, so that spreading it adds no
  // `basis` at all, rather than one that speaks of zero deliveries.
  const n = unbanked(courier).length;
  return n ? { basis: `Наложенный платёж, ${count(n, 'доставка', 'доставки', 'доставок')}` } : {};
}

A.crHandOk = () => {
  const courier = courierOf(ME);
  // Closed before anything is checked, so the dialog goes away whatever the outcome, and the toast
  // tells of it.
  closeModal(true);
  // The cash may have been handed in since the dialog opened; a second confirmation then makes no
  // second order.
  if (!courier?.cash) return void toast('Все наличные уже сданы', 'info');
  // Kept before `handIn`, because the messages below name the sum after the handover, when the
  // courier may no longer hold it.
  const { cash } = courier;
  const order = attempt(() => handIn(courier, { who: cashier(), ...basis(courier) }, { quiet: true }));
  // Without an order, the cashier isn't told and no success is shown; the courier is asked to try
  // again.
  if (!order) return void toast('Приходный ордер не создан. Наличные остаются у вас, попробуйте ещё раз', 'err');
  tellOther(cashier(), {
    ic: 'coins',
    t: `${courier.n} ${verb(courier.n, 'сдал', 'сдала')} наличные`,
    d: `${inFull(cash)}, ордер ${order.id}`,
    route: 'accounting',
    tab: 'cash',
    rec: ['cashop', order.id],
  });
  toast(`Сдано ${inFull(cash)}. Приходный ордер в разделе «Профиль → Документы»`);
};
