/*
 * Works the phone's record lists as a user would: it searches, filters, sorts, ticks, exports and
 * deletes, then reads the outcome back from the page. Before each test the hook returns to the
 * owner's list of jobs, and the helpers press menus and type into the search field from there.
 * Rows are compared as a string of their numbers, so '1245' means that these four are shown in
 * this order. Typing and changes to records reach the page with a delay, so drawn() is awaited
 * before the page is read.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { AUDIT } from '#data';
import { $, $$, S } from '#kit';
import { mBack, mgo } from '#phone/shell/navigation.ts';
import { isOpen } from '#phone/shell/screens.ts';
import { ENT, undo, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { expectSound } from '../page/sound.ts';
import { start } from '../page/start.ts';
import { expectUsable } from '../page/usable.ts';
import '../page/whole.ts';
import { click, fill, ids, JOBS, job, many } from '../records/list-screen.ts';

// The phone comes after the types of records.
const { MX_LISTS } = await import('#phone/records/list/lists.ts');

// Its records are given here by hand.
job.persist = false;

// The role is set first because an earlier test may have left another one, and the list is opened
// last, on the phone that start has set up.
beforeEach(() => {
  personaSet('owner', { silent: true });
  start('dashboard', { device: 'mobile' });
  mgo('xl', 'job');
});

/** The numbers of the records that the list shows. */
const shown = () =>
  ids()
    .map((id) => id.slice(2))
    .join('');
const count = () => text('.m-records [role=status]');

/**
 * Setting a value by script fires no event, so one is sent by hand. It bubbles, so that a listener
 * on an ancestor hears it too.
 */
async function type(q: string): Promise<void> {
  const field = $<HTMLInputElement>('.find input')!;
  field.value = q;
  field.dispatchEvent(new Event('input', { bubbles: true }));
  await drawn();
}

/** Chooses something in the menu of the list. */
function choose(label: string): void {
  click('[data-a=mxListMenu]');
  click('.pop button', label);
}

/**
 * Without numbers this only begins the ticking. A number must belong to a row that is drawn, or
 * the lookup yields null and the click throws.
 */
function tick(...numbers: number[]): void {
  choose('Выбрать несколько');
  for (const n of numbers) $(`.m-item[data-id="Р-${n}"] input`)!.click();
}

describe('each type of records has a list:', () => {
  // Inner types are left out. The others share the screen xl and are told apart by its parameter,
  // while each entry of MX_LISTS has a screen id of its own.
  const types = Object.values(ENT).flatMap((d) => (d!.inner ? [] : [['xl', d!.type]]));
  test.each([...types, ...MX_LISTS.map(([name]) => [`xl_${name}`, ''])])('%s %s', async (id, p) => {
    mgo(id, p);
    expectSound($('.m-screen')!);
    await expectUsable($('.m-screen')!);
  });
});

test('a search begins again with the first rows, and what is typed stays until it is dropped', async () => {
  fill(many(190));
  const now = () => [ids().length, count(), text('[data-a=mxMoreRows]')];
  expect(now()).toEqual([60, '190 работ', 'Показать ещё 60 из 130']);
  click('[data-a=mxMoreRows]');
  click('[data-a=mxMoreRows]');
  expect(now()).toEqual([180, '190 работ', 'Показать ещё 10 из 10']);
  // The digits are matched anywhere in a number: a 1 stands in 19 of the numbers below 100 and in
  // all 91 from 100 to 190, which makes 110. In the same way 19 is found in 19, 119 and 190. The
  // 180 rows unfolded before shrink to 60 again.
  await type('работа 1');
  expect(now()).toEqual([60, '110 работ из 190', 'Показать ещё 50 из 50']);
  await type('работа 19');
  expect(now()).toEqual([3, '3 работы из 190', undefined]);

  // The renamed record drops out of the three without any new typing, which leaves 119 and 190.
  xUpdate('job', 'Р-19', { name: 'Склад' });
  await drawn();
  expect(now()).toEqual([2, '2 работы из 190', undefined]);
  // This element is read again after the reset. Had a redraw replaced it, the old one would still
  // hold the last search.
  const field = $<HTMLInputElement>('.find input')!;
  expect(field.value).toBe('работа 19');
  await type('нет такой');
  click('[data-a=mxReset]');
  expect([field.value, ...now()]).toEqual(['', 60, '190 работ', 'Показать ещё 60 из 130']);
});

test('clients with names in Latin letters are found as those sound', async () => {
  mgo('xl', 'deal');
  await type('ленор');
  expect($$('.m-item small').map(words)).toEqual(['Lenorra']);
});

test('a payment says how it stands, in the list as on its card', () => {
  mgo('xl', 'payment');
  const state = words($('.m-item .pill'));
  expect(state).not.toBe('');
  $('.m-item .m-row')!.click();
  expect(words($('.m-card-head + .item'))).toBe(`Статус ${state}`);
});

test('view, status, favourites and business narrow the list together, and it is found again so', () => {
  click('.chip', 'Открытые');
  expect([shown(), count()]).toEqual(['1245', '4 работы из 6']);
  click('.chip', 'Статус');
  click('.pop button', 'Новая');
  expect([shown(), count()]).toEqual(['24', '2 работы из 6']);
  // The menu stays open between presses, and a second press on a status takes it back. Only «Идёт»
  // is left, hence records 1 and 5 and the figure 1 on the chip.
  click('.pop button', 'Идёт');
  click('.pop button', 'Новая');
  click('.pop button', 'Показать');
  expect([shown(), $$('.chip.on').map(words)]).toEqual(['15', ['Открытые 4', 'Статус: 1']]);

  // The business is changed while another screen is shown, so coming back has to apply it on top
  // of the filters that were kept: of 1 and 5 only 5 is left. The total shrinks as well, from 6 to
  // 3.
  S.biz = 'retail';
  mgo('home');
  mBack();
  expect([shown(), count()]).toEqual(['5', '1 работа из 3']);
  // This lifts the business alone. The view and the status still hold, so 1 and 5 return and not
  // all six.
  click('[aria-label="Показать все бизнесы"]');
  expect([shown(), S.biz]).toEqual(['15', 'all']);
  click('.chip', 'Избранное');
  expect(text('.m-records .empty b')).toBe('Ничего не найдено');
  click('[data-a=mxReset]');
  expect(shown()).toBe('123456');

  click('.chip', 'Открытые');
  // Passing through another role forgets the chosen view, although the same owner comes back.
  personaSet('sales', { silent: true });
  personaSet('owner', { silent: true });
  mgo('xl', 'job');
  expect(shown()).toBe('123456');
});

test('a column is sorted from its natural end first, and then the other way', () => {
  const sort = (label: string) => {
    choose('Сортировка');
    click('.pop button', label);
    return [shown(), text('[data-a=mxSort]')];
  };
  // Sums begin with the largest, names with А. The second order is not the first one read
  // backwards: 4 stays before 6 in both, as equal values keep their order.
  expect(sort('Сумма')).toEqual(['246153', 'Сумма']);
  expect(sort('Сумма')[0]).toBe('351462');
  expect(sort('Название')[0]).toBe('364512');
  click('[data-a=mxSort]');
  expect($$('.pop [aria-checked=true]').map(words)).toEqual(['Названиеот А до Я']);
});

test('all records of the list can be ticked at once, and those out of sight stay so', async () => {
  fill(many(75));
  tick();
  // All 75 are ticked, more than the 60 rows a list draws at first.
  click('[data-a=mxSelAll]');
  expect([text('.m-nav h1'), text('[data-a=mxSelAll]')]).toEqual(['Выбрано: 75', 'Снять']);
  click('[data-a=mxSelAll]');
  expect($$('.m-bulk :disabled')).toHaveLength(4);
  click('[data-a=mxSelDone]');

  // The ticks on 1 and 2 survive a search that hides them. A 3 occurs in 17 of the numbers up to
  // 75, and 3 itself is ticked already, so 16 join the three and make 19.
  tick(1, 2, 3);
  await type('работа 3');
  expect([text('.m-nav h1'), text('[data-a=mxSelAll]')]).toEqual(['Выбрано: 3', 'Все']);
  click('[data-a=mxSelAll]');
  expect([text('.m-nav h1'), text('[data-a=mxSelAll]')]).toEqual(['Выбрано: 19', 'Снять']);
  await type('работа 4');
  // The label goes by the rows found now, and not all of those with a 4 are ticked. Deleting takes
  // all 19 ticked records nevertheless, hidden or not: 75 - 19 = 56.
  expect(text('[data-a=mxSelAll]')).toBe('Все');
  click('[data-a=mxBulkDel]');
  click('[data-a=confirmOk]');
  await drawn();
  expect([JOBS.length, text('.m-nav h1'), $('.m-bulk')]).toEqual([56, 'Работы', null]);
  undo();
  expect(JOBS).toHaveLength(75);
});

test('ticked records go to a status as far as each may, and back', () => {
  tick(1, 2, 3, 4, 5);
  click('[data-a=mxBulkSt]');
  click('.pop button', 'Идёт');
  // One letter for each job, in order. Of the five ticked, 2 and 4 move from n to w, and 3 may not
  // leave d. Jobs 1 and 5 are at w already and count neither as moved nor as skipped.
  const states = () => JOBS.map(({ st }) => st[0]).join('');
  expect([states(), text('.toast p')]).toEqual(['wwdwwd', 'Идёт: 2 работы, 1 пропущено по правилам перехода']);
  undo();
  expect(states()).toBe('wndnwd');

  // Where none may, they stay ticked for another one.
  tick(3);
  click('[data-a=mxBulkSt]');
  click('.pop button', 'Новая');
  expect(text('.m-nav h1')).toBe('Выбрано: 1');
});

test('ticked records become favourites, and the list is exported as it is filtered', async () => {
  tick(2, 4);
  click('[data-a=mxBulkFav]');
  expect(text('.toast:last-child p')).toBe('2 работы в избранном');
  click('.chip', 'Избранное');
  expect([shown(), $$('[aria-label="В избранном"]').length]).toEqual(['24', 2]);
  // The byte order mark lets spreadsheet programs recognise UTF-8. Exactly three parts also mean
  // that no line break follows the last row.
  const rows = (await saved(() => choose('Экспорт'))).split('\r\n');
  expect(rows.map((row) => row.split(';')[0])).toEqual(['\uFEFF"Номер"', '"Р-2"', '"Р-4"']);
  expect(AUDIT[0]).toMatchObject({ what: 'Выгрузил работы с телефона' });
  // With no rows left, a message takes the place of the file.
  await type('нет такой');
  choose('Экспорт');
  expect(text('.toast:last-child p')).toBe('Нечего выгружать');
});

test('servers are deleted only once it is typed how many', () => {
  mgo('xl', 'server');
  choose('Выбрать несколько');
  for (const box of $$('.m-item input').slice(0, 2)) box.click();
  click('[data-a=mxBulkDel]');
  const ok = $<HTMLButtonElement>('[data-a=confirmOk]')!;
  expect(ok.disabled).toBe(true);
  // The text must equal the number of ticked servers, here 2, before the button can be pressed.
  const field = $<HTMLInputElement>('[data-in=xDelKey]')!;
  field.value = '2';
  field.dispatchEvent(new Event('input', { bubbles: true }));
  expect(ok.disabled).toBe(false);
});

test('a role finds the lists that its rights open, with what it may do there', () => {
  personaSet('sales', { silent: true });
  start('dashboard', { device: 'mobile' });
  // Gives whether the screen is open, whether it has a row, and whether .m-right and .m-fab are
  // there. For sales, invoices have all four, sku can only be looked at, and employee is closed.
  const list = (type: string) => {
    mgo('xl', type);
    return [isOpen(`xl_${type}`), !!$('.m-item'), !!$('.m-right'), !!$('.m-fab')];
  };
  expect([list('invoice'), list('sku'), list('employee')]).toEqual([
    [true, true, true, true],
    [true, true, false, false],
    [false, false, false, false],
  ]);
  expect(text('#phone .empty b')).toBe('Нет доступа');
});
