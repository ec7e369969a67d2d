/*
 * Keeps things to do, each a text and a tick, as the value of one field. `show` draws them with a
 * gauge, and its ticks and input name the record they act on. `edit` draws rows whose state stands
 * in the DOM alone until `read` gathers it. `read` may return items without a text, which `tidy`
 * drops.
 */
import type { CheckItem } from '#data';
import { $, $$, data, gauge, html, ibtn, type Markup } from '#kit';
import { can } from '../../engine/rights.ts';
import { about } from '../about.ts';
import type { Kind } from '../kind.ts';

const isDone = (items: readonly CheckItem[]): number => items.filter((item) => item.d).length;

const tick = (done: boolean, more: Markup): Markup => html`<input type="checkbox" ${more}${done && html` checked`}>`;

const adder = (more?: Markup): Markup =>
  html`<input class="inp" data-add placeholder="Добавить пункт и нажать Enter" aria-label="Новый пункт" autocomplete="off" enterkeyhint="enter" ${more}>`;

/** Things to do, each with a tick. In the record panel they are ticked and added in place. */
export const check: Kind<CheckItem[]> = {
  wide: true,
  plain: (items) => `${isDone(items)} из ${items.length}`,
  // Without both `t` and `id`, or without the right to edit, the ticks are disabled and the input
  // for new items is left out. Through `xFmt` an empty list never gets here, so the division by
  // its length has something to divide by: 2 of 4 give 50.
  show(items, f, r, { t, id }) {
    const done = isDone(items);
    const open = t && id && can(t, 'edit', r);
    const at = data({ t, id, k: f.k });
    return html`<div class="todo">
      ${gauge((done / items.length) * 100, `${done} из ${items.length}`, done === items.length ? 'ok' : 'acc')}
      <div>${items.map(
        (item, i) =>
          html`<label>${tick(item.d, html`data-ch="xCkTog" data-i="${i}"${at} ${!open && html`disabled`}`)}<span>${item.t}</span></label>`,
      )}</div>
      ${open && adder(html`data-ch="xCkAdd"${at}`)}
    </div>`;
  },
  // The field's `id` goes to the input for a new item, so a click on the label leads there and not
  // to the first row.
  edit: (items = [], f, { id }) => html`<div class="todo" role="group" ${about(f, id)}>
    <div>${items.map(
      (item, i) => html`<div class="row" role="group" aria-label="Пункт ${i + 1}">
        ${tick(item.d, html`aria-label="Готово"`)}
        <input class="inp" value="${item.t}" aria-label="Пункт" autocomplete="off">
        ${ibtn('x', 'xRowDel', 'Удалить пункт', { s: 14, data: { i }, attrs: html`tabindex="-1"` })}
      </div>`,
    )}</div>
    ${adder(html`id="${id}"`)}
  </div>`,
  // An item that is still being typed counts, too.
  read(control) {
    // The input for new items stands outside the rows, so it isn't counted here and has to be read
    // by itself below.
    const items = $$('.row', control).map((row) => ({
      t: $<HTMLInputElement>('.inp', row)!.value.trim(),
      d: $<HTMLInputElement>('[type=checkbox]', row)!.checked,
    }));
    const typed = $<HTMLInputElement>('[data-add]', control)!.value.trim();
    return typed ? [...items, { t: typed, d: false }] : items;
  },
  none: () => [],
  // Emptying the text of a row thus removes the item, ticked or not.
  tidy: (items) => items.filter((item) => item.t),
};
