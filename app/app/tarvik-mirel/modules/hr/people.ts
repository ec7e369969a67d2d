/*
 * Shows four key figures about the staff above the cards of the employees.
 */
import { HSTAFF } from '#data';
import { html, inStatus, kpi, type Markup } from '#kit';
import { xRows, xView } from '#records';
import { bizCur } from '#shell';

/** How many people have left within the quarter. */
export const TURNOVER = '3,1%';

/**
 * With a business chosen, its own staff is shown, otherwise the number for the whole holding. `??`
 * falls back only when there is no value, so a business with a staff of 0 still shows 0.
 */
export const people = (): Markup => html`<div class="kpis">
    ${kpi({ label: 'Сотрудников', value: bizCur()?.staff ?? HSTAFF(), d: 4.2, dl: 'за квартал', icon: 'users' })}
    ${kpi({ label: 'Открытых вакансий', value: inStatus(xRows('vacancy'), 'open'), dl: '225 кандидатов', icon: 'briefcase' })}
    ${kpi({ label: 'Текучесть за квартал', value: TURNOVER, d: -0.6, good: false, unit: 'п.п.', icon: 'repeat' })}
    ${kpi({ label: 'Вовлечённость', value: '78 из 100', d: 3, dl: 'по опросу', icon: 'smile' })}
  </div>
  ${xView('employee', { mode: 'cards' })}`;
