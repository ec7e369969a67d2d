import { hashStr, html, type Markup, note, panel, percentOf, pill, rnd, sum, tableHTML } from '#kit';
import { type ProductSales, productSales } from './product-sales.ts';
import type { Report } from './report.ts';

/** How much the weekly sales of a category go up and down; of all others, by 0.6. */
const SWINGS: Record<string, number | undefined> = { 'Детские товары': 1.1, 'Tarvik Café': 0.25 };

/** How far the demand of eight weeks is from its mean, as a part of that. */
function variation({ sku, cat }: ProductSales): number {
  const next = rnd(hashStr(sku));
  const weeks = Array.from({ length: 8 }, () => 1 + (next() - 0.5) * (SWINGS[cat] ?? 0.6));
  const mean = sum(weeks) / weeks.length;
  return Math.sqrt(sum(weeks.map((week) => (week - mean) ** 2)) / weeks.length) / mean;
}

const steadiness = (swing: number): string => (swing < 0.1 ? 'X' : swing < 0.25 ? 'Y' : 'Z');

/**
 * The class of a product by the share of the revenue that is reached before it and with it. Who begins within the first 80 %
 * brings too much for the last class.
 */
function weight(before: number, reached: number): string {
  if (reached <= 0.8 || !before) return 'A';
  return reached <= 0.95 || before < 0.8 ? 'B' : 'C';
}

function matrix(groups: readonly string[]): Markup {
  const cell = (group: string) => {
    const n = groups.filter((one) => one === group).length;
    return pill(n, group === 'AX' || group === 'AY' ? 'ok' : group === 'CZ' ? 'err' : 'mute');
  };
  const columns = [...'XYZ'].map((xyz) => ({ l: xyz, r: (abc: string) => cell(abc + xyz) }));
  return panel(
    'Матрица ABC/XYZ',
    html`<div class="stack">
      ${tableHTML([{ l: html`<span class="heard">Класс</span>`, r: (abc) => html`<b>${abc}</b>` }, ...columns], [...'ABC'], { cls: 'even' })}
      ${note('info', 'AX и AY — основа выручки: держите страховой запас. CZ — кандидаты на вывод из ассортимента.')}
    </div>`,
    { cls: 'c4 short' },
  );
}

/** Products by what they bring (A, B, C) and how evenly they sell (X, Y, Z). */
export function abcXyz(): Report {
  const all = productSales().sort((a, b) => b.revenue - a.revenue);
  const total = sum(all.map(({ revenue }) => revenue));
  let reached = 0;
  const rows = all.map((product) => {
    const { n, revenue } = product;
    const before = reached;
    reached += revenue;
    const abc = revenue ? weight(before / total, reached / total) : 'C';
    const swing = variation(product);
    const xyz = steadiness(swing);
    const share = Math.round(percentOf(revenue, total) * 10) / 10;
    return [n, revenue, share, abc, Math.round(swing * 100), xyz, abc + xyz] as const;
  });
  return {
    columns: [
      ['Товар'],
      ['Выручка', 'money'],
      ['Доля, %', 'number'],
      ['ABC', 'text', 56],
      ['Колебание спроса, %', 'number', 104],
      ['XYZ', 'text', 56],
      ['Группа', 'class'],
    ],
    rows,
    side: () => matrix(rows.map((row) => row[6])),
  };
}
