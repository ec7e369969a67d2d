/*
 * Puts the promotions page together: key figures, the list of promotions, and the panels of the
 * bonus programme and the certificates. Extra revenue is summed over active promotions, uses over
 * those of every status.
 */
import { PROMOS, type Promotion } from '#data';
import { count, dDiff, html, kpi, type Markup, money, sum } from '#kit';
import { xView } from '#records';
import { certificates } from './certificates.ts';
import { programme } from './programme.ts';

/** What begins next, and when: "Чёрная пятница через 20 дней". What stands behind a colon tells the terms. */
function nextStart(planned: readonly Promotion[]): string | undefined {
  // A start that has passed gives negative days and one without a date gets -1, so both drop out
  // here, though the figure beside this text still counts them.
  const coming = planned
    .map(({ n, from }) => ({ n: n.split(':')[0], days: dDiff(from) ?? -1 }))
    .filter(({ days }) => days >= 0);
  // `filter` made a new array, so sorting leaves `PROMOS` in its order. With nothing to come
  // `first` is undefined, and so is the result.
  const [first] = coming.sort((a, b) => a.days - b.days);
  return first && `${first.n} ${first.days ? `через ${count(first.days, 'день', 'дня', 'дней')}` : 'сегодня'}`;
}

export function promotions(): Markup {
  const active = PROMOS.filter(({ st }) => st === 'active');
  const planned = PROMOS.filter(({ st }) => st === 'plan');
  return html`<div class="kpis">
      ${kpi({ label: 'Идут сейчас', value: active.length, icon: 'gift' })}
      ${kpi({ label: 'Доп. выручка', value: money(sum(active.map(({ eff }) => eff))), dl: 'за текущие акции', icon: 'coins' })}
      ${kpi({ label: 'Применений', value: sum(PROMOS.map(({ uses }) => uses)), dl: 'за всё время', icon: 'check2' })}
      ${kpi({ label: 'Скоро старт', value: planned.length, dl: nextStart(planned), icon: 'cal' })}
    </div>
    ${xView('promo')}
    <div class="grid">${programme()}${certificates()}</div>`;
}
