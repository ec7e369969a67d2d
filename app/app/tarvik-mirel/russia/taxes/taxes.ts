/*
 * Puts the estimates above a grid of two stacks: the calculator over the norms in one, the terms
 * in the other.
 */
import { html, type Markup } from '#kit';
import { calculator } from './calculator.ts';
import { estimates } from './estimates.ts';
import { norms } from './norms.ts';
import { terms } from './terms.ts';

export const taxes = (): Markup => html`<div class="stack">
  ${estimates()}
  <div class="grid">
    <div class="stack c6">${calculator()}${norms()}</div>
    <div class="stack c6">${terms()}</div>
  </div>
</div>`;
