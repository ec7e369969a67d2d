/*
 * Shows the payroll page: four key figures on top, then the calculation beside a table of
 * businesses. The figures are those of the month of the next payday, from the same functions that
 * the calculation uses, so both speak of one month. The table is worked out apart from them, from
 * each business's staff and an average salary.
 */
import type { Biz } from '#data';
import {
  bizTileOf,
  count,
  dDiff,
  html,
  kpi,
  type Markup,
  money,
  monthName,
  named,
  panel,
  spokenDay,
  tableHTML,
} from '#kit';
import { xBusinesses } from '#records';
import { FUND, HR_FOT, payday, payMonth, STAFF } from './payroll-figures.ts';
import { calculation } from './payroll-run.ts';

/**
 * `payMonth` is an offset from the current month, 0 or 1, so the month compared with is -1 or 0.
 */
function figures(): Markup {
  const { withheld, emp } = HR_FOT();
  const [date, month] = [payday(), payMonth()];
  // Zero days means that the payday is today, which gets a word of its own instead of a count.
  const days = dDiff(date);
  return html`<div class="kpis">
    ${kpi({ label: `Фонд оплаты труда, ${monthName(month)}`, value: money(FUND), d: 1, good: false, dl: `к ${monthName(month - 1, 'dative')}`, icon: 'wallet' })}
    ${kpi({ label: 'Налоги и взносы', value: money(withheld + emp), dl: `удержано ${money(withheld)}, работодатель ${money(emp)}`, icon: 'percent' })}
    ${kpi({ label: 'В ведомости', value: STAFF, dl: 'сотрудников', icon: 'users' })}
    ${kpi({ label: 'Выплата', value: spokenDay(date), dl: days ? `через ${count(days, 'день', 'дня', 'дней')}` : 'сегодня', icon: 'cal' })}
  </div>`;
}

/** How much more than usual a business pays. */
const FACTORS: Record<string, number> = { tech: 1.9, capital: 3 };

/**
 * A business without a factor counts as 1: `tech` comes to 660 000 × 1.9 = 1 254 000, `capital` to
 * 1 980 000, others to 660 000.
 */
const salary = ({ id }: Biz): number => 660_000 * (FACTORS[id] ?? 1);

const byBusiness = (): Markup =>
  panel(
    'ФОТ по бизнесам',
    tableHTML<Biz>(
      [
        { l: 'Бизнес', r: (biz) => named(bizTileOf(biz), biz.name) },
        { l: 'Сотрудников', k: 'staff', num: true, sort: true },
        { l: 'ФОТ', r: (biz) => money(biz.staff * salary(biz)), num: true, sort: true },
        { l: 'Средняя зарплата', r: (biz) => (biz.staff ? money(salary(biz)) : '—'), num: true, sort: true },
      ],
      xBusinesses(),
    ),
    { cls: 'c8', flush: true },
  );

/**
 * `figures` and `calculation` are called anew on each draw, so a changed date shows at the next
 * one.
 */
export const payroll = (): Markup => html`${figures()}
  <div class="grid payroll">${panel('Расчёт зарплаты', calculation(), { cls: 'c4 short' })}${byBusiness()}</div>`;
