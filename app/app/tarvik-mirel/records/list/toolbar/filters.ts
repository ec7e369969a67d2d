import { $, $$, A, btn, closePop, data, fmx, html, type Markup, openPop, place, setPop, toast } from '#kit';
import type { AnyField } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { NO_NUMBER } from '../../fields/kinds/numbers.ts';
import { xFilterable } from '../pipeline/columns.ts';
import type { Criterion } from '../pipeline/criteria.ts';
import { xlRows } from '../pipeline/rows.ts';
import { xvRefresh } from '../refresh.ts';
import { xl } from '../state.ts';
import { xFlCount } from './chips.ts';
import { bound, controlHTML, readControl } from './filter-controls.ts';

/** All filters of a list, with the control of the field `open`. */
function popover(type: string, open: AnyField): Markup {
  const list = xl(type);
  const { fl } = list;
  return html`<section class="filters">
    <nav focusgroup="toolbar block nomemory">${xFilterable(type).map(
      ({ k, l }) =>
        html`<button type="button" class="${k === open.k && 'on'} ${fl[k] && 'set'}"${k === open.k && html` aria-current="true" focusgroupstart`}${data({ a: 'xlFlField', t: type, k, keep: 1 })}>${l}</button>`,
    )}</nav>
    <section data-id="${open.k}"${data({ t: type, k: open.k })}>
      <header><h4>${open.l}</h4>${fl[open.k] && btn('Очистить', { a: 'xlFlClear', cls: 'ghost xs', data: { keep: 1 } })}</header>
      ${controlHTML(type, open, fl[open.k])}
    </section>
    <footer>
      <span class="grow">Найдено: <b class="num">${fmx(xlRows(list).length)}</b></span>
      ${xFlCount(type) > 0 && btn('Сбросить все', { a: 'xlFlNone', cls: 'ghost sm', data: { id: 'none', t: type, k: open.k, keep: 1 } })}
      ${btn('Готово', { a: 'xlFlDone', cls: 'pri sm', data: { id: 'done', keep: 1 } })}
    </footer>
  </section>`;
}

function show(type: string, k: string): void {
  setPop(popover(type, ENT[type]!.F[k]!));
  const find = $('.pop [data-in=xlFlFind]');
  if (find) A.xlFlFind?.(find);
}

A.xlFilters = (button) => {
  const { t = '', k } = button.dataset;
  const fields = xFilterable(t);
  const field = fields.find((f) => f.k === k) ?? fields[0];
  if (!field) return toast('Для этого списка нет фильтров', 'info');
  // The button grows to the left when it comes to show how many filters are set.
  openPop(button, popover(t, field), { w: 440, align: k ? 'left' : 'right' });
  // Who comes for no certain field chooses one first.
  if (!k) $('.filters .on')?.focus();
};

A.xlFlField = ({ dataset: { t = '', k = '' } }) => {
  show(t, k);
  $('.filters .range input')?.focus();
};

/** Sets the filter of the field whose control the element stands in, or drops it. */
function setFilter(el: HTMLElement, read: (section: HTMLElement, f: AnyField) => Criterion | null): void {
  const section = el.closest('section')!;
  const { t = '', k = '' } = section.dataset;
  const list = xl(t);
  const criterion = read(section, ENT[t]!.F[k]!);
  if (criterion) list.fl[k] = criterion;
  else delete list.fl[k];
  list.page = 0;
  xvRefresh(t);
  show(t, k);
}

A.xlFlSet = (el) => {
  const section = el.closest('section')!;
  const bounds = $$<HTMLInputElement>('.range input', section);
  const f = ENT[section.dataset.t!]!.F[section.dataset.k!]!;
  for (const input of bounds) input.ariaInvalid = input.value.trim() && Number.isNaN(bound(f, input)) ? 'true' : null;
  // What can't be read isn't taken for no bound at all.
  if (bounds.some((input) => input.ariaInvalid))
    place($('.range small', section)!, html`<span class="toned err">${NO_NUMBER}</span>`);
  else setFilter(el, readControl);
};

/** Closes the filters, unless something in them couldn't be read. */
A.xlFlDone = (button) => {
  const wrong = $('[aria-invalid=true]', button.closest('.filters')!);
  if (wrong) wrong.focus();
  else closePop();
};

A.xlFlClear = (el) => setFilter(el, () => null);

A.xlFlNone = ({ dataset: { t = '', k = '' } }) => {
  Object.assign(xl(t), { fl: {}, page: 0 });
  xvRefresh(t);
  show(t, k);
};

/** Leaves only the values that contain what is typed. */
A.xlFlFind = (field) => {
  const wanted = (field as HTMLInputElement).value.trim().toLowerCase();
  for (const line of $$('label', field.closest('section')!))
    line.hidden = !$('.cut', line)!.textContent!.toLowerCase().includes(wanted);
};
