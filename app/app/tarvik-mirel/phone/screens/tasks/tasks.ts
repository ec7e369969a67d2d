import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.tasks = {
  title: 'Задачи',
  tab: 'tasks',
  desc: 'Мои задачи по всем проектам. Отмечайте выполненные, добавляйте новые через кнопку «+».',
  hints: ['Фильтр Сегодня, Неделя, Все', 'Отметка выполнения', 'Новая задача в шторке'],
  render: () => html`${mNav('Задачи')}`,
};
