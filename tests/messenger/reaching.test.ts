/*
 * Follows the ways that lead into a chat: from record cards, the sidebar, the command palette and
 * a portal login. Most tests act as one persona, write, then switch to another to see what has
 * reached them, so the order of persona changes is part of each test. Every test starts as the
 * owner, and the records are reset after it. Chats are compared by id, so a second chat with the
 * same person would be noticed.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { CL, person, VD } from '#data';
import { $, $$, run, S } from '#kit';
import { addMessage, chatById } from '#messenger/chat/chats.ts';
import { marksIn } from '#messenger/chat/marks.ts';
import { cxCur, cxMine, cxTotal } from '#messenger/chat/mine.ts';
import { DB, xGet, xOpen } from '#records';
import { admU, admUsers, inviteUser } from '#roles/admin/users.ts';
import { personaImpersonate } from '#roles/switching/impersonate.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { cmdItems, go, toChat } from '#shell';
import { drawn } from '../page/drawn.ts';
import { text } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { act, answer, offered } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';

beforeEach(() => personaSet('owner', { silent: true }));
afterEach(() => DB.reset());

const box = () => $<HTMLTextAreaElement>('#view .composer textarea')!;
/**
 * Takes the last visible button whose text or title is the label, so one that comes later in the
 * document goes before its namesakes. Without a match the click throws and the test fails there.
 */
const press = (label: string) =>
  $$('button')
    .findLast((one) => [one.textContent.trim(), one.title].includes(label) && one.checkVisibility())!
    .click();
const mine = () => cxMine().map(({ id }) => id);

test('«Написать» leads to the one chat with a colleague or a supplier, wherever it stands; nobody writes to themselves', () => {
  const colleague = person('u17');
  act('employee', colleague, 'Написать');
  expect([S.route, text('#view .list-detail')]).toEqual(['chat', expect.stringContaining(colleague.name)]);
  // The id reached from the first card is kept, and the way through the opened record must end at
  // the same one. By then the drawer has to be closed, so that it doesn't cover the chat.
  const { id } = cxCur()!;
  xOpen('employee', colleague.id);
  press('Написать');
  expect([cxCur()!.id, $('.drawer')]).toEqual([id, null]);
  expect(offered('employee', person('u1'))).not.toContain('Написать');
  act('supplier', xGet('supplier', 'sp301')!, 'Написать');
  expect(cxCur()!.id).toBe('ext-shenzhen');
});

test('a client writes about an order after what they had begun to write, and finds it again later', async () => {
  personaSet('client', { silent: true });
  press('Написать');
  expect([S.route, mine()]).toEqual(['chat', [CL.chat]]);
  await userEvent.fill(box(), 'Спасибо!');
  const order = xGet('b2b', 'B2B-2042')!;
  // Asks about the same order twice, once from the portal page and once from within the chat. The
  // text stays the same both times: the line on the order follows what was typed and isn't added
  // again.
  for (const from of ['client', 'chat']) {
    go(from);
    act('b2b', order, 'Написать менеджеру');
    expect([box().value, document.activeElement]).toEqual(['Спасибо!\nПо заказу B2B-2042: ', box()]);
  }
  // Nobody has gone on with that one.
  act('b2b', xGet('b2b', 'B2B-2043')!, 'Написать менеджеру');
  await restart();
  go('client');
  go('chat');
  // The unfinished line on the first order has given way to that on the second, while the typed
  // word before it is kept. All of it has outlasted the restart as a draft.
  expect(box().value).toBe('Спасибо!\nПо заказу B2B-2043: ');
  await userEvent.clear(box());
});

test('whoever signs in to a portal writes in the chat of the company, under their own name', async () => {
  for (const [id, chat] of [
    ['x3', CL.chat],
    ['x5', VD.chat],
  ]) {
    const { name } = admU(id)!;
    personaImpersonate(admU(id)!);
    answer();
    expect([name, mine()]).toEqual([name, [chat]]);
    press('Написать');
    await userEvent.fill(box(), 'Можно в четверг?');
    await userEvent.keyboard('{Enter}');
    // A colleague in the same company doesn't answer.
    const reply = () => chatById(chat)!.msgs.at(-1)!;
    // The answer comes after a delay in real time, hence the polling for up to five seconds. The
    // ids of those who sign in here begin with x and those of the staff with u, so the pattern
    // accepts nobody from the portal.
    await expect.poll(() => reply().a, { timeout: 5000 }).toMatch(/^u/);
    personaSet('owner', { silent: true });
    go('chat');
    // Read by the owner, the chat must show the name of the person who wrote, not just that of the
    // company.
    $(`[data-a=cxOpen][data-id="${chat}"]`)!.click();
    expect(text('#view')).toContain(name);
  }
});

test('the sidebar counts new messages at once, and the palette leads to them', async () => {
  // A badge that isn't drawn counts as 0.
  const count = () => Number($('#side [data-r=chat] .cnt')?.textContent ?? 0);
  expect(count()).toBe(cxTotal());
  const before = count();
  const chat = chatById('dm-sales')!;
  addMessage(chat, { a: 'u4', t: 'Договор подписан' });
  await drawn();
  expect(count()).toBe(before + 1);
  cmdItems()
    .find(({ label }) => label === `Чат: ${person('u4').name}`)!
    .run();
  await drawn();
  // Opening the chat takes the count back to where it was, so the new message was the only unread
  // one there. The read mark has moved to the id of the last message.
  expect([cxCur()!.id, count(), marksIn(chat).read]).toEqual([chat.id, before, chat.msgs.at(-1)!.id]);
  const found = (group: string) => cmdItems().flatMap(({ g, label }) => (g === group ? [label] : []));
  // The owner finds seven processes and ten chats; the supplier finds no process and a single
  // chat.
  expect([found('Процессы').length, found('Сообщения').length]).toEqual([7, 10]);
  personaSet('supplier', { silent: true });
  expect([found('Процессы'), found('Сообщения')]).toEqual([[], ['Чат: Tarvik Group']]);
});

test('a backup has the conversations of its user, and no others', async () => {
  addMessage(chatById(CL.chat)!, { a: 'u4', t: 'Машина выехала' });
  // Catches the file that the backup would save and parses it, so the check is made on what a user
  // really gets.
  const copy = async () => JSON.parse(await saved(() => run('xBackup')));
  expect(await copy()).toMatchObject({ chats: { length: 10 }, processes: { length: 5 } });
  personaSet('client', { silent: true });
  const { chats, processes } = await copy();
  // The client's copy has no entry for processes at all, not even an empty list.
  expect([chats.length, chats[0].msgs.at(-1).t, processes]).toEqual([1, 'Машина выехала', undefined]);
});

test('whoever is only invited to a job writes under their own name', async () => {
  inviteUser({
    name: 'p.zimin@tarvik.ru',
    email: 'p.zimin@tarvik.ru',
    kind: 'staff',
    persona: 'employee',
    biz: 'cafe',
  });
  // The new account is found by its name, as the test doesn't choose its id. The name is the
  // address itself, which is what the owner has to see in the chat at the end.
  personaImpersonate(admUsers().find(({ name }) => name === 'p.zimin@tarvik.ru')!);
  answer();
  // toChat gives back the action instead of doing it, hence the second call.
  toChat('u1')!();
  await userEvent.fill(box(), 'Когда мне выходить?');
  await userEvent.keyboard('{Enter}');
  personaSet('owner', { silent: true });
  go('chat');
  expect(text('#view')).toContain('p.zimin@tarvik.ru');
});
