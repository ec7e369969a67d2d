import { type ExchangePackage, OC_BASES, OC_LOG } from '#data';
import { sum, today0 } from '#kit';
import { demoValue, layOver } from '#records';
import { openErrors } from './errors.ts';

/** The exchanges that people have started, the last one first. */
const started = demoValue<ExchangePackage[]>('exchanges', []);

const isOfToday = ({ at }: ExchangePackage): boolean => at >= today0().getTime();

/** How long before the page is opened the last exchange has come by itself. */
const BEFORE = 2 * 60_000;

const lay = layOver(OC_LOG, (demo) => {
  const first = started.get().findLast(isOfToday);
  // Those that came by themselves stay below the first one of the day, however late the page is opened again.
  const later = first ? Math.max(0, demo[0].at + BEFORE - first.at) : 0;
  const all = [...started.get(), ...demo.map((one) => ({ ...one, at: one.at - later }))];
  return all.sort((a, b) => b.at - a.at);
});

/** So many packages the log shows. */
export const SHOWN = 20;

/** Writes an exchange into the log, under the next number. Open errors concern it, unless it says otherwise. */
export function addPackage(what: Pick<ExchangePackage, 'out' | 'in' | 'dur'> & { err?: false }): void {
  const last = Math.max(...OC_LOG.map(packageNo));
  const added = { id: `П-${last + 1}`, at: Date.now(), err: openErrors().length > 0, ...what };
  // Of the days before, nobody needs more than the log shows.
  started.set([added, ...started.get().filter((one, i) => i < SHOWN || isOfToday(one))]);
  lay();
}

/** "П-18452" is the message 18452 of the exchange. */
export const packageNo = ({ id }: ExchangePackage): number => Number(id.replace(/\D/g, ''));

/** How many documents the main base has got today. */
export const sentToday = (): number =>
  OC_BASES[0].docs + sum(started.get().map((one) => (isOfToday(one) ? one.out : 0)));
