import { daily, dateStr, hashStr, table } from '#kit';
import { deal } from '../sales/deals.ts';
import { SITE } from '../technology/sites.ts';

/** A key with which a program may use the holding's API. */
export interface ApiKey {
  id: string;
  /** Who holds it. */
  n: string;
  /** Its beginning and its end: nobody keeps the whole key but its holder. */
  key: string;
  env: 'prod' | 'test';
  /** For how long it is valid, from when it was made or last made anew. */
  exp: string;
  renewed?: string;
  scopes: string[];
  /** The addresses that may use it; any, while there is none. */
  ips: string[];
  created: string;
  /** The last use, as shown. */
  last: string;
}

export const API_KEYS: ApiKey[] = daily(() => table<ApiKey>()(
  ['id',   'n',                                 'key',                  'env',  'exp',   'scopes',                                     'ips', 'created',     'last'], [
  ['key1', 'Мобильное приложение Tarvik Mirel', 'tvk_live_4d8••••b159', 'prod', '1 год', ['read:*', 'write:tasks', 'write:approvals'], [],    dateStr(-120), '1 мин назад'],
  ['key2', `Сайт ${SITE.shop}`,                 'tvk_live_a04••••39d7', 'prod', '1 год', ['read:catalog', 'write:orders'],             [],    dateStr(-300), 'только что'],
  ['key3', `Партнёр ${deal('D-1042').co}`,      'tvk_live_e26••••c4a0', 'prod', '1 год', ['read:orders'],                              [],    dateStr(-30),  '2 ч назад'],
  ['key4', 'Тестовый стенд',                    'tvk_test_c70••••4068', 'test', '1 год', ['*'],                                        [],    dateStr(-112), '64 дня назад'],
]));

/** An outside address that is told of events. */
export interface Webhook {
  id: string;
  url: string;
  /** Names of events; "incident.*" stands for all of a kind. */
  ev: string[];
  /** Whether events are sent there now. */
  on: boolean;
  /** What happens when the other side doesn't answer. */
  retries: string;
  /** The key that signs what is sent. */
  sec: string;
  /** The share of deliveries that succeeded, percent. */
  ok: number;
  /** The answer to the last delivery and its time. */
  last: string;
}

/** A key that signs what is sent, made of twelve hexadecimal digits. */
export const hookSecret = (digits: string): string => `tvkwh_${digits.padStart(12, '0')}`;

export const WEBHOOKS: Webhook[] = table<Omit<Webhook, 'sec'>>()(
  ['id',  'url',                                        'ev',                            'on', 'retries',            'ok', 'last'], [
  ['wh1', `https://${SITE.shop}/api/hooks/mirel`,       ['order.created', 'order.paid'], true, '5 раз за 24 часа',   99.8, '200, 1 мин назад'],
  ['wh2', 'https://hooks.slack.com/services/•••',       ['incident.*'],                  true, '5 раз за 24 часа',   100,  '200, вчера'],
  ['wh3', 'https://api.velmorahome.ru/webhooks/tarvik', ['shipment.status'],             true, '5 раз за 24 часа',   93.1, '504, 2 ч назад'],
]).map((hook) => ({ ...hook, sec: hookSecret(hashStr(hook.url).toString(16)) }));
