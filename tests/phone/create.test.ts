/*
 * Checks that the phone's "+" menu offers what the current rights allow, beginning with what suits
 * the role.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { $, $$, closePop } from '#kit';
import { can, xRoleSet } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => {
  personaSet('owner', { silent: true });
  start('dashboard', { device: 'mobile' });
});

/** What is offered behind "+". */
function offered(): HTMLElement[] {
  // A menu still open from the call before is closed, so that the press opens one for the rights
  // of now.
  closePop();
  $('[data-a=mxCreate]')!.click();
  return $$('.pop [data-a=xCreateT]');
}

test('people are offered to create what they may, and roles what is near to their work', () => {
  const all = offered();
  expect(all.map(words)).toContain('Сервер');
  xRoleSet(4);
  const some = offered();
  expect(some.length).toBeGreaterThan(0);
  expect(some.length).toBeLessThan(all.length);
  expect(some.filter(({ dataset: { t } }) => !can(t!, 'create'))).toEqual([]);
  // The narrower rights are lifted before the role changes, so the dispatcher's menu shows the
  // role's own order.
  xRoleSet(null);
  personaSet('dispatch', { silent: true });
  start('dashboard', { device: 'mobile' });
  expect(words(offered()[0])).toMatch(/^Доставка/);
});
