import { html, kpi, type Markup, money, sum } from '#kit';
import { saving } from '#record-types/it/subscription.ts';
import { xRows } from '#records';
import { requestsTo, waitingIn } from '../desk/department.ts';

/** What employees ask the IT service for. */
export const queue = (): Markup => html`<div class="kpis">
    ${kpi({ label: 'Открыто', value: waitingIn('IT'), icon: 'inbox' })}
    ${kpi({ label: 'Среднее время решения', value: '3 ч 40 мин', d: -12, good: false, dl: 'быстрее', icon: 'clock' })}
    ${kpi({ label: 'Оценка сотрудников', value: '4,8', icon: 'star' })}
    ${kpi({ label: 'Экономия на подписках', value: money(sum(xRows('license').map(saving))), dl: 'в месяц можно сократить', icon: 'coins' })}
  </div>
  ${requestsTo('IT', 'Заявка в IT')}`;
