/*
 * Presses the links on the map of the app one by one and checks that the screen or window which
 * opens is the one named. The names are read once, while the file loads, and sorted into screens,
 * windows and OTHERS, so that test.each can make a test of each name. Most tests then go the same
 * way: `press` returns to the map and clicks a link by name, `shown` reads the title on top, and
 * `leave` closes it. What a test changes in the shared role, deals or device it puts back itself.
 */
import { expect, test } from 'vitest';
import { DEALS, EVENT_TPL, ME, NOTIFS, ROLES } from '#data';
import { $, $$, isDark, last, parseNum, refill, S, store } from '#kit';
import { XS } from '#records';
import { go, link, refresh, renderApp, setDevice } from '#shell';
import { resize } from '../page/resize.ts';
import '../page/whole.ts';

const nameOf = (el: HTMLElement) => el.ariaLabel ?? el.textContent.trim();

/**
 * Goes to the map on each call, because the link pressed before may have led away from it. Links
 * to screens of the phone are left out; they have a test of their own below.
 */
function links(): HTMLElement[] {
  go('map');
  return $$('.map button:not([data-a=mapMobile])');
}

/**
 * A name that isn't on the map makes find() return undefined, and the test fails on click().
 */
const press = (name: string) =>
  links()
    .find((el) => nameOf(el) === name)!
    .click();

/**
 * The key goes to whatever has the focus and bubbles up from there, as a real one would.
 */
const leave = () =>
  document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));

/** The name of the window or menu on top. */
function shown(): string | undefined {
  // The last match in the document is taken for the top one. Windows are named by their h2, menus
  // without a heading by their label; with nothing open the result is undefined.
  const top = last($$(':is([role=dialog], [role=alertdialog], .pop)'));
  return top && ($('h2', top)?.textContent ?? top.ariaLabel!);
}

/** What windows say at their top that the map calls otherwise. */
const TITLES: Record<string, string | undefined> = {
  'Карточка сделки': 'Оснащение 12 магазинов',
  'Карточка заказа': 'Заказ ЗК-48210',
  'Заказ поставщику': 'Новый заказ поставщику',
  'Новый счёт с НДС': 'Новый счёт',
  'Подписание КЭП': 'Подписание ЭЦП',
  'Согласование с документами': 'Оплата поставщику',
  'Добавить бизнес': 'Новый бизнес',
  'Карточка сотрудника': 'Марина Горлицкая',
  'Пригласить сотрудника': 'Новый сотрудник',
  Отпуск: 'Оформить отсутствие',
  'Карточка задачи': 'Единый поиск по всем модулям',
  'Карточка приложения': 'Tarvik Retail',
  'Настройки агента': 'Агент продаж',
  'Карточка сервера': 'api-prod-01',
  Деплой: 'Новый деплой',
  'Подключение сервиса': 'Подключение CloudPayments',
  'Настройки интеграции': 'СберБизнес',
  'Детали запуска сценария': 'Запуск сценария',
  'Подтверждение ордера': 'Покупка BTC',
  'Новый виджет BI': 'Новый виджет',
  'Карточка бизнеса': 'Tarvik Retail',
  'Подтверждение действия': 'Остановить всех торговых ботов?',
  'Поиск и команды, Ctrl K': 'Поиск и команды',
  'Меню «Создать»': 'Создать',
  'Выбор бизнеса': 'Выбрать бизнес',
  'Меню профиля': ME.name,
};

/** Links that open no window of their own. */
const OTHERS = ['Mirel-помощник, Ctrl J', 'Экран входа и 2FA', 'Тёмная или светлая тема'];

/**
 * Read outside the tests, since test.each needs its table before they run. It's also the full list
 * that the narrower roles are measured against.
 */
const all = links().map(nameOf);
const screens = all.filter((name) => name.includes(': '));
const windows = all.filter((name) => !screens.includes(name) && !OTHERS.includes(name));

test.each(screens)('the screen "%s"', (name) => {
  // Only the part before the first ': ' is the tab. The rest is joined again, so 'A: B: C' gives
  // tab 'A' and module 'B: C'.
  const [tab, ...module] = name.split(': ');
  press(name);
  // A screen with no tabs has none selected and goes by the name 'Главный экран'.
  const chosen = $('#view [role=tab][aria-selected=true]')?.textContent ?? 'Главный экран';
  expect([$('#view')!.ariaLabel, chosen]).toEqual([module.join(': '), expect.stringMatching(`^${tab}`)]);
});

test.each(windows)('the window "%s"', (name) => {
  press(name);
  expect(shown()).toContain(TITLES[name] ?? name);
  leave();
});

test('the assistant stays open, the theme changes, and the login asks who it is', () => {
  press(OTHERS[0]);
  // The second press must leave the assistant open, with the focus in its field.
  press(OTHERS[0]);
  expect(document.activeElement!.id).toBe('copin');
  const dark = isDark();
  press(OTHERS[2]);
  expect(isDark()).toBe(!dark);
  press(OTHERS[1]);
  expect($('#lgEmail')).not.toBeNull();
  // The login has taken the place of the app; this brings the app back for the tests that follow.
  S.logged = true;
  renderApp();
});

/** One that may see much and change nothing, and the one that may do least. */
test.each(['Аналитик', 'Оператор'])(
  'the role "%s" finds only what it may use',
  (role) => {
    XS.asRole = ROLES.indexOf(role);
    const allowed = links().map(nameOf);
    expect(allowed.length).toBeLessThan(all.length);
    // A single test walks the whole map of a role, hence its limit of a minute.
    for (const name of allowed) {
      if (OTHERS.includes(name)) continue;
      press(name);
      if (screens.includes(name)) expect($('#view')!.textContent, name).not.toContain('Раздел недоступен');
      else expect(shown(), name).toBeDefined();
      leave();
    }
    XS.asRole = null;
  },
  60_000,
);

test('another deal takes the place of one that is gone; without any, the link and its count go', () => {
  // links() is called to draw the map anew; its array is truthy even when empty, so the number at
  // the start of the second panel's text is what comes back.
  const counted = () => links() && Number.parseInt($$('.map .panel-head p')[1].textContent, 10);
  const before = [...DEALS];
  const windows = counted();
  // With this deal gone, the link falls back to the first of those left.
  refill(
    DEALS,
    before.filter(({ id }) => id !== 'D-1042'),
  );
  press('Карточка сделки');
  expect(shown()).toBe(DEALS[0].name);
  refill(DEALS, []);
  expect(counted()).toBe(windows - 1);
  refill(DEALS, before);
});

test.each([
  ['stays as it was typed', '2,5', 2.5],
  ['begins afresh where it can not be placed', '0', 0.25],
])('the order that is asked about %s', (_, typed, asked) => {
  // Looked up on each use, since going to the tab and refresh() may put a new field in place of
  // the old one.
  const field = () => $<HTMLInputElement>('#ordQty')!;
  go('trading', 'terminal');
  field().value = typed;
  // Setting the value by code fires no event, so the app has to be told.
  field().dispatchEvent(new Event('input', { bubbles: true }));
  press('Подтверждение ордера');
  expect(shown()).toBe('Покупка BTC/USDT');
  expect(parseNum($$('.modal .facts dd')[2].textContent)).toBe(asked);
  leave();
  refresh();
  // The amount asked about must be in the field as well after a redraw: 2,5 stays, while 0 has
  // become 0,25.
  expect(parseNum(field().value)).toBe(asked);
});

test('news that name a tab lead to one that is there', () => {
  const named = [...NOTIFS, ...EVENT_TPL].filter(({ tab }) => tab);
  expect(named.filter(({ route, tab }) => !link(route, tab))).toEqual([]);
  $('[data-a=notifs]')!.click();
  $$('.notices [data-a=openNotif]')
    .find((el) => el.textContent.includes('просадка'))!
    .click();
  expect([S.route, S.tab]).toEqual(['trading', 'risk']);
});

test('in a narrow window the sidebar comes in before its menu opens', async () => {
  // Whether the sidebar is in view depends on the styles, so they are on for this test alone.
  const styles = (on: boolean) => {
    for (const sheet of document.styleSheets) sheet.disabled = !on;
  };
  styles(true);
  await resize(800, 640);
  press('Меню профиля');
  // With visibilityProperty, an element under visibility: hidden counts as hidden too, not just
  // one that isn't displayed.
  expect([shown(), $('#side [data-a=userMenu]')!.checkVisibility({ visibilityProperty: true })]).toEqual([
    ME.name,
    true,
  ]);
  leave();
  await resize(1440, 900);
  styles(false);
});

test('a screen of the phone opens on the phone, with no way back to an earlier one', () => {
  // An earlier screen is put on the stack, so that an empty one afterwards proves it was cleared.
  S.m.stack = [{ screen: 'home', p: '', top: 0 }];
  go('map');
  $('[data-a=mapMobile][data-id=scan]')!.click();
  expect([S.m.screen, S.m.stack, store.get('device', 'desktop')]).toEqual(['scan', [], 'mobile']);
  expect($('#phone h1')!.textContent).toBe('Скан чека');
  setDevice('desktop');
});
