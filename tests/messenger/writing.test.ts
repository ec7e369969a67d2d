/*
 * Types into the message box with real keys and presses the actions of messages through buttons
 * put into the page, then reads the chat, the box, the dialog on top and the toasts. Before each
 * test the user is signed in and the news chat is open, which is the one that chat() and lastIn()
 * are called for without a name. Typing waits until the page is drawn, since offers and drafts are
 * looked at right after it. Chats for partners are checked from both sides: what may be sent to
 * them, and what they see of it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { $, $$, S, topModal } from '#kit';
import { type Paper, papersFor } from '#messenger/chat/attachments/papers.ts';
import { addMessage, CHATS, deleteMessage } from '#messenger/chat/chats.ts';
import { cxMine } from '#messenger/chat/mine.ts';
import { openChat } from '#messenger/chat/open.ts';
import { cxOrg } from '#messenger/chat/people.ts';
import { targets } from '#messenger/chat/writing/forward.ts';
import { xDelete, xUpdate } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { closeAll } from '#shell';
import { drawn } from '../page/drawn.ts';
import { answer, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { chat, lastIn } from './chat.ts';

/**
 * There is no box where the user may only view the chat, so this can be null in spite of its type.
 */
const box = () => $<HTMLTextAreaElement>('#cxText')!;
/**
 * Reads both the list offered while typing and a menu. The first child alone is the name, without
 * what may follow it in the same element.
 */
const offered = () =>
  $$('.pop :is([role=option] .text, [role=menuitem] > span)').map((el) => el.firstChild!.textContent);
const type = async (text: string) => {
  box().focus();
  await userEvent.keyboard(text);
  await drawn();
};

/** Presses what names a message, wherever that stands. */
function press(a: string, id: string, v = ''): void {
  const button = document.createElement('button');
  Object.assign(button.dataset, { a, id, v });
  // The button has to be in the page for its click to bubble up to a listener there, and goes
  // again at once so that no later query finds it.
  $('main')!.append(button);
  button.click();
  button.remove();
}

beforeEach(() => {
  S.logged = true;
  personaSet(null, { silent: true });
  // Nobody answers there in between.
  openChat(chat('ch-news'));
});

test('an edited message is one text, what isn’t sent yet is another; both wait', async () => {
  await type('Созвон в 9:30{Enter}Чего ещё');
  const { id } = lastIn();
  press('cxEdit', id);
  expect(box().value).toBe('Созвон в 9:30');
  // Enter on an unchanged text leaves the message without the mark of an edit, and what was typed
  // before comes back into the box.
  await type('{Enter}');
  expect([lastIn().edited, box().value]).toEqual([undefined, 'Чего ещё']);

  press('cxEdit', id);
  await type('{Backspace}');
  // A reply ends the editing but keeps the changed text for the next time: below, "Созвон в 9:3"
  // is there again.
  press('cxReply', chat().msgs[0].id);
  expect([S.cx.edit, box().value]).toEqual([null, 'Чего ещё']);
  await type('{Escape}');
  expect([S.cx.reply, document.activeElement]).toEqual([null, box()]);
  press('cxEdit', id);
  expect(box().value).toBe('Созвон в 9:3');
  // The first Enter saves 9:35 and brings the unsent text back, so the rest of the keys go on with
  // that one and the second Enter sends it.
  await type('5{Enter} не хватает?{Enter}');
  expect(
    chat()
      .msgs.slice(-2)
      .map(({ t, edited, re }) => [t, edited, re]),
  ).toEqual([
    ['Созвон в 9:35', true, undefined],
    ['Чего ещё не хватает?', undefined, undefined],
  ]);
});

test('another window deletes what is being edited, and another user takes over: what is typed goes nowhere else', async () => {
  // The draft is typed and wiped before the message is sent, so nothing is left that could come
  // back into the box later.
  await type('Черновик{Control>}a{/Control}{Backspace}Опечатка{Enter}');
  press('cxEdit', lastIn().id);
  const putBack = deleteMessage(lastIn());
  await drawn();
  await userEvent.keyboard(' исправлена{Enter}');
  expect([S.cx.edit, box().value, lastIn().t === 'Опечатка']).toEqual([null, '', false]);
  expect(said().at(-1)).toBe('Сообщение, которое вы меняли, удалено');
  putBack();
  await drawn();
  // With the message put back it is the last one again, which shows that the words typed after its
  // removal weren't sent as a message of their own.
  expect([S.cx.edit, lastIn().t]).toEqual([null, 'Опечатка']);

  press('cxReply', lastIn().id);
  personaSet('cfo', { silent: true });
  expect(S.cx.reply).toBe(null);
});

// A command is the whole word in any case, ended by a space, a comma or nothing. "/счет" without
// the ё and the longer "/заказы" are no commands and are sent.
test.each([
  ['/СЧЁТ для клиента', 'Отправить: счёт'],
  ['/задача, позвонить в банк', 'Новая задача'],
  ['/опрос', 'Новый опрос'],
  ['/счет', undefined],
  ['/заказы приедут завтра', undefined],
])('"%s" is a command, or a message like any other', async (text, opens) => {
  const before = chat().msgs.length;
  await type(`${text}{Enter}`);
  // A command opens its dialog and adds no message; other text opens none and adds one. The box is
  // empty after both.
  expect([topModal()?.ariaLabel, chat().msgs.length - before, box().value]).toEqual([opens, opens ? 0 : 1, '']);
});

test('a task made of a message of several lines has them all: in one line as its title, and as they were below', async () => {
  addMessage(chat(), { a: 'u6', t: 'Нужен счёт\nна 20 часов' });
  press('cxTask', lastIn().id);
  const entered = (k: string) => $<HTMLInputElement>(`.modal [name$=-${k}]`)!.value;
  // The project still shows its prompt: it is left for the user to choose.
  const project = $('.modal [id$=-pr]')!.textContent.trim();
  expect([project, entered('t'), entered('desc')]).toEqual([
    'Выберите',
    'Нужен счёт на 20 часов',
    'Из чата «Новости холдинга», сообщение Анна Берестова: Нужен счёт\nна 20 часов',
  ]);
  closeAll();
});

test('people and commands are offered for the word at the caret alone', async () => {
  // "/з" fits two commands. Once the letter is replaced by "ч" none fits, and the list is empty
  // rather than full.
  await type('/з');
  expect(offered()).toEqual(['/задача', '/заказ']);
  await type('{Backspace}ч');
  expect(offered()).toEqual([]);
  await type('{Backspace}{Backspace}@');
  expect(offered()).toHaveLength(6);
  // Typing over the selection starts anew, and the jump back by a word puts the caret before
  // "завтра". Enter then takes the person offered instead of sending, and the text behind the
  // caret stays.
  await type('{Control>}a{/Control}Спросим завтра{Control>}{ArrowLeft}{/Control}@ДИА{Enter}');
  expect(box().value).toBe('Спросим @Диана Кравцевич завтра');
  // Whoever has gone on elsewhere in the text sends it as it is.
  await type('{End} @марин');
  expect(offered()).toContain('Марина Горлицкая');
  await type('{Home}');
  // The list may close a little after the caret has left the word, and Enter would take an offer
  // while it is open.
  await expect.poll(offered).toEqual([]);
  await type('{Enter}');
  expect(lastIn().t).toBe('Спросим @Диана Кравцевич завтра @марин');
});

test('no company gets the papers of another one, neither by choice nor by forwarding', () => {
  const outside = cxMine().filter(({ kind }) => kind === 'ext');
  const sent = outside.map((one) =>
    (['invoice', 'order', 'po', 'contract'] as Paper[]).flatMap((t) =>
      papersFor(one, t).map((r) => {
        expect(JSON.stringify(r)).toContain(cxOrg(one));
        // Each paper goes into an inside chat first, so it is the paper and not the chat it comes
        // from that must decide where it may be forwarded.
        return addMessage(chat('dm-cfo'), { a: 'u2', t: '', att: { kind: 'doc', t, id: String(r.id) } });
      }),
    ),
  );
  // An outside chat without papers would pass the checks below without testing anything.
  expect(sent.map(({ length }) => length > 0)).toEqual([true, true, true]);
  sent.forEach((all, i) => {
    for (const message of all)
      expect(targets(message).filter(({ kind }) => kind === 'ext')).toEqual([chat(outside[i].id)]);
  });
});

test('unfinished papers stay inside; a company whose record is gone still gets its own alone', () => {
  const ids = (id: string, t: Paper) => papersFor(chat(id), t).map((r) => r.id);
  expect(ids('ext-altyn', 'contract')).toEqual(['ДГ-2026-118']);
  for (const st of ['draft', 'review'] as const) {
    xUpdate('contract', 'ДГ-2026-118', { st });
    expect(ids('ext-altyn', 'contract')).toEqual([]);
  }
  // With the record gone the name must still be known, as papers are found by it: the order stays,
  // and no invoice turns up.
  xDelete('supplier', 'sp301');
  const supplier = 'ext-shenzhen';
  expect([ids(supplier, 'po'), ids(supplier, 'invoice'), cxOrg(chat(supplier))]).toEqual([
    ['ЗП-2205'],
    [],
    'Shenzhen Vorael',
  ]);
});

test('a paper to send is found by words in any order, as in its list', async () => {
  openChat(chat('dm-cfo'));
  // What follows the command becomes the search in the dialog.
  await type('/счёт Velmora{Enter}');
  const search = $<HTMLInputElement>('.modal [type=search]')!;
  expect(search.value).toBe('Velmora');
  // "home" is from the client's name and "0912" from the number, in the opposite order to
  // "Velmora" and its invoice in the card of the next test.
  await userEvent.fill(search, 'home 0912');
  expect($$('#cxPapers .item').map(({ dataset }) => dataset.id)).toEqual(['СЧ-2026-0912']);
  closeAll();
});

test('a partner sees no more of a sent paper once it has become another one’s', async () => {
  const card = () => $$('#chat .item').at(-1)?.textContent.trim();
  personaSet('client', { silent: true });
  openChat(chat('ext-altyn'));
  addMessage(chat(), { a: 'u4', t: '', att: { kind: 'doc', t: 'invoice', id: 'СЧ-2026-0912' } });
  await expect.poll(card).toContain('Velmora Home');
  // The message stays as it was and the invoice changes its client. The card must follow the
  // record and shrink to the bare number.
  xUpdate('invoice', 'СЧ-2026-0912', { cl: 'Lenorra' });
  await expect.poll(card).toBe('СЧ-2026-0912');
});

test('the holding’s people make a request for support of what a client writes; the client has a form for it in the cabinet', () => {
  const isOffered = (persona: string, id: string) => {
    personaSet(persona, { silent: true });
    openChat(chat('ext-altyn'));
    press('cxMore', id);
    return offered().includes('Создать обращение');
  };
  expect([isOffered('sales', 'm8'), isOffered('client', 'm6')]).toEqual([true, false]);
});

test('whoever may not see invoices isn’t offered any, and is told why', async () => {
  personaSet('picker', { silent: true });
  openChat(chat('grp-wh'));
  await type('/');
  expect(offered()).not.toContain('/счёт');
  // Goes on after the slash typed above. The refused command is neither opened nor sent, and its
  // text stays in the box.
  await type('счёт Ромашке{Enter}');
  expect([topModal(), box().value, said().at(-1)]).toEqual([
    undefined,
    '/счёт Ромашке',
    expect.stringContaining('не работает с'),
  ]);
  press('cxAttach', '');
  expect(offered()).not.toContain('Счёт');
});

test('a poll: everybody has one vote, and a forwarded one is counted apart', async () => {
  press('cxPollNew', '');
  // "Да," is one answer, since the empty part after the comma doesn't count, and a poll needs
  // more: the dialog stays. "Да,, Нет," makes two.
  answer({ q: 'Где?', o: 'Да,' });
  expect(topModal()).toBeTruthy();
  answer({ q: 'Едем?', o: 'Да,, Нет,' });
  const { id } = lastIn();
  const votes = (of = 'ch-news') => {
    const { att } = lastIn(of);
    return att?.kind === 'poll' && att.o.map(([, who]) => who.length);
  };
  // A vote for the other answer moves it, and the same answer again takes it back: 0 gives [1, 0],
  // 1 gives [0, 1], 1 again gives [0, 0].
  const steps = ['0', '1', '1', '0'].map((v) => {
    press('cxVote', id, v);
    return votes();
  });
  expect(steps).toEqual([
    [1, 0],
    [0, 1],
    [0, 0],
    [1, 0],
  ]);
  // The copy takes along the vote given so far, [1, 0]. The later vote in the first chat changes
  // that one alone.
  press('cxFwd', id);
  $('.modal [data-to=dm-cfo]')!.click();
  press('cxVote', id, '1');
  expect([votes(), votes('dm-cfo')]).toEqual([
    [0, 1],
    [1, 0],
  ]);
});

test('whoever may only view the messages changes nothing in them, and is told why', async () => {
  const message = addMessage(chat('grp-wh'), { a: 'u30', t: 'Приёмка идёт' });
  // Set before the role is taken, so that the role starts with it, and deleted at the end because
  // the levels are shared by all tests here.
  POV.picker = { chat: 'read' };
  personaSet('picker', { silent: true });
  openChat(chat('grp-wh'));
  await drawn();
  // Taken once the chat is open and drawn, so that a change made by opening it isn't put down to
  // an action.
  const before = JSON.stringify(CHATS);
  expect([box(), $('#chat .pane + .pane')!.textContent]).toEqual([
    null,
    expect.stringContaining('может только просматривать'),
  ]);
  for (const action of ['React', 'Edit', 'Del', 'PinMsg', 'Reply', 'Fwd', 'New', 'Add', 'Call', 'AttFile', 'Rec']) {
    press(`cx${action}`, message.id, 'heart');
    // The action is compared as well, only to have its name in the message when a check fails.
    expect([action, JSON.stringify(CHATS), S.cx.edit, topModal()?.querySelector('[data-a^=cx]') ?? null]).toEqual([
      action,
      before,
      null,
      null,
    ]);
    closeAll();
  }
  delete POV.picker;
});

test('nothing happens to a message that is gone, and nothing breaks', async () => {
  // An error that is caught and logged wouldn't fail the test by itself.
  const failed = vi.spyOn(console, 'error');
  const message = addMessage(chat(), { a: 'u1', t: 'Лишнее' });
  deleteMessage(message);
  const before = JSON.stringify(chat());
  const actions = 'Reply React Edit Del Copy Tr PinMsg Fwd FwdTo Task Ticket Vote Transcribe More'.split(' ');
  for (const action of actions) press(`cx${action}`, message.id);
  await drawn();
  expect([JSON.stringify(chat()), topModal(), S.cx.reply, failed.mock.calls]).toEqual([before, undefined, null, []]);
});
