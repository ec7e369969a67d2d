import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.deal = {
  title: 'Сделка',
  desc: 'Карточка сделки: этап, связь с клиентом в один тап, следующий шаг от Mirel и история.',
  hints: ['Смена этапа', 'Звонок и WhatsApp', 'Совет Mirel'],
  render: () => html`${mNav('Сделка')}`,
};
