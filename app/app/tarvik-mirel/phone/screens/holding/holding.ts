import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.holding = {
  title: 'Холдинг',
  desc: 'Бизнесы холдинга с индексом здоровья и рисками.',
  hints: ['Индекс здоровья', 'Риски'],
  mod: 'holding',
  render: () => html`${mNav('Холдинг')}`,
};
