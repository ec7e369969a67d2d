import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.automation = {
  title: 'Сценарии',
  desc: 'Автоматизации с включением и статистикой запусков.',
  hints: ['Вкл. и выкл.'],
  mod: 'automation',
  render: () => html`${mNav('Сценарии')}`,
};
