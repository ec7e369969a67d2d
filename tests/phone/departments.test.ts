/*
 * Uses the phone version of the app as people of several departments would: answering a customer,
 * publishing a post, asking a service, scaling a server, deleting records. The app is started once
 * for the whole run, so records, the replica count, the role and the stack of screens carry over
 * from test to test. A test therefore begins by going to a screen of its own, and most then press
 * buttons and read the result from the screen, the data or both.
 */
import { beforeAll, expect, test } from 'vitest';
import '../page/whole.ts';
import { HOST, INTEG, POSTS, SERVERS, TASKS, TICKETS } from '#data';
import { $, $$, S } from '#kit';
import { INFERENCE } from '#modules/infra/inference.ts';
import { replicas } from '#modules/infra/kubernetes.ts';
import { mBack, mgo } from '#phone/shell/navigation.ts';
import { xDelete, xMeta, xOpen } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeAll(() => start('dashboard', { device: 'mobile' }));

/**
 * Finds a button by its whole label, where an aria-label counts before the text. Despite the type
 * the result can be undefined, which the test of the replicas relies on. Sheets lie outside of
 * this search, so their buttons are found by selector.
 */
const button = (name: string) => $$('.m-screen button').find((el) => (el.ariaLabel ?? words(el)) === name)!;

test('an answer that is written on the phone is what the client reads, and the record tells of it', async () => {
  const [ticket] = TICKETS;
  mgo('ticket', ticket.id);
  button('Ответ от Mirel').click();
  $<HTMLTextAreaElement>('#mTktText')!.value += ' Хорошего дня!';
  button('Отправить').click();
  await drawn();
  // The text begins with the suggested answer and ends with the added words, so the suggestion was
  // put into the field as text that can be edited before it is sent.
  expect(ticket.msgs.at(-1)).toEqual(['me', expect.stringMatching(/^Данияр, конечно!.*Хорошего дня!$/)]);
  expect(words($$('.m-body .msg').at(-1))).toContain('Хорошего дня!');
  expect(xMeta('ticket', ticket.id).h[0].text).toBe('Ответ клиенту с телефона');
});

test('what leads to a conversation on the desktop opens it here, and what leads to all of them their list', () => {
  for (const ticket of [TICKETS[2], TICKETS[1]]) {
    xOpen('ticket', ticket.id);
    button('Открыть переписку').click();
    expect(text('.m-nav h1')).toBe(ticket.cust);
  }
  // Each round lays two screens on the stack, the card and its conversation. Two steps back from
  // the second conversation pass its card and end at the first conversation.
  mBack();
  mBack();
  expect(text('.m-nav h1')).toBe(TICKETS[2].cust);
  go('support', 'inbox');
  expect(text('.m-nav h1')).toBe('Поддержка');
});

test('of the open requests, those that wait for the customer say so', () => {
  mgo('support');
  const open = TICKETS.filter(({ st }) => st !== 'closed');
  const rows = $$('.m-body [data-v=ticket]').map(words);
  // Whole lists are compared, so the rows also have to be as many as the open requests and in the
  // same order.
  expect(rows.map((row) => row.includes('Ждём клиента'))).toEqual(open.map(({ st }) => st === 'pending'));
});

test('a post that waits is published from its list', () => {
  const post = POSTS.find(({ st }) => st === 'review')!;
  mgo('cms');
  button(`Опубликовать: ${post.t}`).click();
  $('.modal .pri, .modal [data-a=confirmOk]')!.click();
  expect(post.st).toBe('pub');
});

test('a service says when it was last asked', () => {
  mgo('integrations');
  const row = $$('.m-body .item').find((el) => el.textContent.includes(INTEG.find(({ on }) => on)!.n))!;
  row.click();
  // The row was found before the click, so the new text has to appear in that same element.
  expect(words(row)).toContain('только что');
});

test('a server that is gone is not replaced by another one', () => {
  mgo('server', 'нет такого');
  expect(text('.m-body .empty')).toContain('Сервер не найден');
  // Without an id the screen falls back to a default server; an id that is unknown must not do so.
  mgo('server');
  expect(text('.m-nav h1')).toBe(HOST.gpu2);
});

test('the language models get a second replica once that is agreed on, which is then there for the desktop', async () => {
  mgo('server');
  button('Масштабировать').click();
  // The press itself changes nothing yet: the count stays at 1 until the question is confirmed.
  expect(replicas.get()[INFERENCE]).toBe(1);
  $('.modal [data-a=confirmOk]')!.click();
  expect(replicas.get()[INFERENCE]).toBe(2);
  await drawn();
  expect(button('Масштабировать')).toBeUndefined();
});

test.each([
  ['task', TASKS],
  ['ticket', TICKETS],
  ['server', SERVERS],
])('whoever deletes what the screen "%s" is about is back where that was opened', async (type, rows) => {
  // Lays a known screen beneath that of the record, which is where deleting has to lead.
  mgo('more');
  mgo(type, rows[1].id);
  xDelete(type, rows[1].id);
  await drawn();
  expect(S.m.screen).toBe('more');
});

test('who may not open a section is told so, however the screen was reached', () => {
  personaSet('guard', { silent: true });
  for (const screen of ['crm', 'bots', 'server', 'ticket', 'finance']) {
    mgo(screen);
    expect(text('.m-body .empty'), screen).toContain('Нет доступа');
  }
  // The app is shared by the tests here, so the role is put back.
  personaSet('owner', { silent: true });
});
