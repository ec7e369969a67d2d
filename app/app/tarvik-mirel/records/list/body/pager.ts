/*
 * Draws the bar below a list, with the range shown, the page size and the steps between pages, and
 * handles its controls. Both actions only change the list's `page` and `ps`, from which the next
 * drawing works out everything anew.
 */
import { data, fmx, html, ibtn, type Markup, sel } from '#kit';
import { xBase } from '../pipeline/rows.ts';
import { listAction } from '../refresh.ts';
import { PAGE_SIZES, xl } from '../state.ts';

export function pagerHTML(type: string, count: number): Markup {
  const list = xl(type);
  const { page, ps } = list;
  // `page` counts from 0: with 120 rows and `ps` 50 there are 3 pages, and page 2 shows 101–120.
  const pages = Math.ceil(count / ps);
  const all = xBase(list).length;
  const step = (icon: string, title: string, by: number, end: boolean) =>
    ibtn(icon, 'xlPage', title, { cls: 'ghost sm', data: { t: type, v: by }, disabled: end });
  return html`
    <span class="num grow">${fmx(page * ps + 1)}–${fmx(Math.min(count, (page + 1) * ps))} из ${fmx(count)}${
      count !== all && html` <span class="muted">(всего ${fmx(all)})</span>`
    }</span>
    <span>Показывать</span>
    ${sel(`ps-${type}`, PAGE_SIZES, ps, html`aria-label="Строк на странице"${data({ ch: 'xlPs', t: type })}`)}
    ${step('chevl', 'Предыдущая страница', -1, page === 0)}
    <span class="num">${page + 1} / ${pages}</span>
    ${step('chevr', 'Следующая страница', 1, page === pages - 1)}`;
}

listAction('xlPage', (list, el) => {
  list.page = Math.max(0, list.page + Number(el.dataset.v));
  el.closest('.xv')?.scrollIntoView({ block: 'nearest' });
});

listAction(
  'xlPs',
  (list, select) => {
    list.ps = Number((select as HTMLSelectElement).value);
    // The old page number could lie past the end once pages are larger.
    list.page = 0;
  },
  'keep',
);
