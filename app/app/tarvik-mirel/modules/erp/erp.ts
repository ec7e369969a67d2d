import { isLow, WH } from '#data';
import { A, btn, counter, html, note, pageHead, S, sel } from '#kit';
import { can, createButton, xForm, xOpen, xRows, xView } from '#records';
import { mod, refresh } from '#shell';
import { inventory } from './inventory.ts';
import { logistics } from './logistics.ts';
import { orders } from './orders.ts';
import { production } from './production.ts';
import './stock-take.ts';

mod({
  id: 'erp',
  name: 'ERP и склад',
  icon: 'package',
  kw: 'склад остатки заказы закупки поставщики логистика производство',
  badge: () => counter(xRows('sku').filter(isLow).length),
  head: () =>
    pageHead(
      'ERP и склад',
      'Остатки, заказы со всех каналов, закупки и доставка. Данные синхронизируются с 1С, Wildberries и Ozon',
      html`
        ${sel('wh', [['all', 'Все склады'], ...WH.map((wh) => [wh, `Склад ${wh}`] as const)], S.wh, html`aria-label="Склад" data-ch="whSel"`)}
        ${can('sku', 'edit') && btn('Инвентаризация', { icon: 'scan', a: 'stockTake' })}
        ${createButton('po', 'Заказ поставщику', { cls: 'pri' })}`,
    ),
  tabs: [
    ['inventory', 'Склад', inventory],
    ['orders', 'Заказы', orders],
    [
      'purchase',
      'Закупки',
      () => html`
        ${xView('po')}
        ${note('bot', html`<b>Агент закупок</b> следит за остатками и сам готовит черновики заказов. Заказы дороже 5 млн ₽ требуют вашего согласования.`)}`,
    ],
    ['production', 'Производство', production],
    ['suppliers', 'Поставщики', () => xView('supplier', { mode: 'cards' })],
    ['logistics', 'Логистика', logistics],
  ],
});

A.whSel = ({ value }: HTMLSelectElement) => {
  S.wh = value;
  refresh();
};
A.newPO = () => xForm('po');
A.openOrder = ({ dataset: { id } }) => xOpen('order', id);
