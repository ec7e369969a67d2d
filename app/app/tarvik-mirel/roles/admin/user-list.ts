/*
 * Draws the table of accounts with its search, filters and step-by-step loading, and answers the
 * clicks on them. The filter and the search text live in the shared state, the number of visible
 * rows in this module. Any change of filter or text goes through one function that puts the number
 * of rows back to the start; the caller then redraws or moves to the page. The menus for role and
 * actions come from two modules that are imported for the actions they register.
 */
import {
  A,
  av,
  btn,
  chips,
  counter,
  eachUser,
  empty,
  findHTML,
  fmx,
  html,
  ibtn,
  type Markup,
  named,
  panel,
  pill,
  pillOf,
  S,
  type Status,
  tableHTML,
} from '#kit';
import { changeButton, mayChange } from '#records';
import { go, refresh } from '#shell';
import './user-menu.ts';
import './user-role.ts';
import { pName, type User } from './users.ts';
import { isExpired } from './waiting.ts';

/**
 * Adds two keys to the type of the shared state. Their starting values are set by the `eachUser`
 * callback further down.
 */
declare module '#kit/state/state.ts' {
  interface State {
    /** Which accounts the console shows, and what is searched for among them. */
    admF: string;
    admQ: string;
  }
}

/** So many accounts are shown at first, and with each click so many more. */
const STEP = 100;
/**
 * Has no value until `choose` has run, and the table is cut by it, so `choose` must come before
 * the first drawing.
 */
let most: number;

/** Chooses what is shown, from the top again. */
function choose(wanted: { admF?: string; admQ?: string }): void {
  // A key that isn't passed keeps its value: a new filter alone leaves the search text in place.
  Object.assign(S, wanted);
  most = STEP;
}
eachUser(() => choose({ admF: 'all', admQ: '' }));

export const ACCOUNT_ST: Status<User['st']>[] = [
  ['active', 'Активен', 'ok'],
  ['invited', 'Приглашён', 'info'],
  ['blocked', 'Заблокирован', 'err'],
];

/**
 * The same tests select the rows and feed the counters on the chips. The counters run over all
 * accounts, so they don't move while somebody is searching.
 */
const FILTERS: [id: string, label: string, has: (user: User) => boolean][] = [
  ['all', 'Все', () => true],
  ['staff', 'Сотрудники', ({ kind }) => kind === 'staff'],
  ['field', 'Полевые', ({ kind }) => kind === 'field'],
  ['client', 'Клиенты', ({ kind }) => kind === 'client'],
  ['supplier', 'Поставщики', ({ kind }) => kind === 'supplier'],
  ['no2fa', 'Без 2FA', ({ tfa }) => !tfa],
  ['invited', 'Приглашены', ({ st }) => st === 'invited'],
  ['blocked', 'Заблокированы', ({ st }) => st === 'blocked'],
];

function found(users: User[]): User[] {
  // There is no fallback for an unknown filter, so whoever sets `S.admF` has to use an id from
  // `FILTERS`.
  const [, , has] = FILTERS.find(([id]) => id === S.admF)!;
  // A search of blanks alone is empty after trimming and matches everybody. The fields are joined
  // with blanks below, so a text may also run from the end of one into the next.
  const text = S.admQ.trim().toLowerCase();
  return users.filter(
    (user) => has(user) && `${user.name} ${user.email} ${user.org} ${pName(user.persona)}`.toLowerCase().includes(text),
  );
}

/** What stands there in a small window, where it has no column of its own. */
const folded = (text: string): Markup => html`<small class="folded">${text}</small>`;

/**
 * The button shows the persona, which can be changed here; the small text `role` is the job.
 */
const roleCell = ({ id, name, persona, role, org }: User): Markup =>
  html`${changeButton('admin', pName(persona), { cls: 'xs cut', after: 'chevd', a: 'admRole', data: { id }, about: name, attrs: html` aria-haspopup="menu"` })}<small class="extra">${role}</small>${folded(org)}`;

const tools = ({ id, name, st }: User): Markup => {
  const options = { data: { id }, about: name, s: 16, cls: 'ghost sm' };
  // The menu offers it as well, where there is little room.
  const second = { ...options, cls: 'ghost sm extra' };
  return html`<div class="acts">
    ${st !== 'blocked' && ibtn('login', 'admAs', 'Войти от имени', second)}
    ${ibtn('more', 'admMore', 'Действия', { ...options, attrs: html` aria-haspopup="menu"` })}
  </div>`;
};

/**
 * An expired invitation still has the state 'invited', so the expiry is asked first. One sent
 * eight days ago shows the warning, one sent six days ago the usual state.
 */
const status = (user: User): Markup => (isExpired(user) ? pill('Ссылка истекла', 'warn') : pillOf(ACCOUNT_ST, user.st));

const table = (users: User[]): Markup =>
  tableHTML(
    [
      {
        l: 'Пользователь',
        r: ({ name, email }) => named(html`<span class="extra">${av(name, 30)}</span>`, name, email),
      },
      { l: 'Роль в системе', w: 238, r: roleCell },
      { l: 'Организация', cls: 'extra', w: 156, k: 'org' },
      { l: '2FA', w: 108, r: ({ tfa }) => (tfa ? pill('Включена', 'ok') : pill('Нет', 'warn')) },
      { l: 'Статус', w: 146, r: (user) => html`${status(user)}${folded(user.last)}` },
      { l: 'Последний вход', cls: 'extra', w: 132, r: ({ last }) => html`<span class="muted">${last}</span>` },
      ...(mayChange('admin') ? [{ l: '', w: 80, r: tools }] : []),
    ],
    users,
    { cls: 'roomy fixed', row: ({ st }) => html`${st === 'blocked' && html`class="muted"`}` },
  );

/** Everybody who can sign in. */
export function accounts(users: User[]): Markup {
  // The cut to `most` comes after the filtering, so the totals stay right. With 250 hits the table
  // shows 100 and the foot says 100 of 250; after two clicks the limit is 300 and the foot
  // disappears.
  const shown = found(users);
  return html`<div class="toolbar">
      ${findHTML(S.admQ, 'Имя, почта, организация или роль', { in: 'admQ' }, 'Поиск пользователей', S.admQ.trim() ? shown.length : undefined)}
      ${chips(
        FILTERS.map(([id, label, has]) => [id, html`${label}${counter(users.filter(has).length)}`]),
        S.admF,
        'admFilter',
      )}
    </div>
    ${panel(null, shown.length ? table(shown.slice(0, most)) : empty('users', 'Никого не нашли'), {
      flush: true,
      foot:
        shown.length > most &&
        html`<span class="muted num grow">${fmx(most)} из ${fmx(shown.length)}</span>${btn('Показать ещё', { cls: 'sm', a: 'admNext' })}`,
    })}`;
}

A.admQ = ({ value }: HTMLInputElement) => {
  // The text is kept as typed, and only the search trims it, so a blank between two words isn't
  // lost while typing.
  choose({ admQ: value });
  refresh();
};

A.admNext = () => {
  // Raises the limit directly, because `choose` would put it back to the first step.
  most += STEP;
  refresh();
};

/** Opens the list with one kind of accounts, all of them, whatever was looked for there last. */
export function showAccounts(admF: string): void {
  choose({ admF, admQ: '' });
  go('admin', 'users');
}

A.admFilter = ({ dataset: { v = 'all' } }) => {
  // From any other page the search text is cleared, so the whole kind is listed. Within the list
  // it stays, and a chip narrows the present search.
  if (S.route !== 'admin' || S.tab !== 'users') return showAccounts(v);
  choose({ admF: v });
  refresh();
};
