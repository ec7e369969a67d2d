/*
 * Registers staff orders as a record type and keeps shifts and workers in step with them. Each
 * save works out the margin anew, and a new client or place is passed on to the shifts and to the
 * workers who are busy there. Closing or deleting an order ends its work and keeps the list of
 * what was freed, from which undoing or restoring resumes it. By date, an order with somebody
 * assigned becomes active, and one whose last day is over is closed.
 */
import { CO, marginOf, OS_ORDERS, OS_POS, OSO_ST, PARTY, PEOPLE, type StaffOrder } from '#data';
import { dateStr, fmtD, fmx, gauge, html, type Markup, named, percentOf, type Tone } from '#kit';
import { type Change, ent, isChanged, lic, tmMin, xChanged, xUpdate } from '#records';
import { dayAfter, isReversed } from '../term.ts';
import { endWork, isPicking, isShort, resumeWork, setWorker, workerOf } from './assignment.ts';
import { billHours } from './bill.ts';
import { shiftsOf, unbilled } from './hours.ts';
import { orderHint, orderOverview } from './order-overview.ts';
import { osPick } from './pick.ts';

/**
 * A status without a tone here, such as that of a new order, falls back to 'acc' in orderLead.
 */
const TONE: Partial<Record<StaffOrder['st'], Tone>> = { active: 'ok', search: 'warn', closed: 'mute' };

export const orderLead = lic<StaffOrder>(({ st }) => TONE[st] ?? 'acc', 'userplus');

/** How many of the wanted people are found. */
export const staffing = ({ filled, qty }: StaffOrder): Markup =>
  gauge(percentOf(filled, qty), `${fmx(filled)}/${fmx(qty)}`, filled >= qty ? 'ok' : 'warn');

/** Who may order workers: the holding's own businesses and the largest client first, then all other known companies. */
const osClients = (): string[] => [
  ...new Set(['Tarvik Logistics', 'Tarvik Café', PARTY.mall, ...OS_ORDERS.map(({ cl }) => cl), ...CO.map(({ n }) => n)]),
];

/**
 * Stricter than shiftTimes, which fills in what is missing: there must be exactly two parts, each
 * a time that tmMin can read. "08:00" alone is refused. The end may lie before the beginning,
 * since workedHours takes that for a shift past midnight.
 */
const isShift = (text: string): boolean => {
  const times = text.split(/[–-]/);
  return times.length === 2 && times.every((time) => tmMin(time) !== undefined);
};

ent<StaffOrder>({
  type: 'osorder',
  one: 'Заявка на персонал',
  many: 'Заявки клиентов на персонал',
  acc: 'заявку',
  forms: ['заявка', 'заявки', 'заявок'],
  nw: 'Заявка на персонал',
  icon: 'userplus',
  route: 'outstaff',
  tab: 'orders',

  rows: () => OS_ORDERS,
  // All hours of a client are billed at the rate of the first order, which a new one doesn't change.
  append: true,
  newId: 'АЗ-',
  title: (r) => `${r.pos} × ${fmx(r.qty)}, ${r.cl}`,
  sub: (r) => html`${r.obj} · ${fmtD(r.from)} – ${fmtD(r.to)} · ${r.shift}`,
  lead: orderLead,
  owner: (r) => r.mgr,

  fields: [
    {
      k: 'cl',
      l: 'Клиент',
      t: 'select',
      ref: 'company',
      vkey: 'n',
      opts: osClients,
      req: true,
      def: 'Tarvik Logistics',
      sect: 'Заказ',
    },
    { k: 'obj', l: 'Объект и адрес', req: true, max: 120 },
    { k: 'pos', l: 'Должность', t: 'select', opts: OS_POS, req: true, def: OS_POS[0] },
    { k: 'qty', l: 'Сколько человек', t: 'number', req: true, min: 1, max: 500, def: 1 },

    { k: 'from', l: 'С', t: 'date', req: true, def: () => dateStr(3), sect: 'График' },
    { k: 'to', l: 'По', t: 'date', req: true, def: () => dateStr(10) },
    {
      k: 'shift',
      l: 'Смена',
      def: '08:00–20:00',
      ph: '08:00–20:00',
      check: (text) => (isShift(text) ? undefined : 'Формат: 08:00–20:00'),
    },

    { k: 'rate', l: 'Ставка клиенту, ₽/ч', t: 'money', req: true, min: 1, sum: false, sect: 'Деньги' },
    {
      k: 'pay',
      l: 'Выплата исполнителю, ₽/ч',
      t: 'money',
      req: true,
      min: 1,
      sum: false,
      // An equal pay is refused, too: at a rate of 500, 499 passes and 500 doesn't. While no rate
      // is entered, there is nothing to compare with.
      check: (pay, { rate }) => (rate && pay >= rate ? 'Выплата должна быть меньше ставки клиенту' : undefined),
    },
    { k: 'mrg', l: 'Маржа', t: 'pct', calc: true },
    { k: 'filled', l: 'Назначено', t: 'number', ro: true },
    { k: 'st', l: 'Статус', t: 'select', opts: OSO_ST, def: 'new', ro: true },
    { k: 'mgr', l: 'Менеджер', t: 'user', def: () => PEOPLE.find(({ id }) => id === 'u24')?.name ?? '' },
    { k: 'note', l: 'Требования к исполнителям', t: 'textarea', w: 2, adv: true },
  ],

  cols: [
    { k: 'pos', l: 'Заявка', w: 272, r: (r) => named(orderLead(r, 28), `${r.pos} × ${fmx(r.qty)}`, `${r.id}, ${r.obj}`) },
    { k: 'cl', w: 184 },
    { k: 'filled', l: 'Укомплектовано', w: 140, r: staffing, sv: (r) => (r.qty ? r.filled / r.qty : 0) },
    'from',
    'rate',
    'mrg',
    'st',
  ],
  sort: { k: 'from', dir: 'asc' },
  views: [
    { id: 'search', l: 'Идёт подбор', icon: 'search', f: (r) => r.st === 'new' || r.st === 'search' },
    { id: 'active', l: 'Работают', f: (r) => r.st === 'active' },
  ],

  status: {
    k: 'st',
    hideField: true,
    after(r, to) {
      // Other changes of status free nobody, so they have nothing to take back.
      if (to !== 'closed') return;
      const freed = endWork(r);
      // Undoing needs the very list that endWork gave, so the returned function holds on to it.
      return () => resumeWork(freed, r);
    },
  },
  later: {
    begin: {
      on: (r) => r.from,
      // An order that nobody was assigned to doesn't become active just because its first day has
      // come.
      when: (r) => isPicking(r) && r.filled > 0,
      run: ({ id }) => xUpdate('osorder', id, { st: 'active' }, { who: 'Mirel' }),
    },
    end: {
      // The last day is still worked: an order that runs to the 10th is closed on the 11th.
      on: (r) => dayAfter(r.to),
      when: ({ st }) => st !== 'closed',
      run(r) {
        xUpdate('osorder', r.id, { st: 'closed' }, { who: 'Mirel' });
        // The list that endWork returns isn't kept here, unlike in `after` and `onDelete`.
        endWork(r);
      },
    },
  },
  acts: [
    { l: 'Подобрать исполнителей', icon: 'users', cls: 'pri', primary: true, when: isShort, run: osPick },
    {
      l: 'Выставить счёт клиенту',
      icon: 'receipt',
      primary: true,
      makes: 'invoice',
      when: (r) => unbilled(shiftsOf(r)).length > 0,
      // Asked for again at the click, so that the bill holds the hours that are open then.
      run: (r) => billHours(unbilled(shiftsOf(r)), r, ` по ${r.id}`),
    },
    { l: 'Закрыть заявку', icon: 'archive', to: 'closed' },
  ],

  prep(r, mode, changes) {
    r.mrg = marginOf(r);
    // Set only when the status itself changes, so a later edit of a closed order leaves the day
    // alone. The clearing of demo shifts reads it to find the last day of work.
    if (r.st === 'closed' && isChanged(changes, 'st')) r.ended = dateStr(0);
    // Comes last and overrides whatever the new record brought along: nobody is assigned to it
    // yet.
    if (mode === 'create') Object.assign(r, { filled: 0, st: 'new' });
  },
  check: ({ from, to }) => (isReversed(from, to) ? { to: 'Дата окончания раньше начала' } : undefined),
  onUpdate: tellShifts,
  onDelete(r) {
    // Kept on the record itself, so that the list is still at hand when the order comes back.
    r.freed = endWork(r);
  },
  onRestore(r) {
    // A record without a list resumes nobody. Once used, the list goes, as it describes only that
    // one deletion.
    resumeWork(r.freed ?? [], r);
    delete r.freed;
  },

  overview: orderOverview,
  mirel: orderHint,
  related: (r) => [{ t: 'osshift', l: 'Выходы', rows: shiftsOf(r), add: { ord: r.id } }],

  began: 'from',
  ev: 'ops',
  anew: ['from', 'to'],
  file: 'заявки_на_персонал',
});

/** Shifts and workers name the client and the place, too. */
function tellShifts(r: StaffOrder, changes: readonly Change[]): void {
  if (!isChanged(changes, 'cl', 'obj')) return;
  for (const shift of shiftsOf(r)) {
    const worker = workerOf(shift);
    // Must come before the shift is overwritten: the worker is compared with the client that the
    // shift still names. Somebody who is busy at another client keeps that one.
    if (worker?.st === 'busy' && worker.cl === shift.cl) setWorker(worker, { cl: r.cl });
    Object.assign(shift, { cl: r.cl, obj: r.obj });
    // The fields were written directly, so the change has to be reported separately.
    xChanged('osshift', shift.id, ['cl', 'obj']);
  }
}
