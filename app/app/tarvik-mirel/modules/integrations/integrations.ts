import { INTEG } from '#data';
import { $, A, btn, html, pageHead } from '#kit';
import { createButton, guard, xView } from '#records';
import { go, link, mod } from '#shell';
import { catalog } from './catalog.ts';
import { connectedTab } from './connected.ts';
import { ownApi } from './own-api.ts';
import { requestLog } from './request-log.ts';
import { connected, failing, service } from './service.ts';
import { integConfig } from './settings.ts';
import { connect } from './wizard.ts';

mod({
  id: 'integrations',
  name: 'API и интеграции',
  icon: 'plug',
  kw: 'подключения сервисы api ключи вебхуки mcp сбербизнес сбп ozon wildberries диадок 1с банки',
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
  go('integrations', 'catalog');
  $('#view .find input')?.focus();
};

A.openInteg = ({ dataset: { id } }) => {
  const x = service(id);
  if (!x?.on) return x && connect(x);
  if (guard('apikey', 'view')) integConfig(x);
};
