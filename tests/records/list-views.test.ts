/*
 * Works the list of jobs as a person would and reads the outcome from the page, from the list's
 * state and from the store. The first two tests take a saved view through its life: saving,
 * changing, renaming, copying, deleting. The last two put values into the store by hand and check
 * what survives reading. State passes through `xl(type)`, a live object that tests both write and
 * read, while the store keeps settings under `lv.` and views under `views.`, each followed by the
 * type.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, store } from '#kit';
import { ent, undo, xl, xlSave, xUViews } from '#records';
import { click, ids, text } from './list-screen.ts';

const tabs = () => $$('.views .tab').map((tab) => tab.textContent.trim());

async function save(name: string): Promise<void> {
  click('.views .btn', 'Сохранить вид');
  await userEvent.fill($('.pop input')!, name);
  await userEvent.keyboard('{Enter}');
}

test('a saved view brings back search, filters, order and grouping', async () => {
  Object.assign(xl('job'), { fl: { st: { in: ['new', 'work'] } }, sort: { k: 'sum', dir: 'desc' }, grp: 'st' });
  await userEvent.fill($('[data-in=xlQ]')!, 'склад');
  // A blank name is refused and the popup stays open, so the next lines can fill the same input
  // again.
  await save(' ');
  expect(text('.pop .err')).toContain('Введите название');
  await userEvent.fill($('.pop input')!, 'Склады');
  click('.pop button', 'Сохранить');
  expect(tabs()).toEqual(['Все6', 'Открытые4', 'Склады']);
  // The search finds Р-1, Р-3 and Р-6; the last two are done, so the status filter leaves Р-1.
  expect(ids()).toEqual(['Р-1']);

  click('.tab', 'Все');
  // Sort and grouping are emptied by hand, so they can only come back from the saved view.
  Object.assign(xl('job'), { sort: null, grp: '' });
  click('.tab', 'Склады');
  expect(xl('job')).toMatchObject({
    ...{ q: 'склад', fl: { st: { in: ['new', 'work'] } }, sort: { k: 'sum', dir: 'desc' }, grp: 'st' },
  });
  expect($<HTMLInputElement>('[data-in=xlQ]')!.value).toBe('склад');

  click('.chip button[title="Убрать фильтр"]');
  click('.views .btn', 'Сохранить изменения');
  // The removed chip held the only filter, so the saved view ends with an empty object, and the
  // save button goes once nothing differs.
  expect(xUViews('job')[0].fl).toEqual({});
  expect($('.views > .btn')).toBeNull();
});

test('a view is renamed, copied, deleted and brought back', async () => {
  await userEvent.fill($('[data-in=xlQ]')!, 'офис');
  await save('Офисы');
  const menu = (item: string) => {
    click('[data-a=xlViewMenu]');
    click('.pop button', item);
  };
  menu('Дублировать');
  menu('Переименовать');
  await userEvent.fill($('.pop input')!, 'Только офисы');
  await userEvent.keyboard('{Enter}');
  // Renaming after duplicating still changes the original, which keeps its place before the copy.
  expect(tabs().slice(2)).toEqual(['Только офисы', 'Офисы (копия)']);
  menu('Удалить');
  // Deleting the open view falls back to `all` and drops its search too, so all six records
  // return.
  expect([xl('job').view, xl('job').q, ids().length]).toEqual(['all', '', 6]);
  undo();
  // Undo puts the view at the end, not in its old place.
  expect(tabs().slice(2)).toEqual(['Офисы (копия)', 'Только офисы']);
});

test('settings last until the next run; what no longer has a meaning is left out', () => {
  const open = (type: string, stored: unknown) => {
    // The value must be stored before the state is first asked for. Each case takes a type name of
    // its own, so no state carries over.
    store.set(`lv.${type}`, stored);
    ent({
      type,
      one: 'Вещь',
      many: 'Вещи',
      icon: 'box',
      rows: () => [],
      title: () => '',
      fields: [{ k: 'a', l: 'А' }],
      cols: ['a'],
    } as never);
    const { ps, cols, dens, grp, sort, mode } = xl(type);
    return { ps, cols, dens, grp, sort, mode };
  };
  const first = { ps: 25, cols: null, dens: 'comfort', grp: '', sort: null, mode: '' };
  const kept = { ps: 100, cols: ['a'], dens: 'compact', grp: 'a', sort: { k: 'a', dir: 'desc' }, mode: 'board' };
  expect(open('t1', kept)).toEqual(kept);
  for (const [i, broken] of [
    null,
    5,
    'x',
    [],
    { ps: 'много', cols: 'a', dens: 1, grp: 7, sort: 'a', mode: 'x' },
  ].entries())
    expect(open(`t2${i}`, broken)).toEqual(first);
  // A page size of 7 is dropped although it is a number, and so is whatever names the unknown
  // field `b`; of the columns only `a` is left.
  expect(open('t3', { ps: 7, cols: ['b', 'a'], grp: 'b', sort: { k: 'b', dir: 'asc' } })).toEqual({
    ...first,
    cols: ['a'],
  });
  Object.assign(xl('t3'), { ps: 50, q: 'склад' });
  xlSave('t3');
  // The exact match also shows that the search text isn't stored with the settings.
  expect(store.get('lv.t3', {})).toEqual({ ...first, cols: ['a'], ps: 50 });
});

test('saved views of another shape are left out', () => {
  store.set('views.job', { id: 'u1' });
  expect(xUViews('job')).toEqual([]);
  store.set('views.job', [
    null,
    3,
    { id: 'u1' },
    { id: 'u2', name: 'Мой', fl: { st: 'new', sum: { min: 1, max: null } }, sort: { k: 'gone' }, grp: 'gone' },
  ]);
  // Only the entry with both id and name stays. Inside it, the bare string filter and the unknown
  // sort and group fields go, the range stays, and the absent search becomes empty.
  expect(xUViews('job')).toEqual([
    { id: 'u2', name: 'Мой', q: '', fl: { sum: { min: 1, max: null } }, sort: null, grp: '' },
  ]);
});
