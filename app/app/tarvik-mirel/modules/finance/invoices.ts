import { INV_ST, type Invoice, TAX } from '#data';
import { A, html, type Markup, pillOf, sel } from '#kit';
import { ruOwn, xShown, xView } from '#records';
import { refresh } from '#shell';

/** The own legal entity whose invoices are shown; none for those of all. */
let entity = '';

const isShown = ({ biz }: Invoice): boolean => !ruOwn(entity) || TAX.RUBIZ[biz] === entity;

/** Narrows the invoices to those of one legal entity, once the holding has any. */
export const entityChoice = (): Markup | false =>
  ruOwn().length > 0 &&
  sel(
    'entity',
    [['', 'Все компании'], ...ruOwn().map(({ id, n }) => [id, n] as const)],
    entity,
    html`aria-label="Компания" data-ch="invEntity"`,
  );

A.invEntity = ({ value }: HTMLSelectElement) => {
  entity = value;
  refresh();
};

export function invoices(): Markup {
  const rows = xShown('invoice').filter(isShown);
  const counts = INV_ST.map(([id]) => {
    const count = rows.filter(({ st }) => st === id).length;
    return html`<span>${pillOf(INV_ST, id)} <b>${count}</b></span>`;
  });
  return html`<div class="stack"><div class="row" style="column-gap:16px">${counts}</div>${xView('invoice', { base: isShown })}</div>`;
}
