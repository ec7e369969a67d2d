/*
 * Registers the module of construction objects: the record type cobj with its fields and columns,
 * the key figures, a hint, a chart of spending and two extra tabs. Everything about spending goes
 * through the helpers of money.ts, which read budget and spent and, for isAhead, pr as well. The
 * two tabs are dynamic imports wrapped in late, so their code is not part of this file's static
 * imports.
 */
import { BSTAGES, type BuildObject, COBJS } from '#data';
import { late, money, named, sum } from '#kit';
import { lic } from '#records';
import { vmod } from '../engine/vmod.ts';
import { isAhead, overrun, spentPercent, spentShare } from './money.ts';

const { acts } = late(() => import('./act-list.ts'));
const { schedule } = late(() => import('./schedule.ts'));

declare module '#records/descriptor/field.ts' {
  interface Rows {
    cobj: BuildObject;
  }
}

/**
 * The lead warns once spending runs more than 8 points ahead of readiness: at 50% ready, 60% spent
 * warns and 55% does not. The key figure of risk below uses 3 points, so it already counts the
 * second object.
 */
const lead = lic<BuildObject>((r) => (isAhead(r, 8) ? 'warn' : 'acc'), 'hardhat');

/**
 * The hint quotes one particular object, by the part of its name before the first comma. If that
 * object is not among the rows or has no budget, a sentence without figures takes its place.
 */
function hint(rows: readonly BuildObject[]): string {
  const r = rows.find(({ id }) => id === 'ОБ-51');
  return r?.budget
    ? `на ${r.n.split(',')[0]} освоено ${spentShare(r)} сметы при готовности ${r.pr}%. Арматура подорожала на 9%: зафиксируйте цену на остаток объёма.`
    : 'зафиксируйте цену на арматуру: за месяц она подорожала на 9%.';
}

vmod<BuildObject>({
  id: 'build',
  about: 'Строительные объекты, сметы, этапы и прорабы',
  n: 'Объекты и сметы',
  icon: 'hardhat',
  createL: 'Строительный объект',
  kw: 'строительство стройка объекты сметы этапы прораб бюджет девелопмент кс-2',
  listL: 'Объекты',
  sub: 'Строительные объекты: этапы, сметы, освоение бюджета, прорабы и сроки',
  help: 'Объекты строительства: сметы и их освоение, этапы, акты КС-2, подрядчики, фотоотчёты прорабов.',

  ent: {
    type: 'cobj',
    one: 'Объект',
    many: 'Объекты строительства',
    forms: ['объект', 'объекта', 'объектов'],
    g: 'm',
    icon: 'hardhat',
    rows: () => COBJS,
    newId: 'ОБ-',
    tk: 'n',
    // Empty parts are dropped before joining, so a missing foreman leaves no stray separator. The
    // readiness is a text even at 0% and therefore stays.
    sub: ({ stage, pr, who }) => [stage, `готовность ${pr}%`, who].filter(Boolean).join(' · '),
    lead,
    owner: ({ who }) => who,
    fields: [
      { k: 'n', l: 'Объект', req: true, max: 80 },
      { k: 'stage', l: 'Этап', t: 'select', opts: BSTAGES, def: BSTAGES[0] },
      { k: 'budget', l: 'Смета', t: 'money', req: true, min: 0 },
      { k: 'spent', l: 'Освоено', t: 'money', min: 0, def: 0 },
      { k: 'pr', l: 'Готовность', t: 'range', min: 0, max: 100, def: 0 },
      { k: 'who', l: 'Прораб', max: 60 },
      { k: 'due', l: 'Срок сдачи', t: 'date', due: true },
    ],
    cols: [{ k: 'n', w: 280, r: (r) => named(lead(r, 28), r.n, r.stage) }, 'budget', 'spent', 'pr', 'who', 'due'],
    check: overrun,
  },

  kpis(rows) {
    // The totals have the shape that spentShare expects, so the share is weighted by budget.
    // Budgets of 100 and 300 with 50 spent on each give 100 of 400, or 25%, not the mean of the
    // two percentages.
    const total = { budget: sum(rows.map(({ budget }) => budget)), spent: sum(rows.map(({ spent }) => spent)) };
    return [
      ['Объектов', rows.length, 'в работе', 'hardhat'],
      ['Смета', money(total.budget), 'всего', 'coins'],
      ['Освоено', spentShare(total), 'бюджета', 'percent'],
      ['Риск перерасхода', rows.filter((r) => isAhead(r, 3)).length, 'освоение опережает готовность', 'alert'],
    ];
  },
  mirel: hint,
  statT: 'Освоение сметы',
  statS: 'Процент по объектам',
  statF: (share) => `${share}%`,
  statMax: 100,
  // Objects without a budget are left out because spentPercent divides by it.
  stats: (rows) => rows.filter(({ budget }) => budget).map((r) => ({ l: r.n, v: spentPercent(r) })),

  work: [
    ['stages', 'График и бюджет', schedule],
    ['ks2', 'Акты КС-2', acts],
  ],
});
