import { chart, type Markup, money, panel, walk } from '#kit';

/** Twelve weeks of receipts and payments of all companies, in roubles. */
const CF_L = Array.from({ length: 12 }, (_, i) => `${i + 1} нед`);
const CF_IN = walk(12, 1.05e9, 0.22, 0.01, 12);
const CF_OUT = walk(12, 8.6e8, 0.18, 0.008, 13).map((payments) => -payments);

export const cashFlow = (): Markup =>
  panel(
    'Движение денег',
    chart(
      'bar',
      {
        labels: CF_L,
        series: [
          { name: 'Поступления', values: CF_IN },
          { name: 'Платежи', values: CF_OUT },
        ],
        line: { name: 'Чистый поток', values: CF_IN.map((receipts, i) => receipts + CF_OUT[i]) },
      },
      { h: 270, overlay: true, yfmt: money },
    ),
    { sub: 'По неделям, все компании холдинга' },
  );
