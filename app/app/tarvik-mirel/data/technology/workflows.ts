import { daily, dateStr, table } from '#kit';
import { person } from '../people.ts';
import type { Plan } from './workflow-steps.ts';

/** An automation: what starts it, and what it then does. */
export interface Workflow {
  id: string;
  n: string;
  trig: string;
  /** What should happen, in the words of whoever has made it. */
  desc?: string;
  runs: number;
  /** The share of runs that succeeded, percent. */
  ok: number;
  /** The last run, as shown. */
  last: string;
  on: boolean;
  owner: string;
  /** What it does, once somebody has changed that. */
  plan?: Plan;
}

/** What can start an automation. */
export const WF_TRIG = [
  'Новый заказ Яндекс Маркет',
  'Остаток ниже минимума',
  'Алерт мониторинга',
  'Платёж по счёту',
  'Отклик на вакансию',
  'Риск-метрика трейдинга',
  'Отзыв App Store / Google Play',
  'По расписанию',
  'Входящий вебхук',
  'Новая сделка в CRM',
];

export const WORKFLOWS: Workflow[] = daily(() => table<Omit<Workflow, 'owner'>>()(
  ['id', 'n',                                             'trig',                          'runs', 'ok', 'last',          'on'], [
  ['w1', 'Крупный заказ с Яндекс Маркета → сделка в CRM', 'Новый заказ Яндекс Маркет',     1284,   99.2, '3 мин назад',   true],
  ['w2', 'Низкий остаток → заказ поставщику',             'Остаток ниже минимума',         96,     97.9, '1 ч назад',     true],
  ['w3', 'Инцидент на сервере → дежурному в Telegram',    'Алерт мониторинга',             42,     100,  'вчера',         true],
  ['w4', 'Счёт оплачен → УПД и письмо клиенту',           'Платёж по счёту',               318,    98.4, '25 мин назад',  true],
  ['w5', 'Новый кандидат → скоринг и интервью',           'Отклик на вакансию',            0,      0,    'не запускался', false],
  ['w6', 'Просадка бота > 80% лимита → остановка',        'Риск-метрика трейдинга',        7,      100,  dateStr(-4),     true],
  ['w7', 'Негативный отзыв в сторе → тикет',              'Отзыв App Store / Google Play', 58,     96.6, '2 ч назад',     true],
]).map((workflow) => ({ ...workflow, owner: person('u9').name })));
