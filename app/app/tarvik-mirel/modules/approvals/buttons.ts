/*
 * Supplies the approve and reject buttons for a request, together with the actions behind them. A
 * button carries only the request's id, from which its action finds the request again. Approving
 * is settled at once, while rejecting passes the request on to reject().
 */
import type { Approval } from '#data';
import { A, btn, type Markup } from '#kit';
import { reject } from '#record-types/approvals/ask-decision.ts';
import { apprDone, stillWaiting } from '#record-types/approvals/decide.ts';
import { can } from '#records';

/** The buttons that approve and reject a request, for those who may. */
export function apprButtons(r: Approval, cls = ''): Markup[] {
  if (!can('approval', 'edit', r)) return [];
  const { id, t } = r;
  return [
    btn('Согласовать', { cls: `pri ${cls}`, icon: 'check', a: 'apprOk', data: { id }, about: t }),
    btn('Отклонить', { cls, a: 'apprNo', data: { id }, about: t }),
  ];
}

A.apprOk = ({ dataset: { id = '' } }) => apprDone(id, true);

A.apprNo = ({ dataset: { id = '' } }) => {
  // Looked up at the click, because the request may have been decided since the button was drawn;
  // then nothing happens.
  const request = stillWaiting(id);
  if (request) reject(request);
};
