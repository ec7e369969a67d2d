import type { LineItem } from '#data';
import { money, plainText } from '#kit';
import { type AnyField, ENT, idOf, isEmpty, type Row, xCsvVal, xPlain, xTitle } from '#records';
import { HIDDEN, isHidden } from './visible.ts';

const MOST = 12;

/** A value as the model reads it: as screens show it, in plain text. */
export function lmVal(f: AnyField, value: unknown, r: Row): string {
  if (isEmpty(value)) return '';
  if (isHidden(f, value, r)) return HIDDEN;
  const text = () => {
    if (f.t === 'lines') {
      const items = (value as LineItem[]).slice(0, MOST);
      return items.map(({ n, q, p }) => `${n} × ${q} по ${money(p, { full: true })}`).join('; ');
    }
    if (f.t === 'check') return xCsvVal(f, (value as unknown[]).slice(0, MOST), r);
    const shown = f.fmt ? f.fmt(value, r) : xPlain(f, value, r);
    return typeof shown === 'string' ? shown : plainText(shown);
  };
  return text().replaceAll('\u00a0', ' ').trim();
}

/** The filled-in fields that a record has, by their labels. */
export function told(type: string, r: Row, some: (f: AnyField) => boolean = () => true): Record<string, string> {
  const { key, fields } = ENT[type]!;
  const values = fields
    .filter((f) => f.k !== key && f.t !== 'color' && (!f.when || f.when(r)) && some(f))
    .map((f) => [f.l, lmVal(f, r[f.k], r)] as const);
  return Object.fromEntries(values.filter(([, value]) => value));
}

/** What tells a record from others: its name and status, sums and dates, and whom it is about. */
export function lmBrief(type: string, r: Row): Record<string, string> {
  const { tk, status, cols } = ENT[type]!;
  const shown = new Set(cols.filter(({ hide }) => !hide).map(({ k }) => k));
  const isFact = (f: AnyField) =>
    f.k !== tk && !f.adv && (f.k === status?.k || shown.has(f.k) || ['money', 'date', 'ref', 'user'].includes(f.t));
  return { id: idOf(type, r), title: xTitle(type, r), ...told(type, r, isFact) };
}
