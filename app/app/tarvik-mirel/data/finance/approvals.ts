import { table } from '#kit';
import { PARTY } from '../parties.ts';
import { person } from '../people.ts';
import { HOST } from '../technology/servers.ts';

/** A request for money that waits for a decision. */
export interface Approval {
  id: string;
  t: string;
  who: string;
  sum: number;
  biz: string;
  why: string;
  type: 'Платёж' | 'Бюджет' | 'Расход' | 'Найм' | 'Договор';
  /** Decide by then: "сегодня", "завтра" or a date. */
  due: string;
}

export const APPROVALS: Approval[] = table<Approval>()(
  ['id',  'type',   't',                                  'who',              'sum',      'biz',    'due',     'why'], [
  ['ap1', 'Платёж', `Оплата поставщику ${PARTY.gadgets}`, person('u20').name, 28_600_000, 'retail', 'сегодня', 'Закупка 6 SKU с низким остатком, предоплата 50%'],
  ['ap2', 'Платёж', 'Аренда помещения Tarvik Café №4',    person('u13').name, 7_200_000,  'cafe',   'завтра',  'Платёж за ноябрь и депозит по договору'],
  ['ap3', 'Бюджет', 'Увеличение бюджета VK Реклама',      person('u7').name,  4_500_000,  'media',  'сегодня', 'ROAS осенней кампании 4,8 — выше плана на 35%'],
  ['ap4', 'Расход', 'Второй GPU-сервер в аренду',         person('u5').name,  2_000_000,  'tech',   '18 окт',  `Очередь инференса растёт третий день, память ${HOST.gpu2} 94%`],
  ['ap5', 'Найм',   'Оффер: Senior Go-разработчик',       person('u6').name,  1_900_000,  'tech',   '19 окт',  'Оклад в месяц, выход 4 ноября'],
]);
