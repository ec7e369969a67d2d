/*
 * Lists the courier's deliveries of the day by status group, the earliest hours first. The choice
 * and `GROUPS` share their keys, so the chosen key picks the filter, and the same filters give the
 * number beside each choice.
 */
import { type Delivery, DV_ST, isUnderway } from '#data';
import { empty, html, type Markup, money, pillOf } from '#kit';
import { slotMin } from '#record-types/delivery/courier-day.ts';
import { withDay } from '#record-types/delivery/delivery.ts';
import { xLead } from '#records';
import { choice } from '../../shell/choice.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { myDv } from './own.ts';

/**
 * A status that none of the three accepts would still count in the head of the screen but show up
 * under no choice, so a new status needs a place here.
 */
const GROUPS = {
  act: isUnderway,
  done: ({ st }: Delivery) => st === 'done',
  fail: ({ st }: Delivery) => st === 'fail' || st === 'return',
};

const group = choice('crF', 'Какие доставки', { act: 'Активные', done: 'Вручены', fail: 'Проблемные' }, 'act');

const row = (r: Delivery): Markup =>
  mRow({
    lead: xLead('delivery', r, 36),
    title: r.addr,
    sub: [r.id, withDay(r.slot, r), r.cust].join(' · '),
    right: r.cod > 0 && money(r.cod),
    status: pillOf(DV_ST, r.st),
    use: toScreen('c_dv', r.id),
  });

MS.c_list = {
  title: 'Доставки',
  app: 'courier',
  tab: 'c_list',
  desc: 'Все доставки курьера на сегодня: активные, выполненные и проблемные.',
  hints: ['Фильтр по статусу', 'Карточка доставки'],
  render() {
    const all = myDv();
    // `filter` makes a new array, so sorting it leaves the order of `all` alone.
    const shown = all.filter(GROUPS[group.now]).sort((a, b) => slotMin(a) - slotMin(b));
    return html`
      ${mHead('Доставки', `${all.length} на сегодня`)}
      ${group.html((id) => all.filter(GROUPS[id]).length)}
      ${
        shown.length
          ? mSec(null, shown.map(row))
          : empty('box', 'Пусто', group.now === 'fail' ? 'Проблемных доставок нет' : 'Здесь появятся доставки')
      }`;
  },
};
