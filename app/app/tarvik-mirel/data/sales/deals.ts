import { type Status, table } from '#kit';
import { person } from '../people.ts';

export interface Deal {
  id: string;
  name: string;
  /** The client company. */
  co: string;
  /** Roubles. */
  amt: number;
  /** A stage of `STAGES`, or "lost". */
  stage: string;
  owner: string;
  /** The chance of winning, percent. */
  prob: number;
  /** Days in this stage without any movement. */
  days: number;
  src: string;
  biz: string;
  contact: string;
  next: string;
}

/** The way of a deal through the pipeline. */
export const STAGES: Status[] = [
  ['lead', 'Лид'],
  ['qual', 'Квалификация'],
  ['prop', 'Предложение'],
  ['nego', 'Переговоры'],
  ['won', 'Выиграно'],
];

export const STAGE_NAME: Record<string, string | undefined> = Object.fromEntries(STAGES);

export const DEALS: Deal[] = table<Deal>()(
  ['id',     'name',                                 'co',                          'amt',       'stage', 'owner',            'prob', 'days', 'src',              'biz',       'contact',              'next'], [
  ['D-1042', 'Оснащение 12 магазинов',               'Velmora Home',                42_000_000,  'nego',  person('u4').name,  70,     6,      'Рекомендация',     'retail',    'Кирилл Бессарабов',    'Встреча 18 окт'],
  ['D-1043', 'Годовой контракт на доставку',         'Lugovina Foods',              86_000_000,  'prop',  person('u10').name, 45,     12,     'Входящий лид',     'logistics', 'Надежда Ракитянская',  'Отправить КП v2'],
  ['D-1044', 'Внедрение Tarvik Mirel для сети',      'Зоомаркеты Hvostoteka',       124_000_000, 'qual',  person('u4').name,  30,     3,      'Выставка',         'tech',      'Эдуард Манукян',       'Демо 21 окт'],
  ['D-1045', 'Кейтеринг для офисов',                 'Бизнес-парк Severin',         9_800_000,   'won',   person('u13').name, 100,    0,      'Сайт',             'cafe',      'Лидия Черноморцева',   'Счёт выставлен'],
  ['D-1046', 'Мобильное приложение лояльности',      'Фитнес-клубы Orbifit',        38_000_000,  'prop',  person('u9').name,  50,     9,      'Рекомендация',     'tech',      'Ренат Валишин',        'Защита сметы'],
  ['D-1047', 'Ребрендинг и контент на квартал',      'Morozhka Cosmetics',          21_500_000,  'nego',  person('u7').name,  65,     15,     'Холодный звонок',  'media',     'Яна Рубинчик',         'Согласовать бриф'],
  ['D-1048', 'Склад ответственного хранения',        'Автозапчасти Motoriva',       57_000_000,  'lead',  person('u12').name, 15,     2,      'Входящий лид',     'logistics', 'Григорий Шаповал',     'Первый звонок'],
  ['D-1049', 'Оптовая поставка электроники',         'VoltBazar',                   18_400_000,  'qual',  person('u10').name, 35,     21,     'Маркетплейс',      'retail',    'Булат Ишмуратов',      'Уточнить объём'],
  ['D-1050', 'Корпоративные подарки к Новому году',  'Страховая группа Polisfera',  12_600_000,  'prop',  person('u4').name,  55,     4,      'Повторный клиент', 'retail',    'Вероника Стахеева',    'Образцы в офис'],
  ['D-1051', 'Интеграция с 1С и СберБизнесом',       'Stroyvega',                   14_200_000,  'lead',  person('u9').name,  20,     1,      'Сайт',             'tech',      'Антон Пересветов',     'Квалификация'],
  ['D-1052', 'Последняя миля по Москве',             'Книжные магазины Knigolet',   31_000_000,  'nego',  person('u12').name, 75,     8,      'Тендер',           'logistics', 'Маргарита Левитан',    'Финальная цена'],
  ['D-1053', 'Видеопродакшн для запуска',            'Elmobil Rus',                 7_400_000,   'won',   person('u7').name,  100,    0,      'Рекомендация',     'media',     'Фёдор Лукомский',      'Старт 1 ноября'],
  ['D-1054', 'Франшиза Tarvik Café в Екатеринбурге', 'UralGastro',                  65_000_000,  'qual',  person('u13').name, 25,     18,     'Входящий лид',     'cafe',      'Константин Невьянцев', 'Финмодель партнёру'],
  ['D-1055', 'Аналитика продаж и BI',                'Agrolira',                    22_000_000,  'prop',  person('u16').name, 40,     7,      'Конференция',      'tech',      'Валентина Стародуб',   'Пилот на 2 недели'],
  ['D-1056', 'Поставка кофейного оборудования',      'Отели Belvika',               5_200_000,   'lead',  person('u13').name, 10,     5,      'ВКонтакте',        'cafe',      'Сабина Керимова',      'Выяснить бюджет'],
  ['D-1057', 'Фулфилмент для маркетплейсов',         'Lenorra',                     44_000_000,  'won',   person('u12').name, 100,    0,      'Тендер',           'logistics', 'Дина Фаткуллина',      'Договор подписан'],
]);

/** Looks a deal up for another table: `cl: deal('D-1042').co`. */
export const deal = (id: string): Deal => DEALS.find((row) => row.id === id)!;

/** The client companies of the deals as they stand now. */
export const COMPANIES = (): string[] => [...new Set(DEALS.map((row) => row.co))];
