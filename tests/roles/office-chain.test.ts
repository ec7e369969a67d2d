/*
 * Follows requests, comments and absences from the one who enters them to those who are told. The
 * tests act as one persona, then read NOTIFS as another, directly or through hearing(). Since
 * hearing() visits the personas in turn and ends as the owner, a test that goes on as somebody
 * else has to switch again. It also leaves out the owner and the administrator, whose
 * notifications are therefore looked up directly.
 */
import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../page/whole.ts';
import '../records/anew.ts';
import { type DeskRequest, ME, NOTIFS, PO, person, VD } from '#data';
import { $, A, dateStr } from '#kit';
import { cmPush, undo, xCreate, xEnterAll, xGet, xOpen, xSetStatus, xTitle } from '#records';
import { tellComment } from '#records/panel/activity/tell-comment.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { ask } from '../page/ask.ts';
import { start } from '../page/start.ts';
import { act, answer } from '../record-types/by-hand.ts';
import { hearing } from './hearing.ts';

// What an employee asks others for: each one hears of it who has something to do with it.

const AUTHOR = person('u14').name;

beforeEach(() => personaSet('owner', { silent: true }));

const as = (id: string) => personaSet(id, { silent: true });

test('the department alone hears of a request, and its author how it goes on', () => {
  as('employee');
  const { id } = xCreate('req', { dept: 'IT', t: 'Не работает монитор', pri: 'mid' });
  const r = xGet('req', id) as DeskRequest;
  expect(r.who).toBe(AUTHOR);
  expect(hearing(`Новая заявка ${id}`)).toEqual([]);
  as('admin');
  // The request was assigned to the administrator, whom hearing() never lists. That is why it
  // returned an empty list above and NOTIFS is searched here.
  expect([ME.name, NOTIFS.some(({ t }) => t === `Новая заявка ${id}`)]).toEqual([r.as, true]);
  act('req', r, 'Взять в работу');
  expect(hearing(`Заявка ${id}: В работе`)).toEqual(['employee']);
  as('admin');
  act('req', r, 'Передать другому');
  answer({ as: person('u37').name });
  expect(hearing(`Вам передали заявку ${id}`)).toEqual(['acc']);
});

test('whoever is named in a record hears of a comment there, and the notification leads to the record', async () => {
  const { id } = xCreate('req', { dept: 'IT', t: 'Не работает монитор', who: AUTHOR });
  start('desk');
  xOpen('req', id, { tab: 'act' });
  await userEvent.fill(page.getByRole('textbox', { name: 'Комментарий' }), 'Подойду через час');
  $('.drawer [data-a=xdSend]')!.click();
  // ME changes with the persona, so the title is built while the author of the comment is still
  // the current user.
  const t = `${ME.name} написал в «Не работает монитор»`;
  expect(hearing(t)).toEqual(['employee']);

  as('employee');
  const notice = NOTIFS.find((one) => one.t === t)!;
  // openNotif takes what it needs from the button's data attributes, so a button that is not on
  // the page will do.
  const button = document.createElement('button');
  Object.assign(button.dataset, { id: notice.id, r: notice.route });
  A.openNotif!(button);
  await expect.poll(() => document.querySelector('.drawer')?.textContent).toContain(id);
});

test('a partner hears no comment that it can not read', () => {
  const [order] = PO.filter(({ sup }) => sup === VD.co);
  // The supplier's contact has written here and so has a part in the talk, yet must not be told of
  // the remark that follows.
  cmPush('po', order.id, 'Отгрузим завтра', VD.contact);
  tellComment('po', order.id, 'У другого поставщика дешевле');
  expect(hearing(`${ME.name} написал в «${xTitle('po', { ...order })}»`)).not.toContain('supplier');
});

test('what is done to many records at once is one notification for each who hears of it, and done again it is the same one', () => {
  const ids = Array.from({ length: 5 }, () => xCreate('req', { dept: 'IT', t: 'Не работает монитор' }).id);
  // This name hides the helper as() within the test, hence the full personaSet call further down.
  const as = person('u37').name;
  const pass = () =>
    xEnterAll(
      'req',
      'as',
      ids.map((id) => [id, { as }] as const),
      (n) => String(n),
    );
  // Five requests give one notification that shows one of them and counts 5 - 1 = 4 more. Undoing
  // and repeating must leave that single one, with the count still at 4.
  pass();
  undo();
  pass();
  personaSet('acc', { silent: true });
  const heard = NOTIFS.filter(({ t }) => t.startsWith('Вам передали заявку'));
  expect(heard.map(({ d }) => d)).toEqual(['И ещё 4 таких уведомления. Не работает монитор']);
});

test('an employee hears what was decided about an absence, and a colleague whom to stand in for', async () => {
  const leave = { who: AUTHOR, type: 'vac', from: dateStr(7), to: dateStr(8), sub: person('u21').name } as const;
  const { id } = xCreate('leave', leave);
  as('hrd');
  xSetStatus('leave', id, 'ok');
  expect(hearing(`Вы замещаете: ${AUTHOR}`)).toEqual([]);
  as('admin');
  expect(NOTIFS.some(({ t }) => t === `Вы замещаете: ${AUTHOR}`)).toBe(true);
  as('employee');
  expect(NOTIFS[0].t).toMatch(/^Отсутствие согласовано/);
  expect((await ask('Сколько дней отпуска осталось?')).text).toContain('7 дней отпуска');
  as('hrd');
  // Putting the absence back to pending must take the approval off the top of the employee's list.
  xSetStatus('leave', id, 'pend');
  as('employee');
  expect(NOTIFS[0].t).not.toMatch(/^Отсутствие согласовано/);
});
