/*
 * Sets up the screen that the list tests share: a record type `job` over the array `JOBS`, a
 * module that draws its list, and helpers to find and click things on it. Before each test
 * whatever is open is closed, the state of the list is reset, the page is built anew and `SIX` is
 * filled in. Importing it is enough to register the type, the module and that setup.
 */
import { beforeEach } from 'vitest';
import type { CheckItem } from '#data';
import { $, $$, closeDrawer, closeModal, closePop, dateStr, html, MODALS, type Piece, S } from '#kit';
import { ent, type Row, xl, xView } from '#records';
import { type ModuleId, mod, refresh, renderApp } from '#shell';
import '#kit/styles.css';
import '#shell/styles.css';
import '../../app/app/tarvik-mirel/records/styles.css';
import { replaceRows } from '#records/storage/demo.ts';

/** A record of the list that the tests work with. */
export interface Job {
  id: string;
  name: string;
  sum?: number;
  st: 'new' | 'work' | 'done';
  who?: string;
  due?: string;
  vip?: boolean;
  todo?: CheckItem[];
  tags?: string[];
  biz?: string;
}

/**
 * Tests hold on to this very array, so filling in other records has to change its contents and not
 * put another array in its place.
 */
export const JOBS: Job[] = [];

export const job = ent<Job>({
  type: 'job',
  one: 'Работа',
  acc: 'работу',
  many: 'Работы',
  forms: ['работа', 'работы', 'работ'],
  icon: 'wrench',
  tk: 'name',
  bizK: 'biz',
  rows: () => JOBS,
  newId: 'Р-',
  title: (r) => r.name,
  sub: (r) => r.who ?? '',
  card: (r) => html`<b>${r.name}</b>`,
  fields: [
    { k: 'id', l: 'Номер', ro: true },
    { k: 'name', l: 'Название', req: true, max: 80 },
    { k: 'sum', l: 'Сумма', t: 'money', f: true },
    {
      k: 'st',
      l: 'Статус',
      t: 'select',
      opts: [
        ['new', 'Новая'],
        ['work', 'Идёт', 'acc'],
        ['done', 'Готова', 'ok'],
      ],
    },
    { k: 'who', l: 'Кто', t: 'user' },
    { k: 'due', l: 'Срок', t: 'date', f: true, due: true, doneIf: (r) => r.st === 'done' },
    { k: 'vip', l: 'Важная', t: 'bool' },
    { k: 'todo', l: 'Дела', t: 'check' },
    { k: 'tags', l: 'Метки', t: 'tags' },
  ],
  cols: ['name', 'sum', 'st', 'who', 'due'],
  views: [{ id: 'open', l: 'Открытые', f: (r) => r.st !== 'done' }],
  status: { k: 'st', next: { new: ['work', 'done'], work: ['new', 'done'] } },
});

/** What stands on the screen above the list. */
export const above = { now: undefined as Piece };

mod({
  id: 'jobs' as ModuleId,
  perm: null,
  name: 'Работы',
  icon: 'wrench',
  // `above.now` is read at each render, so a test sets it and the next redraw shows it. It is a
  // field of an object because an imported binding can't be assigned to.
  render: () => html`<div>${above.now}</div>${xView('job')}`,
});

/**
 * The records differ where lists tend to slip: Р-3 has no sum and a small first letter, Р-5 has a
 * sum of 0 and a date that is no date. The other dates count from today, so Р-1 is two days late
 * on any day.
 */
export const SIX: Job[] = [
  { id: 'Р-1', name: 'Монтаж склада', sum: 500, st: 'work', who: 'Анна Берестова', due: dateStr(-2), tags: ['опт'] },
  {
    id: 'Р-2',
    name: 'Ремонт офиса',
    sum: 40_000,
    st: 'new',
    who: 'Диана Кравцевич',
    due: dateStr(0),
    vip: true,
    biz: 'retail',
  },
  { id: 'Р-3', name: 'аудит склада', st: 'done', who: 'Анна Берестова', due: dateStr(-5), biz: 'cafe' },
  { id: 'Р-4', name: 'Ёлка для офиса', sum: 7000, st: 'new', due: dateStr(7), tags: ['опт', 'срочно'], biz: 'all' },
  { id: 'Р-5', name: 'Запуск', sum: 0, st: 'work', due: 'скоро', biz: 'retail' },
  { id: 'Р-6', name: 'Еда на склад', sum: 7000, st: 'done', due: dateStr(8), vip: true, biz: 'cafe' },
];

/** `count` records with different names and sums. */
export const many = (count: number): Job[] =>
  Array.from({ length: count }, (_, i) => ({ id: `Р-${i + 1}`, name: `Работа ${i + 1}`, sum: i + 1, st: 'new' }));

/** Gives the list other records, and its screen another look. */
export function fill(jobs: readonly Job[]): void {
  // Tests change the records in place, so they get copies; `SIX` must stay as it is for the next
  // test.
  replaceRows('job', structuredClone(jobs) as unknown as Row[]);
  refresh();
}

export const ids = (): string[] => $$('[data-x=job]').map((row) => row.dataset.id!);
/**
 * Despite the type this gives null when the row isn't on the page, and tests rely on that.
 */
export const row = (id: string): HTMLElement => $(`[data-x=job][data-id="${id}"]`)!;
export const cell = (id: string, column: number): HTMLElement => $$('td', row(id))[column];
export { text } from '../page/read.ts';
/**
 * Takes the first match whose text contains the label; without a label, simply the first match. It
 * throws if there is none.
 */
export const click = (selector: string, label = ''): void =>
  $$(selector)
    .find((el) => el.textContent.includes(label))!
    .click();

beforeEach(() => {
  closePop();
  closeDrawer();
  while (MODALS.length) closeModal(true);
  localStorage.clear();
  above.now = undefined;
  // The state of the list outlives a test, so it is overwritten in place, with new sets each time.
  Object.assign(xl('job'), {
    ...{ q: '', fl: {}, sort: null, page: 0, ps: 25, view: 'all', sel: new Set(), anchor: null },
    ...{ cols: null, dens: 'comfort', grp: '', collapsed: new Set(), mode: 'table' },
  });
  Object.assign(S, { route: 'jobs', tab: null, logged: true, biz: 'all' });
  // `#app` has to be there before `renderApp` runs, and the records come last because `fill`
  // redraws the page.
  document.body.innerHTML = '<div id="app"></div>';
  renderApp();
  fill(SIX);
});
