import { AUDIT, ME, ME_IP, NOTIFS, type Notice } from '#data';
import { count, type FeedEvent, nowT, open } from '#kit';
import { pushEvent, updBell } from '#shell';
import { freshId } from './ids.ts';

/** So many entries the audit log has at most. */
export const AUDIT_SIZE = 300;

/** Writes who did what to the audit log. */
export const xAudit = open((what: string, obj: string, sev: FeedEvent['sev'] | 'acc' = 'info'): void => {
  AUDIT.unshift({ who: ME.name, what, obj, sev, ip: ME_IP, t: nowT() });
  AUDIT.length = Math.min(AUDIT.length, AUDIT_SIZE);
});

export type AuditEntry = Readonly<Parameters<typeof xAudit>>;

/** What has been done in one go so far: the first entry of each kind, and how many more say the same. */
let together: Map<string, { entry: AuditEntry; more: number }> | undefined;

/** Writes to the audit log what was done to a record. */
export function auditRecord(...entry: AuditEntry): void {
  const same = together?.get(entry[0]);
  if (same) same.more++;
  else if (together) together.set(entry[0], { entry, more: 0 });
  else xAudit(...entry);
}

/** Changes many records. The audit log tells of them in one entry: hundreds would push all others out. */
export function inOneGo(work: () => void): void {
  if (together) {
    work();
    return;
  }
  together = new Map();
  try {
    work();
  } finally {
    const all = [...together.values()];
    together = undefined;
    for (const { entry, more } of all) {
      const [what, obj, sev] = entry;
      xAudit(what, more ? `${obj} и ещё ${count(more, 'запись', 'записи', 'записей')}` : obj, sev);
    }
  }
}

export type News = Pick<Notice, 't' | 'd' | 'route'> & Partial<Notice>;

export const newNotice = (news: News): Notice => ({
  id: freshId('n'),
  at: Date.now(),
  unread: true,
  kind: 'sys',
  sev: 'info',
  ic: 'bell',
  ...news,
});

/** Tells the user something behind the bell. */
export const xNotify = open((news: News): void => {
  NOTIFS.unshift(newNotice(news));
  updBell();
});

/** Tells everyone in the live feed. */
export const xEvent = open((event: Omit<FeedEvent, 'id' | 'at'>): void =>
  pushEvent({ ...event, id: freshId('x'), at: Date.now(), own: true }, true),
);
