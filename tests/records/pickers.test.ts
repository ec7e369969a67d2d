/*
 * Works the pickers of a record's form in a real browser, by keys and mouse: people, references,
 * tags, dates, line items and a checklist. Tests open a form of the probe type, find a control by
 * its field key, act on it, and read the result through xReadOne or from the saved record. The
 * open popover is held in POP, while dialogs stack up in MODALS and lookups go to the top one.
 * Importing probe.ts also registers the hooks that refill the table and close what a test left
 * open.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { type LineItem, SKUS } from '#data';
import { $, $$, addDays, closeModal, dateStr, dStore, MODALS, POP, today0 } from '#kit';
import { TRASH, xCreate, xDelete, xForm, xGet, xReadOne } from '#records';
import { drawn } from '../page/drawn.ts';
import { expectUsable } from '../page/usable.ts';
import { button, ctl, input, probe } from './probe.ts';

const value = (key: string) => xReadOne(ctl(key));
const keys = (text: string) => userEvent.keyboard(text);
const choices = () => $$('.choices button').map((el) => $('.text', el)!.firstChild!.textContent);

test('a person is found and chosen without the mouse', async () => {
  xForm('probe');
  input('who').focus();
  await keys('{Enter}');
  await expect.poll(() => document.activeElement).toBe($('.pop input'));
  expect(document.activeElement!.ariaLabel).toBe(input('who').ariaLabel);
  // Who is called so comes before directors.
  await keys('ди');
  expect(choices()[0]).toBe('Диана Кравцевич');
  // Two Backspaces take away the two letters typed above. The word that follows isn't part of the
  // name found, so the search looks at more than names.
  await keys('{Backspace}{Backspace}финансовый');
  expect(choices()).toEqual(['Марина Горлицкая']);
  await keys('{Enter}');
  expect(value('who')).toBe('Марина Горлицкая');
  expect(POP).toBeUndefined();
  expect(document.activeElement).toBe(input('who'));
  // With somebody chosen, Enter still takes who is searched for.
  await keys('{Enter}не');
  // These two letters also begin the entry for choosing nobody, which must not come up while
  // something is searched for, or Enter could clear the field.
  expect(choices()).not.toContain('Не выбрано');
  await keys('{Escape}');
  // And taken back.
  await keys('{Enter}');
  button('Не выбрано').click();
  expect(value('who')).toBe('');
});

// The three keys stand for the types user, ref and users. The first letter has to open the popover
// and still arrive in its search field, neither lost nor doubled.
test.each(['who', 'parent', 'team'])('the first letter typed in "%s" is searched for', async (key) => {
  xForm('probe');
  input(key).focus();
  await keys('qa');
  expect($<HTMLInputElement>('.pop input')!.value).toBe('qa');
});

test('a deleted record is called what it was', () => {
  const parent = () => $('.pick', ctl('parent'))!.textContent;
  const { id } = xCreate('probe', { name: 'Переезд', parent: 'П-2' });
  xDelete('probe', 'П-2', { quiet: true });
  xForm('probe', id);
  expect(parent()).toBe('Доставка (удалено)');
  closeModal(true);
  // The name came from the trash. Once that is empty, a form opened anew can only show the id.
  TRASH.length = 0;
  xForm('probe', id);
  expect(parent()).toBe('П-2');
});

test('a record that isn’t there yet is created on the way', async () => {
  xForm('probe');
  input('parent').click();
  await userEvent.fill($('.pop input')!, 'оснащение склада');
  expect(choices()).toEqual(['Оснащение склада']);
  await userEvent.fill($('.pop input')!, 'Новый склад');
  button('Создать «Новый склад»').click();
  // The second form lies on top of the first, so input and button now mean the new one until it is
  // saved.
  expect(MODALS).toHaveLength(2);
  expect(input('name').value).toBe('Новый склад');
  button('Создать').click();
  expect(MODALS).toHaveLength(1);
  expect(value('parent')).toBe(probe.rows()[0].id);
  expect(input('parent').textContent).toContain('Новый склад');
});

test('several people are chosen together', async () => {
  xForm('probe');
  input('team').click();
  await userEvent.fill($('.pop input')!, 'директор');
  for (const name of ['Анна Берестова', 'Диана Кравцевич']) button(name).click();
  expect($$('.choices [aria-selected=true]')).toHaveLength(2);
  await expectUsable(POP!.el);
  button('Готово').click();
  expect(value('team')).toEqual(['Анна Берестова', 'Диана Кравцевич']);
  $('.chip button', ctl('team'))!.click();
  expect(value('team')).toEqual(['Диана Кравцевич']);
});

test('tags are typed, suggested and taken away', async () => {
  xForm('probe');
  input('tags').click();
  // Enter and a comma both end a tag, and the repeated one is dropped, so three entries make two
  // tags.
  await keys('VIP{Enter}новый,новый,');
  expect(value('tags')).toEqual(['VIP', 'новый']);
  input('tags').click();
  await keys('сро{ArrowDown}{Enter}');
  expect(value('tags')).toEqual(['VIP', 'новый', 'срочно']);
  await keys('{Backspace}{Backspace}');
  expect(value('tags')).toEqual(['VIP']);
  // What is still being typed isn't lost.
  await keys('хвост');
  expect(value('tags')).toEqual(['VIP', 'хвост']);
});

test('a date is typed, or chosen from the calendar by keys', async () => {
  xForm('probe');
  await userEvent.fill(input('due'), '18.10.2091');
  await keys('{Enter}');
  expect(value('due')).toBe('18 окт 2091');
  expect(input('due').value).toBe('18 окт 2091');

  $('[data-a=xDateOpen]', ctl('due'))!.click();
  expect($('.calendar b')!.textContent).toBe('Октябрь 2091');
  expect(document.activeElement!.textContent).toBe('18');
  // Two weeks and a day on from 18 October is 2 November, as 18 + 15 = 33 and October has 31 days,
  // so the calendar must turn the page by itself.
  await keys('{ArrowDown}{ArrowDown}{ArrowRight}');
  expect($('.calendar b')!.textContent).toBe('Ноябрь 2091');
  // PageUp goes back a month, Home ends on Monday 1 October and ArrowRight on the 2nd. PageDown
  // then keeps the day and changes the month only.
  await keys('{End}{PageUp}{Home}{ArrowRight}');
  expect(document.activeElement!.ariaLabel).toBe('вторник, 2 октября 2091 г.');
  await keys('{PageDown}{Enter}');
  expect(value('due')).toBe('2 ноя 2091');
  expect(document.activeElement).toBe(input('due'));

  const pick = (label: string) => {
    $('[data-a=xDateOpen]', ctl('due'))!.click();
    button(label).click();
    return value('due');
  };
  const today = today0();
  // Day 0 of the following month is the last day of this one. In December the month 12 rolls over
  // into the next year, and day 0 is 31 December.
  expect(pick('Конец месяца')).toBe(dStore(new Date(today.getFullYear(), today.getMonth() + 1, 0)));
  expect(pick('Через неделю')).toBe(dStore(addDays(today, 7)));
  expect(pick('Сегодня')).toBe(dateStr(0));
  expect(pick('Очистить')).toBe('');
});

test('Tab walks through what a field has opened, and then on to the next field', async () => {
  xForm('probe', 'П-1');
  input('who').focus();
  await keys('{ArrowDown}');
  expect(document.activeElement).toBe($('.pop input'));
  await keys('{Tab}');
  expect([POP, document.activeElement]).toEqual([undefined, input('parent')]);
  await keys('{Tab}{ArrowDown}{Tab}');
  expect(document.activeElement!.textContent).toBe('Сегодня');
  await keys('{Tab}{Tab}{Tab}{Tab}{Tab}');
  expect([POP, document.activeElement]).toEqual([undefined, input('tags')]);
});

test('a calendar says which day is chosen, which is today, and what date a day is', async () => {
  xForm('probe', 'П-1');
  $('[data-a=xDateOpen]', ctl('due'))!.click();
  expect($('[aria-pressed=true]')!.ariaLabel).toBe('четверг, 7 марта 2019 г.');
  await expectUsable(POP!.el);
  const forth = $('[title="Следующий месяц"]')!;
  forth.focus();
  await keys('{Enter}{Enter}');
  expect([$('.calendar [aria-live]')!.textContent, document.activeElement]).toEqual(['Май 2019', forth]);
  button('Сегодня').click();
  $('[data-a=xDateOpen]', ctl('due'))!.click();
  expect($('[aria-current=date]')).toBe($('[aria-pressed=true]'));
});

test('a list stays with its field while the page beneath moves, and closes once that is out of sight', async () => {
  xForm('probe');
  // While the dialog still moves in, positions measured on the screen change from frame to frame,
  // and the gaps below would not be comparable.
  await Promise.all(MODALS[0].getAnimations().map((one) => one.finished));
  const body = $('.modal .body')!;
  const scroll = async (top: number) => {
    body.scrollTop = top;
    await drawn();
  };
  const gap = () => POP!.el.getBoundingClientRect().y - input('who').getBoundingClientRect().y;
  input('who').click();
  const before = gap();
  await scroll(20);
  expect([body.scrollTop, gap()]).toEqual([20, before]);
  body.style.maxHeight = '120px';
  await scroll(0);
  expect(POP).toBeUndefined();
});

test('line items are entered in one go, with prices from the stock list', async () => {
  const sku = SKUS[0];
  xForm('probe');
  await userEvent.fill(input('name'), 'Счёт');
  input('lines').focus();
  // Enter goes from name to quantity to price and then to a new row. The stock item brings its own
  // price, which is passed over, and the second row keeps the quantity 1 that it begins with.
  await keys(`${sku.n}{Enter}2{Enter}{Enter}Доставка{Enter}{Enter}1 500,50`);
  expect($$('.row output', ctl('lines')).map((el) => el.textContent!.replace(/\s/g, ' '))).toEqual([
    '49 980 ₽',
    '1 500,50 ₽',
  ]);
  // The tax is reckoned on the sum of both rows: 49 980 + 1 500.50 = 51 480.50, and 22% of it is
  // 11 325.71.
  $<HTMLInputElement>('[value="22"]', ctl('vat'))!.click();
  expect($('.total')!.textContent!.replace(/\s/g, ' ')).toContain('НДС 22% 11 325,71 ₽');
  // This adds a third, empty row, which must not be among the saved lines.
  button('Позиция').click();
  button('Создать').click();
  expect(probe.rows()[0].lines).toEqual([
    { n: sku.n, q: 2, p: sku.price, sku: sku.sku },
    { n: 'Доставка', q: 1, p: 1500.5 },
  ] satisfies LineItem[]);
});

test('a checklist is written and put in order', async () => {
  xForm('probe', 'П-1');
  input('todo').focus();
  await keys('Позвонить{Enter}Отправить{Enter}Забыть');
  $('[data-a=xRowDel][data-i="0"]', ctl('todo'))!.click();
  $<HTMLInputElement>('[type=checkbox]', ctl('todo'))!.click();
  button('Сохранить').click();
  expect(xGet('probe', 'П-1')!.todo).toEqual([
    { t: 'Отправить', d: true },
    { t: 'Забыть', d: false },
  ]);
});
