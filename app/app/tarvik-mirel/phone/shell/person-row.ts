import { type Person, presenceOf } from '#data';
import { av, type Data, html, type Markup } from '#kit';
import { mRow } from './parts.ts';

/** Somebody in a list of people, with a dot that tells whether they can be reached now. */
export function personRow(r: Person, sub: string, use?: Data): Markup {
  const [, label, tone] = presenceOf(r);
  return mRow({
    use,
    lead: av(r.name, 36),
    title: r.name,
    sub,
    right: html`<span class="dotted ${tone}" title="${label}"><span class="heard">${label}</span></span>`,
  });
}
