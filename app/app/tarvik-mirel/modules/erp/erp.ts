import { isLow, WH } from '#data';
import { A, btn, html, pageHead, S, sel } from '#kit';
import { can, createButton, xForm, xOpen, xRows } from '#records';
import { mod, refresh } from '#shell';
import { erpCellsHTML } from './cells/cells.ts';
import { inventory } from './inventory.ts';
import './moved-tabs.ts';
import { orders } from './orders.ts';
import { production } from './production.ts';
import './stock-take.ts';
import { erpTasksHTML } from './tasks/tasks.ts';

mod({
  id: 'erp',
  name: 'ERP и склад',
  icon: 'package',
  kw: 'склад остатки заказы закупки поставщики логистика производство задания сборка приёмка ячейки адресное хранение тсд волна',
  badge: () => xRows('sku').filter(isLow).length,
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
    ['inventory', 'Остатки', inventory],
    ['wtasks', 'Задания склада', erpTasksHTML],
    ['cells', 'Ячейки', erpCellsHTML],
    ['orders', 'Заказы', orders],
    ['production', 'Производство', production],
  ],
});

A.whSel = ({ value }: HTMLSelectElement) => {
  S.wh = value;
  refresh();
};
A.newPO = () => xForm('po');
A.openOrder = ({ dataset: { id } }) => xOpen('order', id);
