import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.projects = {
  title: 'Проекты',
  desc: 'Все проекты с прогрессом и рисками.',
  hints: ['Прогресс', 'Статус'],
  mod: 'projects',
  render: () => html`${mNav('Проекты')}`,
};
