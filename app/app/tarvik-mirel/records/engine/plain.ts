import { BIZ_BY } from '#data';
import { count, fmtD, fmx, money } from '#kit';
import type { AnyField, CheckItem, LineItem, Option, Row } from '../descriptor/field.ts';
import { xRefGet, xTitle } from './lookup.ts';

/** A field's options as value, label and tone. */
export function xOpts(f: AnyField, r: Row = {}): Exclude<Option, string | number>[] {
  const options = typeof f.opts === 'function' ? f.opts(r) : (f.opts ?? []);
  return options.map((o) => (typeof o === 'object' ? o : [o, String(o)]));
}

/** The sum of line items, without regard to VAT. */
export const xLinesNet = (items: readonly LineItem[]): number =>
  items.reduce((total, { q, p }) => total + (Number(q) || 0) * (Number(p) || 0), 0);

/** A value as people would write it, without markup: for the history, toasts and search. */
export function xPlain(f: AnyField | undefined, value: unknown, r: Row = {}): string {
  if (value == null || value === '') return '—';
  if (!f) return String(value);
  switch (f.t) {
    case 'select':
      return String(xOpts(f, r).find(([v]) => String(v) === String(value))?.[1] ?? value);
    case 'money':
      return money(Number(value), { full: true });
    case 'pct':
      return `${fmx(Number(value))}%`;
    case 'number':
      return f.unit ? `${fmx(Number(value), 2)} ${f.unit}` : fmx(Number(value), 2);
    case 'bool':
      return value ? 'Да' : 'Нет';
    case 'tags':
    case 'users':
      return (value as string[]).join(', ');
    case 'biz':
      return value === 'all' ? 'Холдинг' : (BIZ_BY[String(value)]?.name ?? String(value));
    case 'ref':
      return f.ref && xRefGet(f, value) ? xTitle(f.ref, xRefGet(f, value)) : String(value);
    case 'date':
      return fmtD(value);
    case 'secret':
      return '••••••';
    case 'check': {
      const items = value as CheckItem[];
      return `${items.filter((item) => item.d).length} из ${items.length}`;
    }
    case 'lines': {
      const items = value as LineItem[];
      return `${count(items.length, 'позиция', 'позиции', 'позиций')} на ${money(xLinesNet(items), { full: true })}`;
    }
    default:
      return String(value);
  }
}

/** Whether two values are the same to people: 5 and "5", nothing and an empty text. Lists are compared whole. */
export const xEq = (a: unknown, b: unknown): boolean =>
  (a && typeof a === 'object') || (b && typeof b === 'object')
    ? JSON.stringify(a ?? null) === JSON.stringify(b ?? null)
    : String(a ?? '') === String(b ?? '');
