/*
 * Draws the client's first screen on the phone: the next delivery, the debt, quick actions and the
 * latest orders. Its parts lead on to other screens through `toScreen`, which may give nothing;
 * the delivery and the debt are then left out altogether. Figures are read from the data at each
 * drawing, and nothing is kept here.
 */
import { B2B_ST, CL, type ClientOrder, clDebt, creditLeft } from '#data';
import { btn, cardBtn, firstName, fmtD, html, type Markup, money, pillOf } from '#kit';
import { can, xRows } from '#records';
import { coming, wayDone } from '#roles/client/deliveries/deliveries.ts';
import { trackSVG } from '#roles/client/deliveries/route-picture.ts';
import { creditRing } from '#roles/client/home.ts';
import { partnerLogo } from '#roles/portals/logo.ts';
import { chatLink, greeting } from '#shell';
import { aMe } from '../../shell/apps.ts';
import { mBtn, mCard, mDo, mOwner, mSec } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { orderRow } from './orders.ts';

/** How far the lorry seems to have come while there is none yet. */
const BEFORE: Partial<Record<ClientOrder['st'], number>> = { conf: 2, pick: 8 };

/**
 * Takes the first of the coming orders. A status found in `BEFORE` has a fixed distance, such as 8
 * for `pick`; for the others `wayDone` works it out, so `??` matters and the order's own progress
 * is the fallback.
 */
function delivery(): Markup | undefined {
  const [next] = coming();
  const use = toScreen('k_track');
  if (!next || !use) return;
  const { id, date, st, addr, track } = next;
  return cardBtn(
    html`<div class="row"><b class="grow">${id} · ${fmtD(date, { rel: true })}</b>${pillOf(B2B_ST, st)}</div>
      <p class="muted">${addr}</p>
      ${trackSVG(BEFORE[st] ?? wayDone(next), addr)}
      ${st === 'ship' && track && html`<p>Водитель ${track.drv}, прибытие ${track.eta}</p>`}`,
    use,
  );
}

/**
 * Without a credit limit, the ring is left out and the text says that none is set; the sum to pay
 * is shown in either case. The pay button needs a debt above zero.
 */
function debt(): Markup | undefined {
  const pay = toScreen('k_inv');
  if (!pay) return;
  const { limit } = CL;
  return mCard(
    null,
    html`<div class="stack">
      <div class="row">
        ${limit > 0 && creditRing(64, 7)}
        <div class="grow">
          <p>К оплате</p>
          <p class="value">${money(clDebt())}</p>
          <p class="muted">${limit ? `Лимит ${money(limit)}, доступно ${money(creditLeft())}` : 'Лимит не установлен'}</p>
        </div>
      </div>
      ${clDebt() > 0 && mBtn('Оплатить', pay)}
    </div>`,
  );
}

/**
 * To repeat an order, the client must be allowed to create one and have one that is done; the
 * first such order in the list is taken. If either is lacking, `done` is false or undefined and
 * the action has nothing to do.
 */
function quickActions(): Markup | false {
  const done = can('b2b', 'create') && xRows('b2b').find(({ st }) => st === 'done');
  return mDo([
    ['Каталог', 'grid', toScreen('k_cat')],
    ['Повторить', 'repeat', done && { a: 'clRepeat', id: done.id }],
    ['Акт сверки', 'scale', can('invoice', 'view') && { a: 'clRecon' }],
    ['Менеджер', 'msg', chatLink(CL.chat)],
  ]);
}

/**
 * The first four orders as `xRows` gives them, told by their address; the screen of orders tells
 * the number of items instead.
 */
const lastOrders = (): Markup =>
  mSec(
    'Последние заказы',
    xRows('b2b')
      .slice(0, 4)
      .map((r) => orderRow(r, r.addr)),
    btn('Все', { cls: 'ghost sm', data: toScreen('k_orders') }),
  );

MS.k_home = {
  title: 'Кабинет клиента',
  app: 'client',
  tab: 'k_home',
  desc: 'Главная клиента: ближайшая доставка, задолженность и лимит, быстрые действия и последние заказы.',
  hints: ['Отслеживание доставки', 'Оплата счетов', 'Повтор заказа'],
  mod: 'client',
  render: () => html`
    ${mOwner(partnerLogo('client', CL.co, 40), `${greeting()}, ${firstName(aMe('client').name)}`, CL.co)}
    ${delivery()}${debt()}${quickActions()}${lastOrders()}`,
};
