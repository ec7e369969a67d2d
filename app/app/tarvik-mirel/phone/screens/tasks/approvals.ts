import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.approvals = {
  title: 'Согласования',
  desc: 'Платежи, бюджеты и найм на согласование. Решение в один тап, карточка уезжает.',
  hints: ['Согласовать', 'Отклонить с причиной', 'Документы'],
  render: () => html`${mNav('Согласования')}`,
};
