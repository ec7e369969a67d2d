import { daily, dateStr, monthName, type Status } from '#kit';
import { PARTY } from '../parties.ts';
import { CL } from '../partners/client.ts';
import { PEOPLE } from '../people.ts';
import { ORDERS } from './orders.ts';

/**
 * What somebody has written: the customer ("c"), the assistant ("ai") or a person of the support team ("me"). A note is
 * for colleagues alone.
 */
export type TicketMessage = [from: 'c' | 'ai' | 'me', text: string, kind?: 'note'];

/** A customer's request to support. */
export interface Ticket {
  id: string;
  cust: string;
  /** The channel it came through. */
  ch: string;
  subj: string;
  st: 'open' | 'pending' | 'closed';
  pri: 'high' | 'mid' | 'low';
  /** Until when the customer has to be answered, as long as they wait, and how long that still is. */
  till?: number;
  sla: string;
  /** Who answers, by name. */
  who: string;
  /** The assistant leads the conversation. */
  ai: boolean;
  tags: string[];
  /** The day when it came. */
  at: string;
  /** The conversation, oldest first. Customers see what `forCustomer` gives of it. */
  msgs: TicketMessage[];
  /** What a new one begins with. */
  text?: string;
}

export const TKT_ST: Status<Ticket['st']>[] = [
  ['open',    'Открыто',      'warn'],
  ['pending', 'Ждём клиента', 'info'],
  ['closed',  'Закрыто',      'ok'],
];

export const TKT_PRI: Status<Ticket['pri']>[] = [
  ['high', 'Срочно',  'err'],
  ['mid',  'Обычный', 'info'],
  ['low',  'Низкий',  'mute'],
];

/** What the customer may read of a conversation: all but the notes. */
export const forCustomer = ({ msgs }: Ticket): TicketMessage[] => msgs.filter(([, , kind]) => kind !== 'note');

/** The name under which the assistant answers customers. */
export const SUPPORT_AI = 'Агент поддержки';

/** The head of support, the sales manager and the sales director. */
const TEAM = ['u11', 'u10', 'u4'];

/** The people who answer customers, by name. The first of them gets what nobody else is named for. */
export const supportTeam = (): string[] => TEAM.flatMap((id) => PEOPLE.find((p) => p.id === id)?.name ?? []);

/** "1 ч 20 мин" */
export function timeLeft(till: number | undefined): string {
  if (!till) return '—';
  const minutes = Math.ceil((till - Date.now()) / 60_000);
  if (minutes <= 0) return 'просрочен';
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
  return [hours && `${hours} ч`, rest && `${rest} мин`].filter(Boolean).join(' ');
}

/** That the customer waits, for so many minutes at most. */
function within(minutes: number): Pick<Ticket, 'till' | 'sla'> {
  const till = Date.now() + minutes * 60_000;
  return { till, sla: timeLeft(till) };
}

export const TICKETS: Ticket[] = daily(() => {
  const [HEAD] = supportTeam();
  const late = ORDERS.find(({ id }) => id === 'ЗК-48201')!;
  return [
    {
      id: 'T-9921', cust: late.cust, ch: 'WhatsApp', subj: `Не пришёл заказ ${late.id}`,
      st: 'open', pri: 'high', ...within(12), who: SUPPORT_AI, ai: true, tags: [], at: dateStr(0),
      msgs: [
        ['c', `Здравствуйте! Заказ ${late.id} обещали привезти сегодня до 15:00, а курьера всё нет. Где мой заказ?`],
        ['ai', 'Здравствуйте! Курьер задерживается из-за пробок, извините за ожидание. Заказ уже в пути, привезём сегодня до 20:00.'],
        ['c', 'Вечером никого не будет дома. Можно завтра утром?'],
      ],
    },
    {
      id: 'T-9920', cust: 'Руслан Г.', ch: 'Telegram', subj: 'Возврат наушников TWS Pro',
      st: 'open', pri: 'mid', ...within(48), who: HEAD, ai: false, tags: [], at: dateStr(0),
      msgs: [['c', 'Добрый день! Левый наушник TWS Pro не заряжается, пробовал разные кабели. Купил 3 дня назад, чек сохранился. Как оформить возврат?']],
    },
    {
      id: 'T-9918', cust: PARTY.builder, ch: 'Почта', subj: `Закрывающие документы за ${monthName(-1)}`,
      st: 'pending', pri: 'mid', sla: '—', who: HEAD, ai: false, tags: [], at: dateStr(0),
      msgs: [['c', `Добрый день! Просим прислать акт сверки и УПД за ${monthName(-1)}: бухгалтерия закрывает квартал.`]],
    },
    {
      id: 'T-9915', cust: 'Полина Ш.', ch: 'Чат на сайте', subj: 'Промокод не применяется',
      st: 'open', pri: 'low', ...within(80), who: SUPPORT_AI, ai: true, tags: [], at: dateStr(0),
      msgs: [
        ['c', 'Ввожу промокод УЮТ15 на смарт-часы, а корзина пишет «не подходит». Почему?'],
        ['ai', 'Промокод УЮТ15 действует только на категорию «Дом». Для гаджетов есть другой: ГАДЖЕТ10, скидка 10%.'],
      ],
    },
    {
      id: 'T-9912', cust: 'Артём В.', ch: 'Приложение', subj: 'Ошибка при оплате через СБП',
      st: 'pending', pri: 'high', sla: '—', who: HEAD, ai: false, tags: [], at: dateStr(-2),
      msgs: [['c', 'Выбираю оплату через СБП, и приложение закрывается. Телефон Samsung Galaxy S24, версия приложения 5.12.0.']],
    },
    {
      id: 'T-9908', cust: 'Лейла М.', ch: 'Telegram', subj: 'Бронь столика Tarvik Café',
      st: 'closed', pri: 'low', sla: '—', who: SUPPORT_AI, ai: true, tags: [], at: dateStr(-2),
      msgs: [
        ['c', 'Здравствуйте! Нужен столик на 6 человек на субботу, ближе к вечеру.'],
        ['ai', 'Готово: столик на 6 человек забронирован на субботу, 18:00. Ждём вас в Tarvik Café!'],
      ],
    },
    {
      id: 'T-9897', cust: CL.co, ch: 'Кабинет клиента', subj: 'Недовложение по заказу B2B-2036',
      st: 'closed', pri: 'mid', sla: '—', who: CL.mgr, ai: false, tags: [], at: dateStr(-20),
      msgs: [
        ['c', 'Добрый день! В поставке B2B-2036 не хватает 20 кабелей USB-C. По накладной 500, по факту 480.'],
        ['me', 'Проверили: ошибка при сборке на складе. Сегодня привезли 20 кабелей в магазин. Извините за неудобство!'],
      ],
    },
  ];
});
