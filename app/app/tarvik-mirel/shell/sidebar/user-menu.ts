/*
 * Puts together the menu that opens from the user's button: the personal lines first, then those
 * for trying the prototype out. Both lists are built at each click, so the check beside the theme
 * and the wording about the slow network follow the present state.
 */
import { ME } from '#data';
import { A, av, type MenuItem, menuHTML, named, open, openPop, S } from '#kit';
import { MODS } from '../router/modules.ts';
import { SLOW } from '../router/slow-network.ts';

/**
 * A list of one line or none, to be spread into the menu: a route without a registered module
 * leaves no dead line.
 */
const to = (route: string, icon: string, label: string): MenuItem[] =>
  MODS[route] ? [{ label, icon, a: 'go', data: { r: route } }] : [];

/**
 * The check follows the chosen setting, not the look of the page: with 'system' only that line has
 * it, light or dark.
 */
const theme = (v: string, icon: string, label: string): MenuItem => ({
  label,
  icon,
  a: 'setTheme',
  data: { v },
  check: S.theme === v,
});

/** What the user finds under their name. */
export const userItems = open((): MenuItem[] => [
  { head: named(av(ME.name, 36), ME.name, ME.email) },
  ...to('settings', 'settings', 'Профиль и настройки'),
  ...to('security', 'shield', 'Безопасность и доступ'),
  { label: 'Горячие клавиши', icon: 'grid', kbd: '?', a: 'shortcuts' },
  ...to('map', 'map', 'Карта прототипа'),
  'sep',
  { head: 'Тема' },
  theme('light', 'sun', 'Светлая'),
  theme('dark', 'moon', 'Тёмная'),
  theme('system', 'monitor', 'Как в системе'),
  'sep',
  { label: 'Выйти', icon: 'logout', danger: true, a: 'logout' },
]);

/** What helps to try the prototype out, at the end of the same menu. */
export const trialItems = open((): MenuItem[] => [
  { label: SLOW.on ? 'Медленная сеть: включена' : 'Медленная сеть', icon: 'wifi', a: 'uxSlow' },
  { label: 'Выход по бездействию', icon: 'clock', a: 'uxIdleDemo' },
  ...(A.v4What ? [{ label: 'Что нового в версиях 4 и 5', icon: 'spark', a: 'v4What' }] : []),
]);

A.userMenu = (el) => {
  const items: MenuItem[] = [...userItems(), 'sep', { head: 'Проверка прототипа' }, ...trialItems()];
  openPop(el, menuHTML(items), { w: 280 });
};
