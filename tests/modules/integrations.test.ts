/*
 * Tests the catalogue of services, the steps that connect one, its drawer, and the live request
 * log. Each test begins with real timers, restored mocks, reset records, the full role and an
 * unfiltered catalogue. Services are opened by running the action itself with an element that
 * carries only the id, so a test reaches the action even where the page offers no button. What a
 * test changes is then compared across the places that show it, such as badge, figures and table
 * row, or with `demo`.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { HOST, INTEG, type Integ } from '#data';
import { $, $$, closeModal, element, html, run, S } from '#kit';
import '#kit/styles.css';
import '#modules/integrations/integrations.css';
import '#modules/integrations/integrations.ts';
import { API_LOG } from '#modules/integrations/request-log.ts';
import '#record-types/access/api-key.ts';
import '#record-types/access/webhook.ts';
import '#record-types/technology/incident.ts';
import '#record-types/technology/server.ts';
import { DB, XS, xDelete, xUpdate } from '#records';
import '#records/styles.css';
import { cmdItems, go, LIVE_HOOKS, refresh } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

/**
 * A deep copy, taken before any test runs: services are changed in place, so a shallow one would
 * change with them.
 */
const demo = structuredClone(INTEG);

beforeAll(() => DB.init());

// Mocks, clock and role are put back before `start`, so that the page is drawn under normal
// conditions.
beforeEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
  DB.reset();
  XS.asRole = null;
  start('integrations', { icat: 'all', iq: '', apiErr: false });
});

/**
 * Looked up at each call rather than kept, so it reads the record as it is after a reset or a
 * restart.
 */
const service = (id: string): Integ => INTEG.find((x) => x.id === id)!;
const open = (id: string) => run('openInteg', element(html`<i data-id="${id}"></i>`));
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const cards = () => $$('.cards > .panel');
const badge = () => $('#side [data-r=integrations] .cnt')!.textContent;

test('the search keeps what is typed and the cards that stay, and leads on where there is none', async () => {
  const field = $<HTMLInputElement>('.catalog input')!;
  const card = cards().find(({ dataset }) => dataset.id === '1c');
  // The space in front is ignored by the search but stays in the field, also after a redraw.
  await userEvent.fill(field, ' 1С:Пред');
  expect(cards()).toEqual([card]);
  refresh();
  expect([field.value, document.activeElement]).toEqual([' 1С:Пред', field]);
  await userEvent.fill(field, 'телепатия');
  await press('Своё подключение');
  expect($('.drawer h2')!.textContent).toBe('REST/HTTP-коннектор');
});

test('a category counts all its services, whatever is searched for', async () => {
  await userEvent.fill($('.catalog input')!, 'hetzner');
  const [all, ...others] = $$('.catalog .chip .cnt').map((el) => Number(el.textContent));
  // The first chip counts all services. The others add up to the same number, though the search
  // leaves few cards.
  expect([all, others.reduce((sum, n) => sum + n)]).toEqual([INTEG.length, INTEG.length]);
  // Category and search apply together: no payment service matches the word, so no card is left.
  $('[data-a=icat][data-v=pay]')!.click();
  expect(cards()).toEqual([]);
});

test('connecting in haste connects once, and the check that was still running changes nothing', async () => {
  open('paypal');
  await userEvent.fill($('#igKey')!, 'sk_live_secret');
  await userEvent.keyboard('{Enter}');
  await press('Назад');
  // The key isn't written back into the page when one returns to the step.
  expect($<HTMLInputElement>('#igKey')!.value).toBe('');
  await press('Далее');
  // What was entered in another step isn't lost by a slip either.
  await userEvent.keyboard('{Escape}');
  await press('Продолжить редактирование');
  await press('Далее');
  // Faked only after the real typing and clicking. The check that starts next then stays
  // unfinished until the time is advanced.
  vi.useFakeTimers();
  $('[data-a=igCheck]')!.click();
  const events = S.events.length;
  // Kept, as the first click leads on to another step. Running the action once more with the same
  // button is the second click of somebody in haste.
  const button = $('.modal [data-a=igDone]')!;
  button.click();
  const loaded = service('paypal').rec;
  run('igDone', button);
  // The check would report by now. Its answer must not replace the final step, and the second
  // click must neither load again nor add another event.
  vi.advanceTimersByTime(2000);
  expect($('.modal .body')!.textContent).toContain('PayPal подключён');
  expect($('.modal .body')!.textContent).not.toContain('Подключение работает');
  expect([service('paypal').st, service('paypal').rec, S.events.length]).toEqual(['ok', loaded, events + 1]);
  closeModal();
  expect($('.modal')).toBeNull();
});

// Three services fail at the start. wb recovers, which leaves 2; hetzner fails again, so it stays
// at 3. Drawer, badge, figure and table row must agree.
test.each([
  ['wb', 'В норме', 2],
  ['hetzner', 'Сбой', 3],
])('after synchronising %s is shown as "%s" everywhere', async (id, state, failing) => {
  go('integrations', 'connected');
  open(id);
  await press('Синхронизировать сейчас');
  await drawn();
  expect($('.drawer .stats')!.textContent).toContain(`${state}Синхронизациятолько что`);
  expect([badge(), $('.kpi:nth-child(2) .value')!.textContent]).toEqual([`${failing}`, `${failing}`]);
  expect($(`tr[data-id=${id}]`)!.textContent).toContain(state);
});

test('disconnecting asks first, and what was loaded stays', async () => {
  open('hetzner');
  await press('Отключить');
  expect(service('hetzner').on).toBe(true);
  $('[data-a=confirmOk]')!.click();
  await drawn();
  // Only `on` differs from the start, so what was loaded is kept. A service that is off no longer
  // counts as failing, hence 2 instead of 3.
  expect([service('hetzner'), $('.drawer'), badge()]).toEqual([
    { ...demo.find(({ id }) => id === 'hetzner'), on: false },
    null,
    '2',
  ]);
});

test('what was connected, disconnected and set is so after a restart, too, and the data are never older than a quarter of an hour', async () => {
  // Only Date is faked, and it stands still until the restart moves it, so ages come out exact.
  vi.useFakeTimers({ toFake: ['Date'] });
  open('paypal');
  run('igDone', element(html`<i data-id="paypal"></i>`));
  closeModal(true);
  open('hetzner');
  await press('Отключить');
  $('[data-a=confirmOk]')!.click();
  open('1c');
  await userEvent.selectOptions($('[name=status]')!, 'Не загружать');
  await userEvent.click(page.getByRole('switch', { name: 'Уведомлять об ошибках' }));
  go('integrations', 'connected');
  await userEvent.click(page.getByRole('switch', { name: 'Синхронизация: Ozon' }));

  // Three days are a whole number of quarters of an hour, so of the time since the connection just
  // the 5 minutes remain as the age of the data.
  await restart(() => vi.setSystemTime(Date.now() + 3 * 86_400_000 + 5 * 60_000));
  refresh();
  const row = (id: string) => $(`tr[data-id="${id}"]`)?.textContent;
  expect([row('paypal'), row('hetzner'), row('ozon')]).toEqual([
    expect.stringContaining('5 мин назад'),
    undefined,
    expect.stringContaining('на паузе'),
  ]);
  open('1c');
  expect($<HTMLSelectElement>('[name=status]')!.value).toBe('Не загружать');
  expect($$('.drawer [role=switch]').map((el) => el.ariaChecked)).toEqual(['true', 'false', 'true']);
  DB.reset();
  // The reset takes back settings and connections alike, not just the services' states.
  expect(INTEG).toEqual(demo);
});

test('whoever may only look sees how services do, and changes none', async () => {
  XS.asRole = 3;
  refresh();
  // Services that aren't connected have no enabled button for this role. Running the action
  // directly must be refused as well, with a message and no dialog.
  expect($$('[data-a=openInteg]:enabled').some(({ dataset }) => !service(dataset.id!).on)).toBe(false);
  open('paypal');
  expect([$('.modal'), $$('.toast').at(-1)!.textContent.trim()]).toEqual([
    null,
    expect.stringContaining('может только просматривать'),
  ]);
  open('wb');
  expect($('.drawer .stats')).not.toBeNull();
  expect($$('.drawer :is([data-a=igSync], [data-a=igOff], [data-a=sw])')).toEqual([]);
});

// Role 5 may not even look, unlike role 3 above: the service is missing in the palette, and the
// action opens nothing.
test('whoever may not look finds no services in the palette, nor through a link from elsewhere', () => {
  const found = () => cmdItems().some(({ label }) => label === 'Wildberries');
  expect(found()).toBe(true);
  XS.asRole = 5;
  expect(found()).toBe(false);
  open('wb');
  expect($('.drawer')).toBeNull();
});

test('a service whose server is gone has nothing to blame, and no incident that is solved', async () => {
  const told = () => $('.drawer .note')?.textContent;
  open('hetzner');
  // The note is built from two records, and the drawer is opened again after each change to read
  // it anew. A solved incident drops out of it; without the server the whole note goes, and
  // synchronising succeeds.
  expect(told()).toBe(`${HOST.backup} не отвечает. Инцидент INC-482.`);
  xUpdate('incident', 'INC-482', { st: 'Решён' });
  open('hetzner');
  expect(told()).toBe(`${HOST.backup} не отвечает.`);
  xDelete('server', HOST.backup);
  open('hetzner');
  expect(told()).toBeUndefined();
  await press('Синхронизировать сейчас');
  expect(service('hetzner').st).toBe('ok');
  DB.reset();
});

const lines = () => $$<HTMLTableRowElement>('#apiLog tbody > tr');
/**
 * Runs the live hooks at once instead of waiting for their interval.
 */
const tick = () => {
  for (const hook of LIVE_HOOKS) hook();
};

test('a new request moves the others down by one line and touches nothing else', async () => {
  go('integrations', 'logs');
  // The log holds still while the pointer is on it, so the pointer is moved away first.
  await userEvent.hover($('#side')!);
  for (let i = 0; i < 30; i++) tick();
  const before = lines();
  // The callback has nothing to do, as `takeRecords` fetches the changes before they are
  // delivered.
  const changes = new MutationObserver(() => {});
  changes.observe($('#view')!, { subtree: true, childList: true, attributes: true, characterData: true });
  tick();
  const touched = changes
    .takeRecords()
    .map(({ type, addedNodes, removedNodes }) => [type, ...addedNodes, ...removedNodes]);
  // One line in at the top, the 25th out at the bottom, and no change of text or attributes. The
  // log itself keeps 40 requests, more than the 25 on show.
  expect(touched).toEqual([
    ['childList', lines()[0]],
    ['childList', before[24]],
  ]);
  expect(lines().slice(1)).toEqual(before.slice(0, 24));
  expect(API_LOG.length).toBe(40);
});

test('the log shows what came while somebody was reading it once they are done, and waits while it is out of sight', async () => {
  go('integrations', 'logs');
  await userEvent.hover(lines()[3]);
  const before = lines();
  for (let i = 0; i < 3; i++) tick();
  expect(lines()).toEqual(before);
  await userEvent.hover($('#side')!);
  tick();
  // Three requests came in while the pointer was on the log and one after it, so the former first
  // line is now at index 4.
  expect(lines().indexOf(before[0])).toBe(4);
  go('integrations', 'api');
  const [first] = API_LOG;
  tick();
  // On another tab a tick adds no request at all, so the log doesn't run on unseen.
  expect(API_LOG[0]).toBe(first);
});

test('among the errors a successful request is kept but not shown', async () => {
  go('integrations', 'logs');
  await userEvent.hover($('#side')!);
  await press('Только ошибки');
  // 0.5 makes a request succeed and 0.95 makes it fail with 502. Forty successes push the older
  // errors out of a log of 40, which leaves the filtered list empty.
  const luck = vi.spyOn(Math, 'random').mockReturnValue(0.5);
  for (let i = 0; i < 40; i++) tick();
  expect([lines(), $('#apiLog')!.textContent]).toEqual([[], expect.stringContaining('Ошибок нет')]);
  luck.mockReturnValue(0.95);
  tick();
  expect(lines().map((line) => line.cells[3].textContent)).toEqual(['502']);
  await press('Все запросы');
  expect(lines().length).toBe(25);
});
