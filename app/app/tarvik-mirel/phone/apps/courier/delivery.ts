/*
 * Draws the card of one delivery, and below it the button for its next step. `render` and `foot`
 * each look the delivery up anew, by the same rule, so that both speak of the same one. The card
 * changes nothing itself: its buttons carry an action's name and the id. `./failure.ts` is
 * imported just so that it registers 'crFail' and 'crMove', which the buttons here call.
 */
import { DELIVS, type Delivery, DV_ST } from '#data';
import { av, btn, empty, html, inFull, type Markup, note, pillOf, stepsHTML } from '#kit';
import { mBtn, mNav, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import './failure.ts';
import { dvAct, load, myCour, myDv } from './own.ts';
import { CALL, NAVIGATE } from './reach.ts';
import { due, expected } from './route.ts';
import { nextStep } from './steps.ts';

/** The delivery that the screen is about: without an id, the next one. */
const deliveryOf = (id: string): Delivery | undefined =>
  id ? DELIVS.find((r) => r.id === id && r.cour === myCour()?.id) : (dvAct()[0] ?? myDv()[0]);

/** Whether there is something to be done with it now. */
const isOnRoute = (r: Delivery): boolean => dvAct().includes(r);

/**
 * The steps stand in the order in which a delivery takes them. 'fail' and 'return' have no place
 * among them, so `way` shows a note for those two instead.
 */
const WAY = [
  ['assigned', 'Назначена'],
  ['picked', 'Забрал'],
  ['route', 'В пути'],
  ['done', 'Вручена'],
] as const;

/** How far it has come, or why it wasn't handed over. */
const way = ({ st, fail }: Delivery): Markup =>
  st === 'fail' || st === 'return'
    ? note('alert', `Не вручено${fail ? `: ${fail}` : ''}. Верните заказ на склад в конце смены`, 'err')
    : stepsHTML('Этапы доставки', WAY, st);

/**
 * The rows for what is lacking and for the comment appear where there is such a text. The last row
 * goes by `cod`: above zero it names the sum to collect, at zero it tells the courier to take
 * nothing.
 */
const recipient = (r: Delivery): Markup =>
  mSec(
    'Получатель',
    html`
    ${mRow({
      lead: av(r.cust, 36),
      title: r.cust,
      sub: 'Номер скрыт, звонок через подменный номер',
      right: btn('Позвонить', { icon: 'call', data: CALL }),
    })}
    ${r.lack && mRow({ icon: 'alert', tone: 'warn', title: r.lack, sub: 'Не хватает в заказе' })}
    ${r.cmt && mRow({ icon: 'msg', title: r.cmt, sub: 'Комментарий клиента' })}
    ${mRow({ icon: 'box', title: load(r).join(', '), sub: r.ord && `Заказ ${r.ord}` })}
    ${mRow({ icon: 'coins', title: r.pay, sub: r.cod > 0 ? `Наложенный платёж ${inFull(r.cod)}` : 'Ничего не берите с клиента' })}`,
  );

/**
 * The buttons that move or fail a delivery carry its id, and their handlers look for it on the
 * route again, as it may have left since the card was drawn.
 */
const others = ({ id }: Delivery): Markup => html`<div class="m-pair">
    ${btn('Навигатор', { icon: 'nav', data: NAVIGATE })}
    ${btn('Перенести', { icon: 'clock', a: 'crMove', data: { id } })}
  </div>
  ${mBtn('Не удалось вручить', { a: 'crFail', id }, 'ghost')}`;

/**
 * A delivery that is done but has no `pod` is shown as handed over by the SMS code. How it was
 * paid is left out where `paidBy` is empty, as when nothing was due.
 */
const card = (r: Delivery): Markup => html`
  ${mNav(r.id)}
  <header class="about">
    <p class="muted">${expected(r)}</p>
    <h2 class="m-name">${r.addr}</h2>
    <div class="row">${pillOf(DV_ST, r.st)}${due(r, 'Оплачено')}</div>
  </header>
  ${way(r)}${recipient(r)}
  ${isOnRoute(r) && others(r)}
  ${r.st === 'done' && note('check2', `Вручено: ${r.pod || 'код из SMS'}${r.paidBy ? `, оплата ${r.paidBy}` : ''}`, 'ok')}`;

MS.c_dv = {
  title: 'Доставка',
  app: 'courier',
  card: 'delivery',
  desc: 'Карточка доставки: адрес, получатель, оплата, комментарий, этапы и все действия курьера.',
  hints: ['Этапы доставки', 'Перенос интервала', 'Не удалось вручить'],
  render(id) {
    // An id that belongs to another courier's delivery finds nothing, and the screen says so. With
    // an empty id, the first of the route is taken, or else the first of the day.
    const r = deliveryOf(id);
    return r ? card(r) : html`${mNav('Доставка')}${empty('box', 'Доставка не найдена')}`;
  },
  foot(id) {
    const r = deliveryOf(id);
    return r && isOnRoute(r) && nextStep(r);
  },
};
