/*
 * Checks the access side of a person: role, block, second factor and the single permissions. The
 * records "user" and "employee" show the same person but keep separate histories, so changes made
 * through one are looked up through both. Some tests go through the record calls, others click in
 * the drawer or the form, and restart() shows what was really stored. Tests that change demo
 * people either reset the database or put the value back at the end.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { PEOPLE, type Person, person } from '#data';
import { $, $$, closeDrawer, closeModal, DRAWER, run, topModal } from '#kit';
import '#modules/index.ts';
import '#record-types/access/user.ts';
import '#record-types/staff/employee.ts';
import { DB, ENT, ownActs, type Row, XS, xCheckOne, xCreate, xDelete, xForm, xGet, xMeta, xOpen, xPurge, xUpdate } from '#records';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());
afterEach(() => {
  // Dialogs can lie on top of each other, so closing goes on until none is left.
  while (topModal()) closeModal(true);
});

/**
 * Creates only the employee; the account read as "user" has to come about by itself.
 */
const newcomer = (name: string): Person => xCreate('employee', { name, role: 'Стажёр', dept: 'BI', email: `${name}@tarvik.ru` });

test('a changed access and its history are there after a restart, and gone with the demo data', async () => {
  const r = person('u10');
  expect(r).toMatchObject({ arole: 'Менеджер', tfa: false, blocked: false });
  // One update of two fields must give two separate messages, one about the role and one about the
  // block.
  xUpdate('user', 'u10', { arole: 'Оператор', blocked: true });
  expect($$('.toast').map(({ textContent }) => textContent?.trim())).toEqual([
    expect.stringContaining(`Права обновлены: ${r.name} — «Оператор»`),
    expect.stringContaining(`Доступ заблокирован, все сеансы ${r.name} завершены`),
  ]);
  // The number of people guards against a restart that adds the stored person beside the demo one.
  const { length } = PEOPLE;
  await restart();
  expect(PEOPLE).toHaveLength(length);
  expect(person('u10')).toMatchObject({ arole: 'Оператор', tfa: false, blocked: true });
  // The newest entry comes first, so the block stands before the role although both came from one
  // update.
  expect(xMeta('user', 'u10').h.slice(0, 2)).toMatchObject([{ f: 'blocked' }, { f: 'arole', from: 'Менеджер' }]);
  // The change was made to the account, so the employee's history must not show an update.
  expect(xMeta('employee', 'u10').h.filter(({ k }) => k === 'upd')).toEqual([]);

  DB.reset();
  expect(person('u10')).toMatchObject({ arole: 'Менеджер', blocked: false });
  // A second restart proves that the reset has also cleared the stored changes, not just those in
  // memory.
  await restart();
  expect(person('u10')).toMatchObject({ arole: 'Менеджер', blocked: false });
});

test('the card of a person leads to their access', () => {
  xOpen('employee', 'u10', { tab: 'access' });
  $('[data-a=xOpenRef]', DRAWER!)!.click();
  expect(DRAWER!.textContent).toContain('Двухфакторная защита');
  closeDrawer();
});

test('what somebody may use follows from the role, and from what was decided for them', async () => {
  const said = () => $$('.setting', DRAWER!).map((el) => $('p', el)!.textContent);
  xUpdate('user', 'u12', { arole: 'Администратор' });
  xOpen('employee', 'u12', { tab: 'access' });
  // The first setting is skipped, as it is not about a module. CRM comes right after it, which is
  // why said()[1] is read below.
  const [, ...levels] = said();
  expect(levels).toEqual(['Полный доступ', 'Полный доступ', 'Полный доступ', 'Только просмотр', 'Полный доступ']);
  $('[aria-label=CRM]', DRAWER!)!.click();
  await restart();
  // Only what departs from the role is kept: one switch gives { crm: false }, not a full list of
  // modules.
  expect([person('u12').access, xMeta('user', 'u12').h[0].text]).toEqual([{ crm: false }, 'Доступ отозван: CRM']);
  xOpen('employee', 'u12', { tab: 'access' });
  expect(said()[1]).toBe('Доступ отозван');
  // Back to what the role gives, the person follows the role again.
  for (const [access, text] of [
    [{}, 'Полный доступ'],
    [{ crm: false }, 'Доступ отозван'],
  ]) {
    $('[aria-label=CRM]', DRAWER!)!.click();
    // Starting from "revoked", the first click empties the exceptions and the second sets the same
    // one again. Polling waits for the drawer to catch up.
    await expect.poll(() => [person('u12').access, said()[1]]).toEqual([access, text]);
  }
  // This switch was drawn while it was still allowed. It is used again below under a lesser role,
  // to show that the action itself checks the rights and not merely the drawing.
  const old = $('[aria-label=CRM]', DRAWER!)!;

  // A head of department may change colleagues, but not how they get in.
  XS.asRole = 2;
  xOpen('employee', 'u12', { tab: 'access' });
  run('sw', old);
  const actions = ownActs('employee', xGet('employee', 'u12') as unknown as Row).map(({ l }) => l);
  expect([$$('[role=switch]', DRAWER!), person('u12').access, actions.includes('Сбросить пароль и 2FA')]).toEqual([
    [],
    { crm: false },
    false,
  ]);
  // asRole is shared state; left at 2 it would limit the tests that follow.
  XS.asRole = null;
  closeDrawer();
  DB.reset();
  expect(person('u12').access).toBeUndefined();
});

test('in the form, access is what is chosen of two words', async () => {
  // The order matters: the first round blocks the person, and the second starts from that and
  // lifts the block again.
  for (const [word, before] of [
    ['Заблокирован', false],
    ['Активен', true],
  ] as const) {
    const dialog = xForm('user', 'u3')!.root;
    const labels = $$('[data-fk=blocked] label', dialog);
    expect($('[data-fk=blocked] :checked', dialog)!.parentElement!.textContent).toBe(before ? 'Заблокирован' : 'Активен');
    labels.find(({ textContent }) => textContent === word)!.click();
    $('[data-a=xSubmit]', dialog)!.click();
    await expect.poll(() => person('u3').blocked).toBe(!before);
  }
});

test('there is one owner, who keeps the access', () => {
  const { arole, blocked } = ENT.user!.F;
  // An empty string means the value is accepted. The person is passed as a copy, so checking
  // cannot change the record.
  const check = (id: string, f: typeof arole, value: unknown) => xCheckOne('user', { ...person(id) }, f!, value);
  expect(check('u2', arole, 'Владелец')).toBe('Владелец в холдинге может быть только один');
  // The owner may be given the role they already have; only a second owner or the loss of the only
  // one is refused.
  expect(check('u1', arole, 'Владелец')).toBe('');
  expect(check('u1', arole, 'Оператор')).toBe('Холдинг не может остаться без владельца');
  expect(check('u1', blocked, true)).toBe('Владельца нельзя заблокировать');
  expect(check('u2', blocked, true)).toBe('');
});

test('whoever is invited gets an account without a second factor, and nobody gets the past of another', async () => {
  const first = newcomer('first');
  expect(first).toMatchObject({ arole: 'Аналитик', tfa: false, blocked: false });
  xUpdate('user', first.id, { blocked: true });
  // Deleted and then purged, the first person is gone from the trash too. Whoever comes next must
  // not inherit the block or the history, even if the id should be the same.
  const [tid] = xDelete('employee', first.id, { quiet: true });
  xPurge(tid);
  await restart();
  const second = newcomer('second');
  expect(xMeta('user', second.id).h).toEqual([]);
  // Checked again after a restart, because something left in storage would only come back on
  // loading.
  await restart();
  expect(xGet('user', second.id)).toMatchObject({ name: 'second', blocked: false });
});
