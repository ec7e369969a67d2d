import { daily, dateStr, table } from '#kit';
import { deal } from '../sales/deals.ts';
import { SITE } from '../technology/sites.ts';

/** A key with which a program may use the holding's API. */
export interface ApiKey {
  /** Who holds it. */
  n: string;
  key: string;
  scopes: string[];
  created: string;
  /** The last use, as shown. */
  last: string;
  env: 'prod' | 'test';
}

export const API_KEYS: ApiKey[] = daily(() => table<ApiKey>()(
  ['n',                                 'key',                                       'scopes',                                     'created',     'last',        'env'], [
  ['Мобильное приложение Tarvik Mirel', 'tvk_live_4d8b06e3a2c5f91b7d0e48a6c3f2b159', ['read:*', 'write:tasks', 'write:approvals'], dateStr(-120), '1 мин назад', 'prod'],
  [`Сайт ${SITE.shop}`,                 'tvk_live_a04f58e61bc9370d2e4a8f15c06b39d7', ['read:catalog', 'write:orders'],             dateStr(-300), 'только что',  'prod'],
  [`Партнёр ${deal('D-1042').co}`,      'tvk_live_e26d0b8a57f143c9b0e6a2d85f17c4a0', ['read:orders'],                              dateStr(-30),  '2 ч назад',   'prod'],
  ['Тестовый стенд',                    'tvk_test_c7053fa9e14d2b86f0a3c5d97e2b4068', ['*'],                                        dateStr(-12),  'вчера',       'test'],
]));

/** An outside address that is told of events. */
export interface Webhook {
  url: string;
  /** Names of events; "incident.*" stands for all of a kind. */
  ev: string[];
  /** The share of deliveries that succeeded, percent. */
  ok: number;
  /** The answer to the last delivery and its time. */
  last: string;
}

export const WEBHOOKS: Webhook[] = table<Webhook>()(
  ['url',                                        'ev',                            'ok', 'last'], [
  [`https://${SITE.shop}/api/hooks/mirel`,       ['order.created', 'order.paid'], 99.8, '200, 1 мин назад'],
  ['https://hooks.slack.com/services/•••',       ['incident.*'],                  100,  '200, вчера'],
  ['https://api.velmorahome.ru/webhooks/tarvik', ['shipment.status'],             93.1, '504, 2 ч назад'],
]);
