/*
 * Compares the list on the page with one worked out by plainer means, and checks how little is
 * drawn anew and when. `expected` filters, sorts and cuts `JOBS` itself from the settings of the
 * list, and a long random run of changes is held against it after each step. The tests await
 * `drawn` before they read the page, except where they look at what shows earlier.
 */
import { expect, test } from 'vitest';
import { $, $$, dDiff, html, rnd } from '#kit';
import { type Criterion, undo, xCreate, xDelete, xl, xUpdate, xvRefresh } from '#records';
import { refresh } from '#shell';
import { drawn } from '../page/drawn.ts';
import { above, cell, fill, ids, JOBS, type Job, many, row, text } from './list-screen.ts';

const WORDS = ['склад', 'офис', 'Ёлка', 'еда', 'аудит', 'монтаж', 'ремонт', 'запуск'];
const STATUS = ['new', 'work', 'done'] as const;
const RUSSIAN = new Intl.Collator('ru', { numeric: true });

/** The page that the list has to show, worked out from nothing each time. */
function expected(): string[] {
  const { q, fl, view, sort, grp, page, ps } = xl('job');
  // An empty search gives one empty word, which every text contains, so nothing is filtered out.
  const words = q.toLowerCase().trim().split(/\s+/);
  const label = { new: 'новая', work: 'идёт', done: 'готова' };
  const has = (r: Job) => {
    const text = `${r.id} ${r.name} ${r.sum ?? ''} ${label[r.st]} ${r.due ?? ''}`.toLowerCase();
    const st = fl.st as { in: string[] } | undefined;
    return (
      words.every((word) => text.includes(word)) && (!st || st.in.includes(r.st)) && (view === 'all' || r.st !== 'done')
    );
  };
  const value = (r: Job, k: string): string | number => {
    if (k === 'st') return STATUS.indexOf(r.st);
    if (k === 'sum') return r.sum ?? -Infinity;
    return k === 'due' ? (dDiff(r.due) ?? Infinity) : r.name.toLowerCase();
  };
  const compare = (a: Job, b: Job, k: string) => {
    const [x, y] = [value(a, k), value(b, k)];
    // Two missing sums give -Infinity minus -Infinity, which is NaN; `|| 0` makes them equal, as a
    // comparison must not return NaN.
    return typeof x === 'number' && typeof y === 'number' ? x - y || 0 : RUSSIAN.compare(String(x), String(y));
  };
  const rows = JOBS.filter(has);
  // Descending order swaps the arguments instead of reversing the result, so equal rows keep the
  // order they have in `JOBS`.
  if (sort) rows.sort((a, b) => (sort.dir === 'asc' ? compare(a, b, sort.k) : compare(b, a, sort.k)));
  // Sorting is stable, so grouping afterwards keeps the chosen order inside each group.
  if (grp) rows.sort((a, b) => compare(a, b, grp));
  return rows.slice(page * ps, (page + 1) * ps).map((r) => r.id);
}

test('whatever changes, by the engine or by hand, the list shows it', async () => {
  // The seed is fixed, so a step that fails comes again at the same number.
  const next = rnd(11);
  const any = <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)];
  const values = (): Partial<Job> => ({
    name: `${any(WORDS)} ${Math.floor(next() * 30)}`,
    sum: Math.floor(next() * 9),
    st: any(STATUS),
  });
  fill(many(60));
  xl('job').ps = 10;
  for (let step = 0; step < 250; step++) {
    const list = xl('job');
    const dice = next();
    const r = any(JOBS);
    if (dice < 0.2) xUpdate('job', r.id, values());
    else if (dice < 0.25) xCreate('job', values());
    else if (dice < 0.3) xDelete('job', [r.id, any(JOBS).id]);
    else if (dice < 0.33) undo();
    else if (dice < 0.5) {
      // The records are changed behind the engine's back, at times with a new or reversed array,
      // and only `refresh` tells the list to look.
      Object.assign(r, values());
      if (next() < 0.2) JOBS.push({ id: `С-${step}`, name: 'со стороны', st: 'new' });
      if (next() < 0.2) JOBS.reverse();
      refresh();
    } else if (dice < 0.6) {
      // A change by hand that nobody reports is seen with the next one that is reported.
      Object.assign(r, values());
      xUpdate('job', any(JOBS).id, { due: `${1 + (step % 28)} янв ${2000 + step}` });
    } else {
      // Typing is imitated by taking a letter away, adding one or replacing the whole word, so
      // that a search narrows and widens from the one before.
      const typed = any(['', list.q.slice(0, -1), `${list.q}${any([...'складео 1'])}`, any(WORDS)]);
      const filter: Criterion = { in: [any(STATUS), any(STATUS)] };
      const state = any([
        { q: typed, page: 0 },
        { q: typed, page: 0 },
        { fl: any([{}, { st: filter }]), page: 0 },
        { sort: any([null, { k: any(['name', 'sum', 'st', 'due']), dir: any(['asc', 'desc'] as const) }]) },
        { grp: any(['', 'st']) },
        { view: any(['all', 'open']), page: 0 },
        { page: list.page + 1 },
      ]);
      Object.assign(list, state);
      xvRefresh('job');
    }
    await drawn();
    expect(ids(), `step ${step}`).toEqual(expected());
    // Right ids could still stand beside an outdated name, so some cells are read as well.
    for (const id of ids().slice(0, 3)) expect(cell(id, 1).textContent).toBe(JOBS.find((job) => job.id === id)!.name);
  }
}, 60_000);

test('a change draws its own cell anew and leaves every other element alone', async () => {
  fill(many(40));
  // The views are counted anew, and a pointer resting on a row brings its buttons.
  const elements = () => $$('.xv *').filter((el) => !el.closest('.views, [data-a][tabindex="-1"]'));
  // Elements are compared by identity: one that was replaced by an equal copy counts as new.
  const before = new Set(elements());
  above.now = html`<p>Итого</p>`;
  xUpdate('job', 'Р-7', { name: 'Другая' });
  await drawn();
  expect(cell('Р-7', 1).textContent).toBe('Другая');
  expect(elements().filter((el) => !before.has(el))).toEqual([]);
  const first = xCreate('job', { name: 'Первая', st: 'new' });
  await drawn();
  const fresh = elements().filter((el) => !before.has(el));
  // A new record may bring elements in its own row, in the foot and in the pager, but not in other
  // rows.
  expect(fresh.every((el) => row(String(first.id)).contains(el) || el.closest('tfoot, .pager'))).toBe(true);
});

test('what a person waits for comes first, what follows from it a frame later', async () => {
  fill(many(300));
  const pages = () => text('.pager .num');
  xUpdate('job', 'Р-7', { name: 'Другая', st: 'done' });
  // Waiting for a microtask is not yet a frame: the changed cell is there, while the count of the
  // view still says 300.
  await Promise.resolve();
  expect([cell('Р-7', 1).textContent, text('.views .tab:nth-child(2)')]).toEqual(['Другая', 'Открытые300']);
  await drawn();
  expect(text('.views .tab:nth-child(2)')).toBe('Открытые299');

  const search = $<HTMLInputElement>('[data-in=xlQ]')!;
  // Each line has the typed text, the first id, and the pager before and after the next frame. Of
  // 300 ids, р-1 is found in Р-1, in ten from 10 and in a hundred from 100, which makes 111; р-29
  // is found in Р-29 and the ten from 290, which makes 11.
  for (const [typed, first, before, after] of [
    ['р-1', 'Р-1', '1–25 из 300', '1–25 из 111 (всего 300)'],
    ['р-2', 'Р-2', '1–25 из 111 (всего 300)', '1–25 из 111 (всего 300)'],
    ['р-29', 'Р-29', '1–11 из 11 (всего 300)', '1–11 из 11 (всего 300)'],
  ]) {
    search.value = typed;
    search.dispatchEvent(new Event('input', { bubbles: true }));
    // Read right after the event: the rows have to be new already, while the pager may still show
    // the former search.
    expect([ids()[0], pages()]).toEqual([first, before]);
    await drawn();
    expect([ids()[0], pages()]).toEqual([first, after]);
  }
});

test.each(['board', 'cards'] as const)(
  'of thousands of records, %s draw those in sight, to the very last',
  async (mode) => {
    xl('job').mode = mode;
    fill(many(3000));
    expect(ids().length).toBeLessThan(100);
    const scroller = $('.kanban, .xv-body[data-mode=cards]')!;
    scroller.scrollTop = scroller.scrollHeight;
    await expect.poll(() => row('Р-3000')).not.toBeNull();
    // Scrolling to the end must not leave everything in between on the page.
    expect(ids().length).toBeLessThan(400);
  },
);
