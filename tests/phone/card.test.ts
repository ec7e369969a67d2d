/*
 * Opens the cards of records on the phone, changes them through fields and sheets, and compares
 * the stored record with what the card shows. Each test begins at the card of the probe П-1, a
 * record made for tests, and some go on to real types. A change is in the record at once but
 * reaches the card later, so the tests await drawn() before they look at the page again. Those
 * that alter the probe's definition, the role or the clock put it back at their end.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { ROLES } from '#data';
import { $, $$, dateStr, MODALS, nextUser, S } from '#kit';
import { cmPush, ENT, type Ent, META, XS, xDelete, xGet, xLog, xMeta, xOpen, xRows, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { expectSound } from '../page/sound.ts';
import { start } from '../page/start.ts';
import { expectUsable } from '../page/usable.ts';
import '../page/whole.ts';
import { button, message, probe } from '../records/probe.ts';

const card = () => $('.m-card')!;
const at = (selector: string) => $(selector, card())!;
/**
 * Finds a button by its exact words, or by its ariaLabel where it shows no words. A label that
 * isn't there makes the test fail here.
 */
const press = (label: string) =>
  $$('button', card())
    .find((el) => words(el) === label || el.ariaLabel === label)!
    .click();
const row = (key: string) => at(`.m-fields > [data-id=${key}]`);
const get = (id = 'П-1') => xGet('probe', id)!;
const headings = () => $$('.panel-head h3', card()).map(words);

beforeEach(() => {
  // Has to come before xOpen: the tests below count comments and events from nothing, and those of
  // an earlier test would be drawn with the card.
  META.clear();
  nextUser();
  start('dashboard', { device: 'mobile' });
  xOpen('probe', 'П-1');
});

test('every type of record has a card that is sound', () => {
  for (const { type, one, inner, rows, key } of Object.values(ENT) as Ent[]) {
    // Types that are `inner` are passed over, and so are types without any record to open.
    const r = !inner && rows()[0];
    if (!r) continue;
    xOpen(type, r[key!]);
    expect(text('.m-nav h1')).toBe(one);
    expectSound(card());
  }
});

test('a field opens what fits it, and what is chosen there can be taken back', async () => {
  row('level').click();
  button('Первый').click();
  expect(get().level).toBe(1);
  await drawn();
  expect(words(row('level'))).toContain('Первый');
  $('.toast button')!.click();
  // The button in the message takes the choice back: level goes from 2 to 1 and here to 2 again.
  expect(get().level).toBe(2);

  row('due').click();
  $('.pop [data-quick="0"]')!.click();
  expect(get().due).toBe(dateStr(0));

  // A word that is new, and one that is there already.
  press('Изменить: Метки');
  await userEvent.type($('.pop input')!, 'аренда{Enter}');
  button('опт').click();
  button('Готово').click();
  expect(get().tags).toEqual(['аренда', 'опт']);
});

test('a value that won’t do stays in its sheet, and a sheet isn’t closed over typed text', async () => {
  at('h2 button').click();
  const field = () => $<HTMLInputElement>('.modal input')!;
  await userEvent.fill(field(), 'Доставка');
  await userEvent.keyboard('{Enter}');
  // The name is taken by another record: the sheet stays open with its message, and the record
  // keeps the old name.
  expect([MODALS.length, message('name'), get().name]).toEqual([
    1,
    expect.stringContaining('Уже есть'),
    'Оснащение склада',
  ]);
  // Somebody else changes the record meanwhile.
  xUpdate('probe', 'П-1', { sum: 5 });
  await drawn();
  expect([field().value, words(row('sum'))]).toEqual(['Доставка', 'Сумма5 ₽']);
  button('Отмена').click();
  // The typed text is not saved yet, so a question has opened above the sheet; going on closes the
  // question and leaves the sheet.
  expect(MODALS).toHaveLength(2);
  button('Продолжить').click();
  await userEvent.fill(field(), 'Доставка столов');
  button('Сохранить').click();
  expect([MODALS.length, get().name]).toEqual([0, 'Доставка столов']);
});

test('whoever may only look finds nothing to change', async () => {
  const changing = '[data-a^=mx], [data-a=xdStatus], [data-a=xActDel], [data-a=xdAttach], [data-ch]:enabled';
  const { perm } = probe;
  // Gives the probe a right that roles can lack; the old one is put back at the end.
  probe.perm = 'CRM';
  xUpdate('probe', 'П-1', { todo: [{ t: 'Позвонить', d: false }] });
  xOpen('probe', 'П-1');
  // Shows first that the selector finds plenty for somebody who may change things. Without this,
  // finding nearly nothing below would prove nothing.
  expect($$(changing, card()).length).toBeGreaterThan(20);
  XS.asRole = ROLES.indexOf('Аналитик');
  xOpen('probe', 'П-1');
  expect($$(changing, card()).map(({ dataset }) => dataset.a)).toEqual(['mxSend']);
  XS.asRole = null;
  probe.perm = perm;
});

test('a field that is settled says what has to come first', () => {
  const { sum } = probe.F;
  // A text returned by `fixed` settles the field: its row shows the reason, has no button, and
  // opens no sheet when it is clicked.
  sum!.fixed = () => 'Сначала отзовите счёт';
  xOpen('probe', 'П-1');
  expect(words(row('sum'))).toContain('Сначала отзовите счёт');
  row('sum').click();
  expect([MODALS.length, $('button', row('sum'))]).toEqual([0, null]);
  sum!.fixed = undefined;
});

test('partners see nothing that colleagues write for each other', () => {
  personaSet('client', { silent: true });
  xOpen('invoice', xRows('invoice')[0].id);
  expect(headings()).not.toContain('История');
  expect($('.m-card .composer, .m-card .note.acc')).toBeNull();
  personaSet(null, { silent: true });
});

test.each([
  ['a terminal', 'server', 'SSH-терминал', null],
  ['conversations that are closed to the user', 'ticket', 'Открыть переписку', 'client'],
])('nothing leads to what the phone doesn’t have: %s', (_, type, label, persona) => {
  personaSet(persona, { silent: true });
  const r = xRows(type).at(-1)!;
  xOpen(type, r.id);
  // Makes sure that the card has opened at all, since the missing button would be missing on any
  // other screen too.
  expect(text('.m-nav h1')).toBe(ENT[type]!.one);
  expect($$('button', card()).map(words)).not.toContain(label);
  personaSet(null, { silent: true });
});

test('what belongs to a record unfolds, also where a part of it fails', async () => {
  const rows = ['А', 'Б', 'В', 'Г'].map((name, i) => ({ id: `Т-${i}`, name }));
  probe.related = () => [{ t: 'probe', l: 'Части', rows, add: { parent: 'П-1' } }];
  for (let i = 0; i < 6; i++) xLog('probe', 'П-1', `Шаг ${i}`);
  xOpen('probe', 'П-1');
  const lines = () => [$$('[data-a=xOpenRef][data-t=probe]', card()).length, $$('.log-line', card()).length];
  // Folded, the card shows three of the four rows and five of the six events.
  expect(lines()).toEqual([3, 5]);
  press('Показать все 4');
  press('Вся история, 6 событий');
  expect(lines()).toEqual([4, 6]);
  // It is still so on the way back.
  xOpen('probe', 'П-2');
  $('[data-a=mBack]')!.click();
  expect(lines()).toEqual([4, 6]);
  // The part that fails is left out, while the rest of the card is drawn and its history stays
  // unfolded: 0 rows and 6 events.
  probe.related = () => {
    throw new Error('no rows');
  };
  xOpen('probe', 'П-1');
  expect(lines()).toEqual([0, 6]);
  // The error has been told to the console. Looking for it here also takes it off the list in
  // sound.ts, so that it doesn't count against a later look.
  expect(() => expectSound()).toThrow();
  probe.related = undefined;
});

test('a checklist is worked through, and what is typed for it waits by its record', async () => {
  const [{ id }, other] = xRows('task');
  xUpdate('task', id, { st: 'doing', cl: [{ t: 'Позвонить', d: false }] });
  xOpen('task', id);
  const field = () => at('form input') as HTMLInputElement;
  await userEvent.type(field(), 'Напи');
  xOpen('task', other.id);
  expect(field().value).toBe('');
  $('[data-a=mBack]')!.click();
  // Half a word is kept as a draft of this task; it has not become a second item of the checklist.
  expect([field().value, xGet('task', id)!.cl.length]).toEqual(['Напи', 1]);
  await userEvent.type(field(), 'сать{Enter}');
  await drawn();
  // The field is empty and still has the focus, so that the next item can be typed straight away.
  expect([field().value, document.activeElement]).toEqual(['', field()]);
  // With the last box ticked, a message offers to finish the task. Ticking alone leaves `st` as it
  // is until that button is pressed.
  for (const box of $$('.m-todo [type=checkbox]')) box.click();
  expect(xGet('task', id)!.cl).toEqual([
    { t: 'Позвонить', d: true },
    { t: 'Написать', d: true },
  ]);
  $$('.toast button')
    .find((el) => words(el) === 'Завершить задачу')!
    .click();
  expect(xGet('task', id)!.st).toBe('done');
});

test('a conversation begins with its last words, and an answer leaves what is being typed alone', async () => {
  for (let i = 1; i <= 5; i++) cmPush('probe', 'П-1', `Слово ${i}`, 'Анна Берестова');
  xOpen('probe', 'П-1');
  const comments = () => $$('.comment .lines', card()).map(words);
  const field = () => at('.composer textarea') as HTMLTextAreaElement;
  expect(comments()).toEqual(['Слово 3', 'Слово 4', 'Слово 5']);
  // Five comments less the three that are shown.
  expect($('.timeline [data-s=c]', card())!.textContent).toBe('Показать ещё 2');
  // The colleague who is mentioned answers after a timeout. Holding it back gives the test time to
  // type the next comment before the answer comes.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  await userEvent.type(field(), '@Анна Берестова, гляньте{Enter}');
  await Promise.resolve();
  // Sending unfolds the conversation: all six are shown now, not the last three.
  expect(comments()).toHaveLength(6);
  await userEvent.type(field(), 'И ещё');
  // The cursor goes behind the first letter. A field that was merely filled again with its text
  // would lose this place.
  field().setSelectionRange(1, 1);
  vi.advanceTimersByTime(2700);
  vi.useRealTimers();
  await drawn();
  expect(comments()).toHaveLength(7);
  expect([field().value, field().selectionStart, document.activeElement]).toEqual(['И ещё', 1, field()]);
});

test('a file is attached, and its sheet has what can be done with it', async () => {
  // A script can't make a FileList itself, but it can take one from a DataTransfer.
  const files = new DataTransfer();
  files.items.add(new File(['смета'], 'Смета.csv'));
  const input = at('[data-ch=xdUpload]') as HTMLInputElement;
  input.files = files.files;
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  // Setting `files` from a script fires no event, so the change has to be announced by hand.
  input.dispatchEvent(new Event('change', { bubbles: true }));
  await Promise.resolve();
  // The progress stands at 0% because the intervals are held; three seconds of them are enough to
  // finish the upload.
  expect(at('[data-tab=files] .item').textContent).toContain('загрузка 0%');
  vi.advanceTimersByTime(3000);
  vi.useRealTimers();
  await drawn();
  at('[data-a=mxFile]').click();
  expect($$('.menu button').map(words)).toEqual(['Скачать', 'Удалить файл']);
  button('Удалить файл').click();
  expect(xMeta('probe', 'П-1').f).toEqual([]);
});

test('the card can be used by ear', async () => {
  // Gives the card a checklist, a phone, a parent and a comment, so that these parts are there to
  // be examined.
  xUpdate('probe', 'П-1', { todo: [{ t: 'Позвонить', d: false }], ph: '+7 (916) 123-45-67', parent: 'П-2' });
  cmPush('probe', 'П-1', 'Готово');
  await drawn();
  await expectUsable(card());
});

test('a deleted record takes its card along, and one with another id keeps it', async () => {
  xOpen('probe', 'П-2');
  // The id is changed in the record itself, behind the card's back; the update that follows is
  // what lets the card find its record again.
  get('П-2').id = 'П-3';
  xUpdate('probe', 'П-3', { name: 'Перевозка' });
  await drawn();
  expect([S.m.p, text('.m-card h2')]).toEqual(['probe|П-3', 'Перевозка']);
  xDelete('probe', 'П-3');
  await drawn();
  expect(S.m.p).toBe('probe|П-1');
  // With no way back left, the card of a deleted record can't give way to another and says that
  // the record isn't found.
  S.m.stack = [];
  xDelete('probe', 'П-1');
  await drawn();
  expect(text('.m-body .empty b')).toBe('Проба не найдена');
});
