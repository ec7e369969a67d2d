/*
 * Registers the employee type, to which other records are tied by name and not by id: heads, tasks
 * and deals all hold the name itself. That is why the name must be unique and why `onUpdate`
 * passes a new name on through `xRenamePerson`. For a new person `prep` fills the gaps and adds
 * the account, then `onCreate` announces the invitation. The checks on mail and head look up the
 * stored record by id, so they can tell an edit from a new entry.
 */
import { BIZ_BY, CITIES, DEALS, DEPTS, MAIL, ME, newAccount, PEOPLE, type Person, PST, TASKS, WORK_MODES } from '#data';
import { av, confirmBox, digits, html, inFull, type Markup, named, pillOf, S, tag, toast, untilNextUser } from '#kit';
import { can, ent, guard, inRecords, xGet, xLog, xNew } from '#records';
import { xRenamePerson } from '#records/global/rename-person.ts';
import { toChat } from '#shell';
import { hrHead, isUnder } from './heads.ts';
import { xOffboard } from './offboarding.ts';
import { accessTab, goalsTab, leaveTab, personOverview, requestsOf } from './person-card.ts';
import { hiddenSalary } from './salary.ts';

const SKILLS = ['Go', 'React', 'Swift', 'Kotlin', 'SQL', 'Переговоры', '1С', 'Figma'];

/**
 * A string, since `since` is a text field whose check tests for four digits.
 */
export const thisYear = (): string => String(new Date().getFullYear());

/** The holding can't do without its founder, nor the page without its user. */
const stays = ({ id }: Person): boolean => id === 'u1' || id === ME.id;

// Renaming `card`, `ownMail`, `otherHead` or `resetAccess` is harmless, but they have to stay
// function declarations: this call reads `card` and the others while it runs, before their place
// in the module is reached.
ent<Person>({
  type: 'employee',
  one: 'Сотрудник',
  many: 'Сотрудники',
  acc: 'сотрудника',
  forms: ['сотрудник', 'сотрудника', 'сотрудников'],
  g: 'm',
  icon: 'user',
  route: 'hr',
  tab: 'people',

  rows: () => PEOPLE,
  newId: 'u',
  append: true,
  tk: 'name',
  sub: (r) => `${r.role} · ${r.dept}`,
  lead: (r, size) => av(r.name, size),
  // An empty string falls back to the HR head too, not just a missing value, so somebody without a
  // head still has an owner.
  owner: (r) => r.mgr || hrHead(),
  bizK: 'biz',
  noDelete: stays,
  noDeleteMsg: 'Основателя и самого себя удалить нельзя',

  fields: [
    { k: 'name', l: 'Имя и фамилия', req: true, max: 80, uniq: true, sect: 'Профиль' },
    { k: 'role', l: 'Должность', req: true, max: 80 },
    { k: 'dept', l: 'Отдел', t: 'select', opts: DEPTS, req: true, def: 'IT' },
    { k: 'biz', l: 'Бизнес', t: 'biz', def: () => S.biz },
    { k: 'mgr', l: 'Руководитель', t: 'user', check: otherHead },
    { k: 'city', l: 'Город', t: 'select', opts: CITIES, def: 'Москва' },

    { k: 'email', l: 'Рабочая почта', t: 'email', req: true, uniq: true, check: ownMail, sect: 'Контакты' },
    { k: 'ph', l: 'Телефон', t: 'phone' },
    { k: 'status', l: 'Статус', t: 'select', opts: PST, ro: true, detail: false, def: 'offline' },

    {
      k: 'iin',
      l: 'ИНН',
      t: 'bin',
      ph: '12 цифр',
      // The length is taken after `digits`, so it is the digits that count. The 10-digit number of
      // an organisation is refused.
      check: (inn) => (digits(inn).length === 12 ? undefined : 'У сотрудника ИНН физлица — 12 цифр'),
      hint: 'ИНН физлица — 12 цифр, проверим контрольные цифры и сведения в ФНС',
      sect: 'Оформление',
    },
    { k: 'contract', l: 'Договор', t: 'select', opts: ['Трудовой договор', 'ГПХ', 'Стажировка'], def: 'Трудовой договор' },
    { k: 'mode', l: 'Формат работы', t: 'select', opts: WORK_MODES, def: 'Офис' },
    {
      k: 'since',
      l: 'В компании с',
      max: 4,
      def: thisYear,
      // The anchors make it exactly four digits: "2024" passes, "24" and "2024 г." don't.
      check: (year) => (/^\d{4}$/.test(year) ? undefined : 'Год в формате 2026'),
    },
    {
      k: 'salary',
      l: 'Оклад в месяц',
      t: 'money',
      min: 0,
      sens: true,
      csv: false,
      sum: false,
      // The amount goes through `hiddenSalary` together with the name, here and in the list column
      // alike. Any further place that shows a salary has to do the same, or it would bypass that
      // step.
      fmt: (sum, { name }) => hiddenSalary(name, sum, inFull),
    },

    {
      k: 'vac',
      l: 'Дней отпуска доступно',
      t: 'number',
      min: 0,
      def: 24,
      adv: true,
      // An approved leave of the type 'vac' takes its days from this field, through `adds` in the
      // leave type. The text names what is left.
      short: (left, { name }) => `${name}: доступно только ${left} дн. отпуска`,
    },
    { k: 'skills', l: 'Навыки', t: 'tags', sugg: SKILLS, adv: true },
  ],

  searchPh: 'Имя, должность, отдел или навык',
  cols: [
    { k: 'name', r: (r) => named(av(r.name, 30), r.name, r.role) },
    'dept',
    'biz',
    'status',
    'city',
    { k: 'email', hide: true },
    { k: 'ph', hide: true },
    { k: 'mgr', hide: true },
    { k: 'mode', hide: true },
    { k: 'salary', hide: true, r: ({ name, salary }) => hiddenSalary(name, salary, inFull, true) },
  ],
  sort: { k: 'name', dir: 'asc' },
  views: [
    { id: 'it', l: 'IT', f: (r) => r.dept === 'IT' },
    { id: 'sales', l: 'Продажи', f: (r) => r.dept === 'Продажи' },
    { id: 'online', l: 'В сети', f: (r) => r.status === 'online' },
    { id: 'remote', l: 'Удалённо', f: (r) => r.mode === 'Удалённо' },
  ],
  createBtn: 'Пригласить',
  card,

  acts: [
    { l: 'Написать', icon: 'msg', primary: true, when: ({ id }) => !!toChat(id), run: ({ id }) => toChat(id)?.() },
    { l: 'Оформить отсутствие', makes: 'leave', icon: 'cal', primary: true, run: (r) => xNew('leave', { who: r.name }) },
    { l: 'Поставить задачу', makes: 'task', icon: 'listtodo', run: (r) => xNew('task', { who: r.name }) },
    { l: 'Сбросить пароль и 2FA', icon: 'key', when: (r) => can('user', 'edit', r), run: resetAccess },
    { l: 'Уволить', icon: 'logout', danger: true, when: (r) => !stays(r), run: xOffboard },
  ],

  prep(r, mode) {
    // Without this return every edit would set the person offline and assign the account fields
    // anew.
    if (mode === 'update') return;
    r.status = 'offline';
    r.since ||= thisYear();
    r.salary ||= 0;
    // A balance of 0 days is a real value and stays, hence `??=`; the year and the salary above
    // use `||=`, so an empty string is filled in as well.
    r.vac ??= 24;
    // This comes last: `newAccount` sees the record with its defaults in place, and its values
    // replace those of the same keys.
    Object.assign(r, newAccount(r));
  },
  onCreate({ email, dept }, { quiet }) {
    const text = `Приглашение отправлено на ${email}. Mirel выдал доступы по роли «${dept}»`;
    // The text is put together before the wait, so it names the address and department as they
    // were on creation.
    if (!quiet) setTimeout(untilNextUser(toast), 500, text, 'info');
  },
  onUpdate(_, changes, { quiet }) {
    const name = changes.find(({ k }) => k === 'name');
    // The renaming runs even when the update is quiet; only the message is held back. It is also
    // left out when no other place held the name.
    const places = name ? xRenamePerson(String(name.from), String(name.to)) : 0;
    if (places && !quiet) toast(`Имя обновлено ещё в ${inRecords(places)}: сделки, задачи, заявки`, 'info');
  },

  overview: personOverview,
  dtabs: [
    { id: 'goals', l: 'Цели', r: goalsTab },
    { id: 'leave', l: 'Отпуска', r: leaveTab, n: (r) => requestsOf(r).length },
    { id: 'access', l: 'Доступы', r: accessTab },
  ],
  // All three lists compare names, so they would lose their rows if a rename didn't reach the
  // related records. A task added from here starts with this person as its `who`.
  related: (r) => [
    { t: 'employee', l: 'Подчинённые', rows: PEOPLE.filter(({ mgr }) => mgr === r.name) },
    { t: 'task', rows: TASKS.filter(({ who }) => who === r.name), add: { who: r.name } },
    { t: 'deal', rows: DEALS.filter(({ owner }) => owner === r.name) },
  ],

  createLbl: 'Пригласить',
  formSub: 'Сотрудник получит письмо с приглашением и доступами по роли',
  anew: ['ph', 'iin', 'since', 'salary', 'vac'],
  file: 'сотрудники',
  dupKey: 'email',
  // A tax number is taken over only with 12 characters; a 10-character one leaves the field empty,
  // as the check of `iin` would refuse it. The default city applies only when none was found.
  ai: ({ person, email, phone, city = 'Москва', bin }) => ({
    name: person,
    email,
    ph: phone,
    city,
    iin: bin?.length === 12 ? bin : '',
  }),
});

/** A colleague may keep an address of another domain. */
function ownMail(email: string, _: Person, { id }: { id?: string }): string | undefined {
  // Case and outer spaces don't matter. The @ is part of the comparison, so a longer domain that
  // merely ends in the same letters doesn't pass.
  const isOwn = email.trim().toLowerCase().endsWith(`@${MAIL}`);
  return isOwn || email === xGet('employee', id)?.email ? undefined : `Нужна корпоративная почта @${MAIL}`;
}

/** Nobody reports to themselves, nor to who reports to them. */
function otherHead(mgr: string, _: Person, { id }: { id?: string }): string | undefined {
  // The stored name is used, not the one being typed, because the heads in `PEOPLE` still refer to
  // it. If A heads B and B heads C, then C can't become the head of A: `isUnder` walks C, B, A and
  // finds the name. A new person has no stored name and nobody below them, so the check passes.
  const name = xGet('employee', id)?.name;
  return name && isUnder(mgr, name) ? 'Так сотрудник подчинялся бы сам себе' : undefined;
}

function card(r: Person): Markup {
  // A `biz` that isn't a key of `BIZ_BY` is shown as the holding itself.
  return html`
    ${named(av(r.name, 40), r.name, r.role)}
    <div class="row">${pillOf(PST, r.status)}${tag(r.dept)}</div>
    <div class="row muted"><span class="grow">${r.city}</span>${BIZ_BY[r.biz]?.name ?? 'Холдинг'}</div>`;
}

function resetAccess(r: Person): void {
  const { id, name, email } = r;
  confirmBox({
    title: 'Сбросить пароль и 2FA?',
    text: `${name} получит письмо со ссылкой. Все активные сеансы завершатся.`,
    ok: 'Сбросить',
    danger: true,
    onOk() {
      // The right is asked for again on confirmation, since the action's `when` was evaluated
      // before the box opened. If it is refused, nothing is logged and no message appears.
      if (!guard('user', 'edit', r)) return;
      xLog('employee', id, 'Сброшены пароль и 2FA, сеансы завершены');
      toast(`Письмо для сброса отправлено на ${email}`);
    },
  });
}
