import { type StaffWorker, TAX } from '#data';
import { fmx, inFull, toast } from '#kit';
import { xAsk, xGet, xLog } from '#records';
import { setWorker } from './assignment.ts';

/** Pays a worker a part or all of what they have earned, the oldest first. The rest stays owed. */
export function payOut(worker: StaffWorker, sum: number, way?: string): void {
  const earn = TAX.r2(worker.earn - sum);
  setWorker(worker, { earn, accrued: Math.min(worker.accrued, earn) });
  xLog('osworker', worker.id, ['Выплачено', [inFull(sum), way].filter(Boolean).join(', ')].join(' '));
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
