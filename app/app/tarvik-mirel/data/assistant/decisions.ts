import { count, daily, dateStr, earlier, isoDay, parseRu, rub, sameDay, spokenDay, today0 } from '#kit';
import { OS_ORDERS } from '../departments/outstaffing.ts';
import { GPOSTS, GUARDS } from '../guard/posts.ts';
import { GSHIFTS } from '../guard/shifts.ts';
import { COURIERS } from '../logistics/couriers.ts';
import { DELIVS } from '../logistics/deliveries.ts';
import { zoneN } from '../logistics/zones.ts';
import { PARTY } from '../parties.ts';
import { deal } from '../sales/deals.ts';
import { ORDERS } from '../sales/orders.ts';
import { SKUS } from '../sales/stock.ts';
import { TICKETS } from '../sales/tickets.ts';
import { PO } from '../supply/purchase-orders.ts';
import { REFUNDS } from '../technology/agents.ts';
import { HOST, SERVERS } from '../technology/servers.ts';
import { BOTS } from '../trading/bots.ts';
import { AI_AUTO } from './autonomy.ts';

/** What an AI agent proposes to people, or has done by itself. */
export interface Proposal {
  id: string;
  /** The day that it is about, where it is made anew for others: a decision holds for that one. */
  day?: string;
  /** The agent. */
  ag: string;
  /** The department, as in `AI_AUTO`. */
  d: string;
  t: string;
  why: string;
  /** Roubles; 0 when no money is concerned. */
  sum: number;
  /** How sure the agent is, percent. */
  conf: number;
  /** Waits for a person, who approves or rejects it; or was done alone, and perhaps undone by a person. */
  st: 'wait' | 'ok' | 'rej' | 'auto' | 'undone';
  /** The type of the records that it is about. Who can't see these doesn't see the proposal. */
  type?: string;
  /** Those records, where they are several of many. */
  ids?: readonly string[];
  /** The guard who is to stand on a post instead of another. */
  shift?: { post: string; who: string; instead: string; date: string };
  /** The request for approval by which people ask for the same. One decision settles both. */
  request?: string;
  /** Who decides, and what the proposal rests on. */
  who?: string;
  src?: string[];
  /** When it was done, and what takes it back, where that is possible. */
  at?: string;
  undo?: string;
  /** The trading bot that was stopped. */
  bot?: string;
  /** Who has decided, and what came of it. */
  by?: string;
  res?: string;
  /** The record that was made or changed by that. */
  made?: readonly [type: string, id: string];
}

/** Who can stand on a post on Saturday for the guard who is planned there, or for the one who is ill. */
function substitute(post: string): NonNullable<Proposal['shift']> {
  const date = dateStr(6 - today0().getDay() || 7);
  const shifts = GSHIFTS.filter((shift) => sameDay(shift.date, date));
  const instead = shifts.find((shift) => shift.post === post)?.who ?? GUARDS[3];
  const who = GUARDS.findLast((guard) => guard !== instead && !shifts.some((shift) => shift.who === guard));
  return { post, who: who ?? GUARDS[7], instead, date };
}

/** Who is planned for two posts at once can't stand on both. */
const whyNot = ({ instead, date }: NonNullable<Proposal['shift']>): string =>
  GSHIFTS.filter((shift) => shift.who === instead && sameDay(shift.date, date)).length > 1
    ? `${instead} записан в этот день сразу на два поста`
    : `${instead} заболел, замены на посту нет`;

function proposals(): Omit<Proposal, 'who'>[] {
  const coffee = SKUS.find(({ sku }) => sku === 'CF-5001')!;
  const perDay = coffee.sold!;
  const coming = PO.find(({ id }) => id === 'ЗП-2206')!;
  const added = coming.lines.find(({ n }) => n === coffee.n)!.q;
  const days = Math.floor((coffee.qty + added) / perDay);
  const loaders = OS_ORDERS.find(({ id }) => id === 'АЗ-301')!;
  const gpu = SERVERS.find(({ id }) => id === HOST.gpu2)!;
  const courier = COURIERS.find(({ id }) => id === 'K-12')!;
  const post = GPOSTS.find(({ id }) => id === 'ПОСТ-07')!;
  const shift = substitute(post.id);
  // No courier has them when the day begins.
  const free = DELIVS.filter(({ st }) => st === 'new');
  const wait = { st: 'wait' as const };
  return [
    {
      ...wait, id: 'ad1', ag: 'ag-buy', d: 'Закупки', type: 'po', sum: 2_940_000, conf: 94,
      t: `Заказать 300 кг кофе у ${PARTY.coffee}`,
      why: `Кофе из Эфиопии осталось ${coffee.qty} кг, сегодня с заказом ${coming.id} придёт ещё ${added} кг. При расходе ${perDay} кг в день этого хватит на ${count(days, 'день', 'дня', 'дней')}, а запас нужен на две недели. ${PARTY.coffee} держит цену прошлой закупки.`,
      src: ['Остатки склада', 'История закупок', `Прайс-лист ${PARTY.coffee}`],
    },
    {
      ...wait, id: 'ad2', ag: 'ag-sales', d: 'Продажи', type: 'deal', sum: 2_940_000, conf: 78,
      t: `Дать ${deal('D-1042').co} скидку 7% за годовой объём`,
      why: 'Клиент сравнивает с конкурентом. По истории похожих сделок скидка поднимет вероятность с 70% до 85%, маржа останется 18%.',
      src: ['CRM: сделка D-1042', 'Переписка с клиентом', 'Маржа по товарам'],
    },
    {
      ...wait, id: 'ad3', ag: 'ag-devops', d: 'IT и серверы', type: 'server', sum: 2_000_000, conf: 88, request: 'ap4',
      t: 'Арендовать второй GPU-узел на месяц',
      why: `Очередь инференса растёт третий день, память ${gpu.id} занята на ${Math.round(gpu.ram)}%. Без узла к понедельнику Mirel будет отвечать вдвое дольше.`,
      src: ['Мониторинг серверов', 'Расходы на облака'],
    },
    {
      ...wait, id: 'ad4', ag: 'ag-buy', d: 'Доставка', type: 'delivery', sum: 0, conf: 91,
      day: isoDay(today0()), ids: free.map(({ id }) => id),
      t: `Передать ${count(free.length, 'доставку', 'доставки', 'доставок')} без курьера на авто`,
      why: `Вечерние интервалы ещё никто не взял: ${[...new Set(free.map(({ zone }) => zoneN(zone)))].join(', ')}. ${courier.n} на машине и успеет после перерыва.`,
      src: ['Карта курьеров', 'Интервалы доставки'],
    },
    {
      ...wait, id: 'ad5', ag: 'ag-hr', d: 'Аутстаффинг', type: 'osorder', sum: 32_000, conf: 83,
      t: `Предложить четырём исполнителям смены у клиента «${loaders.cl}»`,
      why: `Не хватает ${loaders.qty - loaders.filled} грузчиков на ${spokenDay(parseRu(loaders.from)!)}. Предлагаю доплату ${rub(2000)} за дорогу — маржа по заявке останется 22%.`,
      src: ['Заявки клиентов', 'Рейтинг исполнителей', 'Геолокация'],
    },
    {
      ...wait, id: 'ad6', ag: 'ag-devops', d: 'Охрана', type: 'gshift', sum: 0, conf: 86, shift,
      day: isoDay(parseRu(shift.date)!),
      t: `Назначить замену на пост «${post.n}» в субботу`,
      why: `${whyNot(shift)}. ${shift.who} свободен и выходил на этот пост 14 раз.`,
      src: ['График смен', 'Больничные'],
    },
  ];
}

function deeds(): Proposal[] {
  const headphones = SKUS.find(({ sku }) => sku === 'EL-1042')!;
  const { cust } = TICKETS.find(({ id }) => id === 'T-9920')!;
  // It is off on the trading screens, too.
  const bot = BOTS.find(({ id }) => id === 'b4')!;
  const wave = ORDERS.filter(({ st }) => st === 'pick').map(({ id }) => id);
  const auto = { st: 'auto' as const };
  return [
    {
      ...auto, id: 'ad7', ag: 'ag-trade', d: 'Трейдинг', sum: 0, conf: 99,
      at: earlier('09:12', '11:05'), undo: 'Запустить бота снова', bot: bot.id,
      t: `Остановил бота «${bot.n}» при быстрой просадке`,
      why: `За полчаса ушло ${bot.dd}% дневного лимита просадки. Позиции закрыты, бот на паузе до вашего решения.`,
    },
    {
      ...auto, id: 'ad8', ag: 'ag-support', d: 'Поддержка клиентов', sum: headphones.price, conf: 97,
      at: earlier('10:40', '11:05'), undo: 'Отменить возврат',
      t: `Оформил возврат ${rub(headphones.price)}, клиент ${cust}`,
      why: `Брак наушников подтверждён по фото, сумма в пределах лимита ${rub(REFUNDS)}.`,
    },
    {
      ...auto, id: 'ad9', ag: 'ag-buy', d: 'Склад', type: 'order', sum: 0, conf: 95,
      at: earlier('11:05'), undo: 'Расформировать волну', ids: wave,
      t: `Сформировал волну сборки из ${count(wave.length, 'заказа', 'заказов', 'заказов')}`,
      why: 'Маршрут через зоны B → C на 38% короче, чем сборка по одному заказу.',
    },
    {
      ...auto, id: 'ad10', ag: 'ag-devops', d: 'IT и серверы', sum: 0, conf: 98,
      at: 'вчера, 23:18',
      t: 'Перезапустил сервис уведомлений',
      why: 'Очередь push-уведомлений зависла на 7 минут, перезапуск восстановил отправку.',
    },
  ];
}

/** What the agents propose and have done, as the day begins. */
export const AI_DEC: Proposal[] = daily(() => [
  ...proposals().map((row) => ({ ...row, who: AI_AUTO.find(({ d }) => d === row.d)!.head })),
  ...deeds(),
]);
