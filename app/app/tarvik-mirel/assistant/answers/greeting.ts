/*
 * Registers two small-talk topics, thanks and greetings, through addTopics as soon as the module
 * is loaded, so it has to be imported for that effect alone. Nothing is exported.
 */
import { bizN, INTEG, ME, SERVERS } from '#data';
import { firstName, html, plural } from '#kit';
import { addTopics } from './topics.ts';

addTopics(
  {
    words: 'спасибо благодар ок. понятно отлично',
    first: true,
    answer: () => ({
      html: html`<p>Пожалуйста! Если что-то ещё — спрашивайте.</p>`,
      acts: [['Что важного сегодня?', 'ask:Что важного сегодня?']],
    }),
  },
  {
    words: 'привет здравств добр',
    first: true,
    answer() {
      // Counted anew for each greeting, so an integration switched on since the last one is
      // included. The same number also picks the Russian plural form.
      const connected = INTEG.filter(({ on }) => on).length;
      return {
        html: html`<p>Здравствуйте, ${firstName(ME.name)}! Подключены ${bizN()}, ${connected} ${plural(connected, 'интеграция', 'интеграции', 'интеграций')} и ${SERVERS.length} ${plural(SERVERS.length, 'сервер', 'сервера', 'серверов')}. С чего начнём: сводка дня, деньги или риски?</p>`,
        acts: [
          ['Сводка дня', 'ask:Что важного сегодня?'],
          ['Риски недели', 'ask:Какие риски на этой неделе?'],
        ],
      };
    },
  },
);
