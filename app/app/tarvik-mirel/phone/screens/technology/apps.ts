import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.apps = {
  title: 'Приложения',
  desc: 'Версии приложений и поэтапный выпуск с телефона.',
  hints: ['Доля выпуска', 'Статус в сторах'],
  mod: 'apps',
  render: () => html`${mNav('Приложения')}`,
};
