/*
 * Keeps a chat between a courier and the dispatcher and plays both of its sides: a tapped quick
 * reply is stored at once, and a ready answer follows about a second later. The lines lie in one
 * demo value by the courier's id, each entry stamped with its day. Both sides are written through
 * `say`, which stores the line and then redraws the phone.
 */
import { dispatcher, ME, type Person } from '#data';
import { A, chip, conversation, firstName, html, isoDay, message, S, today0, untilNextUser } from '#kit';
import { demoValue } from '#records';
import { aMe } from '../../shell/apps.ts';
import { mNav } from '../../shell/parts.ts';
import { mRender } from '../../shell/render.ts';
import { MS } from '../../shell/screens.ts';
import { myDv } from './own.ts';

type Line = readonly [from: 'dispatcher' | 'courier', text: string];

/** What couriers and the dispatcher have written to each other, by the courier's id: each day begins anew. */
const talks = demoValue<Record<string, { day: string; lines: readonly Line[] } | undefined>>('courierTalks', {});

/** How the dispatcher begins. Who brings something to an office there needs the recipient's authority. */
function greeting({ name }: Person): string {
  // The first delivery of the day whose comment has this stem, in upper or lower case, gives the
  // address for the greeting. Without one, the general sentence is used.
  const office = myDv().find(({ cmt }) => /доверенност/i.test(cmt));
  const about = office
    ? `На адрес «${office.addr}» нужна доверенность получателя, ресепшн её проверит.`
    : 'Если что-то задержит в пути, напишите мне.';
  return `${firstName(name)}, здравствуйте! ${about}`;
}

function linesOf(person: Person): readonly Line[] {
  const talk = talks.get()[person.id];
  // Until something is said today, the greeting is made anew at each call and stored nowhere. The
  // first `say` of the day writes it together with the new line, in place of an older day's talk.
  return talk?.day === isoDay(today0()) ? talk.lines : [['dispatcher', greeting(person)]];
}

function say(...line: Line): void {
  talks.set({ ...talks.get(), [ME.id]: { day: isoDay(today0()), lines: [...linesOf(ME), line] } });
  mRender();
}

const REPLIES = ['Понял, принял', 'Пробка, опоздаю на 15 минут', 'Клиент не отвечает', 'Забрал все заказы'];

function answerTo(text: string): string {
  // The tests run in this order: «Пробка, опоздаю на 15 минут» stops here, «Клиент не отвечает» at
  // the next one, and whatever matches neither gets the thanks.
  if (/опоздаю/i.test(text)) return 'Хорошо, предупрежу клиентов по маршруту.';
  if (/не отвечает/i.test(text)) return 'Звоню ему со своего номера, подождите 3 минуты.';
  return 'Отлично, спасибо!';
}

MS.c_chat = {
  title: 'Диспетчер',
  app: 'courier',
  desc: 'Чат с диспетчером: быстрые ответы и сообщения.',
  hints: ['Быстрые ответы', 'Ответ диспетчера'],
  render() {
    const lines = linesOf(aMe('courier')).map(([from, text]) =>
      message(from === 'courier' ? { me: true, text } : { who: dispatcher(), text }),
    );
    return html`${mNav(`${dispatcher()}, диспетчер`)}<div class="m-talk">${conversation('talk-dispatcher', lines)}</div>`;
  },
  foot: () => html`<div class="chips">${REPLIES.map((t) => chip(t, false, { a: 'crChatSend', t, once: 1 }))}</div>`,
};

A.crChatSend = ({ dataset: { t = '' } }) => {
  say('courier', t);
  // The answer is dropped if another screen is open by then, and the talk keeps the courier's line
  // without it.
  const answer = () => S.m.screen === 'c_chat' && say('dispatcher', answerTo(t));
  setTimeout(untilNextUser(answer), 1100);
};
