import { html, type Markup, noteId } from '#kit';
import type { AnyField } from '../descriptor/field.ts';

/** Says what a control is to those who don't see what stands around it; `chosen` is what it holds, where that isn't typed text. */
export const about = (f: AnyField, id: string, chosen?: string): Markup =>
  html`aria-label="${f.l}${chosen && `: ${chosen}`}" aria-describedby="${noteId(id)}"`;

/** The same for a control that can also be said to be required. */
export const asking = (f: AnyField, id: string, chosen?: string): Markup =>
  html`${about(f, id, chosen)}${f.req && html` aria-required="true"`}`;
