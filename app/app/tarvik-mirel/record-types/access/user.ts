/*
 * Presents the people as accounts: role, second factor and blocking, while their personal data
 * stays read-only. Records come from PEOPLE and are saved as employees, and inviting somebody
 * opens the employee form. Blocking and unblocking go through `setBlocked`, which updates the
 * record and supplies the audit entry; `tellChange` then announces the result, so the actions
 * themselves show no message for it. Requests for a second factor leave the record's fields alone
 * and live in its history, where `isAsked` finds them.
 */
import { PEOPLE, type Person, ROLES } from '#data';
import { av, closeDrawer, confirmBox, type Markup, named, pill, toast } from '#kit';
import { type Change, can, ent, isChanged, xAudit, xForm, xLog, xMeta, xRoleSet, xUpdate } from '#records';

/**
 * The rules for the owner hang on this id: this person keeps the first role in ROLES and can't be
 * blocked.
 */
export const OWNER = 'u1';

/**
 * A record without the flag counts as active.
 */
const access = (blocked?: boolean): Markup => (blocked ? pill('Заблокирован', 'err') : pill('Активен', 'ok'));

// The people once more, as those who sign in.
ent<Person>({
  type: 'user',
  one: 'Пользователь',
  many: 'Пользователи',
  acc: 'пользователя',
  forms: ['пользователь', 'пользователя', 'пользователей'],
  g: 'm',
  nw: 'Пригласить пользователя',
  icon: 'user',
  route: 'security',
  tab: 'users',
  // Whoever is invited gets an employee's record.
  get noCreate() {
    // Being a getter, it asks for the permission at each reading, so it follows a change of role
    // instead of keeping the answer from when the type was registered.
    return !can('employee', 'create');
  },
  noDup: true,
  noImport: true,
  noDelete: true,
  noDeleteMsg: 'Пользователя нельзя удалить: заблокируйте доступ или оформите увольнение в разделе «Персонал»',

  rows: () => PEOPLE,
  persist: 'employee',
  tk: 'name',
  sub: (r) => `${r.email} · ${r.arole}`,
  lead: (r, size) => av(r.name, size),
  form: { custom: (options) => xForm('employee', undefined, options) },

  fields: [
    { k: 'name', l: 'Имя', ro: true },
    { k: 'email', l: 'Почта', t: 'email', ro: true },
    {
      k: 'arole',
      l: 'Роль доступа',
      t: 'select',
      opts: ROLES,
      req: true,
      // Works in both directions: u1 can't leave ROLES[0], and nobody else can take it. For u2,
      // ROLES[1] passes and ROLES[0] is refused. The owner's role therefore has to stay first in
      // the list.
      check(role, _, { id }) {
        if (id === OWNER && role !== ROLES[0]) return 'Холдинг не может остаться без владельца';
        return role === ROLES[0] && id !== OWNER ? 'Владелец в холдинге может быть только один' : undefined;
      },
    },
    { k: 'tfa', l: 'Двухфакторная защита', t: 'bool', on: 'Включена', off: 'Выключена' },
    {
      k: 'blocked',
      l: 'Доступ',
      t: 'bool',
      on: 'Заблокирован',
      off: 'Активен',
      seg: true,
      fmt: access,
      // Covers the field in the form; the block action is hidden for the owner by a condition of
      // its own.
      check: (blocked, _, { id }) => (blocked && id === OWNER ? 'Владельца нельзя заблокировать' : undefined),
    },
    { k: 'lastIn', l: 'Последний вход', ro: true },
    { k: 'biz', l: 'Бизнес', t: 'biz', ro: true },
  ],

  cols: [
    { k: 'name', r: (r) => named(av(r.name, 30), r.name, r.email) },
    'arole',
    'biz',
    { k: 'tfa', r: (r) => (r.tfa ? pill('Включена', 'ok') : pill('Нет', 'warn')) },
    { k: 'blocked', r: (r) => access(r.blocked) },
    'lastIn',
  ],
  views: [
    { id: 'no2fa', l: 'Без 2FA', icon: 'alert', f: (r) => !r.tfa },
    { id: 'adm', l: 'Администраторы', f: (r) => ROLES.indexOf(r.arole!) < 2 },
  ],

  acts: [
    { l: 'Потребовать 2FA', icon: 'shield', primary: true, when: (r) => !r.tfa, run: demandTfa },
    {
      l: 'Посмотреть как этот пользователь',
      icon: 'eye',
      // A role is passed on as its position in ROLES, so the order of that list matters here as
      // well.
      run(r) {
        closeDrawer();
        xRoleSet(ROLES.indexOf(r.arole!));
      },
    },
    { l: 'Заблокировать', icon: 'ban', danger: true, when: (r) => !r.blocked && r.id !== OWNER, run: block },
    {
      l: 'Разблокировать',
      icon: 'unlock',
      when: (r) => !!r.blocked,
      // Unblocking happens at once, while blocking asks for confirmation first.
      run: (r) => setBlocked(r, false),
    },
  ],

  onUpdate: tellChange,
});

/** What the audit log says of a block, and of its end. */
export const blockEntry = (name: string, blocked: boolean) =>
  [`${blocked ? 'Заблокировал' : 'Разблокировал'} пользователя`, name, blocked ? 'warn' : 'info'] as const;

/**
 * Takes no more than an id and a name, so a caller needn't have the whole person. The result of
 * the update is handed back.
 */
export const setBlocked = ({ id, name }: Pick<Person, 'id' | 'name'>, blocked: boolean) =>
  xUpdate('user', id, { blocked }, { entry: blockEntry(name, blocked) });

/**
 * A missing flag is read as restored access, like in `access`.
 */
export function tellBlocked(name: string, blocked?: boolean): void {
  if (blocked) toast(`Доступ заблокирован, все сеансы ${name} завершены`, 'warn');
  else toast('Доступ восстановлен');
}

/** Says what a change of somebody's access means for them. */
function tellChange({ name, arole, blocked }: Person, changes: Change[]): void {
  // Looks at what changed, not at the current values: turning `tfa` on says nothing here, and
  // changing role and block together gives two messages.
  if (isChanged(changes, 'arole')) toast(`Права обновлены: ${name} — «${arole}». Сеансы получат новые права за минуту`, 'info');
  if (isChanged(changes, 'blocked')) tellBlocked(name, blocked);
}

/**
 * Both the text of the history entry and the mark by which `isAsked` knows it. With new wording,
 * requests already logged would no longer be recognised. The search stops at the first entry that
 * is this text or a change of `tfa`, so it counts on the newest coming first.
 */
const ASKED = 'Отправлено требование включить 2FA';

/** Asks somebody to turn the second factor on. */
export function askForTfa({ id, name }: Pick<Person, 'id' | 'name'>, deed = 'Потребовал включить 2FA'): void {
  // The history entry is what `isAsked` reads; the audit log gets the caller's wording of the
  // deed.
  xLog('user', id, ASKED);
  xAudit(deed, name);
}

/** Whether somebody has been asked for it since it was changed last. */
export const isAsked = ({ id }: Person): boolean =>
  xMeta('user', id).h.find(({ f, text }) => f === 'tfa' || text === ASKED)?.text === ASKED;

/**
 * Leaves `tfa` as it is, so the action is still offered after a request.
 */
function demandTfa(r: Person): void {
  askForTfa(r);
  toast(`${r.name} не сможет войти без 2FA после следующего входа`, 'info');
}

function block(r: Person): void {
  confirmBox({
    title: `Заблокировать ${r.name}?`,
    text: 'Все сеансы завершатся, вход станет невозможен. Данные и задачи сохранятся.',
    ok: 'Заблокировать',
    danger: true,
    // Nothing is written until the dialog is confirmed.
    onOk: () => setBlocked(r, true),
  });
}
