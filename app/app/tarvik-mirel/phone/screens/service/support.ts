import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.support = {
  title: 'Поддержка',
  desc: 'Обращения клиентов со сроками SLA, переписка и ответы от Mirel.',
  hints: ['Обращения по SLA', 'Чат с клиентом'],
  mod: 'support',
  render: () => html`${mNav('Поддержка')}`,
};
