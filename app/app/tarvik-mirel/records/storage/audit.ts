/*
 * Keeps a copy of each new audit entry and merges these copies with the demo log by time, up to
 * `AUDIT_SIZE`.
 */
import { AUDIT, type AuditRow } from '#data';
import { carryDate } from '#kit';
import { AUDIT_SIZE, xAudit } from '../engine/journal.ts';
import { momentOf } from '../fields/times.ts';
import { demoValue, layOver } from './demo-value.ts';

type Entry = AuditRow & { at: number };

/** What has come into the audit log beside the demo entries, newest first. */
const kept = demoValue<Entry[]>('audit', []);

xAudit.wrap((inner) => (...entry) => {
  // Must run first: the next line copies the entry it has put at `AUDIT[0]`.
  inner(...entry);
  kept.set([{ ...AUDIT[0], at: Date.now() }, ...kept.get()].slice(0, AUDIT_SIZE));
});

layOver(AUDIT, (demo) => {
  const own = kept.get().map((entry) => ({ ...entry, t: carryDate(entry.t, new Date(entry.at)) }));
  return [...own, ...demo.map((row) => ({ ...row, at: momentOf(row.t)! }))]
    .sort((a, b) => b.at - a.at)
    .slice(0, AUDIT_SIZE);
});
