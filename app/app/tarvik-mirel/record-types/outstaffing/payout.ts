import { type StaffWorker, TAX } from '#data';
import { dateStr, dStore, fmx, inFull, monthDay, parseRu, toast } from '#kit';
import { xAsk, xGet, xLog } from '#records';
import { setWorker } from './assignment.ts';

/** Pays a worker a part or all of what they have earned, the oldest first. The rest stays owed. */
export function payOut(worker: StaffWorker, sum: number, way?: string): void {
  const earn = TAX.r2(worker.earn - sum);
  const paid = TAX.r2((worker.paid ?? 0) + sum);
  setWorker(worker, { earn, accrued: Math.min(worker.accrued, earn), paid, paidOn: dateStr(0) });
  xLog('osworker', worker.id, ['Выплачено', [inFull(sum), way].filter(Boolean).join(', ')].join(' '));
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
