import { type Attached, type ChatMessage, ME } from '#data';
import { A, count, html, ic, type Markup, percentOf, sameItems, sum } from '#kit';
import { guardChange, xAsk } from '#records';
import { changeMessage } from '../chats.ts';
import { onMessage } from '../writing/on-message.ts';
import { attach } from '../writing/push.ts';

/** A question with its answers, of which the user can choose one. */
export function poll({ id }: ChatMessage, { q, o }: Attached<'poll'>): Markup {
  const votes = sum(o.map(([, who]) => who.length));
  return html`<div class="poll" role="group" aria-label="${q}"><b>${q}</b>
    ${o.map(([answer, who], i) => {
      const share = Math.round(percentOf(who.length, votes));
      const isMine = who.includes(ME.id);
      return html`<button type="button" style="--share:${share}%" aria-pressed="${String(isMine)}" data-once data-a="cxVote" data-id="${id}" data-v="${i}"><span class="grow">${answer}</span>${isMine && ic('check', 14)}<span class="num">${share}%</span></button>`;
    })}
    <small>${count(votes, 'голос', 'голоса', 'голосов')}</small></div>`;
}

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
