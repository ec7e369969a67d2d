/*
 * Drives the list of deals and the card of a single deal on the phone, and checks that filters,
 * stages, undo, rights and deletion agree with the records. The helpers query the page anew at
 * each call, because a change redraws it and elements held from before may be stale. Tests that
 * change a stage wait for `drawn` before they read the steps. The records are reset before each
 * test, and the role override is dropped after it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { DEALS, type Deal, PERMS } from '#data';
import { $, $$, S } from '#kit';
import { mgo } from '#phone/shell/navigation.ts';
import { DB, RECENT, XS, xDelete, xUpdate } from '#records';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => {
  DB.reset();
  // The stage filter is set to all here because a test may leave another one chosen, as the first
  // one does with the lost deals.
  start('dashboard', { device: 'mobile', mCrm: 'all' });
});
afterEach(() => {
  XS.asRole = null;
});

const deal = (id: string): Deal => DEALS.find((r) => r.id === id)!;
/**
 * A chip's text ends with its count, as in "Все 15", so only the beginning can be compared.
 */
const chip = (label: string) => $$('.m-body .chip').find((el) => words(el).startsWith(label))!;
const listed = () => $$('.m-body [data-a=mGo][data-v=deal]').length;
const steps = () => $$('.m-body .steps > li');
/**
 * Counts the finished steps and the present one together: the second stage gives 2 marks, the
 * fourth gives 4, and a lost deal none.
 */
const marked = () => steps().filter((el) => el.matches('.done, [aria-current]'));

test('lost deals stand under their stage alone, and each stage tells how many it has', () => {
  xUpdate('deal', 'D-1048', { stage: 'lost', lostWhy: 'Нет бюджета' });
  mgo('crm');
  expect(text('.m-head p')).toBe('12 в работе на 479,9 млн ₽');
  // There are 16 deals in all. The lost one is left out under this chip, so both the label and the
  // list say 15, while the head counts just the 12 in work.
  expect([words(chip('Все')), listed()]).toEqual(['Все 15', 15]);
  for (const label of ['Лид', 'Квалификация', 'Предложение', 'Переговоры', 'Выиграна', 'Проиграна']) {
    chip(label).click();
    expect(words(chip(label))).toBe(`${label} ${listed()}`);
  }
  // The loop ends on the chip of the lost deals, and that filter is still on here. It also stays
  // on below, which is why the list is empty once the deal goes back to an earlier stage.
  expect([listed(), text('.m-body [data-v=deal] small')]).toEqual([1, 'Motoriva, Проиграна']);
  xUpdate('deal', 'D-1048', { stage: 'lead' });
  mgo('crm');
  expect(text('.m-body .empty')).toBe('На этом этапе пока пусто');
});

test('the chosen business says which deals there are', () => {
  S.biz = 'cafe';
  mgo('crm');
  const cafe = DEALS.filter(({ biz }) => biz === 'cafe').length;
  expect([listed(), words(chip('Все'))]).toEqual([cafe, `Все ${cafe}`]);
});

test('a press on a stage moves the deal there, and on the present one does nothing', async () => {
  const r = deal('D-1042');
  mgo('deal', r.id);
  expect(RECENT[0]).toEqual({ t: 'deal', id: r.id });
  const { length } = $$('.toast');
  // Index 3 is the stage the deal already has. The number of toasts was taken before, so an
  // unchanged number shows that the press saved nothing.
  $('button', steps()[3])!.click();
  expect($$('.toast')).toHaveLength(length);
  $('button', steps()[1])!.click();
  await drawn();
  expect([r.stage, r.prob, marked().length]).toEqual(['qual', 30, 2]);
  expect(words($$('.toast').at(-1))).toContain('Оснащение 12 магазинов: Квалификация');
  // Taking the move back must restore the probability with the stage: 70 became 30 on the move and
  // has to be 70 again.
  $$('.toast button').at(-1)!.click();
  await drawn();
  expect([r.stage, r.prob, marked().length]).toEqual(['nego', 70, 4]);
});

test('a lost deal says why, and any stage returns it to work', async () => {
  const r = deal('D-1043');
  xUpdate('deal', r.id, { stage: 'lost', lostWhy: 'Нет бюджета' });
  mgo('deal', r.id);
  expect([marked(), text('.note.err')]).toEqual([
    [],
    'Проиграна: Нет бюджета. Выберите этап, чтобы вернуть сделку в работу',
  ]);
  // Returning a deal to work sets the probability of the stage, here 50, and must also clear the
  // reason for the loss.
  $('button', steps()[2])!.click();
  await drawn();
  expect([r.stage, r.prob, r.lostWhy, marked().length]).toEqual(['prop', 50, undefined, 3]);
});

test('who may only look changes nothing', () => {
  // The override is an index into the list of rights, so this picks the first role that can only
  // read the CRM.
  XS.asRole = PERMS.CRM.indexOf('read');
  mgo('crm');
  expect($('.m-fab')).toBeNull();
  mgo('deal', 'D-1042');
  expect(text('.m-nav h1')).toBe('D-1042');
  expect($$('.m-body :is([data-a=xDealStage], [data-a=xActRun]), .m-nav [data-a=xActEdit]')).toEqual([]);
});

test('a deal that is gone is not replaced by another one', () => {
  mgo('deal', 'D-0');
  expect(text('.m-body .empty b')).toBe('Сделка не найдена');
});

test.each(['deal', 'xd'])('whoever deletes a deal on the screen "%s" is back among the others', async (screen) => {
  // The list is opened first so that it lies in the stack of screens. With "xd" the stack also
  // holds the card of the deleted deal, which has to be skipped on the way back.
  mgo('crm');
  mgo('deal', 'D-1042');
  if (screen === 'xd') mgo('xd', 'deal|D-1042');
  xDelete('deal', 'D-1042');
  await drawn();
  expect([S.m.screen, listed()]).toEqual(['crm', 15]);
});
