import { html, nameHTML, ring } from '#kit';
import { isSuspicious, sessions } from '#modules/security/sessions.ts';
import { mCard, mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.security = {
  title: 'Безопасность',
  desc: 'Активные сеансы и подозрительные входы.',
  hints: ['Завершение сеанса', 'Оценка защиты'],
  mod: 'security',
  render: () => html`
    ${mNav('Безопасность')}
    ${mCard(
      null,
      html`<div class="named">${ring(86, 56, 6, 'var(--accent)')}${nameHTML('Оценка защиты 86', isSuspicious() ? '1 подозрительный вход' : 'Подозрительных входов нет')}</div>`,
    )}
    ${sessions()}`,
};
