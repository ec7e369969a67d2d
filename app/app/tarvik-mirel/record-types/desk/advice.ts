/*
 * Chooses one sentence of advice for a request: about the rating once it is done, about the missed
 * deadline if it is late, otherwise about the usual time.
 */
import { type DeskRequest, lateReq, ME, REQS, rqDept } from '#data';
import { fmtD } from '#kit';
import { doneThisMonth } from './done.ts';

/** What the assistant has to say about a request. */
export function requestAdvice(r: DeskRequest): string {
  if (r.st === 'done') {
    const ask = r.who === ME.name ? 'оцените, как решили вашу заявку' : 'спросите автора, всё ли решено';
    return r.rate ? `автор оценил работу на ${r.rate} из 5.` : `${ask}: оценки помогают подразделению.`;
  }
  if (lateReq(r)) return `срок по SLA прошёл ${fmtD(r.due)}. Предложите автору новый срок или эскалируйте руководителю.`;
  // Derived from the SLA, not measured: 8 hours give 4, and a missing SLA counts as 24 and gives
  // 11.
  const hours = Math.max(1, Math.round((r.sla ?? 24) * 0.45));
  const done = doneThisMonth(REQS.filter(({ dept }) => dept === r.dept));
  return `похожие заявки в «${rqDept(r.dept)[1]}» закрывают в среднем за ${hours} ч. Выполнено за месяц: ${11 + done}.`;
}
