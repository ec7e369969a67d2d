import { AUDIT, type AuditRow } from '#data';
import { carryDate, parseRu } from '#kit';
import { AUDIT_SIZE, xAudit } from '../engine/journal.ts';
import { tmMin } from '../fields/times.ts';
import { demoValue, layOver } from './demo-value.ts';

type Entry = AuditRow & { at: number };

/** What has come into the audit log beside the demo entries, newest first. */
const kept = demoValue<Entry[]>('audit', []);

xAudit.wrap((inner) => (...entry) => {
  inner(...entry);
  kept.set([{ ...AUDIT[0], at: Date.now() }, ...kept.get()].slice(0, AUDIT_SIZE));
});

/** When a demo entry says that it was. */
function momentOf({ t }: AuditRow): number {
  const [day, time] = t.split(', ');
  return parseRu(day)!.getTime() + (tmMin(time) ?? 0) * 60_000;
}

layOver(AUDIT, (demo) => {
  const own = kept.get().map((entry) => ({ ...entry, t: carryDate(entry.t, new Date(entry.at)) }));
  return [...own, ...demo.map((row) => ({ ...row, at: momentOf(row) }))]
    .sort((a, b) => b.at - a.at)
    .slice(0, AUDIT_SIZE);
});
