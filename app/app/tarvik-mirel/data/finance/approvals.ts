import { addDays, daily, dateStr, monthName, type Status, spokenDay, table, today0 } from '#kit';
import { PARTY } from '../parties.ts';
import { person } from '../people.ts';
import { HOST } from '../technology/servers.ts';

export const APPR_T = ['Платёж', 'Бюджет', 'Расход', 'Найм', 'Договор'] as const;

/** What somebody asks to be approved, and why. */
interface Request {
  id: string;
  t: string;
  who: string;
  sum: number;
  biz: string;
  why: string;
  type: (typeof APPR_T)[number];
  /** The payment order, or the campaign, that the decision settles. */
  pay?: string;
  camp?: string;
  /** The candidate, the purchase order or the payroll that it is about. */
  about?: string;
}

/** Whether the sum is what somebody will earn. */
export const isSalary = ({ type }: Request): boolean => type === 'Найм';

/** How a request begins that asks to let goods go although the client's credit is blocked. */
export const BEYOND_LIMIT = 'Отгрузка сверх кредитного лимита: ';

/** Whether a request asks for that, and not for money. */
export const isException = ({ t }: Pick<Request, 't'>): boolean => t.startsWith(BEYOND_LIMIT);

/** A request that waits for a decision. */
export interface Approval extends Request {
  /** Decide by then: "сегодня", "завтра" or a date. */
  due: string;
}

export const APPROVALS: Approval[] = daily(() => table<Approval>()(
  ['id',  'type',   't',                                  'who',              'sum',      'biz',    'due',      'pay',     'why'], [
  ['ap1', 'Платёж', `Оплата поставщику ${PARTY.gadgets}`, person('u20').name, 28_600_000, 'retail', 'сегодня',  undefined, 'Закупка 6 SKU с низким остатком, предоплата 50%'],
  ['ap2', 'Платёж', 'Аренда помещения Tarvik Café №4',    person('u13').name, 7_200_000,  'cafe',   'завтра',   'ПП-1043', `Платёж за ${monthName(1)} и депозит по договору`],
  ['ap3', 'Бюджет', 'Увеличение бюджета VK Реклама',      person('u7').name,  4_500_000,  'media',  'сегодня',  undefined, 'ROAS осенней кампании 4,8 — выше плана на 35%'],
  ['ap4', 'Расход', 'Второй GPU-сервер в аренду',         person('u5').name,  2_000_000,  'tech',   dateStr(2), undefined, `Очередь инференса растёт третий день, память ${HOST.gpu2} 94%`],
  ['ap5', 'Найм',   'Оффер: Senior Go-разработчик',       person('u6').name,  1_900_000,  'tech',   dateStr(3), undefined, `Оклад в месяц, выход ${spokenDay(addDays(today0(), 19))}`],
]));

/** What was decided on a request. */
export interface Decision extends Request {
  dec: 'ok' | 'no' | 'del';
  by: string;
  at: string;
  reason: string;
}

export const DEC_ST: Status<Decision['dec']>[] = [
  ['ok',  'Согласовано',  'ok'],
  ['no',  'Отклонено',    'err'],
  ['del', 'Делегировано', 'mute'],
];

/** The decisions of the past, newest first. */
export const APPR_LOG: Decision[] = daily(() => table<Decision>()(
  ['id',  'type',   't',                                  'who',              'sum',      'biz',       'dec', 'by',              'at', 'why', 'reason'], [
  ['al3', 'Расход', 'Замена кофемашин в двух точках',     person('u13').name, 3_400_000,  'cafe',      'ok',  person('u1').name, dateStr(-1),
    'Ремонт старых обходится в 140 тысяч в месяц', ''],
  ['al2', 'Бюджет', 'Щиты вдоль МКАД',                    person('u7').name,  6_000_000,  'media',     'no',  person('u1').name, dateStr(-2),
    'Узнаваемость перед Новым годом', 'Нужны документы: приложите расчёт охвата'],
  ['al1', 'Платёж', `Топливные карты на ${monthName(1)}`, person('u12').name, 11_800_000, 'logistics', 'ok',  person('u1').name, dateStr(-3),
    'Предоплата по договору, скидка 4%', ''],
]));
