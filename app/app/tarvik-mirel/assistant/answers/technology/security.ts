/*
 * Answers questions about security from two independent checks: a suspicious session and the users
 * without two-factor protection. Each check has a sentence for the case that it finds nothing, so
 * the answer covers both every time.
 */
import { SESSIONS } from '#data';
import { html } from '#kit';
import { withoutTfa } from '#modules/security/overview.ts';
import { isSuspicious } from '#modules/security/sessions.ts';
import type { Topic } from '../topics.ts';

export const aboutSecurity: Topic = {
  words: 'безопасн подозрит вход. входы входил двухфактор 2fa',
  module: 'security',
  answer() {
    // The sessions are searched only if `isSuspicious` agrees; otherwise `session` is falsy even
    // when an entry carries `warn`. That one value decides the sentence and whether the first
    // entry of `acts` is a button.
    const session = isSuspicious() && SESSIONS.find(({ warn }) => warn);
    const open = withoutTfa().map(({ name }) => name);
    return {
      html: html`<p>${
        session
          ? html`Подозрительный вход: <b>${session.dev}, ${session.city}</b>, ${session.t}.`
          : 'Подозрительных входов нет.'
      }</p>
        <p>${open.length ? `Без двухфакторной защиты: ${open.join(', ')}.` : 'Двухфакторная защита включена у всех.'}</p>`,
      acts: [session && ['Проверить сеансы', 'go:security.sessions'], ['Открыть безопасность', 'go:security']],
    };
  },
};
