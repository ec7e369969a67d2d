/*
 * Follows a role handed over to a deputy: the delegation is asked for in a form, taken up, ended,
 * revoked or left to run out. The finance head's role is the giver's side and the sales role the
 * deputy's, and the tests switch between them to see what each is shown. DELEG holds the
 * delegations with the newest first, XS tells which role is in use and by which delegation, and ME
 * stays the person behind it. Time passes by moving the clock and then calling liveTick().
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { AUDIT, ME, NOTIFS, person } from '#data';
import { $, $$, A, addDays, dateStr } from '#kit';
import { DB, formOf, XS, xAudit, xSet } from '#records';
import { DELEG, keepDelegations } from '#roles/delegation/delegations.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { go, liveTick } from '#shell';
import { text, words } from '../page/read.ts';
import { restart } from '../records/restart.ts';

/**
 * Calls the action itself with a button that is not in the page. That reaches actions which the
 * page does not offer, so a test can see that the action refuses by itself.
 */
const press = (a: string, id = '') => {
  const button = document.createElement('button');
  button.dataset.id = id;
  A[a]!(button);
};
const says = () => words($$('.toast p').at(-1));

/**
 * Days add up, since each call starts from the clock as already moved. Without liveTick() the open
 * page would not notice the new day.
 */
const later = (days: number) => {
  vi.setSystemTime(addDays(new Date(), days));
  liveTick();
};

beforeEach(() => personaSet('cfo', { silent: true }));
afterEach(() => void vi.useRealTimers());

/**
 * Fills in the form and presses OK. If a value is refused the dialog stays open, so a test can
 * correct it and press again.
 */
function letStandIn(values: object): void {
  press('delegAsk');
  const form = formOf($('.modal .body')!)!;
  for (const [k, value] of Object.entries(values)) xSet(form, k, value);
  $('[data-a=xAskOk]')!.click();
}

test('a role is handed over, taken for a while, given back and withdrawn', () => {
  const [head, deputy] = ['u2', 'u4'].map((id) => person(id).name);
  // The start is yesterday and the end the day before that, so both complaints appear at once: a
  // day already past, and an end before the start.
  letStandIn({ to: deputy, d1: dateStr(-1), d2: dateStr(-2) });
  expect(text('.modal')).toContain('Этот день уже прошёл');
  expect(text('.modal')).toContain('Дата окончания раньше начала');
  // The same day as start and end is allowed: the delegation then lasts one day.
  xSet(formOf($('.modal .body')!)!, 'd1', dateStr(0));
  xSet(formOf($('.modal .body')!)!, 'd2', dateStr(0));
  $('[data-a=xAskOk]')!.click();
  expect(DELEG[0]).toMatchObject({ from: head, fromP: 'cfo', to: deputy, d1: dateStr(0), d2: dateStr(0) });
  const [{ id }] = DELEG;

  go('portal');
  // The giver gets no button for the own delegation, and calling the action directly does nothing
  // either.
  expect($('#view [data-a=delegUse]')).toBeNull();
  press('delegUse', id);
  expect(XS.deleg).toBeUndefined();

  personaSet('sales', { silent: true });
  go('portal');
  expect(text('#view .note')).toContain(`${head} передаёт вам полномочия`);
  $('#view [data-a=delegUse]')!.click();
  // The role changes, the person does not: the deputy acts as the finance head under their own
  // name.
  expect([XS.persona?.id, ME.name, XS.deleg?.from]).toEqual(['cfo', deputy, head]);
  expect(says()).toBe(`Вы действуете по поручению ${head}`);
  xAudit('Проверил', 'счёт');
  go('portal');
  expect($('#view [data-a=delegUse]')).toBeNull();
  $('#view [data-a=delegEnd]')!.click();
  expect([XS.persona?.id, ME.name, XS.deleg]).toEqual(['sales', deputy, undefined]);
  const report = { t: `${deputy} по вашему поручению`, d: 'Проверил: счёт' };
  // What was done on behalf of the giver is reported to the giver. The deputy must not see it, so
  // the list is read once in each role.
  expect(NOTIFS).not.toContainEqual(expect.objectContaining(report));
  personaSet('cfo', { silent: true });
  expect(NOTIFS).toContainEqual(expect.objectContaining(report));
  personaSet('sales', { silent: true });

  press('delegOff', id);
  // The deputy may give the role back but not withdraw the delegation. The administrator can, and
  // that leaves a warning in the audit log.
  expect(DELEG.some((one) => one.id === id)).toBe(true);
  personaSet('admin', { silent: true });
  press('delegOff', id);
  expect(DELEG.some((one) => one.id === id)).toBe(false);
  expect(AUDIT[0]).toMatchObject({ what: 'Отозвал полномочия', obj: `${deputy}: Все полномочия роли`, sev: 'warn' });
});

test('a role is the deputy’s from the first day to the last, also in an open page and after a restart', async () => {
  const deputy = person('u4').name;
  letStandIn({ to: deputy, d1: dateStr(2), d2: dateStr(3) });
  const [{ id }] = DELEG;
  // The delegation has to outlast a restart, so what follows works on stored data.
  await restart();
  personaSet('sales', { silent: true });
  // Gives two answers: whether the deputy is told of the delegation, and whether it can be taken
  // up now.
  const offer = () => {
    go('portal');
    return [$$('#view .note').some((el) => words(el).includes('передаёт вам')), !!$('#view [data-a=delegUse]')];
  };
  expect(offer()).toEqual([true, false]);
  press('delegUse', id);
  expect(XS.deleg).toBeUndefined();
  // The delegation runs from day 2 to day 3. The clock goes to day 2, where it can be taken up,
  // then to day 3, where it still holds, and to day 4, where the tick itself returns the deputy to
  // the sales role.
  later(2);
  expect(offer()).toEqual([true, true]);
  press('delegUse', id);
  later(1);
  expect([XS.persona?.id, XS.deleg?.id]).toEqual(['cfo', id]);
  later(1);
  expect([XS.persona?.id, XS.deleg, ME.name]).toEqual(['sales', undefined, deputy]);
  expect(offer()).toEqual([false, false]);
  DB.reset();
});

test('a deputy leaves the role once the delegation is revoked in another window', () => {
  const deputy = person('u4').name;
  letStandIn({ to: deputy, d1: dateStr(0), d2: dateStr(3) });
  personaSet('sales', { silent: true });
  press('delegUse', DELEG[0].id);
  // A tick with nothing revoked must leave the role alone. Otherwise the check after the next one
  // would prove little.
  liveTick();
  expect([XS.persona?.id, ME.name]).toEqual(['cfo', deputy]);
  // Drops the newest delegation, the one in use, without going through the page's own action. The
  // next tick has to find that out.
  keepDelegations(DELEG.slice(1));
  liveTick();
  expect([XS.persona?.id, ME.name, XS.deleg]).toEqual(['sales', deputy, undefined]);
});

test('nobody is their own deputy', () => {
  // A copy, so that a later change to the list itself would show in the comparison.
  const before = [...DELEG];
  letStandIn({ to: ME.name });
  expect([says(), $('.modal')]).toEqual(['Нельзя передать полномочия самому себе', null]);
  expect(DELEG).toEqual(before);
});
