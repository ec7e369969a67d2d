import { html, ic, type Markup } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';

/** The picture at the head of a record. */
export const xLead = (type: string, r: Row, size = 30): Markup =>
  ENT[type]?.lead?.(r, size) ??
  html`<span class="tile acc" style="--size:${size}px">${ic(ENT[type]?.icon ?? 'circle', Math.round(size / 2))}</span>`;
