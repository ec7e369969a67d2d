import { SKUS, type Sku, type WarehouseTask, WH, WTASKS } from '#data';
import { aMe } from '../../shell/apps.ts';

/** The name of the storekeeper whose day the screens show. */
export const wMe = (): string => aMe('wms').name;

/** Where that one works. */
export function ownWh(): string {
  const { city } = aMe('wms');
  return WH.includes(city) ? city : WH[0];
}

/** All that is the storekeeper's, done or not. */
export const ownTasks = (): WarehouseTask[] => WTASKS.filter(({ who }) => who === wMe());

/** What the storekeeper has yet to do, the most urgent first. */
export const wMine = (): WarehouseTask[] =>
  ownTasks()
    .filter(({ st }) => st !== 'done')
    .sort((a, b) => Number(a.pri) - Number(b.pri));

/** All goods, those of the storekeeper's warehouse first: each has a stock and a cell of its own for the same product. */
export function goods(): Sku[] {
  const wh = ownWh();
  return SKUS.toSorted((a, b) => Number(b.wh === wh) - Number(a.wh === wh));
}
