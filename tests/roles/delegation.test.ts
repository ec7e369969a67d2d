import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { AUDIT, ME, NOTIFS, person } from '#data';
import { $, $$, A, dateStr, store } from '#kit';
import { formOf, XS, xAudit, xSet } from '#records';
import { DELEG } from '#roles/delegation/delegations.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';

const press = (a: string, id = '') => {
  const button = document.createElement('button');
  button.dataset.id = id;
  A[a]!(button);
};
const says = () => words($$('.toast p').at(-1));

beforeEach(() => personaSet('cfo', { silent: true }));

function handOver(values: object): void {
  press('delegAsk');
  const form = formOf($('.modal .body')!)!;
  for (const [k, value] of Object.entries(values)) xSet(form, k, value);
  $('[data-a=xAskOk]')!.click();
}

test('a role is handed over, taken for a while, given back and withdrawn', () => {
  const [head, deputy] = ['u2', 'u4'].map((id) => person(id).name);
  handOver({ to: deputy, d1: dateStr(3), d2: dateStr(2) });
  expect(text('.modal')).toContain('Дата окончания раньше начала');
  xSet(formOf($('.modal .body')!)!, 'd2', dateStr(3));
  $('[data-a=xAskOk]')!.click();
  expect(DELEG[0]).toMatchObject({ from: head, fromP: 'cfo', to: deputy, d1: dateStr(3), d2: dateStr(3) });
  expect(store.get('deleg', [])).toEqual(DELEG);
  const [{ id }] = DELEG;

  go('portal');
  expect($('#view [data-a=delegUse]')).toBeNull();
  press('delegUse', id);
  expect(XS.deleg).toBeUndefined();

  personaSet('sales', { silent: true });
  go('portal');
  expect(text('#view .note')).toContain(`${head} передаёт вам полномочия`);
  $('#view [data-a=delegUse]')!.click();
  expect([XS.persona?.id, ME.name, XS.deleg?.from]).toEqual(['cfo', deputy, head]);
  expect(says()).toBe(`Вы действуете по поручению ${head}`);
  xAudit('Проверил', 'счёт');
  go('portal');
  expect($('#view [data-a=delegUse]')).toBeNull();
  $('#view [data-a=delegEnd]')!.click();
  expect([XS.persona?.id, ME.name, XS.deleg]).toEqual(['sales', deputy, undefined]);
  const report = { t: `${deputy} по вашему поручению`, d: 'Проверил: счёт' };
  expect(NOTIFS).not.toContainEqual(expect.objectContaining(report));
  personaSet('cfo', { silent: true });
  expect(NOTIFS).toContainEqual(expect.objectContaining(report));
  personaSet('sales', { silent: true });

  press('delegOff', id);
  expect(DELEG.some((one) => one.id === id)).toBe(true);
  personaSet('admin', { silent: true });
  press('delegOff', id);
  expect(DELEG.some((one) => one.id === id)).toBe(false);
  expect(AUDIT[0]).toMatchObject({ what: 'Отозвал полномочия', obj: `${deputy}: Все полномочия роли`, sev: 'warn' });
});

test('what is handed over in another window is offered in this one', async () => {
  const [one] = DELEG;
  personaSet('sales', { silent: true });
  go('portal');
  expect($('#view [data-a=delegUse]')).toBeNull();
  store.set('deleg', [{ ...one, id: 'dl2', to: ME.name }, ...DELEG]);
  dispatchEvent(new StorageEvent('storage', { key: 'kolmo.deleg' }));
  await drawn();
  expect($('#view [data-a=delegUse]')?.dataset.id).toBe('dl2');
});

test('nobody is their own deputy', () => {
  const before = [...DELEG];
  handOver({ to: ME.name });
  expect([says(), $('.modal')]).toEqual(['Нельзя передать полномочия самому себе', null]);
  expect(DELEG).toEqual(before);
});
