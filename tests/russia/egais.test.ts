/*
 * Checks the ЕГАИС tab: waybills, kegs in the warehouse and on the trading floor, and the journal
 * of sales. Actions are run by name, and the result is read from the tables on the screen. Some
 * tests restart the records as well, so that what was decided has to come from storage. The last
 * two tests are about personas: what they can change here, and which sections the search offers
 * them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { POS_RC } from '#data';
import { $, $$, element, html, run, topModal } from '#kit';
import { DB } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { cmdItems, go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { figures, text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { answer, said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';

const LIGHT = 'Пиво светлое нефильтрованное, кег 30 л';
const DARK = 'Пиво тёмное, кег 30 л';
const WAYBILL = 'ТТН-0001842';

/**
 * Runs the action without its button, so it can also be tried where the button is disabled or has
 * gone.
 */
const pressed = async (action: string, id = WAYBILL) => {
  run(action, element(html`<i data-id="${id}"></i>`));
  await drawn();
};
const row = (id = WAYBILL) => words($$('#view tr').find((el) => words(el).startsWith(id)));

/** How much of a product lies in the warehouse and on the trading floor. */
const stock = (product: string) =>
  $$('#view .dense').map((el) => words($$('td', el).find((name) => words(name) === product)?.nextElementSibling));

beforeEach(() => {
  DB.reset();
  start('gov', { tab: 'egais' });
});
afterEach(() => {
  // One test stops the clock and others change the persona. Both are put back here even if an
  // expectation fails.
  vi.useRealTimers();
  personaApply('');
});

test('an accepted waybill fills the warehouse once, also after the next start', async () => {
  expect([figures()[1], stock(LIGHT), stock(DARK)]).toEqual(['1', ['3', '1'], ['1', '']]);
  await pressed('egAccept');
  await pressed('egAccept');
  await restart();
  go('gov', 'egais');
  // The waybill brings four light kegs and two dark ones: 3 + 4 = 7 and 1 + 2 = 3. Accepting it a
  // second time adds nothing.
  expect([figures()[1], stock(LIGHT), stock(DARK)]).toEqual(['0', ['7', '1'], ['3', '']]);
  expect(row()).toMatch(/Принята$/);
});

test('a discrepancy act names whole kegs that were on the waybill, and the rest of it comes in full', async () => {
  await pressed('egDiff');
  // More than the four on the waybill, a part of a keg, and less than none. The dialog stays open
  // after each, ready for the next number.
  for (const wrong of [5, 2.5, -1]) {
    answer({ came: wrong });
    expect(text('.modal .err')).toBeTruthy();
  }
  answer({ came: 3 });
  await drawn();
  expect(row()).toContain('Пришло 3 из 4 — акт расхождений отправлен');
  // Three light kegs arrive instead of four, 3 + 3 = 6, while the dark ones come in full.
  expect([stock(LIGHT), stock(DARK)]).toEqual([
    ['6', '1'],
    ['3', ''],
  ]);
});

test('what another window has decided meanwhile stays decided', async () => {
  await pressed('egReject');
  // This dialog stays open while the waybill is accepted, as if in another window. Confirming the
  // refusal afterwards must change neither the waybill nor the stock.
  const refusal = topModal()!;
  await pressed('egAccept');
  $(':scope > footer .dangerfill', refusal)!.click();
  await drawn();
  expect(row()).toContain('Принята');
  expect(said().at(-1)).not.toBe('Отказ отправлен в ЕГАИС');
  expect(stock(LIGHT)).toEqual(['7', '1']);
});

test('a refused waybill brings nothing', async () => {
  await pressed('egReject');
  $('.modal > footer .dangerfill')!.click();
  await drawn();
  expect([row().includes('Отказ'), stock(LIGHT)]).toEqual([true, ['3', '1']]);
});

test('an opened keg goes from the warehouse to the trading floor, until none is left', async () => {
  const open = async (n: string) => {
    await pressed('egOpen');
    answer({ n });
    await drawn();
  };
  // Left open beneath the next dialog, which takes the last dark keg. The stock therefore has to
  // be checked again on submitting, not just when the list is offered.
  await pressed('egOpen');
  await open(DARK);
  // The first dialog still offers what the second has opened.
  answer({ n: DARK });
  expect(said().at(-1)).toBe(`На складе больше нет: ${DARK}`);
  expect([stock(DARK), text('#view .item')]).toEqual([
    ['0', '1'],
    `Вскрыта: ${DARK}Tarvik Café, Москва, Садовая 9 · только что`,
  ]);
  // The three light kegs of the warehouse join the one already on the floor, which makes four
  // there. With nothing left, a message takes the place of the dialog.
  for (let i = 0; i < 3; i++) await open(LIGHT);
  await pressed('egOpen');
  expect([topModal(), said().at(-1)]).toEqual([undefined, 'На складе нет кег']);
  await restart();
  go('gov', 'egais');
  expect([stock(DARK), stock(LIGHT)]).toEqual([
    ['0', '1'],
    ['0', '4'],
  ]);
});

test('the journal of sales is read off the receipts', async () => {
  const [receipt] = POS_RC;
  // Reads a figure such as '1,5 л' as the number 1.5.
  const litres = () => Number(figures()[3].replace(',', '.').replace(' л', ''));
  const before = litres();
  const beer = { n: 'Пиво светлое нефильтрованное 0,5 л', q: 2, p: 390, vol: 0.5 };
  POS_RC.unshift({ ...receipt, id: 'Ч-М-1', at: Date.now(), lines: [...receipt.lines, beer] });
  // The receipt went straight into the array, so the tab is left and opened again to draw it. Two
  // glasses of 0,5 l add exactly one litre.
  go('gov', 'mark');
  go('gov', 'egais');
  expect(litres()).toBe(before + 1);
  expect($$('#view .item').map(words)).toContain(`Продажа: ${beer.n} × 2только что · 1,0 л`);
  // The array is shared with the tests that follow, which shouldn't find this sale.
  POS_RC.shift();
});

test('each day has something in the journal, however early it is', () => {
  // Twenty minutes after midnight there has hardly been time for a sale, yet one of 1,5 l must be
  // there.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-30T00:20') });
  DB.newDay();
  go('gov', 'egais');
  expect(figures().slice(2)).toEqual(['1', '1,5 л']);
});

test('who only reads the state systems changes nothing there', async () => {
  personaApply('sales');
  go('gov', 'egais');
  const buttons = $$<HTMLButtonElement>('#pane button');
  expect(buttons.map(({ disabled }) => disabled)).toEqual(buttons.map(() => true));
  // Disabled buttons aren't enough: the actions themselves must refuse, as they can be run without
  // a button.
  await pressed('egAccept');
  await pressed('egOpen');
  expect([topModal(), stock(LIGHT)]).toEqual([undefined, ['3', '1']]);
});

test('the search of Ctrl+K leads to the sections of Russia that the user may open', () => {
  // Keeps the labels of the group 'Россия'; for entries of other groups flatMap gets an empty
  // array and drops them.
  const found = () => cmdItems().flatMap(({ g, label }) => (g === 'Россия' ? label : []));
  expect(found()).toEqual(
    expect.arrayContaining(['Юрлица и режимы в России', 'Можно ли принять возврат', 'Календарь ЕНС', 'ЕГАИС']),
  );
  personaApply('hrd');
  expect(found()).not.toContain('ЕГАИС');
  // The warehouse opens the state systems, but not the section of Russia.
  for (const persona of ['employee', 'wh']) {
    personaApply(persona);
    expect(found()).toEqual([]);
  }
});
