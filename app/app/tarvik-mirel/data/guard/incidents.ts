/*
 * Provides the log of security incidents together with the categories, severities and states that
 * describe them. Rows refer to these by key or by text, and people are looked up by id. Times are
 * relative to the current day and worked out inside the daily callback.
 */
import { daily, dateStr, earlier, type Status, table } from '#kit';
import { person } from '../people.ts';

/**
 * An incident stores the category's full text and its type is a plain string, so rewording an
 * entry here leaves existing incidents with a category that is no longer listed.
 */
export const SINC_CAT = [
  'Посторонний на объекте',
  'Попытка кражи',
  'Нарушение пропускного режима',
  'Пожарная тревога',
  'Повреждение имущества',
  'Конфликт с посетителем',
  'Медицинская помощь',
  'Технический сбой',
];

/** How dangerous it is. */
export const SI_SEV: Status<GuardIncident['sev']>[] = [
  ['err',  'Высокая', 'err'],
  ['warn', 'Средняя', 'warn'],
  ['info', 'Низкая',  'info'],
];

/**
 * The key is what incidents store; the label and tone are for display. A new state needs a row
 * here as well as a place in the type of st.
 */
export const SI_ST: Status<GuardIncident['st']>[] = [
  ['new',    'Новое',       'err'],
  ['work',   'Разбираемся', 'warn'],
  ['closed', 'Закрыто',     'ok'],
];

/** An incident on a post. */
export interface GuardIncident {
  id: string;
  t: string;
  post: string;
  cat: string;
  sev: 'err' | 'warn' | 'info';
  who: string;
  /** The police were called. */
  police?: boolean;
  at: string;
  st: 'new' | 'work' | 'closed';
  /** What has been done about it. */
  act: string;
}

/**
 * Newest first, with numbers falling from ОХ-210 to ОХ-206. Values follow the order of the column
 * names, so a column moved in the header must move in every row; the two long texts come last.
 * None of these rows sets police, which leaves it undefined.
 */
export const SINCS: GuardIncident[] = daily(() => table<GuardIncident>()(
  ['id',     'post',    'cat',                          'sev',  'who',              'at',                         'st',     't', 'act'], [
  ['ОХ-210', 'ПОСТ-06', 'Нарушение пропускного режима', 'err',  person('u22').name, earlier('08:20'),             'new',
    'Охранник не вышел на смену, паркинг без поста', 'Вызван резерв, до его приезда въезд закрывает старший смены.'],
  ['ОХ-209', 'ПОСТ-01', 'Посторонний на объекте',       'err',  person('u34').name, earlier('07:45', '08:20'),    'work',
    'Попытка пройти на склад по чужой карте', 'Карта заблокирована, мужчину проводили за ворота. Смотрим запись камеры КПП-1.'],
  ['ОХ-208', 'ПОСТ-04', 'Повреждение имущества',        'warn', person('u35').name, earlier('23:10', '08:20', 1), 'work',
    'Разбито стекло входной двери кофейни', 'Дверь закрыта щитом, заявка на замену стекла передана в АХО.'],
  ['ОХ-207', 'ПОСТ-03', 'Медицинская помощь',           'warn', person('u29').name, earlier('15:35', '08:20', 1), 'closed',
    'Посетителю стало плохо в холле', 'Вызвана скорая, гость уехал с родственником.'],
  ['ОХ-206', 'ПОСТ-05', 'Технический сбой',             'warn', person('u35').name, dateStr(-3),                  'closed',
    'Не закрывались ворота склада', 'Заменён датчик положения, ворота проверены десять раз подряд.'],
]));
