/*
 * Drives the project section in a browser and judges it by what stands on the page: cards, tabs,
 * chart bars and the project picker. The records are reset before each test and the dashboard is
 * opened with pr2 chosen, so a test begins by going to a tab of the section. Tests then click, or
 * change records directly, and wait for drawn before they read the DOM again. Where something has
 * to outlast the session, restart stands between the change and the check. The later tests measure
 * positions in the timeline, which is why the style sheets are imported as well.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { ME, PROJECTS, TASKS } from '#data';
import { $, $$, closeModal, dateStr, S, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/projects/projects.ts';
import '#modules/styles.css';
import { DB, undo, xAskDelete, xCreate, xDelete } from '#records';
import '#records/styles.css';
import { go, mod } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());
// The address that start is given before each test; perm is null, so the entry asks for no right.
mod({ id: 'dashboard', name: 'Командный центр', icon: 'home', perm: null });

beforeEach(() => {
  DB.reset();
  start('dashboard', { proj: 'pr2' });
});

// Runs after a failed test too, so a faked Date can't leak into the next one.
afterEach(() => void vi.useRealTimers());

/**
 * Filters anew on each call and hands out the records themselves, so assigning to them changes
 * what the board draws next.
 */
const tasks = () => TASKS.filter(({ pr }) => pr === 'pr2');
const cards = () => $$('.kcard').map(({ dataset }) => dataset.id);
const shown = () => $<HTMLSelectElement>('#proj')!.selectedOptions[0].text;

test('the first tasks of a project are always the same, and stored only once somebody changes one', async () => {
  go('projects', 'board');
  // A deep copy, since the comparison further down must not depend on objects that could change
  // meanwhile.
  const first = structuredClone(tasks());
  expect([first.length, cards().length]).toEqual([8, 8]);
  // Looking at the board has stored nothing: after the restart the list is empty until a tab of
  // the section is opened again.
  await restart();
  expect(tasks()).toEqual([]);
  go('projects', 'list');
  expect(tasks()).toEqual(first);
  // One new task is the change that makes the whole set stored. After the second restart the
  // titles are there without opening a tab, the eight first ones and the ninth.
  xCreate('task', { t: 'Девятая', pr: 'pr2' });
  await restart();
  expect(tasks().map(({ t }) => t)).toEqual(expect.arrayContaining([...first.map(({ t }) => t), 'Девятая']));
});

test.each([1024, 1280, 1440])('the tabs keep their place, whatever buttons stand above them: %i px', async (width) => {
  await resize(width, 800);
  const heights = ['board', 'list', 'timeline', 'sprint', 'portfolio'].map((tab) => {
    go('projects', tab);
    return $('.page > .tabs')!.getBoundingClientRect().y;
  });
  // Five equal heights collapse into a set of one; a shift by a fraction of a pixel would already
  // make it two.
  expect(new Set(heights).size).toBe(1);
  await resize(1440, 900);
});

test('whoever deletes the last task sees an empty board, also later, and can take that back', async () => {
  go('projects', 'board');
  // Read before the deletion, as the same ids serve to compare after undo and to delete a second
  // time.
  const ids = cards();
  xDelete('task', ids);
  await drawn();
  expect(cards()).toEqual([]);
  undo();
  await drawn();
  expect(cards()).toEqual(ids);
  // An emptied project must not be mistaken for one that was never opened, or the restart would
  // fill the board with the first tasks again.
  xDelete('task', ids);
  await restart();
  go('projects', 'board');
  expect(cards()).toEqual([]);
});

test('the board shows all tasks, mine or the late ones, whatever the project', async () => {
  go('projects', 'board');
  const [mine, late, done] = tasks();
  // Levels the tasks first, so that each of the three changed below differs by one known trait.
  // The finished one is due yesterday as well, yet must not count as late.
  for (const r of tasks()) Object.assign(r, { who: 'Тамара Кежерадзе', due: dateStr(5), st: 'todo' });
  Object.assign(mine, { who: ME.name });
  Object.assign(late, { due: dateStr(-1) });
  Object.assign(done, { due: dateStr(-1), st: 'done' });
  const choose = async (choice: string) => {
    $(`.chip[data-v=${choice}]`)!.click();
    await drawn();
    return [
      cards(),
      $('.chip.on .cnt')?.textContent,
      $$('.kanban .cnt')
        .map((el) => el.textContent)
        .join(''),
    ];
  };
  expect(await choose('mine')).toEqual([[mine.id], '1', '01000']);
  expect(await choose('late')).toEqual([[late.id], '1', '01000']);
  // The chip "late" stays chosen across projects, so pr1 opens without cards; "all" then brings
  // its 14.
  S.proj = 'pr1';
  go('projects', 'board');
  expect(cards()).toEqual([]);
  expect((await choose('all'))[0]).toHaveLength(14);
});

test('the first project takes the place of a deleted one until that is back, also for new tasks', async () => {
  go('projects', 'board');
  xDelete('project', 'pr2');
  await drawn();
  expect(shown()).toBe(PROJECTS[0].n);
  // The button belongs to a column, so the form has to open with that column's status and with the
  // project that took the deleted one's place.
  $('[data-col=review] [data-a=newTaskIn]')!.click();
  const form = topModal();
  expect($('[data-fk=pr] .pick', form)!.textContent).toContain(PROJECTS[0].n);
  expect($<HTMLSelectElement>('[data-fk=st] select', form)!.value).toBe('review');
  closeModal(true);
  // The form was closed without creating a task, so the deletion of the project is still the last
  // step to take back.
  undo();
  await drawn();
  expect(shown()).toBe('Мобильное приложение Tarvik Retail 6.0');
});

test('tasks without a project have a place of their own, for as long as there are any', async () => {
  const loose = () => [...$<HTMLSelectElement>('#proj')!.options].some(({ text }) => text === 'Без проекта');
  go('projects', 'board');
  expect(loose()).toBe(false);
  const { id } = xCreate('task', { t: 'Ничья', pr: '', st: 'todo', who: ME.name, due: dateStr(3) });
  await drawn();
  await userEvent.selectOptions($('#proj')!, 'Без проекта');
  // Polls, because the board may be redrawn some time after the choice.
  await expect.poll(cards).toEqual([id]);
  go('projects', 'list');
  expect($$('[data-x=task]').map(({ dataset }) => dataset.id)).toEqual([id]);
  xDelete('task', id);
  // With its last task gone, the place without a project disappears though it was the chosen one,
  // and the choice falls back to the first project.
  go('projects', 'board');
  expect([loose(), shown()]).toEqual([false, PROJECTS[0].n]);
});

test('whoever creates a project goes on with it, and hears what goes out of sight when it is deleted', async () => {
  go('projects', 'board');
  $('[data-a=newProject]')!.click();
  const name = $<HTMLInputElement>('[data-fk=n] input', topModal())!;
  name.value = 'Новый склад';
  // Setting value from a script fires no event, so the form has to be told; it bubbles to reach
  // listeners further up.
  name.dispatchEvent(new Event('input', { bubbles: true }));
  $('[data-a=xSubmit].pri', topModal())!.click();
  await drawn();
  expect(shown()).toBe('Новый склад');
  // Three tasks stay open and the rest are done, so the warning must say 3, however many more
  // tasks the project began with.
  for (const [i, r] of TASKS.filter(({ pr }) => pr === S.proj).entries()) r.st = i < 3 ? 'review' : 'done';
  xAskDelete('project', S.proj);
  expect(topModal()!.textContent).toContain('открытые задачи: 3');
});

const bar = (id: string) => $(`.gantt [data-id=${id}]`)!;

/**
 * The month a quarter begins with. "II кв 2027" becomes "апр 2027" and then "1 апр 2027", while "4
 * янв" begins with a digit and gets no day put before it.
 */
const QUARTERS: Record<string, string> = { I: 'янв', II: 'апр', III: 'июл', IV: 'окт' };

/** The first day under a head: of "Янв 2027", "I кв 2027" or "4 янв". */
const firstDay = (name: string): string =>
  name
    .replace(/^([IV]+) кв/, (_, quarter) => QUARTERS[quarter])
    .replace(/^(?=\D)/, '1 ')
    .toLowerCase();

// Days on which date arithmetic slips easily: the ends of a year and a quarter, a leap day, and
// the Sunday on which European clocks go back.
describe.each(['2027-01-01', '2026-03-31', '2028-02-29', '2026-12-31', '2026-10-25'])('on %s', (today) => {
  test.each([
    ['w', 8],
    ['q', 6],
    ['m', 5],
  ])('the heads of the scale "%s" stand above their own days', (scale, least) => {
    // Fakes Date alone, so timers and frames keep running. The time has no zone and is therefore
    // local; late in the evening, UTC is already a day ahead in zones west of Greenwich.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T23:30`) });
    go('projects', 'timeline');
    $(`[data-a=ganttScale][data-v=${scale}]`)!.click();
    const heads = $$('.days > span').map((el) => ({
      name: el.textContent.replaceAll('\u00a0', ' '),
      ...el.getBoundingClientRect().toJSON(),
    }));
    expect(heads.length).toBeGreaterThanOrEqual(least);
    for (const [i, { name, left, right }] of heads.entries()) {
      // The first head has no neighbour on its left, so the checks begin with the second.
      if (!i) continue;
      // With 0 digits the two edges may differ by less than half a pixel.
      expect(left).toBeCloseTo(heads[i - 1].right, 0);
      Object.assign(PROJECTS[0], { start: firstDay(name), due: dateStr(300) });
      go('projects', 'timeline');
      // A bar is never too short to be hit.
      expect(bar('pr1').getBoundingClientRect().left, name).toBeCloseTo(Math.min(left, right - 16), 0);
    }
  });
});

// The numbers are days from today for the start and the deadline. The launch mark is expected for
// deadlines 1 day ahead and 20 days back, but not for 200 ahead or 100 back.
test.each([
  ['of one day', 0, 1, true],
  ['that goes on beyond the chart', -200, 200, false],
  ['that ended long ago', -200, -100, false],
  ['due before it began', 0, -20, true],
])('a project %s can be read and opened, and shows its launch where that is', async (_, start, due, isLaunched) => {
  Object.assign(PROJECTS[1], { start: dateStr(start), due: dateStr(due) });
  go('projects', 'timeline');
  const { left, top, width, height } = bar('pr2').getBoundingClientRect();
  const chart = $('.gantt')!.getBoundingClientRect();
  const number = $('.done', bar('pr2'))!.getBoundingClientRect();
  expect([left > chart.left, number.right < chart.right]).toEqual([true, true]);
  expect(!!$('.launch', bar('pr2'))).toBe(isLaunched);
  // Clicks whatever lies on top at the middle of the bar, so a bar that is covered or out of view
  // fails here; calling click on the bar itself wouldn't notice.
  (document.elementFromPoint(left + width / 2, top + height / 2) as HTMLElement).click();
  expect(shown()).toBe(PROJECTS[1].n);
});

test('a project whose deadline is before its beginning ends at its deadline', () => {
  Object.assign(PROJECTS[1], { start: dateStr(0), due: dateStr(-30) });
  // An ordinary project with the same deadline gives the measure: both bars must end at the same
  // place, left of the line for today.
  Object.assign(PROJECTS[2], { start: dateStr(-60), due: dateStr(-30) });
  go('projects', 'timeline');
  const [late, past] = ['pr2', 'pr3'].map((id) => bar(id).getBoundingClientRect().right);
  expect(late).toBeCloseTo(past, 0);
  expect(late).toBeLessThan($('.today')!.getBoundingClientRect().left);
});

test('the arrows lead from project to project, and Enter opens its board', async () => {
  // Enough rows to overflow the chart, so that scrolling matters. They are added at the end, which
  // makes "Проект 39" the last.
  for (let i = 0; i < 40; i++) xCreate('project', { n: `Проект ${i}`, due: dateStr(10) }, { end: true });
  S.proj = PROJECTS[30].id;
  go('projects', 'timeline');
  const isInSight = (el: Element) => {
    const { top, bottom } = el.getBoundingClientRect();
    const chart = $('.gantt')!.getBoundingClientRect();
    return top > chart.top && bottom < chart.bottom;
  };
  // The chart has a single tab stop, on the chosen project; any further one would land in others
  // and fail the comparison.
  const [stop, ...others] = $$('.gantt [tabindex="0"]');
  expect([stop.dataset.id, others]).toEqual([S.proj, []]);
  await expect.poll(() => isInSight(stop)).toBe(true);
  await userEvent.click($('.panel h3')!);
  stop.focus();
  // End goes to "Проект 39" and the arrow one up, to "Проект 38", which must have been scrolled
  // into view.
  await userEvent.keyboard('{End}{ArrowUp}');
  expect(isInSight(document.activeElement!)).toBe(true);
  await userEvent.keyboard('{Enter}');
  expect(shown()).toBe('Проект 38');
});
