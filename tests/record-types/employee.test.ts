/*
 * Checks what happens to people and to the work tied to them. Someone who leaves hands open work
 * to a chosen heir and goes to the trash, while written posts keep their author and the reporting
 * lines must not form a loop. The founder and the current user can't be dismissed or deleted,
 * entries are checked field by field, and a salary stays hidden until it is asked for. Forms are
 * filled in the top modal and confirmed by its last footer button, so each test has to end with
 * the modals closed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AUDIT, DEALS, INCIDENTS, ME, PEOPLE, type Person, POSTS, PROJECTS, person as personOf, TASKS, TICKETS } from '#data';
import { $, A, closeDrawer, closeModal, DRAWER, dateStr, element, html, type MenuItem, topModal } from '#kit';
import '#record-types/crm/deal.ts';
import '#record-types/content/post.ts';
import '#record-types/projects/project.ts';
import '#record-types/projects/task.ts';
import '#record-types/staff/employee.ts';
import { xOffboard } from '#record-types/staff/offboarding.ts';
import '#record-types/support/ticket.ts';
import '#record-types/technology/incident.ts';
import {
  ENT,
  formOf,
  type Row,
  TRASH,
  xActs,
  xAskDelete,
  xCheck,
  xCreate,
  xl,
  xMeta,
  xOpen,
  xPickItems,
  xRead,
  xSearchText,
  xSet,
  xUpdate,
} from '#records';
import { said } from './by-hand.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  while (topModal()) closeModal(true);
  $('.toasts')?.replaceChildren();
});

const form = () => formOf(topModal()!)!;
const confirm = () => $('footer .btn:last-child', topModal()!)!.click();
/**
 * The number of people makes name and address unique, as new people are added to the list.
 */
const person = (values: Partial<Person> = {}): Person => {
  const n = PEOPLE.length;
  return xCreate('employee', { name: `Новичок ${n}`, role: 'Стажёр', dept: 'IT', email: `n${n}@tarvik.ru`, ...values });
};

test('whoever leaves hands deals and tasks over, and their histories tell of it', () => {
  // The manager doesn't exist, so the form can't suggest that person as heir and falls back on the
  // first one in the list.
  const leaver = person({ mgr: 'Тот, кого уже нет' });
  const [deal, task] = [DEALS[3], TASKS[3]];
  xUpdate('deal', deal.id, { owner: leaver.name });
  xUpdate('task', task.id, { who: leaver.name });

  xOffboard(leaver);
  expect(xRead(form())).toMatchObject({ to: PEOPLE[0].name, date: dateStr(14) });
  // The leaver was created last, so cutting off the last name gives the expected choices:
  // everybody else.
  expect(xPickItems(form().fields.to!).map(({ v }) => v)).toEqual(PEOPLE.slice(0, -1).map(({ name }) => name));
  // Without a day the form is refused, and the person stays.
  xSet(form(), 'date', '');
  confirm();
  expect(PEOPLE).toContain(leaver);
  xSet(form(), 'date', dateStr(3));
  xSet(form(), 'to', PEOPLE[4].name);
  confirm();

  expect([deal.owner, task.who]).toEqual([PEOPLE[4].name, PEOPLE[4].name]);
  // The change of owner is written into the deal's history with the former name.
  expect(xMeta('deal', deal.id).h[0]).toMatchObject({ k: 'upd', f: 'owner', from: leaver.name });
  expect(PEOPLE).not.toContain(leaver);
  expect(TRASH[0].r).toBe(leaver);
  // The entry about leaving is the second one, as a newer entry stands before it.
  expect(TRASH[0].m!.h[1].text).toContain(`Увольнение оформлено на ${dateStr(3)}, по собственному желанию`);
  expect(said().at(-1)).toContain(`Передано 2 дела — ${PEOPLE[4].name}`);
});

test('all that somebody takes care of goes on with others, and what they have written stays theirs', () => {
  const leaver = personOf('u10');
  const heir = personOf('u12');
  // These build a chain: the deputy reports to the leaver, the helper to the deputy, and the
  // helper will be the heir.
  const [deputy, helper, other] = [person(), person(), person({ mgr: leaver.name })];
  xUpdate('employee', deputy.id, { mgr: leaver.name });
  xUpdate('employee', helper.id, { mgr: deputy.name });
  const [project, incident, ticket, post] = [PROJECTS[0], INCIDENTS[0], TICKETS[0], POSTS[0]];
  xUpdate('project', project.id, { owner: leaver.name });
  xUpdate('incident', incident.id, { who: leaver.name });
  xUpdate('ticket', ticket.id, { who: leaver.name });
  xUpdate('post', post.id, { au: leaver.name });

  xOffboard(leaver);
  xSet(form(), 'to', helper.name);
  confirm();
  expect([project.owner, incident.who, post.au]).toEqual([helper.name, helper.name, leaver.name]);
  // Only some answer customers.
  expect(ticket.who).toBe(personOf('u11').name);
  // The heir takes over the other colleague, but can't lead the deputy, who is the heir's own
  // manager; that would be a loop. So the deputy moves up to the leaver's manager.
  expect([other.mgr, deputy.mgr, helper.mgr]).toEqual([helper.name, leaver.mgr, deputy.name]);
  // Looks through the fields of these types that refer to a person, so a newly added field that
  // the handover forgets is caught here.
  for (const { type, rows, fields } of [ENT.deal!, ENT.task!, ENT.project!, ENT.incident!, ENT.ticket!, ENT.employee!])
    for (const { k } of fields.filter(({ t, ref }) => t === 'user' || ref === 'employee'))
      expect(
        rows().filter((r) => r[k] === leaver.name),
        `${type}.${k}`,
      ).toEqual([]);

  // The same loop is refused when a manager is entered by hand, while somebody outside the chain
  // is accepted.
  expect(xCheck(ENT.employee!.F.mgr!, helper.name, {}, { t: 'employee', mode: 'edit', id: deputy.id })).toBeTruthy();
  expect(xCheck(ENT.employee!.F.mgr!, heir.name, {}, { t: 'employee', mode: 'edit', id: deputy.id })).toBe('');
});

test('the founder and the current user stay, also among others that are deleted', () => {
  const actions = (r: Person) => xActs('employee', r as unknown as Row).map((line) => (line as MenuItem & { label: string }).label);
  expect(ME.id).toBe('u1');
  expect(actions(PEOPLE[1])).toEqual(expect.arrayContaining(['Уволить', 'Удалить']));
  expect(actions(ME)).not.toContain('Уволить');
  expect(actions(ME)).not.toContain('Удалить');
  // The deletion is refused even when it is called directly, not through the menu.
  xAskDelete('employee', ME.id);
  expect(said()).toEqual(['Основателя и самого себя удалить нельзя']);

  const other = person();
  // A mixed selection is not refused as a whole: the protected person is passed over and the other
  // one is deleted.
  xl('employee').sel = new Set([ME.id, other.id]);
  // The handler reads the record type from the element it is given, so a bare one with that
  // attribute will do.
  A.xlBulkDel!(element(html`<i data-t="employee"></i>`));
  confirm();
  expect(PEOPLE).toContain(ME);
  expect(PEOPLE).not.toContain(other);
});

// A row holds the field, the value, the expected message and perhaps the id of an existing person,
// which switches the check from creating to editing. Case doesn't matter in addresses, and the
// company's domain must stand at the very end, not somewhere inside.
test.each<[keyof Person, string, string, string?]>([
  ['email', 'n.novak@Tarvik.RU', ''],
  ['email', 'n.novak@tarvik.ru.example.com', 'Нужна корпоративная почта @tarvik.ru'],
  ['email', 'R.LADYNIN@tarvik.ru', 'Уже есть: «Роман Ладынин»'],
  // A colleague has an address of another domain, and keeps it.
  ['email', 'b.normatov@tarvik-staff.ru', '', 'u31'],
  ['email', 'bakhtiyar@tarvik-staff.ru', 'Нужна корпоративная почта @tarvik.ru', 'u31'],
  ['iin', '7707083893', 'У сотрудника ИНН физлица — 12 цифр'],
  ['iin', '770291914296', ''],
  ['since', '26 г', 'Год в формате 2026'],
  ['name', 'Роман Ладынин', 'Уже есть: «Роман Ладынин»'],
])('%s "%s": %s', (k, value, message, id) => {
  expect(xCheck(ENT.employee!.F[k]!, value, {}, { t: 'employee', mode: id ? 'edit' : 'create', id })).toBe(message);
});

test('a new colleague goes behind all others, and may sign in', () => {
  const r = person({ since: '' });
  expect(PEOPLE.at(-1)).toBe(r);
  // The empty year is filled with the current one.
  expect(r).toMatchObject({ status: 'offline', since: String(new Date().getFullYear()), salary: 0, blocked: false });
});

test('a salary is shown only to those who ask, and that is written down', () => {
  const r = person({ salary: 1_234_567 });
  xOpen('employee', r.id);
  // Cuts out the data-v attributes and the spaces between digit groups, so the amount can be
  // compared as plain digits.
  const seen = () => DRAWER!.innerHTML.replace(/data-v="[^"]*"/g, '').replace(/\s|&nbsp;/g, '');
  expect(seen()).not.toContain('1234567');
  // The search text leaves the salary out, or a search for the number would reveal whose it is.
  expect(xSearchText('employee', r as unknown as Row)).not.toContain('1234567');
  $('[data-a=xSens]', DRAWER!)!.click();
  expect(seen()).toContain('1234567₽');
  // Revealing the amount leaves an entry in the audit log, at the level of a warning.
  expect(AUDIT[0]).toMatchObject({ what: 'Просмотрел оклад', obj: 'Карточка сотрудника', sev: 'warn' });
  closeDrawer();
});
