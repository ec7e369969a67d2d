/*
 * Draws a card for each checklist in STANDARDS, with its title and its number of points.
 */
import { cardBtn, count, html, type Markup, named, says, tile } from '#kit';

/**
 * Thanks to as const each entry is a pair, so points is typed as a number when the pair is taken
 * apart.
 */
export const STANDARDS = [
  ['Стандарты сервиса Tarvik Café', 18],
  ['Санитария и хранение продуктов', 24],
  ['Охрана труда на складе', 15],
  ['Пожарная безопасность', 12],
  ['Приёмка и хранение товара', 20],
] as const;

export const standards = (): Markup =>
  html`<div class="cards" style="--min:280px">${STANDARDS.map(([title, points]) =>
    cardBtn(
      named(tile('sqcheck', 'acc', 40), title, count(points, 'пункт', 'пункта', 'пунктов')),
      says(`Чек-лист «${title}» открыт в редакторе`, 'info'),
    ),
  )}</div>`;
