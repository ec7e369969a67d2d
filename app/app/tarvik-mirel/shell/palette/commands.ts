import { DEALS, INTEG, PEOPLE, PROJECTS, SERVERS } from '#data';
import { A, element, html, money, open, phone, run, S } from '#kit';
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

const action = (name: string, icon: string, label: string, hint = 'Действие', words?: string) =>
  A[name] && command('Действия', icon, label, hint, () => run(name), words);

/** What can be done from anywhere. What nobody has registered is left out. */
const actions = (): Command[] =>
  [
    action('newTask', 'listtodo', 'Новая задача'),
    action('newDeal', 'contact', 'Новая сделка'),
    action('newInvoice', 'receipt', 'Выставить счёт'),
    action('newAgent', 'bot', 'Создать AI-агента'),
    action('newWorkflow', 'flow', 'Новая автоматизация'),
    action('newServer', 'server', 'Создать сервер'),
    action('connectAny', 'plug', 'Подключить сервис'),
    action('newKey', 'key', 'Создать API-ключ'),
    action('newPost', 'news', 'Новая публикация'),
    action('newRelease', 'phone', 'Выпустить релиз приложения'),
    action('inviteUser', 'userplus', 'Пригласить сотрудника'),
    action('newWidget', 'chart', 'Добавить виджет BI'),
    action('deploy', 'rocket', 'Деплой в продакшен', 'Серверы', 'deploy релиз выкатить'),
    action('buyBTC', 'candles', 'Купить BTC', 'Трейдинг', 'биткоин ордер'),
    action('newBot', 'bot', 'Новый торговый бот', 'Трейдинг'),
    action('killAll', 'power', 'Остановить всех торговых ботов', 'Трейдинг', 'kill switch стоп-кран'),
    S.kill && action('askRelease', 'power', 'Снять стоп-кран', 'Трейдинг', 'kill switch запустить'),
    action('toggleTheme', 'moon', 'Сменить тему', 'Вид', 'тёмная светлая'),
    phone.now &&
      command('Действия', 'phone', 'Открыть мобильное приложение', 'Вид', () => setDevice('mobile'), 'телефон'),
    action('logout', 'logout', 'Выйти из аккаунта', 'Аккаунт'),
  ].filter((line) => !!line);

/** The rows of a table, each shown within its module. Whoever may not open that gets none. */
function rows<T>(
  route: string,
  group: string,
  table: readonly T[],
  line: (row: T) => [label: string, hint: string, show?: () => unknown, words?: string],
): Command[] {
  const module = MODS[route];
  if (!module || engine.now?.denied(route)) return [];
  return table.map((row) => {
    const [label, hint, show, words] = line(row);
    const choose = () => {
      go(route);
      show?.();
    };
    return command(group, module.icon, label, hint, choose, words);
  });
}

/** The records of a table that are there for the user. */
const seen = <T extends object>(type: string, table: readonly T[]): readonly T[] =>
  (engine.now?.rows(type) as readonly T[] | undefined) ?? table;

const record = (type: string, id: string) => () => engine.now?.openRecord(type, id);

/** All that the palette offers, in its order. */
export const cmdItems = open((): Command[] => [
  ...sections(),
  ...actions(),
  ...rows('crm', 'Сделки', seen('deal', DEALS), (d) => [`${d.co}: ${d.name}`, money(d.amt), record('deal', d.id)]),
  ...rows('infra', 'Серверы', seen('server', SERVERS), (s) => [s.id, s.role, record('server', s.id)]),
  ...rows('hr', 'Сотрудники', seen('employee', PEOPLE), (p) => [p.name, p.role, record('employee', p.id), p.dept]),
  ...rows('integrations', 'Интеграции', INTEG, (i) => [
    i.n,
    i.on ? 'Подключено' : 'Подключить',
    () => run('openInteg', element(html`<i data-id="${i.id}"></i>`)),
    i.d,
  ]),
  ...rows('projects', 'Проекты', seen('project', PROJECTS), (p) => [p.n, `${p.prog}%`]),
]);
