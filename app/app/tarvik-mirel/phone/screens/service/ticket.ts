import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.ticket = {
  title: 'Обращение',
  desc: 'Переписка с клиентом. Кнопка Mirel предлагает готовый ответ.',
  hints: ['Ответ от Mirel', 'Отправка'],
  render: () => html`${mNav('Обращение')}`,
};
