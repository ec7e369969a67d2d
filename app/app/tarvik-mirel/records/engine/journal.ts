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

/** What is said of many records: the first of each kind, and how many more say the same. */
type Gathered<T> = Map<string, { first: T; more: number }>;

interface Go {
  entries: Gathered<AuditEntry>;
  news: Gathered<News>;
}

/** What has been done in one go so far. */
let together: Go | undefined;

function gather<T>(all: Gathered<T>, kind: string, one: T): void {
  const same = all.get(kind);
  if (same) same.more++;
  else all.set(kind, { first: one, more: 0 });
}

/** Writes to the audit log what was done to a record. */
export function auditRecord(...entry: AuditEntry): void {
  if (together) gather(together.entries, entry[0], entry);
  else xAudit(...entry);
}

/** Work on many records that pauses in between: it is done within `run`, and told of at the `end`. */
export function oneGo(): { run(work: () => void): void; end(): void } {
  const go: Go = { entries: new Map(), news: new Map() };
  return {
    run(work) {
      const outer = together;
      together ??= go;
      try {
        work();
      } finally {
        together = outer;
      }
    },
    end() {
      for (const { first, more } of go.entries.values()) {
        const [what, obj, sev] = first;
        xAudit(what, more ? `${obj} и ещё ${count(more, 'запись', 'записи', 'записей')}` : obj, sev);
      }
      for (const { first, more } of go.news.values()) ring(more ? withMore(first, more) : first);
    },
  };
}

/** Changes many records. The audit log and the bell tell of them in one entry: hundreds would push all others out. */
export function inOneGo(work: () => void): void {
  if (together) {
    work();
    return;
  }
  const go = oneGo();
  try {
    go.run(work);
  } finally {
    go.end();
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

/** A notification that stands for others, too, whose records may be further by then. */
const withMore = (news: News, more: number): News => ({
  ...news,
  st: undefined,
  d: `И ещё ${count(more, 'такое уведомление', 'таких уведомления', 'таких уведомлений')}. ${news.d}`,
});

/** Puts something behind the bell. */
export const ring = open((news: News): void => {
  NOTIFS.unshift(newNotice(news));
  updBell();
});

/** Tells the user something behind the bell. */
export function xNotify(news: News): void {
  const { to, ic, route, tab, rec } = news;
  if (together) gather(together.news, [to, ic, route, tab, rec?.[0]].join(), news);
  else ring(news);
}

/** Tells everyone in the live feed. */
export const xEvent = open((event: Omit<FeedEvent, 'id' | 'at'>): void =>
  pushEvent({ ...event, id: freshId('x'), at: Date.now(), own: true }, true),
);
