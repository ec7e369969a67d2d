/*
 * Runs processes as walks on the whole page. Handlers called directly start a walk or the look at
 * one step, and the primary button of the bar carries it on. After the presses the tests compare
 * role, user, address and bar with what they were before. FLOW_RUNS holds the latest run at its
 * head, which is where the tests find the one just begun. Records and role are set back before
 * each test, so a test that needs another role takes it first.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { AUDIT, FLOW_RUNS, ME, person } from '#data';
import { $, $$, A, S, store } from '#kit';
import { chatById } from '#messenger/chat/chats.ts';
import { marksIn } from '#messenger/chat/marks.ts';
import { FLOW_BY, FLOWS } from '#messenger/processes/processes.ts';
import { beginRun, flowExec } from '#messenger/processes/runs.ts';
import { DB, XS, xAudit, xLog, xMeta } from '#records';
import { admU } from '#roles/admin/users.ts';
import { personaImpersonate } from '#roles/switching/impersonate.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { go, renderApp } from '#shell';
import { text, words } from '../page/read.ts';

beforeEach(() => {
  DB.reset();
  personaSet('owner', { silent: true });
});

/**
 * Calls the handler without a click. The button isn't in the page, so its data is all the handler
 * can go by, and a walk can start from whatever page is open.
 */
const press = (a: string, data = {}) => {
  const button = document.createElement('button');
  Object.assign(button.dataset, data);
  A[a]!(button);
};
/**
 * Undefined is how the tests know that no walk is on.
 */
const bar = () => text('body > .walk');
const seat = () => [XS.persona?.id ?? 'owner', ME.id, location.hash];

test('a walk seats the user in the role of everyone who takes part, and says in the end what was done', () => {
  personaSet('sales', { silent: true });
  press('flowWalk', { id: 'alarm' });
  const seen = [];
  // Each turn reads the seat first and presses then, so the fourth press comes after the last
  // reading and ends the walk. Six characters of the bar are just "1 из 4".
  for (let i = 0; i < 4; i++) {
    seen.push([...seat(), bar()?.slice(0, 6)]);
    // The next start begins in the own role.
    expect(store.get('persona', null)).toBe('sales');
    $('.walk .pri')!.click();
  }
  expect(seen).toEqual([
    ['guard', 'u29', '#portal.today', '1 из 4'],
    ['sec', 'u22', '#guard.incidents', '2 из 4'],
    ['lawyer', 'u25', '#legal.cases', '3 из 4'],
    ['cfo', 'u2', '#finance.banks', '4 из 4'],
  ]);
  expect([...seat(), bar()]).toEqual(['sales', 'u4', '#flows.map', undefined]);
  expect(text('.modal h3')).toBe('4 шага, 4 подразделения');
  expect(FLOW_RUNS[0]).toMatchObject({ flow: 'alarm', st: 'done', who: 'Демонстрационный проход' });
});

// The name comes first in each row because %s in the title takes the first value.
test.each(FLOWS.map(({ id, n, steps }) => [n, id, steps.length] as const))(
  '%s: each step can be seen and done by whoever it is for',
  (_, id, all) => {
    personaSet('employee', { silent: true });
    press('flowWalk', { id });
    for (let i = 1; i <= all; i++) {
      expect(bar()).toMatch(`${i} из ${all}`);
      expect(text('#view')).not.toContain('Раздел недоступен');
      $('.walk .pri')!.click();
    }
    expect($$('.modal li')).toHaveLength(all);
  },
);

test('who leaves a walk finds its run where it stands, and is again who they were', async () => {
  // Read before the role changes, as ME is somebody else from then on.
  const admin = person('u21').name;
  personaSet('admin', { silent: true });
  personaImpersonate({ ...admU('u17')!, persona: 'acc' });
  $('[data-a=confirmOk]')!.click();
  press('flowWalk', { id: 'hire' });
  // Two presses do steps 0 and 1, so the run stands at 2 when the walk is left.
  $('.walk .pri')!.click();
  $('.walk .pri')!.click();
  xAudit('Проверил', 'анкету');
  expect(AUDIT[0]).toMatchObject({ who: ME.name, obj: `анкету · вход в роль, ${admin}` });
  xLog('vacancy', 'V-31', 'Проверена');
  expect(xMeta('vacancy', 'V-31').h[0]).toMatchObject({ who: ME.name, as: `вход в роль, ${admin}` });
  press('flowWalkStop');
  // Stopping takes away the seat of the walk alone: the admin is still in the role of u17, as
  // before it.
  expect([...seat(), XS.imp?.by, $('.modal')]).toEqual(['acc', 'u17', '#flows.map', admin, null]);
  expect([S.flowRun, FLOW_RUNS[0].i]).toEqual([FLOW_RUNS[0].id, 2]);
});

// Each row has the own role, the process with the index of its step, and then the role shown there
// and whether the bar is a still one. Step 3 of "alarm" is the fourth, that of the cfo.
test.each([
  ['the owner does the work of others, too', 'owner', ['alarm', 3], ['cfo', false]],
  ['all others see that of others', 'courier', ['alarm', 3], ['cfo', true]],
  ['and do their own', 'courier', ['o2c', 4], ['courier', false]],
])('whoever looks at a step comes back to it: %s', (_, own, [id, i], there) => {
  personaSet(own, { silent: true });
  if (own === 'owner') S.biz = 'retail';
  // The address is left out, since the way back leads to the map of processes and not to where the
  // user was.
  const before = [...seat().slice(0, 2), S.biz];
  press('flowSee', { id, i });
  expect([XS.persona?.id, !!$('body > .walk.still')]).toEqual(there);
  $('.walk .pri')!.click();
  expect([...seat().slice(0, 2), S.biz, location.hash, S.flowSel, S.flowNode, bar()]).toEqual([
    ...before,
    '#flows.map',
    id,
    i,
    undefined,
  ]);
});

test.each([
  ['owner', ['T-9922', 'ВК-119', 'ВП-42']],
  ['support', ['T-9922', 'ВК-119']],
  ['courier', []],
])('what has come of a process is named in the end, and opens for whoever may see it: %s', async (own, records) => {
  personaSet(own, { silent: true });
  press('flowWalk', { id: 'ret' });
  for (let i = 0; i < 5; i++) $('.walk .pri')!.click();
  expect(text('.modal ol')).toMatch(/T-9922.*ВК-119.*ВП-42/);
  const links = $$('.modal .link');
  expect(links.map(words)).toEqual(records);
  // Without links nothing is clicked: the dialog stays and no drawer opens, hence the second pair
  // of expected values.
  links[0]?.click();
  expect([!!$('.modal'), text('.drawer')?.includes('T-9922')]).toEqual(links[0] ? [false, true] : [true, undefined]);
  // It is still told later beside the diagram, but no sums to those who have nothing to do with them.
  expect($$('#view .link').map(words)).toEqual(records);
  expect(text('#view')!.includes('Возвращено')).toBe(own !== 'courier');
});

test('a chat that is seen in somebody’s seat stays unread to them', () => {
  // The client's own mark is read from the chat, whoever is in the seat.
  const read = () => marksIn(chatById('ext-altyn')!, 'x1').read;
  press('flowSee', { id: 'ret', i: 0 });
  expect([XS.persona?.id, !!$('#chat .msg'), read()]).toEqual(['client', true, undefined]);
  personaSet('client', { silent: true });
  go('chat');
  expect(read()).toBeTruthy();
});

test.each([
  ['changes the role', () => press('personaGo', { id: 'hrd' }), 'hrd'],
  ['signs out', () => press('logout'), 'sales'],
])('a walk ends when the user %s', (_, leave, then) => {
  personaSet('sales', { silent: true });
  press('flowWalk', { id: 'alarm' });
  leave();
  expect([XS.persona?.id, store.get('persona', null), bar()]).toEqual([then, then, undefined]);
  S.logged = true;
  renderApp();
});

test('a walk ends with the right to see the processes', () => {
  personaSet('courier', { silent: true });
  press('flowWalk', { id: 'alarm' });
  // A window gets no storage event for what it stores itself, so one is sent by hand, as if
  // another window had changed the rights.
  store.set('pov', { courier: { flows: 'none' } });
  dispatchEvent(new StorageEvent('storage', { key: 'kolmo.pov' }));
  $('.walk .pri')!.click();
  expect([FLOW_RUNS[0].i, XS.persona?.id, bar()]).toEqual([0, 'courier', undefined]);
  expect(text('#view')).toContain('Раздел недоступен');
});

test('a step that was done elsewhere meanwhile isn’t done twice', () => {
  press('flowWalk', { id: 'alarm' });
  const [run] = FLOW_RUNS;
  // Does step 0 without the walk. The press after it must only move on, so the run is at 1 and not
  // at 2.
  flowExec(run);
  $('.walk .pri')!.click();
  expect([run.i, XS.persona?.id]).toEqual([1, 'sec']);
  // A newer run of another process mustn't draw the walk away from its own, which goes from 1 to
  // 2.
  beginRun(FLOW_BY.hire!, 'Другой');
  $('.walk .pri')!.click();
  expect([run.i, XS.persona?.id]).toEqual([2, 'lawyer']);
});
