import { ME } from '#data';
import { A, sameItems } from '#kit';
import { guardChange, xAsk } from '#records';
import { changeMessage } from '../chats.ts';
import { onMessage } from './on-message.ts';
import { attach } from './push.ts';

/** The answers to choose from, each once. */
const answersIn = (text: string): string[] => [...new Set(text.split(',').map((one) => one.trim()))].filter(Boolean);

function wrongAnswers(text: string): string | undefined {
  const { length } = answersIn(text);
  return length < 2 ? 'Нужно хотя бы два варианта' : length > 6 ? 'Не больше шести вариантов' : undefined;
}

/** Asks for a question to the others in the open chat, and for the answers to it. */
export function newPoll(question = ''): void {
  xAsk({
    title: 'Новый опрос',
    ok: 'Отправить',
    fields: [
      { k: 'q', l: 'Вопрос', req: true, max: 120, def: question.slice(0, 120) },
      { k: 'o', l: 'Варианты через запятую', req: true, def: 'Да, Нет', check: wrongAnswers },
    ],
    onOk: ({ q, o }) => attach({ kind: 'poll', q, o: answersIn(o).map((answer) => [answer, []]) }),
  });
}

A.cxPollNew = () => newPoll();

/** Everybody has one vote: another answer moves it, the same one takes it back. */
onMessage('cxVote', (message, _, { dataset }) => {
  const { att } = message;
  if (att?.kind !== 'poll' || !guardChange('chat')) return;
  const o = att.o.map(([answer, who], i) => {
    const others = who.filter((id) => id !== ME.id);
    return [answer, i === Number(dataset.v) && sameItems(others, who) ? [...others, ME.id] : others] as const;
  });
  changeMessage(message, { att: { ...att, o } });
});
