/*
 * Works with the phone's forms from opening to saving: missing fields, drafts, nested forms,
 * choices, dates, undo and the trash. Most of it runs on the made-up type probe, whose fields
 * cover the cases. MODALS is the stack of open sheets, and the helpers act on the topmost one, so
 * the order in which sheets open and close matters. The last tests measure the layout, for which
 * they switch the style sheets on, set the window to the size of a phone and put the size back at
 * the end.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { PAYMENTS } from '#data';
import { $, $$, closeModal, html, MODALS, openModal, POP, S } from '#kit';
import { commentBox, formOf, TRASH, undo, xCreate, xDelete, xForm, xGet, xNew, xSet } from '#records';
import { refresh, showFrame } from '#shell';
import '../page/whole.ts';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';
import { expectUsable } from '../page/usable.ts';
import { button, ctl, input, type Probe, probe } from '../records/probe.ts';

/**
 * Loaded after the static imports have run, the one of the whole page among them.
 */
const { mgo, openScreen } = await import('#phone/shell/navigation.ts');

beforeEach(() => start('dashboard', { device: 'mobile' }));

/**
 * New records are put at the front of their list.
 */
const newest = () => probe.rows()[0] as unknown as Probe;
const toasts = () => $$('.toast p').map(words);
const save = () => $('footer > .pri', MODALS.at(-1))!.click();
const back = () => $('.m-nav [data-a=closeModal]', MODALS.at(-1))!.click();
/**
 * The space remains when a screen has no parameter, hence "xtrash " in the expectations.
 */
const place = () => `${S.m.screen} ${S.m.p}`;
/** Until the form has come up. */
const risen = () => Promise.all(MODALS[0].getAnimations().map((one) => one.finished));

test('a form says what is missing and waits; once it is right, the card of the new record comes, and from there the way back', async () => {
  mgo('xtrash');
  // Two fields are missing: the name, and the reason that is asked for when the city is not
  // Moscow. Once the name is there, the message names the one field left.
  xNew('probe', { city: 'Казань' });
  save();
  expect([toasts().at(-1), MODALS.length]).toEqual(['Проверьте 2 поля', 1]);
  // The focus moves into the form, but not to an input, since that would bring up the keyboard
  // before anything can be read.
  expect(MODALS[0].contains(document.activeElement), 'no keyboard comes up').toBe(true);
  expect(document.activeElement!.matches('input')).toBe(false);
  await userEvent.fill(input('name'), 'Новая проба');
  save();
  expect(toasts().at(-1)).toBe('Проверьте поле «Почему не Москва»');
  await userEvent.fill(input('why'), 'Там склад');
  // Something is redrawn meanwhile.
  refresh();
  expect(input('why').value).toBe('Там склад');
  save();
  expect([MODALS.length, place(), toasts().at(-1)]).toEqual([0, `xd probe|${newest().id}`, 'Проба создана']);
  $('.m-nav [data-a=mBack]')!.click();
  // The form leaves no trace on the way back: from the new card it leads straight to the screen
  // where the form was opened.
  expect(place()).toBe('xtrash ');
});

test('a payment is made once the phone knows its owner; closing that stops it', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval'] });
  // The details are taken from a payment that exists, so that the form has nothing to complain
  // about and goes on to the confirmation.
  const { to, bin, kpp, iban, bik, knp, purp, from } = PAYMENTS[0];
  const before = PAYMENTS.length;
  xNew('payment', { from, to, bin, kpp, iban, bik, knp, purp, sum: 1200 });
  save();
  expect(text('.modal:not(.m-form)')).toBe('Face IDПлатёж 1 200 ₽');
  closeModal();
  // Far more time than the confirmation needs. Were it still running after its sheet was closed,
  // the payment would be made by now.
  vi.advanceTimersByTime(5000);
  expect([PAYMENTS.length - before, MODALS.length], 'the form is there as before').toEqual([0, 1]);
  save();
  // This time nothing interrupts, and 1.4 seconds are enough for the payment to be made and the
  // form to close.
  vi.advanceTimersByTime(1400);
  expect([PAYMENTS.length - before, MODALS.length]).toEqual([1, 0]);
  vi.useRealTimers();
});

test('a record that a form waits for comes back to it; the one before it and the one after it have no part in that', async () => {
  openScreen('more');
  const after = vi.fn();
  xForm('probe', undefined, { after });
  // This form is left untouched, so it closes without a question. Its callback must not pass to
  // the forms opened after it.
  back();
  xForm('probe');
  await userEvent.fill(input('name'), 'Главная');
  input('parent').click();
  await userEvent.fill($('.pop input')!, 'Новая связь');
  button('Создать «Новая связь»').click();
  // A second form lies over the first, and the text that was searched for is already its name.
  expect([MODALS.length, input('name').value]).toEqual([2, 'Новая связь']);
  save();
  // Saving goes back to the waiting form, not to the card of the new record, so the screen beneath
  // stays the same.
  expect([MODALS.length, place()]).toEqual([1, 'more ']);
  expect([input('name').value, words(input('parent'))]).toEqual(['Главная', 'Новая связь']);
  save();
  // The field shows the name of the linked record but stores its id.
  expect(newest()).toMatchObject({ name: 'Главная', parent: expect.stringMatching(/^П-/) });
  expect(after).not.toHaveBeenCalled();
});

test('leaving asks first; what was entered for a new record waits for the next form', async () => {
  const question = () => text('.modal:not(.m-form) h2');
  xForm('probe', 'П-1');
  back();
  expect(MODALS, 'nothing is entered').toHaveLength(0);
  xForm('probe', 'П-1');
  await userEvent.fill(input('name'), 'Другая');
  back();
  expect(question()).toBe('Отменить изменения?');
  // The question closes and the form is there with its entries.
  button('Продолжить').click();
  expect(input('name').value).toBe('Другая');
  back();
  button('Отменить изменения').click();

  xForm('probe');
  await userEvent.fill(input('name'), 'Черновая');
  back();
  expect(question()).toBe('Выйти без сохранения?');
  button('Выйти').click();
  expect(MODALS).toHaveLength(0);
  xForm('probe');
  // The form begins empty and merely offers the draft, with the time at which it was left.
  expect(text('.draft')).toMatch(/^Есть черновик от \d\d:\d\d\. Продолжить заполнение\? Да Нет$/);
  // Closing without an answer must not use up the draft: the next form offers it again.
  closeModal();
  xForm('probe');
  button('Да').click();
  expect([input('name').value, $('.draft')]).toEqual(['Черновая', null]);
});

test('a saved change leads back to where it was asked for, and can be taken back', async () => {
  mgo('xtrash');
  xForm('probe', 'П-1');
  save();
  // A save without changes closes the form and says so, but counts no fields as saved.
  expect([toasts().at(-1), place()]).toEqual(['Без изменений', 'xtrash ']);
  xForm('probe', 'П-1');
  await userEvent.fill(input('name'), 'Другая');
  await userEvent.fill(input('sum'), '42 млн');
  save();
  expect([toasts().at(-1), MODALS.length]).toEqual(['Сохранено: 2 поля', 0]);
  // One undo takes back both fields, as they were saved together.
  undo();
  expect(xGet('probe', 'П-1')).toMatchObject({ name: 'Оснащение склада', sum: 1234.5678 });
});

test('a form goes on when the phone becomes the desktop, and back', async () => {
  xForm('probe');
  await userEvent.fill(input('name'), 'В пути');
  $('.box', ctl('tags'))!.click();
  button('срочно').click();
  // Half a word is typed in the open list when the device changes; neither the list nor the text
  // may be lost.
  await userEvent.fill($('.pop input')!, 'оп');
  S.device = 'desktop';
  showFrame();
  expect([$('#phone')!.hidden, input('name').value, $<HTMLInputElement>('.pop input')!.value]).toEqual([
    true,
    'В пути',
    'оп',
  ]);
  // Enter takes the match for the half-typed word, "опт", so the list still works after the move
  // to the desktop.
  await userEvent.keyboard('{Enter}');
  button('Готово').click();
  expect($$('.chip', ctl('tags')).map(words)).toEqual(['срочно', 'опт']);
  closeModal();
  expect(text('.modal:not(.m-form) h2')).toBe('Закрыть без сохранения?');
  // Closes just the question. The form with its entries stays and goes back to the phone.
  closeModal();
  S.device = 'mobile';
  showFrame();
  save();
  expect(place()).toBe(`xd probe|${newest().id}`);
});

test('Mirel fills in the form from a text, unless its sheet is closed before', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval'] });
  const read = (letter: string) => {
    $('[data-a=mxAi]')!.click();
    $<HTMLTextAreaElement>('.modal:not(.m-form) textarea')!.value = letter;
    button('Распознать').click();
  };
  xForm('probe');
  read(' ');
  // Blank text is refused at once, and the sheet stays open above the form.
  expect([toasts().at(-1), MODALS.length]).toEqual(['Вставьте текст для распознавания', 2]);
  closeModal();
  read('ООО «Ромашка», сумма 500 000 руб.');
  closeModal();
  vi.advanceTimersByTime(2000);
  // The sheet was closed before the reading had ended, so nothing may reach the form afterwards.
  expect(input('sum').value).toBe('');
  read('ООО «Ромашка», сумма 500 000 руб.');
  vi.advanceTimersByTime(2000);
  expect([input('name').value, words(ctl('sum')), toasts().at(-1)]).toEqual([
    'Ромашка',
    expect.any(String),
    'Mirel заполнил 2 поля. Проверьте перед сохранением',
  ]);
  read('Привет');
  vi.advanceTimersByTime(2000);
  // A text in which nothing is found leaves the fields as they were filled before.
  expect([input('name').value, toasts().at(-1)]).toEqual(['Ромашка', 'Mirel не нашёл подходящих данных']);
  vi.useRealTimers();
});

test('a type with a dialog of its own opens that one', () => {
  xForm('deploy');
  // One sheet is open, and it is not the usual form.
  expect([MODALS.length, $('.m-form')]).toEqual([1, null]);
});

test('sheets to choose from have a search where there is much, and take back what is not required', async () => {
  const search = () => !!$('.pop input');
  // While records can be created from the list, its search is needed to type the new name. With
  // that off, the two choices get no search.
  probe.F.parent!.create = false;
  const form = xForm('probe')!;
  input('who').click();
  // Nothing is chosen yet, so there is nothing to clear and the button is missing.
  expect([search(), button('Очистить')]).toEqual([true, undefined]);
  $$('.choices button')[1].click();
  input('who').click();
  button('Очистить').click();
  expect(words(input('who'))).toBe('Выберите сотрудника');

  input('parent').click();
  expect([search(), $$('.choices button').length]).toEqual([false, 2]);
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(words(input('parent'))).toBe('Доставка');
  // The field's definition is shared with the other tests, so it is put back.
  probe.F.parent!.create = true;

  xSet(form, 'tags', ['свой']);
  $('.box', ctl('tags'))!.click();
  // A value that was set from outside is listed as chosen, too.
  expect($$('.choices [aria-selected=true]').map(words)).toEqual(['свой']);
  await userEvent.fill($('.pop input')!, 'Новый');
  button('Добавить «Новый»').click();
  button('срочно').click();
  button('Готово').click();
  // The tags keep the order in which they were added: the one from before, the typed one, the one
  // from the list.
  expect($$('.chip', ctl('tags')).map(words)).toEqual(['свой', 'Новый', 'срочно']);
});

test('an empty date is chosen from a sheet, one that is there can be typed over', async () => {
  // Without fake timers this sets just the date, so waiting still works as usual. Months count
  // from 0, so this is Thursday, 15 February 2024. It is a leap year, and two weeks later and the
  // end of the month both fall on the 29th.
  vi.setSystemTime(new Date(2024, 1, 15, 12));
  xForm('probe');
  await userEvent.click(input('due'));
  expect($$('.pop .chip').map(words)).toEqual([
    'Сегодня15 фев, чт',
    'Завтра16 фев, пт',
    'Послезавтра17 фев, сб',
    'Через неделю22 фев, чт',
    'Через 2 недели29 фев, чт',
    'Конец месяца29 фев, чт',
  ]);
  button('Через неделю').click();
  expect(input('due').value).toBe('22 фев');
  await userEvent.click(input('due'));
  // With a date in the field, a tap leads to typing. The calendar then has a button of its own.
  expect($('.pop')).toBeNull();
  await userEvent.fill(input('due'), '20.02.2024');
  $('[data-a=xDateOpen]', ctl('due'))!.click();
  expect(words($('.calendar [aria-pressed=true]'))).toBe('20');
  button('Очистить').click();
  expect(input('due').value).toBe('');
  vi.useRealTimers();
});

test('the trash gives back what was deleted, and says how much there is', () => {
  mgo('xtrash');
  expect(text('.m-body')).toBe('Корзина Корзина пустаУдалённые записи появятся здесь');
  for (let i = 0; i < 75; i++) {
    const r = xCreate('probe', { name: `Проба ${i}` });
    xDelete('probe', r.id, { quiet: true });
  }
  refresh();
  // The heading counts everything in the trash, while the list stops at 60 rows.
  expect([text('.m-body h3'), $$('.m-body .item').length]).toEqual(['75 записей', 60]);
  $('[data-a=xTrashRestore]')!.click();
  // The first row is the record deleted last, number 74 when counting from 0.
  expect(newest().name).toBe('Проба 74');
  $('[data-a=xTrashEmpty]')!.click();
  button('Удалить навсегда').click();
  expect(TRASH).toHaveLength(0);
  expect(text('.m-body')).toContain('Корзина пуста');
});

test('large sums stay within a form, a finger hits its ticks, and messages leave its buttons free', async () => {
  // Sizes and positions are measured here, which makes sense only with the styles switched on.
  for (const sheet of document.styleSheets) sheet.disabled = false;
  await resize(390, 844);
  const box = (selector: string) => $(selector, MODALS[0])!.getBoundingClientRect();
  xForm('probe', 'П-1');
  // While the sheet is still moving, its measured positions would be wrong.
  await risen();
  const form = formOf(MODALS[0])!;
  xSet(form, 'vat', '22');
  xSet(form, 'lines', [{ n: 'Монтаж', q: 1, p: 112_500_000.5 }]);
  xSet(form, 'todo', [{ t: 'Проверить', d: false }]);
  // A required field is emptied so that saving fails and brings up the message that is measured
  // below.
  xSet(form, 'name', '');
  const { scrollWidth, clientWidth } = $('.body', MODALS[0])!;
  // If the two are equal, nothing in the form sticks out sideways, even with a sum above a hundred
  // million.
  expect(scrollWidth).toBe(clientWidth);
  $('[type=checkbox]', ctl('todo'))!.scrollIntoView({ block: 'center' });
  const tick = box('[type=checkbox]');
  // The point lies 8 pixels to the left of and above the tick box and still hits it, so its touch
  // area is larger than what is drawn.
  expect(document.elementFromPoint(tick.left - 8, tick.top - 8)).toBe($('[type=checkbox]', ctl('todo')));
  save();
  const message = $('.toasts')!.getBoundingClientRect();
  // The message has to fit between the head and the footer, so that the buttons in both can still
  // be pressed.
  expect(message.bottom).toBeLessThan(box(':scope > footer').top);
  expect(message.top).toBeGreaterThan(box('.m-nav').bottom);
  await resize(1440, 900);
});

test('where the keyboard lies over the page, the phone ends above it', async () => {
  for (const sheet of document.styleSheets) sheet.disabled = false;
  await resize(390, 844);
  xForm('probe');
  await risen();
  // Stands in for a keyboard that covers the page without resizing the window: 450 pixels remain
  // visible, beginning at 100, so the form has to reach from 100 to 550.
  vi.spyOn(visualViewport!, 'height', 'get').mockReturnValue(450);
  vi.spyOn(visualViewport!, 'offsetTop', 'get').mockReturnValue(100);
  // The changed getters announce nothing by themselves, so the event tells the page to read them
  // again.
  visualViewport!.dispatchEvent(new Event('resize'));
  const { top, bottom } = MODALS[0].getBoundingClientRect();
  expect([top, bottom]).toEqual([100, 550]);
  vi.restoreAllMocks();
  await resize(1440, 900);
});

test('the on-screen keyboard hides neither the field nor what saves, and closes no list beside it', async () => {
  for (const sheet of document.styleSheets) sheet.disabled = false;
  /** Types at the lower end of the screen, where the keyboard then comes. */
  const typeIn = async (selector: string, typed: string) => {
    await resize(390, 844);
    await risen();
    const field = $(selector)!;
    field.focus();
    field.scrollIntoView({ block: 'end' });
    await userEvent.keyboard(typed);
    // Here the keyboard shrinks the window itself, and it does so after the typing, when the field
    // stands at the lower end and could be covered.
    await resize(390, 450);
    await drawn();
    return box(field);
  };
  const box = (el: Element) => el.getBoundingClientRect();
  xForm('probe');
  expect((await typeIn('[data-fk=inn] input', '77')).bottom).toBeLessThan(box($('.m-form > footer')!).top);
  expect(box($('.m-form > footer > .pri')!).bottom).toBeLessThanOrEqual(450);
  await expectUsable(MODALS[0]);
  closeModal(true);

  // The space above and below makes the sheet long enough to scroll, so that the field can be
  // brought to the lower end.
  const far = html`<p style="height: 560px"></p>`;
  openModal({ title: 'Комментарий', body: html`${far}${commentBox('probe', 'П-1')}${far}`, noFocus: true });
  const field = await typeIn('.modal textarea', '@');
  // Typing "@" has opened a list. It must still be there after the window shrank, and lie above
  // the field without covering it.
  expect(box(POP!.el).bottom).toBeLessThanOrEqual(field.top);
  await resize(1440, 900);
});
