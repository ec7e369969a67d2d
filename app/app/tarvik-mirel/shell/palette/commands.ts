import { DEALS, INTEG, PEOPLE, PROJECTS, SERVERS } from '#data';
import { A, element, html, money, open, phone, run } from '#kit';
import { engine } from '../engine.ts';
import { go } from '../router/go.ts';
import { MODS, NAV } from '../router/modules.ts';
import { setDevice } from '../top-bar/switches.ts';
import { type Command, command } from './command.ts';

/** Every module, followed by its further tabs. */
const sections = (): Command[] =>
  NAV.flatMap(([, ids]) => ids).flatMap((id) => {
    const module = MODS[id];
    if (!module) return [];
    const { icon, name, kw, tabs = [] } = module;
    return [
      command('Разделы', icon, name, 'Раздел', () => go(id), kw),
      ...tabs
        .slice(1)
        .map(([tab, label]) => command('Разделы', icon, `${name}: ${label}`, 'Вкладка', () => go(id, tab))),
    ];
  });

/** What can be done from anywhere. Actions that nobody has registered are left out. */
const ACTIONS: [action: string, icon: string, label: string, hint?: string, words?: string][] = [
  ['newTask', 'listtodo', 'Новая задача'],
  ['newDeal', 'contact', 'Новая сделка'],
  ['newInvoice', 'receipt', 'Выставить счёт'],
  ['newAgent', 'bot', 'Создать AI-агента'],
  ['newWorkflow', 'flow', 'Новая автоматизация'],
  ['newServer', 'server', 'Создать сервер'],
  ['connectAny', 'plug', 'Подключить сервис'],
  ['newKey', 'key', 'Создать API-ключ'],
  ['newPost', 'news', 'Новая публикация'],
  ['newRelease', 'phone', 'Выпустить релиз приложения'],
  ['inviteUser', 'userplus', 'Пригласить сотрудника'],
  ['newWidget', 'chart', 'Добавить виджет BI'],
  ['deploy', 'rocket', 'Деплой в продакшен', 'Серверы', 'deploy релиз выкатить'],
  ['killAll', 'power', 'Остановить всех торговых ботов', 'Трейдинг', 'kill switch стоп'],
  ['toggleTheme', 'moon', 'Сменить тему', 'Вид', 'тёмная светлая'],
  ['logout', 'logout', 'Выйти из аккаунта', 'Аккаунт'],
];

const actions = (): Command[] => {
  const list = ACTIONS.filter(([name]) => A[name]).map(([name, icon, label, hint = 'Действие', words]) =>
    command('Действия', icon, label, hint, () => run(name), words),
  );
  if (MODS.trading)
    list.push(command('Действия', 'candles', 'Купить BTC', 'Трейдинг', () => go('trading'), 'биткоин ордер'));
  if (phone.now)
    list.push(
      command('Действия', 'phone', 'Открыть мобильное приложение', 'Вид', () => setDevice('mobile'), 'телефон'),
    );
  return list;
};

/** The rows of a table, each shown within its module. */
function rows<T>(
  route: string,
  group: string,
  table: readonly T[],
  line: (row: T) => [label: string, hint: string, show?: () => unknown, words?: string],
): Command[] {
  const module = MODS[route];
  if (!module) return [];
  return table.map((row) => {
    const [label, hint, show, words] = line(row);
    const choose = () => {
      go(route);
      show?.();
    };
    return command(group, module.icon, label, hint, choose, words);
  });
}

const record = (type: string, id: string) => () => engine.now?.openRecord(type, id);

/** All that the palette offers, in its order. */
export const cmdItems = open((): Command[] => [
  ...sections(),
  ...actions(),
  ...rows('crm', 'Сделки', DEALS, (d) => [`${d.co}: ${d.name}`, money(d.amt), record('deal', d.id)]),
  ...rows('infra', 'Серверы', SERVERS, (s) => [s.id, s.role, record('server', s.id)]),
  ...rows('hr', 'Сотрудники', PEOPLE, (p) => [p.name, p.role, record('employee', p.id), p.dept]),
  ...rows('integrations', 'Интеграции', INTEG, (i) => [
    i.n,
    i.on ? 'Подключено' : 'Подключить',
    () => run('openInteg', element(html`<i data-id="${i.id}"></i>`)),
    i.d,
  ]),
  ...rows('projects', 'Проекты', PROJECTS, (p) => [p.n, `${p.prog}%`]),
]);
