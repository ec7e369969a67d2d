import { ORDERS } from './orders.ts';

/** A customer's request to support. */
export interface Ticket {
  id: string;
  cust: string;
  /** The channel it came through. */
  ch: string;
  subj: string;
  st: 'open' | 'pending' | 'closed';
  pri: 'high' | 'mid' | 'low';
  /** The time left to answer, as shown. */
  sla: string;
  /** The assistant has answered in the conversation. */
  ai: boolean;
  /** The conversation, oldest first. The sender is "c" for the customer or "ai" for the assistant. */
  msgs: [from: string, text: string][];
}

const LATE = ORDERS.find(({ id }) => id === 'ЗК-48201')!;

export const TICKETS: Ticket[] = [
  {
    id: 'T-9921', cust: LATE.cust, ch: 'WhatsApp', subj: `Не пришёл заказ ${LATE.id}`,
    st: 'open', pri: 'high', sla: '12 мин', ai: true,
    msgs: [
      ['c', `Здравствуйте! Заказ ${LATE.id} обещали привезти сегодня до 15:00, а курьера всё нет. Где мой заказ?`],
      ['ai', 'Здравствуйте! Курьер задерживается из-за пробок, извините за ожидание. Заказ уже в пути, привезём сегодня до 20:00.'],
      ['c', 'Вечером никого не будет дома. Можно завтра утром?'],
    ],
  },
  {
    id: 'T-9920', cust: 'Руслан Г.', ch: 'Telegram', subj: 'Возврат наушников TWS Pro',
    st: 'open', pri: 'mid', sla: '48 мин', ai: false,
    msgs: [['c', 'Добрый день! Левый наушник TWS Pro не заряжается, пробовал разные кабели. Купил 3 дня назад, чек сохранился. Как оформить возврат?']],
  },
  {
    id: 'T-9918', cust: 'ООО «СтройВерста»', ch: 'Почта', subj: 'Закрывающие документы за сентябрь',
    st: 'pending', pri: 'mid', sla: '3 ч', ai: false,
    msgs: [['c', 'Добрый день! Просим прислать акт сверки и УПД за сентябрь: бухгалтерия закрывает квартал.']],
  },
  {
    id: 'T-9915', cust: 'Полина Ш.', ch: 'Чат на сайте', subj: 'Промокод не применяется',
    st: 'open', pri: 'low', sla: '1 ч 20 мин', ai: true,
    msgs: [
      ['c', 'Ввожу промокод УЮТ15 на смарт-часы, а корзина пишет «не подходит». Почему?'],
      ['ai', 'Промокод УЮТ15 действует только на категорию «Дом». Для гаджетов есть другой: ГАДЖЕТ10, скидка 10%.'],
    ],
  },
  {
    id: 'T-9912', cust: 'Артём В.', ch: 'Приложение', subj: 'Ошибка при оплате через СБП',
    st: 'pending', pri: 'high', sla: '25 мин', ai: false,
    msgs: [['c', 'Выбираю оплату через СБП, и приложение закрывается. Телефон Samsung Galaxy S24, версия приложения 5.12.0.']],
  },
  {
    id: 'T-9908', cust: 'Лейла М.', ch: 'Telegram', subj: 'Бронь столика Tarvik Café',
    st: 'closed', pri: 'low', sla: '—', ai: true,
    msgs: [
      ['c', 'Здравствуйте! Нужен столик на 6 человек на субботу, ближе к вечеру.'],
      ['ai', 'Готово: столик на 6 человек забронирован на субботу, 18:00. Ждём вас в Tarvik Café!'],
    ],
  },
];
