import { type FeedEvent, minutesAgo, monthName, table } from '#kit';
import { ME, person } from '../people.ts';
import { deal } from '../sales/deals.ts';
import { HOST } from '../technology/servers.ts';

/** A notification behind the bell. */
export interface Notice {
  id: string;
  ic: string;
  sev: FeedEvent['sev'];
  t: string;
  d: string;
  /** When it came. */
  at: number;
  /** The module that a click opens, and its tab unless that is the first. */
  route: string;
  tab?: string;
  unread: boolean;
  /** From the system, important, or a mention of the user. */
  kind: 'sys' | 'imp' | 'men';
  /** The record that it tells of, by type and id: who may not see that one doesn't hear of it. */
  rec?: readonly [type: string, id: string];
  /** It is for those who work with such records, not for all who may see them. */
  work?: true;
  /** The status of the record that it tells of: once the record leaves that, there is nothing to tell. */
  st?: string;
  /** The id of the only person whom it concerns. */
  to?: string;
}

/** Newest first. Others join them while the page is open, so a new day doesn't make them anew. */
export const NOTIFS: Notice[] = table<Notice>()(
  ['id', 'ic',      'sev',  'kind', 'route',        'tab',       'at',             'unread', 'rec', 't', 'd'], [
  ['n1', 'alert',   'err',  'sys',  'infra',        undefined,   minutesAgo(5),    true,    ['server', HOST.backup],
    `${HOST.backup} не отвечает 47 минут`, 'Резервное копирование БД не выполнено'],
  ['n2', 'wallet',  'warn', 'imp',  'finance',      'payments',  minutesAgo(12),   true,    undefined,
    '5 запросов ждут вашего согласования', 'На сумму 44,2 млн ₽'],
  ['n3', 'candles', 'warn', 'imp',  'trading',      'risk',      minutesAgo(26),   true,    undefined,
    'Сетка BTC: просадка 70% дневного лимита', 'Риск-контролёр снизил плечо до 2x'],
  ['n4', 'contact', 'ok',   'imp',  'crm',          undefined,   minutesAgo(60),   true,    ['deal', 'D-1057'],
    'Сделка «Фулфилмент для маркетплейсов» выиграна', `${deal('D-1057').co}, 44 млн ₽`],
  ['n5', 'msg',     'info', 'men',  'finance',      undefined,   minutesAgo(120),  true,    undefined,
    `${person('u2').name} упомянула вас`, `«${ME.name.split(' ')[0]}, посмотрите прогноз ДДС на ${monthName(1)}»`],
  ['n6', 'phone',   'info', 'sys',  'apps',         'releases',  minutesAgo(180),  true,    undefined,
    'Tarvik Retail 5.12.0 выпущена для 35% пользователей', 'Без падений за 6 часов'],
  ['n7', 'users',   'info', 'men',  'hr',           'recruit',   minutesAgo(1440), false, undefined,
    `${person('u6').name} отправила оффер на согласование`, 'Senior Go-разработчик'],
  ['n8', 'plug',    'warn', 'sys',  'integrations', 'connected', minutesAgo(1440), false, undefined,
    'Wildberries: превышен лимит запросов', 'Синхронизация остатков отложена'],
]);
