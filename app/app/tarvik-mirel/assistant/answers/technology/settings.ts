/*
 * Supplies three short topics on settings: password and two-factor protection, the plan, and the
 * look of the screen. The first and last give fixed texts that point to a page, while the plan's
 * text is filled from `PLAN` and the current number of users.
 */
import { PLAN, userCount } from '#data';
import { fmx, html, money } from '#kit';
import { PER } from '#records';
import type { Topic } from '../topics.ts';

/**
 * The security topic also lists `двухфактор` and `2fa` but stands later in the general order, so
 * the password topic gets the first chance at such questions.
 */
export const aboutSettings: Topic[] = [
  {
    words: 'парол двухфактор 2fa',
    also: 'как. где. куда. можно',
    unless: 'кого кто баз',
    module: 'settings',
    answer: () => ({
      html: html`<p>Свой пароль и двухфакторную защиту меняют в профиле, в блоке «Вход и защита».</p>`,
      acts: [['Открыть профиль', 'go:settings.profile']],
    }),
  },
  {
    words: 'тариф лицензи',
    // What the holding pays is no partner's business.
    when: () => !PER()?.ext,
    module: 'settings',
    // Calculated inside the function so that the number of users is the one at the time of the
    // question.
    answer: () => ({
      html: html`<p>Тариф «${PLAN.n}» стоит <b>${money(PLAN.fee, { full: true })}</b> в месяц. В системе работают ${fmx(userCount())} из ${fmx(PLAN.users)} пользователей.</p>`,
      acts: [['Открыть тариф', 'go:settings.plan']],
    }),
  },
  {
    words: 'настройк тема. тему темы темн светл шрифт',
    // Unlike the two topics above, this one names no module.
    answer: () => ({
      html: html`<p>Тема, цвет и плотность экрана меняются в настройках.</p>`,
      acts: [['Внешний вид', 'go:settings.look']],
    }),
  },
];
