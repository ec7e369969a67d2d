import { html, type Markup } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';
import { isEmpty } from './empty.ts';
import type { ShowOptions } from './kind.ts';
import { KIND } from './kinds.ts';

/** A value as lists, cards and the record panel show it. */
export function xFmt(f: AnyField, value: unknown, r: Row = {}, options: ShowOptions = {}): Markup {
  if (f.fmt) return html`${f.fmt(value, r)}`;
  if (isEmpty(value)) return html`<span class="muted">—</span>`;
  return html`${KIND[f.t].show?.(value, f, r, options) ?? String(value)}`;
}
