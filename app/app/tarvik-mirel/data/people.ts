import { table } from '#kit';

/** Someone who works for the holding. Other tables refer to people by their full name, which is unique. */
export interface Person {
  id: string;
  name: string;
  role: string;
  dept: string;
  /** The person's business, or "all" for who works for the whole holding. */
  biz: string;
  city: string;
  status: 'online' | 'busy' | 'away' | 'offline';
  email: string;
  /** Roubles a month before tax; 0 when the holding pays none. */
  salary: number;
  /** The year of joining. */
  since: string;
}

export const PEOPLE: Person[] = table<Person>()(
  ['id',  'name',                 'role',                                'dept',        'biz',       'city',            'status',  'email',                       'salary',  'since'], [
  ['u1',  'Роман Ладынин',        'Основатель, CEO',                     'Руководство', 'all',       'Москва',          'online',  'r.ladynin@tarvik.ru',         0,         '2016'],
  ['u2',  'Марина Горлицкая',     'Финансовый директор',                 'Финансы',     'all',       'Москва',          'online',  'm.gorlitskaya@tarvik.ru',     2_900_000, '2018'],
  ['u3',  'Тимур Ахмеров',        'CTO',                                 'IT',          'tech',      'Москва',          'busy',    't.akhmerov@tarvik.ru',        3_400_000, '2017'],
  ['u4',  'Денис Кравцевич',      'Директор по продажам',                'Продажи',     'retail',    'Москва',          'online',  'd.kravtsevich@tarvik.ru',     2_200_000, '2019'],
  ['u5',  'Павел Юрковский',      'Руководитель DevOps',                 'IT',          'tech',      'Санкт-Петербург', 'online',  'p.yurkovskiy@tarvik.ru',      2_600_000, '2020'],
  ['u6',  'Анна Берестова',       'HR-директор',                         'HR',          'all',       'Москва',          'away',    'a.berestova@tarvik.ru',       1_900_000, '2019'],
  ['u7',  'София Адамян',         'Директор по маркетингу',              'Маркетинг',   'media',     'Москва',          'online',  's.adamyan@tarvik.ru',         2_100_000, '2020'],
  ['u8',  'Станислав Югай',       'Риск-менеджер, трейдер',              'Капитал',     'capital',   'Москва',          'online',  's.yugay@tarvik.ru',           2_800_000, '2021'],
  ['u9',  'Юлия Чередова',        'Продакт-менеджер',                    'Продукт',     'tech',      'Москва',          'online',  'yu.cheredova@tarvik.ru',      1_800_000, '2021'],
  ['u10', 'Ильнур Сафаргалеев',   'Менеджер по продажам',                'Продажи',     'retail',    'Казань',          'online',  'i.safargaleev@tarvik.ru',     950_000,   '2022'],
  ['u11', 'Ольга Уфимцева',       'Руководитель поддержки',              'Поддержка',   'retail',    'Екатеринбург',    'busy',    'o.ufimtseva@tarvik.ru',       1_100_000, '2020'],
  ['u12', 'Игорь Невельский',     'Директор по логистике',               'Логистика',   'logistics', 'Санкт-Петербург', 'online',  'i.nevelskiy@tarvik.ru',       1_700_000, '2018'],
  ['u13', 'Тамара Кежерадзе',     'Операционный директор Tarvik Café',   'HoReCa',      'cafe',      'Москва',          'away',    't.kezheradze@tarvik.ru',      1_600_000, '2021'],
  ['u14', 'Максим Дорошук',       'Backend-разработчик',                 'IT',          'tech',      'Москва',          'online',  'm.doroshuk@tarvik.ru',        1_500_000, '2022'],
  ['u15', 'Дарья Синичкина',      'Контент-менеджер',                    'Маркетинг',   'media',     'Москва',          'offline', 'd.sinichkina@tarvik.ru',      680_000,   '2023'],
  ['u16', 'Алина Шайхутдинова',   'Аналитик данных',                     'BI',          'all',       'Санкт-Петербург', 'online',  'a.shaykhutdinova@tarvik.ru',  1_300_000, '2022'],
  ['u17', 'Людмила Прокопчук',    'Главный бухгалтер',                   'Финансы',     'all',       'Москва',          'online',  'l.prokopchuk@tarvik.ru',      1_400_000, '2017'],
  ['u18', 'Арсен Багдасаров',     'iOS-разработчик',                     'IT',          'tech',      'Москва',          'online',  'a.bagdasarov@tarvik.ru',      1_450_000, '2023'],
  ['u19', 'Жанна Тулегенова',     'Android-разработчик',                 'IT',          'tech',      'Москва',          'busy',    'zh.tulegenova@tarvik.ru',     1_400_000, '2023'],
  ['u20', 'Николай Ступаков',     'Начальник склада',                    'Логистика',   'logistics', 'Москва',          'online',  'n.stupakov@tarvik.ru',        820_000,   '2019'],
]);

/** Looks a person up for another table: `owner: person('u4').name`. */
export const person = (id: string): Person => PEOPLE.find((p) => p.id === id)!;

/** The current user: a row of `PEOPLE`, changed by `setMe` alone. */
export let ME: Person = PEOPLE[0];

export const setMe = (row: Person): void => {
  ME = row;
};
