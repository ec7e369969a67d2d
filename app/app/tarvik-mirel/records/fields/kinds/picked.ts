import { BIZ_BY } from '#data';
import { av, bizTileOf, data, html, ic, type Markup, type Piece } from '#kit';
import type { AnyField } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { idOf, xRefGet, xTitle } from '../../engine/lookup.ts';
import { can } from '../../engine/rights.ts';
import { inTrash } from '../../engine/trash.ts';
import { asking } from '../about.ts';
import type { Kind } from '../kind.ts';
import { xLead } from '../lead.ts';

/** A picture with a name beside it. */
const who = (face: Piece, name: string): Markup => html`<span class="who">${face}<span>${name}</span></span>`;

/** What opens a list to choose from. It shows what is chosen, or the invitation to choose. */
export const picker = (f: AnyField, id: string, invitation: string, chosen?: string, face?: Piece): Markup =>
  html`<button type="button" role="combobox" aria-haspopup="dialog" aria-expanded="false" aria-controls="choices" class="inp pick" id="${id}" data-a="xpOpen" ${asking(f, id)}>${
    chosen ? who(face, chosen) : html`<span class="muted cut">${invitation}</span>`
  }${ic('chevd', 14)}</button>`;

export const user: Kind<string> = {
  show: (name, _f, _r, { s = 22 }) => who(av(name, s), name),
  edit: (name, f, { id }) => picker(f, id, f.ph ?? 'Выберите сотрудника', name, name && av(name, 22)),
};

/** The tile of a business, or of the whole holding; none for an unknown one. */
export function bizTile(id: string, size: number): Markup | undefined {
  const biz = id === 'all' ? { short: 'TG', color: '#1E2A78' } : BIZ_BY[id];
  return biz && bizTileOf(biz, size);
}

export const biz: Kind<string> = {
  plain: (id) => (id === 'all' ? 'Холдинг' : (BIZ_BY[id]?.name ?? id)),
  show: (id, f, r) => who(bizTile(id, 20), biz.plain!(id, f, r)),
  edit(id = '', f, at) {
    const tile = bizTile(id, 22);
    return picker(f, at.id, f.ph ?? 'Выберите бизнес', tile && (BIZ_BY[id]?.name ?? 'Холдинг Tarvik Group'), tile);
  },
};

/** What stands for a record that is gone: the name by which it is kept, what it was called, or the number of a paper. */
function goneName({ ref, vkey }: AnyField, value: string): string {
  if (vkey || !ENT[ref!]) return value;
  const entry = inTrash(ref!, value);
  if (entry) return `${xTitle(entry.t, entry.r)} (удалено)`;
  return /^[А-ЯЁ]+-\d/.test(value) ? value : 'удалено';
}

export const ref: Kind<string> = {
  plain: (value, f) => xTitle(f.ref!, xRefGet(f, value)) || goneName(f, value),
  show(value, f, _r, { id }) {
    const r = xRefGet(f, value);
    if (!r) return goneName(f, value);
    if (!can(f.ref!, 'view', r)) return xTitle(f.ref!, r);
    const target = data({ a: 'xOpenRef', t: f.ref, id: idOf(f.ref!, r) });
    return html`<button type="button" class="link cut"${!id && html` tabindex="-1"`}${target}>${xTitle(f.ref!, r)}</button>`;
  },
  edit(value, f, { id }) {
    const r = xRefGet(f, value);
    const chosen = value && ref.plain!(value, f, {});
    return picker(f, id, f.ph ?? 'Выберите', chosen, r && xLead(f.ref!, r, 22));
  },
};
