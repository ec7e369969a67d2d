import { dDiff, fmtInt, parseRu } from '#kit';
import type { AnyField, Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xPlain } from '../../engine/plain.ts';

/** What a field is filtered by: some of its values, a range of numbers, or a span of dates. */
export type Criterion = { in: string[] } | { min: number | null; max: number | null } | { d: DateSpan };

export type DateSpan = keyof typeof SPANS;

/** Spans of dates: the label, and which dates belong, by the days from today. */
export const SPANS = {
  overdue: { l: 'Просрочено', has: (days: number) => days < 0 },
  today: { l: 'Сегодня', has: (days: number) => days === 0 },
  week: { l: 'Ближайшие 7 дней', has: (days: number) => days >= 0 && days <= 7 },
  past7: { l: 'Последние 7 дней', has: (days: number) => days <= 0 && days >= -7 },
  month: {
    l: 'Этот месяц',
    has(_days: number, date: Date) {
      const now = new Date();
      return date.getMonth() === now.getMonth() && date.getFullYear() === now.getFullYear();
    },
  },
  future: { l: 'В будущем', has: (days: number) => days > 0 },
  none: { l: 'Не указано', has: () => false },
};

/** Whether a stored value still is a filter. */
export const isCriterion = (c: unknown): c is Criterion =>
  !!c &&
  typeof c === 'object' &&
  (('in' in c && Array.isArray(c.in)) || ('d' in c && String(c.d) in SPANS) || 'min' in c);

function inSpan(f: AnyField, r: Row, name: DateSpan): boolean {
  const date = parseRu(r[f.k]);
  if (!date) return name === 'none';
  return SPANS[name].has(dDiff(date)!, date) && !(name === 'overdue' && f.doneIf?.(r));
}

/** A field's values in a record as filters name them. */
export const valuesOf = (f: AnyField, r: Row): string[] => {
  const value = r[f.k];
  if (f.t === 'bool') return [value ? '1' : '0'];
  return Array.isArray(value) ? value.map(String) : [String(value ?? '')];
};

/** Whether a record passes a filter. */
export function xFlMatch(type: string, r: Row, k: string, c: Criterion): boolean {
  const f = ENT[type]!.F[k];
  if (!f) return true;
  if ('in' in c) return valuesOf(f, r).some((value) => c.in.includes(value));
  if ('d' in c) return inSpan(f, r, c.d);
  const value = r[k] == null || r[k] === '' ? Number.NaN : Number(r[k]);
  return value >= (c.min ?? -Infinity) && value <= (c.max ?? Infinity);
}

/** A filter in words, for its chip. */
export function criterionText(f: AnyField, c: Criterion): string {
  if ('d' in c) return SPANS[c.d].l.toLowerCase();
  if ('in' in c) {
    const name = (value: string) => {
      if (f.t === 'bool') return xPlain(f, value === '1').toLowerCase();
      return f.t === 'tags' || f.t === 'users' ? value : xPlain(f, value);
    };
    return c.in.map(name).join(', ');
  }
  const unit = f.t === 'money' ? ' ₽' : f.t === 'pct' ? '%' : '';
  const bounds = [c.min !== null && `от ${fmtInt(c.min)}`, c.max !== null && `до ${fmtInt(c.max)}`];
  return bounds.filter(Boolean).join(' ') + unit;
}
