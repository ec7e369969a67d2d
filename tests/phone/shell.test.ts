/*
 * Checks the frame around the phone's screens: the stack that leads back, double presses, failing
 * screens, redraws, the gallery of all screens, a change of user, and toasts. Navigation goes
 * through the shared state `S.m`, which holds the present screen, its parameter and the stack, and
 * the page is drawn from it. Each test begins with a newly started mobile page, but roles and
 * patched screens outlive a test and are put back by the test that changed them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { AGENTS } from '#data';
import { $, $$, S, toast } from '#kit';
import { mBack, mgo, openScreen } from '#phone/shell/navigation.ts';
import { mRender } from '#phone/shell/render.ts';
import { MS } from '#phone/shell/screens.ts';
import { undoToast } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => start('dashboard', { device: 'mobile' }));

test('twenty steps lead back, and the bottom tabs begin anew', () => {
  // Opening 21 tasks from home leaves 21 earlier screens, one more than the stack keeps, so home
  // drops out. Twenty steps back reach LM-0, and the last one finds an empty stack and stays
  // there.
  const way = Array.from({ length: 21 }, (_, i) => `LM-${i}`);
  for (const id of way) mgo('task', id);
  for (const _ of way) mBack();
  expect([S.m.screen, S.m.p]).toEqual(['task', 'LM-0']);
  mgo('more');
  $('[data-a=mTab][data-v=tasks]')!.click();
  expect([S.m.screen, S.m.stack, $('[data-a=mBack]')]).toEqual(['tasks', [], null]);
});

test('who presses twice does nothing on the screen that has come, but for going back twice', () => {
  // The browser counts quick presses in `detail`: 1 for the first, 2 for the second of a double
  // press. A plain `click()` can't set it, so the event is built by hand.
  const press = (selector: string, detail: number) =>
    $(selector)!.dispatchEvent(new MouseEvent('click', { detail, bubbles: true, cancelable: true }));
  const wasOn = AGENTS[0].on;
  mgo('more');
  press('.m-body [data-v=agents]', 1);
  // This second press falls on a switch of the screen that the first press has opened, and must
  // not turn it. A new single press does.
  press('.m-body .sw', 2);
  expect(AGENTS[0].on).toBe(wasOn);
  press('.m-body .sw', 1);
  expect(AGENTS[0].on).toBe(!wasOn);
  // Two more screens now lie above the agents. Both presses on the way back count, although the
  // second has a `detail` of 2, and so they end at the agents.
  mgo('finance');
  mgo('erp');
  press('[data-a=mBack]', 1);
  press('[data-a=mBack]', 2);
  expect(S.m.screen).toBe('agents');
});

test('what is unknown leads home, and a screen that fails leaves the way back', () => {
  mgo('nowhere');
  expect(S.m.screen).toBe('home');
  const { render } = MS.scan!;
  // The failure is expected, so the mock keeps it out of the output and counts that it was
  // reported exactly once.
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  MS.scan!.render = () => {
    throw new Error('no camera');
  };
  mgo('scan');
  expect(text('.m-body .empty')).toBe('Экран не загрузился');
  expect(told).toHaveBeenCalledOnce();
  // The table of screens is shared by the tests, so the real `render` must return before anything
  // else opens this screen.
  MS.scan!.render = render;
  told.mockRestore();
  $('[data-a=mBack]')!.click();
  expect(S.m.screen).toBe('home');
});

test('a redraw leaves alone what somebody is typing', () => {
  mgo('ticket', 'T-9921');
  const field = $<HTMLTextAreaElement>('#mTktText')!;
  field.focus();
  field.value = 'Добрый день';
  // A redraw could keep the text and still lose the focus or the caret, so all three are compared.
  // The selection starts at 3, not at the end where assigning the value puts the caret.
  field.setSelectionRange(3, 5);
  mRender();
  expect([document.activeElement, field.value, field.selectionStart]).toEqual([field, 'Добрый день', 3]);
});

test('the pictures of all screens can not be used, and are not found by what looks for the screen', async () => {
  openScreen('more');
  $('[data-a=mAll][data-v=all]')!.click();
  // The pictures appear bit by bit, hence the polling. They must lose their actions and ids, or a
  // query meant for the real screen could find a copy instead.
  await expect.poll(() => $$('.m-shot .m-body').length).toBeGreaterThan(2);
  await expect.poll(() => $$('.m-shot :is([data-a], [data-live], [id])').length).toBe(0);
  expect($$('.m-shot > :not([inert])')).toEqual([]);
  $('.m-all [data-v=notifs]')!.click();
  expect([S.m.all, S.m.screen]).toEqual([false, 'notifs']);
});

test('the next user begins at the start', () => {
  mgo('task', 'LM-1');
  personaSet('sales', { silent: true });
  expect([S.m.screen, S.m.stack]).toEqual(['h_home', []]);
  // The role outlives the test, and `beforeEach` doesn't set it.
  personaSet('owner', { silent: true });
});

test('whatever follows, each of several actions can be taken back for its time', async () => {
  const [first, second] = [vi.fn(), vi.fn()];
  undoToast('Первая задача готова', first);
  undoToast('Вторая задача готова', second);
  await drawn();
  toast('Сообщение');
  await drawn();
  toast('Ещё одно');
  // A plain message gives way to the next one, so "Сообщение" is gone. The two that can be taken
  // back stay, each with its own callback.
  expect($$('.toast p').map(words)).toEqual(['Первая задача готова', 'Вторая задача готова', 'Ещё одно']);
  $$('.toast button')[0].click();
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 0]);
  expect($$('.toast button').length).toBe(1);
});

test.each([true, false])('the desktop looks as before once the phone has been shown, signed in: %s', (logged) => {
  start('dashboard', { device: 'desktop', logged });
  const rules = [...document.styleSheets].map((sheet) => [...sheet.cssRules] as CSSStyleRule[]);
  // The phone's style sheet is recognised by its rule for `.m-body`. Of its top-level selectors,
  // only those for the page itself may match something on the desktop. Rules without a selector,
  // such as media queries, are filtered out.
  const own = rules.find((all) => all.some(({ selectorText }) => selectorText === '.m-body'))!;
  const met = own.map(({ selectorText }) => selectorText).filter((selector) => selector && $(selector));
  expect(met).toEqual(['body', 'html']);
});
