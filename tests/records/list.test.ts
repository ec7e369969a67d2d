/*
 * Checks which records the list shows, in which order and how they are laid out. Most tests write
 * into the live state `xl('job')` or replace the records with `fill`, then read the ids from the
 * page; a direct write to the state needs `xvRefresh` or `refresh` before it shows. Others go
 * through column heads, menus and filters, or set the size of `#app` and measure. The `job`
 * definition, `above.now` and classes on the body are shared, so tests that change them put them
 * back themselves.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, html, POP, S } from '#kit';
import { type ListState, type Row, xl, xView, xvRefresh } from '#records';
import { refresh } from '#shell';
import { above, cell, click, fill, ids, type Job, job, many, row, SIX, text } from './list-screen.ts';

/** The numbers of the records that the list shows in this state. */
const shown = (state: Partial<ListState>): string => {
  // The state is merged, not replaced: what an earlier call in the same test set stays until it is
  // overwritten.
  Object.assign(xl('job'), state);
  xvRefresh('job');
  // Р-1, Р-3 and Р-6 come out as 136, which stays readable only while each number has one digit.
  return ids()
    .map((id) => id.slice(2))
    .join('');
};

// Case and outer spaces don't matter, and each word must be found, in whatever order: Р-4 shows
// its tags as опт, срочно, yet the reverse finds it. Status labels and amounts are searched as
// well.
test.each([
  ['', '123456'],
  ['  СКЛАД ', '136'],
  ['склад монт', '1'],
  ['берестова', '13'],
  ['идёт', '15'],
  ['40000', '2'],
  ['срочно опт', '4'],
  ['р-6', '6'],
  ['нет такого', ''],
])('a search for "%s" finds %s', (q, found) => {
  expect(shown({ q })).toBe(found);
});

test('each letter narrows what was found, and taking it back widens it again', () => {
  // The steps back matter most. After "склад" has left 136, "с" must find all six again, and "о"
  // doesn't continue "с" at all, so a search inside the previous result would lose records.
  const typed = ['с', 'ск', 'скл', 'склад', 'склад а', 'склад', 'с', 'о', 'оф', ''];
  expect(typed.map((q) => shown({ q }))).toEqual([
    '123456',
    '1356',
    '136',
    '136',
    '136',
    '136',
    '123456',
    '123456',
    '24',
    '123456',
  ]);
});

// A yes-or-no field is filtered by the strings 1 and 0, and an empty string picks records without
// a value. The date ranges overlap: today's Р-2 is in both `week` and `past7`, but not in
// `future`. Conditions on two fields must both hold: Р-2 and Р-4 are new, and only Р-2 reaches 10
// 000.
test.each<[ListState['fl'], string]>([
  [{ st: { in: ['new', 'done'] } }, '2346'],
  [{ tags: { in: ['опт'] } }, '14'],
  [{ vip: { in: ['1'] } }, '26'],
  [{ vip: { in: ['0'] } }, '1345'],
  [{ who: { in: [''] } }, '456'],
  [{ sum: { min: 7000, max: null } }, '246'],
  [{ sum: { min: null, max: 500 } }, '15'],
  [{ due: { d: 'overdue' } }, '1'],
  [{ due: { d: 'today' } }, '2'],
  [{ due: { d: 'week' } }, '24'],
  [{ due: { d: 'past7' } }, '123'],
  [{ due: { d: 'future' } }, '46'],
  [{ due: { d: 'none' } }, '5'],
  [{ st: { in: ['new'] }, sum: { min: 10_000, max: null } }, '2'],
])('the filter %o leaves %s', (fl, left) => {
  expect(shown({ fl })).toBe(left);
});

// Down isn't simply up reversed: equal values keep the type's own order both ways. For `who`, the
// empty 4, 5, 6 come first going up and last going down, still as 456.
test.each([
  ['name', '364512', '215463'],
  ['sum', '351462', '246153'],
  ['st', '241536', '361524'],
  ['due', '312465', '564213'],
  ['vip', '134526', '261345'],
  ['who', '456132', '213456'],
])('sorted by %s: %s, and down %s', (k, up, down) => {
  expect([shown({ sort: { k, dir: 'asc' } }), shown({ sort: { k, dir: 'desc' } })]).toEqual([up, down]);
});

test('groups come in the order of their field, and the sort holds inside them', () => {
  // Read it as 24, 15, 63: new, in progress, done, each with the larger sum first.
  expect(shown({ grp: 'st', sort: { k: 'sum', dir: 'desc' } })).toBe('241563');
  // Amounts may contain no-break spaces, which `\s` matches as well, so they compare as plain
  // ones.
  expect($$('.group').map((el) => el.textContent.trim().replace(/\s+/g, ' '))).toEqual([
    'Новая 2 47 тыс ₽',
    'Идёт 2 500 ₽',
    'Готова 2 7 000 ₽',
  ]);
  click('.group', 'Идёт');
  // A click on the heading folds the group: its two records go and the others keep their order.
  expect(ids()).toEqual(['Р-2', 'Р-4', 'Р-6', 'Р-3']);
});

test('a chosen business leaves its records and those of the whole holding, the screen’s own condition narrows further', () => {
  S.biz = 'retail';
  refresh();
  expect(ids()).toEqual(['Р-2', 'Р-4', 'Р-5']);
  // The count on the tab follows the chosen business, too.
  expect(text('.views .tab')).toBe('Все3');
  xView('job', { base: (r: Job) => r.st === 'new' });
  xvRefresh('job');
  // Of the three left by the business, Р-5 is in progress, so the condition leaves two, and both
  // tabs count two.
  expect(ids()).toEqual(['Р-2', 'Р-4']);
  expect($$('.views .tab').map((tab) => tab.textContent.replace(/\D/g, ''))).toEqual(['2', '2']);
});

test('pages: the last one holds the rest, and vanishes with it', () => {
  fill(many(26));
  click('[title="Следующая страница"]');
  // With 25 records to a page, the second page holds only the 26th.
  expect(ids()).toEqual(['Р-26']);
  expect(text('.pager')).toMatch(/^26–26 из 26.* 2 \/ 2$/);
  // The second page is still open here. With 25 records it no longer exists, so the list has to
  // fall back to the first one instead of showing nothing.
  fill(many(25));
  expect(ids()).toHaveLength(25);
  expect(text('tfoot')).toBe('Итого, 25 работ325 ₽');
  fill(many(1));
  // A single record gets no row of sums.
  expect($('tfoot')).toBeNull();
});

test('less motion leaves the sums in sight, also of a list that is no longer than its page', async () => {
  $('.xv')!.classList.remove('fill');
  document.body.classList.add('rm');
  await new Promise((done) => setTimeout(done, 100));
  expect(getComputedStyle($('tfoot')!).visibility).toBe('visible');
  // The body outlives the test, so the class would reach the tests after it.
  document.body.classList.remove('rm');
});

test('a column’s head sorts up, down, and back to the type’s own order', () => {
  // The head is looked up for each click, since a redraw may have replaced the element.
  const head = () => $('th [data-k=sum]')!;
  const order = () => {
    head().click();
    return [head().closest('th')!.ariaSort, ids().join('').replaceAll('Р-', '')];
  };
  // The array is evaluated from left to right, so these are three clicks in a row.
  expect([order(), order(), order()]).toEqual([
    ['ascending', '351462'],
    ['descending', '246153'],
    ['none', '123456'],
  ]);
});

test('what is missing is said, with a way on', () => {
  expect(shown({ q: 'нет', fl: { st: { in: ['new'] } } })).toBe('');
  expect(text('.empty')).toContain('По запросу «нет» с учётом фильтров записей нет');
  // The button drops both the search and the filter, which brings all six back.
  click('.empty button');
  expect(ids()).toHaveLength(6);
  fill([]);
  expect(text('.empty')).toBe(
    'Пока нет записейСоздайте первую запись или импортируйте данные из файлаСоздатьИмпорт из CSV',
  );
  fill(SIX.filter((r) => r.st === 'done'));
  click('.tab', 'Открытые');
  expect(text('.empty')).toContain('Ничего не найдено');
  // Here the tab alone leaves nothing: there is no search or filter to clear, and so no button.
  expect($('.empty button')).toBeNull();
});

test('the last column can’t be taken away, and columns change their places', () => {
  click('[data-a=xlColsMenu]');
  const boxes = () => $$<HTMLInputElement>('.xcols [type=checkbox]');
  // The second box is clicked four times: each column that is switched off leaves that place to
  // the next, until one of the five is left.
  for (let i = 0; i < 4; i++) boxes()[1].click();
  expect($$('thead button').map((el) => el.textContent)).toEqual(['Название']);
  boxes()[0].click();
  expect(text('.toast')).toBe('Должна остаться хотя бы одна колонка');
  // The refused box must be ticked again, or it would contradict the table.
  expect(boxes()[0].checked).toBe(true);
  boxes().at(-1)!.click();
  // The first such button belongs to the first column, so the name moves below the newly added
  // tags.
  click('.xcols [title=Ниже]');
  expect($$('thead button').map((el) => el.textContent)).toEqual(['Метки', 'Название']);
  expect(cell('Р-4', 1).textContent).toBe('оптсрочно');
  click('.pop button', 'по умолчанию');
  expect($$('thead button')).toHaveLength(5);
});

test('a cell tells in short what has rows of its own, and leaves editing them to the form', () => {
  const todo = [
    { t: 'Позвонить', d: true },
    { t: 'Отгрузить', d: false },
  ];
  fill([{ ...SIX[0], todo }]);
  Object.assign(xl('job'), { cols: ['name', 'todo'] });
  xvRefresh('job');
  // One of the two entries is done. Without `data-k` the cell doesn't offer editing in place.
  expect([cell('Р-1', 2).textContent, cell('Р-1', 2).dataset.k]).toEqual(['1 из 2', undefined]);
});

test('an amount that can’t be read is no bound', () => {
  click('[data-a=xlFilters]');
  click('.filters nav button', 'Сумма');
  const [from] = $$<HTMLInputElement>('.filters .range input');
  const apply = (typed: string) => {
    // The same element is used for both attempts, so the mark left by the first must be gone after
    // the second.
    from.value = typed;
    click('.filters button', 'Применить');
    return [from.ariaInvalid, ids().length];
  };
  // Unreadable text marks the field and leaves all six records; "7 тыс. руб." is read as 7000,
  // which three records reach.
  expect([apply('5 лимонов'), apply('7 тыс. руб.')]).toEqual([
    ['true', 6],
    [null, 3],
  ]);
});

test('what was typed as a bound counts when the filters are closed', async () => {
  click('[data-a=xlFilters]');
  click('.filters nav button', 'Сумма');
  // Nothing is clicked before typing: choosing the field in the filters has to put the focus into
  // its first bound.
  await userEvent.keyboard('много');
  await userEvent.click($('.filters .pri')!);
  expect([!!POP, ids().length]).toEqual([true, 6]);
  await userEvent.fill($('.filters .range input')!, '50 тыс');
  // The bounds are entered the wrong way round. Taken literally, 50 000 to 7000 would match
  // nothing; the three records show that they are swapped.
  await userEvent.fill($('.filters .range input + input')!, '7000');
  await userEvent.click($('.filters .pri')!);
  expect([!!POP, ids()]).toEqual([false, ['Р-2', 'Р-4', 'Р-6']]);
});

test.each(['table', 'cards', 'board'] as const)('in the %s, a record that can’t be drawn costs only itself', (mode) => {
  const silent = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { card, bcard, cols, views } = job;
  const name = (r: Row) => html`<b>${(r.name as string).toUpperCase()}</b>`;
  // Each of these functions throws for a record without a name, so drawing, sorting and counting
  // for the tab all meet the failure.
  Object.assign(job, {
    ...{ card: name, bcard: name, cols: [{ k: 'name', r: name, sv: (r: Row) => (r.name as string).toUpperCase() }] },
    views: [{ id: 'open', l: 'Открытые', f: (r: Row) => (r.name as string).length > 3 }],
  });
  fill([...SIX, { id: 'Р-7', st: 'new' } as Job]);
  Object.assign(xl('job'), { mode, sort: { k: 'name', dir: 'asc' } });
  xvRefresh('job');
  // The broken record still takes its row, with a message in it.
  expect(ids()).toHaveLength(7);
  expect(row('Р-7').textContent).toContain('Не удалось показать');
  expect(row('Р-6').textContent).toContain('ЕДА НА СКЛАД');
  // `job` is one object for all tests, so its own functions go back.
  Object.assign(job, { card, bcard, cols, views });
  silent.mockRestore();
});

test('on a low screen first the page scrolls, then the rows, and the sums are wholly in sight or not at all', async () => {
  $('#app')!.style.height = '600px';
  above.now = html`<p style="height:200px"></p>`;
  fill(many(30));
  const [view, body] = [$('#view')!, $('.xv-body')!];
  /** Which of the two a person can scroll, and whether the sums are shown. */
  const now = () => [getComputedStyle(body).overflowY, getComputedStyle($('tfoot')!).visibility];
  // Polled, because the switch between the two ways of scrolling comes some time after the layout
  // changes.
  await expect.poll(now).toEqual(['hidden', 'hidden']);
  // The browser cuts this down to the furthest position there is.
  view.scrollTop = 9999;
  await expect.poll(now).toEqual(['auto', 'visible']);
  // All of the list is in sight then.
  expect($('.xv')!.getBoundingClientRect().top).toBeGreaterThanOrEqual(view.getBoundingClientRect().top);
  above.now = undefined;
  $('#app')!.style.height = '900px';
  refresh();
  // With nothing above and more height, the rows scroll at once, without scrolling the page first.
  await expect.poll(now).toEqual(['auto', 'visible']);
});

test('in a narrow list the state comes right after the name, unless the person has chosen the columns', () => {
  const heads = () =>
    $$('.xt th + th')
      .toSorted((a, b) => a.getBoundingClientRect().left - b.getBoundingClientRect().left)
      .map((head) => head.textContent.trim());
  const own = ['Название', 'Сумма', 'Статус', 'Кто', 'Срок'];
  $('#app')!.style.width = '1400px';
  expect(heads()).toEqual(own);
  $('#app')!.style.width = '900px';
  expect(heads()).toEqual(['Название', 'Статус', 'Сумма', 'Кто', 'Срок']);
  // These are the same columns in the same order as by default, but now they count as chosen, so
  // the state stays third even at 900 pixels.
  xl('job').cols = ['name', 'sum', 'st', 'who', 'due'];
  refresh();
  expect(heads()).toEqual(own);
  xl('job').cols = null;
});

test('a column takes no more than its values need, and shows them whole', () => {
  $('#app')!.style.width = '900px';
  const width = (who: string) => {
    fill([{ id: 'Р-1', name: 'Монтаж', st: 'new', who }]);
    const { scrollWidth, clientWidth } = cell('Р-1', 4);
    // Equal widths mean that nothing in the cell is cut off.
    expect(scrollWidth).toBe(clientWidth);
    return clientWidth;
  };
  expect(width('Ян Ли')).toBeLessThan(width('Тамара Кежерадзе'));
});
