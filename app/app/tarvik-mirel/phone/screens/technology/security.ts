/*
 * Registers the security screen: a card with the protection score above the list of sessions. The
 * score is written both in the ring and in its label, so the two have to change together.
 */
import { html, named, ring } from '#kit';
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
      named(
        ring(86, 56, 6, 'var(--accent)'),
        'Оценка защиты 86',
        isSuspicious() ? '1 подозрительный вход' : 'Подозрительных входов нет',
      ),
    )}
    ${sessions()}`,
};
