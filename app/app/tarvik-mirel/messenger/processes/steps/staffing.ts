import { OS_SHIFTS, OS_WORKERS, type StaffOrder, type StaffShift, type StaffWorker } from '#data';
import { count, dateStr, dDiff, groupBy, inFull, sum } from '#kit';
import { workerOf } from '#record-types/outstaffing/assignment.ts';
import { hoursInvoice } from '#record-types/outstaffing/bill.ts';
import { hoursOf, shiftsOf, unbilled } from '#record-types/outstaffing/hours.ts';
import { payOut } from '#record-types/outstaffing/payout.ts';
import { assign, planShifts } from '#record-types/outstaffing/planning.ts';
import { xUpdate } from '#records';
import type { Made, Process } from '../process.ts';
import { newcomer } from './newcomer.ts';
import { make, moveOn, need } from './records.ts';

/** So many days the work lasts. */
const DAYS = 3;

/**
 * The work of an order moves by so many days: steps come sooner or later than was planned, and what they tell has happened
 * by then.
 */
function postpone(order: StaffOrder, days: number): void {
  const moved = (date: string) => dateStr(dDiff(date)! + days);
  for (const { id, date } of shiftsOf(order)) xUpdate('osshift', id, { date: moved(date) });
  xUpdate('osorder', order.id, { from: moved(order.from), to: moved(order.to) });
}

/** The shifts of an order to which people come. */
const worked = (order: StaffOrder): StaffShift[] => shiftsOf(order).filter(({ st }) => st !== 'noshow');

const namesIn = (shifts: readonly StaffShift[]): string[] => [...new Set(shifts.map(({ who }) => who))];

function placeOrder(made: Made): string {
  made.os = make('osorder', {
    cl: 'Tarvik Logistics',
    obj: 'Склад Подольск',
    pos: 'Грузчик',
    qty: 6,
    from: dateStr(1),
    to: dateStr(DAYS),
    rate: 2500,
    pay: 1800,
  }).id;
  return `Заявка ${made.os} в подборе`;
}

/** Somebody who has come by the offer in the application. */
const newWorker = (pos: string): StaffWorker =>
  make('osworker', {
    n: newcomer(),
    pos,
    city: 'Москва',
    ph: `+7 (958) ${400 + OS_WORKERS.length}-17-30`,
    med: dateStr(300),
  });

/** Who takes the offer: first those who are free, and have no other shifts on the days to which the work may move. */
function volunteers({ pos }: StaffOrder, n: number): StaffWorker[] {
  const taken = new Set(OS_SHIFTS.filter(({ date }) => dDiff(date)! > -DAYS).map(({ who }) => who));
  const free = OS_WORKERS.filter((worker) => worker.st === 'free' && worker.pos === pos && !taken.has(worker.n));
  return Array.from({ length: n }, (_, i) => free[i] ?? newWorker(pos));
}

function findWorkers({ os }: Made): string {
  const order = need('osorder', os);
  const missing = order.qty - order.filled;
  if (missing > 0) {
    postpone(order, 1 - dDiff(order.from)!);
    assign(order, volunteers(order, missing));
  }
  planShifts(order, namesIn(worked(order)), DAYS);
  return `Подобрано ${order.qty} из ${order.qty}`;
}

function checkIn({ os }: Made): string {
  const order = need('osorder', os);
  const shifts = worked(order);
  // Somebody may have noted by hand who has come.
  if (shifts.every(({ st }) => st === 'confirmed')) {
    postpone(order, -dDiff(order.from)!);
    for (const { id, from, date } of shifts) if (!dDiff(date)) xUpdate('osshift', id, { st: 'checkin', chin: from });
    xUpdate('osorder', os, { st: 'active' });
  }
  return `${count(namesIn(shifts).length, 'исполнитель', 'исполнителя', 'исполнителей')} на объекте`;
}

function confirmHours({ os }: Made): string {
  const order = need('osorder', os);
  // What the client confirms is over.
  postpone(order, Math.min(0, -dDiff(order.to)!));
  for (const { id, chin, from } of worked(order)) xUpdate('osshift', id, { st: 'done', chin: chin || from, ok: true });
  return `Табель подтверждён: ${count(hoursOf(worked(order)), 'час', 'часа', 'часов')}`;
}

const earnedIn = (shifts: readonly StaffShift[]): number => sum(shifts.map(({ earned }) => earned));

/** The client is billed, and the workers can take on other work. Some of it may be paid or billed already. */
function settle({ os }: Made): string {
  const order = need('osorder', os);
  const all = worked(order);
  for (const shifts of groupBy(all, ({ who }) => who).values()) {
    const worker = workerOf(shifts[0]);
    const owed = Math.min(earnedIn(shifts), worker?.earn ?? 0);
    if (worker && owed) payOut(worker, owed);
  }
  const shifts = unbilled(all);
  if (shifts.length) make('invoice', { ...hoursInvoice(shifts, order, ` по ${order.id}`), st: 'wait' });
  moveOn('osorder', os, 'closed');
  return `Выплачено ${inFull(earnedIn(all))}, выставлен счёт на ${inFull(hoursOf(all) * order.rate)}`;
}

export const staffing: Process = {
  id: 'staff',
  n: 'Заявка на персонал → выплата исполнителям',
  icon: 'idcard',
  d: 'Аутстаффинг от заявки клиента до табеля, счёта и выплат',
  sla: '1–3 дня',
  lanes: ['Клиент', 'Tarvik Staff', 'Исполнитель', 'Финансы'],
  steps: [
    {
      lane: 0,
      role: 'staffd',
      t: 'Клиент оставляет заявку',
      d: '6 грузчиков на склад, смены 20–22 числа',
      sys: ['Кабинет клиента'],
      r: ['outstaff', 'orders'],
      run: placeOrder,
    },
    {
      lane: 1,
      role: 'staffd',
      t: 'Подбор и смены',
      d: 'Предложение уходит исполнителям в приложение, первые 6 откликнувшихся получают смены',
      sys: ['Tarvik Staff'],
      r: ['outstaff', 'shifts'],
      run: findWorkers,
    },
    {
      lane: 2,
      role: 'worker',
      t: 'Отметка на объекте',
      d: 'Исполнитель отмечается по геолокации и QR на объекте',
      sys: ['Tarvik Staff', 'Геолокация'],
      r: ['portal', 'today'],
      run: checkIn,
    },
    {
      lane: 0,
      role: 'staffd',
      t: 'Клиент подтверждает табель',
      d: 'Часы по каждому исполнителю, спорные — с комментарием',
      sys: ['Табель'],
      r: ['outstaff', 'timesheet'],
      run: confirmHours,
    },
    {
      lane: 3,
      role: 'acc',
      t: 'Счёт клиенту и выплаты',
      d: 'Счёт и УПД клиенту, выплаты исполнителям на карты по СБП',
      sys: ['УПД', 'Выплаты по СБП'],
      r: ['finance', 'invoices'],
      run: settle,
    },
  ],
};
