/*
 * Checks the keyboard and where the focus goes in the frame of the page: shortcuts, the dock,
 * layers, tabs, the sidebar and the command palette. `press` sends a made-up key event with its
 * place and its character, while `userEvent` really types where the browser itself has to move the
 * focus or fill a field. `start` gives each test a fresh page, but handlers put into `A` and the
 * size of the window outlive it, so the tests that change these put them back.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import {
  $,
  $$,
  A,
  btn,
  DRAWER,
  html,
  openDrawer,
  openModal,
  openPop,
  POP,
  patch,
  place,
  S,
  seg,
  tabsHTML,
  topModal,
} from '#kit';
import { chatSend, command, go, onKey, say } from '#shell';
import { CMD, cmdRun, search } from '#shell/palette/palette.ts';
import { resize } from '../page/resize.ts';
import { press, start, text } from './frame.ts';

beforeEach(start);

const ctrl = { ctrlKey: true };

// `code` names the place of the key and `key` the letter it types. The letters here are Cyrillic,
// so a shortcut that compared `key` would fail.
test('keys work by their place, so also under the Russian layout', () => {
  press('KeyK', 'л', ctrl);
  expect(CMD).toBeTruthy();
  press('KeyK', 'л', ctrl);
  expect(CMD).toBeNull();
  press('KeyJ', 'о', ctrl);
  expect(S.cop).toBe(true);
  expect(document.activeElement?.id).toBe('copin');

  const newTask = vi.fn();
  A.newTask = newTask;
  press('KeyN', 'т', { altKey: true });
  expect(newTask, 'the dock has the focus: the key belongs to the text').not.toHaveBeenCalled();
  // Once the focus has left the text field, the same key reaches the page and runs the action.
  (document.activeElement as HTMLElement).blur();
  press('KeyN', 'т', { altKey: true });
  expect(newTask).toHaveBeenCalledOnce();
  delete A.newTask;
});

test('the dock takes over from the palette', () => {
  press('KeyK', 'k', ctrl);
  press('KeyJ', 'j', ctrl);
  expect([CMD, document.activeElement?.id]).toEqual([null, 'copin']);
});

test('the dock gives the focus back, takes the place of the drawer, and leaves the focus to a dialog', () => {
  // The dock has to remember what had the focus when it opened, so that the second press can
  // return there.
  const item = $('#side nav button')!;
  item.focus();
  press('KeyJ', 'j', ctrl);
  press('KeyJ', 'j', ctrl);
  expect(document.activeElement).toBe(item);
  openDrawer({ title: 'Карточка' });
  press('KeyJ', 'j', ctrl);
  // Opening the dock closed the drawer, as both take the same place.
  expect([S.cop, DRAWER]).toEqual([true, undefined]);
  // Closes the dock, so that the next press opens it while a dialog is up; the focus then has to
  // stay in the dialog.
  press('KeyJ', 'j', ctrl);
  const dialog = openModal({ title: 'Правка' });
  press('KeyJ', 'j', ctrl);
  expect(S.cop).toBe(true);
  expect(document.activeElement).toBe(dialog);
});

test('the dock stays beside the screens, and gives way to them where it would cover them', async () => {
  A.toggleCop!(document.body);
  go('crm');
  expect(S.cop).toBe(true);
  // At this width the dock would cover the screen, so going to another one closes it. At the wider
  // size above it stayed open.
  await resize(1024, 640);
  go('hr');
  expect([S.cop, $('#dock')!.checkVisibility()]).toEqual([false, false]);
  // The size of the window is not reset by `start`, so it is put back here.
  await resize(1440, 900);
});

test('on the sign-in screen no key acts, but the browser does not get it either', () => {
  A.logout!(document.body);
  // `press` returns what `dispatchEvent` does, and that is false once a handler has prevented the
  // browser's own action.
  expect(press('KeyK', 'k', ctrl), 'default prevented').toBe(false);
  press('KeyJ', 'j', ctrl);
  // Without a focused field the question mark cannot be taken for typing, so only the sign-in
  // screen holds the help back.
  (document.activeElement as HTMLElement).blur();
  press('Slash', '?');
  expect([CMD, S.cop, topModal()]).toEqual([null, false, undefined]);
});

test('Escape closes one layer at a time, from the top', () => {
  A.toggleCop!(document.body);
  openDrawer({ title: 'Карточка' });
  openModal({ title: 'Правка' });
  openPop($('#main')!, 'Меню');
  A.cmdk!(document.body);
  // Counts the layers still open. Five are opened, so one press has to leave 4, the next 3, and so
  // on down to 0.
  const open = () => [CMD, POP, topModal(), DRAWER, S.cop].filter(Boolean).length;
  for (const left of [4, 3, 2, 1, 0]) {
    press('Escape', 'Escape');
    // A key held down repeats; such an event must not close a second layer.
    press('Escape', 'Escape', { repeat: true });
    expect(open()).toBe(left);
  }
});

test('the palette keeps the focus, also above a dialog', async () => {
  openModal({ title: 'Правка' });
  A.cmdk!(document.body);
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement?.closest('.palette')).toBeTruthy();
  press('Escape', 'Escape');
});

test('a tick box that has the focus leaves the keys to the page', () => {
  place($('#view')!, html`<input type="checkbox">`);
  $('#view input')!.focus();
  // On the Russian layout the question mark is typed with Shift and 7, so this shortcut goes by
  // the character and not by the place.
  press('Digit7', '?', { shiftKey: true });
  expect(topModal()?.ariaLabel).toBe('Горячие клавиши');
});

test('a closed list keeps the letters, by which it is searched, and leaves the other keys to the page', () => {
  const heard: string[] = [];
  // The same handler is registered for a bare letter, a punctuation key and a letter with Ctrl;
  // only the bare letter is missing from `heard`, because the focused list needs it.
  for (const key of ['KeyQ', 'Slash', 'Ctrl+KeyQ']) onKey(key, () => heard.push(key));
  place($('#view')!, html`<select aria-label="Воронка"></select>`);
  $('#view select')!.focus();
  press('KeyQ', 'й');
  press('Slash', '.');
  press('KeyQ', 'й', { ctrlKey: true });
  expect(heard).toEqual(['Slash', 'Ctrl+KeyQ']);
});

test('the list of keys names only those that do something', () => {
  const listed = () => {
    // Opens the list again for each reading, since adding `newTask` to `A` decides whether its
    // line is there.
    A.shortcuts!(document.body);
    return $$('.keys p').map((line) => line.firstChild!.textContent);
  };
  expect(listed()).not.toContain('Новая задача');
  A.newTask = () => {};
  expect(listed()).toContain('Новая задача');
  delete A.newTask;
});

test('of tabs, and of values side by side, one is a stop for Tab, and the arrows choose the others', async () => {
  const now = { t: 'б', v: '2' };
  // Draws both groups from `now`, so choosing a value redraws the very element that has the focus,
  // and the arrows go on only if the focus survives that.
  const draw = () => {
    const tabs = ['а', 'б', 'в'].map((id) => [id, id] as const);
    const sizes = ['1', '2', '3'].map((v) => [v, v] as const);
    patch($('#view')!, html`${tabsHTML(tabs, now.t, { a: 'testPick' })}${seg(sizes, now.v, 'testPick')}`);
  };
  A.testPick = ({ dataset: { t, v } }) => {
    // Both groups share one action: a tab carries `t`, a value carries `v`.
    Object.assign(now, t ? { t } : { v });
    draw();
  };
  draw();
  // Starts just before the tabs, so that the first Tab enters them.
  $('#view')!.focus();
  const way: unknown[] = [];
  for (const key of ['Tab', 'ArrowRight', 'ArrowRight', 'Tab', 'ArrowDown', 'Home']) {
    await userEvent.keyboard(`{${key}}`);
    way.push(document.activeElement?.textContent);
  }
  // Tab lands on the chosen tab, the right arrow goes on and wraps from the last to the first, and
  // the next Tab leaves for the chosen value of the other group. There the down arrow works like
  // the right one, and Home goes to the first.
  expect(way).toEqual(['б', 'в', 'а', '2', '3', '1']);
  expect(now).toEqual({ t: 'а', v: '1' });
  delete A.testPick;
});

test('a sidebar that slides in has the focus until the person goes on to the page', async () => {
  // At this width the sidebar is hidden until its button opens it.
  await resize(800, 640);
  const button = $('#top .open-side')!;
  button.focus();
  button.click();
  expect(document.activeElement?.closest('#side')).toBeTruthy();
  press('Escape', 'Escape');
  expect([S.sideOpen, document.activeElement]).toEqual([false, button]);
  button.click();
  // Moving the focus to the page closes the sidebar without pulling the focus back to the button,
  // unlike Escape.
  $('#view')!.focus();
  expect([S.sideOpen, document.activeElement]).toEqual([false, $('#view')]);
  await resize(1440, 900);
});

const none = () => {};
/**
 * The four entries that match the full name stand here in the reverse of the order expected below,
 * so the result shows ranking and not the order of input.
 */
const items = [
  command('Разделы', 'box', 'CRM', 'Раздел', none, 'сделки клиенты'),
  command('Разделы', 'box', 'CRM: Доска', 'Вкладка', none),
  command('Действия', 'plus', 'Новая задача', 'Действие', none),
  command('Сделки', 'contact', 'Ясень: Поставка мебели', '12 млн ₽', none),
  command('Публикации', 'news', 'Как выбрать сорт', 'Публикация', none, 'Анна Берестова'),
  command('Сделки', 'contact', 'Подарки: Анна Берестова', '1 млн ₽', none),
  command('Доступы', 'user', 'Анна Берестова (BI)', 'Доступ', none),
  command('Сотрудники', 'user', 'Анна Берестова', 'Аналитик', none),
  ...Array.from({ length: 60 }, (_, i) => command('Товары', 'box', `Лампа ${i}`, 'Товар', none)),
];

// An empty search offers sections and actions, without tabs or records. Otherwise every typed word
// has to match, in any order or case, in the label or the extra words. An exact label comes first,
// then one that begins with the text, one that contains it, and last a match in the extra words.
// The line for asking a question closes the list, and after a leading question mark it is the only
// one.
test.each([
  ['', ['CRM', 'Новая задача']],
  ['МЕБЕЛИ ясень', ['Ясень: Поставка мебели', 'Спросить Mirel: «МЕБЕЛИ ясень»']],
  ['клиенты', ['CRM', 'Спросить Mirel: «клиенты»']],
  ['ясень лампа', ['Спросить Mirel: «ясень лампа»']],
  [
    'анна берестова',
    [
      'Анна Берестова',
      'Анна Берестова (BI)',
      'Подарки: Анна Берестова',
      'Как выбрать сорт',
      'Спросить Mirel: «анна берестова»',
    ],
  ],
  ['?', ['Спросить Mirel: …']],
  ['? кто должен', ['Спросить Mirel: кто должен']],
])('the palette finds by %j', (typed, labels) => {
  expect(search(items, typed).map(({ label }) => label)).toEqual(labels);
});

test('the palette shows forty lines at most', () => {
  // Sixty entries match; forty of them are kept and the line for asking a question makes 41.
  expect(search(items, 'лампа')).toHaveLength(41);
});

test('the palette goes where the arrows lead', async () => {
  A.cmdk!(document.body);
  await userEvent.keyboard('персонал');
  expect($$('[role=option]').map((line) => line.querySelector('span')!.textContent)).toContain('Персонал');
  // Two lines are listed. Down goes to the question, Up returns to the section, and the second Up
  // has to stay there, since wrapping round would make Enter ask the question.
  await userEvent.keyboard('{ArrowDown}{ArrowUp}{ArrowUp}{Enter}');
  expect(S.route).toBe('hr');
  expect(CMD).toBeNull();
});

test('the palette says what is found, and its list holds nothing but that', async () => {
  A.cmdk!(document.body);
  await userEvent.keyboard('персонал');
  // The line for asking a question is listed but not counted as found.
  expect(text('.palette [role=status]')).toBe('Найдено: 1');
  // The visible group headings are hidden from assistive technology, so each option carries its
  // group as a description instead.
  const seen = $$('.palette .list > :not([aria-hidden])');
  expect(seen.map(({ role, ariaDescription }) => [role, ariaDescription])).toEqual([
    ['option', 'Разделы'],
    ['option', 'Mirel'],
  ]);
  press('Escape', 'Escape');
});

test('a question goes to the dock as text', () => {
  A.cmdk!(document.body);
  const input = $<HTMLInputElement>('.palette input')!;
  input.value = '? <img src=x>';
  input.dispatchEvent(new Event('input', { bubbles: true }));
  // Replaces the sending with one that only shows the question in the chat, so no answer is
  // needed.
  chatSend.now = (chat, question) => say(chat, { me: true, text: question });
  cmdRun(0);
  expect(S.cop).toBe(true);
  // The leading mark is cut off and the rest appears letter by letter; had it been read as markup,
  // there would be no text to find.
  expect(text('.msg.me')).toBe('<img src=x>');
});

test('a hasty second click on a primary button does nothing', async () => {
  const pay = vi.fn();
  A.pay = pay;
  place($('#view')!, html`${btn('Оплатить', { cls: 'pri', a: 'pay' })}${btn('Ещё', { a: 'pay' })}`);
  // A double click sends two clicks. The primary button lets one through and the plain one both,
  // so the count goes from 1 to 3.
  await userEvent.dblClick($('#view .pri')!);
  expect(pay).toHaveBeenCalledOnce();
  await userEvent.dblClick($('#view .btn:not(.pri)')!);
  expect(pay).toHaveBeenCalledTimes(3);
  delete A.pay;
});
