/*
 * Draws revenue against expenses for the range in S.revRange. The switch in the panel reaches
 * A.revRange, which stores the choice and refreshes; revenue then takes labels and both series
 * from RANGES and scales them to the business on show.
 */
import { A, chart, empty, html, ibtn, type Markup, money, panel, S, seg } from '#kit';
import { noModule, xModDenied } from '#records';
import { link, refresh } from '#shell';
import { bizK, EXP12, EXP30, LBL12, LBL30, REV12, REV30 } from '../series.ts';

/**
 * The keys are also the values of S.revRange and the ids in CHOICE, so a new range needs an entry
 * in both. Labels and series of one range must have the same length.
 */
const RANGES = {
  '12m': { sub: 'По месяцам, последние 12 месяцев', labels: LBL12, revenue: REV12, expenses: EXP12 },
  '30d': { sub: 'По дням, последние 30 дней', labels: LBL30, revenue: REV30, expenses: EXP30 },
};

type Range = keyof typeof RANGES;

const CHOICE: [Range, string][] = [
  ['12m', '12 месяцев'],
  ['30d', '30 дней'],
];

declare module '#kit/state/state.ts' {
  interface State {
    /** The months or days that the chart of revenue covers. */
    revRange: Range;
  }
}
S.revRange = '12m';

export function revenue(): Markup {
  const { sub, labels, revenue, expenses } = RANGES[S.revRange];
  // The share is 0 for a business without revenue, and a text then replaces the chart. Expenses
  // are scaled by this share of revenue too, not by costs of the business itself.
  const k = bizK();
  const bi = link('bi');
  const series = [
    { name: 'Выручка', values: revenue.map((n) => n * k) },
    { name: 'Расходы', values: expenses.map((n) => n * k) },
  ];
  return panel(
    'Выручка и расходы',
    xModDenied('bi')
      ? noModule('bi')
      : k
        ? chart(
            'line',
            { labels, series },
            { h: 250, area: true, zero: false, yfmt: money, label: 'Выручка и расходы по месяцам' },
          )
        : empty('chart', 'Выручки ещё нет'),
    {
      cls: 'c8',
      sub,
      acts: html`${seg(CHOICE, S.revRange, 'revRange')}${bi && ibtn('ext', bi, 'Открыть в BI')}`,
    },
  );
}

A.revRange = (el) => {
  S.revRange = el.dataset.v as Range;
  refresh();
};
