import { poVat, VD } from '#data';
import { A, fmtD } from '#kit';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { saveFile } from '#records';
import { vdOrders, vdPays } from './dealings.ts';

/** The order as the supplier files it. */
A.vdPoDl = ({ dataset }) => {
  const order = vdOrders().find(({ id }) => id === dataset.id);
  if (!order) return;
  const facts = [
    ['Покупатель', VD.org],
    ['Поставщик', VD.legal],
    ['Склад', order.wh],
    ['Поставка до', fmtD(order.eta)],
  ] as const;
  return saveFile(`Заказ_${order.id}.html`, xDocHTML(`Заказ поставщику ${order.id}`, facts, order.lines, poVat(order)));
};

/** What was paid and is to be paid, for both sides to compare. */
A.vdRecon = () => {
  const lines = vdPays().map(({ po, st, date, sum }) => ({
    n: `Заказ ${po}, ${st === 'paid' ? 'оплачено' : 'оплата'} ${fmtD(date)}`,
    q: 1,
    p: sum,
  }));
  const facts = [['Стороны', `${VD.legal} и ${VD.org}`]] as const;
  return saveFile(`Акт_сверки_${VD.co.replaceAll(' ', '_')}.html`, xDocHTML('Акт сверки взаиморасчётов', facts, lines));
};
