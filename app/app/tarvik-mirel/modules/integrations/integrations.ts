/*
 * Registers the integrations section with its heading, badge and tabs, and handles the two actions
 * that lead to a service. The contents of several tabs, the settings and the wizard are imported
 * on demand, while the counts come from the service functions imported directly.
 */
import { INTEG } from '#data';
import { $, A, btn, html, late, pageHead } from '#kit';
import { createButton, guard, xView } from '#records';
import { go, link, mod } from '#shell';
import { connected, failing, service } from './service.ts';

/**
 * These files are named only in dynamic imports, which keeps them out of the first load; a static
 * import here would undo that. The functions are taken by name, so renaming an export means
 * renaming it here too.
 */
const { catalog } = late(() => import('./catalog.ts'));
const { connectedTab } = late(() => import('./connected.ts'));
const { ownApi } = late(() => import('./own-api.ts'));
const { requestLog } = late(() => import('./request-log.ts'));
const { integConfig } = late(() => import('./settings.ts'));
const { connect } = late(() => import('./wizard.ts'));

mod({
  id: 'integrations',
  name: 'API и интеграции',
  icon: 'plug',
  perm: 'Интеграции',
  catalog: ['IT и продукт', 'API, вебхуки и 68 готовых подключений'],
  kw: 'подключения сервисы api ключи вебхуки mcp сбербизнес сбп ozon wildberries диадок 1с банки',
  // A function, as is `head`, so the number is counted at each call and not frozen when the module
  // registers.
  badge: () => failing().length,
  head: () =>
    pageHead(
      'API и интеграции',
      `${connected().length} подключённых сервисов из ${INTEG.length} в каталоге. Любой другой API подключается через HTTP-коннектор, OpenAPI или MCP`,
      html`
        ${btn('Документация API', { icon: 'code', data: link('integrations', 'api') })}
        ${createButton('apikey', 'Подключить сервис', { cls: 'pri', a: 'connectAny' })}`,
    ),
  tabs: [
    ['catalog', 'Каталог', catalog],
    ['connected', 'Подключённые', connectedTab],
    ['keys', 'API-ключи', () => xView('apikey')],
    ['webhooks', 'Вебхуки', () => xView('webhook')],
    ['logs', 'Журнал запросов', requestLog],
    ['api', 'Mirel API', ownApi],
  ],
});

A.connectAny = () => {
  // The catalog has to be opened first, since the search field belongs to it.
  go('integrations', 'catalog');
  $('#view .find input')?.focus();
};

A.openInteg = ({ dataset: { id } }) => {
  const x = service(id);
  // An unknown id ends here with nothing done, and a service not yet connected goes to the wizard.
  // Only a connected one reaches the settings, for which the right to view is checked.
  if (!x?.on) return x && connect(x);
  if (guard('apikey', 'view')) integConfig(x);
};
