import { AI_DEC, APPROVALS, BOTS, ME, type Proposal } from '#data';
import { pill, toast } from '#kit';
import { retire } from '#record-types/approvals/retire.ts';
import {
  can,
  DB,
  demoValue,
  denyMsg,
  ENT,
  mayChange,
  modDenial,
  PER,
  xAudit,
  xGet,
  xModDenied,
  xPerm,
  xRedraw,
} from '#records';
import { departmentOf } from '../autonomy/table.ts';

type Outcome = Pick<Proposal, 'st' | 'by' | 'res' | 'made'>;

/** The proposals that people have decided on, as they were then. */
const outcomes = demoValue<Record<string, Partial<Proposal>>>('aiDecisions', {}, ['t', 'why', 'by', 'res']);

const keyOf = ({ id, day }: Proposal): string => (day ? `${id} ${day}` : id);

/** A bot that somebody has switched since then isn't stopped by an agent any more. */
const isUndone = ({ st, bot }: Proposal): boolean => st === 'auto' && BOTS.some(({ id, at }) => at && id === bot);

/** What people have decided as a request isn't proposed any more. */
const isOpen = ({ st, request }: Proposal): boolean =>
  st !== 'wait' || !request || APPROVALS.some(({ id }) => id === request);

/** Whether the user may see what it is about: the department's module, and the records. A persona that runs the agents sees all that they do. */
const isSeen = ({ d, type }: Proposal): boolean =>
  (!!PER() && mayChange('ai')) || (!xModDenied(departmentOf(d)!.m) && (!type || (type in ENT && can(type, 'view'))));

function all(): Proposal[] {
  const known = { ...outcomes.get() };
  const rows = AI_DEC.map((row): Proposal => {
    const now = { ...row, ...known[keyOf(row)] };
    delete known[keyOf(row)];
    return isUndone(now) ? { ...now, st: 'undone' } : now;
  });
  // What was decided for other days.
  const past = Object.values(known).filter((row): row is Proposal => !!row.day);
  return [...rows.filter(isOpen), ...past.reverse()];
}

/** What the agents propose and have done, as far as the user may see it. */
export const proposals = (): Proposal[] => all().filter(isSeen);

/** What waits together with a request, also where who decides on that doesn't see the proposal. */
export const proposedAs = (id: string): Proposal | undefined =>
  all().find(({ st, request }) => st === 'wait' && request === id);

/** How many proposals wait for a decision. */
export const waitingProposals = (): number => proposals().filter(({ st }) => st === 'wait').length;

/**
 * A proposal is for the head of its department, and for those with full access to the agents, or to all that the holding's
 * people ask approval for. What is such a request as well is for those who may decide on that.
 */
export const mayDecide = ({ request, who }: Partial<Proposal> = {}): boolean =>
  request
    ? can('approval', 'edit', xGet('approval', request))
    : who === ME.name || mayChange('ai') || xPerm('approval') === 'full';

/** The proposal of that id, as long as it is in that state and the user may change this. Whoever can't hears why. */
export function undecided(id: string | undefined, st: 'wait' | 'auto'): Proposal | undefined {
  const row = proposals().find((one) => one.id === id);
  if (row && !mayDecide(row)) toast(row.request ? denyMsg('approval', 'edit') : modDenial('ai'), 'warn');
  else if (row?.st === st) return row;
  else {
    toast('Это решение уже принято', 'info');
    xRedraw();
  }
}

/** Writes down what has become of a proposal, for good. */
export function closeProposal(row: Proposal, outcome: Outcome, deed: string, reason?: string): void {
  const { id, t } = row;
  outcomes.set({ ...outcomes.get(), [keyOf(row)]: { ...row, ...outcome, by: ME.name } });
  xAudit(deed, reason ? `${t} — ${reason}` : t, outcome.st === 'ok' ? 'ok' : 'warn');
  void DB.flush();
  retire(id, outcome.st === 'ok' ? pill('Одобрено', 'ok') : pill('Отклонено', 'err'));
  xRedraw();
}
