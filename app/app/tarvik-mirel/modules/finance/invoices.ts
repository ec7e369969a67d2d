import { INV_ST, type Invoice, isOverdue, RUL, ruOrgOpts, sellerOf } from '#data';
import { A, eachUser, html, type Markup, sel, tally } from '#kit';
import { xShown, xView } from '#records';
import { refresh } from '#shell';

/** The own legal entity whose invoices are shown; none for those of all. */
let entity: string;
eachUser(() => {
  entity = '';
});

/** One that was deleted meanwhile narrows nothing any more. */
const isShown = ({ biz }: Invoice): boolean => !RUL.some(({ id }) => id === entity) || sellerOf(biz).id === entity;

/** Narrows the invoices to those of one legal entity. */
export const entityChoice = (): Markup =>
  sel('entity', [['', 'Все компании'], ...ruOrgOpts()], entity, html`aria-label="Компания" data-ch="invEntity"`);

A.invEntity = ({ value }: HTMLSelectElement) => {
  entity = value;
  refresh();
};

/** How many invoices there are of each status. Those that are paid in part may be overdue, too. */
function statuses(): Markup {
  const all = xShown('invoice').filter(isShown);
  const late = all.filter((r) => r.st === 'part' && isOverdue(r)).map(() => ({ st: 'overdue' as const }));
  return tally(INV_ST, [...all, ...late]);
}

export const invoices = (): Markup => html`
  ${statuses()}
  ${xView('invoice', { base: isShown })}`;
