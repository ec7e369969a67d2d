/*
 * Drives the administrator's pages of the whole app in a browser, partly by clicks and typing,
 * partly by running entries of the action table A directly. Before a test the demo data is reset
 * and the persona admin chosen; afterwards the tests compare what the pages draw with AUDIT, the
 * settings in store and the rights that pMod works out. S, POV, PERSONAS, PEOPLE and EXT_USERS are
 * shared by the tests, so what one changes must be undone before the next. The expected names and
 * counts belong to the demo data and move with it.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { AUDIT, CL, EXT_USERS, PEOPLE, person } from '#data';
import { $, $$, A, addDays, btn, closeModal, element, html, S, store, topModal } from '#kit';
import { stepsOf } from '#modules/portal/first-steps.ts';
import { DB, PER, XS, xAudit, xUpdate } from '#records';
import { POLICY } from '#roles/admin/policies.ts';
import { inviteUser } from '#roles/admin/users.ts';
import { DELEG, keepDelegations } from '#roles/delegation/delegations.ts';
import { personaFor } from '#roles/personas/person.ts';
import { keepPersona, PER_BY, PERSONAS } from '#roles/personas/personas.ts';
import { POV, pMod } from '#roles/rights/levels.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { pause } from '../page/pause.ts';
import { figures, text, words } from '../page/read.ts';
import { expectSound, opened } from '../page/sound.ts';
import { expectUsable } from '../page/usable.ts';
import { restart } from '../records/restart.ts';

// Whole days of work, with all that they show looked at by ear, take their time on a busy machine.
vi.setConfig({ testTimeout: 60_000 });

// The persona comes after the reset, because DB.reset() leaves nobody signed in. The filter and
// the searches are emptied by hand: a query left in S.admQ would shorten the lists of the next
// test.
beforeEach(() => {
  closeModal(true);
  DB.reset();
  personaSet('admin', { silent: true });
  Object.assign(S, { admF: 'all', admQ: '', audQ: '' });
});

/** Presses the last button of that name, as by hand. */
async function press(name: string): Promise<void> {
  await pause();
  // A label for screen readers goes before the visible text, and disabled buttons don't count. Of
  // several buttons with the same name the last in the document is taken.
  const button = $$<HTMLButtonElement>('button:enabled').findLast((el) => (el.ariaLabel ?? words(el)) === name);
  if (!button) throw new Error(`There is no button "${name}"`);
  button.click();
  await drawn();
}

/** Runs an action as the button with these data does. */
const call = (a: string, use = {}) => A[a]!($('button', element(html`<div>${btn('', { a, data: use })}</div>`))!);
/**
 * Gives role id the level v for section m; the levels used here are none, read and full.
 */
const set = (id: string, m: string, v: string) => call('prSet', { id, m, v });
/**
 * Reads the last toast alone. After an action that says nothing, this may still be the message of
 * the one before.
 */
const says = () => words($$('.toast p').at(-1));
const names = () => $$('#view tbody tr .name b').map(words);
const counts = () => $$('#view .chips .chip').map(words);
/**
 * AUDIT has its newest entry first, so a slice from 0 reads backwards in time.
 */
const deeds = () => AUDIT.map(({ who, what, obj }) => `${who}: ${what}, ${obj}`);

test("the administrator's day: a role with a section less, a guest, a block, help under another's name, all in the log", async () => {
  await press('Новая роль');
  await userEvent.fill($('.modal input')!, 'Старший кассир');
  await press('Создать');
  expect(text('.modal h2')).toBe('Права роли «Старший кассир»');
  // A new role is appended to PERSONAS, hence the last one is the role just made.
  const made = PERSONAS.at(-1)!;
  $(`.modal [data-m=booking][data-v=none]`)!.click();
  await press('Готово');

  go('admin', 'users');
  call('admRoleSet', { id: 'u10', p: made.id });
  call('admBlock', { id: 'u19' });
  await press('Заблокировать');
  expect(says()).toBe('Доступ заблокирован, все сеансы Жанна Тулегенова завершены');

  await press('Пригласить');
  const [name, email, org] = $$<HTMLInputElement>('.modal .inp');
  await userEvent.fill(name, 'Лев Нагибин');
  await userEvent.fill(email, 'lev@velmorahome.ru');
  await userEvent.fill(org, CL.co);
  await press('Отправить приглашение');
  // After sending, the list shows the invited alone: the new guest on top, then the one whom the
  // demo data already has.
  expect(names()).toEqual(['Лев Нагибин', 'Раиса Тихомирова']);

  // All of it is still there the next day.
  await restart();
  go('admin', 'users');
  call('admFilter', { v: 'blocked' });
  // One was blocked above, the other is blocked in the demo data from the start.
  expect(names()).toEqual(['Жанна Тулегенова', 'Инга Руднева']);
  expect(EXT_USERS.at(-1)).toMatchObject({ name: 'Лев Нагибин', st: 'invited' });
  // Looks into the store itself, since the role has to outlive the restart there and not just in
  // memory.
  expect(store.get<{ id: string }[]>('customRoles', []).at(-1)?.id).toBe(made.id);

  call('admAs', { id: 'u10' });
  await press('Войти');
  // The section set to none is missing from the side menu, and text() gives undefined for an
  // element that isn't there.
  expect([XS.persona, text('#side [data-r=booking]')]).toEqual([made, undefined]);
  // Written while the administrator acts as the user: the entry gets the user's name, and the
  // administrator is added to its object.
  xAudit('Исправил заявку', 'RQ-1');
  call('impEnd');

  const me = person('u21').name;
  // Newest first, so the list reads from the end of the day to its beginning. The ninth entry may
  // be anything, but there has to be one.
  expect(deeds().slice(0, 9)).toEqual([
    `${me}: Завершил вход от имени, Ильнур Сафаргалеев`,
    `Ильнур Сафаргалеев: Исправил заявку, RQ-1 · вход от имени, администратор ${me}`,
    `${me}: Вошёл от имени пользователя, Ильнур Сафаргалеев, роль «Старший кассир»`,
    `${me}: Пригласил пользователя, Лев Нагибин, ${CL.co}`,
    `${me}: Заблокировал пользователя, Жанна Тулегенова`,
    `${me}: Изменил роль пользователя, Ильнур Сафаргалеев: Менеджер по продажам → Старший кассир`,
    `${me}: Изменил права роли, Старший кассир: Брони и записи — нет доступа`,
    `${me}: Создал роль, Старший кассир на основе «Сотрудник офиса»`,
    expect.anything(),
  ]);
  go('admin', 'audit');
  await userEvent.fill($('#view input')!, 'ильнур');
  // The search ignores case and looks at both the doer and the object. Four of the entries above
  // have the name: the role changed, the entry under the name, the correction made there, and the
  // return.
  expect($$('#view tbody tr')).toHaveLength(4);
});

// The four kinds add up to the total: 29 + 9 + 4 + 2 = 44. Those without 2FA, the invited and the
// blocked are counted across the kinds and add nothing to it.
test('accounts are counted by what they are, and found by name, address, company or role', () => {
  go('admin', 'users');
  expect(counts()).toEqual([
    'Все44',
    'Сотрудники29',
    'Полевые9',
    'Клиенты4',
    'Поставщики2',
    'Без 2FA5',
    'Приглашены1',
    'Заблокированы1',
  ]);
  // The query is read from S when the page is drawn, so going to the page again applies it.
  const find = (q: string) => {
    S.admQ = q;
    go('admin', 'users');
    return names();
  };
  // Spaces around the query and its case don't matter; the role's name finds the same number as
  // the chip for clients.
  expect(find(' КЛИЕНТ b2b ')).toHaveLength(4);
  // The name is shown in Cyrillic, so this Latin query has to match by the address.
  expect(find('safonov')).toEqual(['Артур Сафонов']);
  expect(find('нет такого')).toEqual([]);
  expect(text('#view .empty')).toBe('Никого не нашли');
});

test('of thousands of accounts only the first are drawn, until more are wanted', async () => {
  const { length } = PEOPLE;
  // Cutting the shared array back to its old length drops the copies even when the test fails
  // halfway.
  onTestFinished(() => {
    PEOPLE.length = length;
  });
  // The copies are alike but for their ids, which have to differ to make them separate accounts.
  PEOPLE.push(...Array.from({ length: 2000 }, (_, i) => ({ ...person('u10'), id: `many${i}` })));
  go('admin', 'users');
  // 44 accounts of the demo data and 2000 copies make 2 044, of which one page of 100 is drawn;
  // the next press adds another 100.
  expect([names().length, text('#view .panel footer')]).toEqual([100, '100 из 2 044Показать ещё']);
  await press('Показать ещё');
  expect(names()).toHaveLength(200);
});

test('what the overview counts is listed, whatever was looked for last', async () => {
  S.admQ = 'safonov';
  go('admin', 'overview');
  // Choosing a filter has to forget the query: were it kept, the list would stop short of the five
  // accounts that the chip without 2FA counts.
  call('admFilter', { v: 'no2fa' });
  expect(names()).toHaveLength(5);
});

test("users of a partner follow their company's name, and those of a company without a portal can't be helped there", async () => {
  // Only the company's record is renamed; the four accounts must show the new name without being
  // touched themselves.
  xUpdate('company', 'co201', { n: 'Новый дом' });
  go('admin', 'users');
  call('admFilter', { v: 'client' });
  expect($$('#view tbody tr td:nth-child(3)').map(words)).toEqual(Array(4).fill('Новый дом'));
  // Whoever becomes a supplier's user would see that one's orders.
  call('admRoleSet', { id: 'x3', p: 'supplier' });
  call('admAs', { id: 'x3' });
  // The refusal comes before the dialog, so no modal is open and the toast gives the reason.
  expect([topModal(), says()]).toEqual([undefined, 'У организации «Новый дом» ещё нет своего кабинета']);
});

test('another role can be taken back, and nobody becomes the owner', async () => {
  call('admRoleSet', { id: 'u10', p: 'support' });
  expect([personaFor(person('u10')), says()]).toEqual([
    'support',
    'Ильнур Сафаргалеев: роль «Руководитель поддержки». Права обновятся при следующем действии',
  ]);
  // The button that undoes the change comes with its message, and brings back the role held
  // before.
  await press('Отменить');
  expect(personaFor(person('u10'))).toBe('manager');
  // Each pair is refused: an employee can become neither owner nor client, a client's user gets no
  // employee's role, and the owner keeps his own.
  for (const [id, p] of [
    ['u10', 'owner'],
    ['u10', 'client'],
    ['x1', 'sales'],
    ['u1', 'employee'],
  ])
    call('admRoleSet', { id, p });
  expect([personaFor(person('u10')), EXT_USERS[0].persona, personaFor(person('u1'))]).toEqual([
    'manager',
    'client',
    'owner',
  ]);
  // Whoever has the name of a director hasn't the director's rights.
  expect(personaFor({ ...person('u2'), id: 'u999' })).toBe('employee');
  call('admAs', { id: 'u1' });
  expect([topModal(), says()]).toEqual([undefined, 'Войти от имени владельца холдинга нельзя']);
  call('admBlock', { id: 'u1' });
  expect([topModal(), says()]).toEqual([undefined, 'Владельца холдинга заблокировать нельзя']);
});

test("a role's rights change at once, but nobody locks themselves out", () => {
  set('sales', 'admin', 'none');
  expect(says()).not.toContain('Нельзя');
  expect(
    pMod(
      PERSONAS.find(({ id }) => id === 'sales'),
      'admin',
    ),
  ).toBe('none');
  // Makes admin the section being worked in, which the first refusal below depends on.
  go('admin', 'roles');
  set('admin', 'admin', 'none');
  expect(says()).toBe('Нельзя закрыть раздел, в котором вы сейчас работаете');
  // Reading alone would be left, and with it nobody could give themselves the rights back.
  set('admin', 'admin', 'read');
  expect([says(), POV.admin]).toEqual(['Так вы сами потеряете доступ к администрированию', undefined]);
  set('admin', 'security', 'none');
  // The store has just the levels that differ from the standard, by role and section. The two
  // refused changes left no trace in it.
  expect(store.get('pov', {})).toEqual({ sales: { admin: 'none' }, admin: { security: 'none' } });
  // Drops the role's differences, so that the standard level, full, holds again.
  call('prReset', { id: 'admin' });
  expect(pMod(XS.persona as never, 'security')).toBe('full');
});

test('what an administrator changes in another window holds in this one, and is not lost here', async () => {
  // Browsers send a storage event to the other windows, not to the one that writes. Hence the
  // value is written and the event sent by hand. The event's key has the prefix kolmo., which
  // store.set takes no part of.
  const elsewhere = (key: string, value: unknown) => {
    store.set(key, value);
    dispatchEvent(new StorageEvent('storage', { key: `kolmo.${key}` }));
  };
  go('admin', 'roles');
  elsewhere('pov', { admin: { infra: 'none' } });
  await drawn();
  expect($('#side [data-r=infra]')).toBeNull();
  // The change has to be merged with what the other window kept. Writing just what this window
  // knew at its start would lose the level of infra.
  set('cfo', 'finance', 'read');
  expect(store.get('pov', {})).toEqual({ admin: { infra: 'none' }, cfo: { finance: 'read' } });

  go('admin', 'policies');
  elsewhere('policy', { vpn: true });
  await drawn();
  expect($('[data-fn=admPol][data-v=vpn]')!.ariaChecked).toBe('true');
  // The switch for geo was on, so a click turns it off, while vpn from the other window stays on.
  $('[data-fn=admPol][data-v=geo]')!.click();
  expect(store.get('policy', {})).toMatchObject({ vpn: true, geo: false });
  // Puts both switches back to where they stood at first.
  elsewhere('policy', { vpn: false, geo: true });
});

test('roles that another version has kept otherwise are left out', () => {
  const all = PERSONAS.length;
  // Nothing at all, an object where a list is expected, and a list with null and a role that lacks
  // most of its fields: none of them may add to PERSONAS or throw.
  for (const kept of [null, {}, [null, { id: 'c1', n: 'Кассир' }]]) {
    store.set('customRoles', kept);
    dispatchEvent(new StorageEvent('storage', { key: 'kolmo.customRoles' }));
    expect(PERSONAS).toHaveLength(all);
  }
});

test('a copy of a role sees the data of the same business, and has its standard rights', async () => {
  // A difference from the standard rights of the role to be copied. The copy must not take it
  // over: its crm is full, though that of sales is none now.
  POV.sales = { crm: 'none' };
  call('admRoleNew');
  await userEvent.fill($('.modal input')!, 'Продавец');
  await userEvent.selectOptions($('.modal select')!, 'sales');
  await press('Создать');
  const made = PERSONAS.at(-1)!;
  expect([made.biz, pMod(made, 'crm'), made.who, made.desc]).toEqual([
    'retail',
    'full',
    person('u4').name,
    'На основе роли «Директор по продажам»',
  ]);
});

test('who may only look changes nothing', () => {
  personaSet('cfo', { silent: true });
  POV.cfo = { admin: 'read' };
  // Kept as strings, because the objects are changed in place and would otherwise be compared with
  // themselves.
  const before = [deeds(), JSON.stringify(EXT_USERS), JSON.stringify(POV)];
  for (const tab of ['overview', 'users', 'roles', 'policies']) {
    go('admin', tab);
    const barred = ['admInvite', 'admRoleNew', 'admRole', 'admAs', 'admMore', 'personaGo', 'admFormer', 'delegOff'];
    // The array turns into a list parted by commas inside the template, so :is() matches a button
    // with any of these actions.
    expect($$(`#view button:enabled:is(${barred.map((a) => `[data-a=${a}]`)})`)).toEqual([]);
    expect($$('#view [role=switch]')).toEqual([]);
  }
  // The actions are run directly too: leaving out a button isn't enough, each action has to refuse
  // by itself.
  set('cfo', 'crm', 'full');
  call('admRoleSet', { id: 'u2', p: 'admin' });
  for (const a of ['admInvite', 'admRoleNew', 'admFormer']) call(a);
  for (const a of ['admBlock', 'admReset', 'admTfa', 'admAs']) call(a, { id: 'x1' });
  expect(topModal()).toBeUndefined();
  expect([deeds(), JSON.stringify(EXT_USERS), JSON.stringify(POV)]).toEqual(before);
});

test('the log leaves as a file whose cells are texts, all of it', async () => {
  // Catches the click on the download link, so no file is saved and the link can be looked at
  // afterwards.
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {});
  xAudit('Исправил "итог"', '=HYPERLINK("x")');
  // A search that finds nothing must not narrow the file, which takes the whole log.
  S.audQ = 'ничего';
  const size = AUDIT.length;
  call('audCsv');
  await expect.poll(() => click).toHaveBeenCalled();
  const link = click.mock.contexts[0] as HTMLAnchorElement;
  // With ignoreBOM the mark at the beginning stays in the decoded text, where the check of the
  // header looks for it.
  const lines = new TextDecoder('utf-8', { ignoreBOM: true })
    .decode(await (await fetch(link.href)).arrayBuffer())
    .split('\n');
  // One line for the header and one for each entry, with no empty line at the end.
  expect([link.download.slice(0, 16), lines.length, lines[0]]).toEqual([
    'журнал-действий-',
    size + 1,
    '\uFEFFВремя;Кто;Действие;Объект;IP',
  ]);
  // Quotes within a cell are doubled. A cell that begins with = gets an apostrophe in front, so
  // that a spreadsheet takes it for text and not for a formula.
  expect(lines[1]).toContain(`;"Исправил ""итог""";"'=HYPERLINK(""x"")";`);
  click.mockRestore();
});

test('policies and the rules for passwords are kept', async () => {
  go('admin', 'policies');
  $('[data-fn=admPol][data-v=vpn]')!.click();
  await userEvent.selectOptions($('#len')!, '14');
  // tfa wasn't touched here and is in the store all the same: policies are kept with their
  // unchanged values. The length is kept as a string.
  expect(store.get('policy', {})).toMatchObject({ vpn: true, tfa: true, len: '14' });
  // Takes off the doer's name up to the first colon and joins the rest again, as the text of a
  // deed can have a colon of its own.
  expect(
    deeds()
      .slice(0, 2)
      .map((deed) => deed.split(': ').slice(1).join(': ')),
  ).toEqual([
    'Изменил парольную политику, Минимальная длина: 14',
    'Включил политику, Доступ из-за рубежа только через VPN',
  ]);
  // Leaving and coming back draws the page anew, so the value must come from the kept policy and
  // not from the old field.
  go('admin', 'overview');
  go('admin', 'policies');
  expect($<HTMLSelectElement>('#len')!.value).toBe('14');
});

test('a reset of the demo data takes back roles, rights, policies, delegations, the cart and first steps', () => {
  // One reading of all that the reset has to take back. PER_BY() is called each time, so that it
  // is asked about the roles as they are then.
  const now = () => [PERSONAS.length, pMod(PER_BY().cfo, 'crm'), POLICY.vpn, DELEG.length, S.cart, stepsOf()] as const;
  const before = now();
  keepPersona({ ...PER_BY().employee!, id: 'own', n: 'Старший кассир', custom: true });
  set('cfo', 'crm', 'read');
  go('admin', 'policies');
  $('[data-fn=admPol][data-v=vpn]')!.click();
  keepDelegations([]);
  call('ptlStep', { i: '3' });
  personaSet('owner', { silent: true });
  call('clQty', { id: 'EL-1042', v: '1' });
  personaSet('own', { silent: true });
  // One role more, cfo reduced to reading, vpn on, no delegations and one piece in the cart. The
  // steps are empty, as the one above was taken by admin and not by this role.
  expect(now()).toEqual([before[0] + 1, 'read', true, 0, { 'EL-1042': 1 }, {}]);

  DB.reset();
  expect([PER(), S.route]).toEqual([null, 'dashboard']);
  // The steps depend on who is signed in, so the comparison needs the same persona as the first
  // reading.
  personaSet('admin', { silent: true });
  expect(now()).toEqual(before);
});

test('the link of an invitation holds for seven days, and again once it is sent anew', () => {
  inviteUser({ name: 'Лев Нагибин', email: 'lev@velmorahome.ru', kind: 'client', persona: 'client' });
  const { id } = EXT_USERS.at(-1)!;
  // Whether a link has expired is seen when the list is drawn, so each reading draws it again.
  const status = () => {
    go('admin', 'users');
    call('admFilter', { v: 'invited' });
    return text('#view tbody tr');
  };
  // With real timers setSystemTime replaces the date alone, and whatever waits on a timer goes on.
  vi.useRealTimers();
  vi.setSystemTime(addDays(new Date(), 6));
  expect(status()).toContain('Приглашён');
  // new Date() is already six days ahead here, so two more make the eighth day, past the seven.
  vi.setSystemTime(addDays(new Date(), 2));
  expect(status()).toContain('Ссылка истекла');
  call('admAgain', { id });
  expect(status()).toContain('Приглашён');
  // The replaced date would otherwise hold for the tests that follow.
  vi.useRealTimers();
  DB.reset();
});

test('what needs attention is true, leads on, and goes once it is done', async () => {
  personaSet('owner', { silent: true });
  go('admin', 'overview');
  // Early in the morning, partners haven't signed in yet.
  const guests = EXT_USERS.filter(({ last }) => last.startsWith('сегодня')).length;
  expect(figures()).toEqual(['44', String(27 + guests), '89%']);
  await press('Отозвать');
  // The restart shows that the revocation was kept, and not merely drawn.
  await restart();
  go('admin', 'overview');
  expect(text('#view .item:not(button) b')).toContain('отозван');
  for (const tab of ['overview', 'users', 'roles', 'depts', 'policies', 'audit']) {
    go('admin', tab);
    expectSound($('#view')!, ...opened());
    await expectUsable($('#view')!);
  }
});
