/*
 * Lists the client's orders on the phone and adds tracking to the card of an order. `orderRow` is
 * shared with the first screen, which passes the address where this list passes the number of
 * items. The action is pushed into `ENT.b2b` as this module loads, so that entry and its `acts`
 * must exist by then.
 */
import { B2B_ST, type ClientOrder, isOpenB2b } from '#data';
import { count, empty, fmtD, html, ibtn, type Markup, mobileOn, money, pillOf } from '#kit';
import { can, drawRuns, ENT, longList, opens, xLead, xRows } from '#records';
import { mgo } from '../../shell/navigation.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { isOpen, MS, toScreen } from '../../shell/screens.ts';

/** An order in a list. `about` says what the list tells of it beside the day. */
export const orderRow = (r: ClientOrder, about: string): Markup =>
  mRow({
    lead: xLead('b2b', r, 36),
    title: `${r.id} · ${money(r.sum)}`,
    sub: `${fmtD(r.date)} · ${about}`,
    status: pillOf(B2B_ST, r.st),
    use: opens('b2b', r.id),
  });

const orders = () => longList(xRows('b2b'), (r) => orderRow(r, count(r.lines.length, 'позиция', 'позиции', 'позиций')));

MS.k_orders = {
  title: 'Заказы',
  app: 'client',
  tab: 'k_orders',
  desc: 'Заказы клиента: статусы, суммы, повтор и отмена.',
  hints: ['Статусы', 'Карточка заказа'],
  mod: 'client',
  type: 'b2b',
  // The head counts the open orders among those listed, while the list itself shows finished ones
  // too.
  render() {
    const { items, frame } = orders();
    return html`${mHead('Заказы', `${items.filter(isOpenB2b).length} в работе`)}
      ${items.length ? mSec(null, frame) : empty('cart', 'Заказов пока нет', 'Выберите товары в каталоге')}`;
  },
  // A new order begins in the catalogue, so the button leads there; without the right to create
  // orders there is none.
  fab: () => can('b2b', 'create') && ibtn('plus', toScreen('k_cat')!, 'Новый заказ', { cls: 'pri', s: 24 }),
  mount: (body) => drawRuns(body, orders()),
};

// From the card of an order, the client is led to where its lorry is.
ENT.b2b!.acts!.push({
  l: 'Отследить',
  icon: 'mappin',
  cls: 'pri',
  primary: true,
  perm: 'view',
  // Offered for an order on its way, on the phone, and if the tracking screen is open to this
  // user; otherwise `mgo` would have nowhere to lead.
  when: ({ st }) => st === 'ship' && mobileOn() && isOpen('k_track'),
  run: () => mgo('k_track'),
});
