/*
 * Takes server, flag, app, crash, incident and deploy records through the generic record calls and
 * checks what follows from them. Records are created with xCreate or through a form, changed by an
 * update or a menu action, and then read back from the record itself, from shared arrays such as
 * NOTIFS and DEPLOYS, or from the open dialog or drawer. Those arrays carry over from one test to
 * the next, so several tests compare with a count taken beforehand. Timeouts run on a fake clock
 * that a test has to advance itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CRASHES, DEPLOYS, INCIDENTS, type Incident, NOTIFS, SERVERS, type Server } from '#data';
import { $, A, closeDrawer, closeModal, DRAWER, dateStr, nowT, topModal } from '#kit';
import '#record-types/projects/project.ts';
import '#record-types/projects/task.ts';
import '#record-types/technology/app.ts';
import '#record-types/technology/crash.ts';
import '#record-types/technology/deploy.ts';
import '#record-types/technology/flag.ts';
import '#record-types/technology/incident.ts';
import '#record-types/technology/server.ts';
import { ENT, undo, xCheck, xCreate, xDup, xForm, xOpen, xUpdate } from '#records';
import { cpuHist, liveTick } from '#shell';
import { act, offered, said } from './by-hand.ts';

// Date stays real here, so nowT() can be compared directly; the test about an incident's duration
// fakes Date on its own.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
// Dialogs and drawer are closed while timeouts are still fake, so one set during closing cannot
// fire in a later test.
afterEach(() => {
  closeModal(true);
  closeDrawer();
  vi.useRealTimers();
});

const server = (values: Partial<Server> = {}): Server =>
  xCreate('server', { id: 'test-01', role: 'Проба', prov: 'Selectel', cores: 4, mem: 16, tags: [], ...values });

test('a new server is priced, starts a while later, and moves from then on', () => {
  const r = server();
  expect(r).toMatchObject({ st: 'mute', cpu: 0, cost: 138 });
  liveTick();
  // Until it has started, a tick leaves the load at 0, and the history already holds its full 40
  // points, none above zero.
  expect([r.cpu, cpuHist(r).length, Math.max(...cpuHist(r))]).toEqual([0, 40, 0]);

  expect(offered('server', r)).not.toContain('Перезагрузить');

  const before = NOTIFS.length;
  vi.advanceTimersByTime(4500);
  expect(r).toMatchObject({ st: 'ok', cpu: 6, ram: 18 });
  expect(NOTIFS.length).toBe(before + 1);
  liveTick();
  expect(r.cpu).not.toBe(6);
  // The history is a window of fixed length: one tick drops the oldest zero and appends the new
  // load, giving 39 zeros and one reading. The 6 set at the start is not a point in it.
  expect(cpuHist(r)).toEqual([...new Array(39).fill(0), r.cpu]);
  // The days of uptime are derived from the start date on update: three days back gives 3.
  xUpdate('server', r.id, { since: dateStr(-3) });
  expect(r.up).toBe(3);
});

test('the open panel of a server follows its load', async () => {
  const [r] = SERVERS;
  xOpen('server', r.id);
  // A function rather than a stored element, so that each call reads the path that is in the
  // drawer at that moment.
  const trace = () => $('.chart .trace', DRAWER!)?.getAttribute('d');
  await expect.poll(trace).toBeTruthy();
  const before = trace();
  liveTick();
  expect(trace()).not.toBe(before);
  expect($(`[data-srvm="${r.id}:cpu"]`, DRAWER!)!.textContent!.trim()).toBe(`${Math.round(r.cpu)}%`);
});

// The long samples sit on the limit: one letter plus 39 makes 40 characters and passes, one more
// fails. At the short end three characters pass and two do not. Servers take hyphens and flags
// underscores, not the other way round.
test.each([
  ['server', 'id', ['api', 'db-main-09', `a${'b'.repeat(39)}`], ['ab', '1db', 'Db-main', 'db_main', `a${'b'.repeat(40)}`]],
  ['flag', 'id', ['abc', 'new_feature', `a${'b'.repeat(39)}`], ['ab', '1ab', 'newFeature', 'new-feature']],
  ['app', 'ver', ['1.0.0', '2.10.3'], ['1.0', 'v1.0.0', '1.0.0-beta']],
])('%s: what %s may be', (type, key, right, wrong) => {
  const f = ENT[type]!.F[key]!;
  const isWrong = (value: string) => !!xCheck(f, value, {}, { t: type, mode: 'create' });
  // Filtering keeps the offending values, so a failure names them instead of reporting a bare true
  // or false.
  expect(right.filter(isWrong)).toEqual([]);
  expect(wrong.filter(isWrong)).toEqual(wrong);
});

test('a copied server takes the next free number', () => {
  // Duplicating only opens the form; the number is a proposal in its id field.
  xDup('server', 'api-prod-01');
  expect($<HTMLInputElement>('[data-fk=id] input', topModal())!.value).toBe('api-prod-04');
});

test('a flag that is switched on for customers is asked about first', () => {
  const r = xCreate('flag', { id: 'test_flag', d: 'Проба', prod: false, stage: true, dev: true, roll: 10 });
  xForm('flag', r.id);
  $('[data-fk=prod] input', topModal())!.click();
  // The same button is clicked twice: the first click only puts the question and leaves prod
  // false, the second one saves. The 10% in the question is the flag's roll.
  const save = $('[data-a=xSubmit]', topModal())!;
  save.click();
  expect(topModal()!.textContent).toContain('Флаг включится в продакшене для 10% пользователей.');
  expect(r.prod).toBe(false);
  save.click();
  expect(r.prod).toBe(true);
  expect(said()).toContain('Конфигурация разослана на устройства за 30 секунд');
});

test('a crash becomes a task for whoever answers for it', () => {
  const [crash] = CRASHES;
  act('crash', crash, 'Создать задачу');
  $('[data-a=xSubmit]:not([data-more])', topModal())!.click();
  const task = ENT.task!.rows()[0];
  expect(task).toMatchObject({ t: `Исправить: ${crash.e}`, who: crash.who, p: 1, tags: ['mobile', 'bug'] });
});

test('an incident calls the engineer on duty, and a draft leaves what somebody has written', () => {
  const r = xCreate('incident', { t: 'Очередь стоит', sev: 'err', st: 'Открыт', who: 'Павел Юрковский' });
  expect(r).toMatchObject({ id: 'INC-483', when: nowT(), dur: '0 мин' });
  expect(NOTIFS[0]).toMatchObject({ sev: 'err', t: 'Инцидент INC-483: Очередь стоит', d: 'Дежурный: Павел Юрковский' });

  xUpdate('incident', r.id, { post: 'Написано руками' });
  act('incident', r, 'Mirel: постмортем');
  expect(r.post).toContain('Написано руками\n\nЧто случилось: Очередь стоит.\nВлияние:');
  // The length after the first draft is the measure: asking for the same draft again must add
  // nothing.
  const { length } = r.post!;
  act('incident', r, 'Mirel: постмортем');
  expect(r.post).toHaveLength(length);
  // One undo is enough to get back to the handwritten text, so the repeated draft has left no step
  // of its own.
  undo();
  expect(r.post).toBe('Написано руками');

  // Emptied in place, since other modules hold the same array. Without any incident to follow,
  // numbering begins at 1.
  INCIDENTS.length = 0;
  expect(xCreate('incident', { t: 'Снова', sev: 'info' }).id).toBe('INC-1');
});

test('an incident goes on until it is solved, and again when it comes back', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-01T10:00') });
  const r = xCreate('incident', { t: 'Очередь стоит', sev: 'err' });
  const f = ENT.incident!.F.dur!;
  // Moves the clock first and changes the status afterwards, so the hours passed still count under
  // the old status.
  const after = (hours: number, st?: Incident['st']) => {
    vi.setSystemTime(Date.now() + hours * 3_600_000);
    if (st) xUpdate('incident', r.id, { st });
    return f.fmt!(r.dur, { ...r });
  };
  // The calls run from left to right and their hours add up: 0.2 h is 12 minutes, 5 more make 5 h
  // 12 min, and the 3 hours after solving change nothing.
  expect([after(0), after(0.2), after(5), after(0, 'Решён'), after(3)]).toEqual([
    '0 мин',
    '12 мин',
    '5 ч 12 мин',
    '5 ч 12 мин',
    '5 ч 12 мин',
  ]);
  // Reopening counts from the very beginning, including the time it was solved: 5 h 12 min plus 3
  // h.
  expect(after(0, 'Открыт')).toBe('8 ч 12 мин');
  vi.useRealTimers();
});

test('nobody is called for an incident that says nothing yet, nor for a copy', () => {
  const [{ length }, calls] = [INCIDENTS, NOTIFS.length];
  // The preset title is just the server's name and a colon, which must not pass for a description.
  xForm('incident', undefined, { preset: { srv: 'api-prod-01', t: 'api-prod-01: ' } });
  const send = () => $('[data-a=xSubmit]:not([data-more])', topModal())!.click();
  send();
  expect($('[data-wrap=t] .fh', topModal())!.textContent).toBe('Напишите, что случилось');
  closeModal(true);
  const r = xCreate('incident', { t: 'api-prod-01: перегрев', sev: 'warn', st: 'Решён' });
  xDup('incident', r.id);
  // Both counts rise by one for the xCreate above. The refused form has added nothing, and the
  // copy is still an unsent dialog.
  expect([INCIDENTS.length, NOTIFS.length]).toEqual([length + 1, calls + 1]);
  send();
  expect(INCIDENTS[0]).toMatchObject({ t: expect.stringContaining('перегрев'), st: 'Открыт' });
});

test('what runs for customers can be rolled back, but not that in turn', () => {
  expect(DEPLOYS.map((r) => offered('deploy', r).length)).toEqual([1, 1, 0, 0, 1]);
  const [deploy] = DEPLOYS;
  act('deploy', deploy, 'Откатить');
  // Nothing is rolled back until the confirmation is accepted, which the next line does by calling
  // its handler directly.
  expect(DEPLOYS[0]).toBe(deploy);
  A.confirmOk!(document.body);
  expect(DEPLOYS[0]).toMatchObject({ svc: 'api', ver: 'откат с 2.41.0', env: 'prod', st: 'ok', t: nowT() });
  expect([DEPLOYS[0], deploy].map((r) => offered('deploy', r))).toEqual([[], []]);
});

test('deploys are created where there is a dialog for it', () => {
  // noCreate is worked out at each reading: it turns false as soon as A.deploy exists. The handler
  // is deleted at the end because A is shared.
  expect(ENT.deploy!.noCreate).toBe(true);
  A.deploy = vi.fn();
  expect(ENT.deploy!.noCreate).toBe(false);
  xForm('deploy');
  expect(A.deploy).toHaveBeenCalledOnce();
  delete A.deploy;
});
