import { A, btn, chip, counter, html, ic, type Markup, menuHTML, openPop, setPop } from '#kit';
import { type AnyField, ENT, type Row, type View, viewCount, xBase, xBusinesses, xOpts, xWide } from '#records';
import { bizCur, setBiz } from '#shell';
import { mList, onList, PAGE, type PhoneList } from './state.ts';

/** The field by which a type says how things stand, and those of its values that the list is filtered by. */
function statusFilter({ type, fl }: PhoneList): { f?: AnyField; chosen: string[] } {
  const { status, F } = ENT[type]!;
  const c = status && fl[status.k];
  return { f: status && F[status.k], chosen: c && 'in' in c ? c.in : [] };
}

/** Whether something is searched or filtered for. */
export const isFiltered = ({ q, view, fl, fav }: PhoneList): boolean =>
  !!q.trim() || view !== 'all' || Object.keys(fl).length > 0 || fav;

/** Says that the records of one business alone are on show, for who may see those of others, and leads to them all. */
export function onlyBiz(type: string): Markup | undefined {
  const biz = bizCur();
  if (!biz || xWide(type) || xBusinesses().length < 2) return;
  return html`<button type="button" class="chip on" aria-label="Показать все бизнесы" data-a="mxBizClr">${biz.name}${ic('x', 16)}</button>`;
}

/** The quick filters, in one line. */
export function filtersHTML(list: PhoneList): Markup {
  const { type: t, view, fav } = list;
  const { f, chosen } = statusFilter(list);
  return html`<div class="chips strip">
    ${[{ id: 'all', l: 'Все' }, ...ENT[t]!.views].map((own: View<Row>) =>
      chip(html`${own.l} ${counter(viewCount(list, own))}`, own.id === view, { a: 'mxView', t, v: own.id }),
    )}
    ${f && chip(`${f.l}${chosen.length ? `: ${chosen.length}` : ''}`, chosen.length > 0, { a: 'mxStF', t })}
    ${chip('Избранное', fav, { a: 'mxFavF', t })}
    ${onlyBiz(t)}
  </div>`;
}

onList('mxView', (list, { dataset: { v = 'all' } }) => Object.assign(list, { view: v, limit: PAGE }));

onList('mxFavF', (list) => {
  list.fav = !list.fav;
});

onList('mxReset', (list) => Object.assign(list, { q: '', view: 'all', fl: {}, fav: false, limit: PAGE }));

A.mxBizClr = () => setBiz('all');

/** The statuses to choose from, each with the number of records that have it. */
function statusMenu(list: PhoneList): Markup {
  const { type: t } = list;
  const { f, chosen } = statusFilter(list);
  const rows = xBase(list);
  const items = xOpts(f!).map(([v, label]) => {
    const n = rows.filter((r) => String(r[f!.k]) === String(v)).length;
    return {
      label: html`${label} ${counter(n)}`,
      a: 'mxStSet',
      data: { t, v, keep: 1 },
      check: chosen.includes(String(v)),
    };
  });
  return html`${menuHTML([{ head: html`<b>${f!.l}</b><br>Можно выбрать несколько` }, ...items])}
    <footer class="row fill">${btn('Сбросить', { a: 'mxStSet', data: { t, keep: 1 } })}${btn('Показать', { cls: 'pri', a: 'noop' })}</footer>`;
}

A.mxStF = (button) => openPop(button, statusMenu(mList(button.dataset.t!)));

/** Adds a status to those that are shown, or leaves it out again. Without one, all are shown. */
onList('mxStSet', (list, { dataset: { v } }) => {
  const { f, chosen } = statusFilter(list);
  const now = v === undefined ? [] : chosen.includes(v) ? chosen.filter((one) => one !== v) : [...chosen, v];
  if (now.length) list.fl[f!.k] = { in: now };
  else delete list.fl[f!.k];
  setPop(statusMenu(list));
});
