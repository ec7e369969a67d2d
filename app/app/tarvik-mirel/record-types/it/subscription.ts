/*
 * Tracks paid subscriptions by seats and shows where money is wasted. `usage` and `spare` are
 * worked out from the paid and the used seats, and the views, the gauge, the advice and the `cut`
 * action all rest on them, so they agree on what can go. `prep` rebuilds the monthly total from
 * seats and price, so nobody enters it by hand.
 */
import { LICENSES, type License, ME } from '#data';
import { fmtD, gauge, money, percentOf } from '#kit';
import { ent, lic, xEnter } from '#records';
import { isDue, yearLater } from '../term.ts';

/** The percentage of the seats that people use. */
const usage = ({ used, seats }: License): number => percentOf(used, seats);

/** How many seats can go; the last one stays. */
const spare = ({ seats, used }: License): number => seats - Math.max(1, used);

/** Roubles a month that they cost. */
export const saving = (r: License): number => spare(r) * r.cost;

/**
 * Both conditions count. With 7 of 10 seats used, usage is 70% and 3 seats can go, so it is
 * wasteful. A single seat that nobody uses has 0% usage, but `spare` gives 1 - 1 = 0, and there is
 * nothing to cut.
 */
const isWasteful = (r: License): boolean => usage(r) < 80 && spare(r) > 0;

ent<License>({
  type: 'license',
  one: 'Подписка',
  many: 'Лицензии и подписки',
  acc: 'подписку',
  forms: ['подписка', 'подписки', 'подписок'],
  icon: 'key',
  route: 'itdesk',
  tab: 'licenses',

  rows: () => LICENSES,
  newId: 'LC-00',
  tk: 'n',
  sub: (r) => `${r.used} из ${r.seats} мест · ${money(r.total)} в месяц`,
  lead: lic((r) => (usage(r) < 50 || isDue(r.renew, 14) ? 'warn' : 'acc'), 'key'),
  owner: (r) => r.owner,

  fields: [
    { k: 'n', l: 'Сервис', req: true, max: 80 },
    { k: 'seats', l: 'Мест', t: 'number', req: true, min: 1 },
    { k: 'used', l: 'Используется', t: 'number', min: 0 },
    { k: 'cost', l: 'Цена за место в месяц', t: 'money', min: 0 },
    { k: 'renew', l: 'Продление', t: 'date', due: true },
    { k: 'owner', l: 'Владелец', t: 'user', def: () => ME.name },
    { k: 'total', l: 'В месяц', t: 'money', calc: true },
  ],

  searchPh: 'Сервис или владелец',
  cols: [
    { k: 'n', w: 240 },
    {
      k: 'usage',
      l: 'Использование',
      w: 184,
      sv: usage,
      // The gauge warns only below 50%, while the savings view starts below 80%, so a subscription
      // can be listed there with a calm gauge.
      r: (r) => gauge(usage(r), `${r.used}/${r.seats}`, usage(r) < 50 ? 'warn' : 'acc'),
    },
    'total',
    'renew',
    'owner',
  ],
  sort: { k: 'renew', dir: 'asc' },
  views: [
    { id: 'save', l: 'Можно сэкономить', icon: 'coins', f: isWasteful },
    { id: 'renew', l: 'Продление скоро', icon: 'alert', f: (r) => isDue(r.renew, 30) },
  ],

  acts: [
    { l: 'Сократить до факта', icon: 'minus', primary: true, when: (r) => spare(r) > 0, run: cut },
    { l: 'Продлить на год', icon: 'repeat', run: prolong },
  ],

  // Empty numbers become zero before the total is worked out. The last `|| 0` also covers missing
  // seats, where the product would be NaN.
  prep(r) {
    r.used ||= 0;
    r.cost ||= 0;
    r.total = r.seats * r.cost || 0;
  },
  // Using every paid seat is fine; only more than that is an error. Empty or zero seats are left
  // to the rules of the `seats` field.
  check: ({ used, seats }) => (seats && used > seats ? { used: 'Больше, чем оплачено мест' } : undefined),

  // Waste comes before the renewal date, so a subscription with both is advised to cut. With 12 of
  // 20 seats used at 500 each, it says that 8 seats can go and 4,000 a month is saved.
  mirel(r) {
    if (isWasteful(r))
      return `используется ${r.used} из ${r.seats} мест. Отключите ${spare(r)} и экономьте ${money(saving(r), { full: true })} в месяц.`;
    return isDue(r.renew, 14) ? `продление ${fmtD(r.renew)}: проверьте, нужен ли тариф дальше.` : 'подписка используется полностью.';
  },

  anew: ['used', 'renew'],
  file: 'лицензии и подписки',
});

/**
 * The saving is worked out first, since it depends on the very seats that are about to go. Taking
 * the spare ones off leaves as many as are used, but at least one: 20 - 8 = 12.
 */
function cut(r: License): void {
  const saved = money(saving(r), { full: true });
  xEnter('license', r.id, { seats: r.seats - spare(r) }, () => `Экономия ${saved} в месяц`);
}

/**
 * The year is counted from the renewal date on the record, not from the day of the click. The
 * record and the message use the same `until`.
 */
function prolong({ id, renew }: License): void {
  const until = yearLater(renew);
  xEnter('license', id, { renew: until }, () => `Подписка продлена до ${fmtD(until)}`);
}
