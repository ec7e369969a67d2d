import { html, ic, type Markup, money } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { xPlain } from '../engine/plain.ts';

export interface ShowOptions {
  /** The size of avatars. */
  s?: number;
  /** The record's type and id, where a checklist may be ticked in place. */
  t?: string;
  id?: string;
}

/** A value as lists, cards and the record panel show it. */
export function xFmt(f: AnyField, value: unknown, r: Row = {}, _options: ShowOptions = {}): Markup {
  if (f.fmt) return html`${f.fmt(value, r)}`;
  return f.t === 'money' && value ? html`${money(Number(value))}` : html`${xPlain(f, value, r)}`;
}

/** The tile at the head of a record. */
export const xLead = (type: string, r: Row, size = 30): Markup =>
  ENT[type]?.lead?.(r, size) ??
  html`<span class="tile" style="--size:${size}px">${ic(ENT[type]?.icon ?? 'circle', Math.round(size / 2))}</span>`;
