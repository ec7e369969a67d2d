import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.bots = {
  title: 'Боты',
  desc: 'Торговые боты с результатом, просадкой и стоп-краном.',
  hints: ['Вкл. и выкл. ботов', 'Стоп-кран'],
  mod: 'trading',
  render: () => html`${mNav('Боты')}`,
};
