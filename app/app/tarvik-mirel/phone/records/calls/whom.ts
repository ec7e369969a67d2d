import type { Activity, Contact } from '#data';
import { dateStr } from '#kit';
import { aboutDeal } from '#record-types/crm/activity.ts';
import { can, type RowOf, type Rows, xGet, xLog, xRedraw, xRows, xUpdate } from '#records';

/** Whom a record is about, and how to reach them. */
export interface Whom {
  name: string;
  /** How they are addressed, unless that is a company. */
  first?: string;
  ph?: string;
  em?: string;
  /** The client's records, as an activity names them. Colleagues have none. */
  client?: Partial<Activity>;
  contact?: Contact;
}

const WHOM: { [T in keyof Rows]?: (r: RowOf<T>) => Whom } = {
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
export const whomOf = (type: string, r: object): Whom | undefined =>
  (WHOM as Record<string, ((r: object) => Whom) | undefined>)[type]?.(r);

/** Keeps in a record's history that its people have been written to or called, which may have taken a while. */
export function noteTouch(type: string, id: string, text: string, contact?: Contact): void {
  if (xGet(type, id)) xLog(type, id, text);
  if (contact && can('contact', 'edit', contact)) xUpdate('contact', contact.id, { last: dateStr(0) });
  xRedraw(type, id);
}
