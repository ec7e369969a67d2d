/*
 * Checks that two lists over the same records keep apart: the one on the page and one made by
 * `newList`, which is read without being drawn. Search, filters, sorting and ticks belong to a
 * list, while the records are shared.
 */
import { expect, test } from 'vitest';
import { store } from '#kit';
import { changeSelected, forget, newList, undo, xl, xlRows, xlSave, xUpdate, xvRefresh } from '#records';
import { drawn } from '../page/drawn.ts';
import { ids, JOBS, job, text } from './list-screen.ts';

test('two lists of one type at the same time have nothing of each other', async () => {
  const there = Object.assign(newList('job'), {
    ...{ q: 'склад', fl: { sum: { min: 1, max: null } }, view: 'open', sort: { k: 'name', dir: 'desc' }, grp: 'st' },
  });
  const both = () => {
    forget(there);
    return [ids(), xlRows(there).map((r) => r.id)];
  };
  expect(both()).toEqual([['Р-1', 'Р-2', 'Р-3', 'Р-4', 'Р-5', 'Р-6'], ['Р-1']]);

  Object.assign(xl('job'), { q: 'офис', fl: { st: { in: ['new'] } }, sort: { k: 'sum', dir: 'asc' } });
  xvRefresh('job');
  expect(both()).toEqual([['Р-4', 'Р-2'], ['Р-1']]);

  xUpdate('job', 'Р-4', { name: 'Ёлка для склада' });
  xUpdate('job', 'Р-5', { name: 'Запуск склада' });
  await drawn();
  // Р-4 loses «офис» and gains «склад», so it changes lists. Р-5 has «склад» too, but its sum of 0
  // is below the minimum of 1.
  expect(both()).toEqual([['Р-2'], ['Р-4', 'Р-1']]);

  xlSave('job');
  expect(store.get('lv.job', {})).toMatchObject({ sort: { k: 'sum', dir: 'asc' }, grp: '' });
});

test('what is ticked in one of them changes alone, and is told in its own words', () => {
  const there = newList('job');
  there.sel = new Set(['Р-2', 'Р-1', 'Р-3', 'Р-0']);
  xl('job').sel.add('Р-4');
  const before = JOBS.map(({ st }) => st);
  changeSelected(there, job.F.st!, 'work', (n, barred) => `Идёт: ${n}, нельзя: ${barred}`);
  // Just Р-2 changes: Р-1 is in work already, Р-3 is barred, and Р-0 doesn't exist and isn't
  // counted.
  expect(JOBS.map(({ st }) => st)).toEqual(['work', 'work', 'done', 'new', 'work', 'done']);
  expect(text('.toast:last-child p')).toBe('Идёт: 1, нельзя: 1');
  undo();
  expect(JOBS.map(({ st }) => st)).toEqual(before);
});
