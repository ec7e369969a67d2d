/*
 * Replies to thanks and greetings and offers questions to go on with. A partner is greeted through
 * `toPartner`, which leaves out the holding's day and risks.
 */
import { ME } from '#data';
import { firstName, html } from '#kit';
import { inSight } from '#shell';
import { isHeard } from '../../context/sources.ts';
import type { Topic } from '../topics.ts';
import { toPartner } from './partner.ts';

export const aboutGreeting: Topic[] = [
  {
    words: 'спасибо благодар ок. понятно отлично',
    first: true,
    answer: () => ({
      html: html`<p>Пожалуйста! Если что-то ещё — спрашивайте.</p>`,
      acts: [['Что важного сегодня?', 'ask:Что важного сегодня?']],
    }),
  },
  {
    words: 'привет здравств добр hello hi.',
    first: true,
    answer() {
      // The space at the end matters, because both texts below join the greeting directly to their
      // next sentence.
      const hello = `Здравствуйте, ${firstName(ME.name)}! `;
      const partner = toPartner(hello);
      if (partner) return partner;
      // Money is offered only if finance may be heard: "сводка дня, деньги или риски" becomes
      // "сводка дня или риски" without it.
      const start = ['сводка дня', ...(isHeard('finance') ? ['деньги'] : [])].join(', ');
      return {
        html: html`<p>${hello}Я вижу ${inSight()}. С чего начнём: ${start} или риски?</p>`,
        acts: [
          ['Сводка дня', 'ask:Что важного сегодня?'],
          ['Риски недели', 'ask:Какие риски на этой неделе?'],
        ],
      };
    },
  },
];
