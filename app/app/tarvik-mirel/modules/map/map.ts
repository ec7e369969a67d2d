/*
 * Registers the screen that lists what can be opened in the program, as panels of link buttons.
 * Each link carries the name of an action and its data, and nothing is opened here: the click is
 * answered by actions such as those that windows.ts and frame.ts put into A. The panels are built
 * anew on each render, so what they offer follows the rights, modules and phone of that moment.
 */
import { btn, count, type Data, html, ic, late, type Markup, note, pageHead, panel, phone, sum } from '#kit';
import { xModDenied } from '#records';
import { isInUse, MODS, type Module, mod, NAV } from '#shell';
import { MAP_WIN } from './windows.ts';

// Imported for its effect alone: it puts mapNotif, mapMirel, mapMobile and the like into A, which
// the links below call by name. windows.ts is imported the plain way, since its list is needed
// while the screen is drawn.
late(() => import('./frame.ts'));

const link = (label: string, a: string, data?: Data, about?: string): Markup =>
  btn(label, { cls: 'ghost sm', a, data, about });

/** Links below each other, as many columns as fit. */
const columns = (links: readonly Markup[]): Markup => html`<div class="columns">${links}</div>`;

/** A module with all its tabs. */
const moduleCard = ({ id, name, icon, tabs }: Module, group: string): Markup => html`<section>
  <h4>${ic(icon)}${name} <small>${group}</small></h4>
  <div class="links">${
    tabs.length
      ? tabs.map(([t, label]) => link(label, 'go', { r: id, t }, name))
      : link('Главный экран', 'go', { r: id }, name)
  }</div>
</section>`;

function screens(): Markup {
  const modules = NAV.flatMap(([group, ids]) =>
    ids.flatMap((id) => {
      // Leaves out the map itself, modules not in use and those denied to the user. The chain ends
      // in the module or in something falsy, and an id without an entry in MODS falls out too.
      const module = id !== 'map' && isInUse(id) && !xModDenied(id) && MODS[id];
      return module ? [{ module, group }] : [];
    }),
  );
  // A module without tabs counts as one screen, because its card still shows one link to the main
  // screen. Modules with 3, 0 and 5 tabs give 3 + 1 + 5 = 9.
  const total = sum(modules.map(({ module }) => module.tabs.length || 1));
  return panel(
    'Экраны ПК',
    html`<div class="cards">${modules.map(({ module, group }) => moduleCard(module, group))}</div>`,
    { sub: `${count(total, 'экран', 'экрана', 'экранов')} с вкладками` },
  );
}

function windows(): Markup {
  // Each opener is called just to learn whether it has something to open; the function it returns
  // is dropped, and mapWin asks again on the click. The index is the place in the whole of
  // MAP_WIN, not among the links shown: if the second entry is left out, the third still carries
  // 2. Numbering after the filter would open the wrong windows.
  const links = MAP_WIN.flatMap(([title, opener], i) => (opener() ? [link(title, 'mapWin', { i })] : []));
  return panel('Окна, карточки и мастера', columns(links), {
    sub: count(links.length, 'окно', 'окна', 'окон'),
  });
}

/**
 * These links are shown without asking for rights, unlike the windows. Those whose action begins
 * with "map" go through frame.ts, which finds the real button of the frame first, so that a menu
 * opens at its own place.
 */
const frame = (): Markup =>
  panel(
    'Общие элементы',
    columns([
      link('Поиск и команды, Ctrl K', 'cmdk'),
      link('Mirel-помощник, Ctrl J', 'mapMirel'),
      link('Уведомления', 'mapNotif'),
      link('Меню «Создать»', 'mapCreate'),
      link('Выбор бизнеса', 'mapBiz'),
      link('Меню профиля', 'mapUser'),
      link('Экран входа и 2FA', 'logout'),
      link('Тёмная или светлая тема', 'toggleTheme'),
    ]),
    { cls: 'c3' },
  );

function mobile(): Markup | undefined {
  // Without a phone at hand this is undefined, and the function returns that in place of a panel.
  const all = phone.now?.screens();
  return (
    all &&
    panel('Мобильное приложение', columns(all.map(([id, title]) => link(title, 'mapMobile', { id }))), {
      sub: count(all.length, 'экран', 'экрана', 'экранов'),
    })
  );
}

const NOTES = [
  [
    'db',
    'Записи, которые вы создаёте и меняете, остаются на этом компьютере и после перезапуска. Ордера, боты и права ролей начинаются заново.',
  ],
  ['plug', 'Банки, госсервисы и другие внешние системы имитируются: платежи, отчёты и письма никуда не уходят.'],
  ['eye', 'Из меню профиля можно посмотреть систему от лица любой роли: закрытые для неё разделы и кнопки отключатся.'],
  ['wifi', 'Интернет не нужен. Режим офлайн показывает, как изменения ждут подключения.'],
  ['grid', 'Всё доступно с клавиатуры. Список сочетаний открывает клавиша «?».'],
  ['trash', 'Удалённые записи 30 дней лежат в корзине и возвращаются вместе с историей.'],
];

const notes = (): Markup =>
  panel('Что работает в прототипе', html`<div class="cards">${NOTES.map(([icon, text]) => note(icon, text))}</div>`, {
    cls: 'c9',
  });

mod({
  id: 'map',
  name: 'Карта прототипа',
  icon: 'map',
  perm: null,
  kw: 'все экраны окна навигация',
  help: 'Список всех экранов, окон и карточек системы. Любую строку можно сразу открыть',
  render: () => html`
    ${pageHead(
      'Карта прототипа',
      null,
      phone.now && btn('Мобильное приложение', { icon: 'phone', a: 'setDevice', data: { v: 'mobile' } }),
    )}
    <div class="map grid">${screens()}${windows()}${mobile()}${frame()}${notes()}</div>`,
});
