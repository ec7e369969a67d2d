/*
 * Builds the head of the record panel: what the record is, its status, the steps to its neighbours
 * and the user's own marks on it. The markup holds no handlers; its buttons name actions that are
 * registered elsewhere, and the attributes on the header tell these which record is meant.
 * Neighbours come from the caller, while marks and rights are looked up at each drawing.
 */
import { data, html, ibtn, ic, type Markup, type Piece } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf, xTitle } from '../engine/lookup.ts';
import { isMarked, xFav } from '../engine/meta.ts';
import { can } from '../engine/rights.ts';
import { xLead } from '../fields/lead.ts';
import { optionOf } from '../fields/options.ts';
import type { Neighbours } from './navigation.ts';
import type { Shown } from './shown.ts';

/** The record's status, as a button that offers the others. It stands in an element that names the record. */
export function statusButton(type: string, r: Row): Markup | undefined {
  // A type without a status, or whose status key has no field in `F`, gets no button.
  const { status, F } = ENT[type]!;
  const f = status && F[status.k];
  if (!f) return;
  // When no option matches, the array holds just the raw value, so the label and the tone take
  // their defaults. A stored "old" is then shown as "old" in the mute tone, and null or undefined
  // as a dash.
  const [value, label = String(value ?? '—'), tone = 'mute'] = optionOf(f, r[f.k], r) ?? [r[f.k]];
  const title = `Сменить ${f.l.toLowerCase()}`;
  // Whoever may not edit still reads the status here, on a disabled button.
  return html`<button type="button" class="pill ${tone}" aria-haspopup="menu" aria-label="${title}: ${label}" aria-description="" title="${title}" data-a="xdStatus"${
    !can(type, 'edit', r) && html` disabled`
  }>${label}${ic('chevd', 12)}</button>`;
}

/** What a type says of a record below its title, without the number where that stands beside it. */
export function subOf(type: string, r: Row): Piece {
  const sub = ENT[type]!.sub?.(r);
  // The number goes only together with the separator after it: for the id "A-7", "A-7 · North"
  // becomes "North". Anything but a string passes unchanged.
  return typeof sub === 'string' ? sub.replace(`${idOf(type, r)} · `, '') : sub;
}

/** The head of the record panel: what the record is, and where one can go from it. */
export function headHTML({ t: type, id }: Shown, r: Row, { before, after }: Neighbours): Markup {
  const d = ENT[type]!;
  const [fav, fol] = [xFav(type, id), isMarked(type, id, 'fol')];
  const title = xTitle(type, r);
  // At either end of the list the neighbour is undefined; the button keeps its place but is
  // disabled.
  const step = (icon: string, action: string, label: string, to: string | undefined) =>
    ibtn(icon, action, label, { disabled: to === undefined });
  const mark = (icon: string, action: string, on: boolean, label: string) =>
    ibtn(icon, action, label, { cls: `ghost ${on ? 'on' : ''}` });
  // The title works as an editor only if the type names its field in `tk` and the user may edit
  // the record; otherwise it is a plain heading.
  return html`<header${data({ t: type, id })}>
    ${xLead(type, r, 44)}
    <div class="grow">
      <p>${d.one} · <button type="button" class="link" title="Скопировать номер"${data({ a: 'copy', copy: id })}>${id}</button></p>
      <h2${d.tk && can(type, 'edit', r) && html` class="edit" tabindex="0" data-a="xdEdit" data-k="${d.tk}" title="Нажмите, чтобы переименовать"`}>${title}</h2>
      <div class="row">${statusButton(type, r)}<span class="muted">${subOf(type, r)}</span></div>
    </div>
    <div class="acts">
      ${step('chevu', 'xdPrevious', 'Предыдущая запись (K)', before)}${step('chevd', 'xdNext', 'Следующая запись (J)', after)}
      ${mark('star', 'xdFav', fav, fav ? 'Убрать из избранного' : 'В избранное')}
      ${mark('bell', 'xdFollow', fol, fol ? 'Не следить за изменениями' : 'Следить за изменениями')}
      ${ibtn('more', 'xdMore', 'Действия', { attrs: html`aria-haspopup="menu"` })}${ibtn('x', 'closeDrawer', 'Закрыть (Esc)')}
    </div>
  </header>`;
}
