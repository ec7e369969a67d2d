import { A, EMPTY, html, type Markup, type MenuItem, menuHTML, openPop } from '#kit';
import { PER } from '#records';
import { curPersona, personPerson } from '#roles/personas/person.ts';
import { PAPPS, PERSONA_GROUPS, type Persona } from '#roles/personas/persona.ts';
import { PERSONAS } from '#roles/personas/personas.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { type AppId, appFor, curApp, MAPPS } from './apps.ts';
import { begin, openScreen, stays } from './navigation.ts';
import { mRow } from './parts.ts';
import { appsOf, isHere, MS } from './screens.ts';

// Whoever shows the system around takes on the role of another kind of user, and the phone shows that one's app.

const item = (one: Persona): MenuItem => ({
  label: one.n,
  sub: [personPerson(one).name, PAPPS[one.app ?? '']?.[0]].filter(Boolean).join(' · '),
  icon: one.icon,
  check: one === curPersona(),
  a: 'mRoleSet',
  data: { v: one.id },
});

A.mRolePick = (button) => {
  const about = html`<b>Сменить роль</b><p>Приложение откроется так, как его видит этот сотрудник</p>`;
  const roles = PERSONA_GROUPS.flatMap((group) => [
    { head: group },
    ...PERSONAS.filter(({ grp }) => grp === group).map(item),
  ]);
  openPop(button, menuHTML([{ head: about }, ...roles]));
};

A.mRoleSet = ({ dataset: { v } }) => personaSet(v);

/** What an app's user finds on the desktop besides. */
const onDesktop = (): string =>
  ['owner', 'client', 'vendor'].includes(curApp()) ? 'Полный интерфейс со всеми окнами' : 'Документы, зарплата, заявки';

/** The last rows of a profile. */
export const mRoleRows = (): Markup[] => [
  mRow({
    icon: 'users',
    title: 'Сменить роль',
    sub: 'Демо: приложение другого сотрудника',
    use: { a: 'mRolePick' },
  }),
  mRow({ icon: 'monitor', title: 'Версия для ПК', sub: onDesktop(), use: { a: 'mDesktop' } }),
  mRow({
    icon: 'logout',
    tone: 'err',
    title: html`<span class="toned err">Выйти</span>`,
    // It leads to no other screen.
    right: EMPTY,
    use: { a: 'mLogout' },
  }),
];

/** Shows a screen from the list of all. Where it is in others' apps, the user takes on their role. */
export function jump(id: string): void {
  if (MS[id] && !isHere(id)) {
    if (stays()) return;
    personaSet(MAPPS[appsOf(id)[0]].persona);
  }
  openScreen(id);
}

A.mJump = ({ dataset: { v = '' } }) => jump(v);

/** Has the phone begin in that app, when it is drawn next. */
export function mAppOpen(app: string): void {
  if (appFor(PER()) !== app) personaApply(MAPPS[app as AppId].persona);
  begin();
}
