/*
 * Plays through the phone's conversation with Mirel by clicks and keys, and checks which rows
 * stand in it afterwards. Each test begins with a cleared conversation, so that the greeting comes
 * first and a question and its answer follow it. Answers come later than the questions, so the
 * tests poll for them before they read them. The helpers query the page anew at each call, since
 * it may have been drawn again between two steps.
 */
import { beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { DEALS } from '#data';
import { $, $$, S } from '#kit';
import { openScreen } from '#phone/shell/navigation.ts';
import { PER, xRoleSet, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { askMirel } from '#shell';
import { drawn } from '../page/drawn.ts';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => {
  start('dashboard', { device: 'mobile' });
  openScreen('ai');
  // start() leaves the messages in S as they are, so the last test's conversation would still be
  // here, and the row numbers below would be wrong.
  $('[data-a=mAiClear]')!.click();
});

const box = () => $<HTMLTextAreaElement>('#mQuestion')!;
const rows = () => $$('#mchat > .msg');
const said = () => rows().map(words);
const offered = () => $$('#phone .questions .chip').map(words);
/**
 * Yields the busy element while an answer is under way, and the number of rows afterwards:
 * `toBe(3)` is met by greeting, question and finished answer, not by three rows of which one is
 * still busy.
 */
const answered = () => expect.poll(() => $('#mchat [aria-busy]') ?? rows().length, { timeout: 5000 });

test('an answer comes to its conversation, and leaves alone what is read and typed meanwhile', async () => {
  await userEvent.fill(box(), 'Сколько денег на счетах?');
  await userEvent.keyboard('{Enter}');
  const [greeting, question] = rows();
  await userEvent.keyboard('И сколько{Shift>}{Enter}{/Shift}мы должны');
  xUpdate('deal', DEALS[0].id, { next: 'Позвонить' });
  await drawn();
  await answered().toBe(3);
  expect(rows().slice(0, 2)).toEqual([greeting, question]);
  expect([box().value, document.activeElement]).toEqual(['И сколько\nмы должны', box()]);
  expect(said()[2]).toMatch(/₽/);
  await userEvent.clear(box());
});

test('whoever leaves the screen finds the answer there later; a new conversation begins with the greeting', async () => {
  // Nothing has been typed, so this Enter must add no row; the three rows expected below would
  // otherwise be more.
  await userEvent.keyboard('{Enter}');
  $('#phone .questions .chip')!.click();
  openScreen('home');
  // Another screen is open, so there are no rows to look at; the state has to tell when the answer
  // is complete.
  await expect.poll(() => S.mMsgs[1]?.busy, { timeout: 5000 }).toBe(false);
  openScreen('ai');
  expect(said()).toEqual([expect.stringMatching(/^Привет/), 'Что важного сегодня?', expect.stringMatching(/^Главное/)]);
  $('[data-a=mAiClear]')!.click();
  expect(said()).toHaveLength(1);
  await userEvent.click(box());
  await userEvent.keyboard('  {Enter}');
  expect(said()).toHaveLength(1);
  $('#phone .questions .chip')!.click();
  expect(said()[1]).toBe('Что важного сегодня?');
});

test('the buttons of an answer lead to screens of the phone, and ask on in the same conversation', async () => {
  await userEvent.fill(box(), 'Сколько денег на счетах?');
  await userEvent.keyboard('{Enter}');
  await answered().toBe(3);
  const { route } = S;
  $('#mchat [data-v^="go:finance"]')!.click();
  expect([S.m.screen, S.route]).toEqual(['finance', route]);
  // What any other screen asks of Mirel is answered here.
  askMirel('Состояние серверов');
  expect([S.m.screen, said()[3]]).toEqual(['ai', 'Состояние серверов']);
  expect(S.copMsgs).toEqual([]);
});

test('each role has its own greeting and questions, and finds nothing of the last one', () => {
  const all = offered();
  expect(all).toHaveLength(4);
  // One question is asked in the old role, so that there is something to lose: afterwards the
  // greeting has to stand alone.
  $('#phone .questions .chip')!.click();
  xRoleSet(5);
  openScreen('ai');
  expect(said()).toEqual([expect.stringContaining('Я вижу данные разделов, которые вам открыты')]);
  expect(offered()).not.toContain('Как дела у портфеля?');
  xRoleSet(null);
  personaSet('marketing', { silent: true });
  openScreen('ai');
  expect(said()).toEqual([expect.stringContaining('Я вижу кампании всех бизнесов, сайты и публикации. Спросите')]);
  expect(offered()).toEqual(PER()!.sugg);
});
