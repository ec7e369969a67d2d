import { CL, type Invoice, inBiz, isVdOrder, isVdTender, type Ticket } from '#data';
import { ENT, isOwn, type Row } from '#records';
import { type Role, role } from '../personas/persona.ts';
import { pEnt } from './levels.ts';

type Test = (r: Row) => boolean;

const of = <R extends object>(test: (r: R) => boolean): Test => test as unknown as Test;

/** Which records concern a partner's company, by role and record type. All others that it may open are its own anyway. */
const PARTNERS: Record<string, Record<string, (() => Test) | undefined> | undefined> = {
  client: {
    ticket() {
      const { co } = CL;
      return of<Ticket>(({ cust }) => cust === co);
    },
    invoice() {
      const { co } = CL;
      return of<Invoice>(({ cl, st }) => cl === co && st !== 'draft');
    },
  },
  supplier: {
    po: () => of(isVdOrder),
    rfq: () => of(isVdTender),
  },
};

/** Whether a record belongs to the user: to the partner's company, or to the person. */
export function pMine(type: string, r: Row): boolean {
  const active = role();
  if (!active) return true;
  return active.ext ? (PARTNERS[active.id]?.[type]?.()(r) ?? true) : isOwn(type)(r);
}

/** The records that a role may see of those that its level opens; all of them where nothing comes back. */
export function within(active: Role, type: string): Test | undefined {
  if (active.ext) return PARTNERS[active.id]?.[type]?.();
  const own = pEnt(active, type) === 'own' ? isOwn(type) : undefined;
  const bizK = type === 'biz' ? 'id' : ENT[type]?.fields.find(({ t }) => t === 'biz')?.k;
  const { biz } = active;
  if (!biz || !bizK || active.wide?.includes(type)) return own;
  return own ? (r) => inBiz(r[bizK], biz) && own(r) : (r) => inBiz(r[bizK], biz);
}
