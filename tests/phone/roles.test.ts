import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { ROLES } from '#data';
import { $, $$, POP, run, S, topModal } from '#kit';
import { screenOf } from '#phone/shell/modules.ts';
import { mgo } from '#phone/shell/navigation.ts';
import { isHere, isOpen, MS, screens } from '#phone/shell/screens.ts';
import { can, xGet, xModDenied, xRoleSet } from '#records';
import { PERSONAS } from '#roles/personas/personas.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { closeAll, go, readHash } from '#shell';
import { text, words } from '../page/read.ts';
import { expectSound } from '../page/sound.ts';
import { start } from '../page/start.ts';

/** All for whom the phone has screens: the personas, and the roles that the owner tries out. */
const USERS: [name: string, come: () => void][] = [
  ...PERSONAS.map(({ id, n }): [string, () => void] => [n, () => personaSet(id, { silent: true })]),
  ...ROLES.slice(1).map((role, i): [string, () => void] => [`${role}, tried out`, () => xRoleSet(i + 1)]),
];

/** All screens but the entry and what opens above them. */
const SCREENS = Object.keys(MS).filter((id) => !MS[id]!.open && id !== 'login');

beforeAll(() => {
  start('dashboard', { device: 'mobile' });
  // Nothing is saved to the disk.
  globalThis.TVKAndroid = { save: () => '' };
});
beforeEach(() => personaSet('owner', { silent: true }));

function open(id: string): void {
  closeAll();
  S.m.stack = [];
  mgo(id);
}

/** What an element leads to or makes that is closed to the user. */
function isClosed({ dataset: { a, v = '', r = '', t = '', id, x } }: HTMLElement): boolean {
  if (a === 'mGo' || a === 'mTab') return !isOpen(v);
  // The list beside the phone leads to others' apps, too, and then changes the role.
  if (a === 'mJump') return isHere(v) && !isOpen(v);
  if (a === 'go') return xModDenied(r);
  if (a === 'xlNew' || a === 'xCreateT') return !can(t, 'create');
  return (a === 'xOpenRef' || !!x) && !can(x ?? t, 'view', xGet(x ?? t, id));
}

/** What isn't pressed: it leads to another screen or away from the phone, or is busy for longer than a test. */
const LEADS =
  /^(mGo|mTab|mJump|mBack|mAll|mLock|mDesktop|setDevice|toggleTheme|setTheme|go|xOpenRef|xlNew|xRoleOff|xdGenDoc)$/;

/** What a button does. Those that do the same are refused alike. */
const useOf = ({ dataset: { a, ch, fn, k, id } }: HTMLElement) =>
  [a, ch, fn, a === 'xActRun' && k, a === 'mNotif' && id].join(' ');

/** What is said in place of what is closed, or isn't there. */
const FAULT = /Роль «|не подключён|не загрузился|не найден(?!о)/;

test.each(USERS)('whatever the phone offers to the role "%s" is there, and open', async (_, come) => {
  come();
  const offered = screens()
    .map(([id]) => id)
    .filter(isOpen);
  for (const id of SCREENS) {
    open(id);
    expectSound($('#phone')!);
    expect([id, $$('#phone :is([data-a], [data-x])').filter(isClosed).map(words)]).toEqual([id, []]);
    if (offered.includes(id)) expect(text('.m-body .empty') ?? '', id).not.toMatch(FAULT);
  }
  const pressed = new Set<string>();
  const refused: string[] = [];
  for (const id of SCREENS.filter((one) => offered.includes(one)))
    for (;;) {
      if (S.m.screen !== id || POP || topModal()) open(id);
      // The filters above a list come after its records, which they may hide.
      const button = $$('#phone :is([data-a], [data-ch]):not(:disabled)').findLast(
        (el) => !LEADS.test(el.dataset.a ?? '') && !pressed.has(useOf(el)),
      );
      if (!button) break;
      pressed.add(useOf(button));
      const name = `${id}: ${words(button) || button.ariaLabel}`;
      button.click();
      await Promise.resolve();
      const said = $$('.toast, .m-body .empty')
        .map(words)
        .filter((one) => FAULT.test(one));
      refused.push(...said.map((one) => `${name}: ${one}`));
      for (const message of $$('.toast')) message.remove();
    }
  expect(refused).toEqual([]);
  if (offered.includes('xf')) mgo('xf');
  expect([!!topModal(), $$('.toast').map(words)]).toEqual([offered.includes('xf'), []]);
});

/** What a screen shows, but for the numbers that charts and tables count themselves by. */
function look(id: string): string {
  open(id);
  const screen = $('#phone .m-screen')!;
  for (const field of $$<HTMLInputElement>('input, textarea', screen)) field.setAttribute('value', field.value);
  return screen.innerHTML.replace(/ (id="ch|data-asked=")\d+"/g, '');
}

/** What is chosen on a screen by one press, but for what holds for everybody. */
const CHOICES =
  '#phone :is(:is(.seg, .chips) :not(.on)[data-a]:not([data-a^=set], [data-a=mxStF]), [data-a=mStar], [data-a=mxOpenSec])';

/** Leaves traces on a screen. */
function use(id: string): void {
  open(id);
  const row = $('#phone .m-row');
  if (row) {
    run('xActFav', row);
    row.click();
    open(id);
  }
  for (const button of $$(CHOICES)) button.click();
  for (const field of $$<HTMLInputElement>('#phone :is(input:not([type]), [type=text], [type=search], textarea)')) {
    field.value = 'Осталось от прежнего';
    field.dispatchEvent(new Event('input', { bubbles: true }));
  }
}

test.each(['cfo', 'manager', 'client'])('a %s finds nothing of what the owner has typed, chosen or opened', (role) => {
  const come = () => personaSet(role, { silent: true });
  // No clock goes on meanwhile, and what the owner has read in a chat is seen there by all.
  vi.useFakeTimers({ toFake: ['Date'] });
  SCREENS.forEach(open);
  come();
  const before = SCREENS.map(look);
  personaSet('owner', { silent: true });
  SCREENS.forEach(use);
  come();
  expect(SCREENS.map(look)).toEqual(before);
  vi.useRealTimers();
});

test('a role that is tried out is led neither to nor back to what is closed to it', () => {
  const place = () => [S.m.screen, ...S.m.stack.map(({ screen }) => screen)];
  for (const id of ['home', 'finance', 'crm', 'erp']) mgo(id);
  xRoleSet(ROLES.indexOf('Менеджер'));
  expect(place()).toEqual(['erp', 'home', 'crm']);
  xRoleSet(null);
  mgo('hr');
  xRoleSet(ROLES.indexOf('Менеджер'));
  expect([place(), text('.m-body .empty')]).toEqual([['home'], undefined]);
  xRoleSet(null);
});

test('what was begun under one user is not told to the next', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  open('scan');
  $('[data-a=mScan]')!.click();
  open('server');
  $('[data-a=srvReboot]')!.click();
  $('.modal .pri')!.click();
  personaSet('acc', { silent: true });
  open('scan');
  vi.advanceTimersByTime(5000);
  expect([S.mScan, $$('.toast').map(words)]).toEqual(['new', []]);
  vi.useRealTimers();
});

test('what only the desktop has is found there, where each user begins in their own section', () => {
  const place = () => [S.device, location.hash];
  personaSet('courier', { silent: true });
  go('portal', 'today');
  expect([S.m.screen, $('.toast')]).toEqual(['c_route', null]);
  run('mDesktop');
  expect(place()).toEqual(['desktop', '#portal.today']);
  start('dashboard', { device: 'mobile', forceDesktop: false });
  go('portal', 'docs');
  expect(words($('.toast'))).toContain('«Документы» есть в версии для ПК');
  $('.toast button')!.click();
  expect(place()).toEqual(['desktop', '#portal.docs']);
  start('dashboard', { device: 'mobile', forceDesktop: false });
});

test.each([
  ['dispatch', 'delivery.dispatch', ['h_dept']],
  ['logist', 'delivery.dispatch', ['xl', 'delivery']],
  ['dispatch', 'delivery.couriers', ['xl', 'courier']],
  ['aho', 'facility.rooms', ['e_book']],
  ['owner', 'facility.rooms', ['xl', 'booking']],
  ['acc', 'accounting.advance', ['xl', 'advrep']],
  ['acc', 'accounting.bank', undefined],
  ['client', 'client.invoices', ['k_inv']],
  ['client', 'finance.payments', undefined],
])('a %s is led by "%s" to those records alone', (role, address, place) => {
  personaSet(role, { silent: true });
  const { route, tab } = readHash(address);
  expect(screenOf(route, tab)).toEqual(place);
});
