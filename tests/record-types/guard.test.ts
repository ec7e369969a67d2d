/*
 * Checks the guard service: visitor passes, the access log, shifts, rounds, posts and incidents.
 * Much depends on the time, so each test starts on the same faked morning with the data set up
 * anew, and moves the clock itself. A change of the hour takes effect when `tick()` runs the live
 * hooks, and a change of the date also needs `DB.newDay()` where the demo data should follow.
 * Actions go through `act` and `answer`, and their results are read from the records, the log and
 * the history.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import {
  ACCESS_LOG,
  GSHIFTS,
  GUARDS,
  type GuardIncident,
  type GuardPost,
  type GuardShift,
  ME,
  NOTIFS,
  type Patrol,
  PEOPLE,
  SINCS,
  VISITORS,
  type Visitor,
} from '#data';
import { $, dateStr, topModal } from '#kit';
import { guardLog } from '#record-types/guard/access-log.ts';
import '#record-types/guard/incident.ts';
import '#record-types/guard/patrol.ts';
import '#record-types/guard/post.ts';
import { isOnDuty } from '#record-types/guard/shift.ts';
import '#record-types/guard/visitor.ts';
import '#record-types/staff/employee.ts';
import { DB, ENT, type Row, undo, xCopy, xCreate, xDelete, xForm, xGet, xMeta, xUpdate } from '#records';
import { closeAll, LIVE_HOOKS } from '#shell';
import { act, answer, offered, said } from './by-hand.ts';

/**
 * Months count from 0, so this is 14 October, 09:00.
 */
const TODAY = new Date(2026, 9, 14, 9, 0);

beforeAll(() => DB.init());
beforeEach(() => {
  // Only Date is faked, so real timers and promises go on. The clock is set before `newDay` and
  // `reset`, because the data is dated by it.
  vi.useFakeTimers({ toFake: ['Date'], now: TODAY });
  DB.newDay();
  DB.reset();
});
afterEach(() => {
  closeAll();
  $('.toasts')?.replaceChildren();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/**
 * Runs the hooks at once, so a test need not wait for them after moving the clock.
 */
const tick = () => {
  for (const hook of LIVE_HOOKS) hook();
};
const at = (hour: number, minute: number) => vi.setSystemTime(new Date(2026, 9, 14, hour, minute));

// Passes

const pass = (values: Partial<Visitor> = {}): Visitor =>
  xCreate('visitor', { n: 'Пётр Гостев', host: GUARDS[0], obj: 'Склад', date: dateStr(0), from: '10:00', to: '12:00', ...values });

test('a pass has a code that no other has, its plate is in capitals, and a copy begins anew', () => {
  const [taken] = VISITORS;
  // Turns the draw of a code around: for 100000 it gives 0.5 / 900,000. The half puts the number
  // in the middle of its step, so rounding cannot lead to a neighbouring code.
  const draw = (code: string) => (Number(code) - 100_000 + 0.5) / 900_000;
  // The first draw hits a code already in use, which has to cause a second one. The taken code
  // passed in by hand must not be kept either.
  vi.spyOn(Math, 'random').mockReturnValueOnce(draw(taken.code)).mockReturnValueOnce(draw('100000'));
  const r = pass({ kind: 'Автомобиль', car: 'а018кх 77', code: taken.code });
  expect(r).toMatchObject({ code: '100000', st: 'plan', car: 'А018КХ 77' });

  act('visitor', r, 'Впустить');
  const copy = xCopy('visitor', r as unknown as Row);
  expect(copy).toMatchObject({ n: 'Пётр Гостев (копия)', car: 'А018КХ 77' });
  for (const k of ['code', 'in', 'src']) expect(copy[k], k).toBeFalsy();
});

test('no pass of today has the code of one that is kept from yesterday', () => {
  // A pass that has been touched is kept over the night, so the new day adds its own passes beside
  // these and the codes of both must differ.
  for (const { id } of VISITORS) xUpdate('visitor', id, { doc: 'Паспорт' });
  const { length } = VISITORS;
  vi.setSystemTime(new Date(2026, 9, 15, 9, 0));
  DB.newDay();
  expect([VISITORS.length, new Set(VISITORS.map(({ code }) => code)).size]).toEqual([2 * length, 2 * length]);
});

test('whoever is let in or out or refused is in the access log, and the host hears of a guest', () => {
  const r = pass();
  at(10, 5);
  act('visitor', r, 'Впустить');
  expect(r).toMatchObject({ st: 'in', in: '10:05' });
  expect(ACCESS_LOG[0]).toEqual(['10:05', r.n, r.obj, 'Вход', 'ok']);
  const host = PEOPLE.find(({ name }) => name === r.host)!;
  expect(NOTIFS[0]).toMatchObject({ t: 'Пётр Гостев пришёл', route: 'portal', to: host.id });
  expect(said()).toContain(`${r.host} получит push: гость на ресепшене`);

  undo();
  // Undo takes back the entry on the pass, while the line in the access log stays.
  expect([r.st, r.in, ACCESS_LOG[0][0]]).toEqual(['plan', undefined, '10:05']);
  act('visitor', r, 'Впустить');
  at(11, 40);
  act('visitor', r, 'Выпустить');
  expect([r.out, ACCESS_LOG[0][3]]).toEqual(['11:40', 'Выход']);
  expect(offered('visitor', r)).toEqual(['Распечатать пропуск']);

  // The host is the user in person, so the number of notifications must not change.
  const own = pass({ host: ME.name });
  const { length } = NOTIFS;
  act('visitor', own, 'Отказать во входе');
  // Confirmed without a reason typed in, the dialog supplies one.
  answer();
  expect(own).toMatchObject({ st: 'denied', why: 'Нет документа' });
  expect(ACCESS_LOG[0].slice(3)).toEqual(['Вход', 'deny']);
  expect(NOTIFS).toHaveLength(length);
});

test.each([
  [{ date: '13 окт' }, 'Дата уже прошла'],
  [{ kind: 'Автомобиль', car: 'А18' }, 'Формат: А018КХ 77'],
  [{ kind: 'Автомобиль', car: '123 ABC 02' }, undefined],
  [{ to: '09:30' }, 'Должно быть позже начала'],
])('the form of a pass with %o says: %s', (values, message) => {
  xForm('visitor');
  answer({ n: 'Пётр Гостев', ...values });
  // Without an expected message the pass must have been saved with the given values.
  if (message) expect(topModal()!.textContent).toContain(message);
  else expect(VISITORS[0]).toMatchObject(values);
});

// Here the end lies before the start on the clock. That must not block the editing of a pass that
// already has such times.
test('a pass that ends after midnight can be mended', () => {
  const r = pass({ from: '23:30', to: '01:30' });
  xForm('visitor', r.id);
  answer({ n: 'Пётр Ночной' });
  expect(r.n).toBe('Пётр Ночной');
});

test('the access log keeps its 60 latest entries', () => {
  for (let i = 1; i <= 70; i++) guardLog(`Гость ${i}`, 'Ворота', 'Вход');
  // Of 70 entries the first ten fall out. The latest stands at the front, and number 11 is the
  // last one left.
  expect([ACCESS_LOG.length, ACCESS_LOG[0][1], ACCESS_LOG[59][1]]).toEqual([60, 'Гость 70', 'Гость 11']);
});

// Shifts

const shift = (values: Partial<GuardShift> = {}): GuardShift =>
  xCreate('gshift', { post: 'ПОСТ-01', who: GUARDS[1], date: dateStr(0), from: '09:00', to: '21:00', ...values });

// Coming early or up to ten minutes after the start is in time, and the eleventh minute is late.
test.each([
  [8, 40, 'on'],
  [9, 10, 'on'],
  [9, 11, 'late'],
])('who comes at %i:%i to a shift from 9:00 is %s', (hour, minute, st) => {
  const r = shift();
  at(hour, minute);
  act('gshift', r, 'Отметить приход');
  expect(r.st).toBe(st);
  // The log takes the time from the shift itself, and its result is ok even for someone who is
  // late.
  const passed = (direction: string) => [r.chk, r.who, 'КПП-1, склад Москва', direction, 'ok'];
  expect(ACCESS_LOG).toContainEqual(passed('Начало смены'));
  act('gshift', r, 'Закрыть смену');
  expect(ACCESS_LOG).toContainEqual(passed('Конец смены'));
});

test('the reserve is the first guard without a shift today, at last the last one of all', () => {
  const r = shift({ who: GUARDS[0] });
  at(9, 30);
  // The demo guards of today leave these free.
  for (const guard of [3, 7, 7]) {
    act('gshift', r, 'Вызвать резерв');
    // The reserve starts at the moment of the call and takes over the end of the missed shift.
    // Guard 7 comes twice: once as the last one free, then because nobody else is left.
    expect(GSHIFTS[0]).toMatchObject({ who: GUARDS[guard], post: r.post, st: 'plan', from: '09:30', to: '21:00' });
  }
  expect(r).toMatchObject({ st: 'miss', note: 'Не вышел, вызван резерв' });
});

test('who was missing still was on the next day, and the reserve has come', () => {
  const missing = GSHIFTS.find(({ st }) => st === 'miss')!;
  // Copied before the change of the day, so the comparison does not depend on what happens to the
  // object.
  const { id, who, note } = missing;
  act('gshift', missing, 'Вызвать резерв');
  const reserve = GSHIFTS[0].id;
  vi.setSystemTime(new Date(2026, 9, 15, 9, 0));
  DB.newDay();
  tick();
  expect(xGet('gshift', id)).toMatchObject({ who, note, st: 'miss', date: dateStr(-1) });
  expect(xGet('gshift', reserve)).toMatchObject({ st: 'done', date: dateStr(-1) });
});

test('a night shift goes on after midnight: whoever comes then is late, and a reserve takes over for the rest', () => {
  at(0, 30);
  const r = shift({ date: dateStr(-1), from: '20:00', to: '08:00' });
  act('gshift', r, 'Вызвать резерв');
  // The missed shift belongs to yesterday, but its replacement begins after midnight and so gets
  // the date of today.
  expect(GSHIFTS[0]).toMatchObject({ date: dateStr(0), from: '00:30', to: '08:00' });
  xUpdate('gshift', r.id, { st: 'plan' });
  act('gshift', r, 'Отметить приход');
  expect([r.st, isOnDuty(r)]).toEqual(['late', true]);
  // A shift that ends at 08:00 is over at 08:00 sharp, not a minute later.
  at(8, 0);
  tick();
  expect([r.st, offered('gshift', r)]).toEqual(['done', []]);
});

test('who is still awaited when a shift, a visit or a round is over has not come, until it gets another day', () => {
  // `round` is declared further down, which works because this body runs only after the whole
  // module has loaded.
  const planned = [
    ['gshift', shift({ to: '20:00' })],
    ['visitor', pass()],
    ['patrol', round()],
  ] as const;
  const states = () => planned.map(([, { st }]) => st);
  at(20, 0);
  tick();
  // A shift is missed at the hour it ends. The pass ran only until 12:00, yet it and the round
  // stay planned until the day is over.
  expect(states()).toEqual(['miss', 'plan', 'plan']);
  vi.setSystemTime(new Date(2026, 9, 15, 9, 0));
  tick();
  expect(states()).toEqual(['miss', 'miss', 'miss']);
  for (const [type, { id }] of planned) {
    const free = offered(type, xGet(type, id)!);
    expect(
      free.filter((label) => !/Распечатать/.test(label)),
      type,
    ).toEqual([]);
    // The types keep their day in different fields, so both are passed. Another day puts the
    // record back to planned.
    xUpdate(type, id, { date: dateStr(0), at: 'сегодня, 10:00' } as object);
  }
  expect(states()).toEqual(['plan', 'plan', 'plan']);
});

// The night shift starts at 20:00. At 3:00 the one from yesterday is still on duty, at 9:00
// neither is, and at 21:00 it is the one from today.
test.each([
  [3, ['вчера']],
  [9, []],
  [21, ['сегодня']],
])('at %d:00, the post for the night is guarded by who came %j', (hour, days) => {
  vi.setSystemTime(new Date(2026, 9, 15, hour, 0));
  DB.newDay();
  expect(GSHIFTS.filter((r) => r.from === '20:00' && isOnDuty(r)).map(({ day }) => day)).toEqual(days);
});

test('a guard gets no second shift on a day, but one who has several keeps them', () => {
  // Calls the check of the record type directly on the stored values with the changes laid over
  // them. Without an id there is nothing stored, and the changes stand alone.
  const check = (id: string | undefined, values: Partial<GuardShift>) =>
    ENT.gshift!.check!({ ...xGet('gshift', id), ...values }, { t: 'gshift', mode: id ? 'edit' : 'create', id })?.who;
  const [first, second] = GSHIFTS.filter(({ who, date }) => who === GUARDS[2] && date === dateStr(0));
  const taken = 'У охранника уже есть смена в этот день: Мобильная группа, Москва';
  expect(check(undefined, { who: GUARDS[2], date: dateStr(0) })).toBe(taken);
  expect(check(undefined, { who: GUARDS[3], date: dateStr(0) })).toBeUndefined();
  // This guard already has two shifts on the day, and a new note must not be refused because of
  // it.
  expect(check(second.id, { note: 'С собакой' })).toBeUndefined();
  expect(check(shift().id, { who: first.who })).toBe(taken);
});

// Rounds

const round = (post = 'ПОСТ-05'): Patrol => xCreate('patrol', { post, who: GUARDS[2], at: 'сегодня, 10:00' });

test.each([
  ['done', []],
  ['partial', [1]],
  ['partial', [3]],
])('a round is %s once all checkpoints but %o are passed', (st, skipped: number[]) => {
  const r = round();
  act('patrol', r, 'Начать обход');
  for (let i = 0; i < 4; i++) {
    expect(r.st).toBe('run');
    if (skipped.includes(i)) {
      act('patrol', r, 'Пропустить точку');
      answer({ miss: 'Неисправна метка' });
    } else act('patrol', r, 'Отметить точку');
  }
  // With one point skipped the count reads 3 из 4. When none was skipped, `findIndex` gives -1,
  // which the fallback matches.
  expect([r.st, r.n, r.pts.findIndex(({ miss }) => miss)]).toEqual([st, `${4 - skipped.length} из 4`, skipped[0] ?? -1]);
  const history = xMeta('patrol', r.id).h.map(({ text }) => text);
  expect(history).toContain('Отмечена точка «Ворота»');
  expect(history[0]).toBe(`Обход завершён: ${r.n}`);

  // The last one was a wrong click.
  undo();
  // Undoing the last point also reopens the finished round, with exactly that point still to be
  // done.
  expect([r.st, r.pts.filter(({ ok, miss }) => !ok && !miss).length]).toEqual(['run', 1]);
});

test('a round that sets off late in the evening goes on after midnight, but not all night', () => {
  const r = round();
  at(23, 40);
  act('patrol', r, 'Начать обход');
  act('patrol', r, 'Отметить точку');
  // Looks the round up again after the change of the day, so the caller sees the record as it is
  // then.
  const later = (hour: number) => {
    vi.setSystemTime(new Date(2026, 9, 15, hour, 5));
    DB.newDay();
    tick();
    return xGet('patrol', r.id)!;
  };
  expect(offered('patrol', later(0))).toContain('Отметить точку');
  // At 00:05 the round could still be continued. At 02:05 it is closed with the points it has.
  expect(later(2).st).toBe('partial');
});

test('a planned round follows its post, and a post without a route has three points', () => {
  const r = round('ПОСТ-04');
  expect(r.pts.map(({ t }) => t)).toEqual(['Точка 1', 'Точка 2', 'Точка 3']);
  // Another post replaces the points and the count, which works here because the round has not
  // begun.
  xUpdate('patrol', r.id, { post: 'ПОСТ-07' });
  expect([r.pts[0].t, r.n]).toEqual(['Проходная', '0 из 4']);
});

test('what was today is yesterday on the next day', () => {
  const r = round();
  vi.setSystemTime(new Date(2026, 9, 15, 9, 0));
  DB.newDay();
  // The day is stored as a word, so the new day has to rewrite it.
  expect(xGet('patrol', r.id)!.at).toBe('вчера, 10:00');
});

// Posts and incidents

const post = (id: string): GuardPost => xGet('gpost', id)!;

// The same danger leads to a warning on two posts and leaves an alarm on the third, so an incident
// does not lower an alarm.
test.each([
  ['ПОСТ-01', 'err', 'warn'],
  ['ПОСТ-01', 'warn', 'ok'],
  ['ПОСТ-04', 'err', 'warn'],
  ['ПОСТ-06', 'err', 'alarm'],
] as const)('on %s, an incident of danger %s leaves the state %s', (id, sev, st) => {
  xCreate('sinc', { t: 'Драка', post: id, sev, who: GUARDS[0] });
  expect(post(id).st).toBe(st);
});

test('an alarm is an incident, too', () => {
  const r = post('ПОСТ-01');
  act('gpost', r, 'Объявить тревогу');
  answer({ t: 'Дым на рампе' });
  expect([r.st, SINCS[0].t, SINCS[0].sev, SINCS[0].at]).toEqual(['alarm', 'Дым на рампе', 'err', 'сегодня, 09:00']);
  act('gpost', r, 'Снять тревогу');
  expect([r.st, offered('gpost', r)]).toEqual(['ok', ['Назначить смену', 'Объявить тревогу']]);
});

test('the client gets a report of an incident, which closes only with what was done', () => {
  // The title already ends in a full stop, and the report must not add a second one.
  const r: GuardIncident = xCreate('sinc', { t: 'Драка.', post: 'ПОСТ-03', cat: 'Технический сбой', sev: 'warn' });
  act('sinc', r, 'Mirel: отчёт для заказчика');
  expect(xMeta('sinc', r.id).c[0]).toMatchObject({
    who: 'Mirel',
    text: `14 окт, сегодня, 09:00. Объект: Ресепшн, офис Tarvik Group.
Событие: Драка.
Категория: Технический сбой.
Меры: охрана действовала по инструкции поста, начальник охраны уведомлён.
Ущерб: не установлен.`,
  });
  act('sinc', r, 'Закрыть');
  answer();
  // The empty answer is refused and the dialog stays open, so the next answer goes into the same
  // one.
  expect(r.st).toBe('new');
  answer({ act: 'Разняли' });
  expect(r).toMatchObject({ st: 'closed', act: 'Разняли' });
});

test('no two posts ever have the same number', () => {
  const next = () => xCreate('gpost', { n: 'Ворота 9', obj: 'Склад' }).id;
  // With a post missing in the middle, a number taken from the count would fall on one in use. The
  // last one deleted must not free its number either.
  xDelete('gpost', 'ПОСТ-02', { quiet: true });
  expect(next()).toBe('ПОСТ-08');
  xDelete('gpost', 'ПОСТ-08', { quiet: true });
  expect(next()).toBe('ПОСТ-09');
});
