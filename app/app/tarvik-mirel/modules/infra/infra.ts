/*
 * Registers the infrastructure section with its tabs, head and badge. Most screens come through
 * dynamic imports wrapped in `late`, while `kubernetes` is imported directly. Some tabs draw lists
 * of records, others screens wrapped in `forViewers`.
 */
import { A, html, late, pageHead } from '#kit';
import { createButton, forViewers, xForm, xRows, xView } from '#records';
import { mod } from '#shell';
import { kubernetes } from './kubernetes.ts';

const { backups } = late(() => import('./backups.ts'));
const { costs } = late(() => import('./costs.ts'));
// No name is taken from it: it is loaded for `A.deploy`, which it registers. Without it, that
// action would be missing.
late(() => import('./deploy/new-deploy.ts'));
const { overview } = late(() => import('./overview.ts'));
late(() => import('./server-actions.ts'));
const { enterTerminal, terminal } = late(() => import('./terminal/terminal.ts'));

mod({
  id: 'infra',
  name: 'Серверы',
  icon: 'server',
  perm: 'Серверы',
  catalog: ['IT и продукт', 'Серверы, Kubernetes, деплои, инциденты и бэкапы'],
  source: 'Серверы',
  kw: 'инфраструктура devops kubernetes деплой мониторинг терминал облака бэкапы',
  // Counts every server whose state isn't `ok`, so warnings are in it too.
  badge: () => xRows('server').filter(({ st }) => st !== 'ok').length,
  head: () =>
    pageHead(
      'Серверы и инфраструктура',
      '14 серверов у 5 провайдеров, Kubernetes, деплои и инциденты. DevOps-агент дежурит круглосуточно',
      html`
        ${createButton('deploy', 'Деплой', { icon: 'rocket' })}
        ${createButton('server', 'Создать сервер', { cls: 'pri' })}`,
    ),
  tabs: [
    ['overview', 'Обзор', forViewers('server', overview)],
    ['servers', 'Серверы', () => xView('server')],
    ['k8s', 'Kubernetes', forViewers('server', kubernetes)],
    ['deploys', 'Деплои', () => xView('deploy', { title: 'История деплоев', createLbl: 'Деплой' })],
    ['incidents', 'Инциденты', () => xView('incident')],
    ['terminal', 'Терминал', forViewers('server', terminal)],
    ['costs', 'Расходы', forViewers('server', costs)],
    ['backups', 'Бэкапы', forViewers('server', backups)],
  ],
  // The terminal needs a step after it is drawn; for other tabs this comes to `false`.
  mount: (_, tab) => tab === 'terminal' && enterTerminal(),
});

A.newServer = () => xForm('server');
