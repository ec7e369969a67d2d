import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { PO } from '#data';
import { $, $$, S } from '#kit';
import { openScreen } from '#phone/shell/navigation.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

/** Opens the phone as it is for a head. */
function as(persona: string): void {
  personaSet(persona, { silent: true });
  start('dashboard', { device: 'mobile' });
}

beforeEach(() => as('owner'));

/** What the assistant proposes on the home screen. */
const proposed = (): string[] => $$('.m-body .appr:not([data-guest])').map(({ dataset: { id } }) => id!);

test.each([
  ['buyer', ['ad1']],
  ['sales', ['ad2']],
  ['dispatch', ['ad4']],
  // They see some of these, but others decide.
  ['wh', []],
  ['cto', []],
  // Large sums are also the head of finance's.
  ['cfo', ['ad1']],
])('a %s decides on what Mirel proposes to them', (head, ids) => {
  as(head);
  expect(proposed()).toEqual(ids);
});

test('who approves a proposal on the way has it done, once', () => {
  as('buyer');
  const before = PO.length;
  const approve = $('[data-a=aidOk]')!;
  approve.click();
  approve.click();
  expect([PO.length, proposed()]).toEqual([before + 1, []]);
});

test.each([
  ['logist', 'Рейсы', '[data-a=xlNew][data-t=ship]'],
  ['sales', 'CRM', '[data-a=newDeal]'],
  ['ai', 'AI-агенты', '[data-a=agentsKill]'],
])('the tab of a %s is their department, with what is done there', (head, title, next) => {
  as(head);
  $('.m-tabs [data-v=h_dept]')!.click();
  expect([text('.m-body h1'), !!$(`#phone ${next}`)]).toEqual([title, true]);
  expect($$('.m-body .item').length).toBeGreaterThan(2);
});

test('a figure leads to its records or, where the phone has no screen for it, to the department', () => {
  as('dispatch');
  const places = $$('.m-day .kpi').map(({ dataset: { v, p } }) => [v, p].filter(Boolean).join(' '));
  expect(places).toEqual(['h_dept', 'xl courier', 'h_dept', 'h_dept']);
  $$('.m-day .kpi')[3].click();
  expect([S.m.screen, text('.m-body h1')]).toEqual(['h_dept', 'Доставки']);
});

test('from the own day, which has no tab here, a head finds the way back', () => {
  const press = (selector: string) => $(`#phone ${selector}`)!.click();
  const isBack = () => [S.m.screen, !!$('[data-a=mBack]')];
  as('admin');
  press('.m-tabs [data-v=more]');
  expect($('.m-tiles [data-v=more]')).toBeNull();
  press('.m-tiles [data-v=e_today]');
  press('.kpi[data-v=e_reqs]');
  expect(isBack()).toEqual(['e_reqs', true]);
  press('[data-a=mBack]');
  expect(isBack()).toEqual(['e_today', true]);
  press('[data-a=mBack]');
  expect(isBack()).toEqual(['more', false]);
});

test('without a role, the app of the heads looks as it does for the one of the warehouse', () => {
  openScreen('h_home');
  expect(S.m.screen).toBe('home');
  $('[data-a=mJump][data-v=h_home]')!.click();
  expect(words($('.m-head'))).toMatch(/^НС ?Начальник склада · Tarvik Logistics/);
});

test.each([
  ['sales', 'Директор по продажам · Tarvik Retail'],
  ['cafe', 'Операционный директор Tarvik Café'],
  ['cto', 'Технический директор · Tarvik Tech'],
  ['cfo', 'Финансовый директор'],
])('above the name of a %s stands what they lead', (head, title) => {
  as(head);
  expect(text('.m-head p')).toBe(title);
});
