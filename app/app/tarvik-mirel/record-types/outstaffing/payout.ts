import { OS_SHIFTS, type StaffWorker, TAX } from '#data';
import { dateStr, dStore, fmx, inFull, monthDay, parseRu, sum, toast } from '#kit';
import { tellOther, xAsk, xGet, xLog } from '#records';
import { setWorker } from './assignment.ts';
import { isToConfirm } from './hours.ts';

/** What a worker can have now: clients have yet to confirm some of the hours. */
export function payable({ n, earn }: StaffWorker): number {
  const waiting = OS_SHIFTS.filter((r) => r.who === n && isToConfirm(r));
  return Math.max(0, TAX.r2(earn - sum(waiting.map(({ earned }) => earned))));
}

/** Pays a worker a part or all of what they have earned, the oldest first. The rest stays owed. */
export function payOut(worker: StaffWorker, amount: number, way?: string): void {
  const earn = TAX.r2(worker.earn - amount);
  const paid = TAX.r2((worker.paid ?? 0) + amount);
  setWorker(worker, { earn, accrued: Math.min(worker.accrued, earn), paid, paidOn: dateStr(0) });
  xLog('osworker', worker.id, ['Выплачено', [inFull(amount), way].filter(Boolean).join(', ')].join(' '));
  tellOther(worker.n, { ic: 'coins', sev: 'ok', t: `Выплата ${inFull(amount)}`, d: way ?? 'На карту', route: 'portal' });
}

/** The first day of the month after the last payout. */
export function monthAfterPayout({ paidOn }: StaffWorker): string | undefined {
  const day = parseRu(paidOn);
  return day ? dStore(monthDay(day, 1)) : undefined;
}

/** In a new month, what has been accrued anew is owed, too, although that of the last one was paid out. */
export function oweAnew(worker: StaffWorker): void {
  const { earn, accrued, paid = 0 } = worker;
  setWorker(worker, { earn: TAX.r2(earn + Math.min(paid, accrued)), paid: 0 });
}

export function askPayout({ id, n, hrs, earn }: StaffWorker): void {
  // Another window may have paid since.
  const owed = () => xGet('osworker', id)?.earn ?? 0;
  xAsk({
    title: 'Выплата исполнителю',
    sub: `${n}, ${fmx(hrs)} ч`,
    ok: 'Выплатить на карту',
    fields: [
      {
        k: 'sum',
        l: 'Сумма',
        t: 'money',
        req: true,
        min: 1,
        def: earn,
        check: (sum: number) => (sum > owed() ? `Начислено только ${inFull(owed())}` : undefined),
      },
      { k: 'way', l: 'Куда', t: 'select', seg: true, opts: ['По СБП', 'На карту', 'Наличные'], def: 'По СБП' },
    ],
    onOk({ sum, way }) {
      payOut(xGet('osworker', id)!, sum, way);
      toast(`${inFull(sum)} отправлено исполнителю, чек уйдёт в приложение`);
    },
  });
}
