/*
 * Draws the supplier's start screen: a greeting, key figures and a list of what still waits for an
 * answer. The list is gathered afresh at each render from tenders, orders and claims, with filters
 * from the supplier dealings deciding what counts as waiting.
 */
import { VD, vdClaims } from '#data';
import { type Data, firstName, fmtD, fnum, html, inFull, kpi, type Markup } from '#kit';
import { partnerLogo } from '#roles/portals/logo.ts';
import {
  vdOrders,
  vdTenders,
  wantsAnswer,
  wantsBid,
  wantsConfirming,
  wantsShipping,
} from '#roles/supplier/dealings.ts';
import { inWork } from '#roles/supplier/home.ts';
import { expected } from '#roles/supplier/payments.ts';
import { greeting } from '#shell';
import { aMe } from '../../shell/apps.ts';
import { mOwner, mRow, mSec } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';

const step = (icon: string, title: string, sub: string, use?: Data): Markup =>
  mRow({ icon, tone: 'warn', title, sub, use });

/** All that waits for the supplier; each row begins the step. */
function steps(): Markup[] {
  // Read once, as both the confirming and the shipping rows are filtered from it.
  const orders = vdOrders();
  // Rows come out by kind, not by deadline: bids, confirmations, shipments, then claims. A claim
  // has no action of its own here and leads to the v_more screen, where its button is.
  return [
    ...vdTenders()
      .filter(wantsBid)
      .map(({ id, t, dl }) => step('scale', `Тендер: ${t}`, `Приём до ${fmtD(dl)}`, { a: 'vdBid', id })),
    ...orders
      .filter(wantsConfirming)
      .map(({ id, sum }) => step('check2', `Подтвердите ${id}`, `${inFull(sum)} без НДС`, { a: 'vdConf', id })),
    ...orders
      .filter(wantsShipping)
      .map(({ id, eta }) => step('truck', `Отгрузите ${id}`, `До ${fmtD(eta)}`, { a: 'vdShip', id })),
    ...vdClaims()
      .filter(wantsAnswer)
      .map(({ id, t }) => step('alert', `Претензия ${id}`, t, toScreen('v_more'))),
  ];
}

function todo(): Markup {
  // An empty array is truthy, so its length decides whether the all-done row is shown.
  const rows = steps();
  return mSec('Нужно ваше действие', rows.length ? rows : mRow({ icon: 'check', tone: 'ok', title: 'Всё сделано' }));
}

MS.v_home = {
  title: 'Кабинет поставщика',
  app: 'vendor',
  tab: 'v_home',
  desc: 'Главная поставщика: что нужно сделать — тендеры, подтверждение и отгрузка заказов, претензии, документы.',
  hints: ['Список дел', 'Ожидаемая оплата'],
  mod: 'vendor',
  render: () => html`
    ${mOwner(partnerLogo('supplier', VD.co, 40), `${greeting()}, ${firstName(aMe('vendor').name)}`, VD.co)}
    <div class="kpis m-day">${expected()}${inWork()}${kpi({ label: 'Рейтинг', value: fnum(VD.r, 1), icon: 'star' })}</div>
    ${todo()}`,
};
