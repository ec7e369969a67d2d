/*
 * Registers the warehouse module with the shell: head, badge and five tabs, whose bodies are
 * imported dynamically from the neighbouring files. The warehouse chosen in the head is kept in
 * S.wh, shared state that the tabs read as well. Small actions at the end pass on to the record
 * forms and to an order's page.
 */
import { isLow, WH } from '#data';
import { A, btn, html, late, pageHead, S, sel } from '#kit';
import { can, createButton, xForm, xOpen, xRows } from '#records';
import { mod, refresh } from '#shell';
import './moved-tabs.ts';

const { erpCellsHTML } = late(() => import('./cells/cells.ts'));
const { inventory } = late(() => import('./inventory.ts'));
const { orders } = late(() => import('./orders.ts'));
const { production } = late(() => import('./production.ts'));
// Nothing is taken from this import; the file is loaded for what it sets up itself.
late(() => import('./stock-take.ts'));
const { erpTasksHTML } = late(() => import('./tasks/tasks.ts'));

mod({
  id: 'erp',
  name: 'ERP и склад',
  icon: 'package',
  perm: 'ERP',
  catalog: ['Склад, закупки и логистика', 'Остатки, задания на ТСД, адресное хранение, заказы и производство'],
  source: 'ERP и склад',
  kw: 'склад остатки заказы закупки поставщики логистика производство задания сборка приёмка ячейки адресное хранение тсд волна',
  // Counts low items over all the rows, whatever warehouse is chosen, while lowStock on the
  // inventory tab also filters by warehouse.
  badge: () => xRows('sku').filter(isLow).length,
  head: () =>
    pageHead(
      'ERP и склад',
      'Остатки, заказы со всех каналов, закупки и доставка. Данные синхронизируются с 1С, Wildberries и Ozon',
      html`
        ${sel('wh', [['all', 'Все склады'], ...WH.map((wh) => [wh, `Склад ${wh}`] as const)], S.wh, html`aria-label="Склад" data-ch="whSel"`)}
        ${can('invent', 'create') && btn('Инвентаризация', { icon: 'scan', a: 'stockTake' })}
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

// Called by the select in the head, which names it in data-ch. The choice has to be stored before
// refresh, since the redraw reads S.wh.
A.whSel = ({ value }: HTMLSelectElement) => {
  S.wh = value;
  refresh();
};
A.newPO = () => xForm('po');
A.openOrder = ({ dataset: { id } }) => xOpen('order', id);
