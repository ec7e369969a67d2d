import { type Courier, type Delivery, DV_ST, ME } from '#data';
import { A, closeModal, count, fnum, labelOf, toast } from '#kit';
import { courierOf, dayOf, routeOf } from '#record-types/delivery/courier-day.ts';
import { aMe } from '../../shell/apps.ts';

/** The courier whose day the screens show. Who is none has nothing there. */
export const myCour = (): Courier | undefined => courierOf(aMe('courier'));

const ofMine = (list: (courier: Courier) => Delivery[]) => (): Delivery[] => {
  const courier = myCour();
  return courier ? list(courier) : [];
};

export const myDv = ofMine(dayOf);

/** What is still to be brought, the next one first. */
export const dvAct = ofMine(routeOf);

/**
 * Lets a button do something with a delivery of the user's route, unless the office has taken it from there meanwhile, or
 * out of the only status in which that is done.
 */
export function onDelivery(
  action: string,
  run: (r: Delivery, el: HTMLElement) => unknown,
  status?: Delivery['st'],
): void {
  A[action] = (el) => {
    const courier = courierOf(ME);
    const r = courier && routeOf(courier).find(({ id }) => id === el.dataset.id);
    if (r && (!status || r.st === status)) return run(r, el);
    closeModal(true);
    toast(r ? `Доставка уже в статусе «${labelOf(DV_ST, r.st)}»` : 'Этой доставки больше нет в вашем маршруте', 'warn');
  };
}

/** "2 места" */
export const pieces = ({ items }: Delivery): string => count(items, 'место', 'места', 'мест');

/** How much there is to carry: the pieces, and what they weigh where somebody has noted that. */
export const load = (r: Delivery): string[] => [pieces(r), ...(r.kg ? [`${fnum(r.kg, 1)} кг`] : [])];
