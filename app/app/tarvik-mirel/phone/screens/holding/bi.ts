import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.bi = {
  title: 'Аналитика',
  desc: 'Ключевые показатели и графики холдинга в карманном формате.',
  hints: ['Показатели', 'Графики с подсказками'],
  mod: 'bi',
  render: () => html`${mNav('Аналитика')}`,
};
