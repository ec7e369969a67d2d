import { type Attachment, type Chat, CL } from '#data';
import { inFull } from '#kit';
import { ENT, type Row, type Rows, xGet, xRows } from '#records';
import { cxPerson, membersOf } from '../people.ts';

/** Whose a paper is, by the type of the paper. */
const COMPANY: { [T in keyof Rows]?: (r: Rows[T]) => string } = {
  b2b: () => CL.co,
  contract: ({ cp }) => cp,
  invoice: ({ cl }) => cl,
  order: ({ cust }) => cust,
  po: ({ sup }) => sup,
  rcpt: ({ sup }) => sup,
};

export const companyOf = (type: keyof Rows, r: object): string | undefined =>
  (COMPANY[type] as ((r: object) => string) | undefined)?.(r);

/** What a paper comes to, written out. */
export function amountOf(type: string, r: Row): string {
  const amount = ENT[type]?.fields.find(({ t }) => t === 'money');
  const value = amount && r[amount.k];
  return typeof value === 'number' && value > 0 ? inFull(value) : '';
}

/** Papers that the holding's people still write or agree to are theirs alone. */
const isInternal = ({ st }: { st?: string }): boolean => ['draft', 'review', 'appr'].includes(st!);

/** The other companies whose people read a chat. */
const partnersIn = (chat: Chat): string[] => membersOf(chat).flatMap((id) => cxPerson(id).org ?? []);

/** Whether a record may be shown to people of other companies: they see only the papers of their own. */
function isFor(partners: readonly string[], type: keyof Rows, r: object): boolean {
  const company = !isInternal(r) && companyOf(type, r);
  // It may stand there with its legal form.
  const names = company ? [company, /«(.+)»/.exec(company)?.[1]] : [];
  return partners.every((org) => names.includes(org));
}

/** Whether an attachment may go to a chat. */
export function maySend(chat: Chat, att?: Attachment): boolean {
  if (att?.kind !== 'doc') return true;
  const partners = partnersIn(chat);
  const r = xGet(att.t, att.id);
  return !partners.length || (!!r && isFor(partners, att.t, r));
}

/** The types that people send from a chat. */
export type Paper = 'contract' | 'invoice' | 'order' | 'po';

/** What the user may send to a chat. */
export function papersFor(chat: Chat, type: Paper): Row[] {
  const partners = partnersIn(chat);
  return xRows(type as string).filter((r) => isFor(partners, type, r));
}
