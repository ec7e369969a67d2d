import { isClosed } from '#assistant/answers/topics.ts';
import { ME } from '#data';
import { A, composer, conversation, firstName, html, ibtn, keepUse, type Markup, S, takeMessage, toast } from '#kit';
import { PER, XS } from '#records';
import { answerMode, askMirel, chatSend, clearChat, copWelcome, mayAsk, msgHTML } from '#shell';
import { mgo } from '../shell/navigation.ts';
import { onPhone } from '../shell/on-phone.ts';
import { mNav } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';

const MONEY = 'Сколько денег на счетах?';
const QUESTIONS = ['Что важного сегодня?', MONEY, 'Состояние серверов', 'Как дела у портфеля?'];

/** Says what it can see: all, or what the user's role does. */
function welcome(): Markup {
  if (XS.asRole !== null) return copWelcome();
  const active = PER();
  const about = active
    ? `Я вижу ${active.sees}. Спросите или поручите задачу.`
    : 'Могу ответить по любым данным холдинга или выполнить действие.';
  return msgHTML({ html: html`<p>Привет, ${firstName(ME.name)}! Что сделать? ${about}</p>` });
}

/** What the user is likely to ask. */
function questions(): readonly string[] {
  const own = PER()?.sugg ?? [];
  return own.length ? own : QUESTIONS.filter((question) => !isClosed(question));
}

const question = (q: string): Markup =>
  html`<button type="button" class="chip" data-a="mAsk" data-q="${q}">${q}</button>`;

MS.ai = {
  title: 'Mirel',
  tab: 'ai',
  desc: 'Чат с Mirel: голосом или текстом. Отвечает по данным всех систем и выполняет действия по кнопкам.',
  hints: ['Подсказки-запросы', 'Голосовой ввод', 'Кнопки действий в ответах'],
  less: {
    desc: 'Чат с Mirel: голосом или текстом. Отвечает по данным, которые вам открыты, и выполняет действия по кнопкам.',
  },
  // Messages come to the conversation by themselves. In another role, it begins with another greeting.
  render: () => html`${mNav('Mirel', ibtn('plus', 'mAiClear', 'Новый диалог'))}
    <div class="m-mode">${answerMode.now?.()}</div>
    <div class="m-talk" data-own="${XS.asRole ?? 'all'}">${conversation('mchat', [welcome(), S.mMsgs.map(msgHTML)])}</div>
    <div class="questions strip">${questions().map(question)}</div>`,
  foot: () =>
    composer('mQuestion', 'mirel', {
      send: 'mSend',
      placeholder: 'Спросите Mirel',
      tools: ibtn('mic', 'mMic', 'Голосовой ввод'),
    }),
};

const ask = (question = ''): void => chatSend.now?.('mchat', question);

A.mSend = (button) => {
  if (mayAsk()) ask(takeMessage(button).text);
};

A.mAsk = ({ dataset }) => ask(dataset.q);
A.mAiClear = () => clearChat('mchat');

/** Nothing is recorded: after a moment, it has heard the same question each time, which the user may ask. */
A.mMic = (button) => {
  keepUse(button);
  button.classList.replace('ghost', 'dangerfill');
  toast('Слушаю…', 'info');
  setTimeout(() => {
    button.classList.replace('dangerfill', 'ghost');
    // Who has left the conversation no longer talks to it.
    if (button.isConnected) ask(isClosed(MONEY) ? questions()[0] : MONEY);
  }, 1600);
};

onPhone(askMirel, (_, question) => {
  if (S.m.screen !== 'ai') mgo('ai');
  ask(question);
});
