/*
 * Switches between users and checks what changes with them and what must not: the person, the
 * page, unfinished work, notifications, rights and the name in the audit log. The state behind it
 * is shared by all tests, chiefly `XS` with the persona, the impersonation and the delegation,
 * `ME` for the person, and `NOTIFS` for what that person is told. Each test therefore starts from
 * reset data as the owner. Impersonation and delegation can be nested, and each is ended one level
 * at a time.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { APPROVALS, AUDIT, CL, ME, NOTIFS, person, VD } from '#data';
import { $, $$, A, DAY, dateStr, S, store } from '#kit';
import { apprDone } from '#record-types/approvals/decide.ts';
import { setClaim } from '#record-types/procurement/claims.ts';
import {
  can,
  DB,
  undo,
  undoByKey,
  XS,
  xAudit,
  xCreate,
  xEnter,
  xEvent,
  xGet,
  xl,
  xNotify,
  xRoleSet,
  xSetStatus,
  xUpdate,
} from '#records';
import { admU } from '#roles/admin/users.ts';
import { PER_BY } from '#roles/personas/personas.ts';
import { POV } from '#roles/rights/levels.ts';
import { PERSONA_HOOKS } from '#roles/switching/apply.ts';
import { personaImpersonate } from '#roles/switching/impersonate.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { chatSend, go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { restart } from '../records/restart.ts';

beforeEach(() => {
  DB.reset();
  personaSet('owner', { silent: true });
});

/**
 * The owner has no persona, so the first entry is `undefined` for them.
 */
const now = () => [XS.persona?.id, ME.id, S.biz, location.hash];
/**
 * Runs an action from the table `A` with a button made for the purpose and never put into the
 * page. `data` becomes its data attributes, from which an action can read an id.
 */
const press = (a: string, data = {}) => {
  const button = document.createElement('button');
  Object.assign(button.dataset, data);
  A[a]!(button);
};
const says = () => words($$('.toast p').at(-1));

test('the page becomes that of another user', () => {
  personaSet('sales');
  const sales = ['sales', 'u4', 'retail', '#crm.pipeline'];
  expect(now()).toEqual(sales);
  // An unknown id changes nothing: person, business and address all stay those of sales.
  personaSet('nobody');
  expect(now()).toEqual(sales);
  // With accounting closed to the role, the accountant lands on the portal instead. `POV` is
  // shared by the whole file, so the override is taken out again.
  POV.acc = { accounting: 'none' };
  personaSet('acc');
  expect(now()).toEqual(['acc', 'u37', 'all', '#portal']);
  delete POV.acc;
  personaSet('owner');
  expect(now()).toEqual([undefined, 'u1', 'all', '#dashboard']);
});

test('who is new in a role is greeted once, and then told who they are', async () => {
  // The stored flag tells whether a role has been greeted. Once cleared, it brings up the
  // greeting; the second switch gives just a toast. For sales it is set beforehand, so the toast
  // comes at once.
  store.set('pw.owner', false);
  personaSet('owner');
  await expect.poll(() => text('.modal')).toContain('Здравствуйте, Роман!');
  personaSet('owner');
  expect(says()).toBe('Вы снова владелец холдинга, видны все разделы');
  store.set('pw.sales', true);
  personaSet('sales');
  expect(says()).toBe(`Роль: Директор по продажам · ${ME.name}`);
});

test('what follows the role does so even where something else fails', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const heard = vi.fn();
  const fails = () => {
    throw new Error('нет телефона');
  };
  // The failing hook stands before the listening one, so `heard` is called only if the error is
  // caught for each hook by itself. Both are removed right after the switch, or later switches
  // would fail in them too.
  PERSONA_HOOKS.push(fails, heard);
  personaSet('sales', { silent: true });
  PERSONA_HOOKS.splice(-2);
  expect(heard).toHaveBeenCalledWith(XS.persona, expect.anything());
  expect(log).toHaveBeenCalledOnce();
  log.mockRestore();
});

test('nothing that one user was at goes on in the name of the next', async () => {
  // Leaves something unfinished in several places: two searches, a change that can be undone, two
  // questions to the assistant and a half-written third. The switch has to clear them all.
  xl('deal').q = 'Velmora';
  S.deskQ = 'пропуск';
  xEnter('deal', 'D-1042', { amt: 5 }, () => 'Сумма изменена');
  chatSend.now!('copchat', 'Что важного сегодня?');
  chatSend.now!('aimsgs', 'Сколько денег на счетах?');
  const question = () => $<HTMLTextAreaElement>('#copin')!;
  question().value = 'Кого повысить?';
  personaSet('manager');
  expect([xl('deal').q, S.deskQ, question().value]).toEqual(['', '', '']);
  expect(undoByKey()).toBe(false);
  expect($('.toast button')).toBeNull();
  // Waits in real time, so that an answer still on its way from before the switch has the chance
  // to arrive. It must not appear in the next user's chats.
  await new Promise((done) => setTimeout(done, 1400));
  expect([S.copMsgs, S.aiMsgs]).toEqual([[], []]);
  expect($('#copchat')!.children.length).toBe(1);
});

/**
 * Switches to the user in order to look and stays there. Whoever is asked last remains the current
 * user after the call.
 */
const hears = (id: string, t: string) => {
  personaSet(id, { silent: true });
  return NOTIFS.some((notice) => notice.t === t);
};

// Each case names who has to hear of the news and who must not. News may concern a section, a
// record or one person; with `to`, even the owner and the administrator aren't told.
test.each([
  ['of a section', { route: 'finance' }, ['owner', 'cfo', 'acc'], ['courier', 'client', 'supplier']],
  ['of a deal', { route: 'crm', rec: ['deal', 'D-1042'] as const }, ['owner', 'sales'], ['manager', 'client']],
  ['of a request', { route: 'desk', rec: ['req', 'RQ-1046'] as const }, ['owner', 'aho'], ['courier', 'guard']],
  ['for one person', { route: 'desk', to: 'u28' }, ['courier'], ['owner', 'admin', 'guard']],
])('news %s reach all whom they concern, whoever is there', (t, news, those, others) => {
  expect(can('deal', 'view', xGet('deal', 'D-1042'))).toBe(true);
  for (const id of ['owner', 'courier']) {
    personaSet(id, { silent: true });
    const title = `${t} ${id}`;
    xNotify({ t: title, d: '', ...news });
    // Filtering the ids rather than asserting in a loop makes a failure name the roles that were
    // missed or wrongly told.
    expect(those.filter((one) => !hears(one, title))).toEqual([]);
    expect(others.filter((one) => hears(one, title))).toEqual([]);
  }
});

test('a notification that somebody is awaited goes once that is done', async () => {
  // The owner comes last on purpose of the next step: `hears` leaves that user current, and the
  // approvals below are decided as the owner.
  const awaited = () => [
    hears('client', 'Договор ДГ-118 ждёт вашей подписи'),
    hears('client', 'Заказ B2B-2042 в пути'),
    hears('client', 'Скоро срок оплаты'),
    hears('supplier', 'Претензия ПР-14 ждёт ответа'),
    hears('supplier', 'Подтвердите заказ ЗП-2209'),
    hears('buyer', `${VD.co} получил заказ ЗП-2209`),
    hears('owner', '5 запросов ждут вашего согласования'),
  ];
  expect(awaited()).not.toContain(false);
  apprDone(APPROVALS[0].id, true);
  // The notice is renewed a little later than the decision, hence the poll. Its number goes from 5
  // to 4 and the Russian plural changes with it.
  await expect.poll(() => NOTIFS.map(({ t }) => t)).toContain('4 запроса ждут вашего согласования');
  // Loops over a copy, since a decided request may leave the list while the loop is running.
  for (const { id } of [...APPROVALS]) apprDone(id, true);
  await expect.poll(() => NOTIFS.some(({ t }) => t.includes('ждут вашего согласования'))).toBe(false);
  xUpdate('doc', CL.contract, { st: 'signed' });
  xUpdate('po', 'ЗП-2209', { vconf: dateStr(0) });
  xUpdate('b2b', 'B2B-2042', { st: 'done' });
  xUpdate('invoice', 'СЧ-2026-0912', { st: 'paid' });
  setClaim('ПР-14', { st: 'closed' });
  // Each of the updates above ends the reason for one notice, so none of the seven may be left.
  // The reset then has to bring all of them back.
  expect(awaited()).not.toContain(true);
  DB.reset();
  expect(awaited()).not.toContain(false);
});

test('a deal that is back at work is no longer told of as won', async () => {
  const isTold = () => NOTIFS.some(({ t }) => t === 'Сделка «Оснащение 12 магазинов» выиграна');
  xSetStatus('deal', 'D-1042', 'won');
  await expect.poll(isTold).toBe(true);
  undo();
  await expect.poll(isTold).toBe(false);
});

test('each user has notifications of their own, which stay read', () => {
  const unread = () => NOTIFS.filter((notice) => notice.unread).length;
  personaSet('hrd', { silent: true });
  const { length } = NOTIFS;
  expect(unread()).toBeGreaterThan(1);
  // Marks the notifications of the HR director as read. The owner still has unread ones, and on
  // coming back the list is as long as before with nothing unread.
  press('notifRead');
  personaSet('owner', { silent: true });
  expect(unread()).toBeGreaterThan(0);
  personaSet('hrd', { silent: true });
  expect([NOTIFS.length, unread()]).toEqual([length, 0]);
});

test('what was told and read outlasts a restart, with the moment when it came', async () => {
  // Asks `hears` first, which switches the user and makes sure that the notice exists before its
  // `unread` is looked up.
  const isRead = (id: string) => hears(id, 'Новость') && !NOTIFS.find(({ t }) => t === 'Новость')!.unread;
  xNotify({ t: 'Новость', d: '', route: 'portal' });
  xEvent({ ic: 'box', sev: 'ok', ch: 'ops', t: 'Дело сделано', d: '', route: 'crm' });
  expect(hears('hrd', 'Новость')).toBe(true);
  press('notifRead');
  // A deep copy, as the list itself is filled anew by the restart and would otherwise be compared
  // with itself.
  const notices = structuredClone(NOTIFS);
  S.events = [];
  vi.useRealTimers();
  // Without fake timers this moves only the date, a day ahead, while timeouts still run and the
  // restart can finish. The notice must then read as yesterday's, which proves that its own time
  // was stored.
  vi.setSystemTime(new Date(Date.now() + DAY));
  await restart();
  expect(NOTIFS).toEqual(notices);
  expect([isRead('hrd'), isRead('sales')]).toEqual([true, false]);
  expect(S.events.map(({ t }) => t)).toEqual(['Дело сделано']);
  press('notifs');
  expect(words($$('.notices .item').find((el) => words(el).includes('Новость')))).toMatch(/вчера$/);
  DB.reset();
  expect(S.events).toEqual([]);
  vi.useRealTimers();
});

const log = () => AUDIT.slice(0, 1).map(({ who, what, obj }) => [who, what, obj].join(' | '))[0];

const enter = async (id: string, persona: string) => {
  personaImpersonate({ ...admU(id)!, persona });
  $('[data-a=confirmOk]')!.click();
  await drawn();
};

test('an administrator acts under the name of a user, also on behalf of a third one, and stays known', async () => {
  const [admin, accountant, head] = ['u21', 'u17', 'u2'].map((id) => person(id).name);
  personaSet('admin', { silent: true });
  // The entry is logged under the administrator's name, and the accountant is told that somebody
  // came in as them.
  await enter('u17', 'acc');
  expect(log()).toBe(`${admin} | Вошёл от имени пользователя | ${accountant}, роль «Бухгалтер»`);
  expect(now().slice(0, 2)).toEqual(['acc', 'u17']);
  expect(NOTIFS[0]).toMatchObject({ t: 'Вход от вашего имени', d: expect.stringContaining(admin) });
  // Entering as a courier from within the first entry still names the administrator in `by`, not
  // the accountant. Ending it goes back one level, to the accountant.
  await enter('u28', 'courier');
  expect(XS.imp?.by).toBe(admin);
  press('impEnd');
  expect([...now().slice(0, 2), XS.imp?.by]).toEqual(['acc', 'u17', admin]);

  go('portal');
  // Acting as a deputy changes the role to that of the one who delegated, but the person stays the
  // accountant. The audit entry therefore names the accountant and adds the administrator behind
  // it.
  $('[data-a=delegUse]')!.click();
  expect(now().slice(0, 2)).toEqual(['cfo', 'u17']);
  xAudit('Проверил', 'счёт');
  expect(log()).toBe(`${accountant} | Проверил | счёт · вход от имени, администратор ${admin}`);
  // What the next start begins with.
  expect(store.get('persona', null)).toBe('admin');

  // The tables are read anew when another window has changed them.
  DB.load();
  // The levels are left in the reverse order: first the delegation, then the entry, which leads
  // back to the administrator's own account.
  $('#view [data-a=delegEnd]')!.click();
  expect([...now().slice(0, 2), XS.imp?.by]).toEqual(['acc', 'u17', admin]);
  $('#view [data-a=impEnd]')!.click();
  expect(now().slice(0, 2)).toEqual(['admin', 'u21']);
  expect(ME).toBe(person('u21'));
  expect(log()).toBe(`${admin} | Завершил вход от имени | ${accountant}`);
  expect(says()).toBe(`Вход от имени ${accountant} завершён`);

  // Who is a deputy already comes back as one.
  personaSet('acc', { person: person('u17'), silent: true });
  press('delegUse', { id: 'dl1' });
  xAudit('Проверил', '');
  expect(log()).toBe(`${accountant} | Проверил | по поручению ${head}`);
  // Entered from a delegation, so ending the entry has to restore the role, the person and the one
  // on whose behalf they act.
  await enter('u28', 'courier');
  press('impEnd');
  expect([...now().slice(0, 2), XS.deleg?.from]).toEqual(['cfo', 'u17', head]);
});

test('somebody from outside has a name of their own in the partner’s role', async () => {
  const user = admU('x3')!;
  personaImpersonate(user);
  $('[data-a=confirmOk]')!.click();
  // An outside user isn't taken from the employees: the person is made from the account, with the
  // organisation as the department. Loading the tables anew must not put the role's usual person
  // in their place.
  expect(ME).toMatchObject({ id: 'x3', name: user.name, email: user.email, dept: user.org });
  DB.load();
  expect(ME.name).toBe(user.name);
});

test('a partner reads who they are and keeps the second factor of their own', () => {
  personaSet('client', { silent: true });
  go('settings');
  expect($('#pane [data-save]')).toBeNull();
  expect(text('#pane .facts')).toContain(ME.name);
  // Looked up on each use, since opening the settings again draws another switch.
  const toggle = () => $('[aria-label="Двухфакторная защита"]')!;
  expect(toggle().ariaChecked).toBe('true');
  toggle().click();
  personaSet('client', { silent: true });
  go('settings');
  expect(toggle().ariaChecked).toBe('false');
});

test('the user stays the same person when the tables are filled anew', () => {
  // Copies an existing employee but clears the id, so that the new record gets one of its own and
  // the reset can be seen to remove it.
  const { id } = xCreate('employee', {
    ...person('u28'),
    id: undefined,
    name: 'Пётр Заозёрный',
    email: 'p.z@tarvik.ru',
  });
  personaSet('courier', { silent: true });
  xUpdate('employee', 'u28', { name: 'Азиз Юлдошев-Старший' });
  expect(ME.name).toBe('Азиз Юлдошев-Старший');
  DB.reset();
  // Compares by identity: after the reset `ME` has to be the very record in the refilled table,
  // not a leftover with the changed name.
  expect(ME).toBe(person('u28'));
  expect(person(id)).toBeUndefined();
  personaSet('client', { silent: true });
  const before = ME.name;
  // A partner's name comes from a contact record, so changing that contact renames the current
  // user once the tables are loaded.
  xUpdate('contact', 'ct101', { n: 'Кирилл Новый' });
  DB.load();
  expect([before, ME.name]).toEqual(['Кирилл Бессарабов', 'Кирилл Новый']);
});

test('a role is found by its title, person, company or work', () => {
  personaSet('courier', { silent: true });
  press('personaPick');
  const found = () => $$('.roles [data-id]').map(({ dataset }) => dataset.id);
  const look = (q: string) => {
    const field = $<HTMLInputElement>('.modal input')!;
    field.value = q;
    // Setting a value from code fires no event, so the input event is sent by hand, and it bubbles
    // for listeners further up.
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
  };
  expect(found()).toHaveLength(Object.keys(PER_BY()).length);
  expect(words($('.roles [data-id]:has(.heard)'))).toContain('Курьер');
  // Spaces around the query and its case don't matter, and the name of a company finds its role.
  look(' ARVELO ');
  expect(found()).toEqual(['supplier']);
  look('пусто');
  expect(text('.roles')).toBe('Роль не найденаИзмените запрос');
  look('кладовщик');
  $('.roles [data-id]')!.click();
  expect(now()[0]).toBe('picker');
  expect($('.modal')).toBeNull();
});

test('the rights of the holding’s roles are tried out by the owner alone', () => {
  personaSet('sales', { silent: true });
  // Trying out a role of the holding ends the persona and goes back to the owner's person. Taking
  // a persona in turn clears `asRole`, so the two are never in force together here.
  xRoleSet(2);
  expect([XS.persona, XS.asRole, ME.id]).toEqual([null, 2, 'u1']);
  personaSet('sales', { silent: true });
  expect(XS.asRole).toBeNull();
});
