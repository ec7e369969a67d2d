import { type ChartOptions, chart, type Markup, money, panel, walk } from '#kit';

/** Twelve weeks of receipts and payments of all companies, in roubles. */
const CF_L = Array.from({ length: 12 }, (_, i) => `${i + 1} нед`);
const CF_IN = walk(12, 1.05e9, 0.22, 0.01, 12);
const CF_OUT = walk(12, 8.6e8, 0.18, 0.008, 13).map((payments) => -payments);

/** The last of these weeks as a chart. */
export const flowChart = (weeks: number, options: ChartOptions<'bar'>): Markup =>
  chart(
    'bar',
    {
      labels: CF_L.slice(-weeks),
      series: [
        { name: 'Поступления', values: CF_IN.slice(-weeks) },
        { name: 'Платежи', values: CF_OUT.slice(-weeks) },
      ],
      line: { name: 'Чистый поток', values: CF_IN.map((receipts, i) => receipts + CF_OUT[i]).slice(-weeks) },
    },
    { overlay: true, yfmt: money, ...options },
  );

export const cashFlow = (): Markup =>
  panel('Движение денег', flowChart(12, { h: 270 }), { sub: 'По неделям, все компании холдинга' });
