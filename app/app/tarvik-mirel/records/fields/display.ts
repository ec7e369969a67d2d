import { html, type Markup } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';
import { attempt } from '../engine/attempt.ts';
import { isEmpty } from './empty.ts';
import type { ShowOptions } from './kind.ts';
import { KIND } from './kinds.ts';

/** A value as lists, cards and the record panel show it. One that can't be shown leaves the others alone. */
export function xFmt(f: AnyField, value: unknown, r: Row = {}, options: ShowOptions = {}): Markup {
  const show = () => html`${f.fmt ? f.fmt(value, r) : (KIND[f.t].show?.(value, f, r, options) ?? String(value))}`;
  return (!isEmpty(value) && attempt(show)) || html`<span class="muted">—</span>`;
}
