/*
 * Checks the message box and the message list of a conversation in a browser. The box is patched
 * into one root again and again under different conversation names, which shows when a draft is
 * kept, restored or dropped. Sending goes through an action registered before each test, which
 * passes the taken message to a shared spy. The last test measures where messages stand on the
 * screen to see when the list scrolls to its end.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, A, type ComposerOptions, composer, conversation, html, message, nextUser, patch, takeMessage } from '#kit';
import '#kit/styles.css';

const sent = vi.fn();
let root: HTMLElement;

beforeEach(() => {
  sent.mockClear();
  A.testSend = (el) => sent(takeMessage(el));
  root = document.createElement('main');
  document.body.replaceChildren(root);
});

const box = () => $<HTMLTextAreaElement>('textarea', root)!;
const tick = () => $<HTMLInputElement>('[type=checkbox]', root)!;
/**
 * The second argument tells conversations apart: patching with the same one keeps the text,
 * another one swaps it for that conversation's own draft.
 */
const write = (about: string, more: Partial<ComposerOptions> = {}) =>
  patch(root, composer('answer', about, { send: 'testSend', placeholder: 'Ответ', tick: 'Заметка', ...more }));

test('an unsent message stays with its conversation, and so does what kind of message it is', async () => {
  write('Анна');
  await userEvent.type(box(), 'Скидка 30%');
  tick().click();
  // Only the placeholder differs, so text and tick must survive the patch.
  write('Анна', { placeholder: 'Ответ в Telegram' });
  expect([box().value, box().placeholder, tick().checked]).toEqual(['Скидка 30%', 'Ответ в Telegram', true]);
  write('Борис');
  expect([box().value, tick().checked]).toEqual(['', false]);
  await userEvent.type(box(), 'Здравствуйте');
  patch(root, html`<p>Другой экран</p>`);
  write('Анна');
  expect([box().value, tick().checked]).toEqual(['Скидка 30%', true]);
  write('Борис');
  expect(box().value).toBe('Здравствуйте');
  $('.pri', root)!.click();
  write('Анна');
  // Going away and back shows that sending has dropped the stored draft too, not just the text in
  // the box.
  write('Борис');
  expect(box().value).toBe('');
});

test('an unsent message waits for whoever has written it, and for nobody else', async () => {
  write('Жанна');
  await userEvent.type(box(), 'Только по предоплате');
  for (const [user, finds] of [
    ['u4', ''],
    ['', 'Только по предоплате'],
  ]) {
    // The page of the last user goes after that one.
    nextUser(user);
    root.replaceChildren();
    write('Жанна');
    // The first round must find nothing without destroying the draft, as the second round still
    // gets it.
    expect(box().value).toBe(finds);
  }
});

test('when another conversation takes the place of the one that is being answered, the next letters go nowhere', async () => {
  write('Вера', { typed: 'noop' });
  await userEvent.type(box(), 'Ваш пароль');
  write('Глеб', { typed: 'noop' });
  // The keys go to whatever has the focus. Were it kept by the new box, the rest of a text meant
  // for one person would be sent to another.
  await userEvent.keyboard(' 1234{Enter}');
  expect([box().value, sent.mock.calls]).toEqual(['', []]);
});

test('a message that is edited begins with its text, and leaves the unsent one alone', async () => {
  write('Дарья');
  await userEvent.type(box(), 'Черновик');
  write('Дарья/1', { text: 'Было <b>' });
  expect(box().value).toBe('Было <b>');
  await userEvent.fill(box(), 'Стало');
  write('Дарья');
  expect(box().value).toBe('Черновик');
  // Meanwhile someone else has changed it.
  write('Дарья/1', { text: 'Уже иначе' });
  // The unsaved edit was based on a text that has since changed, so the newer text wins over it.
  expect(box().value).toBe('Уже иначе');
});

test.each<[keys: string, long: boolean, sends: boolean, left: string]>([
  ['{Enter}', false, true, ''],
  ['{Shift>}{Enter}{/Shift}', false, false, 'Да\n'],
  ['{Enter}', true, false, 'Да\n'],
  ['{Control>}{Enter}{/Control}', true, true, ''],
])('%s, where long texts are usual: %s', async (keys, long, sends, left) => {
  // The name is built from the case itself, so no case finds a draft left by an earlier one.
  write(`${keys}${long}`, { long });
  await userEvent.type(box(), 'Да');
  await userEvent.keyboard(keys);
  expect(sent.mock.calls).toEqual(sends ? [[{ text: 'Да', ticked: false }]] : []);
  expect([box().value, document.activeElement]).toEqual([left, box()]);
});

test('Enter sends nothing while an input method composes, and once while it is held', () => {
  write('Егор');
  const press = (more: KeyboardEventInit) =>
    box().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true, ...more }));
  press({ isComposing: true });
  expect(sent).not.toHaveBeenCalled();
  press({});
  // A held key repeats its keydown; without the check for repeat, one press would send several
  // messages.
  press({ repeat: true });
  expect(sent.mock.calls, 'what an empty message means, the action decides').toEqual([[{ text: '', ticked: false }]]);
});

/**
 * Waits for the next frame and 20 ms more, so that layout and scroll handling are over before
 * anything is measured.
 */
const frame = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done, 20)));

test('a conversation opens at its end, and moves only for those who are there or write', async () => {
  root.style.cssText = 'display: grid; height: 400px';
  const lines = Array.from({ length: 30 }, (_, i) => message({ who: 'Анна', text: `Сообщение ${i}`, id: `${i}` }));
  const scroller = () => $('message-scroll', root)!;
  const show = async (id = 'one') => {
    patch(root, conversation(id, lines));
    // The browser has made room for what came, and may say so at once.
    scroller().dispatchEvent(new Event('scroll'));
    await frame();
  };
  const add = (id: string, me = false): Promise<void> => {
    lines.push(message({ id, me, text: 'Ещё' }));
    return show();
  };
  const hideAndShow = async () => {
    for (const hidden of [true, false]) {
      root.hidden = hidden;
      await frame();
    }
  };
  // Gives the lower edge of a message in the window, rounded so that fractions of a pixel don't
  // matter.
  const foot = (id: string) => Math.round($(`[data-id="${id}"]`, root)!.getBoundingClientRect().bottom);

  await show();
  const end = foot('29');
  await add('next');
  expect(foot('next')).toBe(end);

  // Scroll positions are negative because the list counts from its end, where scrollTop is 0.
  // Sixty pixels away still counts as being there, so the new message is followed.
  scroller().scrollTop = -60;
  await frame();
  await add('near');
  expect(foot('near')).toBe(end);

  scroller().scrollTop = -500;
  await frame();
  const read = foot('10');
  await add('later');
  // Besides a new message at the end, the oldest one is removed at the start, and the message
  // being read must not move for either.
  lines.shift();
  await show();
  expect(foot('10')).toBe(read);

  // A message of one's own brings the list to its end even from 500 pixels away.
  await add('mine', true);
  expect(foot('mine')).toBe(end);

  // Opening another conversation and showing a hidden one again both start at the end, whatever
  // the scroll position was before.
  for (const again of [() => show('two'), hideAndShow]) {
    scroller().scrollTop = -500;
    await frame();
    await again();
    expect(foot('mine')).toBe(end);
  }
});
