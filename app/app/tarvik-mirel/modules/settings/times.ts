import { html, type Markup, sel } from '#kit';

/** "00:00", "00:30" and so on. */
const TIMES = Array.from({ length: 48 }, (_, i) => `${String(i >> 1).padStart(2, '0')}:${i % 2 ? '30' : '00'}`);

/** The choice of a time of day. A label is for where none stands beside it. */
export const timeChoice = (id: string, time: string, label?: string): Markup =>
  sel(id, TIMES, time, label ? html`aria-label="${label}"` : undefined);
