import { type Courier, type Delivery, isFree, isWaiting } from '#data';
import { A, count, toast } from '#kit';
import { assignCourier, NOBODY } from '#record-types/delivery/assignment.ts';
import { can, guard, xEnterAll, xGet, xRows } from '#records';
import { wayTo, workload } from './workload.ts';

/** What one more delivery in hand weighs against the way, as a fraction of the map. */
const LOAD = 0.08;

/** Finds a courier for each delivery: one who is near and has little to do. What was given out before counts. */
export function distribute(waiting: readonly Delivery[], couriers: readonly Courier[]): [Delivery, Courier][] {
  const load = workload();
  const loadOf = ({ id }: Courier) => load.get(id) ?? 0;
  return waiting.map((r) => {
    let best = couriers[0];
    let least = Number.POSITIVE_INFINITY;
    for (const courier of couriers) {
      const cost = wayTo(courier, r) + LOAD * loadOf(courier);
      if (cost < least) [best, least] = [courier, cost];
    }
    load.set(best.id, loadOf(best) + 1);
    return [r, best];
  });
}

A.dvAuto = () => {
  if (!guard('delivery', 'edit')) return;
  const waiting = xRows('delivery').filter((r) => isWaiting(r) && can('delivery', 'edit', r));
  const couriers = xRows('courier').filter(isFree);
  if (!couriers.length) return void toast(NOBODY, 'warn');
  const entries = distribute(waiting, couriers).map(
    ([{ id }, { id: cour }]) => [id, { cour, st: 'assigned' }] as const,
  );
  const said = (n: number) =>
    `Mirel распределил ${count(n, 'доставку', 'доставки', 'доставок')} с учётом расстояния и загрузки`;
  xEnterAll('delivery', 'st', entries, said, { src: 'mirel' });
};

A.dvAssign = ({ dataset: { dv, cour } }) => {
  const [r, courier] = [xGet('delivery', dv), xGet('courier', cour)];
  if (r && courier && guard('delivery', 'edit', r))
    assignCourier(r, courier, `${courier.n} получил доставку ${r.id} в приложении`);
};
