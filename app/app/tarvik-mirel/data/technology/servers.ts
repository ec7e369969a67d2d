/*
 * Describes the holding's servers and answers simple questions about their state. `HOST` gives
 * fixed names to the machines that other data mention, and both those data and the rows of
 * `SERVERS` read it, so a host is renamed in one place. It has to stand above `SERVERS`, whose
 * rows use it while the module loads. `serversFine` reads `SERVERS` only when called, which is why
 * it may stand above the list.
 */
import { hashStr, table } from '#kit';

export interface Server {
  /** The host name. */
  id: string;
  role: string;
  prov: string;
  region: string;
  os: string;
  /** Load in percent, moved by the live tick. */
  cpu: number;
  /**
   * Memory in use, in percent, whereas `mem` is the amount installed. `serversFine` still accepts
   * 90 but not 91.
   */
  ram: number;
  disk: number;
  cores: number;
  /** Gigabytes. */
  mem: number;
  /**
   * `isRunning` takes `ok` and `warn` as running, so a server with a warning still counts as on.
   * No row below starts as `mute`.
   */
  st: 'ok' | 'warn' | 'err' | 'mute';
  /** Days since the last start; 0 while it is down. */
  up: number;
  /** The day of that start, for a server that somebody has created. */
  since?: string;
  /** Dollars a month. */
  cost: number;
  tags: string[];
  /** The address within the holding's network. */
  ip: string;
}

/** Whether it is on and answers. */
export const isRunning = ({ st }: Server): boolean => st === 'ok' || st === 'warn';

/** How many of them answer and can keep up. */
export const serversFine = (): number => SERVERS.filter(({ st, ram }) => st !== 'err' && ram <= 90).length;

/**
 * Makes up an address from the host name alone, so none has to be stored in the rows. The
 * remainder keeps both last parts below 250: a hash of 1003 would give 3. The added `x` gives the
 * second part a different input, as otherwise both would be the same number. Different names may
 * still meet at one address, so use `id` as the key.
 */
export const serverIp = (id: string): string => `10.0.${hashStr(id) % 250}.${hashStr(`${id}x`) % 250}`;

/** The servers that messages, incidents and texts elsewhere speak of. */
export const HOST = {
  api1: 'api-prod-01',
  api2: 'api-prod-02',
  api3: 'api-prod-03',
  db: 'db-main-01',
  worker1: 'worker-01',
  worker2: 'worker-02',
  gpu1: 'gpu-llm-01',
  /** Overloaded. */
  gpu2: 'gpu-llm-02',
  web: 'cms-web-01',
  /** Down. */
  backup: 'backup-hel-01',
};

/**
 * The rows leave out `ip`, and the `map` at the end adds it from the finished `id`. With these
 * figures `serversFine` gives 12 of 14: `gpu-llm-02` drops out with 94 percent of memory in use
 * and `backup-hel-01` because it is down, while `click-bi-01` stays in despite its warning.
 */
export const SERVERS: Server[] = table<Omit<Server, 'ip'>>()(
  ['id',            'role',                 'prov',                 'region',                   'os',                'cpu', 'ram', 'disk', 'cores', 'mem', 'st',   'up', 'cost', 'tags'], [
  [HOST.api1,       'API шлюз',             'AWS',                  'eu-central-1 (Франкфурт)', 'Ubuntu 24.04',      38,    61,    44,     8,       32,    'ok',   212,  410,    ['prod', 'api']],
  [HOST.api2,       'API шлюз',             'AWS',                  'eu-central-1 (Франкфурт)', 'Ubuntu 24.04',      41,    58,    43,     8,       32,    'ok',   212,  410,    ['prod', 'api']],
  [HOST.api3,       'API шлюз',             'Selectel',             'Москва',                   'Ubuntu 24.04',      33,    52,    39,     8,       32,    'ok',   96,   260,    ['prod', 'api', 'ru']],
  [HOST.db,         'PostgreSQL, основной', 'AWS',                  'eu-central-1 (Франкфурт)', 'Ubuntu 24.04',      57,    78,    71,     16,      128,   'ok',   341,  1280,   ['prod', 'db']],
  ['db-replica-01', 'PostgreSQL, реплика',  'Selectel',             'Москва',                   'Ubuntu 24.04',      22,    64,    70,     16,      128,   'ok',   341,  740,    ['prod', 'db', 'ru']],
  ['click-bi-01',   'ClickHouse, BI',       'Yandex Cloud',         'ru-central1',              'Ubuntu 22.04',      64,    71,    82,     32,      256,   'warn', 58,   1650,   ['bi', 'db']],
  ['redis-prod-01', 'Redis, кэш и очереди', 'AWS',                  'eu-central-1 (Франкфурт)', 'Ubuntu 24.04',      12,    47,    18,     4,       16,    'ok',   212,  180,    ['prod']],
  [HOST.worker1,    'Фоновые задачи',       'Hetzner',              'Фалькенштайн',             'Debian 12',         71,    66,    35,     16,      64,    'ok',   120,  95,     ['jobs']],
  [HOST.worker2,    'Фоновые задачи',       'Hetzner',              'Фалькенштайн',             'Debian 12',         68,    63,    34,     16,      64,    'ok',   120,  95,     ['jobs']],
  [HOST.gpu1,       'Инференс LLM, 2×H100', 'On-prem',              'ЦОД Москва',               'Ubuntu 24.04',      46,    72,    51,     64,      512,   'ok',   44,   3900,   ['ai', 'gpu']],
  [HOST.gpu2,       'Инференс LLM, 2×H100', 'On-prem',              'ЦОД Москва',               'Ubuntu 24.04',      83,    94,    55,     64,      512,   'warn', 44,   3900,   ['ai', 'gpu']],
  ['trade-tyo-01',  'Торговый движок',      'AWS',                  'ap-northeast-1 (Токио)',   'Amazon Linux 2023', 29,    40,    22,     8,       32,    'ok',   77,   520,    ['trading', 'latency']],
  [HOST.web,        'CMS и сайты',          'Cloudflare + Hetzner', 'Фалькенштайн',             'Debian 12',         18,    39,    46,     4,       16,    'ok',   301,  60,     ['web']],
  [HOST.backup,     'Резервные копии',      'Hetzner',              'Хельсинки',                'Debian 12',         0,     0,     88,     4,       8,     'err',  0,    40,     ['backup']],
]).map((server) => ({ ...server, ip: serverIp(server.id) }));
