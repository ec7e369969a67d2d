/*
 * Checks that roles with fewer rights can neither change trade data nor read names they may not
 * see. Both tests first collect what the default user gets, then switch the role with
 * `personaApply` and compare. The role and the data are shared by the whole page, so they are put
 * back after each test.
 */
import { afterEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { OC_MAP, OC_PLAN, VSDS, WAYBILLS } from '#data';
import { $$, run, S } from '#kit';
import { DB, ENT } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { closeAll, go, MODS } from '#shell';
import { forecast } from '#trade/payment-calendar/forecast.ts';

S.logged = true;
afterEach(() => {
  closeAll();
  personaApply();
  DB.reset();
});

/** All that people can change there. */
const everything = (): string =>
  JSON.stringify([...Object.values(ENT).map((type) => type!.rows()), OC_MAP, OC_PLAN, VSDS, WAYBILLS]);

test.each(['cafe', 'client'])('a %s changes nothing of trade, whichever action is called', async (role) => {
  // Buttons are collected before the role changes, since a restricted user may not get to see
  // them. The map keeps one button for each action, the last one found.
  const buttons = new Map<string, HTMLElement>();
  for (const id of ['trade', 'whdocs', 'onec', 'gov'] as const)
    for (const [tab] of MODS[id]!.tabs!) {
      go(id, tab);
      // Lists of records have tests of their own.
      for (const button of $$('#view [data-a]:not([data-a=go], record-list *)')) buttons.set(button.dataset.a!, button);
    }
  // Without this, an empty collection would let the test pass with nothing tried.
  expect([...buttons.keys()]).toEqual(expect.arrayContaining(['needOrder', 'trRemind', 'ocFix', 'vsdBurn', 'epdNext']));
  personaApply(role);
  const before = everything();
  for (const [action, button] of buttons) {
    run(action, button);
    // Some actions ask first; pressing the main button of the dialog makes sure that a change
    // isn't merely waiting for an answer.
    $$('.modal .pri').at(-1)?.click();
    closeAll();
  }
  expect(everything()).toBe(before);
});

test('the payment calendar has the sums of the holding, but names only what the user may see', () => {
  const planned = () => forecast().flatMap(({ income, costs }) => [...income, ...costs]);
  const sums = () => planned().map(({ sum }) => sum);
  const all = sums();
  const named = () => planned().some(({ text }) => /СЧ-|Оффер|поставщику Shenzhen/.test(text));
  // The names have to be found for the default user, or their absence later would prove nothing.
  expect(named()).toBe(true);
  personaApply('trader');
  // The sums are compared in order and number, so an entry whose name is hidden has to stay in the
  // forecast under another text.
  expect([sums(), named()]).toEqual([all, false]);
});
