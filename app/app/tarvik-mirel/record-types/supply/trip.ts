/*
 * Registers trips as a record type. The status in d is partly chosen by people and partly follows
 * from the arrival time: now shows a trip as delayed once that time is over, and prep puts it back
 * on its way when the arrival is put off. In both cases tripMarks works out the fields that depend
 * on the trip anew.
 */
import { GEO, SHIP, SHIP_ST, type Trip, tripMarks } from '#data';
import { nameHTML, toast } from '#kit';
import { ent, lic, xSeqAll } from '#records';
import { isOver, isPutOff } from '../today.ts';

/**
 * Trips can only be planned between places that GEO has an entry for.
 */
const CITIES = Object.keys(GEO);
const VEHICLES = ['Газель, 2 т', 'Фургон, 5 т', 'Фура, 12 т', 'Фура, 18 т', 'Фура, 20 т'];

ent<Trip>({
  type: 'ship',
  one: 'Рейс',
  many: 'Рейсы',
  forms: ['рейс', 'рейса', 'рейсов'],
  g: 'm',
  icon: 'truck',
  route: 'logistics',
  tab: 'trips',

  rows: () => SHIP,
  newId: () => xSeqAll('РС-', SHIP),
  title: (r) => `${r.id}, ${r.r}`,
  sub: (r) => `${r.n} · ${r.drv}`,
  lead: lic((r) => (r.st === 'warn' ? 'acc' : r.st), 'truck'),

  fields: [
    { k: 'from', l: 'Откуда', t: 'select', opts: CITIES, req: true, def: 'Москва' },
    {
      k: 'to',
      l: 'Куда',
      t: 'select',
      opts: CITIES,
      req: true,
      def: 'Санкт-Петербург',
      check: (to, { from }) => (to === from ? 'Пункт назначения совпадает с отправлением' : undefined),
    },
    { k: 'n', l: 'Транспорт', t: 'select', opts: VEHICLES, def: 'Фура, 18 т' },
    { k: 'drv', l: 'Водитель', req: true },
    { k: 'd', l: 'Статус', t: 'select', opts: SHIP_ST, def: 'Ждёт погрузки' },
    { k: 'p', l: 'Пройдено', t: 'range', min: 0, max: 100, def: 0 },
    { k: 'eta', l: 'Прибытие', moment: true, ph: 'сегодня, 22:40' },
  ],

  cols: [{ k: 'id', l: 'Рейс', w: 120, r: (r) => nameHTML(r.id) }, { k: 'r', l: 'Маршрут', w: 220 }, 'n', 'drv', 'd', 'p', 'eta'],
  views: [{ id: 'way', l: 'В пути', f: (r) => r.d === 'В пути' }],

  status: { k: 'd', hideField: true },
  acts: [
    { l: 'Отправить в путь', icon: 'truck', cls: 'pri', primary: true, when: (r) => r.d === 'Ждёт погрузки', to: 'В пути' },
    {
      l: 'Доставлен',
      icon: 'check2',
      cls: 'okfill',
      primary: true,
      when: (r) => r.d === 'В пути' || r.d === 'Задержка',
      to: 'Доставлен',
    },
    { l: 'Связаться с водителем', icon: 'call', perm: 'view', run: (r) => toast(`Звонок водителю ${r.drv} начат`, 'info') },
  ],

  prep(r, _, changes) {
    // A later arrival ends the delay. This comes before tripMarks, which would otherwise work with
    // the old status.
    if (r.d === 'Задержка' && isPutOff(changes, 'eta')) r.d = 'В пути';
    Object.assign(r, tripMarks(r));
    // Comes last, so a delivered trip ends at 100 whatever was entered for progress and arrival.
    if (r.d === 'Доставлен') Object.assign(r, { p: 100, eta: 'доставлено' });
  },
  // Returns only what differs and leaves the record itself alone. The marks are worked out from a
  // copy with the new status, since r still says 'В пути'. Trips in any other status, or not yet
  // due, get an empty object.
  now: (r) => (r.d === 'В пути' && isOver(r.eta) ? { d: 'Задержка', ...tripMarks({ ...r, d: 'Задержка' }) } : {}),

  anew: ['p', 'eta'],
});
