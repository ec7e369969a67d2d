import { CL, inBiz, isClInvoice, isVdOrder, isVdTender, type Ticket } from '#data';
import { ENT, isOwn, type Row, xRefGet } from '#records';
import type { Persona } from '../personas/persona.ts';
import { pEnt } from './levels.ts';

type Test = (r: Row) => boolean;

/** Tells the tickets of the wholesale client. */
function isClTicket(): (ticket: Ticket) => boolean {
  const { co } = CL;
  return ({ cust }) => cust === co;
}

/** What tells the records of a partner's company, by persona and record type. All others that it may open are its own anyway. */
const PARTNERS: Record<string, Record<string, () => (r: never) => boolean> | undefined> = {
  client: { ticket: isClTicket, invoice: isClInvoice },
  supplier: { po: isVdOrder, rfq: isVdTender },
};

/** The records that a persona may see of those that its level opens; all of them where nothing comes back. */
export function within(active: Persona, type: string): Test | undefined {
  if (active.ext) return PARTNERS[active.id]?.[type]?.() as Test | undefined;
  const tests = [pEnt(active, type) === 'own' && isOwn(type), ofBusiness(active, type), ofSeen(active, type)];
  const [first, ...others] = tests.filter((test) => !!test);
  return others.length ? (r) => first(r) && others.every((test) => test(r)) : first;
}

/** Tells the records of the persona's business, and of the whole holding. */
function ofBusiness({ biz, wide }: Persona, type: string): Test | undefined {
  const bizK = type === 'biz' ? 'id' : ENT[type]?.fields.find(({ t }) => t === 'biz')?.k;
  return biz && bizK && !wide?.includes(type) ? (r) => inBiz(r[bizK], biz) : undefined;
}

/** Tells the records about others that the persona sees. What it has done itself about another one stays its own. */
function ofSeen(active: Persona, type: string): Test | undefined {
  const { of: k, F } = ENT[type] ?? {};
  const f = F?.[k ?? ''];
  const seen = f?.ref && within(active, f.ref);
  if (!seen) return;
  const mine = isOwn(type);
  return (r) => {
    const whole = xRefGet(f, r[f.k]);
    return !r[f.k] || (whole && seen(whole)) || mine(r);
  };
}
