/*
 * Sends requests to the departments of a company and follows them until they are done, refused or
 * rated. The department decides the assignee, hours, due day and category, and some requests also
 * create a record elsewhere: a pass in VISITORS or a purchase request in PRQS. Many steps open a
 * window, so act starts an action by its label and answer completes the window, with or without
 * values. New requests and notices are read at index 0 of their lists. Windows are closed after
 * each test, since a leftover one would be found by topModal in the next.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type DeskRequest, ME, NOTIFS, PEOPLE, PRQS, REQ_HEAD, REQS, VISITORS } from '#data';
import { $, $$, A, closeModal, dateStr, element, html, topModal } from '#kit';
import '#record-types/desk/request.ts';
import '#record-types/guard/visitor.ts';
import '#record-types/procurement/purchase-request.ts';
import '#record-types/staff/employee.ts';
import { handWork } from '#record-types/staff/successor.ts';
import { DB, ENT, type Row, undo, xCreate, xDefaults, xDelete, xDup, xEnter, xForm, xMeta, xSetStatus, xUpdate } from '#records';
import { template } from '#records/exchange/import/columns.ts';
import { restart } from '../records/restart.ts';
import { act, answer, offered, said } from './by-hand.ts';

const other = PEOPLE[8].name;
const ask = (values: Partial<DeskRequest> = {}): DeskRequest => xCreate('req', { t: 'Просьба', dept: 'IT', ...values });
/**
 * Setting value from code fires no event, so a bubbling input event is sent by hand for the form
 * to notice the change.
 */
const fill = (key: string, text: string) => {
  const control = $<HTMLTextAreaElement>(`[data-fk=${key}] :is(select, textarea, input)`, topModal())!;
  control.value = text;
  control.dispatchEvent(new Event('input', { bubbles: true }));
};

beforeAll(() => DB.init());
// Toasts of an earlier test would otherwise still be on the page when this one looks for its own
// message.
beforeEach(() => {
  for (const el of $$('.toast')) el.remove();
});
afterEach(() => {
  while (topModal()) closeModal(true);
});

// The due day follows from the hours: 8 is today, 24 tomorrow, 48 the day after. «Космос» is no
// known department, so it gets 24 hours, no category and no assignee.
test.each([
  ['IT', 'Доступ к системе', 8, 0, 'в среднем за 4 ч'],
  ['HR', 'Справка с места работы', 24, 1, 'в среднем за 11 ч'],
  ['Бухгалтерия', 'Акт сверки', 48, 2, 'в среднем за 22 ч'],
  ['Космос', undefined, 24, 1, 'в среднем за 11 ч'],
])('%s: who does it, and until when, follows from the department', (dept, cat, sla, days, hint) => {
  const r = ask({ dept });
  expect(r).toMatchObject({ who: ME.name, as: REQ_HEAD[dept] ?? '', st: 'new', sla, due: dateStr(days) });
  // Compared apart from the rest, because toBe also accepts a cat that is missing altogether, as
  // for «Космос».
  expect(r.cat).toBe(cat);
  expect(ENT.req!.mirel!(r as unknown as Row)).toContain(hint);
  expect(said().at(-1)).toContain(`Исполнитель: ${REQ_HEAD[dept] ?? 'назначит руководитель'}, срок `);
  expect(NOTIFS[0]).toMatchObject({ t: `Новая заявка ${r.id}`, d: `Просьба, от ${ME.name}` });
});

// The pass is found by src, which holds the id of the request. Its host is the person who asked,
// its day is tomorrow, and only the car pass gets a number plate to begin with.
test.each([
  ['Пропуск гостю', 'Разовый', ''],
  ['Пропуск на автомобиль', 'Автомобиль', 'А000АА 77'],
])('security: «%s» brings a pass, which is there after a restart', async (c_sec, kind, car) => {
  const { id } = ask({ dept: 'Охрана', c_sec, who: other });
  await restart();
  const pass = VISITORS.find(({ src }) => src === id)!;
  expect(pass).toMatchObject({ host: other, date: dateStr(1), from: '10:00', to: '12:00', kind, car });
  // Looked up again, since the restart may have put another object in the place of the one created
  // before.
  const r = REQS.find((one) => one.id === id)!;
  expect(r).toMatchObject({ st: 'work', res: `Оформлен пропуск ${pass.id}, код ${pass.code}` });

  // Whoever completes it without a word doesn't wipe out the code.
  xSetStatus('req', id, 'done');
  answer();
  expect(r).toMatchObject({ st: 'done', res: `Оформлен пропуск ${pass.id}, код ${pass.code}` });
});

test('other wishes to security are for people; procurement gets a request of its own', () => {
  const { length } = VISITORS;
  expect(ask({ dept: 'Охрана', c_sec: 'Доступ в помещение' }).st).toBe('new');
  expect(VISITORS).toHaveLength(length);

  // The purchase request takes dept and biz from the person who asked, not from the request, whose
  // dept is «Закупки». The two records refer to each other: req holds the id, res names the
  // purchase.
  const { dept, biz } = PEOPLE[8];
  const r = ask({ dept: 'Закупки', who: other, desc: 'Два стеллажа' });
  expect(PRQS[0]).toMatchObject({ t: r.t, items: 'Два стеллажа', need: dateStr(14), who: other, dept, biz, req: r.id });
  expect(r).toMatchObject({ st: 'work', res: `Создана заявка на закупку ${PRQS[0].id}` });
});

test('the form asks for the category of the chosen department alone', () => {
  xForm('req');
  const shown = () =>
    $$('[data-fk^=c_]', topModal())
      .filter((el) => el.checkVisibility())
      .map((el) => el.dataset.fk);
  expect(shown()).toEqual(['c_it']);
  fill('dept', 'HR');
  expect(shown()).toEqual(['c_hr']);
  answer({ t: 'Справка' });
  expect(REQS[0]).toMatchObject({ t: 'Справка', dept: 'HR', cat: 'Справка с места работы' });
  // The answer for the first department must not stay on the record once another one was chosen.
  expect(REQS[0]).not.toHaveProperty('c_it');
});

test('a file says the category in words, whatever the form would begin with', () => {
  expect(template(ENT.req!)).toContain('"Подразделение";"Тип";"Тема"');
  // The defaults are spread first and then given a different category. The explicit cat has to win
  // over a default c_ field, and the matching c_sec has to follow it.
  const r = ask({ ...xDefaults(ENT.req!), dept: 'Охрана', cat: 'Сообщение о нарушении' });
  expect(r).toMatchObject({ cat: 'Сообщение о нарушении', c_sec: 'Сообщение о нарушении', st: 'new' });
});

test('a screen that fails is reported to IT', () => {
  // The handler takes the code and the name of the screen from the data attributes of the element
  // it is given.
  A.uxReport!(element(html`<i data-code="ERR-12345" data-name="Склад"></i>`));
  expect(REQS[0]).toMatchObject({ dept: 'IT', cat: 'Программа или лицензия', pri: 'high', as: REQ_HEAD.IT });
  expect(said().at(-1)).toBe('Заявка в IT создана, код ERR-12345 приложен');
});

test('another department: its head, hours and categories, but the same day; all of it can be taken back', () => {
  const r = ask({ c_it: 'Поломка', as: other });
  const { due } = r;
  xEnter('req', r.id, { dept: 'Бухгалтерия' }, () => 'Сохранено');
  // The hours go from 8 to 48, but due keeps the day that was promised when the request was made.
  expect(r).toMatchObject({ as: REQ_HEAD.Бухгалтерия, sla: 48, cat: 'Акт сверки', due });
  expect(
    xMeta('req', r.id)
      .h.slice(0, 2)
      .map(({ f }) => f),
  ).toEqual(['as', 'dept']);
  // A single undo has to restore the department together with the assignee, hours and category
  // that followed from it.
  undo();
  expect(r).toMatchObject({ dept: 'IT', as: other, sla: 8, cat: 'Поломка' });
  // An assignee named in the same change wins over the head of the new department.
  xUpdate('req', r.id, { dept: 'HR', as: ME.name });
  expect(r.as).toBe(ME.name);
});

test('the way of a request: taken, asked about, done and rated once', () => {
  const r = ask({ who: other });
  const { length } = NOTIFS;
  expect(offered('req', r)).toEqual(['Взять в работу', 'Передать другому']);
  const { as } = r;
  act('req', r, 'Взять в работу');
  // Taking a request sets both status and assignee, so undo must give it back to the one who had
  // it.
  undo();
  expect(r).toMatchObject({ st: 'new', as });
  act('req', r, 'Взять в работу');
  expect(r).toMatchObject({ st: 'work', as: ME.name });
  expect(NOTIFS[0].t).toBe(`Заявка ${r.id}: В работе`);

  act('req', r, 'Запросить уточнение');
  // A question without text is not accepted: the request stays in work and the window stays open
  // for the next answer.
  answer();
  expect(r.st).toBe('work');
  answer({ text: 'Какой этаж?' });
  expect([r.st, xMeta('req', r.id).c.at(-1)!.text]).toEqual(['wait', `@${other} Какой этаж?`]);
  act('req', r, 'Выполнено');
  answer();
  expect([r.st, NOTIFS.length - length]).toEqual(['done', 4]);
  // Rating is offered to the person who asked, which is somebody else at this point. Once who is
  // ME it can be done a single time, with 5 unless changed.
  expect(offered('req', r)).toEqual([]);

  // Nobody is told of what they do themselves.
  r.who = ME.name;
  act('req', r, 'Оценить');
  answer();
  expect([r.rate, offered('req', r), NOTIFS.length - length]).toEqual([5, [], 4]);
});

test('a successor gets what is still open, and not what has been done', () => {
  const [open, done] = [ask({ as: 'Ушедший' }), ask({ as: 'Ушедший', st: 'done' })];
  // The number returned counts the requests handed over: of the two, only the open one.
  expect(handWork('Ушедший', other)).toBe(1);
  expect([open.as, done.as]).toEqual([other, 'Ушедший']);

  const head = PEOPLE.find(({ name }) => name === REQ_HEAD.IT)!;
  // REQ_HEAD still names the head, but without a matching employee a new request is left
  // unassigned. Undo brings the employee and the assignment back.
  xDelete('employee', head.id);
  expect(ask().as).toBe('');
  undo();
  expect(ask().as).toBe(head.name);
});

test('what is added in a column of the board stays there', () => {
  expect([ask({ st: 'work' }).st, ask().st]).toEqual(['work', 'new']);
});

test('a refusal needs a reason, and can be taken up again', () => {
  const r = ask();
  // A new request can't be completed by hand without being taken first, so the status doesn't
  // move.
  xSetStatus('req', r.id, 'done', { byHand: true });
  expect(r.st).toBe('new');
  xSetStatus('req', r.id, 'rej', { byHand: true });
  // Refusing without a reason changes nothing and leaves the window open, so the second answer can
  // still supply one.
  answer();
  expect(r.st).toBe('new');
  answer({ why: 'Уже сделано' });
  expect(r).toMatchObject({ st: 'rej', why: 'Уже сделано' });
  xSetStatus('req', r.id, 'new', { byHand: true });
  expect(r.st).toBe('new');
});

test('only open requests are late, and can be escalated', () => {
  const r = ask({ who: other });
  const late = ENT.req!.views.find(({ id }) => id === 'late')!.f!;
  // Writes due and st straight into the record, past the usual rules, and returns two things that
  // must agree: whether the late view lists it and whether escalation is offered.
  const isLate = (due: string, st: DeskRequest['st'] = 'new') => {
    Object.assign(r, { due, st });
    return [late(r as unknown as Row), offered('req', r).includes('Эскалировать')];
  };
  // Due today is not late yet, a date that can't be read never is, and a finished request isn't
  // either, even two days over.
  expect([isLate(dateStr(0)), isLate('скоро'), isLate(dateStr(-2), 'done')]).toEqual(Array(3).fill([false, false]));
  expect(isLate(dateStr(-2))).toEqual([true, true]);
  act('req', r, 'Эскалировать');
  expect([r.pri, NOTIFS[0].t]).toEqual(['high', 'Эскалация: Просьба']);
});

test('a copy is sent by its form, as a new request', () => {
  const r = ask({ dept: 'Охрана', c_sec: 'Пропуск гостю', who: other });
  const { length } = VISITORS;
  Object.assign(r, { st: 'done', rate: 3 });
  xDup('req', r.id);
  // The copy has only opened a form so far. Its pass is made when the form is sent, and its own
  // code makes res differ from the original's.
  expect(VISITORS).toHaveLength(length);
  answer();
  expect(VISITORS).toHaveLength(length + 1);
  expect(REQS[0]).toMatchObject({ who: ME.name, st: 'work', cat: 'Пропуск гостю' });
  expect([REQS[0].rate, REQS[0].res === r.res]).toEqual([undefined, false]);
});

test('on the next day, «сегодня» of a request is yesterday', async () => {
  const { id } = ask();
  const tomorrow = new Date();
  tomorrow.setDate(tomorrow.getDate() + 1);
  // Without fake timers switched on, setSystemTime replaces only the date, so real timers go on
  // working during the restart.
  await restart(() => vi.setSystemTime(tomorrow));
  expect(REQS.find((r) => r.id === id)!.at).toMatch(/^вчера, /);
  vi.useRealTimers();
});
