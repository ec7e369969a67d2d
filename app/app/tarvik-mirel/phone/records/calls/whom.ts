import type { Activity, Contact } from '#data';
import { dateStr } from '#kit';
import { aboutDeal } from '#record-types/crm/activity.ts';
import { can, idOf, type Row, type RowOf, type Rows, xLog, xRedraw, xRows, xSeen, xUpdate } from '#records';

/** Whom a record is about, and how to reach them. */
export interface Whom {
  /** That record. */
  type: string;
  id: string;
  name: string;
  /** How they are addressed, unless that is a company. */
  first?: string;
  ph?: string;
  em?: string;
  /** The client's records, as an activity names them. Colleagues have none. */
  client?: Partial<Activity>;
  contact?: Contact;
}

type Person = Omit<Whom, 'type' | 'id'>;

const WHOM: { [T in keyof Rows]?: (r: RowOf<T>) => Person } = {
  contact: (r) => ({ name: r.n, first: r.n, ph: r.ph, em: r.em, client: { co: r.co, contact: r.n }, contact: r }),
  company: (r) => ({ name: r.n, ph: r.ph, em: r.em, client: { co: r.n } }),
  deal(r) {
    const namesakes = xRows('contact').filter(({ n }) => n === r.contact);
    const contact = namesakes.find(({ co }) => co === r.co) ?? namesakes[0];
    const name = r.contact || r.co;
    return { name, first: r.contact, ph: contact?.ph, em: contact?.em, client: aboutDeal(r), contact };
  },
  employee: (r) => ({ name: r.name, first: r.name, ph: r.ph, em: r.email }),
};

/** Whom a record is about; nobody for most types. */
export function whomOf(type: string, r: object): Whom | undefined {
  const person = (WHOM as Record<string, ((r: object) => Person) | undefined>)[type]?.(r);
  return person && { ...person, type, id: idOf(type, r as Row) };
}

/** Whether the user has a place to keep what came of talking to somebody. */
export const isKept = ({ type, id }: Whom): boolean => can('activity', 'create') || !!xSeen(type, id);

/**
 * Keeps in a record's history that somebody has written to its people or called them, which may have taken a while, and
 * when a contact was reached last. Who doesn't see the record leaves nothing there.
 */
export function noteTouch({ type, id, contact }: Whom, text: string, isReached = true): void {
  if (xSeen(type, id)) xLog(type, id, text);
  if (isReached && contact && can('contact', 'edit', contact)) xUpdate('contact', contact.id, { last: dateStr(0) });
  xRedraw(type, id);
}
