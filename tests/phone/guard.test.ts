import { afterEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import {
  ACCESS_LOG,
  type GuardShift,
  ME,
  NOTIFS,
  type Patrol,
  PEOPLE,
  type Person,
  PLACE,
  person,
  SINCS,
  VISITORS,
  type Visitor,
} from '#data';
import { $, $$, closeModal, dateStr, dDiff, topModal } from '#kit';
import { gMe, gPatrol, gShift } from '#phone/apps/guard/own.ts';
import { mgo } from '#phone/shell/navigation.ts';
import { guardLog } from '#record-types/guard/access-log.ts';
import { DB, ENT, type Row, xCreate, xGet, xMeta, xRows, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { FIELD_DAYS } from '#roles/workspace/field-day.ts';
import { LIVE_HOOKS } from '#shell';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { answer, said } from '../record-types/by-hand.ts';
import { at, beginAt } from './day.ts';

beginAt('07:55', 'guard');
afterEach(() => void vi.restoreAllMocks());

/** Presses what is there: an action, or a button by its words. */
const press = (name: string) => {
  const found = $$('#phone :is(button, .btn), .shade :is(button, .btn)').filter(
    (el) => el.dataset.a === name || words(el) === name,
  );
  expect(found.length, name).toBeGreaterThan(0);
  found.at(-1)!.click();
};
const offers = (name: string) => $$('#phone button').some((el) => words(el) === name);
const lines = () => $$('#phone .m-body .item').map(words);

/** What somebody finds behind the bell. */
function toldTo(role: string, who?: Person): string[] {
  personaSet(role, { silent: true, person: who });
  const titles = NOTIFS.map(({ t }) => t);
  personaSet('guard', { silent: true });
  return titles;
}

// Shifts

test.each([
  ['07:50', 'on', 'Смена начата в 07:50. Хорошего дежурства!'],
  ['08:10', 'on', 'Смена начата в 08:10. Хорошего дежурства!'],
  ['08:11', 'late', 'Смена начата с опозданием. Старший смены получил отметку'],
  ['14:30', 'late', 'Смена начата с опозданием. Старший смены получил отметку'],
])('who checks in at %s for 08:00 is "%s", and ends the shift with a report', async (time, st, message) => {
  at(time);
  press('Отметиться на посту');
  press('Подтвердить начало смены');
  await drawn();
  const r = gShift()!;
  expect([r.st, r.chk, said().at(-1)]).toEqual([st, time, message]);
  expect(offers('Отметиться на посту')).toBe(false);
  expect(toldTo('guard', person('u34'))).toContain(`${ME.name} вышел на пост${st === 'late' ? ' с опозданием' : ''}`);
  expect(FIELD_DAYS.guard!.figures().slice(0, 2)).toEqual([
    ['Смена', '08:00–20:00'],
    ['Пост', text('.m-head p')],
  ]);

  at('20:02');
  press('Завершить смену');
  $<HTMLInputElement>('#gHanded')!.click();
  $<HTMLTextAreaElement>('#gNote')!.value = 'Всё спокойно';
  press('Завершить');
  await drawn();
  expect([r.st, r.note]).toEqual(['done', 'Всё спокойно. Пост не передан сменщику']);
  expect(text('#phone')).toContain(`Смена завершена, начало в ${time}`);
  const own = ACCESS_LOG.filter(([, who]) => who === ME.name).map(([when, , , direction]) => [when, direction]);
  expect(own).toEqual([
    ['20:02', 'Конец смены'],
    [time, 'Начало смены'],
  ]);
});

test('a night shift lasts until morning, and tomorrow’s can’t begin today', async () => {
  const own = () => xRows('gshift').filter(({ who }) => who === ME.name);
  for (const { id, date } of own()) if (Number(dDiff(date)) <= 0) xUpdate('gshift', id, { who: 'Роман Щеглеватых' });
  mgo('g_shift');
  expect(text('#phone')).toContain('Смена завтра, 08:00–20:00');
  expect(offers('Отметиться на посту')).toBe(false);

  const night = xCreate('gshift', { post: 'ПОСТ-04', who: ME.name, date: dateStr(0), from: '20:00', to: '08:00' });
  at('03:10', 15);
  DB.newDay();
  mgo('g_me');
  mgo('g_shift');
  expect(text('#phone')).toContain('Смена вчера, 20:00–08:00');
  press('Отметиться на посту');
  press('Подтвердить начало смены');
  expect(xGet('gshift', night.id)!.st).toBe('late');
  await drawn();
  at('07:59', 15);
  expect(gShift()!.id).toBe(night.id);
  press('Завершить смену');
  $<HTMLTextAreaElement>('#gNote')!.value = 'Тихо';
  at('08:00', 15);
  for (const hook of LIVE_HOOKS) hook();
  expect(xGet('gshift', night.id)!.st).toBe('done');
  press('Завершить');
  expect(xGet('gshift', night.id)!.note).toBe('Тихо');
  expect(gShift()).toMatchObject({ date: dateStr(0), from: '08:00' } satisfies Partial<GuardShift>);
});

test('a report isn’t lost by a touch beside it, and who leads the shift reports to nobody', async () => {
  press('Отметиться на посту');
  press('Подтвердить начало смены');
  await drawn();
  press('Завершить смену');
  $<HTMLTextAreaElement>('#gNote')!.value = 'Ключ у старшего';
  closeModal();
  expect($<HTMLTextAreaElement>('#gNote')!.value).toBe('Ключ у старшего');

  const senior = person('u34');
  expect(offers('Старший')).toBe(true);
  personaSet('guard', { silent: true, person: senior });
  expect(offers('Старший')).toBe(false);
});

test('without a shift, the reception is the guard’s post', () => {
  for (const { id, who } of xRows('gshift')) if (who === ME.name) xUpdate('gshift', id, { who: 'Роман Щеглеватых' });
  mgo('g_me');
  expect(lines()).toContain('Смены не назначены');
  mgo('g_shift');
  expect(text('#phone')).toContain('Смен на сегодня нет');
  expect(text('.m-head p')).toBe('Ресепшн, офис Tarvik Group');
  expect(offers('Отметиться на посту')).toBe(false);
});

test('an alarm reaches the head of security, also when nothing can be written down about it', () => {
  const raise = () => {
    press('gSos');
    press('Поднять тревогу');
  };
  const post = xGet('gpost', 'ПОСТ-03')!;
  raise();
  expect([post.st, SINCS[0].t, SINCS[0].who]).toEqual([
    'alarm',
    'Тревожная кнопка: Ресепшн, офис Tarvik Group',
    ME.name,
  ]);
  expect(said()).toEqual(['Тревога передана. Мобильная группа выехала, будет через 6 минут']);
  expect(toldTo('sec').filter((t) => t.startsWith('Тревога: Ресепшн'))).toHaveLength(1);

  const { length } = SINCS;
  xUpdate('gpost', post.id, { st: 'ok' });
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(ENT.sinc!, 'prep').mockImplementation(() => {
    throw new Error('no');
  });
  raise();
  expect([post.st, SINCS.length]).toEqual(['alarm', length]);
  expect(said().at(-1)).toMatch(/^Происшествие не записалось/);
});

// Rounds

const scan = () => press('gPtScan');
const skip = (why: string) => {
  press('Не могу пройти точку');
  press(why);
};

test('a round is walked point by point, each press counts, and what was skipped says why', async () => {
  mgo('g_patrol');
  const r = gPatrol()!;
  press('Начать обход');
  await drawn();
  scan();
  scan();
  await drawn();
  expect(lines().slice(0, 4)).toEqual([
    'РесепшнОтмечено в 07:55',
    'Этаж 12, переговорныеОтмечено в 07:55',
    '3Этаж 14, офисСледующая точка',
    '4Серверная 14Ожидает',
  ]);
  // The second press was one too many.
  $('.toast:last-child button')!.click();
  await drawn();
  expect(r.n).toBe('1 из 5');
  scan();
  skip('Нет доступа, помещение закрыто');
  expect(said().at(-1)).toBe('Точка пропущена: нет доступа, помещение закрыто');
  scan();
  scan();
  await drawn();
  expect([r.st, r.n, r.pts[2].miss]).toEqual(['partial', '4 из 5', 'Нет доступа, помещение закрыто']);
  expect(said().at(-1)).toBe('Обход завершён с пропусками. Начальник охраны увидит причины');
  expect(xMeta('patrol', r.id).h[0].text).toBe('Обход завершён: 4 из 5');
  expect([text('.m-body .note'), $('.m-foot')]).toEqual(['Обход завершён: 4 из 5 меток', null]);
});

test('whoever passes all points has walked the whole round, and gets the next one of the day', async () => {
  const later = xCreate('patrol', { post: 'ПОСТ-03', who: ME.name, at: 'сегодня, 21:00' });
  const r = gPatrol()!;
  mgo('g_patrol');
  press('Начать обход');
  await drawn();
  const tap = (selector: string, detail = 1) =>
    $(selector)!.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
  for (const _ of r.pts) tap('[data-a=gPtScan]');
  // A hasty thumb presses once more, where the message now offers to take the last point back.
  tap('.toast:last-child button', 2);
  expect([r.st, said().at(-1)]).toEqual(['done', 'Обход завершён полностью']);
  expect(gPatrol()!.id).toBe(later.id);
});

test('what has begun isn’t taken back once a point is passed, and a late round can still begin after midnight', async () => {
  const today = gPatrol()!;
  mgo('g_patrol');
  press('Начать обход');
  await drawn();
  scan();
  expect(said()).toEqual(['Метка «Ресепшн» отмечена']);
  xUpdate('patrol', today.id, { st: 'partial' });

  const late = xCreate('patrol', { post: 'ПОСТ-03', who: ME.name, at: 'сегодня, 23:30' });
  at('00:10', 15);
  DB.newDay();
  expect(gPatrol()!.id).toBe(late.id);
  at('01:31', 15);
  expect(gPatrol()!.id).not.toBe(late.id);
});

test('every day has a shift to begin and a round to walk', () => {
  const work = () => [gShift(), gPatrol()] as [GuardShift, Patrol];
  const first = work();
  xUpdate('gshift', first[0].id, { st: 'done' });
  xUpdate('patrol', first[1].id, { st: 'done' });
  at('07:55', 15);
  DB.newDay();
  const next = work();
  expect(next.map(({ st }) => st)).toEqual(['plan', 'plan']);
  expect(next.map(({ id }) => id)).not.toEqual(first.map(({ id }) => id));
});

// Guests

const HOST = 'Анна Берестова';
const pass = (values: Partial<Visitor> = {}): Visitor =>
  xCreate('visitor', {
    n: 'Пётр Гостев',
    host: HOST,
    obj: PLACE.office,
    date: dateStr(0),
    from: '10:00',
    to: '12:00',
    ...values,
  });
/** The code is pasted as the SMS has it. */
function showCode(code: string) {
  mgo('g_guests');
  const input = $<HTMLInputElement>('#gCode')!;
  input.value = `Код: ${code.slice(0, 3)} ${code.slice(3)}`;
  input.dispatchEvent(new InputEvent('input', { bubbles: true }));
  press('Проверить');
}
const entries = (who: string) => ACCESS_LOG.filter((entry) => entry[1] === who).map(([, , , ...how]) => how.join(' '));

test.each([
  ['today', {}],
  ['tomorrow', { date: '15 окт' }],
  ['yesterday', { date: '13 окт' }],
  ['another site', { obj: PLACE.moscow }],
])(
  'a guest with a code for %s is let in and out, which is logged once, and the host alone hears of it',
  async (_, values) => {
    const r = pass(values);
    showCode(r.code);
    press('Впустить');
    await drawn();
    expect(r).toMatchObject({ st: 'in', in: '07:55', date: dateStr(0), obj: PLACE.office });
    expect(said().at(-1)).toBe(`${r.n} вошёл. ${HOST} получила уведомление`);
    expect(lines()).toContain(`ПГ${r.n}Вошёл в 07:55 · к ${HOST}`);

    at('09:30');
    $$('#phone [data-a=gVis]')
      .find(({ dataset }) => dataset.id === r.id)!
      .click();
    press('Отметить выход');
    await drawn();
    expect([r.st, r.out]).toEqual(['out', '09:30']);
    expect(lines()).toContain(`ПГ${r.n}07:55–09:30`);
    expect(entries(r.n)).toEqual(['Выход ok', 'Вход ok']);
    expect(toldTo('cfo')).not.toContain(`${r.n} пришёл`);
  },
);

test('who is refused stays out, without further questions', () => {
  const r = pass();
  showCode(r.code);
  press('Отказать во входе');
  expect([r.st, topModal(), entries(r.n)]).toEqual(['denied', undefined, ['Вход deny']]);
  showCode('000000');
  expect([said().at(-1), topModal()]).toEqual(['Пропуск с таким кодом не найден', undefined]);
});

test('who is looking at a pass lets nobody in whom the office has refused meanwhile', () => {
  const r = pass({ n: 'Делегация, 4 человека' });
  showCode(r.code);
  xUpdate('visitor', r.id, { st: 'cancel' });
  press('Впустить');
  expect([r.st, said().at(-1), entries(r.n)]).toEqual(['cancel', 'Статус пропуска уже «Отменён»', []]);
  xUpdate('visitor', r.id, { st: 'plan' });
  showCode(r.code);
  press('Впустить');
  expect(said().at(-1)).toBe(`Делегация, 4 человека вошла. ${HOST} получила уведомление`);

  const host = PEOPLE.find(({ name }) => name === HOST);
  expect(toldTo('employee', host)).toContain(`${r.n} пришла`);
  // That was a mistake.
  xUpdate('visitor', r.id, { st: 'plan' });
  expect(toldTo('employee', host)).not.toContain(`${r.n} пришла`);
});

test('who has come late in the evening is still a guest after midnight', async () => {
  at('23:50');
  const r = pass({ from: '23:50', to: '01:50' });
  showCode(r.code);
  press('Впустить');
  at('00:20', 15);
  for (const hook of LIVE_HOOKS) hook();
  mgo('g_guests');
  const row = $$('#phone [data-a=gVis]').find(({ dataset }) => dataset.id === r.id)!;
  expect(words(row)).toBe(`ПГ${r.n}Вошёл в 23:50 · к ${HOST}`);
  row.click();
  press('Отметить выход');
  expect(xGet('visitor', r.id)).toMatchObject({ st: 'out', out: '00:20' });
});

const walkIn = (values: Row) => {
  mgo('g_guests');
  press('Пропуск без заявки');
  answer(values);
};

test('a guest without a pass needs a name and a host, who agrees in a moment', async () => {
  at('23:30');
  walkIn({ n: 'Нежданный Гость' });
  expect(text('.modal [data-wrap=host] .fh')).toBe('Укажите гостя и к кому он пришёл');
  answer({ host: HOST });
  expect(said().at(-1)).toBe(`Запрос отправлен: ${HOST} подтвердит вход Нежданный Гость`);
  await expect.poll(() => said().at(-1), { timeout: 4000 }).toBe(`${HOST} подтвердила. Гость в списке «Ожидаются»`);
  expect(VISITORS[0]).toMatchObject({ co: 'Частное лицо', from: '23:30', to: '01:30', st: 'plan', obj: PLACE.office });
  expect(lines()).toContain(`НГНежданный Гость23:30–01:30 · к ${HOST}`);
});

test('a pass that can’t be made is told, and one that was asked for is made though somebody else has taken over', async () => {
  const guard = gMe();
  walkIn({ n: 'Первый Гость', host: HOST });
  personaSet('courier', { silent: true });
  const made = VISITORS[0];
  expect(made.n).toBe('Первый Гость');
  expect(xMeta('visitor', made.id).h.at(-1)!.who).toBe(guard);

  personaSet('guard', { silent: true });
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(ENT.visitor!, 'prep').mockImplementation(() => {
    throw new Error('no');
  });
  walkIn({ n: 'Второй Гость', host: HOST });
  await expect
    .poll(() => said().at(-1), { timeout: 4000 })
    .toMatch(/^Анна Берестова подтвердила, но пропуск не оформлен/);
  expect(VISITORS[0]).toBe(made);
});

test('the log has the 20 latest passes of all sites, the first screen four of the guard’s own', () => {
  for (let i = 1; i <= 25; i++) guardLog(`Гость ${i}`, `${i % 2 ? PLACE.office : PLACE.moscow}, ворота`, 'Вход');
  mgo('g_log');
  expect(lines()).toHaveLength(20);
  expect(lines()[0]).toBe(`Гость 25${PLACE.office}, ворота · Вход07:55`);
  mgo('g_shift');
  expect(lines().map((line) => line.slice(0, 8))).toEqual([25, 23, 21, 19].map((i) => `Гость ${i}`));
});
