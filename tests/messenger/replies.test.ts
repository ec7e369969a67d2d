/*
 * Plays both sides of a conversation: what a user sends, the automatic answer that follows, and
 * the drafts and summaries by the assistant. Where timing matters, stop replaces the clock before
 * anything is sent and pass moves it on; where the language model matters, slowModel holds its
 * answer back until the test releases it. Both exist to let something happen in between, such as a
 * change of chat or user. Every test begins on the dashboard, so no chat is on the screen until
 * one is opened.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { LM } from '#assistant/model/lm.ts';
import type { SampleResult } from '#assistant/model/sample.ts';
import { $, $$, S } from '#kit';
import { deleteMessage } from '#messenger/chat/chats.ts';
import { changeMarks, readUntil } from '#messenger/chat/marks.ts';
import { cxUnread } from '#messenger/chat/mine.ts';
import { openChat } from '#messenger/chat/open.ts';
import { typingIn } from '#messenger/chat/replies/auto.ts';
import { cxPush } from '#messenger/chat/writing/push.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import '../records/anew.ts';
import { chat, lastIn } from './chat.ts';

const toasts = () => $$('.toast').map((el) => el.textContent.trim());
const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();

/** From now on time passes only by `pass`. */
const stop = () => vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
/**
 * The async form also lets promises go on between the timers, which a reply made of several
 * awaited steps needs.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  S.logged = true;
  personaSet(null, { silent: true });
  go('dashboard');
});
afterEach(() => {
  vi.useRealTimers();
});

test('the other side reads a message, writes and answers; whoever is elsewhere is told, and led there', async () => {
  // The clock must be stopped before the message is sent, or the timers of the reply would run in
  // real time.
  stop();
  cxPush(chat('dm-cfo'), 'Когда будет отчёт?');
  const sent = lastIn('dm-cfo');
  const steps: unknown[] = [];
  // The looks are taken at 0, 950 and 1550 ms: sent, then read, then being answered. For the
  // comparison with readUntil the id loses its first letter and becomes a number.
  for (const ms of [0, 950, 600]) {
    await pass(ms);
    steps.push([readUntil(chat('dm-cfo'), 'u2') >= Number(sent.id.slice(1)), typingIn(chat('dm-cfo'))]);
  }
  expect(steps).toEqual([
    [false, undefined],
    [true, undefined],
    [true, 'u2'],
  ]);
  await pass(2000);
  const { a, re, t } = lastIn('dm-cfo');
  // The answer points to the message by its id, the sign of typing is gone, and one message is
  // unread, as the chat wasn't open.
  expect([a, re, typingIn(chat('dm-cfo')), cxUnread(chat('dm-cfo'))]).toEqual(['u2', sent.id, undefined, 1]);
  expect(toasts().at(-1)).toContain(`Марина Горлицкая: ${t}`);
  $('.toast:last-child button')!.click();
  expect([S.route, S.cx.cur]).toEqual(['chat', 'dm-cfo']);
});

// Each row says what happens half a second after sending, whether an answer is still written, and
// whether the user at the page is told of it by a toast.
test.each<[string, string, () => unknown, answered: boolean, told: boolean]>([
  ['is read on the screen', 'dm-cfo', () => openChat(chat('dm-cfo')), true, false],
  ['comes silently to a muted chat', 'dm-cfo', () => changeMarks(chat('dm-cfo'), { mute: true }), true, false],
  ['isn’t given by who has taken over the page', 'dm-cfo', () => personaSet('cfo', { silent: true }), false, false],
  ['is told to the next user who takes part', 'ext-altyn', () => personaSet('sales', { silent: true }), true, true],
  ['isn’t told to one who doesn’t', 'ext-altyn', () => personaSet('cfo', { silent: true }), true, false],
  ['doesn’t come to a deleted message', 'dm-cfo', () => deleteMessage(lastIn('dm-cfo')), false, false],
  ['doesn’t come in a discussion of a document', 'doc-tengri', () => {}, false, false],
  ['comes at once when the window closes', 'dm-cfo', () => dispatchEvent(new Event('beforeunload')), true, false],
])('an answer %s', async (_, id, meanwhile, answered, told) => {
  stop();
  cxPush(chat(id), 'Добрый день!');
  const { id: sent } = lastIn(id);
  await pass(500);
  meanwhile();
  // With the 500 ms before, this goes past the 3550 ms after which the answer was there in the
  // test above. A missing answer is thus really missing and not just late.
  await pass(4000);
  // Counts the messages that refer to the one sent, so an answer given twice fails as well.
  expect(chat(id).msgs.filter(({ re }) => re === sent)).toHaveLength(Number(answered));
  expect(toasts().some((text) => text.endsWith('Открыть'))).toBe(told);
});

test('an answer that came while the window closed is still to be read', async () => {
  openChat(chat('dm-cfo'));
  await drawn();
  cxPush(chat('dm-cfo'), 'Ухожу, ответьте');
  await drawn();
  dispatchEvent(new Event('beforeunload'));
  // Lets the promises already settled run their callbacks, with no time for timers. Though the
  // chat was open, the answer counts as unread.
  await Promise.resolve();
  expect([lastIn('dm-cfo').a, cxUnread(chat('dm-cfo'))]).toEqual(['u2', 1]);
});

// Of 67 seconds, 65 are told as 1 min 5 s, so two aren't counted. A call of one second still
// leaves 1 s, not 0 or less.
test.each([
  [1000, 'Звонок, 1 с'],
  [67_000, 'Звонок, 1 мин 5 с'],
])('a call that is ended after %i ms leaves "%s"', async (ms, text) => {
  openChat(chat('dm-cfo'));
  await drawn();
  // Stopped only when the chat has been drawn, and before the call begins, so the length is
  // measured on the replaced clock.
  stop();
  $('[data-a=cxCall]')!.click();
  await pass(ms);
  $('[data-a=cxCallEnd]')!.click();
  expect([lastIn().t, lastIn().sys, $('.modal')]).toEqual([text, true, null]);
});

/**
 * The checkboxes are found by a part of their name, so a first name with an initial is enough. An
 * empty name leaves it to the chat to find its own.
 */
const begin = async (name: string, ...people: string[]) => {
  await press('Новый чат');
  await userEvent.fill($('#cxName')!, name);
  for (const one of people) await page.getByRole('checkbox', { name: one }).click();
  $('[data-a=cxNewOk]')!.click();
};

test('two people have one chat alone, and a group without a name has those of its people', async () => {
  go('chat');
  await begin('', 'Марина Горлицкая');
  expect(S.cx.cur).toBe('dm-cfo');
  await begin('', 'Ирина Залесская');
  // The first new chat with this person is kept, to show that asking for it again opens the same
  // one and makes no second.
  const fresh = S.cx.cur;
  expect([chat().kind, chat().members, chat().msgs]).toEqual(['dm', ['u1', 'u25'], []]);
  await begin('', 'Ирина Залесская');
  expect(S.cx.cur).toBe(fresh);
  await begin('', 'Марина Г', 'Тимур А', 'Диана К', 'Павел Ю', 'Анна Б');
  // Five people were picked: three are named and two counted. The creator isn't among them in the
  // name.
  expect([chat().n, lastIn().t]).toEqual(['Марина, Тимур, Диана и ещё 2', 'Роман Ладынин создал группу']);
  await begin('Отчёты', 'Марина Г', 'Тимур А');
  expect(chat().n).toBe('Отчёты');
});

test('who is added to a talk of two makes it a group, and has only that to read', async () => {
  openChat(chat('dm-sales'));
  await press('Информация о чате');
  await press('Добавить участника');
  await page.getByRole('combobox', { name: 'Сотрудник' }).click();
  await userEvent.keyboard('Марина{Enter}');
  await page.getByRole('dialog').getByRole('button', { name: 'Добавить' }).click();
  expect([chat().kind, chat().n, chat().members]).toEqual(['group', 'Роман, Диана, Марина', ['u1', 'u4', 'u2']]);
  personaSet('cfo', { silent: true });
  // The person added sees a single unread message, the one about the change, and none of what the
  // two had written before.
  expect(cxUnread(chat('dm-sales'))).toBe(1);
});

const points = () => $$('.summary li').map((el) => el.textContent);

test('what Mirel knows of a chat holds until somebody writes there', async () => {
  openChat(chat('ext-altyn'));
  await press('Mirel: кратко о переписке');
  await expect.poll(points).toHaveLength(3);
  expect(points()[0]).toContain('B2B-2043');
  // A new message makes the summary outdated, so the second press must produce another that
  // includes it.
  cxPush(chat(), 'Да, сможет');
  await press('Mirel: кратко о переписке');
  await expect.poll(() => points().at(-1)).toBe('Роман: Да, сможет');
});

/** A language model that answers when the test says so. */
function slowModel() {
  // The model is kept as it was and replaced until finish is called. Every call in between waits
  // for the same promise, so the test decides when the answer arrives. The replacement must be in
  // place before the button is pressed.
  const before = { fn: LM.fn, state: LM.state, mode: LM.mode };
  let finish!: (text: string) => void;
  const answer = new Promise<SampleResult>((done) => {
    finish = (text) => done({ text });
  });
  Object.assign(LM, { fn: () => answer, state: 'on', mode: 'quick' });
  return {
    async finish(text: string) {
      finish(text);
      // Runs before those who wait for the answer go on, since the callbacks of a promise come
      // later. They already find the former model in place.
      Object.assign(LM, before);
      await drawn();
    },
  };
}

test('a summary belongs to the chat that it was asked for, and to nobody else', async () => {
  const model = slowModel();
  openChat(chat('dm-cfo'));
  await press('Mirel: кратко о переписке');
  expect($('.summary')!.textContent).toContain('Mirel читает переписку…');
  openChat(chat('dm-sales'));
  // The answer arrives while another chat is open. It must not show there, but be found in the
  // chat it was asked for, with both kinds of list marks removed and the empty line left out.
  await model.finish('- Отчёт готов\n\n* Ждём банк');
  expect(points()).toEqual([]);
  openChat(chat('dm-cfo'));
  await drawn();
  expect(points()).toEqual(['Отчёт готов', 'Ждём банк']);
});

const box = () => $<HTMLTextAreaElement>('#cxText')!;

test('a suggested reply waits for its chat, and Ctrl+Z brings back what stood there', async () => {
  const model = slowModel();
  openChat(chat('dm-cfo'));
  await drawn();
  await userEvent.fill(box(), 'Марина, я');
  await press('Mirel: предложить ответ');
  openChat(chat('dm-sales'));
  await drawn();
  await model.finish('Подпишу сегодня.');
  // The draft is ready, but the box of the other chat stays empty. On return it has replaced the
  // words begun there, and undo restores them.
  expect(box().value).toBe('');
  openChat(chat('dm-cfo'));
  await drawn();
  expect(box().value).toBe('Подпишу сегодня.');
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(box().value).toBe('Марина, я');
  await userEvent.clear(box());
});

test('in an English chat Mirel’s draft has no Russian letters', async () => {
  // Tried with the chat as it stands and once more after a message of one's own, as a draft then
  // has a different last message to go by.
  for (const before of ['', 'Hello']) {
    openChat(chat('ext-shenzhen'));
    if (before) cxPush(chat(), before);
    await drawn();
    await press('Mirel: предложить ответ');
    // Allows just the characters from space to tilde, so a single Cyrillic letter fails, and asks
    // for the addressee's name as a word of its own. An empty box doesn't match either, so the
    // poll waits for the draft.
    await expect.poll(() => box().value).toMatch(/^[\x20-\x7e]*\bLi\b[\x20-\x7e]*$/);
    await userEvent.clear(box());
  }
});

test('whoever writes on while Mirel does keeps their own text, and may take the other', async () => {
  const model = slowModel();
  openChat(chat('dm-cfo'));
  await drawn();
  await press('Mirel: предложить ответ');
  expect(box().placeholder).toBe('Mirel пишет черновик…');
  // Typed after the request and before the answer. From then on the draft may not overwrite the
  // box, but is offered beside it until the button puts it in.
  await userEvent.type(box(), 'Сам отвечу');
  await model.finish('Подпишу сегодня.');
  expect(box().value).toBe('Сам отвечу');
  await press('Вставить');
  expect(box().value).toBe('Подпишу сегодня.');
  await userEvent.clear(box());
});
