/*
 * Registers the settings module and its tabs. The profile is imported directly, the other screens
 * on demand.
 */
import { late, pageHead } from '#kit';
import { PER } from '#records';
import { mod } from '#shell';
import { profile } from './profile.ts';

const { company } = late(() => import('./company.ts'));
const { look } = late(() => import('./look.ts'));
const { notifications } = late(() => import('./notifications.ts'));
const { plan } = late(() => import('./plan.ts'));
const { region } = late(() => import('./region.ts'));

mod({
  id: 'settings',
  name: 'Настройки',
  icon: 'settings',
  perm: null,
  kw: 'профиль тема язык валюта уведомления тариф компания',
  head: () => pageHead('Настройки', 'Профиль, внешний вид, уведомления и параметры холдинга'),
  // A function and not a fixed list, so that PER() is asked when the tabs are needed and not once
  // at loading. For an external person the plan tab is left out entirely.
  tabs: () => [
    ['profile', 'Профиль', profile],
    ['look', 'Внешний вид', look],
    ['notif', 'Уведомления', notifications],
    ['region', 'Язык и регион', region],
    ['company', 'Компания', company],
    // What the holding pays concerns no partner.
    ...(PER()?.ext ? [] : [['plan', 'Тариф', plan] as const]),
  ],
});
