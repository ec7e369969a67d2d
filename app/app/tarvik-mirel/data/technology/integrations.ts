/*
 * Lists the outside services with their categories, tile colours and starting state. `CATALOG`
 * holds compact positional rows, and `INTEG` turns them into `Integ` objects inside the function
 * handed to `daily`. The category code in a row ties a service to its label in `INTEG_CATS` and
 * its colour in `INTEG_COLORS`, and nothing but the same spelling holds the three together.
 * Whether a row goes on to a status decides whether its service starts as connected. Host names
 * within the freshness texts come from `HOST`, so they stay equal to those in the server list.
 */
import { daily, type Status } from '#kit';
import { HOST } from './servers.ts';

/** An outside service that the holding can connect. */
export interface Integ {
  /**
   * A key of its own that cannot be worked out from the name shown: `ymarket` is the entry shown
   * as Мегамаркет, while Яндекс Маркет has `kaspishop`. Look an entry up by its exact id and never
   * by what the id seems to say. The ids in the catalogue are all different, but no code checks
   * that, so a new row needs one that is not taken.
   */
  id: string;
  /**
   * The name as people read it, in Russian or as the brand writes it. No code here looks anything
   * up by it, so the wording can change without touching the id, the category or the colour.
   */
  n: string;
  /** Its category in `INTEG_CATS`. */
  c: string;
  /**
   * One line on what the connection brings. It is the last value that every row must give, so
   * connected and unconnected services both have it.
   */
  d: string;
  /**
   * In the list built below this is true exactly when the row has a status. The type itself does
   * not tie the two together: an object with `on: true` and no `st` still compiles, so code that
   * switches a service on has to fill in the optional fields itself, and code that reads them has
   * to allow for their absence.
   */
  on: boolean;
  /** The health of the connection. This and what follows only exist once connected. */
  st?: 'ok' | 'warn' | 'err';
  /** How fresh the data are, as shown, until somebody has them loaded: from then on it goes by that moment. */
  sync?: string;
  /**
   * A number, unlike the text in `sync`, so it can be compared and counted from. Neither branch
   * that builds `INTEG` sets it: each entry starts without it, and until it is given the words in
   * `sync` are all there is to tell how fresh the data are. Test for its absence before
   * calculating with it.
   */
  at?: number;
  /** Records loaded so far. */
  rec?: number;
  /** What somebody has set: by its name what is on or off, and by fields of the service where they go. */
  set?: Record<string, boolean | string | undefined>;
}

/**
 * Pairs of code and label, in the order in which the rows of `CATALOG` are grouped. The first,
 * `all`, is no real category: no service carries it and `INTEG_COLORS` has no colour for it, so a
 * filter has to treat it as "do not filter" instead of comparing it with `c`. A new category needs
 * a pair here and a colour under the same code. As `c` is a plain string and the colours are a
 * `Record<string, string>`, the compiler reports neither a misspelt code nor a missing colour.
 */
export const INTEG_CATS: Status[] = [
  ['all',    'Все'],
  ['pay',    'Платежи и банки'],
  ['mkt',    'Маркетплейсы'],
  ['msg',    'Мессенджеры и связь'],
  ['erp',    'CRM, ERP и учёт'],
  ['cloud',  'Облака и серверы'],
  ['ai',     'AI и модели'],
  ['exch',   'Биржи и брокеры'],
  ['dev',    'Разработка'],
  ['ads',    'Аналитика и реклама'],
  ['docs',   'Документы и хранилища'],
  ['gov',    'Госсервисы РФ'],
  ['custom', 'Свои подключения'],
];

/** The colours of the services' tiles by category. */
export const INTEG_COLORS: Record<string, string> = {
  pay: '#0F766E',
  mkt: '#C2410C',
  msg: '#0369A1',
  erp: '#6D28D9',
  cloud: '#3346F0',
  ai: '#BE185D',
  exch: '#A16207',
  dev: '#334155',
  ads: '#B91C1C',
  docs: '#15803D',
  gov: '#0E7490',
  custom: '#475569',
};

/** A service that is not connected ends after its description. */
type Line = [id: string, n: string, c: string, d: string, st?: Integ['st'], sync?: string, rec?: number];

/**
 * Values count by position, so a record count can only follow a status and a freshness text. The
 * sixth value is free text and not always a time: it may be "1 мин назад", "онлайн", a number of
 * connections or the reason for a fault, so it should be shown and not parsed. Two of the reasons
 * are put together from `HOST`: the row `hetzner` reads "backup-hel-01 недоступен" and `ollama`
 * reads "gpu-llm-02 перегружен". They agree with the states of those machines in `SERVERS`, so a
 * change to either state there calls for a change here too.
 */
const CATALOG: Line[] = [
  ['kaspipay',   'СберБизнес',                   'pay',    'Выписки, платежи, эквайринг, QR по СБП и возвраты',                'ok',   '1 мин назад',               48_200],
  ['halyk',      'Т-Банк',                       'pay',    'Выписки, платёжные поручения и зарплатный проект',                 'ok',   '5 мин назад',               21_600],
  ['freedom',    'Альфа-Банк',                   'pay',    'Рублёвые и валютные счета, выписки, валютный контроль',            'ok',   '12 мин назад',              9_400],
  ['stripe',     'Stripe',                       'pay',    'Карты зарубежных покупателей: платежи и возвраты',                 'ok',   '20 мин назад',              3_150],
  ['cloudpay',   'CloudPayments',                'pay',    'Приём карт на сайте и регулярные списания'],
  ['paypal',     'PayPal',                       'pay',    'Платежи зарубежных покупателей и споры'],
  ['kaspishop',  'Яндекс Маркет',                'mkt',    'Заказы, остатки, цены и отзывы',                                   'ok',   '1 мин назад',               64_300],
  ['wb',         'Wildberries',                  'mkt',    'Заказы, поставки, остатки и отчёты о продажах',                    'warn', 'Ошибка лимита 2 ч назад',   12_800],
  ['ozon',       'Ozon',                         'mkt',    'Заказы FBO и FBS, остатки, цены и акции',                          'ok',   '4 мин назад',               38_900],
  ['ymarket',    'Мегамаркет',                   'mkt',    'Заказы, остатки и участие в акциях'],
  ['amazon',     'Amazon',                       'mkt',    'Продажи за рубежом: товары, заказы и отгрузки'],
  ['telegram',   'Telegram',                     'msg',    'Бот поддержки, уведомления и обращения клиентов',                  'ok',   'онлайн',                    86_400],
  ['whatsapp',   'WhatsApp Business',            'msg',    'Переписка с клиентами и сообщения о заказах',                      'ok',   'онлайн',                    52_700],
  ['slack',      'Slack',                        'msg',    'Каналы команд, инциденты и согласования',                          'ok',   'онлайн',                    14_200],
  ['smtp',       'Почта (SMTP/IMAP)',            'msg',    'Входящие письма, ответы и вложения',                               'ok',   '2 мин назад',               118_000],
  ['twilio',     'Twilio',                       'msg',    'SMS и звонки на зарубежные номера'],
  ['zoom',       'Zoom',                         'msg',    'Встречи, записи и расшифровки'],
  ['1c',         '1С:Предприятие',               'erp',    'Номенклатура, документы, взаиморасчёты и проводки',                'ok',   '15 мин назад',              142_000],
  ['bitrix',     'Битрикс24',                    'erp',    'Сделки, контакты и задачи'],
  ['amocrm',     'amoCRM',                       'erp',    'Сделки, контакты и история переписки',                             'ok',   '10 мин назад',              27_300],
  ['moysklad',   'МойСклад',                     'erp',    'Остатки, закупки и отгрузки'],
  ['sap',        'SAP S/4HANA',                  'erp',    'Финансы, закупки и производство'],
  ['hubspot',    'HubSpot',                      'erp',    'Контакты, сделки и рассылки'],
  ['aws',        'AWS',                          'cloud',  'Серверы, базы данных и расходы по проектам',                       'ok',   'онлайн',                    186],
  ['yc',         'Yandex Cloud',                 'cloud',  'Серверы, базы данных и аналитика в российских ЦОД',                'ok',   'онлайн',                    64],
  ['pscloud',    'Selectel',                     'cloud',  'Серверы в Москве, персональные данные хранятся в России (152-ФЗ)', 'ok',   'онлайн',                    27],
  ['hetzner',    'Hetzner',                      'cloud',  'Серверы фоновых задач и резервных копий',                          'err',  `${HOST.backup} недоступен`, 38],
  ['cloudflare', 'Cloudflare',                   'cloud',  'DNS, кэш сайтов и защита от атак',                                 'ok',   'онлайн',                    112],
  ['gcp',        'Google Cloud',                 'cloud',  'Серверы, хранилища и BigQuery'],
  ['k8s',        'Kubernetes',                   'cloud',  'Кластеры, поды, выпуски и масштабирование',                        'ok',   'онлайн',                    420],
  ['anthropic',  'Anthropic Claude',             'ai',     'Модели для Mirel и AI-агентов',                                    'ok',   'онлайн',                    1_284_000],
  ['openai',     'OpenAI',                       'ai',     'Модели GPT, поиск по смыслу и изображения',                        'ok',   'онлайн',                    212_000],
  ['gemini',     'Google Gemini',                'ai',     'Модели для текста, изображений и видео'],
  ['ollama',     'Локальные модели',             'ai',     'Модели на своих GPU: данные не покидают компанию',                 'warn', `${HOST.gpu2} перегружен`,   96_500],
  ['whisper',    'Распознавание речи',           'ai',     'Расшифровка звонков и голосовых сообщений',                        'ok',   'онлайн',                    31_800],
  ['binance',    'Binance',                      'exch',   'Котировки, ордера и балансы',                                      'ok',   'онлайн',                    74_600],
  ['bybit',      'Bybit',                        'exch',   'Котировки, деривативы и балансы',                                  'ok',   'онлайн',                    41_200],
  ['okx',        'OKX',                          'exch',   'Котировки, ордера и балансы'],
  ['ibkr',       'Interactive Brokers',          'exch',   'Акции США и металлы: сделки и отчёты брокера',                     'ok',   'онлайн',                    8_900],
  ['ffin',       'Freedom Broker',               'exch',   'Акции Казахстана и США: сделки и отчёты',                          'ok',   'онлайн',                    2_300],
  ['kase',       'KASE (данные)',                'exch',   'Курсы валют и котировки Казахстанской биржи',                      'ok',   'онлайн',                    16_700],
  ['github',     'GitHub',                       'dev',    'Репозитории, ревью кода и сборки',                                 'ok',   'онлайн',                    57_200],
  ['gitlab',     'GitLab',                       'dev',    'Репозитории и конвейеры сборки'],
  ['jira',       'Jira',                         'dev',    'Задачи, спринты и дефекты'],
  ['sentry',     'Sentry',                       'dev',    'Ошибки и падения приложений',                                      'ok',   'онлайн',                    68_500],
  ['firebase',   'Firebase',                     'dev',    'Push-уведомления и события приложений',                            'ok',   'онлайн',                    154_000],
  ['appstore',   'App Store Connect',            'dev',    'Выпуски, отзывы и продажи в App Store',                            'ok',   '45 мин назад',              5_400],
  ['gplay',      'Google Play Console',          'dev',    'Выпуски, отзывы и падения в Google Play',                          'ok',   '45 мин назад',              7_800],
  ['ga',         'Google Analytics',             'ads',    'Посещаемость и конверсии сайтов',                                  'ok',   '30 мин назад',              182_000],
  ['ym',         'Яндекс Метрика',               'ads',    'Посещаемость, цели и записи визитов',                              'ok',   '15 мин назад',              176_000],
  ['meta',       'VK Реклама',                   'ads',    'Кампании, расходы и заявки',                                       'ok',   '30 мин назад',              24_100],
  ['gads',       'Яндекс Директ',                'ads',    'Кампании, ставки и расходы',                                       'ok',   '20 мин назад',              33_600],
  ['ydirect',    'Telegram Ads',                 'ads',    'Кампании в каналах и их расходы'],
  ['tiktok',     'VK Клипы',                     'ads',    'Видеореклама: показы, охват и установки',                          'ok',   '1 ч назад',                 6_200],
  ['appsflyer',  'AppMetrica',                   'ads',    'Установки и источники трафика приложений'],
  ['gdrive',     'Google Drive',                 'docs',   'Файлы, таблицы и общий доступ',                                    'ok',   '8 мин назад',               43_700],
  ['notion',     'Notion',                       'docs',   'База знаний и страницы команд',                                    'ok',   '18 мин назад',              4_600],
  ['confluence', 'Confluence',                   'docs',   'Документация и регламенты'],
  ['s3',         'Объектное хранилище S3',       'docs',   'Резервные копии, медиафайлы и выгрузки',                           'ok',   'онлайн',                    2_400_000],
  ['esf',        'Оператор ЭДО (Контур.Диадок)', 'gov',    'УПД, счета-фактуры и акты с контрагентами',                        'ok',   '3 мин назад',               19_800],
  ['ecp',        'КЭП (УЦ ФНС)',                 'gov',    'Квалифицированная подпись документов и отчётности',                'ok',   'по запросу',                640],
  ['egov',       'ФНС и Госуслуги',              'gov',    'Проверка контрагентов, выписки из ЕГРЮЛ и МЧД',                    'ok',   'по запросу',                1_250],
  ['kgd',        'Личный кабинет ФНС',           'gov',    'Сальдо ЕНС, требования и сверки'],
  ['http',       'REST/HTTP-коннектор',          'custom', 'Любой API: запросы по расписанию и по событию',                    'ok',   '3 подключения',             22_400],
  ['graphql',    'GraphQL',                      'custom', 'Запросы к любому GraphQL API'],
  ['sql',        'Базы данных SQL',              'custom', 'PostgreSQL, ClickHouse, MySQL и MS SQL',                           'ok',   '4 базы',                    0],
  ['mcp',        'MCP-серверы',                  'custom', 'Инструменты для AI-агентов по протоколу MCP',                      'ok',   '6 серверов',                0],
  ['webhookin',  'Входящие вебхуки',             'custom', 'События из любых систем на ваш адрес',                             'ok',   '9 адресов',                 71_300],
];

/**
 * The test is on the status alone and not on the record count, because a connected service may
 * have loaded nothing: `sql` ends in `'ok', '4 базы', 0` and becomes `on: true` with `rec: 0`,
 * where a test on `rec` would have shown it as not connected. The row `cloudpay` stops after its
 * description, so `st` is undefined and the second branch applies. That branch leaves the last
 * three keys out altogether instead of setting them to undefined, so `'st' in entry` is false for
 * such a service. The order of the rows is kept.
 */
export const INTEG: Integ[] = daily(() => CATALOG.map(([id, n, c, d, st, sync, rec]) =>
  st ? { id, n, c, d, on: true, st, sync, rec } : { id, n, c, d, on: false },
));
