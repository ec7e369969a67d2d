/*
 * Checks the two staff lists for Russia, `ruemp` and `rusme`: what has to be done about each
 * person, how urgent it is, and who may see it. The tests change records through the same calls
 * and forms as the page, then read the result from the drawn page, from `ruEmpIss` and `smeRisk`,
 * or from the record itself. Many expected figures count the seeded records, so they hold only
 * because the data is reset and the page started anew before each test. Deadlines depend on the
 * current day, which the tests concerned fix by faking `Date`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { AUDIT, PERMS, RUEMP, RUSME, type Worker } from '#data';
import { $, DRAWER, topModal } from '#kit';
import { can, DB, ENT, undo, XS, xCreate, xExport, xGet, xNew, xOpen, xSearchText, xUpdate } from '#records';
import { xSetField } from '#records/editing/set-field.ts';
import { forget, xlRows } from '#records/list/pipeline/rows.ts';
import { xl } from '#records/list/state.ts';
import { ruEmpIss, smeRisk } from '#russia/staff/findings.ts';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { start } from '../page/start.ts';
import { act, answer, offered, said } from '../record-types/by-hand.ts';

/**
 * Looks the record up again at each call, so an expectation written after an update reads the
 * present state.
 */
const worker = (id: string) => xGet('ruemp', id)!;
/**
 * The defaults describe somebody about whom nothing has to be done: a Russian citizen, active,
 * with the report sent. `values` is spread last, so whatever a test passes wins, and a finding can
 * be put down to the one or two fields it changed.
 */
const hired = (values: Partial<Worker>) =>
  xCreate('ruemp', {
    n: 'Пётр Новиков',
    org: 'ЮЛ-02',
    cit: 'Россия',
    efs: 'sent',
    st: 'active',
    ...values,
  }) as unknown as Worker;
/**
 * Waits for the drawing to finish before reading; without it the figures could still be those from
 * before the last update.
 */
const shown = async () => {
  await drawn();
  return figures();
};

// The data is reset before the page starts, so the first drawing already shows the seeded records.
beforeEach(() => {
  DB.reset();
  start('ru', { tab: 'hr' });
});
// Both the faked clock and the assumed role are global and would otherwise leak into the next
// test.
afterEach(() => {
  vi.useRealTimers();
  XS.asRole = null;
});

// The first figure runs 10, then 9 after one dismissal, then 7 once a company closes. Reopening
// the companies gives 9 and not 10, since the dismissed person stays out.
test('nobody has to do anything about people who are dismissed, or whose company is closed', async () => {
  expect(await shown()).toEqual(['10', '6', '5', '4']);
  expect(words($('#view .kpis'))).toContain('4 из ЕАЭС, 2 по патенту');
  xUpdate('ruemp', 'РС-002', { st: 'fired' });
  expect(await shown()).toEqual(['9', '5', '4', '4']);
  expect(offered('ruemp', worker('РС-002'))).not.toContain('Уведомить МВД');
  expect(worker('РС-002').mvd).toBe('na');
  xUpdate('rulegal', 'ЮЛ-05', { st: 'closed' });
  expect(await shown()).toEqual(['7', '4', '2', '4']);
  expect(words($('#view .kpis'))).toContain('в 5 юрлицах');
  // Calls the column's own render function, so this checks the text of the cell and not the stored
  // field. Closing the company turns an overdue notice into one that is not required.
  const notice = () => String(ENT.ruemp!.cols.find(({ k }) => k === 'mvd')!.r!(worker('РС-010') as never));
  expect(notice()).toContain('Просрочено');
  xUpdate('rulegal', 'ЮЛ-06', { st: 'closed' });
  expect(notice()).toContain('Не требуется');
  xUpdate('rulegal', 'ЮЛ-06', { st: 'active' });
  xUpdate('rulegal', 'ЮЛ-05', { st: 'active' });
  expect(await shown()).toEqual(['9', '5', '4', '4']);
});

// Each row gives the day, the fields that differ from `hired`, and the findings. Most rows come in
// pairs around a limit, counted from 10 November: a patent with 30 days left is silent and with 29
// warns, a guard's certificate is silent at 45 days and warns at 44, and military registration is
// silent 14 days after hiring but still mentioned after 13.
test.each<[string, Partial<Worker>, string[]]>([
  // Hired on a Friday: the third working day is Wednesday.
  ['2026-11-11', { cit: 'Беларусь', hire: '6 ноя' }, ['warn Уведомить МВД о приёме до 11 ноября']],
  ['2026-11-12', { cit: 'Беларусь', hire: '6 ноя' }, ['err Уведомить МВД о приёме до 11 ноября']],
  ['2026-11-12', { cit: 'Беларусь', hire: '' }, ['warn Уведомить МВД о приёме']],
  ['2026-11-10', { doc: 'Патент', docTo: '10 дек' }, []],
  ['2026-11-10', { doc: 'Патент', docTo: '9 дек' }, ['warn Патент истекает 9 дек']],
  [
    '2026-11-10',
    { doc: 'Патент', docTo: '9 ноя' },
    ['err Патент истёк — отстранить от работы и уведомить МВД о расторжении договора'],
  ],
  ['2026-11-10', { doc: 'Удостоверение охранника', docTo: '25 дек' }, []],
  ['2026-11-10', { doc: 'Удостоверение охранника', docTo: '24 дек' }, ['warn Удостоверение охранника истекает 24 дек']],
  ['2026-11-10', { mil: true, hire: '27 окт' }, []],
  ['2026-11-10', { mil: true, hire: '28 окт' }, ['info Воинский учёт']],
  ['2026-11-10', { efs: 'due' }, ['warn ЕФС-1 о приёме не отправлена в СФР']],
])('on %s, of %o there is to say: %j', (day, values, expected) => {
  // Only `Date` is faked, so real timers go on running. Noon without a zone is local time, which
  // keeps the calendar day the same wherever the test runs.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T12:00`) });
  // Keeps the tone and the part of the text before the first colon, so the explanation behind it
  // may change freely.
  const found = ruEmpIss(hired(values)).map(([tone, text]) => `${tone} ${text.split(':')[0]}`);
  expect(found).toEqual(expected);
});

test('the notice to the ministry follows the citizenship and the day', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-11-10T12:00') });
  // The record asks for `na`, but the state is worked out from the citizenship, so it becomes
  // `due`.
  const { id } = hired({ cit: 'Армения', mvd: 'na' });
  expect(worker(id).mvd).toBe('due');
  // Three working days after 2 November are over by the 10th, hence `late`.
  xUpdate('ruemp', id, { hire: '2 ноя' });
  expect(worker(id).mvd).toBe('late');
  // The newest audit entry is kept to compare by identity below: a refused edit must not add
  // another.
  const [latest] = AUDIT;
  xSetField('ruemp', id, 'mvd', 'na');
  expect([worker(id).mvd, said().at(-1)]).toEqual(['late', '«Уведомление МВД»: Просрочено']);
  expect(AUDIT[0]).toBe(latest);
  act('ruemp', worker(id), 'Уведомить МВД');
  expect(said().at(-1)).toBe('Уведомление о заключении договора с Пётр Новиков отправлено в МВД через Госуслуги');
  expect([worker(id).mvd, offered('ruemp', worker(id)).includes('Уведомить МВД')]).toEqual(['sent', false]);
  // Citizenship outranks even a notice already sent.
  xUpdate('ruemp', id, { cit: 'Россия' });
  expect(worker(id).mvd).toBe('na');

  // The form is given only a name, a position and a citizenship; the company, the status and both
  // reports come from defaults.
  xNew('ruemp', {});
  answer({ n: 'Арам Петросян', pos: 'Повар', cit: 'Армения' });
  expect(RUEMP[0]).toMatchObject({ n: 'Арам Петросян', org: 'ЮЛ-02', mvd: 'due', efs: 'due', st: 'active' });
});

test('a company has one worker more with everybody who is hired, and one less with whom it dismisses', () => {
  const workers = () => xGet('rulegal', 'ЮЛ-03')!.staff;
  expect(workers()).toBe(9);
  const { id } = hired({ org: 'ЮЛ-03' });
  expect(workers()).toBe(10);
  // Dismisses the new worker and one of the seeded ones, so the count goes from 10 to 8, below the
  // 9 it began with.
  for (const one of [id, 'РС-004']) xUpdate('ruemp', one, { st: 'fired' });
  expect(workers()).toBe(8);
});

test('the urgent ones come first when people sort by what has to be done', () => {
  const list = xl('ruemp');
  list.sort = { k: 'todo', dir: 'asc' };
  // The sort was written straight into the list's state, so the rows are forgotten before they are
  // asked for again.
  forget(list);
  // Takes the tone of the first finding only; the five people without findings give `undefined`
  // and have to come last.
  const tones = xlRows(list).map((r) => ruEmpIss(r as unknown as Worker)[0]?.[0]);
  expect(tones).toEqual(['err', 'err', 'err', 'warn', 'warn', ...Array(5)]);
  list.sort = null;
});

test('what is said of the list spells Russia with a capital letter', () => {
  $('#xv-ruemp [data-a=xImport]')!.click();
  expect(words(topModal())).toContain('Импорт: сотрудники в России');
});

test('a salary is shown only to those who ask, in roubles, and leaves in no file', async () => {
  xUpdate('ruemp', 'РС-001', { sal: 1_234_567 });
  xOpen('ruemp', 'РС-001');
  // Spaces are stripped because the amount is drawn with its thousands set apart.
  const seen = () => words(DRAWER).replace(/\s/g, '');
  expect(seen()).not.toContain('1234567');
  expect(xSearchText('ruemp', worker('РС-001') as never)).not.toContain('1234567');
  $('[data-a=xSens]', DRAWER!)!.click();
  expect(seen()).toContain('1234567₽');
  // The history may say that the salary was changed, but neither amount may appear there, even
  // after it was revealed on the card.
  xOpen('ruemp', 'РС-001', { tab: 'act' });
  expect(seen()).toContain('«Оклад,₽»');
  expect(seen()).not.toMatch(/1234567|85000/);
  const file = await saved(() => xExport(xl('ruemp'), 'all', 'csv'));
  // Finding the name proves that the row was exported, so the missing salary is not just a missing
  // row.
  expect(file).toContain(worker('РС-001').n);
  expect(file).not.toContain('1234567');
});

test('people on the holding’s staff bear one name, and only who may see staff sees these lists', () => {
  xUpdate('employee', 'u4', { name: 'Диана Орлова' });
  expect(worker('РС-005').n).toBe('Диана Орлова');
  // `asRole` is an index into the permission table, so the role is found by its having no access
  // to `HR`.
  XS.asRole = PERMS.HR.indexOf('none');
  expect([can('ruemp', 'view'), can('rusme', 'view')]).toEqual([false, false]);
});

test('what speaks against paying somebody as self-employed', () => {
  const risks = (values: object) =>
    smeRisk(xCreate('rusme', { n: 'Пётр Новиков', inn: '770123456703', ...values }) as never).map(([tone]) => tone);
  expect(risks({ reg: true, mo: 5 })).toEqual([]);
  expect(risks({ reg: true, mo: 6 })).toEqual(['warn']);
  // Two separate reasons give two findings; they are not merged into one.
  expect(risks({ former: true, st: 'lost' })).toEqual(['err', 'err']);

  const late = xGet('rusme', 'НПД-105')!;
  act('rusme', late, 'Запросить чек');
  // `late` is not fetched again: the action and `undo` both show on the same object.
  expect([late.checks, smeRisk(late)]).toEqual([2, []]);
  undo();
  expect([late.checks, smeRisk(late).length]).toEqual([1, 1]);

  xNew('rusme', {});
  // Of the 12 digits the last is a check digit. For 77012345670 the weighted sum is 234, which
  // leaves 3 modulo 11, so an ending of 3 is accepted and 4 is refused.
  answer({ n: 'Анна Котова', inn: '770123456704' });
  expect(words(topModal())).toContain('ИНН физлица: 12 цифр с верной контрольной суммой');
  // Only the number is answered again; the name typed before the refusal must still be in the
  // form.
  answer({ inn: '770123456703' });
  expect(RUSME[0]).toMatchObject({ n: 'Анна Котова', miss: 0 });
  expect(new Set(RUSME.map(({ id }) => id)).size).toBe(RUSME.length);
});
