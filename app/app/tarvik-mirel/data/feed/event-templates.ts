import { count, type FeedEvent, fnum } from '#kit';
import { COMPANIES } from '../sales/deals.ts';
import { CHANNELS, CITIES } from '../sales/orders.ts';
import { SKUS } from '../sales/stock.ts';
import { AGENTS } from '../technology/agents.ts';
import { HOST } from '../technology/servers.ts';
import { BOTS } from '../trading/bots.ts';
import { MKT } from '../trading/markets.ts';

/** Makes invented events of one kind for the live feed. */
export interface EventTemplate extends Pick<FeedEvent, 'ch' | 'ic' | 'sev' | 'route' | 'tab'> {
  /** Whether this can happen now. */
  when?(): boolean;
  /** A title and a detail, with whatever varies in them drawn from `next`, which gives numbers in [0, 1). */
  make(next: () => number): [title: string, detail: string];
}

/** One element of a list; nothing when the user has emptied it. */
const one = <T>(next: () => number, list: readonly T[]): T | undefined => list[Math.floor(next() * list.length)];

/** Whether a bot or an agent is at work. */
const isOn = (all: readonly { id: string; on: boolean }[], id: string): boolean =>
  all.some((one) => one.id === id && one.on);

/** A whole number from `low` on, one of `n`. */
const whole = (next: () => number, low: number, n: number): number => low + Math.floor(next() * n);

export const EVENT_TPL: EventTemplate[] = [
  {
    ch: 'sales', ic: 'contact', sev: 'ok', route: 'crm',
    make: (next) => [
      `Новая заявка: ${one(next, COMPANIES()) ?? 'новый клиент'}`,
      `${fnum(2 + next() * 40, 1)} млн ₽, источник — сайт`,
    ],
  },
  {
    ch: 'sales', ic: 'cart', sev: 'ok', route: 'erp',
    make: (next) => [
      `Заказ из ${one(next, CHANNELS.slice(0, 3))}`,
      `${Math.round(15 + next() * 180)} 000 ₽, ${one(next, CITIES)}`,
    ],
  },
  {
    ch: 'fin', ic: 'wallet', sev: 'ok', route: 'finance',
    make: (next) => [
      `Поступление от ${one(next, COMPANIES()) ?? 'клиента'}`,
      `${fnum(1 + next() * 20, 1)} млн ₽ на счёт в СберБизнесе`,
    ],
  },
  {
    ch: 'fin', ic: 'receipt', sev: 'info', route: 'finance',
    make: (next) => [`Выставлен счёт СЧ-2026-0${whole(next, 915, 40)}`, 'УПД отправлен через ЭДО автоматически'],
  },
  {
    ch: 'ops', ic: 'truck', sev: 'info', route: 'erp',
    make: (next) => [
      `Отгрузка со склада ${one(next, ['Москва', 'Санкт-Петербург', 'Казань'])}`,
      `${count(whole(next, 20, 80), 'заказ передан', 'заказа передано', 'заказов передано')} курьерам`,
    ],
  },
  {
    ch: 'ops', ic: 'package', sev: 'warn', route: 'erp',
    make: (next) => ['Остаток ниже минимума', one(next, SKUS)?.n ?? 'Проверьте склад'],
  },
  {
    ch: 'infra', ic: 'server', sev: 'info', route: 'infra',
    make: (next) => [`Деплой api 2.41.${whole(next, 1, 5)}`, 'Канареечный выпуск: 10% трафика'],
  },
  {
    ch: 'infra', ic: 'activity', sev: 'warn', route: 'infra',
    make: (next) => [`${HOST.gpu2}: память ${whole(next, 92, 6)}%`, isOn(AGENTS, 'ag-devops') ? 'DevOps-агент предлагает вторую реплику' : 'Очередь инференса растёт'],
  },
  {
    ch: 'ai', ic: 'bot', sev: 'ok', route: 'ai',
    make: (next) => {
      // One that has only been started has nothing to tell yet.
      const agent = one(next, AGENTS.filter(({ on, tasks }) => on && tasks > 0));
      return [`${agent?.n ?? 'Mirel'}: задача выполнена`, agent?.last ?? 'Обновил сводку по холдингу'];
    },
  },
  {
    ch: 'ai', ic: 'spark', sev: 'info', route: 'ai',
    make: () => ['Mirel нашёл аномалию', 'Конверсия Wildberries −18% за 3 часа'],
  },
  {
    ch: 'trade', ic: 'candles', sev: 'ok', route: 'trading',
    when: () => BOTS.some(({ on }) => on),
    make: (next) => [
      `Исполнен ордер ${one(next, [MKT.BTC, MKT.ETH, MKT.NVDA, MKT.KSPI])?.sym}`,
      `${next() > 0.5 ? 'Покупка' : 'Продажа'}, бот ${one(next, BOTS.filter(({ on }) => on))?.n ?? 'остановлен'}`,
    ],
  },
  {
    ch: 'trade', ic: 'scale', sev: 'warn', route: 'trading', tab: 'risk',
    when: () => isOn(BOTS, 'b1'),
    make: (next) => [`Риск-лимит: ${whole(next, 60, 25)}%`, 'Сетка BTC близко к порогу просадки'],
  },
];
