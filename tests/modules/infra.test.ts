/*
 * Tests the server pages in the browser: deploys, live load, costs, backups, replicas and
 * restarts. Timeouts and intervals are faked before the page starts, so a deploy or a restart goes
 * on only when a test advances the time. The records aren't reset between tests here, so one that
 * takes servers away, adds one or changes the role puts that back at its end.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { AUDIT, DEPLOYS, HOST, PERMS, SERVERS } from '#data';
import { $, $$, refill } from '#kit';
import '#kit/styles.css';
import '#modules/infra/infra.ts';
import '#record-types/technology/deploy.ts';
import '#record-types/technology/incident.ts';
import '#record-types/technology/server.ts';
import { XS, xCreate, xOpen, xUpdate } from '#records';
import '#records/styles.css';
import { go, liveTick, refresh } from '#shell';
import '#shell/styles.css';
import { start } from '../page/start.ts';

beforeEach(() => {
  // Date and promises stay real, so awaited browser events and redraws in a microtask still work.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  start('infra');
});
afterEach(() => vi.useRealTimers());

/**
 * Matches the text or the title, which finds icon buttons too. The last match wins, so a dialog
 * further down the document goes before a button of the same name on the page.
 */
const press = (label: string, root: ParentNode = document) =>
  $$('button', root)
    .findLast((el) => el.textContent.trim() === label || el.title === label)!
    .click();
const toasts = () => $$('.toast p').map((el) => el.textContent);
const latest = () => $$('#pane .c6:last-child .item b').map((el) => el.textContent);

test('a deploy runs before the eyes of whoever starts it, and is in the lists and the audit log from then on', async () => {
  const { length } = DEPLOYS;
  press('Деплой');
  $<HTMLSelectElement>('#dpS')!.value = 'cms';
  $<HTMLSelectElement>('#dpE')!.value = 'stage';
  // The second half of a double click neither starts another one nor calls this one off.
  await userEvent.dblClick($('[data-a=deployGo]')!);
  // One millisecond before the end the last step already shows 100%, but nothing is recorded yet.
  // The next 4000 ms bring the end and would also reveal a second deploy.
  vi.advanceTimersByTime(3999);
  expect([$('.modal [aria-current]')!.textContent, DEPLOYS.length]).toEqual(['Выпуск 100%', length]);
  const height = $('.modal')!.offsetHeight;
  vi.advanceTimersByTime(4000);
  expect(DEPLOYS.length).toBe(length + 1);
  expect(DEPLOYS[0]).toMatchObject({ svc: 'cms', env: 'stage', st: 'ok' });
  expect(AUDIT[0]).toMatchObject({ what: 'Деплой в тест', obj: expect.stringContaining('cms 2.41.1') });
  // The steps stay, and nothing has moved.
  expect([$$('.modal li .toned.ok').length, $('.modal')!.offsetHeight]).toEqual([5, height]);
  // `visibilityProperty` makes `visibility: hidden` count as not visible. Without it, a note that
  // merely keeps its place in the layout would pass.
  expect($('.modal .note')!.checkVisibility({ visibilityProperty: true })).toBe(true);
  expect($('.modal .note')!.textContent).toBe('cms выкачен в тест без ошибок.');
  // The list behind the dialog is redrawn in a microtask, so one turn has to pass before it is
  // read.
  await Promise.resolve();
  expect(latest()[0]).toBe('cms 2.41.1');
  await userEvent.keyboard('{Enter}');
  expect($('.modal')).toBeNull();
});

test('whoever closes the dialog before the end has called the deploy off, and hears so', () => {
  const before = [...DEPLOYS];
  press('Деплой');
  press('Выкатить');
  // Closed at 3200 of the 4000 ms. The next 800 reach the moment when the deploy would have ended,
  // and 8000 more show that nothing comes late.
  vi.advanceTimersByTime(3200);
  press('Свернуть');
  vi.advanceTimersByTime(800);
  expect(toasts().at(-1)).toContain('отменён');
  vi.advanceTimersByTime(8000);
  expect(DEPLOYS).toEqual(before);
});

test('the load of four servers moves on the overview; another takes the place of one that is gone', async () => {
  vi.useRealTimers();
  const traces = () => $$('#pane .trace').map((line) => line.getAttribute('d'));
  const names = () => $$('#pane .c8 .legend > *').map((el) => el.textContent.trim());
  await expect.poll(traces).toHaveLength(4);
  const [first] = traces();
  // One live step by hand, so the new line doesn't depend on waiting.
  liveTick();
  expect(traces()[0]).not.toBe(first);
  const db = SERVERS.findIndex(({ id }) => id === HOST.db);
  const [server] = SERVERS.splice(db, 1);
  refresh();
  expect(names()).toEqual([HOST.api1, HOST.api2, HOST.gpu2, HOST.worker1]);
  // Back at its old index, because later tests read the same array.
  SERVERS.splice(db, 0, server);
});

test('of servers that are gone nothing is told', () => {
  const all = [...SERVERS];
  const told = (tab: string) => {
    go('infra', tab);
    return $('#pane')!.textContent;
  };
  // With worker1 gone, the advice on costs names worker2 alone, and its saving is 90. `all` is a
  // copy, since `refill` changes SERVERS itself.
  refill(
    SERVERS,
    all.filter(({ id }) => id !== HOST.worker1 && id !== HOST.backup),
  );
  expect(told('costs')).toContain(`Перевести ${HOST.worker2} на резервируемые инстансы−90`);
  expect(told('backups')).not.toContain(HOST.backup);
  refill(SERVERS, []);
  expect(told('costs')).not.toContain('Перевести');
  expect(told('backups')).not.toContain('PostgreSQL');
  refill(SERVERS, all);
});

test('the badge counts the servers that need somebody', async () => {
  const badge = () => $('#side [data-r=infra] .cnt')?.textContent;
  const before = Number(badge());
  xUpdate('server', HOST.api1, { st: 'warn' });
  await expect.poll(badge).toBe(String(before + 1));
  xUpdate('server', HOST.api1, { st: 'ok' });
});

test('replicas stay between 0 and 12, as they were set', () => {
  go('infra', 'k8s');
  const row = () => $$('#pane .item').find((el) => el.textContent.includes('ai-router'))!;
  const shown = () => $('.num', row())!.textContent;
  // Fifteen presses go beyond the limit of 12, and fifteen back from 12 beyond 0. The row is
  // looked up for each press, as a redraw may have replaced it.
  for (let i = 0; i < 15; i++) press('Больше', row());
  expect([shown(), toasts().at(-1)]).toEqual(['12', 'ai-router: 12 реплик']);
  go('infra', 'costs');
  go('infra', 'k8s');
  expect(shown()).toBe('12');
  for (let i = 0; i < 15; i++) press('Меньше', row());
  expect(shown()).toBe('0');
});

test.each([
  ['ok', ' снова в работе'],
  ['err', ' не отвечает'],
] as const)('after a restart, a server in the state "%s" is said to be what it is', (st, said) => {
  const { id } = xCreate('server', { id: `test-${st}`, role: 'Проба', prov: 'AWS', cores: 4, mem: 16, tags: [], st });
  xOpen('server', id);
  press('Перезагрузить');
  // The first press asks, the second confirms.
  press('Перезагрузить');
  vi.advanceTimersByTime(2600);
  expect(toasts().at(-1)).toBe(id + said);
  // A created server is put at the front, so this removes the one of this test.
  SERVERS.shift();
});

test('who may only look at the servers can change nothing', () => {
  // A role is an index into the list of rights; this takes the first role that may only read
  // servers.
  XS.asRole = PERMS.Серверы.indexOf('read');
  const changes = ':is([data-a=xlNew], [data-a=scale], [data-a=restoreAsk], [data-a=toast], .pri):not(:disabled)';
  for (const tab of ['overview', 'k8s', 'costs', 'backups']) {
    go('infra', tab);
    expect($$(`#main .page ${changes}`)).toEqual([]);
  }
  XS.asRole = null;
});
