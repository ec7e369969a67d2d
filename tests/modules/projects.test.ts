import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { PROJECTS, TASKS } from '#data';
import { $, $$, closeDrawer, closeModal, dateStr, S, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/projects/projects.ts';
import '#modules/styles.css';
import { DB, undo, xCreate, xDelete } from '#records';
import '#records/styles.css';
import { go, mod, renderApp } from '#shell';
import '#shell/styles.css';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());
mod({ id: 'dashboard', name: 'Командный центр', icon: 'home' });

beforeEach(() => {
  closeDrawer();
  while ($('.modal')) closeModal(true);
  DB.reset();
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route: 'dashboard', tab: null, biz: 'all', logged: true, proj: 'pr2' });
  renderApp();
});

afterEach(() => void vi.useRealTimers());

const drawn = () => new Promise((done) => setTimeout(done));
const tasks = () => TASKS.filter(({ pr }) => pr === 'pr2');
const cards = () => $$('.kcard').map(({ dataset }) => dataset.id);
const shown = () => $<HTMLSelectElement>('#proj')!.selectedOptions[0].text;

test('the first tasks of a project are always the same, and stored only once somebody changes one', async () => {
  go('projects', 'board');
  const first = structuredClone(tasks());
  expect([first.length, cards().length]).toEqual([8, 8]);
  await restart();
  expect(tasks()).toEqual([]);
  go('projects', 'list');
  expect(tasks()).toEqual(first);
  xCreate('task', { t: 'Девятая', pr: 'pr2' });
  await restart();
  expect(tasks().map(({ t }) => t)).toEqual(expect.arrayContaining([...first.map(({ t }) => t), 'Девятая']));
});

test('whoever deletes the last task sees an empty board, and can take that back', async () => {
  go('projects', 'board');
  const ids = cards();
  xDelete('task', ids);
  await drawn();
  expect(cards()).toEqual([]);
  undo();
  await drawn();
  expect(cards()).toEqual(ids);
  xDelete('task', ids);
  go('dashboard');
  go('projects', 'board');
  // Those in the trash keep their ids.
  expect(cards().filter((id) => !ids.includes(id))).toHaveLength(8);
});

test('the first project takes the place of a deleted one, also for new tasks', async () => {
  go('projects', 'board');
  xDelete('project', 'pr2');
  await drawn();
  expect(shown()).toBe(PROJECTS[0].n);
  $('[data-col=review] [data-a=newTaskIn]')!.click();
  const form = topModal();
  expect($('[data-fk=pr] .pick', form)!.textContent).toContain(PROJECTS[0].n);
  expect($<HTMLSelectElement>('[data-fk=st] select', form)!.value).toBe('review');
});

const bar = (id: string) => $(`.gantt [data-id=${id}]`)!;

test.each(['2027-01-01', '2026-03-31', '2028-02-29', '2026-12-31', '2026-10-25'])(
  'on %s, the months stand above their own days',
  async (today) => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T23:30`) });
    go('projects', 'timeline');
    const months = $$('.days > span').map((el) => ({ name: el.textContent, ...el.getBoundingClientRect().toJSON() }));
    expect(months.length).toBeGreaterThan(4);
    for (const [i, { name, left }] of months.entries()) {
      if (!i) continue;
      expect(left).toBeCloseTo(months[i - 1].right, 0);
      Object.assign(PROJECTS[0], { start: `1 ${name.toLowerCase()}`, due: `20 ${name.toLowerCase()}` });
      go('projects', 'timeline');
      expect(bar('pr1').getBoundingClientRect().left, name).toBeCloseTo(left, 0);
    }
  },
);

test.each([
  ['of one day', 0, 1],
  ['that goes on beyond the chart', -200, 200],
  ['that ended long ago', -200, -100],
  ['due before it began', 0, -20],
])('a project %s can be read and opened', async (_, start, due) => {
  Object.assign(PROJECTS[1], { start: dateStr(start), due: dateStr(due) });
  go('projects', 'timeline');
  const { left, top, width, height } = bar('pr2').getBoundingClientRect();
  const chart = $('.gantt')!.getBoundingClientRect();
  const number = $('.done', bar('pr2'))!.getBoundingClientRect();
  expect([left > chart.left, number.right < chart.right]).toEqual([true, true]);
  (document.elementFromPoint(left + width / 2, top + height / 2) as HTMLElement).click();
  expect(shown()).toBe(PROJECTS[1].n);
});

test('the arrows lead from project to project, and Enter opens its board', async () => {
  for (let i = 0; i < 40; i++) xCreate('project', { n: `Проект ${i}`, due: dateStr(10) }, { end: true });
  go('projects', 'timeline');
  await userEvent.click($('.panel h3')!);
  $('.gantt [tabindex="0"]')!.focus();
  await userEvent.keyboard('{End}{ArrowUp}');
  const { top, bottom } = document.activeElement!.getBoundingClientRect();
  const chart = $('.gantt')!.getBoundingClientRect();
  expect([top > chart.top, bottom < chart.bottom]).toEqual([true, true]);
  await userEvent.keyboard('{Enter}');
  expect(shown()).toBe('Проект 38');
});
