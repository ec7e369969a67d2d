import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.hr = {
  title: 'Персонал',
  desc: 'Сотрудники и заявки на отпуск с согласованием.',
  hints: ['Поиск', 'Заявки на отпуск'],
  mod: 'hr',
  render: () => html`${mNav('Персонал')}`,
};
