/*
 * Checks which app, tabs and screen a role gets on the phone. The page is started once, and each
 * test begins as the owner, so that a role taken on in one test doesn't reach the next. The tabs
 * that are expected come from MAPPS by way of appFor, and those that are compared with them are
 * read from the page.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { ME } from '#data';
import { $, $$, run, S } from '#kit';
import { appFor, MAPPS } from '#phone/shell/apps.ts';
import { mgo } from '#phone/shell/navigation.ts';
import { PER } from '#records';
import { PERSONAS } from '#roles/personas/personas.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { go, readHash } from '#shell';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeAll(() => start('dashboard', { device: 'mobile' }));
beforeEach(() => personaSet('owner', { silent: true }));

/** The tabs of the phone, and the one that is lit. */
const tabs = () => [$$('#phone .m-tabs button').map((el) => el.dataset.v), $('#phone .m-tabs .on')?.dataset.v];

const ids = (role: string) => MAPPS[appFor(PERSONAS.find(({ id }) => id === role)!)].tabs.map(([id]) => id);

test.each(PERSONAS.map(({ id }) => id))('a %s has the own app, also where Mirel answers', (role) => {
  personaSet(role, { silent: true });
  const own = ids(role);
  expect([S.m.screen, ...tabs()]).toEqual([own[0], own, own[0]]);
  mgo('ai');
  expect(tabs()).toEqual([own, 'ai']);
  // A screen that doesn't exist leads to the first tab of the role's own app.
  mgo('nowhere');
  expect(S.m.screen).toBe(own[0]);
});

// The addresses are written as on the desktop: "desk.mine" is the route "desk" with the tab
// "mine". The third column is the phone's screen, followed by its parameter if it has one, as in
// "xl courier".
test.each([
  ['courier', 'portal', 'c_route'],
  ['courier', 'desk.mine', 'c_route'],
  ['employee', 'desk.mine', 'e_reqs'],
  ['dispatch', 'delivery', 'h_dept'],
  ['dispatch', 'delivery.couriers', 'xl courier'],
  ['wh', 'erp.wtasks', 'xl wtask'],
  ['client', 'client.orders', 'k_orders'],
  ['supplier', 'vendor.po', 'v_po'],
  ['sales', 'client.home', 'xl b2b'],
  ['buyer', 'vendor.po', 'h_home'],
])('a %s who goes to "%s" comes to the screen "%s"', (role, address, screen) => {
  personaSet(role, { silent: true });
  const { route, tab } = readHash(address);
  go(route, tab);
  // Without a parameter the join leaves a space at the end, "c_route ", which the trim takes off.
  expect([S.m.screen, S.m.p].join(' ').trim()).toBe(screen);
});

test('who picks a screen of others from the list takes on their role, and none of the way back', () => {
  const whose = () => [PER()?.id, ME.name, text('.m-side .name b'), S.m.screen, S.m.stack];
  const jump = (screen: string) => $(`.m-list [data-v=${screen}]`)!.click();
  // Another screen is opened before the jump, so that a way back into the owner's app could be
  // left over; the stack has to be empty after it.
  mgo('finance');
  jump('c_cash');
  expect(whose()).toEqual(['courier', ME.name, 'Курьер', 'c_cash', []]);
  expect(words($('.m-top'))).toContain('Tarvik Курьер');
  jump('home');
  // For the owner PER() gives no id, hence the undefined.
  expect(whose()).toEqual([undefined, ME.name, 'Владелец холдинга', 'home', []]);
});

test('the role is changed from the phone, too, and says so', () => {
  run('mRolePick', $('.m-side .btn')!);
  const roles = $$('.pop [data-a=mRoleSet]');
  expect(roles).toHaveLength(PERSONAS.length);
  roles.find(({ dataset }) => dataset.v === 'guard')!.click();
  expect([PER()?.id, text('.toast p')]).toEqual(['guard', `Охранник · ${ME.name}`]);
});
