import { APPR_LOG, APPROVALS, type Approval, DEC_ST, type Decision, ME } from '#data';
import { closeModal, dateStr, money, pillOf, toast, topModal } from '#kit';
import { DB, freshId, guard, tellOther, xAudit, xGet, xRedraw } from '#records';
import { retire } from './retire.ts';

/**
 * What a decision means for the record that waits for it. The types that ask for approvals add theirs. One returns true when it
 * has told whoever asked.
 */
export const ON_DECISION: ((request: Approval, approved: boolean, reason: string) => unknown)[] = [];

/** Closes the dialog that shows the request. */
function leave(id: string): void {
  if (topModal()?.data === id) closeModal(true);
}

/** The request, as long as it waits for a decision that the user may take. Whoever comes too late hears so. */
export function stillWaiting(id: string): Approval | null {
  const request = xGet('approval', id);
  if (!request) {
    leave(id);
    toast('Этот запрос уже не ждёт решения', 'warn');
  }
  return request && guard('approval', 'edit', request) ? request : null;
}

/** Takes a request out of the queue and writes down what became of it. */
export function settle(request: Approval, dec: Decision['dec'], reason = ''): void {
  const { due, ...asked } = request;
  APPROVALS.splice(APPROVALS.indexOf(request), 1);
  const id = freshId('al');
  APPR_LOG.unshift({ ...asked, id, dec, by: ME.name, at: dateStr(0), reason });
  DB.save('approval', request.id);
  DB.save('apprlog', id);
  void DB.flush();
  leave(request.id);
  retire(request.id, pillOf(DEC_ST, dec));
  xRedraw();
}

const whatOf = ({ t, sum }: Approval): string => `${t}, ${money(sum)}`;

function tellAuthor(request: Approval, approved: boolean, reason: string): void {
  const { t, who, sum } = request;
  const look = approved ? ({ ic: 'check2', sev: 'ok' } as const) : ({ ic: 'ban', sev: 'warn' } as const);
  tellOther(who, { ...look, kind: 'imp', t: `${approved ? 'Согласовано' : 'Отклонено'}: ${t}`, d: reason || money(sum), route: 'portal' });
}

/** Approves or rejects a request, with all that follows. Whoever calls it has asked before whether that may be. */
export function decide(request: Approval, approved: boolean, reason = ''): void {
  const told = ON_DECISION.map((follow) => follow(request, approved, reason));
  if (!told.includes(true)) tellAuthor(request, approved, reason);
  xAudit(approved ? 'Согласовал запрос' : 'Отклонил запрос', whatOf(request), approved ? 'ok' : 'warn');
  settle(request, approved ? 'ok' : 'no', reason);
}

/** Approves or rejects a request that still waits for it. */
export function apprDone(id: string, approved: boolean, reason = ''): void {
  const request = stillWaiting(id);
  if (!request) return;
  decide(request, approved, reason);
  if (approved) toast(`Согласовано: ${whatOf(request)}`);
  else toast(`Отклонено: ${request.t}${reason && '. Причина отправлена автору'}`, 'info');
}
