/*
 * Holds the sales pipeline: the deals, the labels of their stages and the tests for open and idle
 * ones. Dates are offsets from the current day, so the picture stays equally fresh whenever the
 * table is built. Once `DEALS` is there, its rows are indexed by ID, and `deal` reads that index
 * while `COMPANIES` reads the live list; the two can therefore differ after deals have been added
 * or deleted. Contacts and invoices look up their deals by the IDs written here, so an ID can't be
 * changed in this table alone.
 */
import { daily, dateStr, monthDay, type Status, spokenDay, table, today0 } from '#kit';
import { person } from '../people.ts';

export interface Deal {
  id: string;
  name: string;
  /** The client company. */
  co: string;
  /** Roubles. */
  amt: number;
  /**
   * `isOpenDeal` counts all but the last two as open, so a new stage is open unless that test is
   * changed too. It also needs a row in `DEAL_ST`, and one in `STAGES` if it belongs to the
   * pipeline; the types don't report a missing row.
   */
  stage: 'lead' | 'qual' | 'prop' | 'nego' | 'won' | 'lost';
  /**
   * A person's name, not an ID; the contact of the deal takes it over.
   */
  owner: string;
  /** The chance of winning, percent. */
  prob: number;
  /** Days in this stage without any movement, and the day when it came there. */
  days: number;
  /**
   * Derived from `days` when the table is built: 6 days give `dateStr(-6)`. Code that changes
   * `days` or `stage` later has to keep it in step.
   */
  since?: string;
  /**
   * One of the labels in `DEAL_SRC`. The type is a plain string, so the compiler doesn't catch a
   * misspelt one.
   */
  src: string;
  biz: string;
  /**
   * The person's name as text. The contact list takes its names from here.
   */
  contact: string;
  /**
   * Free text. A date inside it is fixed when the table is built and doesn't follow a later change
   * of `close`.
   */
  next: string;
  /** The day on which the contract was or should be signed. */
  close: string;
  /**
   * Required, so a deal without tags has an empty array.
   */
  tags: string[];
  lostWhy?: string;
  lostNote?: string;
  note?: string;
}

/** Neither won nor lost yet. */
export const isOpenDeal = ({ stage }: Deal): boolean => stage !== 'won' && stage !== 'lost';

/** Nothing has moved for more than two weeks. */
export const isIdleDeal = (deal: Deal): boolean => isOpenDeal(deal) && deal.days > 14;

export const DEAL_ST: Status<Deal['stage']>[] = [
  ['lead', 'Лид',          'mute'],
  ['qual', 'Квалификация', 'info'],
  ['prop', 'Предложение',  'info'],
  ['nego', 'Переговоры',   'acc'],
  ['won',  'Выиграна',     'ok'],
  ['lost', 'Проиграна',    'err'],
];

/** Where deals come from. */
export const DEAL_SRC = [
  'Сайт', 'Входящий лид', 'Рекомендация', 'Выставка', 'Тендер',
  'Маркетплейс', 'Холодный звонок', 'Повторный клиент', 'ВКонтакте', 'Конференция',
];

/** The way of a deal through the pipeline. */
export const STAGES: Status<Deal['stage']>[] = [
  ['lead', 'Лид'],
  ['qual', 'Квалификация'],
  ['prop', 'Предложение'],
  ['nego', 'Переговоры'],
  ['won',  'Выиграно'],
];

/**
 * `Object.fromEntries` takes the first two elements of each row as key and value. 'lost' isn't in
 * `STAGES`, so looking it up gives undefined, and callers need a fallback; `DEAL_ST` has a label
 * for it.
 */
export const STAGE_NAME: Record<string, string | undefined> = Object.fromEntries(STAGES);

/**
 * Cells are matched to the column names by position, so both lines of a row must keep the order of
 * the header. D-1047, with 15 days in negotiation, is just over the limit of `isIdleDeal`, while
 * D-1043 with 12 is not.
 */
export const DEALS: Deal[] = daily(() => table<Deal>()(
  ['id',     'name',                                 'co',                 'amt',       'stage', 'prob', 'days', 'biz',       'owner', 'close', 'src', 'contact', 'next', 'tags'], [
  ['D-1042', 'Оснащение 12 магазинов',               'Velmora Home',       42_000_000,  'nego',  70,     6,      'retail',    person('u4').name,
    dateStr(12), 'Рекомендация', 'Кирилл Бессарабов', `Встреча ${dateStr(2)}`, ['приоритет']],
  ['D-1043', 'Годовой контракт на доставку',         'Lugovina Foods',     86_000_000,  'prop',  45,     12,     'logistics', person('u10').name,
    dateStr(18), 'Входящий лид', 'Надежда Ракитянская', 'Отправить КП v2', ['тендер']],
  ['D-1044', 'Внедрение Tarvik Mirel для сети',      'Hvostoteka',         124_000_000, 'qual',  30,     3,      'tech',      person('u4').name,
    dateStr(9), 'Выставка', 'Эдуард Манукян', `Демо ${dateStr(5)}`, []],
  ['D-1045', 'Кейтеринг для офисов',                 'Severin Park',       9_800_000,   'won',   100,    0,      'cafe',      person('u13').name,
    dateStr(-3), 'Сайт', 'Лидия Черноморцева', 'Счёт выставлен', []],
  ['D-1046', 'Мобильное приложение лояльности',      'Orbifit',            38_000_000,  'prop',  50,     9,      'tech',      person('u9').name,
    dateStr(21), 'Рекомендация', 'Ренат Валишин', 'Защита сметы', ['приоритет']],
  ['D-1047', 'Ребрендинг и контент на квартал',      'Morozhka Cosmetics', 21_500_000,  'nego',  65,     15,     'media',     person('u7').name,
    dateStr(8), 'Холодный звонок', 'Яна Рубинчик', 'Согласовать бриф', []],
  ['D-1048', 'Склад ответственного хранения',        'Motoriva',           57_000_000,  'lead',  15,     2,      'logistics', person('u12').name,
    dateStr(27), 'Входящий лид', 'Григорий Шаповал', 'Первый звонок', ['тендер']],
  ['D-1049', 'Оптовая поставка электроники',         'VoltBazar',          18_400_000,  'qual',  35,     21,     'retail',    person('u10').name,
    dateStr(10), 'Маркетплейс', 'Булат Ишмуратов', 'Уточнить объём', []],
  ['D-1050', 'Корпоративные подарки к Новому году',  'Polisfera',          12_600_000,  'prop',  55,     4,      'retail',    person('u4').name,
    dateStr(7), 'Повторный клиент', 'Вероника Стахеева', 'Образцы в офис', ['приоритет']],
  ['D-1051', 'Интеграция с 1С и СберБизнесом',       'Stroyvega',          14_200_000,  'lead',  20,     1,      'tech',      person('u9').name,
    dateStr(14), 'Сайт', 'Антон Пересветов', 'Квалификация', []],
  ['D-1052', 'Последняя миля по Москве',             'Knigolet',           31_000_000,  'nego',  75,     8,      'logistics', person('u12').name,
    dateStr(24), 'Тендер', 'Маргарита Левитан', 'Финальная цена', []],
  ['D-1053', 'Видеопродакшн для запуска',            'Elmobil Rus',        7_400_000,   'won',   100,    0,      'media',     person('u7').name,
    dateStr(-12), 'Рекомендация', 'Фёдор Лукомский', `Старт ${spokenDay(monthDay(today0(), 1))}`, ['тендер']],
  ['D-1054', 'Франшиза Tarvik Café в Екатеринбурге', 'UralGastro',         65_000_000,  'qual',  25,     18,     'cafe',      person('u13').name,
    dateStr(11), 'Входящий лид', 'Константин Невьянцев', 'Финмодель партнёру', ['приоритет']],
  ['D-1055', 'Аналитика продаж и BI',                'Agrolira',           22_000_000,  'prop',  40,     7,      'tech',      person('u16').name,
    dateStr(12), 'Конференция', 'Валентина Стародуб', 'Пилот на 2 недели', []],
  ['D-1056', 'Поставка кофейного оборудования',      'Belvika Hotels',     5_200_000,   'lead',  10,     5,      'cafe',      person('u13').name,
    dateStr(18), 'ВКонтакте', 'Сабина Керимова', 'Выяснить бюджет', []],
  ['D-1057', 'Фулфилмент для маркетплейсов',         'Lenorra',            44_000_000,  'won',   100,    0,      'logistics', person('u12').name,
    dateStr(-3), 'Тендер', 'Дина Фаткуллина', 'Договор подписан', []],
]).map((r) => ({ ...r, since: dateStr(-r.days) })));

/**
 * Filled once, when the module loads. Taking a row out of `DEALS` leaves it in here, which is what
 * lets `deal` still find it; a deal added later is not found. The map holds the row objects
 * themselves, not copies.
 */
const KNOWN = new Map(DEALS.map((row) => [row.id, row]));

/** One of the demo deals, also once somebody has deleted it: `cl: deal('D-1042').co`. */
export const deal = (id: string): Deal => KNOWN.get(id)!;

/** The client companies of the deals as they stand now. */
export const COMPANIES = (): string[] => [...new Set(DEALS.map((row) => row.co))];
