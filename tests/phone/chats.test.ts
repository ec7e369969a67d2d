/*
 * Drives the messenger through the phone's own page: a test goes to a screen with mgo, presses
 * elements found by their data-a, and compares what is drawn with S and with the messages kept in
 * the chat. Every test begins as the owner on the mobile dashboard and changes role or device from
 * there. Messages that a test needs are added before their chat is opened, so that the screen is
 * drawn with them. Text typed into box() stays with its chat as a draft, which is why tests that
 * type either send it or empty the field.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { ME } from '#data';
import { $, $$, last, POP, putText, S, topModal } from '#kit';
import { addMessage, CHATS, chatById } from '#messenger/chat/chats.ts';
import { cxTotal, isMine } from '#messenger/chat/mine.ts';
import { box, openChat } from '#messenger/chat/open.ts';
import { mBack, mgo } from '#phone/shell/navigation.ts';
import { xGet, xSeen } from '#records';
import { PERSONAS } from '#roles/personas/personas.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { setDevice } from '#shell/top-bar/switches.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act } from '../record-types/by-hand.ts';

// Tests leave other roles behind them, the last one a picker, so the owner is set anew each time.
beforeEach(() => {
  start('dashboard', { device: 'mobile' });
  personaSet('owner', { silent: true });
});

/**
 * Looks inside #phone alone, so a button with the same action elsewhere on the page isn't pressed.
 * A missing element throws here, which fails the test at the press itself.
 */
const press = (selector: string) => $(`#phone ${selector}`)!.click();
const title = () => text('#phone .m-nav h1 b');

/** Everything of which chats the phone shows messages or names. */
const shown = () =>
  $$('#phone :is([data-a=cxOpen], message-scroll)').map(({ dataset }) => dataset.id!.replace(/^talk-/, ''));

// The chat is opened as the owner and the role changed while it is on screen, so that going back
// is tried with a history that belongs to somebody else.
test.each(PERSONAS.map(({ id }) => id))('a %s finds their own chats, and no way leads into those of others', (role) => {
  mgo('mc_chat', 'grp-mgmt');
  personaSet(role, { silent: true });
  mBack();
  expect(S.m.screen).not.toBe('mc_chat');
  // Has to come after the role is set: isMine gets only the chat, so its answer depends on who is
  // at work now.
  const others = CHATS.filter((chat) => !isMine(chat));
  // Besides the list, both screens of each foreign chat are asked for directly by id, as a link
  // would do. Two foreign chats would make 1 + 2 × 2 = 5 screens.
  const reached = [
    ['mc_list', ''],
    ...others.flatMap(({ id }) => [
      ['mc_chat', id],
      ['mc_info', id],
    ]),
  ].flatMap(([screen, p]) => {
    mgo(screen, p);
    // The current chat is gathered along with the drawn ones, so a chat that was taken as current
    // without being drawn is noticed too.
    return [...shown(), S.cx.cur];
  });
  expect(others.filter(({ id }) => reached.includes(id))).toEqual([]);
  mgo('mc_list');
  // One common letter finds as much as possible, so the search is tried where a foreign chat would
  // most easily turn up.
  putText($<HTMLInputElement>('#phone [data-in=cxQ]')!, 'а');
  expect(others.filter(({ id }) => shown().includes(id))).toEqual([]);
});

test.each([
  ['a text of somebody else', 'grp-mgmt', 'u13', 'Ответить, Скопировать текст, Переслать, Закрепить, Поставить задачу'],
  [
    'an own text',
    'grp-mgmt',
    'u1',
    'Ответить, Скопировать текст, Переслать, Закрепить, Поставить задачу, Изменить, Удалить',
  ],
  [
    'a foreign text',
    'ext-shenzhen',
    'sp301',
    'Ответить, Скопировать текст, Перевести, Переслать, Закрепить, Поставить задачу',
  ],
])('a press on %s offers what can be done with it', (_, id, a, offered) => {
  // The menu is opened on the message just added, by its returned id, so its author and
  // translation are those of the row.
  const { id: said } = addMessage(chatById(id)!, {
    a,
    t: 'Good morning',
    tr: id === 'ext-shenzhen' ? 'Доброе утро' : undefined,
  });
  mgo('mc_chat', id);
  press(`[data-a=cxMore][data-id="${said}"]`);
  // Joined into one string, the labels are compared in their order as well.
  expect($$('[role=menuitem]', POP!.el).map(words).join(', ')).toBe(offered);
  expect($$('[data-a=cxReact]', POP!.el)).toHaveLength(5);
});

test('whoever begins a chat sees the people first, not the keyboard', () => {
  mgo('mc_list');
  press('[data-a=cxNew]');
  // The focus is on the sheet itself; in a text field it would bring up the keyboard over the list
  // of people.
  expect(document.activeElement).toBe(topModal());
});

test('a hasty thumb votes once, and takes back one reaction alone', () => {
  const chat = chatById('grp-mgmt')!;
  // The poll begins without votes and both reactions with the user's own, so one press adds a vote
  // but removes a reaction.
  const { id } = addMessage(chat, {
    a: 'u13',
    t: '',
    att: { kind: 'poll', q: 'Едем?', o: [['Да', []]] },
    react: { heart: [ME.id], eye: [ME.id] },
  });
  mgo('mc_chat', chat.id);
  // The clicks carry detail 1 and 2, as a browser counts a double click. The element is looked up
  // again for the second one, since the first may have drawn the message anew.
  const tapTwice = (selector: string) => {
    for (const detail of [1, 2])
      $(`#phone .msg[data-id="${id}"] ${selector}`)!.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
  };
  tapTwice('[data-a=cxVote]');
  tapTwice('[data-a=cxReact]');
  const { att, react } = last(chat.msgs)!;
  // Had the second click counted, the vote would be gone again and the heart back. The eye shows
  // that only the pressed reaction changed.
  expect(att).toMatchObject({ o: [['Да', [ME.id]]] });
  expect([react?.heart, react?.eye]).toEqual([[], [ME.id]]);
});

test('the way to somebody opens the chat with them, with the beginning of what is to be said', () => {
  act('employee', xGet('employee', 'u2')!, 'Написать');
  expect([S.m.screen, title()]).toEqual(['mc_chat', 'Марина Горлицкая']);
  act('supplier', xGet('supplier', 'sp301')!, 'Написать');
  expect(title()).toBe('Shenzhen Vorael');
  // The second chat was opened from the first, and the way back goes through it.
  mBack();
  expect(title()).toBe('Марина Горлицкая');
  personaSet('client', { silent: true });
  const order = xSeen('b2b', 'B2B-2043')!;
  act('b2b', order, 'Написать менеджеру');
  expect([title(), box()?.value, document.activeElement]).toEqual(['Tarvik Group', `По заказу ${order.id}: `, box()]);
  putText(box()!, '');
});

test('what was sent in a chat leads to its message, and the way back to the list of it', () => {
  mgo('mc_info', 'grp-mgmt');
  // The id is taken from the list as drawn, so the test doesn't depend on which message comes
  // first there.
  const { id } = $('#chatFiles [data-a=cxJump]')!.dataset;
  press(`#chatFiles [data-id="${id}"]`);
  expect([S.m.screen, (document.activeElement as HTMLElement).dataset.id]).toEqual(['mc_chat', id]);
  mBack();
  expect([S.m.screen, S.m.p]).toEqual(['mc_info', 'grp-mgmt']);
});

test('a reply is told to who is elsewhere, and leads to its chat, where it then is read', async () => {
  // Only setTimeout is faked: the reply comes without four seconds of waiting, while the clock
  // stays real.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  openChat(chatById('dm-cfo')!);
  putText(box()!, 'Когда будет отчёт?');
  press('[data-a=cxSend]');
  mgo('tasks');
  // Counted after leaving the chat and before the reply, so the difference is that one message:
  // unread + 1, and unread again once its chat is open.
  const unread = cxTotal();
  await vi.advanceTimersByTimeAsync(4000);
  vi.useRealTimers();
  expect(cxTotal()).toBe(unread + 1);
  const told = $$('.toast').find((toast) => words(toast).startsWith('Марина Горлицкая:'))!;
  $('button', told)!.click();
  expect([S.m.screen, title(), cxTotal()]).toEqual(['mc_chat', 'Марина Горлицкая', unread]);
});

test('what is begun at the desk is finished on the phone, and is sent once', () => {
  const chat = chatById('dm-cfo')!;
  setDevice('desktop');
  openChat(chat);
  putText(box()!, 'Подпишу');
  setDevice('mobile');
  openChat(chat);
  expect(box()?.value).toBe('Подпишу');
  press('[data-a=cxSend]');
  // An empty field after sending, here and at the desk below, means the draft is gone for both
  // devices and can't be sent a second time.
  expect([last(chat.msgs)?.t, box()?.value]).toEqual(['Подпишу', '']);
  setDevice('desktop');
  expect(box()?.value).toBe('');
  setDevice('mobile');
});

test('the card of a paper is opened by who may see that', () => {
  const chat = chatById('grp-wh')!;
  addMessage(chat, { a: 'u20', t: '', att: { kind: 'doc', t: 'invoice', id: 'СЧ-2026-0912' } });
  // Goes to the chat anew at each call, so the card is drawn for the role of that moment.
  const opens = () => {
    mgo('mc_chat', chat.id);
    return !!$('#phone .doc [data-a=cxOpenDoc][data-t=invoice]');
  };
  expect(opens()).toBe(true);
  personaSet('picker', { silent: true });
  expect([ME.id, opens()]).toEqual(['u30', false]);
});
