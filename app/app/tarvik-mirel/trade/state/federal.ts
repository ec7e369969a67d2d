/*
 * Draws a card for each federal system, marked as working when its state is 'ok' and as needing a
 * check otherwise.
 */
import { FEDERAL_SYSTEMS } from '#data';
import { html, type Markup } from '#kit';
import { ledBy, serviceCard } from './service-card.ts';

export const federalSystems = (): Markup =>
  html`<div class="cards" style="--min:300px">${FEDERAL_SYSTEMS.map(({ n, what, how, st }) =>
    serviceCard('building', n, st === 'ok' ? ['Работает', 'ok'] : ['Проверить', 'warn'], what, ledBy('plug', how)),
  )}</div>`;
