/*
 * Checks what access rights do across the app: the role matrix, the sessions, the action log and
 * the advice in the security overview. Tests act as the owner or, through XS.asRole, as another
 * role, and look at the page, PERMS and AUDIT for the effect. Both of these are shared and changed
 * in place, so they are copied once at load and put back after each test, while DB.reset before
 * each test takes care of the records. Several tests also call an action past its disabled button,
 * because the action itself has to refuse.
 */
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { AUDIT, PEOPLE, PERMS } from '#data';
import { $, $$, closeDrawer, dateStr, nowT, refill, run, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/crm/crm.ts';
import '#modules/dashboard/dashboard.ts';
import '#modules/integrations/integrations.ts';
import '#modules/security/security.ts';
import '#modules/styles.css';
import '#record-types/access/api-key.ts';
import '#record-types/access/secret.ts';
import '#record-types/access/user.ts';
import '#record-types/crm/deal.ts';
import '#records/global/after-modules.ts';
import { DB, XS, xAudit, xCreate, xDelete, xMeta, xOpen, xRoleSet, xUpdate } from '#records';
import '#records/styles.css';
import { cmdItems, go, refresh } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const [ADMIN, HEAD, MANAGER] = [1, 2, 3];
/**
 * Deep, because tests change the arrays inside PERMS, and a shallow copy would change with them.
 */
const levels = structuredClone(PERMS);
const entries = [...AUDIT];

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  start('security', { tab: 'roles' });
});

afterEach(() => {
  XS.asRole = null;
  // Cloned once more: otherwise PERMS would get the arrays of levels themselves, and the next test
  // would spoil the copy.
  Object.assign(PERMS, structuredClone(levels));
  refill(AUDIT, entries);
});

const toasts = () => $$('.toast p').map((el) => el.textContent);
const cell = (section: string, role: number) =>
  $<HTMLButtonElement>(`[data-a=permCycle][data-m="${section}"][data-v="${role}"]`)!;
/**
 * Takes the last match outside the toasts, which can hold buttons of their own. Despite the "!" it
 * gives undefined if there is none, and one test relies on that.
 */
const button = (label: string) =>
  $$<HTMLButtonElement>('button').findLast((el) => el.textContent.trim() === label && !el.closest('.toast'))!;

/** Clicks a cell of the matrix until it says so, as the owner does. */
async function set(section: string, role: number, label: string) {
  // seen leaves the manager's role switched on, and the matrix has to be changed as the owner.
  XS.asRole = null;
  go('security', 'roles');
  // Three clicks go once round the levels, so a label not reached by then doesn't come, and the
  // check after the loop fails.
  for (let i = 0; i < 3 && !cell(section, role).ariaLabel!.endsWith(label); i++) {
    cell(section, role).click();
    await drawn();
  }
  expect(cell(section, role).ariaLabel).toContain(label);
}

/** What a manager meets in the CRM: in the sidebar, behind a link, and in the panel of a deal. */
function seen() {
  go('security', 'roles');
  $(`[data-a=xRoleAs][data-v="${MANAGER}"]`)!.click();
  // The first icon belongs to the entry; a second one after the name marks the section as locked.
  const isLocked = !!$('#side [data-r=crm] .ic + .name + .ic');
  go('crm', 'deals');
  const rows = $$('#view [data-x=deal]').length > 0;
  const mayCreate = !!$('#view .tools [data-a=xlNew]:enabled');
  const found = cmdItems().some(({ g }) => g === 'Сделки');
  xOpen('deal', 'D-1042');
  const opens = !!$('.drawer');
  // An open panel would make the next call report that the deal opens.
  closeDrawer();
  return { isLocked, rows, mayCreate, found, opens };
}

test('a cell of the matrix decides what the role sees everywhere', async () => {
  await set('CRM', MANAGER, 'Нет доступа');
  expect(seen()).toEqual({ isLocked: true, rows: false, mayCreate: false, found: false, opens: false });
  await set('CRM', MANAGER, 'Только просмотр');
  expect(seen()).toEqual({ isLocked: false, rows: true, mayCreate: false, found: true, opens: true });
  await set('CRM', MANAGER, 'Полный доступ');
  expect(seen()).toEqual({ isLocked: false, rows: true, mayCreate: true, found: true, opens: true });
});

test('an open panel closes as soon as its record may no longer be seen', async () => {
  xOpen('deal', 'D-1042');
  // Written past the matrix, so nothing is redrawn yet; the change of role must notice that the
  // open deal is now forbidden.
  PERMS.CRM[MANAGER] = 'none';
  xRoleSet(MANAGER);
  expect($('.drawer')).toBeNull();

  xRoleSet(ADMIN);
  xOpen('deal', 'D-1042');
  // The admin steps down the own role's level: one click from full access leads to none, so the
  // panel closes and the sidebar shows the lock.
  cell('CRM', ADMIN).click();
  await drawn();
  expect([$('.drawer'), !!$('#side [data-r=crm] .name + .ic')]).toEqual([null, true]);
});

test('three steps lead back to the first level; the owner keeps all rights, and nobody locks themselves out', async () => {
  const titles = () => cell('CRM', MANAGER).title;
  const before = titles();
  const seen = new Set<string>();
  for (let i = 0; i < 3; i++) {
    cell('CRM', MANAGER).click();
    await drawn();
    seen.add(titles());
  }
  // Three different titles and the first one back again prove a cycle of exactly three.
  expect([seen.size, titles()]).toEqual([3, before]);
  // The clicks go round none, read and full, so this fourth level has to be set by hand.
  PERMS.CRM[MANAGER] = 'own';
  refresh();
  expect(titles()).toBe('Только свои записи');

  XS.asRole = ADMIN;
  refresh();
  for (const fixed of [cell('CRM', 0), cell('Безопасность', ADMIN)]) {
    expect(fixed.disabled).toBe(true);
    // A disabled button takes no clicks, so the action is called directly to see that it refuses
    // too.
    run('permCycle', fixed);
  }
  expect([PERMS.CRM[0], PERMS.Безопасность[ADMIN]]).toEqual(['full', 'full']);
});

test('a changed cell stands in the log; Ctrl+Z brings its level back, to those who may change it', async () => {
  PERMS.CRM[MANAGER] = 'own';
  cell('CRM', MANAGER).click();
  expect(AUDIT[0]).toMatchObject({ what: 'Изменил права доступа', obj: 'Менеджер: CRM — полный доступ' });
  // The click led from "own" to "full". Undo has to restore a level that clicking can't reach, and
  // it writes a log entry of its own.
  await userEvent.keyboard('{Control>}z{/Control}');
  expect([PERMS.CRM[MANAGER], AUDIT[0].obj]).toEqual(['own', 'Менеджер: CRM — только свои записи']);

  cell('CRM', MANAGER).click();
  // The step to take back was made by the owner; under a role without the right to change the
  // matrix, the keys must leave "full" in place.
  XS.asRole = HEAD;
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(PERMS.CRM[MANAGER]).toBe('full');
  XS.asRole = null;
  cell('CRM', MANAGER).click();
  // The reset also ends what can be undone: the keys afterwards must not bring an earlier level
  // back over the restored ones.
  DB.reset();
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(PERMS).toEqual(levels);
});

test('what was taken from a role stays taken in every window that is open or opens, until the data are reset', async () => {
  /** What a window has that knows no more than the demo data and the settings. */
  const inOther = () => {
    // Browsers send storage events to the other windows, not to the one that wrote. So this window
    // forgets its levels and gets the event by hand, and must find the changes in the store.
    Object.assign(PERMS, structuredClone(levels));
    dispatchEvent(new StorageEvent('storage', { key: 'kolmo.perms' }));
    return PERMS;
  };
  await set('CRM', MANAGER, 'Нет доступа');
  await set('HR', HEAD, 'Только просмотр');
  const { CRM, HR } = levels;
  // with returns a changed copy, so levels stays as it was for the comparison after the reset.
  expect(inOther()).toEqual({ ...levels, CRM: CRM.with(MANAGER, 'none'), HR: HR.with(HEAD, 'read') });
  DB.reset();
  expect(inOther()).toEqual(levels);
});

test('who may only look at the section changes nothing there, whatever was open before', async () => {
  const actions: [tab: string, action: string][] = [
    ['roles', 'permCycle'],
    ['sessions', 'sesEnd'],
    ['sessions', 'sesAll'],
    ['overview', 'secFix'],
  ];
  // Collected while the buttons are still enabled, and used after the role has changed, like a
  // page that was left open.
  const old = actions.map(([tab, action]) => {
    go('security', tab);
    return [action, $(`#view [data-a=${action}]:enabled`)!] as const;
  });
  // Opens the confirmation while it is still allowed; the role changes before OK is clicked, so
  // the right must be checked again at that moment.
  run('sesAll');
  XS.asRole = HEAD;
  refresh();
  $('.modal [data-a=confirmOk]')!.click();
  for (const [action, el] of old) run(action, el);
  expect(topModal()).toBeUndefined();
  // A set, because the same refusal comes up repeatedly.
  expect(new Set(toasts())).toEqual(new Set(['Роль «Руководитель» может только просматривать раздел «Безопасность»']));
  expect(PERMS).toEqual(levels);
  for (const [tab, action] of actions) {
    go('security', tab);
    const own = $$<HTMLButtonElement>(`#view [data-a=${action}]`);
    // The length is checked too, since every is true for an empty list.
    expect([own.length > 0, own.every((el) => el.disabled && el.title)]).toEqual([true, true]);
  }
  expect(button('Пригласить').disabled).toBe(true);
});

test('an ended session stays ended, alone or with all others, and is no reason to worry any more', async () => {
  const worry = () => {
    go('dashboard');
    const isTold = $('#view')!.textContent.includes('1 подозрительный вход');
    go('security', 'overview');
    return [isTold, $('#pane')!.textContent.includes('Дубая')];
  };
  expect(worry()).toEqual([true, true]);
  go('security', 'sessions');
  $('[data-a=sesEnd]')!.click();
  // One session was ended alone, so two remain for this button: the toast counts 2, while the log
  // holds three entries.
  button('Завершить все, кроме этого').click();
  $('.modal [data-a=confirmOk]')!.click();
  expect(toasts().at(-1)).toBe('2 сеанса завершены');
  expect(AUDIT.slice(0, 4).map(({ what }) => what === 'Завершил сеанс')).toEqual([true, true, true, false]);
  await restart();
  expect(worry()).toEqual([false, false]);
  go('security', 'sessions');
  // The buttons stay in their places with a new label and are disabled; the session in use has a
  // pill instead of a button.
  expect($$('[data-a=sesEnd]').map((el) => el.textContent)).toEqual(Array(3).fill('Завершён'));
  expect($$('#pane button:enabled')).toHaveLength(0);
  expect($('#pane .pill')!.textContent).toBe('Этот сеанс');
  DB.reset();
  expect(worry()).toEqual([true, true]);
});

const log = () => $$('#audit tbody tr').map((row) => $('.pill', row)!.textContent);

test('search and chips narrow the log down together, and what comes into it shows at once', async () => {
  go('security', 'audit');
  expect(log()).toHaveLength(AUDIT.length);
  // The patterns say which actions belong to a chip. They are applied to AUDIT itself, so the
  // order of the rows is checked as well.
  for (const [kind, found] of [
    ['people', /платёж|бюджет|Деплой|Пригласила|Создал|Включил/],
    ['agents', /КП|Перезапустил|Снизил/],
    ['money', /платёж|КП|бюджет/],
    ['access', /вход|Пригласила|Создал|Включил/],
    ['failed', /Неудачный вход/],
  ] as const) {
    $(`[data-a=auditKind][data-v=${kind}]`)!.click();
    expect(log()).toEqual(AUDIT.map(({ what }) => what).filter((what) => found.test(what)));
  }
  // The space in front and the capitals must not matter to the search.
  await userEvent.fill($('#view .find input')!, ' ДУБАЙ');
  expect(log()).toEqual(['Неудачный вход']);
  // The loop ended on "failed" and the search still holds, so of these two entries just the first
  // may appear, although both mention Дубай.
  xAudit('Неудачный вход', 'Chrome, Дубай', 'err');
  xAudit('Подключил модуль', 'Склад, Дубай');
  await drawn();
  expect(log()).toEqual(['Неудачный вход', 'Неудачный вход']);
  $('[data-a=auditKind][data-v=access]')!.click();
  expect(log()).toHaveLength(2);
  $('[data-a=auditKind][data-v=money]')!.click();
  expect($('#audit')!.textContent).toContain('Ничего не найдено');
  await userEvent.fill($('#view .find input')!, '');
  $('[data-a=auditKind][data-v=all]')!.click();
});

test('the log is saved as a file, and the log says so', () => {
  let file = '';
  globalThis.TVKAndroid = { save: (_, text) => (file = text) };
  // Counted before the export, which adds an entry about itself. The file has a row of heads and
  // one per earlier entry, and the newest of those has moved to AUDIT[1].
  const { length } = AUDIT;
  button('Экспорт журнала').click();
  globalThis.TVKAndroid = undefined;
  expect(file.split('\r\n')).toHaveLength(length + 1);
  expect(file).toContain(`"${AUDIT[1].what}"`);
  expect(AUDIT[0].what).toBe('Выгрузил журнал действий');
});

test('the overview speaks of the same users, secrets and keys as their lists', async () => {
  go('security', 'overview');
  const advice = () => $$('#pane .item').map((el) => $('b', el)!.textContent);
  expect(advice()).toEqual(
    expect.arrayContaining([
      'Пароль базы данных не менялся 182 дня',
      'У 2 пользователей нет двухфакторной защиты',
      '1 API-ключ не использовался 60 дней',
    ]),
  );
  button('Включить').click();
  const [first, second] = PEOPLE.filter(({ tfa }) => !tfa);
  for (const { id } of [first, second]) expect(xMeta('user', id).h[0].text).toContain('2FA');
  // The newest entry comes first, so the second user stands before the first.
  expect(AUDIT.slice(0, 2).map(({ obj }) => obj)).toEqual([second.name, first.name]);
  expect([button('Включить'), $('#pane .item .pill')!.textContent]).toEqual([undefined, 'Требование отправлено']);

  // Removes the three reasons in turn: one of two users gets protection, the secret is changed
  // now, and the idle key goes.
  xUpdate('user', first.id, { tfa: true });
  xUpdate('secret', 'sec1', { rot: nowT() });
  xDelete('apikey', 'key4', { quiet: true });
  const unused = xCreate('apikey', { n: 'Киоск', env: 'test', exp: '1 год', scopes: ['read:orders'] });
  // Tries both sides of the limit: a key never used counts from its creation, and at 59 days the
  // last advice is still the one about users, at 60 the one about the key.
  const idle = [-59, -60].map((day) => {
    xUpdate('apikey', unused.id, { created: dateStr(day) });
    refresh();
    return advice().at(-1);
  });
  expect(idle).toEqual(['У 1 пользователя нет двухфакторной защиты', '1 API-ключ не использовался 60 дней']);
  xDelete('apikey', unused.id, { quiet: true });
  await drawn();
  expect(advice()).not.toContain('Пароль базы данных не менялся 182 дня');
  expect(advice().at(-1)).toBe('У 1 пользователя нет двухфакторной защиты');
  expect($('#pane .kpis')!.textContent).toContain('1 без 2FA');
});
