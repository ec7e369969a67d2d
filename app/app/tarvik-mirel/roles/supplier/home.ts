/*
 * Builds the supplier's start page: key figures, the list of what needs an answer, and the buyer's
 * contact. The list is put together anew on each call from tenders, orders, claims and
 * certificates, using the same tests as the pages that carry out the steps, so an entry disappears
 * once its step is done. Offers and orders start their action right here if the user may make
 * changes; claims and certificates lead to their tabs.
 */
import { VD, VD_CERTS, vdClaims } from '#data';
import {
  av,
  btn,
  type Data,
  empty,
  fmtD,
  fnum,
  html,
  item,
  kpi,
  type Markup,
  money,
  named,
  panel,
  pct,
  says,
  tile,
} from '#kit';
import { changeButton, mayChange } from '#records';
import { chatLink, link } from '#shell';
import { endsSoon } from './company.ts';
import { vdOrders, vdTenders, wantsAnswer, wantsBid, wantsConfirming, wantsShipping } from './dealings.ts';
import { expected } from './payments.ts';

/**
 * The action belongs to the whole row, which has no button of its own.
 */
const todo = (icon: string, title: string, about: string, action?: Data): Markup =>
  item(named(tile(icon, 'warn'), title, about), action);

/** Begins a step; who may only look around is shown where it stands. */
const step = (a: string, id: string, tab: string): Data | undefined =>
  mayChange('vendor') ? { a, id } : link('vendor', tab);

/** All that waits for the supplier. */
const todos = (): Markup[] => [
  ...vdTenders()
    .filter(wantsBid)
    .map(({ id, t, dl }) =>
      todo('scale', `Подайте предложение: ${t}`, `Тендер ${id}, приём до ${fmtD(dl)}`, step('vdBid', id, 'rfq')),
    ),
  ...vdOrders()
    .filter(wantsConfirming)
    .map(({ id, sum, eta }) =>
      todo(
        'check2',
        `Подтвердите заказ ${id}`,
        `${money(sum)} без НДС, поставка до ${fmtD(eta)}`,
        step('vdConf', id, 'po'),
      ),
    ),
  ...vdOrders()
    .filter(wantsShipping)
    .map(({ id, eta }) =>
      todo('truck', `Отгрузите заказ ${id}`, `Подтверждён, поставка до ${fmtD(eta)}`, step('vdShip', id, 'po')),
    ),
  ...vdClaims()
    .filter(wantsAnswer)
    .map(({ id, t }) => todo('alert', `Ответьте на претензию ${id}`, t, link('vendor', 'claims'))),
  ...VD_CERTS.filter(endsSoon).map(({ n, to }) =>
    todo('file', `Обновите документ: ${n}`, `Истекает ${fmtD(to)}`, link('vendor', 'profile')),
  ),
];

function buyer(): Markup {
  // Without a chat link the write button is left out, while the call button stays; it only shows
  // the buyer's number in a message.
  const write = chatLink(VD.chat);
  return panel('Ваш закупщик', named(av(VD.buyer, 44), VD.buyer, 'Руководитель закупок Tarvik Group'), {
    cls: 'c4 short',
    foot: html`${write && changeButton('vendor', 'Написать', { icon: 'msg', data: write })}${btn('Позвонить', { icon: 'call', data: says(`Звонок: ${VD.buyerPh}`, 'info') })}`,
  });
}

/** How many orders the holding waits for. */
export const inWork = (): Markup =>
  kpi({
    label: 'Заказов в работе',
    value: vdOrders().filter(({ st }) => st === 'sent' || st === 'transit').length,
    icon: 'truck',
  });

/** How the supplier's dealings with the holding stand. */
const dealings = (): Markup[] => [
  inWork(),
  expected(),
  kpi({ label: 'Поставки вовремя', value: pct(VD.ot, 0, false), dl: 'за 12 месяцев', icon: 'clock' }),
  kpi({ label: 'Ваш рейтинг', value: fnum(VD.r, 1), dl: 'из 5, лучший в категории', icon: 'star' }),
];

export function home(): Markup {
  // The rows are built once because they decide two things: what the panel holds and whether it is
  // flush. With two rows the list fills the panel to its edges; with none the panel keeps its
  // padding around the «Всё сделано» notice.
  const rows = todos();
  const done = empty('okc', 'Всё сделано', 'Новые заказы и приглашения придут сюда, на почту и в Telegram');
  return html`<div class="stack">
    <div class="kpis">${dealings()}</div>
    <div class="grid">
      ${panel('Нужно ваше действие', rows.length ? rows : done, { cls: 'c8', flush: rows.length > 0 })}
      ${buyer()}
    </div>
  </div>`;
}
