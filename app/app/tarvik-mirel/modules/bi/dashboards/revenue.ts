/*
 * Draws the revenue of the businesses over the chosen time as lines, with a table of sums as the
 * other side. The range gives the labels, and their number decides how many points `earned` makes
 * for each business.
 */
import { BIZ, type Biz, HREV } from '#data';
import { chart, type Markup, money, seriesColor, sum, tableHTML, walk } from '#kit';
import { type ChartFigures, chartPanel } from '../chart-panel.ts';
import { biF, chosen, range } from './filters.ts';

/** What a business has earned in the range, spread over the points of its chart. */
function earned({ rev }: Biz, place: number, points: number): number[] {
  // The last argument differs by the business's place, so each has a course of its own.
  const course = walk(points, 1, 0.12, 0.002, place + 300);
  // Scales the course so that its points add up to the revenue of the range: 1, 1.5 and 1.5 with
  // 100 to share are multiplied by 25 and give 25, 37.5 and 37.5.
  const scale = (rev * range().months) / sum(course);
  return course.map((value) => value * scale);
}

/**
 * The filter runs after the map, so a business shown alone keeps the index, and with it the course
 * and colour, that it has among all.
 */
function figures(): ChartFigures {
  const labels = range().labels();
  const one = chosen();
  return {
    of: range().steps,
    labels,
    // A business has its colour by its place among all, whichever are shown.
    series: BIZ.map((biz, i) => ({
      name: biz.name,
      values: earned(biz, i, labels.length),
      color: seriesColor(i),
    })).filter((_, i) => !one || BIZ[i] === one),
    fmt: money,
  };
}

/**
 * One row for each business instead of each label, as 30 days would make 30 rows.
 */
const table = ({ series }: ChartFigures): Markup =>
  tableHTML(
    [
      { l: 'Бизнес', r: ({ name }) => name },
      { l: 'Сумма за период', num: true, r: ({ values }) => money(sum(values as number[])) },
      { l: 'Последнее значение', num: true, r: ({ values }) => money(values.at(-1)!) },
    ],
    series,
    { cls: 'dense' },
  );

/**
 * For one business, the holding's revenue cancels out in `HREV() * biF()`, which leaves the same
 * sum that `earned` spreads over its line.
 */
export const revenue = (): Markup =>
  chartPanel('Выручка по бизнесам', figures(), (all) => chart('line', all, { h: 280, yfmt: money }), {
    sub: `${range().steps}, ${money(HREV() * biF())} всего`,
    table,
  });
