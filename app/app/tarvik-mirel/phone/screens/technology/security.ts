import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.security = {
  title: 'Безопасность',
  desc: 'Активные сеансы и подозрительные входы.',
  hints: ['Завершение сеанса', 'Оценка защиты'],
  mod: 'security',
  render: () => html`${mNav('Безопасность')}`,
};
