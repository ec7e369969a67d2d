/*
 * Shows users a summary of their own requests above the list of them. The same isMyRequest picks
 * the rows for the counts and serves as the base of the list, so a change to that rule reaches
 * both and they stay in step.
 */
import { openReq } from '#data';
import { html, inStatus, kpi, type Markup } from '#kit';
import { doneThisMonth } from '#record-types/desk/done.ts';
import { isMyRequest } from '#record-types/desk/request.ts';
import { xRows, xView } from '#records';

/** What the user has asked for. */
export function mine(): Markup {
  const requests = xRows('req').filter(isMyRequest);
  return html`<div class="kpis">
      ${kpi({ label: 'Открытые', value: requests.filter(openReq).length, icon: 'inbox' })}
      ${kpi({ label: 'Ждут моего ответа', value: inStatus(requests, 'wait'), icon: 'msg' })}
      ${kpi({ label: 'Выполнено за месяц', value: doneThisMonth(requests), icon: 'check2' })}
      ${kpi({ label: 'Средний срок решения', value: '6 ч', dl: 'по моим заявкам', icon: 'clock' })}
    </div>
    ${xView('req', { base: isMyRequest })}`;
}
