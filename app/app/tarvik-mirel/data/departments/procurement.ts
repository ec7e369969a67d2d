/*
 * Describes buying in two linked steps: a department's purchase request, and the tender in which
 * suppliers bid for it. The records refer to each other by id: a service-desk request leads to a
 * purchase request through `req`, and a tender points back to the purchase request through `prq`.
 * RQ-1043, ЗЗ-118 and ТН-031 form such a chain for one coffee machine. Both lists are built inside
 * `daily`, with dates given as day offsets, and each status type has a list of labels beside it.
 */
import { daily, dateStr, monthName, type Status } from '#kit';
import type { Approval } from '../finance/approvals.ts';
import { PARTY } from '../parties.ts';
import { person } from '../people.ts';

/** What a department asks procurement to buy. */
export interface PurchaseRequest {
  id: string;
  t: string;
  /**
   * Free text with the quantities inside it, so amounts can't be added up from here.
   */
  items: string;
  dept: string;
  /**
   * The person's name, not the id, taken from `person` when the list is built.
   */
  who: string;
  /** The estimate in roubles. */
  sum: number;
  /** Needed by. */
  need: string;
  /**
   * The status is stored and not derived from the other fields, so whoever changes it also has to
   * fill in what belongs to it: `po` with an order, `why` with a refusal.
   */
  st: 'new' | 'appr' | 'rfq' | 'po' | 'done' | 'rej';
  /**
   * The Russian label is itself the stored value, so rewording it means changing the records and
   * each comparison with it.
   */
  budget: 'В бюджете' | 'Сверх бюджета';
  biz: string;
  /** The service-desk request that it came from. */
  req?: string;
  /** The purchase order made for it. */
  po?: string;
  /** Why it was refused. */
  why?: string;
  /** The request for approval that waits with it in the trash. */
  asked?: Approval;
}

/**
 * Key, label and tone for each status. The type rejects a key that `st` doesn't have, but an array
 * can't demand that none is missing: a new status needs its own line here.
 */
export const PRQ_ST: Status<PurchaseRequest['st']>[] = [
  ['new',  'Новая',          'info'],
  ['appr', 'Согласована',    'acc'],
  ['rfq',  'Запрос цен',     'acc'],
  ['po',   'Заказ размещён', 'ok'],
  ['done', 'Получено',       'ok'],
  ['rej',  'Отклонена',      'err'],
];

/**
 * Names and dates are worked out inside the function, so they belong to the moment when it runs.
 * The ids aren't in numeric order, so find a record by `id` and not by position.
 */
export const PRQS: PurchaseRequest[] = daily(() => [
  {
    id: 'ЗЗ-118', who: person('u12').name, dept: 'Логистика', biz: 'logistics',
    t: 'Кофемашина для офиса в Санкт-Петербурге',
    items: 'Автоматическая кофемашина на 40 человек в день — 1 шт., установка и обучение',
    sum: 850_000, budget: 'В бюджете', need: dateStr(14), st: 'rfq', req: 'RQ-1043',
  },
  {
    id: 'ЗЗ-119', who: person('u20').name, dept: 'Логистика', biz: 'logistics',
    t: `Паллеты и стрейч-плёнка на ${monthName(1)}`,
    items: 'Паллета 1200×800 — 300 шт., стрейч-плёнка 20 мкм — 120 рулонов',
    sum: 420_000, budget: 'В бюджете', need: dateStr(5), st: 'appr',
  },
  {
    id: 'ЗЗ-120', who: person('u3').name, dept: 'IT', biz: 'tech',
    t: 'Система хранения для аналитики',
    items: 'Дисковая полка 24×7,68 ТБ — 1 шт., расширенная гарантия на 3 года',
    sum: 5_600_000, budget: 'Сверх бюджета', need: dateStr(10), st: 'new',
  },
  {
    id: 'ЗЗ-121', who: person('u22').name, dept: 'Охрана', biz: 'security',
    t: 'Рации и видеорегистраторы для постов',
    items: 'Цифровая рация — 40 шт., нагрудный видеорегистратор — 25 шт., зарядные станции — 4 шт.',
    sum: 3_200_000, budget: 'В бюджете', need: dateStr(20), st: 'po', po: 'ЗП-2205',
  },
  {
    id: 'ЗЗ-117', who: person('u13').name, dept: 'HoReCa', biz: 'cafe',
    t: 'Кофемолки для четырёх кофеен',
    items: 'Кофемолка прямого помола — 8 шт., запасные жернова — 8 комплектов',
    sum: 1_900_000, budget: 'В бюджете', need: dateStr(12), st: 'done',
  },
  {
    id: 'ЗЗ-116', who: person('u7').name, dept: 'Маркетинг', biz: 'media',
    t: 'Медиафасад на Садовом кольце',
    items: 'Показ ролика 15 секунд, 480 выходов в сутки, 4 недели',
    sum: 7_800_000, budget: 'Сверх бюджета', need: dateStr(25), st: 'rej', why: 'Нет в медиаплане на 4 квартал',
  },
]);

/** A supplier's offer in a tender. */
export interface Bid {
  sup: string;
  /** Roubles with VAT for the whole volume. */
  price: number;
  /** Days until delivery. */
  days: number;
  /** The supplier's rating, 0 to 5. */
  r: number;
  terms: string;
  /**
   * Set on the chosen offer and left out on the others, so absence means that it hasn't won.
   */
  win?: boolean;
}

export interface Tender {
  id: string;
  t: string;
  /** The purchase request that it is for, or nothing. */
  prq: string;
  cat: string;
  /** Offers are taken until then. */
  dl: string;
  /**
   * Stored as well, not worked out from `dl`: passing the deadline doesn't by itself change it.
   */
  st: 'open' | 'eval' | 'done' | 'cancel';
  /** What counts how much, percent. */
  w: { price: number; days: number; rating: number };
  bids: Bid[];
  /** The volume, and the suppliers who were invited. */
  qty?: string;
  /**
   * Names that match `sup` in the bids. In ТН-033 three suppliers are invited and one has
   * answered, so two are still to be heard from.
   */
  inv?: string[];
}

export const RFQ_ST: Status<Tender['st']>[] = [
  ['open',   'Приём предложений', 'info'],
  ['eval',   'Оценка',            'warn'],
  ['done',   'Победитель выбран', 'ok'],
  ['cancel', 'Отменён',           'mute'],
];

/**
 * The weights in `w` add up to 100 in each tender, as in 50 + 20 + 30; keep that when changing
 * one. The lowest price needn't win: in ТН-030 the winner asks 4,100,000 against 3,900,000, but
 * delivers in 5 days instead of 14 and has the higher rating.
 */
export const RFQS: Tender[] = daily(() => [
  {
    id: 'ТН-033', t: `Кофе в зёрнах для Tarvik Café на ${monthName(1)}`, prq: '', cat: 'Кофе',
    dl: dateStr(3), st: 'open', w: { price: 50, days: 20, rating: 30 },
    qty: '600 кг: Эфиопия 350 кг, Бразилия 250 кг', inv: [PARTY.coffee, 'Обжарка Север', 'Зерно и Ко'],
    bids: [{ sup: 'Обжарка Север', price: 6_900_000, days: 5, r: 4.4, terms: 'Обжарка под заказ, оплата 50/50' }],
  },
  {
    id: 'ТН-031', t: 'Кофемашина для офиса в Санкт-Петербурге', prq: 'ЗЗ-118', cat: 'Оборудование',
    dl: dateStr(2), st: 'eval', w: { price: 60, days: 25, rating: 15 },
    bids: [
      { sup: PARTY.coffee, price: 820_000, days: 3, r: 4.9, terms: 'Предоплата 50%, гарантия 2 года, установка включена' },
      { sup: 'Vendoria', price: 765_000, days: 10, r: 4.2, terms: 'Предоплата 100%, гарантия 1 год' },
      { sup: 'Кофемаш Север', price: 799_000, days: 5, r: 4.5, terms: 'Оплата после запуска, гарантия 1 год' },
    ],
  },
  {
    id: 'ТН-030', t: 'Зимняя форма для охраны', prq: '', cat: 'Спецодежда',
    dl: dateStr(-3), st: 'done', w: { price: 60, days: 25, rating: 15 },
    bids: [
      { sup: 'Униформа Ольха', price: 4_100_000, days: 5, r: 4.3, terms: 'Отсрочка 14 дней, подгонка на месте', win: true },
      { sup: 'Текстиль Шуйка', price: 3_900_000, days: 14, r: 3.8, terms: 'Предоплата 30%' },
    ],
  },
  {
    id: 'ТН-032', t: 'Рации и видеорегистраторы для постов', prq: 'ЗЗ-121', cat: 'Связь',
    dl: dateStr(6), st: 'open', w: { price: 50, days: 20, rating: 30 },
    bids: [{ sup: 'Волна-Связь', price: 3_050_000, days: 12, r: 4.4, terms: 'Предоплата 30%, программирование частот включено' }],
  },
]);
