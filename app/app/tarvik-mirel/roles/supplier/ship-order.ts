/*
 * Registers the action by which the supplier ships an order: a dialog asks for the transport and
 * the document, then the order's status changes, and the log and the buyer's side are told.
 */
import { VD } from '#data';
import { A, hashStr } from '#kit';
import { xAsk, xLog, xNotify, xSetStatus } from '#records';
import { orderFor, wantsShipping } from './dealings.ts';

A.vdShip = ({ dataset }) => {
  // Only the id is kept while the dialog is open, since the order itself is looked up again on
  // confirming.
  const id = orderFor(wantsShipping, dataset.id)?.id;
  if (!id) return;
  xAsk({
    title: `Отгрузка по заказу ${id}`,
    sub: 'Склад Tarvik Group получит задание на приёмку',
    ok: 'Отгрузить',
    fields: [
      { k: 'drv', l: 'Водитель', req: true, def: 'Олег Прудников' },
      { k: 'car', l: 'Машина и номер', req: true, def: 'ГАЗель Next, Е482МН 797' },
      { k: 'doc', l: 'Номер УПД или накладной', req: true, def: `УПД-${1400 + (hashStr(id) % 400)}` },
      { k: 'esf', l: 'УПД отправлен по ЭДО', t: 'bool', on: 'Да, через Контур.Диадок', off: 'Нет', def: true },
    ],
    onOk({ drv, car, doc, esf }) {
      // The order may have changed meanwhile; if it no longer wants shipping, nothing is done.
      const order = orderFor(wantsShipping, id);
      if (!order) return;
      xSetStatus('po', id, 'transit', {
        byHand: true,
        may: true,
        said: ['Отгрузка оформлена. Склад Tarvik Group ждёт машину'],
      });
      // Reads the same order object after the change. Unless the status has really become transit,
      // no shipment is logged or announced.
      if (order.st !== 'transit') return;
      xLog('po', id, `Отгружено: ${drv}, ${car}, документ ${doc}${esf ? ', УПД отправлен по ЭДО' : ''}`);
      xNotify({
        ic: 'truck',
        kind: 'imp',
        t: `${VD.co} отгрузил ${id}`,
        d: `${car}, документ ${doc}`,
        route: 'erp',
        tab: 'wtasks',
        rec: ['po', id],
      });
    },
  });
};
