import { type Deal, isIdleDeal } from '#data';
import { avs, html, ic, type Markup, money, pill } from '#kit';

const chance = ({ stage, prob }: Deal): Markup =>
  stage === 'won' ? pill('Выиграна', 'ok') : pill(`${prob}%`, prob >= 60 ? 'ok' : prob >= 30 ? 'info' : 'mute', 'nd');

/** A deal on a board: whose it is, what it is worth and what comes next. */
export const dealCard = (deal: Deal): Markup => html`
  <div class="row"><b class="grow">${deal.name}</b>${avs([deal.owner], 22)}</div>
  <div class="row muted">${ic('building', 14)}<span class="grow cut">${deal.co}</span></div>
  <div class="row"><b class="num grow">${money(deal.amt)}</b>${chance(deal)}</div>
  <div class="row muted">${ic('arrowr', 14)}<span class="grow cut">${deal.next}</span>${idleDays(deal)}</div>`;

/** How long a deal has stood still, once that is too long. */
const idleDays = (deal: Deal): Markup | false =>
  isIdleDeal(deal) && html`<span class="row num toned err">${ic('clock', 14)}${deal.days} дн.</span>`;
