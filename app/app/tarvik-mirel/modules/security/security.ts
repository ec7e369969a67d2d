/*
 * Registers the security module with its header and six tabs. The users and vault tabs show record
 * lists through xView, the others have their own screens, three of which are imported on demand.
 * levels.ts is imported for its effect alone: it lays the changed access levels over PERMS at the
 * start, before the matrix is opened.
 */
import { btn, html, late, pageHead } from '#kit';
import { createButton, xView } from '#records';
import { mod } from '#shell';
import './levels.ts';
import { sessions } from './sessions.ts';

const { audit } = late(() => import('./audit.ts'));
const { matrix } = late(() => import('./matrix.ts'));
const { overview } = late(() => import('./overview.ts'));

mod({
  id: 'security',
  name: 'Безопасность',
  icon: 'shield',
  perm: 'Безопасность',
  catalog: ['Безопасность и офис', 'Права, сеансы, журнал действий и сейф секретов'],
  kw: 'доступ роли права аудит сеансы секреты 2fa пользователи',
  // The export button names its action as text; the handler is A.auditExport in audit.ts, so both
  // names must change together.
  head: () =>
    pageHead(
      'Безопасность и доступ',
      'Кто что видит и делает в Tarvik Mirel: роли, двухфакторная защита, журнал действий людей и AI-агентов, секреты',
      html`
        ${btn('Экспорт журнала', { icon: 'download', a: 'auditExport' })}
        ${createButton('user', 'Пригласить', { icon: 'userplus', cls: 'pri', a: 'inviteUser' })}`,
    ),
  tabs: [
    ['overview', 'Обзор', overview],
    ['users', 'Пользователи', () => xView('user', { createLbl: 'Пригласить' })],
    ['roles', 'Роли и права', matrix],
    ['audit', 'Журнал действий', audit],
    ['sessions', 'Сеансы', sessions],
    [
      'vault',
      'Сейф секретов',
      () =>
        xView('secret', {
          title: 'Сейф секретов',
          sub: 'Пароли, токены и ключи. Просмотр требует подтверждения и пишется в аудит',
        }),
    ],
  ],
});
