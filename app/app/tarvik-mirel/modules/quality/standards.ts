import { count, data, html, type Markup, named, says, tile } from '#kit';

const STANDARDS = [
  ['Стандарты сервиса Tarvik Café', 18],
  ['Санитария и хранение продуктов', 24],
  ['Охрана труда на складе', 15],
  ['Пожарная безопасность', 12],
  ['Приёмка и хранение товара', 20],
] as const;

export const standards = (): Markup =>
  html`<div class="cards" style="--min:280px">${STANDARDS.map(
    ([title, points]) =>
      html`<button type="button" class="panel"${data(says(`Чек-лист «${title}» открыт в редакторе`, 'info'))}>
        <div class="panel-body">${named(tile('sqcheck', 'acc', 40), title, count(points, 'пункт', 'пункта', 'пунктов'))}</div>
      </button>`,
  )}</div>`;
