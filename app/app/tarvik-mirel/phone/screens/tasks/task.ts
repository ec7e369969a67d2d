import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.task = {
  title: 'Задача',
  desc: 'Карточка задачи с чек-листом, исполнителем и комментариями.',
  hints: ['Чек-лист', 'Смена статуса', 'Комментарий'],
  render: () => html`${mNav('Задача')}`,
};
