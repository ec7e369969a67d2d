import { COURIERS, type Courier, type Delivery, DV_SLOTS, isFree } from '#data';
import { dateStr, toast } from '#kit';
import { xAsk, xEnter, xNotify, xUpdate } from '#records';

/** The courier of the delivery's zone who has had the least to do today. */
export function nearestFree({ zone }: Delivery): Courier | undefined {
  const free = COURIERS.filter((courier) => courier.zone === zone && isFree(courier));
  return free.reduce<Courier | undefined>((best, one) => (best && best.done <= one.done ? best : one), undefined);
}

/** Gives a delivery to a courier, and says so. */
export const assignCourier = ({ id }: Delivery, courier: Courier, said: string): unknown =>
  xEnter('delivery', id, { cour: courier.id, st: 'assigned' }, () => said);

export const NOBODY = 'Свободных курьеров нет: доставки ждут';

export function assignNearest(r: Delivery): void {
  const courier = nearestFree(r) ?? COURIERS.find(isFree);
  if (courier) assignCourier(r, courier, `${courier.n} получил доставку в приложении Tarvik Курьер`);
  else toast(NOBODY, 'warn');
}

/** Tells the dispatchers that somebody has to bring it. */
export function askForCourier({ id, addr, st }: Delivery): void {
  const about = { route: 'delivery', rec: ['delivery', id], st, work: true } as const;
  xNotify({ ic: 'truck', sev: 'warn', t: 'Доставка ждёт курьера', d: `${id}, ${addr}`, ...about });
}

/** Plans another attempt to bring what wasn't handed over. */
export function tryAgain({ id, cust, addr }: Delivery): void {
  xAsk({
    title: 'Новая попытка доставки',
    sub: `${cust}, ${addr}`,
    ok: 'Запланировать',
    fields: [{ k: 'slot', l: 'Интервал', t: 'select', opts: DV_SLOTS, def: '18:00–20:00' }],
    onOk({ slot }) {
      xUpdate('delivery', id, { date: dateStr(0), slot, st: 'assigned' });
      toast(`Клиент получил SMS с новым интервалом ${slot}`);
    },
  });
}
