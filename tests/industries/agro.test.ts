/*
 * Works the machines and field jobs of the farm screen through its buttons and checks the rows,
 * the toasts and the summary figures. A test typically presses a button in a named row, answers
 * the dialog if one opens, waits for the redraw and reads the screen again. The database, the
 * clock and the current role are shared by the tests, so the data are reset before each one and
 * the real day comes back after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { FIELDS } from '#data';
import { $, $$, addDays, topModal } from '#kit';
import { DB, formOf, xDelete, xRead, xSet, xUpdate } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const said = () => words($$('.toast').at(-1));

/** The row of a machine or of work on a field. */
const row = (name: string) => $$('#view .tbl tr').find((el) => words(el).includes(name));

async function press(name: string, action: string, values: Record<string, unknown> = {}): Promise<void> {
  $(`[data-a=${action}]`, row(name))!.click();
  // Some actions work at once and others ask first. Values passed for an action that opens no
  // dialog are simply not used.
  const dialog = topModal();
  if (dialog) {
    for (const [k, value] of Object.entries(values)) xSet(formOf(dialog)!, k, value);
    $('[data-a=xAskOk]', dialog)!.click();
  }
  await drawn();
}

beforeEach(() => {
  DB.reset();
  start('agro', { tab: 'tech' });
});

afterEach(() => {
  // The real clock has to be back before newDay, or the data would be moved to the faked day.
  vi.useRealTimers();
  DB.newDay();
});

test('what is done with machines and fields shows in the figures at once', async () => {
  expect(figures()).toEqual(['2 из 6', '1', '52%', '139 га']);
  const faults = () => words($$('#view .kpi')[1]);
  expect(faults()).toContain('Кировец К-744: КПП');

  await press('ТХ-01', 'machFuel');
  expect(said()).toContain('заправлено 323 л');
  await press('ТХ-03', 'machFuel');
  expect(said()).toContain('заправлено 420 л');
  await press('ТХ-03', 'machFix');
  expect(faults()).not.toContain('Кировец');
  // The second half of a double click meets the button that has come in its place.
  $('[data-a=machGo]', row('ТХ-03'))!.dispatchEvent(new MouseEvent('click', { detail: 2, bubbles: true }));
  // By now the repaired machine shows the button for sending it out. The click carries detail 2,
  // as the second click of a pair does, and must not open that dialog.
  expect(topModal()).toBeUndefined();
  await press('ТХ-04', 'machGo', { field: 'ПЛ-403', op: 'Посев' });
  expect(words(row('ТХ-04'))).toMatch(/В поле.*Поле №2, Коломна Посев/);
  await press('ТХ-06', 'machGo');
  expect(words(row('ТХ-06'))).toContain('В пути');
  await press('Уборка ячменя', 'opDone');
  expect(figures()).toEqual(['3 из 6', '0', '80%', '157 га']);
  // A fraction is accepted and shown with a decimal comma.
  await press('Уборка пшеницы', 'opDone', { done: 33.5 });
  expect(words(row('Уборка пшеницы'))).toContain('33,5%');
  await press('Уборка ячменя', 'opDone', { done: 100 });
  // The pattern is tied to the end of the row, so a finished job may have no button text after
  // "Готово".
  expect(words(row('Уборка ячменя'))).toMatch(/100% ?Готово$/);
  await restart();
  go('agro', 'list');
  expect(figures()[3]).toBe('3');
});

test('marked work stays with its day, and the next day has its own', async () => {
  await press('Уборка пшеницы', 'opDone', { done: 100 });
  await press('Дискование', 'opDone', { done: 10 });
  await restart();
  // Just Date is faked, so the timers that a redraw may wait for keep running. The argument is
  // worked out from the real clock before the fake one takes over.
  vi.useFakeTimers({ toFake: ['Date'], now: addDays(new Date(), 1) });
  DB.newDay();
  await drawn();
  // The label of the button is cut off so that the patterns see the row's own text.
  const works = () => $$('#view .panel:last-child tbody tr').map((line) => words(line).replace(/ Отметить$/, ''));
  expect(works()).toEqual([
    expect.stringMatching(/^вчера.*Уборка пшеницы.*Готово/),
    expect.stringMatching(/^сегодня.*Уборка пшеницы.*86%/),
    expect.stringMatching(/^сегодня.*Уборка ячменя.*40%/),
    expect.stringMatching(/^сегодня.*Дискование.*10%/),
    expect.stringMatching(/^завтра.*Дискование.* 0%/),
    expect.stringContaining('Внесение удобрений'),
  ]);
  // The job marked 10% was tomorrow's when it was marked and is today's now, and a new one at 0%
  // stands for tomorrow. The finished harvest stays under yesterday, while today's harvest starts
  // again at 86%.
  expect(figures()[3]).toBe('160 га');
  // Later on, only what isn't done is still there.
  vi.setSystemTime(addDays(new Date(), 9));
  DB.newDay();
  await drawn();
  expect(works()).toEqual([
    expect.stringMatching(/Дискование.*10%/),
    expect.stringMatching(/^сегодня.*Уборка пшеницы.*86%/),
    expect.stringMatching(/^сегодня.*Уборка ячменя.*40%/),
    expect.stringMatching(/^завтра.*Дискование.* 0%/),
    expect.stringContaining('Внесение удобрений'),
  ]);
});

test('machines and work follow a field that gets another name or is deleted', async () => {
  xUpdate('field', 'ПЛ-401', { n: 'Дальнее поле' });
  await drawn();
  expect([words(row('ТХ-01')), words(row('Уборка пшеницы'))]).toEqual([
    expect.stringContaining('Дальнее поле Уборка'),
    expect.stringContaining('Дальнее поле'),
  ]);
  xDelete('field', 'ПЛ-401');
  await drawn();
  expect(words(row('ТХ-01'))).toContain('— Уборка');
  expect(row('Уборка пшеницы')).toBeUndefined();
  $('[data-a=machGo]', row('ТХ-01'))!.click();
  // The deleted field can't be offered any more, so the form falls to the next one but keeps the
  // machine's kind of work.
  expect(xRead(formOf(topModal()!)!)).toMatchObject({ field: 'ПЛ-402', op: 'Уборка' });
});

test('without fields, no machine can be sent to one', async () => {
  // The loop runs over a copy, so deleting from the list can't make it skip entries.
  for (const { id } of [...FIELDS]) xDelete('field', id);
  await drawn();
  $('[data-a=machGo]')!.click();
  expect([topModal(), said()]).toEqual([undefined, 'Сначала добавьте поле']);
});

test('who may only look at the fields sends and marks nothing', () => {
  POV.cfo = { agro: 'read' };
  personaApply('cfo');
  start('agro', { tab: 'tech' });
  // The row must be there, otherwise a table without buttons could just be an empty table.
  expect(row('ТХ-01')).toBeDefined();
  expect($$('#view .tbl [data-a]')).toEqual([]);
  personaApply('owner');
});
