import { DAY, daily, MONTHS_N, monthDay, table, today0 } from '#kit';
import { PARTY } from '../parties.ts';
import { CL } from '../partners/client.ts';
import { deal } from '../sales/deals.ts';

/** Work that goes through the departments, step by step. */
export interface ProcessRun {
  id: string;
  /** The id of its process. */
  flow: string;
  /** How many steps are done. */
  i: number;
  /** The ids of the records that it is about, and of those that its steps have made. */
  ctx: Partial<Record<'b2b' | 'sale' | 'inv' | 'po' | 'rcpt' | 'vac' | 'emp' | 'os' | 'tk' | 'ret' | 'inc' | 'claim', string>>;
  /** Which step was done when, in that order, and what has come of it. */
  log: (readonly [step: number, at: number, outcome?: string])[];
  /** When it began. */
  at: number;
  st: 'run' | 'done';
  /** What it is about: the client and the order, the position, the month. */
  who: string;
}

const HOUR = DAY / 24;

/** "Октябрь 2026" */
function lastMonth(): string {
  const month = monthDay(today0(), -1);
  return `${MONTHS_N[month.getMonth()]} ${month.getFullYear()}`;
}

/** All runs, the latest first. */
export const FLOW_RUNS: ProcessRun[] = daily(() => {
  const now = Date.now();
  return table<Pick<ProcessRun, 'id' | 'flow' | 'who' | 'ctx'> & { ago: number[] }>()(
    ['id',      'flow',  'who',                              'ctx',                                'ago'], [
    ['ПР-0412', 'o2c',   `${CL.co}, B2B-2043`,               { b2b: 'B2B-2043', sale: 'РТ-3305' }, [26 * HOUR, 25 * HOUR, 3 * HOUR]],
    ['ПР-0411', 'p2p',   `${PARTY.coffee}, ЗП-2206`,         { po: 'ЗП-2206', rcpt: 'ПТ-2213' },   [9 * DAY, 9 * DAY, 8 * DAY, 7 * DAY]],
    ['ПР-0409', 'hire',  'Менеджер по маркетплейсам',        { vac: 'vc105' },                     [12 * DAY, 2 * DAY]],
    ['ПР-0405', 'ret',   `${deal('D-1050').co}, брак Fit 5`, {},                                   [0, 1, 2, 3, 4].map((k) => 4 * DAY - k * HOUR)],
    ['ПР-0410', 'close', lastMonth(),                        {},                                   [DAY, 100 * 60_000]],
  ]).map(({ ago, ...run }) => ({
    ...run,
    i: ago.length,
    at: now - ago[0],
    log: ago.map((time, step) => [step, now - time] as const),
    st: run.flow === 'ret' ? 'done' as const : 'run' as const,
  }));
});
