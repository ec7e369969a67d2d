/*
 * Holds the departments of the holding as one typed table, a row for each. People, modules and
 * request queues appear as plain ids or keys, so whoever reads a row has to resolve them
 * elsewhere. The last column ties a department to the service desk by the keys that `REQ_DEPT`
 * uses there, and several departments may share one queue.
 */
import { table } from '#kit';

/** A department of the holding: who heads it, what it works with, and who takes its requests. */
export interface Pillar {
  n: string;
  icon: string;
  /** The head's id. */
  head: string;
  /** How many people work there. */
  staff: number;
  /** Ids of modules. */
  mods: string;
  /** The department of the service desk, where there is a queue. */
  req?: string;
}

/**
 * Values stand in the order of the column names, so a new column needs a value in each row. `mods`
 * packs ids into one string with spaces between: 'finance trading' is two. Склад and Доставка и
 * курьеры share the Логистика queue. `head` need not be the person who receives new requests: for
 * IT it is u3 here, but u21 in `REQ_HEAD`.
 */
export const PILLARS: Pillar[] = table<Pillar>()(
  ['n',                   'icon',      'head', 'staff', 'mods',                         'req'], [
  ['Продажи',             'contact',   'u4',   58,      'crm marketing',                undefined],
  ['Поддержка клиентов',  'lifebuoy',  'u11',  24,      'support',                      undefined],
  ['Склад',               'package',   'u20',  46,      'erp',                          'Логистика'],
  ['Закупки',             'cart',      'u23',  6,       'procurement',                  'Закупки'],
  ['Логистика',           'truck',     'u12',  38,      'logistics',                    'Логистика'],
  ['Доставка и курьеры',  'mappin',    'u36',  64,      'delivery',                     'Логистика'],
  ['Финансы',             'wallet',    'u2',   9,       'finance trading',              undefined],
  ['Бухгалтерия',         'receipt',   'u17',  7,       'accounting',                   'Бухгалтерия'],
  ['HR и персонал',       'users',     'u6',   8,       'hr',                           'HR'],
  ['Аутстаффинг',         'idcard',    'u24',  410,     'outstaff',                     undefined],
  ['Охрана',              'shield',    'u22',  340,     'guard',                        'Охрана'],
  ['IT',                  'cpu',       'u3',   74,      'itdesk infra apps projects',   'IT'],
  ['AI и данные',         'mirel',     'u16',  5,       'ai bi automation',             undefined],
  ['Юристы',              'scale',     'u25',  3,       'legal',                        'Юристы'],
  ['Офис и АХО',          'building',  'u26',  6,       'facility booking',             'АХО'],
  ['Качество',            'sqcheck',   'u27',  4,       'quality',                      undefined],
  ['Маркетинг и контент', 'megaphone', 'u7',   41,      'marketing cms',                undefined],
]);
