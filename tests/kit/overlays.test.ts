/*
 * Tests what lies above the page: popovers and menus, stacked dialogs, a drawer, toasts and the
 * checking of forms. They are opened directly or by pressing a button whose `data-a` names an
 * action in `A`, and the open ones can be seen in `POP`, `DRAWER` and `MODALS`. Much of it
 * concerns the focus: where it goes on opening, how it stays inside, and to whom it returns on
 * closing. As this state outlives a test, everything open is closed after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import {
  $,
  $$,
  A,
  btn,
  closeDrawer,
  closeModal,
  closePop,
  confirmBox,
  DRAWER,
  field,
  formVals,
  html,
  inp,
  MENUS,
  MODALS,
  menuHTML,
  openDrawer,
  openModal,
  openPop,
  POP,
  patch,
  phone,
  place,
  S,
  setModal,
  setPop,
  toast,
  topModal,
  validate,
} from '#kit';
import '#kit/styles.css';
import { pause } from '../page/pause.ts';

beforeEach(() => {
  const root = document.createElement('main');
  document.body.append(root);
});

afterEach(() => {
  closePop();
  closeDrawer();
  // Forced, because a dialog with unsaved changes would otherwise only ask and stay, and the loop
  // would not end.
  while (MODALS.length) closeModal(true);
  // Toasts stay for their time and would be counted by the next test.
  for (const el of $$('main, .toast')) el.remove();
  vi.useRealTimers();
});

const show = (...items: unknown[]) => place($('main')!, html`${items as string[]}`);

/** A button at a place in the window. */
function anchorAt(left: number, top: number): HTMLElement {
  const el = document.createElement('button');
  el.style.cssText = `position: fixed; left: ${left}px; top: ${top}px; width: 80px; height: 32px`;
  $('main')!.append(el);
  return el;
}

const tall = (height: number) => html`<div style="height: ${height}px"></div>`;

// The anchor measures 80 by 32 pixels and the gap is 6, so a popover below starts at 100 + 32 + 6
// = 138, and one beside it at 300 + 80 + 6 = 386. Right-aligned, 680 − 300 gives 380. The limits
// 1432 and 892 leave 8 pixels to the edges of a window of 1440 by 900.
test.each([
  ['below its anchor', 300, 100, 200, 'left', { left: 300, top: 138 }],
  ['right-aligned', 600, 100, 200, 'right', { left: 380, top: 138 }],
  ['above, without room below', 300, 800, 200, 'left', { left: 300, bottom: 794 }],
  ['beside it, without room below and above', 300, 450, 700, 'left', { left: 386, bottom: 892 }],
  ['within the window at its right edge', 1400, 100, 200, 'left', { right: 1432, top: 138 }],
  ['within the window when taller than it', 300, 450, 2000, 'left', { top: 8, bottom: 892 }],
] as const)('a popover opens %s', (_, left, top, height, align, expected) => {
  const box = openPop(anchorAt(left, top), tall(height), { w: 300, align }).getBoundingClientRect();
  expect(box).toMatchObject(expected);
});

test('a popover finds its anchor on a zoomed page', () => {
  // Lengths set in CSS now appear 1.25 times as large, so a measured position that is written back
  // unchanged would miss the anchor.
  document.documentElement.style.zoom = '1.25';
  const anchor = anchorAt(300, 100);
  const box = openPop(anchor, tall(50), { w: 300 }).getBoundingClientRect();
  expect(box.left).toBeCloseTo(anchor.getBoundingClientRect().left);
  // The zoom sits on the root element, which the clearing after each test does not touch.
  document.documentElement.style.zoom = '';
});

test('a popover keeps its place when its anchor is gone, and hands it to the next', () => {
  const anchor = anchorAt(300, 800);
  const first = openPop(anchor, html`${btn('Дальше')}${tall(100)}`);
  // From here the anchor can no longer be measured, so the popover has to rely on the place it has
  // already found.
  anchor.remove();
  const { left, bottom } = first.getBoundingClientRect();
  setPop(html`${btn('Дальше')}${tall(200)}`);
  // It stands above its anchor, so the bottom edge is the one that is kept and the added height
  // grows upwards.
  expect(first.getBoundingClientRect()).toMatchObject({ left, bottom });
  // The new anchor is a button inside the popover that is being replaced. It vanishes with it, so
  // the old place is taken over.
  expect(openPop($('button', first)!, tall(50)).getBoundingClientRect()).toMatchObject({ left, bottom });
});

test('a popover closes when its anchor is scrolled away, and not when anything else scrolls', async () => {
  show(html`<div id="near" style="height: 80px; overflow: auto"><button>Меню</button>${tall(900)}</div>
    <div id="far" style="height: 80px; overflow: auto">${tall(900)}</div>`);
  const scroll = async (id: string) => {
    // The listener is added before scrolling, since the event arrives later than the assignment
    // and must not be missed.
    const scrolled = new Promise((done) => $(id)!.addEventListener('scroll', done, { once: true }));
    $(id)!.scrollTop = 400;
    await scrolled;
  };
  // Still outside the window, as a button of a sidebar that slides in.
  const anchor = anchorAt(-200, 100);
  openPop(anchor, 'Профиль');
  await scroll('#far');
  // An anchor outside the window is no reason to close by itself; what counts is that a container
  // of the anchor scrolls.
  expect(POP?.anchor).toBe(anchor);
  openPop($('#near button')!, 'Меню');
  await scroll('#near');
  expect(POP).toBeUndefined();
});

test('one popover at a time; a press elsewhere closes it and tells its owner', async () => {
  const closed = vi.fn();
  openPop(anchorAt(300, 100), 'Первый', { onClose: closed });
  openPop(anchorAt(300, 200), 'Второй', { onClose: closed });
  // Opening the second popover has closed the first and told its owner. The second closes at the
  // press on the page, which makes two calls in the end.
  expect(closed).toHaveBeenCalledTimes(1);
  expect($$('.pop').map((el) => el.textContent)).toEqual(['Второй']);
  await userEvent.click($('.pop')!);
  expect(POP).toBeDefined();
  await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  expect(POP).toBeUndefined();
  expect(closed).toHaveBeenCalledTimes(2);
});

test('a menu is used with the keyboard, and gives the focus back', async () => {
  const chosen: (string | undefined)[] = [];
  A.testPick = ({ dataset }) => chosen.push(dataset.id);
  MENUS.test = () => [
    { head: 'Сделка' },
    { label: 'Открыть' },
    'sep',
    { label: '<b>Удалить</b>', a: 'testPick', data: { id: 7 } },
  ];
  show(btn('Меню', { a: 'menu', data: { menu: 'test' } }));
  const label = () => document.activeElement?.textContent?.trim();
  await userEvent.click($('main button')!);
  // The heading cannot be chosen, so the focus starts at the first real entry.
  await expect.poll(label).toBe('Открыть');
  await userEvent.keyboard('{ArrowDown}');
  expect(label()).toBe('<b>Удалить</b>');
  // Down from the last entry leads round to the first, and up leads back to the last, which Enter
  // then picks.
  await userEvent.keyboard('{ArrowDown}{ArrowUp}{Enter}');
  // The id passes through a data attribute, so the number 7 arrives as a string.
  expect(chosen).toEqual(['7']);
  expect(POP).toBeUndefined();
  expect(label()).toBe('Меню');
});

/**
 * Fields have no text and are told apart by their id; an element with neither gives an empty
 * string.
 */
const focused = () => document.activeElement?.textContent?.trim() || document.activeElement?.id;

/** Where the focus is after each of these keys. */
async function walk(...keys: string[]): Promise<unknown[]> {
  const way: unknown[] = [];
  for (const key of keys) {
    await userEvent.keyboard(key === 'back' ? '{Shift>}{Tab}{/Shift}' : `{${key}}`);
    way.push(focused());
  }
  return way;
}

test('Tab goes through a popover as if it stood behind its anchor, which a menu does as a whole', async () => {
  show(html`${btn('До')}${btn('Фильтр')}${btn('После')}`);
  const anchor = $$('main button')[1];
  const radio = (id: string, on = false) => html`<input type="radio" name="r" id="${id}"${on && html` checked`}>`;
  const open = () => openPop(anchor, html`${inp('city')}${btn('Найти')}${radio('one', true)}${radio('two')}`);
  open();
  expect(focused()).toBe('city');
  // The two radio buttons form one group and thus one stop, at the ticked one. The next Tab leaves
  // the popover for the button after its anchor, and this closes it.
  expect(await walk('Tab', 'back', 'Tab', 'Tab', 'Tab')).toEqual(['Найти', 'city', 'Найти', 'one', 'После']);
  expect(POP).toBeUndefined();
  open();
  // Backwards, the first control of the popover leads to the anchor itself.
  expect(await walk('back', 'back')).toEqual(['Фильтр', 'До']);

  const menu = () => openPop(anchor, menuHTML([{ label: 'Открыть' }, { label: 'Удалить' }]));
  menu();
  // From whichever entry, one Tab leaves the menu; its entries are reached with the arrow keys.
  expect(await walk('ArrowDown', 'Tab')).toEqual(['Удалить', 'После']);
  menu();
  expect(await walk('End', 'back')).toEqual(['Удалить', 'Фильтр']);

  const dialog = openModal({ title: 'Правка', foot: btn('Ещё') });
  openPop($('footer button', dialog)!, btn('Копия'));
  // The popover's anchor is the last control of the dialog, so the way leads round to the dialog's
  // first, not out to the page. That is the close button, which has a label but no text or id,
  // hence the empty string.
  expect(await walk('Tab')).toEqual(['']);
  expect(document.activeElement?.ariaLabel).toBe('Закрыть');
});

test('what is chosen by a double click presses nothing behind the menu', async () => {
  const pressed = vi.fn();
  A.testBehind = pressed;
  show(btn('Строка', { a: 'testBehind' }));
  // Covers the window, so the second click of the double click lands on it once the menu has gone.
  $('main button')!.style.cssText = 'position: fixed; inset: 0';
  openPop(anchorAt(300, 100), menuHTML([{ label: 'Копировать' }]));
  await userEvent.dblClick($('.menu button')!);
  expect([POP, pressed.mock.calls.length]).toEqual([undefined, 0]);
  // A separate click later has to work again, so the button must not stay blocked.
  await userEvent.click($('main button')!);
  expect(pressed).toHaveBeenCalledOnce();
  delete A.testBehind;
});

test('a popover says what it is, its anchor that it is open, and a menu what is ticked', () => {
  const draw = (n: number) => patch($('main')!, btn(`Вид ${n}`));
  draw(1);
  const anchor = $('main button')!;
  const tick = (label: string, check?: boolean, keep?: number) => ({ label, check, data: { keep } });
  // What `check` holds decides the role: with none an entry is a plain item, with true or false a
  // choice of one, and with `keep` in its data a tick of its own.
  const pop = openPop(
    anchor,
    menuHTML([tick('Имя', true), tick('Дата', false), tick('Следить', true, 1), tick('Ещё')]),
  );
  expect([pop.role, pop.ariaLabel]).toEqual(['group', 'Вид 1']);
  expect($$('.menu button').map((el) => [el.role, el.ariaChecked])).toEqual([
    ['menuitemradio', 'true'],
    ['menuitemradio', 'false'],
    ['menuitemcheckbox', 'true'],
    ['menuitem', null],
  ]);
  // Redraws the page under the open popover. The same button element stays and must not lose the
  // attributes that opening has set on it.
  draw(2);
  expect([anchor.textContent, anchor.ariaHasPopup, anchor.ariaExpanded]).toEqual(['Вид 2', 'menu', 'true']);
  closePop();
  expect(anchor.ariaExpanded).toBeNull();
  // The role follows the content: a menu makes its popover a group, anything else makes it a
  // dialog.
  expect(openPop(anchor, inp('name')).role).toBe('dialog');
});

test('stacked dialogs close from the top, keep the focus inside and return it to the opener of the first', async () => {
  const opener = anchorAt(300, 100);
  opener.focus();
  openModal({ title: 'Первое', body: field('Тема', inp('topic')), foot: btn('Дальше') });
  // The focus goes to the first field, not to the close button, although that one comes first for
  // Tab.
  await expect.poll(() => document.activeElement?.id).toBe('topic');
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement?.textContent).toBe('Дальше');
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement?.ariaLabel).toBe('Закрыть');
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  expect(document.activeElement?.textContent).toBe('Дальше');

  openModal({ title: 'Второе', noFocus: true });
  expect(topModal()?.ariaLabel).toBe('Второе');
  await userEvent.click(page.getByRole('dialog', { name: 'Второе' }).getByRole('button', { name: 'Закрыть' }));
  expect(topModal()?.ariaLabel).toBe('Первое');
  // Each dialog gives the focus back to where it was when the dialog opened, here the button in
  // the first one.
  expect(document.activeElement?.textContent).toBe('Дальше');
  closeModal();
  expect(document.activeElement).toBe(opener);
});

test('a dialog whose opener is gone gives the focus to its successor, or to the dialog below', () => {
  const host = document.body.appendChild(document.createElement('div'));
  const draw = () =>
    place(host, html`${btn('Сделка', { a: 'show', data: { id: 1 } })}${btn('Сделка', { a: 'show', data: { id: 2 } })}`);
  draw();
  // Looked up anew at each call, because drawing may put another element in its place.
  const second = () => host.lastElementChild as HTMLElement;
  second().focus();
  const drawer = openDrawer({ title: 'Карточка', body: btn('Проиграна', { a: 'lose' }) });
  const lose = drawer.querySelector<HTMLElement>('[data-a=lose]')!;
  lose.focus();
  openModal({ title: 'Причина' });
  // The opener of the dialog vanishes while the dialog is open, so the focus falls back to the
  // body of the drawer.
  lose.remove();
  closeModal();
  expect(document.activeElement).toBe($('.body', drawer));
  draw();
  // The drawer was opened from the second button, which has been drawn again since. The focus
  // belongs to the button that now stands for the same item.
  closeDrawer();
  expect(document.activeElement).toBe(second());
});

test('Tab goes round the drawer, through everything in it that takes the focus', async () => {
  // A `summary` takes the focus without being a button or a field, so a list of the usual controls
  // would pass it over.
  openDrawer({ title: 'Карточка', body: html`<details open><summary>Ещё</summary>${inp('more')}</details>` });
  const stops: (string | undefined)[] = [];
  for (let i = 0; i < 4; i++) {
    await userEvent.keyboard('{Tab}');
    stops.push(document.activeElement?.tagName);
  }
  // The fourth stop is the close button again, after one round.
  expect(stops).toEqual(['BUTTON', 'SUMMARY', 'INPUT', 'BUTTON']);
});

test('a drawer that opens below a dialog leaves it the focus, and has it afterwards', () => {
  anchorAt(300, 100).focus();
  openModal({ title: 'Правка', body: inp('name') });
  const field = $('#name');
  openDrawer({ title: 'Карточка' });
  // The dialog lies above, so opening, and then closing, a drawer underneath must not take the
  // person out of the field.
  expect(document.activeElement).toBe(field);
  closeDrawer();
  expect(document.activeElement).toBe(field);
  openDrawer({ title: 'Карточка' });
  closeModal();
  // The drawer has opened after the dialog and holds nothing to return to, so it gets the focus
  // itself.
  expect(document.activeElement).toBe(DRAWER);
});

test('a click beside a dialog closes it, a drag from inside does not', async () => {
  const modal = openModal({ title: 'Окно', body: 'Текст' });
  const shade = modal.parentElement!;
  const press = (target: Element, type: string) => target.dispatchEvent(new PointerEvent(type, { bubbles: true }));
  press(modal, 'pointerdown');
  // A press that starts in the dialog and ends on the shade makes the browser send the click to
  // their common parent, the shade. Where the press began is what tells a drag from a click beside
  // the dialog.
  press(shade, 'click');
  expect(topModal()).toBe(modal);
  await userEvent.click(shade, { position: { x: 5, y: 5 } });
  expect(topModal()).toBeUndefined();
});

test('what a double click opens stays open', async () => {
  A.openOnce = () => openDrawer({ title: 'Карточка' });
  show(btn('Открыть', { a: 'openOnce' }));
  // The second click may already meet the shade of what the first has opened, and must not count
  // as a click beside it.
  await userEvent.dblClick($('main button')!);
  expect(DRAWER).toBeDefined();
  A.openForm = () => openModal({ title: 'Форма', body: field('Имя', inp('name')) });
  $('main button')!.dataset.a = 'openForm';
  closeDrawer();
  await userEvent.dblClick($('main button')!);
  // Typing proves that the second click has not taken the focus from the field either.
  await userEvent.keyboard('Анна');
  expect($<HTMLInputElement>('.modal input')!.value).toBe('Анна');
});

test('a dialog with unsaved changes asks before it closes, unless it is forced', () => {
  const modal = openModal({ title: 'Форма' });
  let dirty = true;
  const ask = vi.fn();
  modal.guard = { dirty: () => dirty, ask };
  // With unsaved changes, closing turns into a call of `ask`. `dirty` is consulted at every
  // attempt, so the same dialog closes once it returns false.
  closeModal();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(topModal()).toBe(modal);
  dirty = false;
  closeModal();
  expect(topModal()).toBeUndefined();
});

test('setModal changes only what it is given', () => {
  // With no dialog open this does nothing and must not throw.
  setModal({ body: 'ничего не открыто' });
  const modal = openModal({ title: 'Шаг 1', body: 'Первый' });
  setModal({ body: 'Второй', foot: btn('Готово') });
  setModal({ title: 'Шаг <2>' });
  // The title is taken as text, so its angle brackets survive, and the label that is read aloud
  // changes with it. Body and footer keep what the call before has set.
  expect($('h2', modal)?.textContent).toBe('Шаг <2>');
  expect(modal.ariaLabel).toBe('Шаг <2>');
  expect($('.body', modal)?.textContent).toBe('Второй');
  expect($('footer', modal)?.textContent).toBe('Готово');
});

test('a menu goes with the drawer that has opened it', () => {
  const drawer = openDrawer({ title: 'Сделка', body: btn('Статус', { a: 'status' }) });
  openPop($('.body button', drawer)!, btn('Выиграна'));
  closeDrawer();
  // The menu's anchor lies in the drawer, so it would otherwise float over the page without an
  // owner.
  expect([POP, $('.pop')]).toEqual([undefined, null]);
});

test('a new drawer takes the place of the old one', () => {
  openDrawer({ title: 'Первая' });
  openDrawer({ title: 'Вторая', data: 5 });
  expect($$('.drawer')).toEqual([DRAWER]);
  expect(DRAWER?.data).toBe(5);
  closeDrawer();
  // Closing once more without a drawer has to be harmless.
  closeDrawer();
  expect($('.drawer, .shade')).toBeNull();
});

/** Presses Enter so many times at once, however busy the machine is. */
const enters = (times: number) =>
  Promise.all(
    Array.from({ length: 2 * times }, (_, i) =>
      cdp().send('Input.dispatchKeyEvent', {
        type: i % 2 ? 'keyUp' : 'keyDown',
        key: 'Enter',
        code: 'Enter',
        windowsVirtualKeyCode: 13,
        text: i % 2 ? undefined : '\r',
      }),
    ),
  );

test('what is pressed twice in a moment answers no question that it has asked, nor presses what lies behind one', async () => {
  const onOk = vi.fn();
  A.testAsk = () => confirmBox({ title: 'Продать?', text: '', onOk });
  show(btn('Продать', { a: 'testAsk' }));
  $('main button')!.focus();
  await enters(3);
  // The first Enter opens the question and moves the focus into it; the two that follow at once
  // must not agree to it.
  expect([MODALS.length, onOk.mock.calls.length]).toEqual([1, 0]);
  // Lets the moment pass in which presses are ignored, so that the next Enter counts as an answer.
  await pause();
  await enters(2);
  // The first of the two agrees and closes the question. The second would fall on the button that
  // has the focus again and ask anew.
  expect([MODALS.length, onOk.mock.calls.length]).toEqual([0, 1]);
  $('main button')!.style.cssText = 'position: fixed; inset: 0';
  // Calls the action itself, as no press is needed here; the double click below is the one under
  // test.
  A.testAsk(document.body);
  await userEvent.dblClick($('[data-a=confirmOk]')!);
  expect([MODALS.length, onOk.mock.calls.length]).toEqual([0, 2]);
  await userEvent.click($('main button')!);
  expect(MODALS).toHaveLength(1);
  delete A.testAsk;
});

test('Enter that is held answers no question that it has asked', async () => {
  A.testAsk = () => confirmBox({ title: 'Продать?', text: '', onOk: vi.fn() });
  show(btn('Продать', { a: 'testAsk' }));
  $('main button')!.focus();
  // The key stays down until the end of the test; had it been released, the repeated event below
  // would not match what is held.
  await userEvent.keyboard('{Enter>}');
  await pause();
  const again = new KeyboardEvent('keydown', { key: 'Enter', repeat: true, bubbles: true, cancelable: true });
  document.activeElement!.dispatchEvent(again);
  // A prevented default keeps the browser from pressing the focused button with the repeated key.
  expect([MODALS.length, again.defaultPrevented]).toEqual([1, true]);
  await userEvent.keyboard('{/Enter}');
  delete A.testAsk;
});

test('each question runs its own answer, after it has closed', async () => {
  // Returns the topmost dialog at the moment of the answer. Undefined shows that the question has
  // closed before its answer runs, so an answer may open a dialog of its own.
  const first = vi.fn(() => topModal());
  const second = vi.fn();
  confirmBox({ title: 'Первый?', text: 'a', onOk: first });
  confirmBox({ title: 'Второй?', text: 'b', onOk: second });
  const button = (question: string, name: string) =>
    page.getByRole('dialog', { name: question }).getByRole('button', { name });
  // The upper question is cancelled while the lower one waits, so the answers must not share one
  // place where the later replaces the earlier.
  await userEvent.click(button('Второй?', 'Отмена'));
  await userEvent.click(button('Первый?', 'Подтвердить'));
  expect(second).not.toHaveBeenCalled();
  expect(first).toHaveReturnedWith(undefined);

  confirmBox({ title: 'Третий?', text: 'c', onOk: second });
  const agree = $<HTMLButtonElement>('[data-a=confirmOk]')!;
  // Enter has to respect a disabled button, just as a click would.
  agree.disabled = true;
  await userEvent.keyboard('{Enter}');
  expect(second).not.toHaveBeenCalled();
  agree.disabled = false;
  await userEvent.keyboard('{Enter}');
  expect(second).toHaveBeenCalledOnce();
  expect(topModal()).toBeUndefined();
});

test('the key that agrees does not press the button that has asked once more', async () => {
  const onOk = vi.fn();
  A.testAsk = () => confirmBox({ title: 'Откатить?', text: '', onOk });
  show(btn('Откатить', { a: 'testAsk' }));
  await userEvent.click($('main button')!);
  await userEvent.keyboard('{Enter}');
  expect(onOk).toHaveBeenCalledOnce();
  // Closing returns the focus to the button that has asked. If the same key press went on to it,
  // the question would be open again.
  expect(topModal()).toBeUndefined();
  delete A.testAsk;
});

test('Ctrl+Enter presses the main button of the dialog in which the person is, and no grave one', async () => {
  const pressed: string[] = [];
  A.testMain = ({ textContent }) => pressed.push(textContent);
  // Reports the typed text through `data-ch`. A browser sends a change when the field loses the
  // focus, which the shortcut does not cause.
  A.testTyped = (field) => pressed.push((field as HTMLInputElement).value);
  const ask = (name: string, cls: string, disabled = false) =>
    openModal({
      title: name,
      body: html`<textarea data-ch="testTyped"></textarea>`,
      foot: html`${btn('Отмена', { a: 'closeModal' })}${btn(name, { cls, a: 'testMain', disabled })}`,
    });
  const keys = (typed: string) => userEvent.keyboard(`${typed}{Control>}{Enter}{/Control}`);
  ask('Сохранить', 'pri');
  await keys('Текст');
  // The text has to arrive before the main button acts, or saving would miss what was typed last.
  expect(pressed).toEqual(['Текст', 'Сохранить']);
  ask('Удалить', 'dangerfill');
  await keys('');
  ask('Дальше', 'pri', true);
  await keys('');
  confirmBox({ title: 'Удалить?', text: '', danger: true, onOk: () => pressed.push('Удалено') });
  await keys('');
  // Three dialogs have ignored the keys: one with a destructive button, one with a disabled button
  // and a dangerous question. They stay open below the next one and must not be reached through it
  // either.
  expect(pressed).toHaveLength(2);
  confirmBox({ title: 'Продолжить?', text: '', onOk: () => pressed.push('Да') });
  await keys('');
  expect(pressed.slice(2)).toEqual(['Да']);
});

test('toasts show text as text, four at most, each for its time', () => {
  vi.useFakeTimers();
  const shown = () => $$('.toast p').map((el) => el.textContent);
  toast('<img src=x onerror=alert(1)>', 'ok', { label: 'Отменить', fn: () => {}, ms: 8000 });
  expect(shown()).toEqual(['<img src=x onerror=alert(1)>']);
  // 100 milliseconds before its time is up the toast must still be there. The 500 that follow
  // leave room for it to go.
  vi.advanceTimersByTime(7900);
  expect(shown()).toHaveLength(1);
  vi.advanceTimersByTime(500);
  expect(shown()).toEqual([]);
  for (const text of ['1', '2', '3', '4', '5']) toast(text);
  // The fifth message pushes out the oldest.
  expect(shown()).toEqual(['2', '3', '4', '5']);
  vi.advanceTimersByTime(4600);
  expect(shown()).toEqual([]);
  const deleted = ['1', '2', '3', '4', '5'];
  for (const text of deleted) toast(text, 'ok', { label: 'Отменить', fn: () => {}, ms: 8000, bar: true });
  for (const text of ['Сохранено', 'Отправлено']) toast(text);
  // Toasts with a button are kept beyond the limit of four, since dropping one would take away the
  // chance to undo. The plain message before the last gives way instead, which leaves six.
  expect(shown()).toEqual([...deleted, 'Отправлено']);
});

test('what a press says takes the place of older news, not of warnings, offers and what it has said itself', async () => {
  let n = 0;
  A.tellTwice = () => {
    n++;
    toast(`${n}a`);
    toast(`${n}b`, 'info');
  };
  show(btn('Сказать', { a: 'tellTwice' }));
  toast('Нет связи', 'warn');
  toast('Удалено', 'ok', { label: 'Отменить', fn: () => {} });
  const shown = () => $$('.toast p').map((el) => el.textContent);
  await userEvent.click(page.getByRole('button', { name: 'Сказать' }));
  // Both messages come from one press, so the second does not displace the first, while the
  // warning and the offer from before remain.
  expect(shown()).toEqual(['Нет связи', 'Удалено', '1a', '1b']);
  await userEvent.keyboard('{Enter}');
  expect(shown()).toEqual(['Нет связи', 'Удалено', '2a', '2b']);
});

test('the same again takes the place of the former message, but of no button', () => {
  const texts = ['Нет прав', 'Нет связи', 'Нет прав', 'Нет прав'];
  for (const text of texts) toast(text, 'warn');
  for (let i = 0; i < 2; i++) toast('Удалено', 'ok', { label: 'Отменить', fn: () => {} });
  // A repeated warning moves to the end instead of standing there twice. The two offers both stay,
  // as each button may take back something else.
  expect($$('.toast p').map((el) => el.textContent)).toEqual(['Нет связи', 'Нет прав', 'Удалено', 'Удалено']);
});

test('a message stays while somebody is at it, and gives the focus back', () => {
  vi.useFakeTimers();
  const before = anchorAt(300, 100);
  before.focus();
  const offer = () => toast('Удалено', 'ok', { label: 'Отменить', fn: () => {} })!;
  const [first, second] = [offer(), offer()];
  const button = (el: HTMLElement) => $('button', el)!;
  button(first).focus();
  // Moving the focus on releases the first toast, whose time then runs out, while the second is
  // held by the focus for far longer than its time.
  button(second).focus();
  vi.advanceTimersByTime(20_000);
  expect($$('.toast')).toEqual([second]);
  for (let i = 0; i < 4; i++) toast(`Ещё ${i}`);
  // Further messages push the second out in spite of its focus. That goes back to where it was
  // before the toasts, not to a toast that has gone.
  expect([second.isConnected, document.activeElement]).toEqual([false, before]);
});

test('messages make way for what has the focus', async () => {
  const corner = anchorAt(innerWidth - 120, innerHeight - 60);
  const before = anchorAt(300, 100);
  // Puts the other button first in the page, so that Tab leads from it to the one in the corner.
  corner.before(before);
  // The point is the middle of the corner button, 40 and 16 pixels in from its edges; a toast
  // above it would be found instead.
  const isFree = () => document.elementFromPoint(innerWidth - 80, innerHeight - 44) === corner;
  toast('Сохранено');
  before.focus();
  expect(isFree()).toBe(false);
  await userEvent.keyboard('{Tab}');
  expect(isFree()).toBe(true);
  $('.toast')!.remove();
  toast('Ещё раз');
  // A toast that appears while the button already has the focus must keep clear from the start.
  expect(isFree()).toBe(true);
  // Also what reaches far beyond them
  corner.style.left = '20px';
  // The right edge stays 40 pixels from the window's, so the point that is tested still lies on
  // the button.
  corner.style.width = `${innerWidth - 60}px`;
  toast('И ещё');
  expect(isFree()).toBe(true);
  before.focus();
  expect(isFree()).toBe(false);
});

test('messages make way for a button that is pressed again and again, in a page and in a dialog', async () => {
  const isFreeAfterPress = async (button: Element) => {
    await userEvent.click(button);
    toast('Клиент записан');
    // Measured after the toast has appeared, near the corner of the button, as a toast could cover
    // just a part of it.
    const { left, top } = button.getBoundingClientRect();
    return button.contains(document.elementFromPoint(left + 4, top + 4));
  };
  expect(await isFreeAfterPress(anchorAt(innerWidth - 120, innerHeight - 60))).toBe(true);
  // The tall body pushes the footer to the lower end of the dialog, where messages appear.
  openModal({ title: 'Запись', body: tall(2000), foot: btn('Записать'), size: 'xl' });
  expect(await isFreeAfterPress($('.modal > footer .btn')!)).toBe(true);
});

test('warnings are heard at once, other messages when there is time', () => {
  const roles = (['ok', 'info', 'warn', 'err'] as const).map((kind) => toast('Готово', kind)!.role);
  // The container is a polite live region, so ordinary messages need no role of their own; an
  // alert interrupts what is being read.
  expect([$('.toasts')!.role, ...roles]).toEqual(['status', null, null, 'alert', 'alert']);
});

test('the button of a toast acts once and takes the toast away', async () => {
  const undo = vi.fn();
  toast('Удалено', 'info', { label: 'Отменить', fn: undo });
  await userEvent.click(page.getByRole('button', { name: 'Отменить' }));
  expect(undo).toHaveBeenCalledTimes(1);
  expect($('.toast')).toBeNull();
});

test('on the phone, a message takes the place of the one before, but not of what can be taken back', async () => {
  // Together with the mobile device in `S` this stands for a phone being shown. Both are shared
  // with other tests and are put back at the end.
  phone.now = {} as typeof phone.now;
  Object.assign(S, { logged: true, device: 'mobile' });
  toast('Удалено', 'ok', { label: 'Отменить', bar: true, fn() {} });
  for (const [first, second] of [
    ['Сохранено', 'Проверьте срок'],
    ['Отправлено', 'Готово'],
  ]) {
    toast(first);
    toast(second, 'warn');
    // Two messages of the same turn stay together, and a new pair replaces the former one. The
    // offer to undo remains throughout.
    expect($$('.toast p').map((el) => el.textContent)).toEqual(['Удалено', first, second]);
    // Ends the turn, so that the next pair counts as later news.
    await new Promise((done) => setTimeout(done));
  }
  S.device = 'desktop';
  phone.now = undefined;
});

test('required fields say what is missing and get their hint back', () => {
  show(
    field('Имя', inp('name', '', '  '), 'Как в паспорте'),
    field('Город', inp('city', '', ' Москва ')),
    html`<input type="checkbox" id="vip" checked>`,
  );
  const root = $('main')!;
  const required = [
    ['name', 'Укажите имя'],
    ['city', 'Укажите город'],
    ['absent', ''],
  ] as const;
  // The id `absent` belongs to no field on the page; it does not count as missing, as the second
  // call with the same list shows.
  expect(validate(root, required)).toBe(false);
  expect($('.field.err .fh')?.textContent).toBe('Укажите имя');
  expect(document.activeElement?.id).toBe('name');
  // The message has to be tied to the field for a screen reader, not just be visible below it.
  const { ariaInvalid, ariaDescribedByElements: notes } = $('#name')!;
  expect([ariaInvalid, notes?.[0].textContent]).toEqual(['true', 'Укажите имя']);

  $<HTMLInputElement>('#name')!.value = 'Анна';
  expect(validate(root, required)).toBe(true);
  expect($('.field.err')).toBeNull();
  // The message had taken the place of the hint, so the hint must have been kept somewhere to
  // return.
  expect($('.fh')?.textContent).toBe('Как в паспорте');
  // Values are keyed by id; texts are trimmed, and a checkbox gives a boolean.
  expect(formVals(root)).toEqual({ name: 'Анна', city: 'Москва', vip: true });
});
