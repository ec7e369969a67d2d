import { BIZ_BY } from '#data';
import { av, bizTileOf, data, html, ic, type Markup, type Piece } from '#kit';
import { idOf, xRefGet, xTitle } from '../../engine/lookup.ts';
import type { Kind } from '../kind.ts';
import { xLead } from '../lead.ts';

/** The button that opens a list to choose from. It shows what is chosen, or the invitation to choose. */
const picker = (id: string, chosen: Piece, invitation: string): Markup =>
  html`<button type="button" class="inp pick" id="${id}" data-a="xpOpen">${
    chosen ? html`<span class="who">${chosen}</span>` : html`<span class="muted">${invitation}</span>`
  }${ic('chevd', 14)}</button>`;

export const user: Kind<string> = {
  show: (name, _f, _r, { s = 22 }) => html`<span class="who">${av(name, s)}<span>${name}</span></span>`,
  edit: (name, f, { id }) =>
    picker(id, name && [av(name, 22), html`<span>${name}</span>`], f.ph ?? 'Выберите сотрудника'),
};

/** The tile of a business, or of the whole holding; none for an unknown one. */
export function bizTile(id: string, size: number): Markup | undefined {
  const biz = id === 'all' ? { short: 'TG', color: '#1E2A78' } : BIZ_BY[id];
  return biz && bizTileOf(biz, size);
}

const bizFace = (id: string, size: number, holding: string): Piece => {
  const tile = bizTile(id, size);
  return tile && [tile, html`<span>${BIZ_BY[id]?.name ?? holding}</span>`];
};

export const biz: Kind<string> = {
  plain: (id) => (id === 'all' ? 'Холдинг' : (BIZ_BY[id]?.name ?? id)),
  show: (id) => html`<span class="who">${bizFace(id, 20, 'Холдинг') ?? id}</span>`,
  edit: (value = '', f, { id }) => picker(id, bizFace(value, 22, 'Холдинг Tarvik Group'), f.ph ?? 'Выберите бизнес'),
};

export const ref: Kind<string> = {
  plain: (value, f) => xTitle(f.ref!, xRefGet(f, value)) || value,
  show(value, f) {
    const r = xRefGet(f, value);
    if (!r) return value;
    const target = data({ a: 'xOpenRef', t: f.ref, id: idOf(f.ref!, r) });
    return html`<button type="button" class="link cut"${target}>${xTitle(f.ref!, r)}</button>`;
  },
  edit(value, f, { id }) {
    const r = xRefGet(f, value);
    // A name says something even where no record bears it; an id doesn't.
    const chosen = r ? [xLead(f.ref!, r, 22), html`<span>${xTitle(f.ref!, r)}</span>`] : f.vkey && value;
    return picker(id, chosen, f.ph ?? 'Выберите');
  },
};
