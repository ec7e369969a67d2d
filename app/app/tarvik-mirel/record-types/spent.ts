import { html, type Markup, money } from '#kit';

/** What is spent of a budget, over its bar. */
export const spentOf = ({ spent, budget }: { spent: number; budget: number }, bar: Markup): Markup =>
  html`<div class="ends"><span>${money(spent)}</span><span class="muted">из ${money(budget)}</span></div>${bar}`;
