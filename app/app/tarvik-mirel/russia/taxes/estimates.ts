/*
 * Draws the table of estimated taxes, a line for each working company and a total. `lineOf` takes
 * the amounts from `ruTax` and rounds them before `lines` adds them up, so that the total agrees
 * with the figures shown.
 */
import { type OwnCompany, RU_REG, workingCompanies } from '#data';
import { html, type Markup, panel, RUB, RUBS, sum, tableHTML } from '#kit';
import { ruTax } from '../companies/estimate.ts';
import { noticeButton } from './notices.ts';

/** An amount no more exact than `RUBS` shows it, so that the sums are those of what one reads above them. */
function rough(amount: number): number {
  // Steps of 100 million from a billion, of 100 thousand from a million, else whole roubles:
  // 12,345,678 becomes 12,300,000. Two amounts of 1,040,000 are added as 1,000,000 each and give
  // 2,000,000, where the exact sum would show as 2.1 million.
  const unit = amount >= 1e9 ? 1e8 : amount >= 1e6 ? 1e5 : 1;
  return Math.round(amount / unit) * unit;
}

/**
 * The order matters: `lineOf` and `lines` unpack by position, and as all are numbers the compiler
 * would not notice a swap.
 */
const SUMS = ['vat', 'main', 'ins', 'ndfl'] as const;

/**
 * The optional fields are those that the total lacks.
 */
type Line = Record<(typeof SUMS)[number], number> & { n: string; reg?: string; mainL?: string; ens?: number };

function lineOf(r: OwnCompany): Line {
  const tax = ruTax(r);
  const [vat, main, ins, ndfl] = SUMS.map((key) => rough(tax[key]));
  return { n: r.n, reg: RU_REG()[r.reg], mainL: tax.mainL, ens: r.ens, vat, main, ins, ndfl };
}

function lines(): Line[] {
  const all = workingCompanies().map(lineOf);
  const [vat, main, ins, ndfl] = SUMS.map((key) => sum(all.map((line) => line[key])));
  return [...all, { n: 'Итого', vat, main, ins, ndfl }];
}

const orDash = (amount: number): string => (amount ? RUBS(amount) : '—');

/**
 * The total has no `ens` and gets an empty cell, while a balance of 0 is still shown.
 */
const balance = ({ ens }: Line): Markup | false =>
  ens !== undefined && html`<span class="${ens < 0 && 'toned err'}">${RUB(ens)}</span>`;

export const estimates = (): Markup =>
  panel(
    'Налоги и взносы: оценка',
    tableHTML(
      [
        { l: 'Юрлицо', r: ({ n, mainL }) => html`<b>${n}</b><small class="folded">${mainL}</small>` },
        { l: 'Режим', k: 'reg', cls: 'extra' },
        { l: 'НДС за квартал', r: ({ vat }) => orDash(vat), num: true },
        { l: 'Налог по режиму', k: 'mainL', cls: 'extra' },
        { l: 'За квартал', r: ({ main }) => RUBS(main), num: true },
        { l: 'Взносы в месяц', r: ({ ins }) => orDash(ins), num: true },
        { l: 'НДФЛ в месяц', r: ({ ndfl }) => RUBS(ndfl), num: true },
        { l: 'Сальдо ЕНС', r: balance, num: true },
      ],
      lines(),
    ),
    {
      sub: 'Расчёт по доходам и расходам с начала года. Точные суммы — из 1С:Бухгалтерии предприятия',
      acts: noticeButton(),
      flush: true,
    },
  );
