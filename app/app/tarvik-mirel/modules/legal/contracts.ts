/*
 * Draws the contracts tab: four figures above the list of contracts. The first three start from
 * the contracts on show, the last adds up the sums of disputed cases.
 */
import { html, kpi, type Markup, money, sum } from '#kit';
import { isDisputed } from '#record-types/legal/case.ts';
import { endsSoon, isInForce, isPending } from '#record-types/legal/contract.ts';
import { xRows, xShown, xView } from '#records';

/** Contracts in force that the list doesn't hold. */
const ARCHIVED = 184;

/** How many contracts of the business on show hold now. */
export const inForce = (): number => ARCHIVED + xShown('contract').filter(isInForce).length;

export function contracts(): Markup {
  // Expiring and pending contracts are counted in these rows alone, whereas inForce adds the 184
  // archived ones: 6 listed contracts in force show as 190.
  const rows = xShown('contract');
  const disputed = xRows('lcase').filter(isDisputed);
  return html`<div class="kpis">
      ${kpi({ label: 'Действующих договоров', value: inForce(), icon: 'signature' })}
      ${kpi({ label: 'Истекают в 30 дней', value: rows.filter(endsSoon).length, icon: 'alert' })}
      ${kpi({ label: 'На согласовании', value: rows.filter(isPending).length, icon: 'clock' })}
      ${kpi({ label: 'Сумма в судах', value: money(sum(disputed.map((r) => r.sum))), icon: 'scale' })}
    </div>
    ${xView('contract')}`;
}
