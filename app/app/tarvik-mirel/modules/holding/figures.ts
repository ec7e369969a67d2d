import type { Biz } from '#data';
import { fmx, fnum, type Markup, money, type Piece, signed, stats } from '#kit';

/** A figure; a dash while the business has none, as a new one without people or revenue. */
const known = (value: number, text: (value: number) => Piece): Piece => (value ? text(value) : '—');

export const percent = (value: number): string => (value ? `${fnum(value, 1)}%` : '—');

/** The figures by which businesses are compared. */
export const FIGURES: [name: string, show: (biz: Biz) => Piece][] = [
  ['Выручка в месяц', ({ rev }) => known(rev, money)],
  ['Маржа', ({ margin }) => percent(margin)],
  ['Рост за год', ({ growth }) => known(growth, signed)],
  ['Сотрудники', ({ staff }) => known(staff, fmx)],
];

/** A year's revenue for each employee. */
export const perHead = ({ rev, staff }: Biz): Piece => known(staff && (rev * 12) / staff, money);

export const figures = (biz: Biz): Markup => stats(FIGURES.map(([name, show]) => [name, show(biz)]));
