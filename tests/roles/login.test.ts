/*
 * Leaves the app and comes back through the login screen under different roles. Each test starts
 * signed in as the owner; leave() brings up the screen, and enter() takes its two steps, the mail
 * and then the code. Who has come in is read from XS.persona, which is null for the owner, and
 * from ME.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { ME, person } from '#data';
import { $, $$, A, S, store } from '#kit';
import { XS } from '#records';
import { admU } from '#roles/admin/users.ts';
import { personaImpersonate } from '#roles/switching/impersonate.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { go } from '#shell';
import { text, words } from '../page/read.ts';

const leave = () => A.logout!(document.body);
const press = (selector: string) => $(selector)!.click();
const mail = () => $<HTMLInputElement>('#lgEmail')!.value;
const chosen = () => $$('#lgRoles [aria-pressed=true]').map(({ dataset }) => dataset.id);

function enter(): void {
  press('[data-a=lgNext]');
  // Assigning value fires no input event, so the code has to be read from the boxes when lgOtp is
  // pressed.
  for (const box of $$<HTMLInputElement>('.code input')) box.value = '7';
  press('[data-a=lgOtp]');
}

beforeEach(() => {
  // A test that stops halfway can leave the app signed out, and the next one needs a signed-in
  // start.
  S.logged = true;
  personaSet('owner', { silent: true });
});

test('the visitor comes in as whom they choose, and finds nothing of the last one', async () => {
  S.copMsgs.push({ me: true, text: 'Сколько денег на счетах?' });
  leave();
  expect([chosen(), mail()]).toEqual([['owner'], person('u1').email]);
  press('[data-a=lgRole][data-id=courier]');
  expect([chosen(), mail()]).toEqual([['courier'], person('u28').email]);
  press('[data-a=lgRoleAll]');
  expect(words($('.modal [data-id]:has(.heard)'))).toContain('Курьер');
  press('.modal [data-id=hrd]');
  // The role picked from the full list is not among the pressed ones on the screen, so chosen() is
  // empty and the mail alone shows the choice.
  expect([chosen(), mail(), $('.modal')]).toEqual([[], person('u6').email, null]);

  // The boxes are still empty here, so the press on lgOtp must let nobody in.
  press('[data-a=lgNext]');
  press('[data-a=lgOtp]');
  expect([S.logged, XS.persona]).toEqual([false, null]);
  press('[data-a=lgBack]');
  expect(mail()).toBe(person('u6').email);
  enter();
  expect([XS.persona?.id, ME.id, location.hash, S.copMsgs]).toEqual(['hrd', 'u6', '#hr.people', []]);
  expect($$('.toast p').map(words)).toContain('С возвращением, Анна');
  await expect.poll(() => text('.modal h2')).toBe('Здравствуйте, Анна!');

  leave();
  expect(chosen()).toEqual([]);
  enter();
  expect(XS.persona?.id).toBe('hrd');
  // The greeting may open with a delay, as the poll above allows for. An immediate check would
  // pass too early, so the test waits before it finds that the second entry brings no modal.
  await new Promise((done) => setTimeout(done, 300));
  expect($('.modal')).toBeNull();
});

test('the owner comes back to the screen that was left', () => {
  go('crm', 'deals');
  leave();
  enter();
  expect([XS.persona, S.route, S.tab]).toEqual([null, 'crm', 'deals']);
});

test('whoever is blocked stays outside until the administrator lets them in', () => {
  leave();
  press('[data-a=lgRole][data-id=courier]');
  // The block comes after the choice of role, so it has to be noticed on entry. The choice
  // survives the refusal, and the second enter() needs no new one.
  person('u28').blocked = true;
  enter();
  expect([S.logged, XS.persona, chosen()]).toEqual([false, null, ['courier']]);
  expect($$('.toast p').map(words)).toContain('Доступ заблокирован. Обратитесь к администратору');
  person('u28').blocked = false;
  enter();
  expect([S.logged, XS.persona?.id]).toEqual([true, 'courier']);
});

test('an administrator who leaves under another’s name comes back under their own', () => {
  personaSet('admin', { silent: true });
  personaImpersonate(admU('u17')!);
  press('[data-a=confirmOk]');
  leave();
  // The mail offered is that of u21, the administrator, and not that of u17, under whose name they
  // left.
  expect(mail()).toBe(person('u21').email);
  enter();
  expect([XS.persona?.id, ME.id, XS.imp, store.get('persona', null)]).toEqual(['admin', 'u21', undefined, 'admin']);
});
