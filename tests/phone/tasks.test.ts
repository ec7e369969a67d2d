/*
 * Checks the daily work on the phone: ticking off and adding tasks, deciding on approvals, and
 * turning a scanned receipt into a document. The tests press what the screen offers, fill in forms
 * with `answer`, and then look for the result in the shared lists, where new entries stand first.
 * Since a press changes the records at once but the page is drawn later, `drawn` or polling comes
 * between a change and reading the screen. The role is set back to the owner after each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { APPR_LOG, APPROVALS, DOCS, ME, PAYMENTS, PEOPLE, TASKS, TAX, VD } from '#data';
import { $, $$, closeModal, dateStr, putText, S } from '#kit';
import { mgo } from '#phone/shell/navigation.ts';
import { current, formOf, xMeta } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { answer, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';

beforeEach(() => start('dashboard', { device: 'mobile' }));
afterEach(() => personaSet('owner', { silent: true }));

const click = (selector: string) => $(selector)!.click();
const titles = () => $$('.m-body .tick ~ .lead-on b').map(words);

test('a task is ticked off in the list, and returned to where it stood', async () => {
  mgo('tasks');
  // The task is found through the first title on the screen, so the test follows whatever order
  // the list has.
  const r = TASKS.find(({ t }) => t === titles()[0])!;
  // `parseInt` stops at the first character that is not a digit, which takes the count out of a
  // text such as "5 в работе".
  const [before, open] = [r.st, Number.parseInt(text('.m-head p')!, 10)];
  click('.tick');
  await drawn();
  expect(r.st).toBe('done');
  expect(text('.m-head p')).toBe(`${open - 1} в работе`);
  click('.toast button');
  await drawn();
  // Taking back must restore the status the task had before, whichever it was, and not simply
  // reopen it.
  expect(r.st).toBe(before);
  expect($('.tick')!.ariaChecked).toBe('false');
});

test('a new task needs a title, and stands first in the list', async () => {
  mgo('tasks');
  click('[data-a=mNewTask]');
  // The empty answer must leave the form open with a message, so that the next answer goes into
  // the same form.
  answer();
  expect(text('.modal [data-wrap=t] .fh')).toBe('Напишите, что нужно сделать');
  answer({ t: 'Позвонить в банк', days: 3, p: 1 });
  await drawn();
  expect(TASKS[0]).toMatchObject({ t: 'Позвонить в банк', st: 'todo', who: ME.name, p: 1, due: dateStr(3), cl: [] });
  expect(titles()[0]).toBe('Позвонить в банк');
  click('.toast button');
  expect(text('.m-nav h1')).toBe(TASKS[0].id);
});

test('the detailed form goes on with what was entered for a new task', () => {
  mgo('tasks');
  click('[data-a=mNewTask]');
  putText($('.modal [data-fk=t] input')!, 'Договор аренды');
  // The option with an empty value means no due date, and must reach the detailed form as an empty
  // string. The priority is left alone and arrives as 2.
  click('.modal [data-fk=days] [value=""]');
  click('[data-a=mNewTaskFull]');
  const form = formOf($('[data-fk=desc]'))!;
  expect(['t', 'due', 'p'].map((k) => current(form, k))).toEqual(['Договор аренды', '', 2]);
  closeModal();
  // The short form is excluded by its class, so this heading belongs to the question asked on
  // closing. It shows that the values carried over count as unsaved input.
  expect(text('.modal:not(.m-form) h2'), 'nothing is lost with the form').toBe('Выйти без сохранения?');
});

test('others than the owner have their own tasks alone', () => {
  personaSet('cto', { silent: true });
  // The page is started again after the change of role, and the comparison of names below makes
  // sure that the user really is another one.
  start('dashboard', { device: 'mobile' });
  mgo('tasks');
  expect(ME.name).not.toBe(PEOPLE[0].name);
  expect(titles()).toEqual(TASKS.filter(({ who }) => who === ME.name).map(({ t }) => t));
});

test('a decision is taken at once, and whoever presses twice decides on nothing else', async () => {
  // `elementFromPoint` needs the real layout, so the styles are on for this test and are switched
  // off again at its end.
  for (const sheet of document.styleSheets) sheet.disabled = false;
  mgo('approvals');
  const waiting = APPROVALS.map(({ id }) => id);
  const [button] = $$('[data-a=apprOk]');
  // The place is noted before the press, because the button goes away with its request. Eight
  // pixels inwards lie safely within it.
  const { left, top } = button.getBoundingClientRect();
  const pressed = () => document.elementFromPoint(left + 8, top + 8)?.closest('[data-a]');
  expect(pressed()).toBe(button);
  button.click();
  // The second press hits the same button, whose request is already decided. The list must have
  // lost just its first entry.
  button.click();
  expect(APPROVALS.map(({ id }) => id)).toEqual(waiting.slice(1));
  // For about 300 milliseconds, looked at every 50, nothing that can be pressed may lie under the
  // finger. Otherwise a quick second press would decide on the next request.
  for (let i = 0; i < 6; i++) {
    await new Promise((done) => setTimeout(done, 50));
    expect(pressed()).toBeFalsy();
  }
  // Then the next one is there.
  await expect.poll(pressed).toBe($('[data-a=apprOk]'));
  for (const sheet of document.styleSheets) sheet.disabled = true;
});

test('a payment is approved, and turned down with a reason, where the desktop does so', async () => {
  mgo('approvals');
  const request = APPROVALS.find(({ pay }) => pay)!;
  const payment = PAYMENTS.find(({ id }) => id === request.pay)!;
  click(`[data-a=apprOk][data-id="${request.id}"]`);
  mgo('tasks');
  expect(payment.st).toBe('sent');
  mgo('approvals');
  // The approved request has left the list, so the first entry now is another one that still
  // waits.
  const { id, t } = APPROVALS[0];
  click(`[data-a=apprNo][data-id="${id}"]`);
  answer({ why: 'Нужны документы', note: 'Счёт' });
  // The chosen reason and the free note are joined into one text with a colon.
  expect(APPR_LOG[0]).toMatchObject({ t, dec: 'no', reason: 'Нужны документы: Счёт' });
});

test('a scanned receipt becomes a document', async () => {
  // The task list is opened first so that there is a screen to return to once the document is
  // made.
  mgo('tasks');
  mgo('scan');
  click('[data-a=mScan]');
  await expect.poll(() => $('[data-a=mScanOk]')).toBeTruthy();
  const n = DOCS.length;
  const button = $('[data-a=mScanOk]')!;
  button.click();
  // Both presses go to the same button, and only one document may come of them.
  button.click();
  expect(DOCS.length).toBe(n + 1);
  expect(DOCS[0]).toMatchObject({ cp: VD.co, sum: 137_400, st: 'draft', date: dateStr(0) });
  const vat = Math.round(TAX.vatIn(137_400, TAX.docVat()));
  // Stripping all but the digits makes the check independent of spaces and signs. What remains is
  // the sum, the tax rate and the rounded tax, written one after another.
  expect(xMeta('doc', DOCS[0].id).h[0].text!.replace(/\D/g, '')).toBe(`137400${TAX.docVat()}${vat}`);
  expect(said()).toEqual(['Расход создан и отправлен в 1С']);
  expect(S.m.screen).toBe('tasks');
});
