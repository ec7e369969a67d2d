import { expect, test } from 'vitest';
import { $, $$, A, btn, html, late, place } from '#kit';
import { mod } from '#shell';
import { text } from '../page/read.ts';
import { start } from '../page/start.ts';

/** A part of the page that comes when the test says so. */
function part<Part extends object>(exports: Part) {
  let come = () => {};
  const arrival = new Promise<Part>((resolve) => {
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
  await expect.poll(() => done.sort()).toEqual(['bill', 'letter']);
});

test('what is typed before the page is whole goes where the keys before it have led', async () => {
  const { come } = part({});
  start('dashboard');
  place($('#view')!, html`<input>`);
  const field = $<HTMLInputElement>('#view input')!;
  const follow = (event: KeyboardEvent) => {
    if (event.key !== '§') return;
    event.preventDefault();
    field.focus();
  };
  document.addEventListener('keydown', follow);
  for (const key of '§мой дом') document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  expect(document.activeElement).not.toBe(field);
  come();
  await expect.poll(() => field.value).toBe('мой дом');
  document.removeEventListener('keydown', follow);
});
