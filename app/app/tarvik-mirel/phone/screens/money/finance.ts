import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.finance = {
  title: 'Финансы',
  desc: 'Деньги на всех счетах, движение денег и ближайшие платежи.',
  hints: ['Остатки по банкам', 'Платёж в шторке', 'Согласования'],
  mod: 'finance',
  render: () => html`${mNav('Финансы')}`,
};
