import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.agents = {
  title: 'AI-агенты',
  desc: 'Команда AI-агентов с включением и аварийной остановкой.',
  hints: ['Вкл. и выкл. агентов', 'Аварийная остановка'],
  mod: 'ai',
  render: () => html`${mNav('AI-агенты')}`,
};
