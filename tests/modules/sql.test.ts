/*
 * Drives the SQL and report tabs of the `bi` section in a real browser, mostly by keys and clicks.
 * The page starts anew on the SQL tab before each test, and the editor is awaited there, because
 * the query first stands in a plain `pre` and can be typed into only once `.cm-content` exists.
 * The tests follow the query through undo, redraws and tab changes, then its delayed result, then
 * the send times of reports. Results and send times depend on the clock, so those tests fake
 * `setTimeout` or `Date`, and real timers return after each test.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { $, $$, S } from '#kit';
import '#kit/styles.css';
import '#modules/bi/bi.ts';
import { SAVED, SQL_AI, SQL_DEF, TABLES } from '#modules/bi/sql/queries.ts';
import '#modules/styles.css';
import { DB, demoValue, parseCSV, XS } from '#records';
import '#records/styles.css';
import { go, refresh } from '#shell';
import '#shell/styles.css';
import { start } from '../page/start.ts';

/**
 * Looked up at each call, because leaving the tab and coming back puts another element in its
 * place.
 */
const field = () => $('.cm-content')!;
/**
 * Reads the lines from the DOM. CodeMirror draws only those near the visible part, so for a long
 * query this is an excerpt, which tells the tests what is in sight.
 */
const text = () =>
  $$('.cm-line')
    .map((line) => line.textContent)
    .join('\n');
const keys = (pressed: string) => userEvent.keyboard(pressed);
const undo = () => keys('{Control>}z{/Control}');
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const isReady = () => expect.poll(field).not.toBeNull();

function paste(plain: string): void {
  const clipboardData = new DataTransfer();
  // A synthetic paste event inserts nothing by itself. The text arrives only through the editor's
  // own handler, and the system clipboard stays untouched.
  clipboardData.setData('text/plain', plain);
  field().dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

/** Begins with another query. */
async function begin(query: string): Promise<void> {
  field().focus();
  // With everything selected, the paste replaces the whole query in one undo step.
  await keys('{Control>}a{/Control}');
  paste(query);
}

beforeEach(async () => {
  start('bi', { tab: 'sql', mini: false });
  await isReady();
});
afterEach(() => vi.useRealTimers());

describe('the query', () => {
  test('comes back with one Ctrl+Z after a button has replaced it, also once it was run', async () => {
    await begin('SELECT 1');
    await keys(' AS раз');
    await press('Mirel: написать запрос');
    await expect.poll(text).toBe(SQL_AI);
    await press('Выполнить');
    await press('Когорты удержания');
    await expect.poll(text).toBe(SAVED['Когорты удержания']);
    // The first undo takes back the saved query, the second the generated one. Running the query
    // in between adds no step of its own.
    await undo();
    expect(text()).toBe(SQL_AI);
    await undo();
    expect(text()).toBe('SELECT 1 AS раз');
  });

  test('is moved by Tab, keeps its indent in a new line, and is left by Escape and Tab', async () => {
    await begin('SELECT\nid');
    // Tab indents `id` by two spaces, Enter carries these two over to the new line, and the second
    // Tab makes them four.
    await keys('{Tab}{Enter}имя{Tab}');
    expect(text()).toBe('SELECT\n  id\n    имя');
    await keys('{Shift>}{Tab}{/Shift}');
    expect([text(), document.activeElement]).toEqual(['SELECT\n  id\n  имя', field()]);
    // After Escape, Tab moves the focus out instead of indenting, so keyboard users are not caught
    // in the editor.
    await keys('{Escape}{Tab}');
    expect([text(), field().contains(document.activeElement)]).toEqual(['SELECT\n  id\n  имя', false]);
    // Whoever comes back can indent again.
    field().focus();
    await keys('x{Tab}');
    expect([text(), document.activeElement]).toEqual(['SELECT\n  id\n    имяx', field()]);
  });

  test('stays with its steps back while the page is drawn anew, and on another tab', async () => {
    await begin('SELECT 1');
    await begin('SELECT 2');
    await userEvent.selectOptions($('#sqlSource')!, 'PostgreSQL: основная база');
    const before = field();
    refresh();
    // Compares the element itself, not its text: a redraw has to keep the very same editor.
    expect(field()).toBe(before);
    go('bi', 'reports');
    go('bi', 'sql');
    // Right after the return the query is already readable in the `pre`, before the editor is
    // ready.
    expect($('query-field > pre')!.textContent).toBe('SELECT 2');
    await isReady();
    expect($<HTMLSelectElement>('#sqlSource')!.value).toBe('PostgreSQL: основная база');
    field().focus();
    await undo();
    expect(text()).toBe('SELECT 1');
  });

  test('comes back by Ctrl+Z right after a button has replaced it, with the cursor in sight, but not from another tab', async () => {
    // The lines run from `-- 0` to `-- 98`. Finding the last one in the drawn excerpt means that
    // the end, where the cursor is, has been scrolled into view.
    await begin(Array.from({ length: 99 }, (_, i) => `-- ${i}`).join('\n'));
    const leave = async () => {
      go('bi', 'reports');
      // Pressed while the other tab is open, this must not reach the query; otherwise the paste
      // would be gone on return.
      await undo();
      go('bi', 'sql');
      await isReady();
    };
    await leave();
    await expect.poll(text).toContain('-- 98');
    await press('Mirel: написать запрос');
    await leave();
    expect(text()).toBe(SQL_AI);
    await undo();
    await expect.poll(text).toContain('-- 98');
  });

  test('is there in the next run, until the demo data are reset', async () => {
    await begin('SELECT 1');
    // Stands in for leaving the page: the handler has to store the query at once, without waiting
    // for a later save.
    dispatchEvent(new Event('pagehide'));
    expect(demoValue('query', '').get()).toBe('SELECT 1');
    DB.reset();
    refresh();
    expect($('query-field > pre')!.textContent).toBe(SQL_DEF);
    await isReady();
    expect(text()).toBe(SQL_DEF);
  });

  test('stands, once one can write in it, where it stood before', async () => {
    // The added comment is over 250 characters long, so the plain text and the editor have to
    // treat an overlong line alike to keep the same height.
    await begin(`${SQL_DEF}\n-- ${'очень длинная строка '.repeat(12)}`);
    go('bi', 'reports');
    go('bi', 'sql');
    const place = () => $('#sqlKeys')!.getBoundingClientRect().top;
    const before = place();
    await isReady();
    expect(place()).toBe(before);
  });

  test('hears its keys in the Russian layout, and nothing else on the page does', async () => {
    // Sends the key through the DevTools protocol, since a Cyrillic `key` must come with the
    // physical `code` of a Latin one. For `я` on Z that is `KeyZ` with key code 90; modifier 2 is
    // Ctrl.
    const type = async (key: string, code: string) => {
      const event = { key, code: `Key${code}`, windowsVirtualKeyCode: code.charCodeAt(0), modifiers: 2 };
      for (const type of ['rawKeyDown', 'keyUp'] as const)
        await cdp().send('Input.dispatchKeyEvent', { type, ...event });
    };
    await begin('SELECT 1');
    await begin('SELECT 2');
    await type('я', 'Z');
    await type('и', 'B');
    // Ctrl+Z has undone the second paste, and Ctrl+B has left `S.mini` as `start` set it.
    expect([text(), S.mini]).toEqual(['SELECT 1', false]);
  });

  test('has its words, texts and comments coloured, over several lines too, and names in any alphabet plain', async () => {
    await begin("select сумма_2024, \"Имя\", 'it''s\nfrom' /* из\nfrom */ FROM t1 LIMIT 10 -- from");
    // Cuts the first four characters off the class name, leaving the kind of token. A token that
    // spans two lines is drawn as two parts, so the string and the comment are each listed twice.
    // Names such as `сумма_2024` and `t1` do not appear, digits and all.
    const coloured = $$('.cm-line [class^=tok]').map((part) => `${part.className.slice(4)} ${part.textContent}`);
    expect(coloured).toEqual([
      'keyword select',
      'string "Имя"',
      "string 'it''s",
      "string from'",
      'comment /* из',
      'comment from */',
      'keyword FROM',
      'keyword LIMIT',
      'number 10',
      'comment -- from',
    ]);
  });

  test('may be long: it scrolls in its place, and the buttons stay in sight', async () => {
    await begin(Array.from({ length: 200 }, (_, i) => `-- строка ${i}`).join('\r\n'));
    await keys('{Control>}{End}{/Control}!');
    // Without the `m` flag, `$` matches only at the very end, so the `!` was typed after the last
    // line.
    expect(text()).toMatch(/-- строка 199!$/);
    expect($('query-field')!.offsetHeight).toBeLessThan(innerHeight);
    // Following the cursor down 200 lines must scroll the field and not push the button above the
    // window.
    expect($('[data-a=sqlRun]')!.getBoundingClientRect().top).toBeGreaterThan(0);
  });

  test.each(Object.entries({ ...SAVED, SQL_AI }))('"%s" reads tables of the schema alone', (_, query) => {
    // Names introduced by `WITH` count as tables too, though the schema does not list them.
    const own = [...query.matchAll(/WITH (\w+) AS/g)].map(([, name]) => name);
    // Skips a word after `FROM` that is followed by a dot or by another `FROM`: in `EXTRACT(month
    // FROM o.day)`, `o` is no table.
    const read = [...query.matchAll(/\b(?:FROM|JOIN) (\w+)(?! FROM)\b(?!\.)/g)].map(([, name]) => name);
    // An empty list would pass the next check without proving anything.
    expect(read.length).toBeGreaterThan(0);
    expect([...TABLES, ...own]).toEqual(expect.arrayContaining(read));
  });
});

describe('the result', () => {
  const cells = () =>
    $$('#sqlResult tbody tr').map((row) => [...(row as HTMLTableRowElement).cells].map((cell) => cell.textContent));
  const isRunning = () => !!$('#sqlResult .spin');
  const run = () => $('[data-a=sqlRun]')!.click();

  test('comes once for a hurried double press, and is another with each run', async () => {
    // Only `setTimeout` is faked; everything else the browser needs for the key press runs on.
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    field().focus();
    await keys('{Control>}{Enter}{/Control}');
    vi.advanceTimersByTime(500);
    run();
    vi.advanceTimersByTime(300);
    const first = cells();
    expect([isRunning(), first.length]).toEqual([false, 18]);
    // The second press came at 500 ms and would have delivered at 1300. Now it is 1600 and the
    // rows are the same, so it started nothing.
    vi.advanceTimersByTime(800);
    expect(cells()).toEqual(first);
    run();
    // While the next run is under way, the former rows stay visible.
    expect([isRunning(), cells()]).toEqual([true, first]);
    vi.advanceTimersByTime(800);
    expect(cells()).not.toEqual(first);
  });

  test('of a query that was left behind never comes', () => {
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    run();
    vi.advanceTimersByTime(800);
    const first = cells();
    run();
    go('bi', 'reports');
    go('bi', 'sql');
    expect([isRunning(), cells()]).toEqual([false, first]);
    vi.advanceTimersByTime(400);
    run();
    vi.advanceTimersByTime(400);
    // The abandoned run began at 800 ms and would end now, at 1600. The new one began at 1200 and
    // ends at 2000, so the old rows must still stand.
    expect([isRunning(), cells()]).toEqual([true, first]);
    vi.advanceTimersByTime(400);
    expect(isRunning()).toBe(false);
    expect(cells()).not.toEqual(first);
  });

  test('shows the same numbers in the table, the chart and the file', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    run();
    vi.advanceTimersByTime(800);
    vi.useRealTimers();
    await page.getByRole('tab', { name: 'График' }).click();
    // The chart's description in words is what the test can compare with the table.
    const said = () => $('#sqlResult .chart > div')?.getAttribute('aria-description');
    await expect.poll(said).toBeTruthy();
    for (const [month, , revenue] of cells()) expect(said()).toContain(`${month}: ${revenue}`);

    const saved: Blob[] = [];
    // Keeps the file in memory, while the muted click on the link prevents a download.
    vi.spyOn(URL, 'createObjectURL').mockImplementation((file) => {
      saved.push(file as Blob);
      return '#';
    });
    vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {});
    await press('CSV');
    const [head, ...rows] = parseCSV(await saved[0].text());
    vi.restoreAllMocks();
    expect(head).toEqual(['month', 'business', 'revenue', 'orders']);
    // The table groups digits, as in `1 234`, and the file does not. Only blanks between two
    // digits are removed.
    expect(rows).toEqual(cells().map((row) => row.map((cell) => cell.replace(/(?<=\d)\s(?=\d)/g, ''))));
  });
});

describe('reports', () => {
  const column = (at: number) => $$('#pane tbody tr').map((row) => (row as HTMLTableRowElement).cells[at].textContent);

  // Months count from 0, so 9 is October. A time equal to now has passed: at 09:00 on Monday the
  // weekly report moves to the 26th and the hourly one to 10:00. The year is shown only when it is
  // another one, as for 4 January 2027.
  test.each([
    [
      'a Monday before all of them',
      new Date(2026, 9, 19, 7, 30),
      ['сегодня, 08:00', 'сегодня, 09:00', '23 окт, 18:00', 'сегодня, 08:00'],
    ],
    [
      'a Monday on the minute',
      new Date(2026, 9, 19, 9, 0),
      ['завтра, 08:00', '26 окт, 09:00', '23 окт, 18:00', 'сегодня, 10:00'],
    ],
    [
      'the last hour of a year',
      new Date(2026, 11, 31, 23, 10),
      ['завтра, 08:00', '4 янв 2027, 09:00', 'завтра, 18:00', 'завтра, 00:00'],
    ],
  ])('say when they are sent next: on %s', (_, now, expected) => {
    vi.useFakeTimers({ toFake: ['Date'], now });
    go('bi', 'reports');
    const last = $$('#pane [role=switch]').at(-1)!;
    // A report that is switched off shows a dash instead of a time, so the last one is switched on
    // first if need be.
    if (last.ariaChecked === 'false') last.click();
    expect(column(4)).toEqual(expected);
  });

  test('that are switched off stay so on return, and are sent at no time', () => {
    go('bi', 'reports');
    $$('#pane [role=switch]')[1].click();
    go('bi', 'sources');
    go('bi', 'reports');
    expect([$$('#pane [role=switch]')[1].ariaChecked, column(4)[1]]).toEqual(['false', '—']);
  });

  test('are changed only by those who may change the section', () => {
    XS.asRole = 4;
    go('bi', 'reports');
    expect([$$('#pane [role=switch]').length, $$('#pane .btn:enabled').length]).toEqual([0, 0]);
    XS.asRole = null;
  });
});
