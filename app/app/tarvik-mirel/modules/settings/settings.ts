import { pageHead } from '#kit';
import { mod } from '#shell';
import { company } from './company.ts';
import { look } from './look.ts';
import { notifications } from './notifications.ts';
import { plan } from './plan.ts';
import { profile } from './profile.ts';
import { region } from './region.ts';

mod({
  id: 'settings',
  name: 'Настройки',
  icon: 'settings',
  kw: 'профиль тема язык валюта уведомления тариф компания',
  head: () => pageHead('Настройки', 'Профиль, внешний вид, уведомления и параметры холдинга'),
  tabs: [
    ['profile', 'Профиль', profile],
    ['look', 'Внешний вид', look],
    ['notif', 'Уведомления', notifications],
    ['region', 'Язык и регион', region],
    ['company', 'Компания', company],
    ['plan', 'Тариф', plan],
  ],
});
