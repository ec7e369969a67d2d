/*
 * Checks how documents of conformity decide whether goods may be sold. The state of a document and
 * the ban on goods are tested directly at first. Then the catalogue, the checkout and the register
 * have to agree with them, after a document is replaced as well as before.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { certSt, lacksPapers } from '#record-types/stock/certificates.ts';
import '../page/whole.ts';
import { RUCERT } from '#data';
import { $, closeModal, dateStr, run, S, topModal } from '#kit';
import { DB, xCreate, xGet, xUpdate } from '#records';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act, answer, said } from '../record-types/by-hand.ts';

const AURA = 'Увлажнитель воздуха Aura';

beforeEach(() => {
  DB.reset();
  start('ru', { tab: 'certs' });
});
afterEach(() => closeModal(true));

// The last day still counts, as 'soon', and 60 days are the first number without a warning. A
// stopped document stays 'stopped' whatever its date.
test.each([
  [-1, 'valid', 'expired'],
  [0, 'valid', 'soon'],
  [59, 'valid', 'soon'],
  [60, 'valid', 'valid'],
  [60, 'stopped', 'stopped'],
  [-1, 'stopped', 'stopped'],
] as const)('a document with %i days left, in the register as %s, is %s', (days, st, state) => {
  xUpdate('rucert', 'ДС-01', { to: dateStr(days), st });
  expect(certSt(xGet('rucert', 'ДС-01')!)).toBe(state);
});

// Without a document the name decides: 'Aura, белый' falls under Aura, but 'Aurum' doesn't. A
// named document counts even if the goods are called otherwise, and an unknown one bans nothing.
test.each([
  ['Увлажнитель воздуха Aura, белый', undefined, true],
  ['Увлажнитель воздуха Aurum', undefined, false],
  ['Кофе дня', 'ДС-03', true],
  ['Кофе дня', 'ДС-99', false],
  ['Робот-пылесос S8', undefined, false],
])('that %s with the document %s may not be sold is %s', (n, cert, isSo) => {
  expect(lacksPapers({ n, cert })).toBe(isSo);
});

test('goods may be sold again once they have another document, and everything says so', async () => {
  // Leaves the client's catalogue open, so the warnings of the tab are read before the first call,
  // and the tab is opened again after the last.
  const offer = () => {
    go('client', 'catalog');
    const card = $('.product[data-id="HM-2245"]')!;
    return [words($('.dotted', card)), $<HTMLButtonElement>('button', card)!.disabled];
  };
  expect(text('.note.err')).toContain(`1 л — срок истёк ${RUCERT[2].to}`);
  expect(text('.note.err')).toContain(`; ${AURA} — декларация прекращена. Кассы`);
  expect(offer()).toEqual(['Нет действующей декларации', true]);

  xCreate('rucert', { n: AURA, num: 'Д-2', to: dateStr(700), st: 'valid' });
  xCreate('rucert', { n: 'Сироп ванильный', num: 'Д-3', to: dateStr(700), st: 'valid' });
  // Goods that still refer to the expired ДС-03 may be sold too, without being given the id of the
  // new document.
  expect(lacksPapers({ n: 'Сироп', cert: 'ДС-03' })).toBe(false);
  expect(offer()).toEqual(['В наличии 7 шт.', false]);
  go('ru', 'certs');
  await drawn();
  expect([text('.note.err'), certSt(xGet('rucert', 'ДС-05')!)]).toEqual([undefined, 'replaced']);
});

test('what was in the cart before stays there until the client takes it out', () => {
  // Filled directly, because the button in the catalogue is disabled for these goods.
  S.cart = { 'HM-2245': 3, 'EL-1188': 2 };
  go('client', 'catalog');
  expect(text('.cart b')).toBe('2 позиции, 5 шт.');
  run('clCheckout');
  answer();
  // The dialog has to stay open with the reason, and the refused order must not empty the cart.
  expect([topModal()!.textContent, S.cart]).toEqual([
    expect.stringContaining(`${AURA}: нет действующей декларации`),
    { 'HM-2245': 3, 'EL-1188': 2 },
  ]);
});

test('the register answers each time, and notes when it was asked', () => {
  const ask = (id: string) => {
    act('rucert', xGet('rucert', id)!, 'Проверить в реестре Росаккредитации');
    return said().at(-1);
  };
  const { num, to } = xGet('rucert', 'ДС-02')!;
  // Asked twice, since noting the date of the check must neither take the action away nor change
  // the answer.
  expect([ask('ДС-02'), ask('ДС-02')]).toEqual(Array(2).fill(`${num}: действует до ${to}`));
  expect(xGet('rucert', 'ДС-02')!.chk).toBe(dateStr(0));
  expect(ask('ДС-03')).toMatch(/: действие закончилось .+ — товар снят с продажи на кассах и в B2B$/);
  expect(ask('ДС-05')).toMatch(/: действие прекращено — товар снят с продажи на кассах и в B2B$/);
});
