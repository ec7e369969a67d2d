import { type DeskRequest, openReq } from '#data';
import { html, kpi, type Markup, money, sum } from '#kit';
import { saving } from '#record-types/it/subscription.ts';
import { xRows, xView } from '#records';

export const isOurs = ({ dept }: DeskRequest): boolean => dept === 'IT';

/** What employees ask the IT service for. */
export const queue = (): Markup => html`<div class="kpis">
    ${kpi({ label: 'Открыто', value: xRows('req').filter((r) => isOurs(r) && openReq(r)).length, icon: 'inbox' })}
    ${kpi({ label: 'Среднее время решения', value: '3 ч 40 мин', d: -12, good: false, dl: 'быстрее', icon: 'clock' })}
    ${kpi({ label: 'Оценка сотрудников', value: '4,8', icon: 'star' })}
    ${kpi({ label: 'Экономия на подписках', value: money(sum(xRows('license').map(saving))), dl: 'в месяц можно сократить', icon: 'coins' })}
  </div>
  ${xView('req', { base: isOurs, preset: () => ({ dept: 'IT' }), createLbl: 'Заявка в IT' })}`;
