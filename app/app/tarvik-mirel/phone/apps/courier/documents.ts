import { CASHOPS, type CashOrder, ME } from '#data';
import { A, fmtD, html, inFull, menuHTML, openPop } from '#kit';
import '#modules/portal/documents.ts';
import { saveOrder } from '#record-types/accounting/cash-order.ts';
import { courierOf } from '#record-types/delivery/courier-day.ts';

/** The papers between the company and whoever carries its money and goods. */
const PAPERS = ['Трудовой договор', 'Договор о материальной ответственности'];

/** The cash orders with which the user has handed money in. */
function ownOrders(): CashOrder[] {
  const courier = courierOf(ME);
  return CASHOPS.filter(({ cour, st }) => courier && cour === courier.id && st === 'done');
}

A.crDocs = (button) => {
  const papers = PAPERS.map((t) => ({ label: t, icon: 'file', a: 'ptlDl', data: { t } }));
  const orders = ownOrders().map(({ id, date, sum }) => ({
    label: `Приходный ордер ${id}`,
    sub: `${fmtD(date, { rel: true })}, ${inFull(sum)}`,
    icon: 'coins',
    a: 'crDoc',
    data: { id },
  }));
  openPop(button, menuHTML([{ head: html`<b>Документы</b>` }, ...papers, ...orders]));
};

A.crDoc = ({ dataset: { id } }) => {
  const order = ownOrders().find((one) => one.id === id);
  if (order) saveOrder(order);
};
