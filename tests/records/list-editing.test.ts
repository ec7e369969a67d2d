/*
 * Drives the list of jobs in a browser with pointer and keys, then checks both the `JOBS` array
 * and what the page shows. Each test starts from the six records of `SIX`, which `beforeEach` in
 * list-screen.ts puts back, so the ids, sums and orders expected below come from there. Saving
 * writes to `JOBS` at once, while the table follows with a redraw, which is why tests wait for
 * `drawn()` before they read cells. Hooks set on the shared `job` type outlive a test, as
 * `beforeEach` leaves them alone, so each test that sets one puts it back to undefined.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { AUDIT, PERMS } from '#data';
import { $, $$, dStore, html, KB_DROP, MODALS, POP, parseRu } from '#kit';
import { undo, XS, xCreate, xDelete, xGet, xl, xRoleSet, xUpdate } from '#records';
import { refresh } from '#shell';
import { drawn } from '../page/drawn.ts';
import { press } from '../shell/frame.ts';
import { above, cell, click, fill, ids, JOBS, job, many, row, SIX, text } from './list-screen.ts';

const keys = (typed: string) => userEvent.keyboard(typed);

/** Opens a cell for editing, as the pointer does. */
async function edit(id: string, column: number): Promise<void> {
  // The pen is looked for inside this one cell. Columns count from 1 in the order of `cols`: 1 is
  // the name, 2 the sum, 3 the status, 4 the person and 5 the date.
  await userEvent.hover(cell(id, column));
  await userEvent.click($('.pen', cell(id, column))!);
}

test.each([
  ['another row', () => userEvent.click(cell('Р-5', 5))],
  ['empty ground', () => userEvent.click($('.page')!, { position: { x: 2, y: 2 } })],
  ['a button', () => userEvent.click($('[data-a=xlFilters]')!)],
  ['Enter', () => keys('{Enter}')],
  ['Tab', () => keys('{Tab}{Tab}{Tab}')],
])('what was typed in a cell is saved by %s', async (_, leave) => {
  await edit('Р-1', 1);
  // Opening selects the whole old text, so what is typed next replaces it instead of being added
  // to it.
  expect(getSelection()?.toString()).toBe('Монтаж склада');
  await keys('Переезд');
  await leave();
  // Read before `drawn()` on purpose: the record has to be saved by the time the cell is left, and
  // only the page may lag behind.
  expect(JOBS[0].name).toBe('Переезд');
  await drawn();
  expect(cell('Р-1', 1).textContent).toBe('Переезд');
  expect($('.inline')).toBeNull();
});

test('Escape leaves a cell as it was, and nothing else hears of it', async () => {
  await edit('Р-1', 1);
  await keys('Переезд{Escape}');
  expect(cell('Р-1', 1).textContent).toBe('Монтаж склада');
  // The focus has to come back to the row, or the keys that work on rows would have nothing to act
  // on.
  expect(document.activeElement).toBe(row('Р-1'));
  expect(JOBS[0].name).toBe('Монтаж склада');
});

test('a wrong value keeps the cell open and says why', async () => {
  await edit('Р-1', 2);
  // The place of the input is kept to show that the message, when it appears, doesn't push the
  // input away from under the person's eyes.
  const { y } = $('.inline input')!.getBoundingClientRect();
  await keys('много{Enter}');
  expect(text('.inline [role=alert]')).toContain('Введите число');
  expect($('.inline input')!.getBoundingClientRect().y).toBe(y);
  // Ctrl+A selects the refused text first, so «5 млн» takes its place and is read as 5 000 000.
  await keys('{Control>}a{/Control}5 млн{Enter}');
  expect(JOBS[0].sum).toBe(5_000_000);
});

test('a wrong value that is left behind is told, and what is typed next goes where it belongs', async () => {
  await edit('Р-1', 2);
  await keys('много');
  // Opening the second cell is what leaves the first one. The refused text can't hold the person
  // there, so the old cell closes and a message carries the text instead.
  await edit('Р-2', 2);
  expect($$('.inline')).toHaveLength(1);
  expect(text('.toast:last-child p')).toBe('«Сумма» не сохранено: много. Введите число, например 42 000 или 4,5 млн');
  await keys('70{Enter}');
  // Р-1 keeps its 500, as «много» was refused, and the 70 goes to Р-2, whose cell was open when it
  // was typed.
  expect(JOBS.slice(0, 2).map((r) => r.sum)).toEqual([500, 70]);
  // The button of the message opens the whole form of Р-1 with the refused text already in its
  // field, so nothing has to be typed again.
  click('.toast button', 'Исправить');
  expect(text('.modal header p')).toContain('Монтаж склада');
  expect($<HTMLInputElement>('.modal [data-fk=sum] input')!.value).toBe('много');
});

test('a message goes when what it says no longer holds', async () => {
  const messages = () => $$('.toast p').map((el) => el.textContent);
  await edit('Р-1', 2);
  await keys('много');
  await edit('Р-2', 2);
  await keys('{Escape}');
  // Escape in the cell of Р-2 says nothing about Р-1, so the message about Р-1 has to stay.
  expect(messages()).toHaveLength(1);
  await edit('Р-1', 2);
  await keys('70{Enter}');
  expect(messages()).toEqual(['«Сумма»: 70\u00a0₽']);
  undo();
  expect(messages()).toEqual(['Изменения отменены']);
});

test('the pen of another cell is not missed, though the page changes as the first one is saved', async () => {
  // Sorted by sum, Р-1 stands above Р-2 with 500 against 40 000. Saving 90 000 moves it below, so
  // the rows shift while the next pen is being clicked.
  click('th button', 'Сумма');
  await edit('Р-1', 2);
  await keys('90 000');
  await userEvent.hover(cell('Р-2', 1));
  // The delay holds the button down for 50 ms, which leaves time for the first cell to be saved
  // and the table redrawn between press and release.
  await userEvent.click($('.pen', cell('Р-2', 1))!, { delay: 50 });
  await keys('Уборка{Enter}');
  expect(JOBS.slice(0, 2)).toMatchObject([{ sum: 90_000 }, { name: 'Уборка' }]);
});

test('a double click opens a cell, a double Enter saves it, and neither does more', async () => {
  for (const column of [1, 2, 3, 4, 5]) {
    await userEvent.hover(cell('Р-2', column));
    await userEvent.dblClick($('.pen', cell('Р-2', column))!);
    expect($$('.inline'), String(column)).toHaveLength(1);
    // Columns 4 and 5, the person and the date, open something over the page together with the
    // cell; columns 1 to 3 are edited in place.
    expect(!!POP, String(column)).toBe(column > 3);
    // An open list of choices takes the first one.
    await keys('{Escape}{Escape}');
  }
  await edit('Р-2', 1);
  // The second Enter comes when the cell has already closed. It must not reach the row and open
  // the drawer of the record.
  await keys('Уборка{Enter}{Enter}');
  expect(JOBS[1].name).toBe('Уборка');
  expect($('.drawer')).toBeNull();
});

test('a date in a cell is typed, clicked or found by keys', async () => {
  // The stored date is parsed and written out again, so the expectations don't depend on the form
  // in which it is stored.
  const due = () => dStore(parseRu(xGet('job', 'Р-1')!.due));
  const type = async (typed: string) => {
    await edit('Р-1', 5);
    expect(document.activeElement).toBe($('.inline input'));
    await keys(typed);
  };
  await type('18.10.2091{Enter}');
  expect(due()).toBe('18 окт 2091');
  await type('19.10.2091{Tab}');
  expect(due()).toBe('19 окт 2091');
  // No Enter here: the calendar follows the text as it is typed and shows November. One month on,
  // a click on the 5th saves 5 December by itself.
  await type('20.11.2091');
  expect(text('.calendar b')).toBe('Ноябрь 2091');
  await userEvent.click($('[title="Следующий месяц"]')!);
  await userEvent.click($('[data-day="5"]')!);
  expect(due()).toBe('5 дек 2091');
  // ArrowDown goes from the input into the calendar at the 21st, ArrowRight moves one day on, and
  // Enter saves the 22nd.
  await type('21.10.2091{ArrowDown}{ArrowRight}{Enter}');
  expect(due()).toBe('22 окт 2091');
  // The first Escape just leaves the calendar: the input shows the typed 1 January, not the 2nd
  // that the arrow had reached. The second one closes the cell, and 22 October stays stored.
  await type('1.1.2092{ArrowDown}{ArrowRight}{Escape}');
  expect($<HTMLInputElement>('.inline input')!.value).toBe('1 янв 2092');
  await keys('{Escape}');
  expect([due(), $('.inline'), $('.pop')]).toEqual(['22 окт 2091', null, null]);
  // The old text is selected on opening, so one Delete empties the input, and an empty input is
  // saved as no date.
  await type('{Delete}{Enter}');
  expect(due()).toBe('');
});

test('a status that has to be explained is asked about once', async () => {
  // With `need` set for `done`, choosing that status opens a question, and the record changes when
  // it is answered. Escape is tried first, while the record is still `work`, because there is no
  // way back from `done`.
  job.status!.need = { done: { title: 'Чем закончилось?', fields: [{ k: 'why', l: 'Итог' }] } };
  for (const [key, status] of [
    ['{Escape}', 'work'],
    ['{Enter}', 'done'],
  ]) {
    await edit('Р-1', 3);
    await userEvent.selectOptions($('.inline select')!, 'Готова');
    await drawn();
    // One question and not two: leaving the cell as the question opens must not ask again.
    expect(MODALS).toHaveLength(1);
    await keys(key);
    expect(MODALS).toHaveLength(0);
    expect(JOBS[0].st).toBe(status);
    await drawn();
    expect(cell('Р-1', 3).textContent).toBe(status === 'done' ? 'Готова' : 'Идёт');
  }
  job.status!.need = undefined;
});

test('redraws leave an open cell alone', async () => {
  await edit('Р-2', 1);
  await keys('Ремонт э');
  // From here on several things change at once while the cell is half typed: the part above the
  // list, the open record itself, its neighbour, and the array, which gets a new first record.
  above.now = html`<b>Новое</b>`;
  xUpdate('job', 'Р-2', { name: 'Иначе', sum: 1 });
  xUpdate('job', 'Р-1', { name: 'Рядом' });
  JOBS.unshift({ id: 'Р-0', name: 'Сверху', st: 'new' });
  await drawn();
  // Shows that the redraw did take place, so the text that survives in the open cell proves
  // something.
  expect([cell('Р-1', 1).textContent, ids()[0]]).toEqual(['Рядом', 'Р-0']);
  // The rest of the word goes on from «Ремонт э». What the person saves wins over the name «Иначе»
  // written in the meantime.
  await keys('тажа{Enter}');
  expect(xGet('job', 'Р-2')?.name).toBe('Ремонт этажа');
});

test('an open cell stays in its place until it is left, wherever its record belongs by now', async () => {
  click('.views .tab', 'Открытые');
  click('th button', 'Сумма');
  // `at` is the index while the cell is open, `later` the index after it is left. The open jobs by
  // rising sum are Р-5, Р-1, Р-4, Р-2. With 90 000 Р-1 belongs at index 3, which brings Р-2 to
  // index 2. Then Р-2 is done and drops out of the view, hence -1.
  for (const [id, at, change, later] of [
    ['Р-1', 1, { sum: 90_000 }, 3],
    ['Р-2', 2, { st: 'done' }, -1],
  ] as const) {
    await edit(id, 1);
    await keys('Перее');
    xUpdate('job', id, change);
    await drawn();
    await keys('зд');
    expect(ids()[at]).toBe(id);
    await keys('{Enter}');
    await drawn();
    expect(xGet('job', id)!.name).toBe('Переезд');
    expect(XS.order.job.findIndex((r) => r.id === id)).toBe(later);
  }
});

test('a person can’t choose a status that the record doesn’t go to', async () => {
  click('[data-v=board]');
  // Calls what the board does when a card is dropped on a column. `status.next` has no entry for
  // `done`, so Р-3 can't go anywhere from there.
  KB_DROP['x:job']?.('Р-3', 'work');
  expect(JOBS[2].st).toBe('done');
  click('[data-v=table]');
  await edit('Р-3', 3);
  // The status can still be picked from the list in the cell; it is the change that is refused,
  // with a message.
  await userEvent.selectOptions($('.inline select')!, 'Новая');
  expect(JOBS[2].st).toBe('done');
  expect(text('.toast:last-child')).toContain('нельзя перейти');
});

/**
 * The event is built by hand because `click()` on an element can't carry the Shift key.
 */
const tick = (id: string, shift = false) =>
  $('[type=checkbox]', row(id))!.dispatchEvent(
    new MouseEvent('click', { bubbles: true, cancelable: true, shiftKey: shift }),
  );
/**
 * The ids come in the order in which they were ticked, with the «Р-» cut off.
 */
const picked = () => [...xl('job').sel].map((id) => id.slice(2)).join(' ');

test('Shift extends the selection over pages, in the order on the screen', () => {
  fill(many(30));
  xl('job').ps = 10;
  // The first click sorts by rising sum, the second by falling. With ten to a page, page one holds
  // Р-30 to Р-21 and page two Р-20 to Р-11.
  click('th button', 'Сумма');
  click('th button', 'Сумма');
  tick('Р-28');
  click('[title="Следующая страница"]');
  tick('Р-19', true);
  expect(picked()).toBe('28 27 26 25 24 23 22 21 20 19');
  expect(text('.bulk b')).toBe('10 выбрано');
  // Р-20 is ticked already, so Shift now takes ticks away, from the last ticked Р-19 to Р-20: 10 -
  // 2 = 8 are left.
  tick('Р-20', true);
  expect(picked()).toBe('28 27 26 25 24 23 22 21');
  // The box in the head ticks the ten rows of this page, none of which is ticked by now: 8 + 10 =
  // 18.
  $('thead [type=checkbox]')!.click();
  expect(xl('job').sel.size).toBe(18);
  click('.bulk .link', 'Выбрать все 30');
  expect(xl('job').sel.size).toBe(30);
});

test('one field is changed in many records, and taken back in all of them', async () => {
  for (const id of ids()) tick(id);
  const before = JOBS.map((r) => r.st);
  click('.bulk button', 'Изменить');
  click('.pop button', 'Статус');
  click('.pop button', 'Идёт');
  await drawn();
  // Two go on already, and two are done, from where there is no way back.
  expect(JOBS.map((r) => r.st)).toEqual(['work', 'work', 'done', 'work', 'work', 'done']);
  // Skipped counts the two that may not change. The two that had this status already are counted
  // neither as changed nor as skipped.
  expect(text('.toast:last-child p')).toBe('«Статус» изменено у 2 записей, 2 пропущены');
  expect(AUDIT[0]).toMatchObject({ what: 'Сменил статус: Идёт', obj: expect.stringMatching(/ и ещё 1.запись$/) });
  expect(cell('Р-2', 3).textContent).toBe('Идёт');
  undo();
  await drawn();
  expect(JOBS.map((r) => r.st)).toEqual(before);
  // Taking the change back leaves the ticks, so another change can be made to the same records.
  expect(xl('job').sel.size).toBe(6);
});

/** Sets a field of the ticked records by the menus over the list. */
function setAll(field: string, value: string): void {
  // Nothing is awaited between the clicks, so each menu has to be on the page as soon as the click
  // before it returns.
  click('.bulk button', 'Изменить');
  click('.pop button', field);
  click('.pop button', value);
}

test('a date for many records is typed or clicked', async () => {
  const due = () => [JOBS[0].due, JOBS[1].due].map((value) => dStore(parseRu(value)));
  const choose = async (typed: string) => {
    click('.bulk button', 'Изменить');
    click('.pop button', 'Срок');
    // The keys go wherever the focus is, so choosing the field in the menu has to put the focus in
    // the date input.
    await keys(typed);
  };
  for (const id of ['Р-1', 'Р-2']) tick(id);
  await choose('5.3.2091{Enter}');
  expect(due()).toEqual(['5 мар 2091', '5 мар 2091']);
  await choose('скоро{Enter}');
  expect(due()).toEqual(['5 мар 2091', '5 мар 2091']);
  // Typed without opening the menu again: after a wrong date the input stays open and what was
  // refused gives way to the new text. The arrows then lead from 5 April to the 6th.
  await keys('5.4.2091{ArrowDown}{ArrowRight}{Enter}');
  expect(due()).toEqual(['6 апр 2091', '6 апр 2091']);
  await choose('1');
  click('.chip', 'Очистить');
  expect(due()).toEqual(['', '']);
});

test('one field can’t be changed so that it upsets the record', async () => {
  // `check` answers with messages by field. Р-1 is in work, so 2000 breaks the limit of 1000, and
  // the message shows in the cell of the sum.
  job.check = ({ st, sum }) => (st === 'work' && Number(sum) > 1000 ? { sum: 'Сначала согласуйте' } : {});
  await edit('Р-1', 2);
  await keys('2000{Enter}');
  expect(text('.inline [role=alert]')).toBe('Сначала согласуйте');
  await keys('{Escape}');
  for (const id of ['Р-2', 'Р-3']) tick(id);
  setAll('Статус', 'Идёт');
  // The two are skipped for different reasons: Р-2 has a sum of 40 000, which `check` refuses in
  // work, and Р-3 is done and can't go back.
  expect(text('.toast.warn:last-child p')).toBe('Ничего не изменилось, 2 пропущены');
  job.check = undefined;
  expect(JOBS.slice(0, 3).map(({ st, sum }) => [st, sum])).toEqual(SIX.slice(0, 3).map(({ st, sum }) => [st, sum]));
});

test('a change of many records takes back what still is as it has made it', async () => {
  // Makes the sum follow the status, unless the change brings a sum of its own. One chosen status
  // thus changes two fields, and the undo has to deal with both.
  job.prep = (r, _, changes) => {
    const changed = (key: string) => changes.some(({ k }) => k === key);
    if (changed('st') && !changed('sum')) r.sum = r.st === 'work' ? 100 : 0;
  };
  fill(many(6));
  for (const id of ids()) tick(id);
  setAll('Статус', 'Идёт');
  // `prep` runs here too and sets the sum to 0, so neither field of Р-2 is as the change of many
  // left it.
  xUpdate('job', 'Р-2', { st: 'done' });
  xUpdate('job', 'Р-3', { sum: 555 });
  // Another window has changed one record, deleted one, and deleted and brought back a third.
  JOBS[3].st = 'done';
  // The copy of Р-6 is made before the splice removes Р-5 and Р-6, so Р-6 comes back as another
  // object with the same id.
  JOBS.splice(4, 2, { ...JOBS[5], st: 'done', name: 'Вернулась' });
  // Dropped before the undo, so the sums expected below are the work of the undo alone.
  job.prep = undefined;
  undo();
  // Р-1 gets both fields back. Р-3 gets its status back but keeps the later 555. Р-2, Р-4 and Р-6
  // have another status by now and stay as they are, with the sum they have. That makes 2 of 6.
  expect(JOBS.map(({ id, st, sum }) => `${id.slice(2)} ${st} ${sum}`)).toEqual([
    ...['1 new 1', '2 done 0', '3 new 555', '4 done 100', '6 done 100'],
  ]);
  expect(text('.toast:last-child p')).toBe('Отменено у 2 из 6: остальные уже изменились');
});

test('a change of many records that changes nothing says so, and leaves the last undo alone', () => {
  for (const id of ['Р-1', 'Р-3']) tick(id);
  setAll('Статус', 'Готова');
  expect(text('.toast:last-child p')).toBe('«Статус» изменено у 1 записи');
  setAll('Статус', 'Новая');
  expect(text('.toast.warn:last-child p')).toBe('Ничего не изменилось, 2 пропущены');
  // The change that did nothing has left no step of its own, so this takes back the one before it
  // and Р-1 is in work again.
  undo();
  expect(JOBS[0].st).toBe('work');
});

test('what follows from a status follows for each record, without a message for each', () => {
  const followed: unknown[] = [];
  job.status!.after = (r, to, from, quiet) => followed.push([r.id, from, to, quiet]);
  for (const id of ['Р-1', 'Р-3']) tick(id);
  setAll('Статус', 'Готова');
  job.status!.after = undefined;
  // Р-3 was done before, so nothing follows for it. The last value is `quiet`, which is true for a
  // change of many.
  expect(followed).toEqual([['Р-1', 'work', 'done', true]]);
});

test('a status that asks for something is offered to one record at a time', () => {
  job.status!.need = { done: { title: 'Чем кончилось?', fields: [] } };
  tick('Р-1');
  click('.bulk button', 'Изменить');
  click('.pop button', 'Статус');
  // The menu is drawn by now, so the hook can go before the checks. The buttons stand in the order
  // of `opts`, and the third is `done`.
  job.status!.need = undefined;
  expect($$<HTMLButtonElement>('.pop button').map((el) => el.disabled)).toEqual([false, false, true]);
  expect(text('.pop')).toContain('меняются по одной записи');
});

test('deleted records leave the selection, hidden ones stay in it', async () => {
  for (const id of ['Р-1', 'Р-2', 'Р-3']) tick(id);
  click('.views .tab', 'Открытые');
  // Another view starts with no ticks. Had the old ones stayed, ticking Р-1 and Р-2 again would
  // have taken them out.
  for (const id of ['Р-1', 'Р-2', 'Р-4']) tick(id);
  await userEvent.fill($('[data-in=xlQ]')!, 'офис');
  // The search hides Р-1, which has no «офис» in its name, yet its tick stays.
  expect(picked()).toBe('1 2 4');
  JOBS.splice(0, 1);
  click('.bulk button', 'Удалить');
  expect(text('.modal h2')).toBe('Удалить 3 работы?');
  click('.modal button', 'Удалить');
  await drawn();
  expect(JOBS.map((r) => r.id)).toEqual(['Р-3', 'Р-5', 'Р-6']);
  expect($('.bulk')?.hidden).toBe(true);
  undo();
  // Р-2 and Р-4 come back, but not Р-1, which was taken out of the array directly and not by this
  // deletion.
  expect(JOBS).toHaveLength(5);
  await drawn();
  tick('Р-2');
  click('.bulk button', 'Удалить');
  // One and not two: Р-4 was brought back without its old tick.
  expect(text('.modal h2')).toBe('Удалить 1 работу?');
});

test('keys work on the focused row by their place, under any layout', async () => {
  row('Р-1').focus();
  // The second argument is the letter that a Russian layout gives for the key. From Р-1 the moves
  // are down, down and up, which ends at Р-2.
  press('KeyJ', 'о');
  press('ArrowDown', 'ArrowDown');
  press('KeyK', 'л');
  expect(document.activeElement).toBe(row('Р-2'));
  press('Space', ' ');
  expect(picked()).toBe('2');
  expect(document.activeElement).toBe(row('Р-2'));
  press('Delete', 'Delete');
  expect(text('.modal h2')).toBe('Удалить работу?');
  // While the question is open, the keys for a new record and for the search must do nothing.
  press('KeyN', 'т');
  press('Slash', '.');
  expect(MODALS).toHaveLength(1);
  press('Escape', 'Escape');
  press('KeyE', 'у');
  expect(text('.modal h2')).toBe('Изменить работу');
  press('Escape', 'Escape');
  press('Slash', '.');
  expect(document.activeElement).toBe($('[data-in=xlQ]'));
  // In the search input this key is a letter to be typed, so no form may open.
  press('KeyN', 'т');
  expect(MODALS).toHaveLength(0);
});

test('when a record leaves the view, the next one has the focus', async () => {
  click('.views .tab', 'Открытые');
  await edit('Р-1', 3);
  expect($$('.inline option').map((el) => el.textContent)).toEqual(['Новая', 'Идёт', 'Готова']);
  await userEvent.selectOptions($('.inline select')!, 'Готова');
  await drawn();
  expect(row('Р-1')).toBeNull();
  expect(document.activeElement).toBe(row('Р-2'));
});

test('Ctrl+Z takes back what was done last, and nothing older', async () => {
  const takeBack = () => press('KeyZ', 'я', { ctrlKey: true });
  const sums = () => JOBS.slice(0, 2).map(({ id, sum }) => `${id} ${sum}`);
  xDelete('job', 'Р-1');
  await edit('Р-2', 2);
  await keys('7{Enter}');
  expect(sums()).toEqual(['Р-2 7', 'Р-3 undefined']);
  takeBack();
  // The second press finds nothing to take back: the deletion of Р-1 was followed by the edit and
  // is out of reach of the keys.
  takeBack();
  expect(sums()).toEqual(['Р-2 40000', 'Р-3 undefined']);
  xDelete('job', 'Р-2');
  xCreate('job', { name: 'Новая' });
  // Creating a record came after the deletion, so the keys don't bring Р-2 back. The message of
  // the deletion still has its own button, which does.
  takeBack();
  expect(xGet('job', 'Р-2')).toBeNull();
  click('.toast:last-child button', 'Отменить');
  expect(xGet('job', 'Р-2')?.sum).toBe(40_000);
});

test('another role takes nothing back that was done before', () => {
  xDelete('job', 'Р-1');
  xRoleSet(2);
  expect($$('.toast button')).toEqual([]);
  press('KeyZ', 'я', { ctrlKey: true });
  expect(xGet('job', 'Р-1')).toBeNull();
  // Leaving the role again doesn't bring the lost step back either.
  xRoleSet(null);
  press('KeyZ', 'я', { ctrlKey: true });
  expect(xGet('job', 'Р-1')).toBeNull();
});

test('after a record is deleted by key, the next one has the focus', async () => {
  const [, second, third] = ids();
  row(second).focus();
  press('Delete', 'Delete');
  click('.modal button', 'Удалить');
  await drawn();
  expect(document.activeElement).toBe(row(third));
});

test('a right click opens the menu of its record', async () => {
  await userEvent.click(cell('Р-4', 1), { button: 'right' });
  // White space is taken out because a button may hold a key hint next to its label, as in
  // «ИзменитьE».
  expect($$('.pop button').map((el) => el.textContent.replace(/\s+/g, ''))).toEqual([
    ...['Открыть', 'ИзменитьE', 'Дублировать', 'Скопироватьссылку', 'Добавитьвизбранное', 'Удалить'],
  ]);
  click('.pop button', 'Дублировать');
  expect(POP).toBeUndefined();
  expect(JOBS[0]).toMatchObject({ name: 'Ёлка для офиса (копия)', tags: ['опт', 'срочно'] });
  // The copy needs an array of its own, or a tag added to one record would show up in the other.
  expect(JOBS[0].tags).not.toBe(xGet('job', 'Р-4')?.tags);
});

test('where much hangs on a record, its id is typed before it goes, or the number of many; some never go', () => {
  job.hardDelete = 'С работой уйдут её счета.';
  row('Р-1').focus();
  press('Delete', 'Delete');
  const isBarred = () => $<HTMLButtonElement>('.modal [data-a=confirmOk]')!.disabled;
  const type = (typed: string) => {
    const input = $<HTMLInputElement>('.modal input')!;
    // Setting `value` from code fires no event, so the `input` event that the form listens for is
    // sent by hand.
    input.value = typed;
    input.dispatchEvent(new Event('input', { bubbles: true }));
    return isBarred();
  };
  // Blanks around the id don't matter, but the rest must match in full: «Р-11» begins with the
  // right id and still bars the button.
  expect([isBarred(), type('Р-2'), type(' Р-1 '), type('Р-11'), type('Р-1')]).toEqual([true, true, false, true, false]);
  click('.modal button', 'Удалить');
  expect(JOBS).toHaveLength(5);
  for (const id of ['Р-2', 'Р-3']) tick(id);
  click('.bulk button', 'Удалить');
  expect([isBarred(), type('3'), type('2')]).toEqual([true, true, false]);
  click('.modal button', 'Удалить');
  expect(JOBS).toHaveLength(3);
  job.hardDelete = undefined;
  job.noDelete = true;
  row('Р-4').focus();
  press('Delete', 'Delete');
  expect(text('.toast:last-child p')).toBe('Эту запись нельзя удалить');
  expect(JOBS).toHaveLength(3);
  job.noDelete = undefined;
});

test('what the type has come to keep while a question stood there is not deleted', () => {
  job.noDelete = (r) => r.sum === 1;
  row('Р-1').focus();
  press('Delete', 'Delete');
  // The question was allowed when it opened and is not any more, so the rule has to be asked again
  // when the button is pressed.
  xUpdate('job', 'Р-1', { sum: 1 });
  click('.modal button', 'Удалить');
  expect([JOBS.length, text('.toast:last-child p')]).toEqual([6, 'Эту запись нельзя удалить']);
  tick('Р-2');
  tick('Р-3');
  click('.bulk button', 'Удалить');
  xUpdate('job', 'Р-2', { sum: 1 });
  click('.modal button', 'Удалить');
  job.noDelete = undefined;
  // The rule is asked for each record: Р-2 now has the sum 1 and stays, while Р-3 goes.
  expect(JOBS.map(({ id }) => id)).toEqual(['Р-1', 'Р-2', 'Р-4', 'Р-5', 'Р-6']);
});

test('a role sees what it may, and only that is offered', () => {
  job.perm = 'Работы' as 'CRM';
  // The place in the array is the number of the role: role 0 may read and role 1 sees nothing. The
  // cast above is needed because the types don't know this section.
  PERMS.Работы = ['read', 'none'];
  XS.asRole = 0;
  refresh();
  expect(ids()).toHaveLength(6);
  expect($<HTMLButtonElement>('[data-a=xlNew]')?.disabled).toBe(true);
  tick('Р-1');
  expect($$('.bulk .btn').map((el) => el.title || el.textContent)).toEqual(['Экспорт', 'Снять выделение']);
  XS.asRole = 1;
  refresh();
  expect(text('.xv')).toContain('Нет доступа');
  XS.asRole = null;
  refresh();
  expect(ids()).toHaveLength(6);
  job.perm = undefined;
});
