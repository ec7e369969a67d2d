/*
 * Builds the lines that the palette searches: sections and their tabs, then actions, then the rows
 * of the data tables. `actionCommand` gives `undefined` for a name that `A` lacks, and
 * `frameCommands` passes such gaps on, so its callers have to filter them as `actions` does. The
 * order in `cmdItems` matters, because the search keeps it among equally good matches. The texts
 * 'Разделы', 'Действия' and 'Вкладка' are also compared in `search`, so a change here needs the
 * same change there.
 */
import { DEALS, INTEG, PEOPLE, PROJECTS, SERVERS } from '#data';
import { A, isDark, money, open, phone, run, runFor, S } from '#kit';
import { engine } from '../engine.ts';
import { go } from '../router/go.ts';
import { MODS } from '../router/modules.ts';
import { isViewOnly, navGroups } from '../sidebar/navigation.ts';
import { setDevice } from '../top-bar/switches.ts';
import { type Command, command } from './command.ts';

/** Every section of the sidebar, followed by its further tabs. */
export const sectionCommands = (): Command[] =>
  navGroups()
    .flatMap(([, modules]) => modules)
    .flatMap(({ id, icon, name, kw, tabs }) => [
      command('Разделы', icon, name, isViewOnly(id) ? 'Просмотр' : 'Раздел', () => go(id), kw),
      ...tabs
        .slice(1)
        .map(([tab, label]) => command('Разделы', icon, `${name}: ${label}`, 'Вкладка', () => go(id, tab))),
    ]);

/** A registered action as a line of the palette. */
export const actionCommand = (name: string, icon: string, label: string, hint = 'Действие', words?: string) =>
  A[name] && command('Действия', icon, label, hint, () => run(name), words);

/** What everybody can do with the page itself. */
export const frameCommands = (): (Command | false | undefined)[] => [
  actionCommand('toggleTheme', isDark() ? 'sun' : 'moon', 'Сменить тему', 'Вид', 'тёмная светлая'),
  phone.now &&
    command('Действия', 'phone', 'Открыть мобильное приложение', 'Вид', () => setDevice('mobile'), 'телефон'),
  actionCommand('logout', 'logout', 'Выйти из аккаунта', 'Аккаунт'),
];

/** What can be done from anywhere. What nobody has registered is left out. */
const actions = (): Command[] =>
  [
    actionCommand('newTask', 'listtodo', 'Новая задача'),
    actionCommand('newDeal', 'contact', 'Новая сделка'),
    actionCommand('newInvoice', 'receipt', 'Выставить счёт'),
    actionCommand('newAgent', 'bot', 'Создать AI-агента'),
    actionCommand('newWorkflow', 'flow', 'Новая автоматизация'),
    actionCommand('newServer', 'server', 'Создать сервер'),
    actionCommand('connectAny', 'plug', 'Подключить сервис'),
    actionCommand('newKey', 'key', 'Создать API-ключ'),
    actionCommand('newPost', 'news', 'Новая публикация'),
    actionCommand('newRelease', 'phone', 'Выпустить релиз приложения'),
    actionCommand('inviteUser', 'userplus', 'Пригласить сотрудника'),
    actionCommand('newWidget', 'chart', 'Добавить виджет BI'),
    actionCommand('deploy', 'rocket', 'Деплой в продакшен', 'Серверы', 'deploy релиз выкатить'),
    actionCommand('buyBTC', 'candles', 'Купить BTC', 'Трейдинг', 'биткоин ордер'),
    actionCommand('newBot', 'bot', 'Новый торговый бот', 'Трейдинг'),
    actionCommand('killAll', 'power', 'Остановить всех торговых ботов', 'Трейдинг', 'kill switch стоп-кран'),
    S.kill && actionCommand('askRelease', 'power', 'Снять стоп-кран', 'Трейдинг', 'kill switch запустить'),
    ...frameCommands(),
  ].filter((line) => !!line);

/** The rows of a table, each shown within its module. Whoever may not open that gets none. */
function rows<T>(
  route: string,
  group: string,
  table: readonly T[],
  line: (row: T) => [label: string, hint: string, show?: () => unknown, words?: string],
): Command[] {
  const module = MODS[route];
  // A route without a module has no icon and nowhere to go, so it gives no lines. While
  // `engine.now` is unset, nothing counts as denied and the rows are listed.
  if (!module || engine.now?.denied(route)) return [];
  return table.map((row) => {
    // A project at 40 percent gives its name and "40%" and leaves the other two undefined:
    // choosing it just opens the module, and `command` falls back to no further words.
    const [label, hint, show, words] = line(row);
    // Runs only when the line is chosen. The module is opened before the row's own step, so a
    // record is asked for after the change of route, not before it.
    const choose = () => {
      go(route);
      show?.();
    };
    // The icon is that of the module, the same for the whole group. `words` are searched but not
    // shown: an employee is found by department although the line shows only name and role.
    return command(group, module.icon, label, hint, choose, words);
  });
}

/** The records of a table that are there for the user. */
const seen = <T extends object>(type: string, table: readonly T[]): readonly T[] =>
  (engine.now?.rows(type) as readonly T[] | undefined) ?? table;

/**
 * Gives back a function because `rows` calls `line` for every row while the list is being built;
 * opening the record right here would open them all. `engine.now` is read at the moment of
 * choosing, and without it the line still leads to its module.
 */
const record = (type: string, id: string) => () => engine.now?.openRecord(type, id);

/** All that the palette offers, in its order. */
export const cmdItems = open((): Command[] => [
  ...sectionCommands(),
  ...actions(),
  ...rows('crm', 'Сделки', seen('deal', DEALS), (d) => [`${d.co}: ${d.name}`, money(d.amt), record('deal', d.id)]),
  ...rows('infra', 'Серверы', seen('server', SERVERS), (s) => [s.id, s.role, record('server', s.id)]),
  ...rows('hr', 'Сотрудники', seen('employee', PEOPLE), (p) => [p.name, p.role, record('employee', p.id), p.dept]),
  ...rows('integrations', 'Интеграции', INTEG, (i) => [
    i.n,
    i.on ? 'Подключено' : 'Подключить',
    () => runFor('openInteg')(i),
    i.d,
  ]),
  ...rows('projects', 'Проекты', seen('project', PROJECTS), (p) => [p.n, `${p.prog}%`]),
]);
