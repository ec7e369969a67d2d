import type { Campaign } from '#data';
import { btn, dDiff, fmx, fnum, html, kpi, type Markup, money, monthName, note, sum, today0 } from '#kit';
import { xShown, xView } from '#records';
import { bizCur, does } from '#shell';
import { transfer } from './transfer.ts';

/** What a rouble spent on advertising brings in; for a single business, by its own campaigns. */
export function roas(): string {
  if (!bizCur()) return '4,1';
  const { spent, earned } = spending();
  return spent ? fnum(earned / spent, 1) : '—';
}

/** The campaigns on show, without those that had ended before this month. */
export const ofThisMonth = (): Campaign[] =>
  xShown('campaign').filter(({ end }) => (dDiff(end) ?? 0) > -today0().getDate());

/** What the campaigns on show have cost this month, may cost, and have brought in. */
export function spending() {
  const shown = ofThisMonth();
  return {
    spent: sum(shown.map((r) => r.spent)),
    budget: sum(shown.map((r) => r.budget)),
    earned: sum(shown.map((r) => r.spent * r.roas)),
  };
}

function figures(): Markup {
  const { spent, budget } = spending();
  return html`<div class="kpis">
    ${kpi({ label: `Расход за ${monthName()}`, value: money(spent), dl: `из ${money(budget)}`, icon: 'wallet' })}
    ${kpi({ label: 'Лиды и заказы', value: fmx(14_820), d: 12.4, dl: `к ${monthName(-1, 'dative')}`, icon: 'userplus' })}
    ${kpi({ label: 'Стоимость заказа', value: money(1490, { full: true }), d: -7.1, good: false, dl: 'дешевле', icon: 'target' })}
    ${kpi({ label: 'ROAS', value: roas(), d: 5.6, dl: 'выручка на 1 ₽ рекламы', icon: 'trendup' })}
  </div>`;
}

/** What Mirel would do with the budgets, as long as there is money to move. It speaks of a campaign. */
export function shift(): Markup | undefined {
  const better = transfer();
  if (!better) return;
  const { from, to, sum } = better;
  return html`«${from.n}» окупается в ${fnum(from.roas, 1)} раза при среднем ${roas()}. Предлагаю перенести ${money(sum)} в «${to.n}».`;
}

function advice(text: Markup): Markup {
  const move = does('rebalance');
  const button = move && btn('Перераспределить', { cls: 'sm', data: move });
  return note('mirel', html`<b>Mirel:</b> кампания ${text}`, 'acc', button);
}

export function campaigns(): Markup {
  const better = shift();
  return html`${figures()}${xView('campaign')}${better && advice(better)}`;
}
