/*
 * Registers the procurement module with the shell: a badge, a head with two buttons for new
 * records, and five tabs. Four of the tabs rest on the general record views of xView. The overview
 * has code of its own, which is imported late and passed through forViewers with the record type
 * prq. The tab for orders adds a note below its view.
 */
import { html, inStatus, late, note, pageHead } from '#kit';
import { createButton, forViewers, xRows, xView } from '#records';
import { mod } from '#shell';

const { overview } = late(() => import('./overview.ts'));

/**
 * Built once, when the module loads, since the text depends on no record.
 */
const AGENT = html`<b>Агент закупок</b> следит за остатками и сам готовит черновики заказов. Заказы дороже 5 млн ₽ требуют согласования. Когда заказ в пути, склад получает задание на приёмку.`;

mod({
  id: 'procurement',
  name: 'Закупки',
  icon: 'cart',
  perm: 'Закупки',
  catalog: ['Склад, закупки и логистика', 'Заявки, тендеры с автоматическим сравнением, заказы поставщикам'],
  source: 'ERP и склад',
  kw: 'закупки заявки тендеры поставщики заказы поставщикам договоры поставки',
  help: 'Путь закупки: заявка подразделения → согласование → тендер с автоматическим сравнением предложений → заказ поставщику → приёмка на складе → документы в бухгалтерию.',
  // A function and not a number, so that each call counts the requests that are new at that
  // moment.
  badge: () => inStatus(xRows('prq'), 'new'),
  head: () =>
    pageHead(
      'Закупки',
      'От заявки подразделения до приёмки на складе: тендеры, сравнение предложений и заказы поставщикам',
      html`${createButton('prq', 'Заявка на закупку')}${createButton('po', 'Заказ поставщику', { icon: 'truck', cls: 'pri' })}`,
    ),
  tabs: [
    ['overview', 'Обзор', forViewers('prq', overview)],
    ['requests', 'Заявки на закупку', () => xView('prq')],
    ['rfq', 'Тендеры', () => xView('rfq')],
    ['po', 'Заказы поставщикам', () => html`${xView('po')}${note('bot', AGENT)}`],
    ['suppliers', 'Поставщики', () => xView('supplier', { mode: 'cards' })],
  ],
});
