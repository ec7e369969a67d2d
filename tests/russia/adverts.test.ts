/*
 * Takes adverts through the ads tab of the Russian section: getting a token, publishing,
 * reporting, copying and sorting. Data is reset and the tab opened before each test, since the
 * tests change records with fixed ids. Changes go through offered actions or through statuses set
 * by hand. What the screen says is read after waiting for it to be drawn.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import type { Advert } from '#data';
import { $$ } from '#kit';
import { DB, undo, xCreate, xDelete, xDup, xGet, xSetStatus, xUpdate } from '#records';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act, offered, said } from '../record-types/by-hand.ts';

const advert = (id: string) => xGet('ruad', id)!;
/**
 * Returns the status the record ended up with, which may differ from the one asked for: 'ready'
 * without a token becomes 'blocked'.
 */
const choose = (id: string, st: Advert['st']) => {
  xSetStatus('ruad', id, st, { byHand: true });
  return advert(id).st;
};

beforeEach(() => {
  DB.reset();
  start('ru', { tab: 'ads' });
});

test('an advert gets its token, is shown and reported', () => {
  act('ruad', advert('КР-33'), 'Получить ERID');
  const { erid } = advert('КР-33');
  // Eleven letters and digits, without the look-alikes 0, 1, I, O and l.
  expect(erid).toMatch(/^[A-HJ-NP-Za-km-z2-9]{11}$/);
  expect(said().at(-1)).toContain(`ERID ${erid}.`);
  expect(advert('КР-33')).toMatchObject({ ord: 'ОРД Яндекса', st: 'ready' });
  act('ruad', advert('КР-33'), 'Опубликовать');
  expect(advert('КР-33')).toMatchObject({ st: 'live', act: 'due' });
  expect(offered('ruad', advert('КР-33'))).toEqual(['Передать отчёт в ОРД']);
  act('ruad', advert('КР-33'), 'Передать отчёт в ОРД');
  expect(advert('КР-33').act).toBe('sent');

  act('ruad', advert('КР-32'), 'Получить ERID');
  expect(advert('КР-32').ord).toBe('ОРД VK');
  expect(advert('КР-32').erid).not.toBe(erid);
});

test('nobody can say that there is a token where there is none, and whatever is shown has to be reported', () => {
  expect(offered('ruad', advert('КР-32'))).toEqual(['Получить ERID']);
  // The array is evaluated from left to right, so the report is read after both changes of status.
  expect([choose('КР-32', 'ready'), choose('КР-32', 'live'), advert('КР-32').act]).toEqual(['blocked', 'live', 'due']);
  // Shown anew by hand.
  expect([choose('КР-31', 'done'), choose('КР-31', 'live'), advert('КР-31').act]).toEqual(['done', 'live', 'due']);
  // One undo takes back the status and the report it made due together.
  undo();
  expect(advert('КР-31')).toMatchObject({ st: 'done', act: 'sent' });
});

test('the screen names what lacks a token, except for drafts', async () => {
  // Undefined if the note or its phrase is missing, which the last expectation relies on.
  const named = () => /без ERID: (.*?)\. Каждый/.exec(text('#view .note') ?? '')?.[1];
  expect(named()).toBe('Открытие кофейни на Мясницкой');
  expect(choose('КР-33', 'done')).toBe('done');
  await drawn();
  expect(named()).toBe('Открытие кофейни на Мясницкой, Обзор наушников TWS Pro у блогера');
  xUpdate('ruad', 'КР-33', { st: 'draft' });
  act('ruad', advert('КР-32'), 'Получить ERID');
  await drawn();
  expect(named()).toBeUndefined();
});

test('a copy is another advert: it has neither the token nor the id of a former one', () => {
  // The highest id is freed first, to show that КР-34 isn't given out again.
  xDelete('ruad', 'КР-34');
  expect(xCreate('ruad', { n: 'Баннер' }).id).toBe('КР-35');
  expect(xDup('ruad', 'КР-31')).toMatchObject({ id: 'КР-36', st: 'draft', act: '' });
  expect(advert('КР-36').erid || '').toBe('');
});

test('the list sorts by the day on which an advert begins', async () => {
  $$<HTMLElement>('#view th button')
    .find((el) => words(el) === 'Период')!
    .click();
  await drawn();
  expect($$('#view [data-x] b').map(words)).toEqual([
    'Баннер Tarvik Club',
    'Осеннее меню: тыквенный латте',
    'Открытие кофейни на Мясницкой',
    'Обзор наушников TWS Pro у блогера',
  ]);
});
