import { addDays, daily, dateStr, monthName, rub, spokenDay, sum, today0 } from '#kit';
import { deal } from '../sales/deals.ts';
import { BOTS } from '../trading/bots.ts';
import { HOST } from './servers.ts';

/** An AI agent that does a part of the holding's daily work. */
export interface Agent {
  id: string;
  n: string;
  role: string;
  /** The language model that it runs on. */
  model: string;
  on: boolean;
  /** Tasks done this month. */
  tasks: number;
  /** The share of them that nobody had to correct, percent. */
  ok: number;
  /** Dollars spent this month. */
  cost: number;
  icon: string;
  color: string;
  /** What it did last. */
  last: string;
  /** The systems that it may use. */
  tools: string[];
  /** What a person has to approve. */
  appr: string;
  /** When somebody has last switched it on or off. */
  at?: number;
  /** What it has been told to do, how freely it words things, out of 10, and when it works. */
  text?: string;
  heat?: number;
  time?: string;
  /** What it may do. */
  may?: Record<string, boolean>;
  /** Dollars that it may spend in a month. */
  limit?: number;
}

/** Up to this sum, in roubles, clients get their money back without a person. */
export const REFUNDS = 30_000;

export const AGENTS: Agent[] = daily(() => [
  {
    id: 'ag-sales', n: 'Агент продаж', model: 'Claude Sonnet', icon: 'contact', color: '#3346F0',
    on: true, tasks: 342, ok: 96.4, cost: 184,
    role: 'Квалифицирует лиды, пишет КП, напоминает о сделках',
    last: `Подготовил КП для ${deal('D-1044').co}`,
    tools: ['CRM', 'Почта', 'WhatsApp', 'База знаний'],
    appr: 'Отправка КП > 20 млн ₽',
  },
  {
    id: 'ag-support', n: 'Агент поддержки', model: 'Claude Haiku', icon: 'lifebuoy', color: '#0F766E',
    on: true, tasks: 611, ok: 91.8, cost: 96,
    role: 'Отвечает клиентам в Telegram, WhatsApp и на почте',
    last: 'Закрыл 14 обращений за час',
    tools: ['Поддержка', 'Заказы ERP', 'Telegram', 'WhatsApp'],
    appr: `Возврат > ${rub(REFUNDS)}`,
  },
  {
    id: 'ag-fin', n: 'Финансовый аналитик', model: 'Claude Opus', icon: 'wallet', color: '#6D28D9',
    on: true, tasks: 58, ok: 99.1, cost: 142,
    role: 'Сверяет выписки, готовит P&L и прогноз ДДС',
    last: `Сверил выписку Т-Банка за ${spokenDay(addDays(today0(), -1))}`,
    tools: ['Финансы', '1С', 'Банки', 'BI'],
    appr: 'Любой платёж',
  },
  {
    id: 'ag-devops', n: 'DevOps-агент', model: 'Claude Sonnet', icon: 'server', color: '#0369A1',
    on: true, tasks: 97, ok: 97.9, cost: 121,
    role: 'Следит за серверами, масштабирует, пишет постмортемы',
    last: `Предложил масштабировать ${HOST.gpu2}`,
    tools: ['Серверы', 'Kubernetes', 'Sentry', 'Slack'],
    appr: 'Действия в продакшене',
  },
  {
    id: 'ag-trade', n: 'Риск-контролёр трейдинга', model: 'Claude Sonnet', icon: 'candles', color: '#A16207',
    on: true, tasks: 1840, ok: 99.6, cost: 77,
    role: 'Контролирует лимиты, останавливает ботов при просадке',
    last: `Снизил плечо бота «${BOTS[0].n}» до 2x`,
    tools: ['Трейдинг', 'Биржи', 'Уведомления'],
    appr: 'Ручные сделки > 25 000 $',
  },
  {
    id: 'ag-content', n: 'Контент-редактор', model: 'Claude Sonnet', icon: 'pen', color: '#BE185D',
    on: true, tasks: 73, ok: 94.2, cost: 58,
    role: 'Пишет статьи, посты и переводит на английский и китайский',
    last: 'Перевёл 3 страницы каталога на английский',
    tools: ['CMS', 'Медиатека', 'Маркетинг'],
    appr: 'Публикация на сайте',
  },
  {
    id: 'ag-hr', n: 'HR-рекрутер', model: 'Claude Haiku', icon: 'users', color: '#15803D',
    on: false, tasks: 0, ok: 0, cost: 0,
    role: 'Разбирает отклики, назначает интервью, готовит офферы',
    last: `Остановлен вручную ${dateStr(-4)}`,
    tools: ['HR', 'Почта', 'Календарь'],
    appr: 'Отправка оффера',
  },
  {
    id: 'ag-buy', n: 'Агент закупок', model: 'Локальная Llama 70B', icon: 'package', color: '#C2410C',
    on: true, tasks: 64, ok: 95.3, cost: 12,
    role: 'Следит за остатками и формирует заказы поставщикам',
    last: 'Сформировал заказ на 6 SKU',
    tools: ['ERP', 'Поставщики', '1С'],
    appr: 'Заказ > 5 млн ₽',
  },
  {
    id: 'ag-bi', n: 'Аналитик данных', model: 'Claude Opus', icon: 'chart', color: '#334155',
    on: true, tasks: 129, ok: 98.2, cost: 166,
    role: 'Отвечает на вопросы по данным, строит отчёты',
    last: `Построил когорты удержания за ${monthName(-1)}`,
    tools: ['BI', 'ClickHouse', 'PostgreSQL'],
    appr: 'Нет',
  },
]);

/** How many tasks they have done this month. */
export const agentTasks = (): number => sum(AGENTS.map(({ tasks }) => tasks));
