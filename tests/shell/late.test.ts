/*
 * Exercises the time in which a piece of the page has not arrived yet: a screen opened too early,
 * buttons pressed too early and keys pressed too early. The helper part() wraps its exports in
 * late() and hands back come(), so the test itself decides when the waiting ends. Every test acts
 * first, checks that nothing has happened yet, then calls come() and polls, because what was held
 * back is carried out asynchronously.
 */
import { expect, test } from 'vitest';
import { $, $$, A, btn, html, late, place } from '#kit';
import { mod } from '#shell';
import { text } from '../page/read.ts';
import { start } from '../page/start.ts';

/** A part of the page that comes when the test says so. */
function part<Part extends object>(exports: Part) {
  let come = () => {};
  const arrival = new Promise<Part>((resolve) => {
    // The executor runs at once, so come is already the resolver when the return below copies it
    // into the object.
    come = () => resolve(exports);
  });
  return { part: late(() => arrival), come };
}

test('a screen that is opened before it is there is drawn as soon as it is', async () => {
  const { part: screens, come } = part({ numbers: () => html`<p>Цифры</p>` });
  mod({ id: 'late', name: 'Поздний', icon: 'box', tabs: [['numbers', 'Цифры', screens.numbers]] });
  start('late');
  expect($('#view .page')).toBeNull();
  come();
  await expect.poll(() => text('#pane')).toBe('Цифры');
});

test('what is pressed before its action is there happens once it is', async () => {
  const done: string[] = [];
  const { part: deeds, come } = part({ send: (what: string) => done.push(what) });
  // Two kinds of lateness are covered: sendLate exists but calls into a part that hasn't come,
  // while sendLater has no action at all when its button is clicked.
  A.sendLate = ({ dataset }) => deeds.send(dataset.what!);
  start('dashboard');
  place(
    $('#view')!,
    html`${btn('Письмо', { a: 'sendLate', data: { what: 'letter' } })}${btn('Счёт', { a: 'sendLater', data: { what: 'bill' } })}`,
  );
  for (const button of $$('#view button')) button.click();
  expect(done).toEqual([]);
  A.sendLater = A.sendLate;
  come();
  // Sorted, since the order in which the two deeds arrive is not part of what is promised.
  await expect.poll(() => done.sort()).toEqual(['bill', 'letter']);
});

/** Presses keys as the browser does, and says which of them it goes on with by itself. */
const press = (keys: KeyboardEventInit[]) =>
  keys.map((init) =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { ...init, bubbles: true, cancelable: true })),
  );

test('keys pressed before the page is whole go where what was done before them has led', async () => {
  const { come } = part({});
  start('dashboard');
  place($('#view')!, html`${btn('Найти', { a: 'find' })}<input><p></p>`);
  const field = $<HTMLInputElement>('#view input')!;
  A.find = () => field.focus();
  field.addEventListener('keydown', ({ key }) => {
    if (key === 'ArrowDown') $('#view p')!.textContent = field.value;
  });
  const find = $('#view button')!;
  find.focus();
  // dispatchEvent gives true when nobody has called preventDefault, so Tab and Ctrl+R stay with
  // the browser even while other keys are held back.
  expect(press([{ key: 'Tab' }, { key: 'r', code: 'KeyR', ctrlKey: true }])).toEqual([true, true]);
  // Enter stands for pressing the button, which moves the focus into the field. The rest then
  // belongs to the field: 'мой дым' less two characters is 'мой д', with 'ом' it is 'мой дом', and
  // ArrowDown copies that into the paragraph. Synthetic key events type nothing by themselves, so
  // the text can only come from the replay.
  press(['Enter', ...'мой дым', 'Backspace', 'Backspace', ...'ом', 'ArrowDown'].map((key) => ({ key })));
  expect(document.activeElement).toBe(find);
  come();
  await expect.poll(() => text('#view p')).toBe('мой дом');
});
