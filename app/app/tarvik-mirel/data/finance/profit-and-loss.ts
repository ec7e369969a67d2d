import { table } from '#kit';
import { BIZ, HREV } from '../businesses.ts';

/** A line of the profit and loss statement, in roubles. */
export interface PnlLine {
  n: string;
  /** September, the forecast for October, and its plan. */
  a: number;
  b: number;
  p: number;
  bold?: true;
  /** What it is made of. */
  kids?: PnlLine[];
}

const RUNNING_COSTS = table<PnlLine>()(
  ['n',                  'a',          'b',          'p'], [
  ['Фонд оплаты труда', -408_000_000, -412_000_000, -410_000_000],
  ['Маркетинг',         -212_000_000, -238_000_000, -220_000_000],
  ['Аренда',            -136_000_000, -136_000_000, -136_000_000],
  ['IT и облака',       -98_000_000,  -104_000_000, -95_000_000],
  ['Логистика',         -166_000_000, -180_000_000, -179_000_000],
]);

const PROFIT_AND_COSTS = table<PnlLine>()(
  ['n',                       'a',            'b',            'p',           'bold',    'kids'], [
  ['Валовая прибыль',         1_890_000_000,  1_970_000_000,  1_960_000_000, true,      undefined],
  ['Операционные расходы',   -1_020_000_000, -1_070_000_000, -1_040_000_000, undefined, RUNNING_COSTS],
  ['EBITDA',                  870_000_000,    900_000_000,    920_000_000,   true,      undefined],
  ['Амортизация и проценты', -120_000_000,   -122_000_000,   -120_000_000,   undefined, undefined],
  ['Налоги',                 -81_000_000,    -84_000_000,    -86_000_000,    undefined, undefined],
  ['Чистая прибыль',          669_000_000,    694_000_000,    714_000_000,   true,      undefined],
]);

/** The statement of the holding. Its revenue is that of all businesses that there are by now; their costs make up for it. */
export function PNL(): PnlLine[] {
  const rev = HREV();
  const [gross] = PROFIT_AND_COSTS;
  const kids = BIZ.map((biz) => ({ n: biz.name, a: 0.96 * biz.rev, b: biz.rev, p: 0.98 * biz.rev }));
  const revenue = { n: 'Выручка', a: 0.964 * rev, b: rev, p: 0.987 * rev, kids };
  const costs = { n: 'Себестоимость', a: gross.a - revenue.a, b: gross.b - revenue.b, p: gross.p - revenue.p };
  return [revenue, costs, ...PROFIT_AND_COSTS];
}
