/*
 * Builds the start page of the administration console from the accounts handed to it: key figures,
 * matters that need attention, audit rows, persona groups and sign-ins by device. Everything is
 * markup without state of its own, so each call reflects the accounts and records of that moment.
 * One test for missing 2FA serves both the figure and the call to attention, which keeps the two
 * numbers equal. The rows lead on through links or named actions, and the actions for the desk
 * queues are registered at the end.
 */
import { AUDIT } from '#data';
import {
  A,
  btn,
  count,
  type Data,
  hbars,
  html,
  ic,
  item,
  kpi,
  type Markup,
  type Piece,
  panel,
  S,
  type Tone,
  tile,
} from '#kit';
import { auditFace } from '#modules/security/audit.ts';
import { xRows } from '#records';
import { go, link } from '#shell';
import { PERSONA_GROUPS } from '../personas/persona.ts';
import { PERSONAS } from '../personas/personas.ts';
import { formerEmployee } from './former-employee.ts';
import { isPartner, type User } from './users.ts';
import { accessRequests, isInvited } from './waiting.ts';

/**
 * An invited or blocked account isn't counted, even if it has no 2FA.
 */
const lacksTfa = ({ tfa, st }: User): boolean => !tfa && st === 'active';

/** Whether somebody is at work now. */
const isIn = ({ person, st, online, last }: User): boolean =>
  st !== 'blocked' && (person ? !!online : last.includes('сегодня'));

function figures(users: User[]): Markup {
  const outside = users.filter(isPartner).length;
  // The share is taken of all accounts, invited and blocked ones too: 45 of 60 with 2FA give 75.
  const secured = Math.round((users.filter(({ tfa }) => tfa).length / users.length) * 100);
  return html`<div class="kpis">
    ${kpi({ label: 'Учётных записей', value: users.length, dl: `${outside} внешних: клиенты и поставщики`, icon: 'users', data: link('admin', 'users') })}
    ${kpi({ label: 'Сейчас в системе', value: users.filter(isIn).length, dl: 'на ПК и в приложениях', icon: 'monitor' })}
    ${kpi({ label: 'Двухфакторная защита', value: `${secured}%`, dl: `${users.filter(lacksTfa).length} без 2FA`, icon: 'shield' })}
  </div>`;
}

/**
 * The arrow is drawn only together with an action, so a row that leads nowhere doesn't look as if
 * it could be opened.
 */
const call = (icon: string, tone: Tone, title: string, text: string, action?: Data): Markup =>
  item(html`${tile(icon, tone)}<div><b>${title}</b><small>${text}</small></div>${action && ic('chevr', 16)}`, action);

/**
 * Of five texts the first three are joined; a list of up to three passes whole.
 */
const firstOf = (texts: string[]): string => texts.slice(0, 3).join(', ');

/** What an administrator has to see to. */
function calls(users: User[]): Piece[] {
  const requests = accessRequests();
  const open = users.filter(lacksTfa).length;
  const guests = users.filter(isInvited);
  // A licence is named from three spare seats on: 50 seats with 47 in use count, with 48 in use
  // they don't.
  const idle = xRows('license').filter(({ seats, used }) => seats - used > 2);
  // An entry whose condition fails is `false` instead of markup, so a quiet matter takes no row.
  // The order here is the order in the panel.
  return [
    requests.length > 0 &&
      call(
        'key',
        'warn',
        `${count(requests.length, 'запрос', 'запроса', 'запросов')} доступа`,
        firstOf(requests.map(({ who }) => who)),
        { a: 'admAccQueue' },
      ),
    open > 0 &&
      call(
        'shield',
        'warn',
        `${count(open, 'пользователь', 'пользователя', 'пользователей')} без 2FA`,
        'Политика требует 2FA для всех: войти они смогут только после настройки',
        { a: 'admFilter', v: 'no2fa' },
      ),
    guests.length > 0 &&
      call(
        'mail',
        'info',
        count(guests.length, 'приглашение не принято', 'приглашения не приняты', 'приглашений не принято'),
        guests.map(({ name, org }) => `${name}, ${org}`).join('; '),
        { a: 'admFilter', v: 'invited' },
      ),
    idle.length > 0 &&
      call(
        'wallet',
        'info',
        'Неиспользуемые лицензии',
        firstOf(idle.map(({ n, seats, used }) => `${n}: ${seats - used}`)),
        link('itdesk', 'licenses'),
      ),
    formerEmployee(),
  ];
}

/** Which personas there are, and how many people work in them. */
function groups(users: User[]): Markup[] {
  return PERSONA_GROUPS.map((group) => {
    const roles = PERSONAS.filter(({ grp }) => grp === group);
    // Personas are matched to accounts by id, so a title can change without touching the count.
    const ids = new Set(roles.map(({ id }) => id));
    const n = users.filter(({ persona }) => ids.has(persona)).length;
    // A group without personas still gets its row, with the general icon and 0 people.
    return item(
      html`${tile(roles[0]?.icon ?? 'users')}<div><b>${group}</b><small>${roles.map((role) => role.n).join(', ')}</small></div><span class="muted num">${n} польз.</span>`,
      link('admin', 'roles'),
    );
  });
}

const DEVICES = [
  { l: 'Tarvik Mirel, телефон', v: 208 },
  { l: 'Браузер на ПК', v: 164 },
  { l: 'Tarvik Охрана', v: 31 },
  { l: 'ТСД на складе', v: 18 },
  { l: 'Кабинеты B2B', v: 12 },
];

/**
 * The audit panel takes the first six rows of `AUDIT` in the order they have there; nothing is
 * sorted here.
 */
export const overview = (users: User[]): Markup => html`<div class="stack">
  ${figures(users)}
  <div class="grid">
    ${panel('Требует внимания', calls(users), { cls: 'c6', flush: true })}
    ${panel(
      'Действия администраторов',
      AUDIT.slice(0, 6).map((row) =>
        item(
          html`${auditFace(row)}<div><b>${row.what}</b><small>${row.obj} · ${row.who}</small></div><small class="muted num">${row.t}</small>`,
        ),
      ),
      {
        cls: 'c6',
        id: 'audit',
        flush: true,
        acts: btn('Весь журнал', { cls: 'ghost sm', after: 'arrowr', data: link('admin', 'audit') }),
      },
    )}
    ${panel('Роли в системе', groups(users), { cls: 'c6', flush: true })}
    ${panel('Входы по устройствам', hbars(DEVICES, { fmt: (n) => `${n} польз.` }), { cls: 'c6', sub: 'За последние 24 часа' })}
  </div>
</div>`;

function openQueue(dept: string): void {
  // The department goes into the state before the move, so it is already there when `go` runs.
  S.deskDept = dept;
  go('desk', 'queue');
}

A.admAccQueue = () => openQueue('IT');
A.admDeptQ = ({ dataset: { v = '' } }) => openQueue(v);
