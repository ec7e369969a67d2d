/*
 * Registers the record type of those who bring deliveries: its form, its list, its actions and
 * what happens later by itself. The cash on hand and the day's count aren't typed in here:
 * finished deliveries report them through `adds` in their own record type. In the other direction,
 * `routeOf` tells whether somebody coming back from a break still has something to bring. The call
 * to `ent` runs on import, so importing this module is enough to register it.
 */
import { COURIER_ST, COURIERS, type Courier, DELIVS, isOnLine, ZONES, zoneN } from '#data';
import { av, count, fnum, inFull, named, rub, toast } from '#kit';
import { ent, xUpdate } from '#records';
import { acceptCash, dayAfterHandingIn, isBanked, takeAnew } from './courier-cash.ts';
import { routeOf } from './courier-day.ts';

ent<Courier>({
  type: 'courier',
  one: 'Курьер',
  many: 'Курьеры',
  acc: 'курьера',
  forms: ['курьер', 'курьера', 'курьеров'],
  g: 'm',
  icon: 'user',
  route: 'delivery',
  tab: 'couriers',
  // The same condition as for accepting the cash below, so the way to a deletion leads through
  // that action.
  noDelete: (r) => r.cash > 0,
  noDeleteMsg: 'Сначала примите наличные: у курьера деньги компании',

  rows: () => COURIERS,
  newId: 'K-',
  tk: 'n',
  sub: (r) => `${r.tr} · ${zoneN(r.zone)} · ${count(r.done, 'доставка', 'доставки', 'доставок')} сегодня`,
  lead: (r, size) => av(r.n, size),

  fields: [
    { k: 'n', l: 'ФИО', ref: 'employee', vkey: 'name', own: true, req: true, max: 80 },
    { k: 'ph', l: 'Телефон', t: 'phone' },
    { k: 'tr', l: 'Транспорт', t: 'select', opts: ['Авто', 'Мото', 'Велосипед', 'Пеший'], seg: true, req: true, def: 'Авто' },
    { k: 'zone', l: 'Зона', t: 'select', opts: ZONES.map(({ id, n }) => [id, n] as const), req: true, def: 'Z2' },
    { k: 'st', l: 'Статус', t: 'select', opts: COURIER_ST, def: 'offline' },
    { k: 'rating', l: 'Рейтинг', t: 'number', ro: true, fmt: (rating) => fnum(rating, 1) },
    { k: 'done', l: 'Доставок сегодня', t: 'number', ro: true, nolog: true, per: 'day' },
    {
      k: 'cash',
      l: 'Наличные на руках',
      t: 'money',
      ro: true,
      fmt: inFull,
      short: (left, { n }) => `${n}: на руках только ${rub(left)}`,
    },
  ],

  cols: [
    { k: 'n', r: (r) => named(av(r.n, 30), r.n) },
    'tr',
    'zone',
    'st',
    { k: 'done', l: 'Сегодня', num: true },
    { k: 'rating', num: true, r: (r) => fnum(r.rating || 0, 1) },
    'cash',
  ],
  sort: { k: 'done', dir: 'desc' },
  views: [
    { id: 'line', l: 'На линии', f: isOnLine },
    { id: 'cash', l: 'С наличными', icon: 'coins', f: (r) => r.cash > 0 },
  ],

  acts: [
    {
      l: 'Принять наличные',
      icon: 'coins',
      cls: 'okfill',
      primary: true,
      when: (r) => r.cash > 0,
      run: acceptCash,
    },
    { l: 'Отправить на перерыв', icon: 'clock', when: (r) => r.st === 'online', run: giveBreak },
    { l: 'Позвонить', icon: 'call', perm: 'view', run: ({ n }) => toast(`Звонок курьеру ${n}`, 'info') },
  ],

  prep(r, mode) {
    // The form shows these three figures read-only, so a new courier has to get them from here. An
    // edit must not come this way, or it would reset the cash on hand to 0.
    if (mode === 'create') Object.assign(r, { rating: 5, done: 0, cash: 0, x: 0.45, y: 0.45 });
  },
  moving: ['x', 'y'],
  later: {
    nextDay: { on: dayAfterHandingIn, when: isBanked, run: takeAnew },
    backOnLine: {
      ms: 30 * 60_000,
      // Whoever has got another status in the meantime keeps it.
      when: (r) => r.st === 'break',
      // With deliveries still underway the courier returns to `route`, with an empty list to
      // `online`.
      run: (r) => xUpdate('courier', r.id, { st: routeOf(r).length ? 'route' : 'online' }, { who: r.n }),
    },
  },

  related: ({ id }) => [{ t: 'delivery', l: 'Доставки', rows: DELIVS.filter(({ cour }) => cour === id), add: { cour: id } }],
  file: 'курьеры',
});

/**
 * Sets the status and no timer: `backOnLine` above ends the break. The half hour stands both there
 * and in this message, so the two have to change together.
 */
function giveBreak({ id }: Courier): void {
  xUpdate('courier', id, { st: 'break' });
  toast('Новые доставки не будут назначаться 30 минут', 'info');
}
