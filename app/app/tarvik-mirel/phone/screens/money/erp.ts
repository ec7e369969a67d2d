import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.erp = {
  title: 'Склад',
  desc: 'Остатки ниже минимума с заказом в один тап и статусы заказов.',
  hints: ['Остатки и заказы', 'Заказ поставщику'],
  mod: 'erp',
  render: () => html`${mNav('Склад')}`,
};
