/*
 * Registers the administrator's console with the shell: its header buttons, its badge and its
 * tabs. The views of the tabs come from modules imported through `late`, apart from the list of
 * accounts, which is imported directly. Views that need users get them from `admUsers()` at the
 * moment they are drawn. The header buttons only name their actions, which other modules set on
 * `A`.
 */
import { EXT_USERS } from '#data';
import { html, late, pageHead } from '#kit';
import { changeButton } from '#records';
import { mod } from '#shell';
import { accounts } from './user-list.ts';
import { admUsers } from './users.ts';
import { accessRequests, isInvited } from './waiting.ts';

const { departments } = late(() => import('./departments.ts'));
// Nothing is taken from this module. It is imported for what it does when it runs: it sets
// `A.admInvite`, which the header button names.
late(() => import('./invite.ts'));
const { log } = late(() => import('./log.ts'));
late(() => import('./new-role.ts'));
const { overview } = late(() => import('./overview.ts'));
const { policies } = late(() => import('./policies.ts'));
const { adminRolesHTML } = late(() => import('./roles.ts'));

mod({
  id: 'admin',
  name: 'Администрирование',
  icon: 'sliders',
  perm: 'Безопасность',
  kw: 'администратор пользователи роли права доступ подразделения политики войти как делегирование',
  help: 'Консоль администратора: все учётные записи сотрудников, клиентов и поставщиков, роли с рабочими местами и правами, подразделения холдинга, политики безопасности, вход от имени пользователя и журнал действий.',
  // Invited partner users and access requests are added up, so 2 of the former and 3 of the latter
  // show 5.
  badge: () => EXT_USERS.filter(isInvited).length + accessRequests().length,
  head: () =>
    pageHead(
      'Администрирование',
      'Пользователи, роли и права, подразделения и политики безопасности всей экосистемы',
      html`
        ${changeButton('admin', 'Пригласить', { icon: 'userplus', a: 'admInvite' })}
        ${changeButton('admin', 'Новая роль', { icon: 'plus', cls: 'pri', a: 'admRoleNew' })}`,
    ),
  tabs: [
    ['overview', 'Обзор', () => overview(admUsers())],
    ['users', 'Пользователи', () => accounts(admUsers())],
    ['roles', 'Роли', () => adminRolesHTML(admUsers())],
    ['depts', 'Подразделения', departments],
    ['policies', 'Политики', policies],
    ['audit', 'Журнал', log],
  ],
});
