import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';

/** The domains of the holding's sites. */
export const SITE = {
  holding: 'tarvik.ru',
  shop: 'shop.tarvik.ru',
  cafe: 'cafe.tarvik.ru',
  mirel: 'mirel.tarvik.ru',
};

export interface Site {
  /** The same as the domain. */
  id: string;
  d: string;
  n: string;
  pages: number;
  /** Visits a month. */
  visits: number;
  /** It has a certificate. */
  ssl: boolean;
  /** `dns` until its domain is connected; `check` while that is being looked at. */
  st: 'dns' | 'check' | 'ok';
}

export const SITES: Site[] = table<Omit<Site, 'id' | 'ssl' | 'st'>>()(
  ['d',          'n',                    'pages', 'visits'], [
  [SITE.holding, 'Сайт холдинга',        42,      61_200],
  [SITE.shop,    'Интернет-магазин',     1840,    812_000],
  [SITE.cafe,    'Tarvik Café',          36,      94_300],
  [SITE.mirel,   'Продукт Tarvik Mirel', 58,      38_700],
]).map((site) => ({ id: site.d, ...site, ssl: true, st: 'ok' }));

/** An article, a piece of news or a page of one of the sites. */
export interface Post {
  id: string;
  t: string;
  /** The domain of its site. */
  site: string;
  type: string;
  st: 'pub' | 'sched' | 'review' | 'draft';
  au: string;
  lang: string[];
  /** The day of publication, once there is one. */
  date?: string;
  views: number;
  /** What search engines show of it. */
  seo?: string;
}

export const POST_ST: Status<Post['st']>[] = [
  ['pub',    'Опубликовано',  'ok'],
  ['sched',  'Запланировано', 'info'],
  ['review', 'На проверке',   'warn'],
  ['draft',  'Черновик',      'mute'],
];

export const POSTS: Post[] = daily(() => table<Post>()(
  ['id', 't',                                                 'site',       'type',     'st',     'au',               'lang',       'date',       'views'], [
  ['p1', 'Как мы сократили доставку по Москве до 2 часов',    SITE.holding, 'Статья',   'pub',    person('u15').name, ['RU', 'EN'], dateStr(-3),  4820],
  ['p2', 'Осенняя коллекция: что взять в дом',                SITE.shop,    'Подборка', 'sched',  person('u15').name, ['RU', 'EN'], dateStr(2),   0],
  ['p3', 'Новое меню Tarvik Café: тыквенный раф и не только', SITE.cafe,    'Новость',  'review', person('u7').name,  ['RU'],       dateStr(1),   0],
  ['p4', 'Tarvik Mirel 3.0: что нового',                      SITE.mirel,   'Релиз',    'draft',  person('u9').name,  ['RU', 'EN'], undefined,    0],
  ['p5', 'Вакансии: присоединяйтесь к Tarvik Tech',           SITE.holding, 'Страница', 'pub',    person('u6').name,  ['RU', 'EN'], dateStr(-18), 2310],
  ['p6', 'Условия доставки и возврата',                       SITE.shop,    'Страница', 'pub',    person('u11').name, ['RU'],       dateStr(-40), 18_240],
]));
