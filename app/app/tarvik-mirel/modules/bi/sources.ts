/*
 * Draws a card for each entry of DATA_SOURCES, with its state and a button that only shows a
 * message in the foot.
 */
import { DATA_SOURCES, type DataSource } from '#data';
import { btn, html, type Markup, named, panel, says, stp, tile } from '#kit';

const card = ({ name, about, size, st, icon }: DataSource): Markup =>
  panel(null, html`<div class="stack">${named(tile(icon, 'acc', 40), name, size)}<p>${about}</p></div>`, {
    foot: html`<div class="grow">${stp(st)}</div>${btn('Каталог', { cls: 'sm', data: says('Каталог таблиц открыт', 'info'), about: name })}`,
  });

export const sources = (): Markup => html`<div class="cards" style="--min:284px">${DATA_SOURCES.map(card)}</div>`;
