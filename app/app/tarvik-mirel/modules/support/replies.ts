/*
 * Holds the texts that an agent can drop into an answer: fixed replies, and a suggestion worded
 * for the customer of the ticket.
 */
import type { Ticket } from '#data';
import { addDays, firstName, spokenDay, today0 } from '#kit';

/**
 * Pairs of button label and text. The position counts: buttons pass it as an index, and the digit
 * key is that index plus 2.
 */
export const REPLIES = [
  ['Извиниться за задержку', 'Приносим извинения за задержку. Мы уже ускорили доставку и будем держать вас в курсе.'],
  [
    'Оформить возврат',
    'Оформила возврат. Курьер заберёт товар в течение 2 дней, деньги вернутся на карту за 3–5 рабочих дней.',
  ],
  ['Перенести доставку', 'Перенесла доставку на удобное вам время. Курьер позвонит за час.'],
];

/** The assistant's answer. It calls people by their first name, and a company by none. */
export function suggestion({ cust }: Ticket): string {
  // Matches a capitalised name, a space and one initial with a dot, like "Анна К.", and a company
  // name such as "ООО Ромашка" fails. Ё is listed apart because it lies outside the ranges А-Я and
  // а-я.
  const isPerson = /^[А-ЯЁ][а-яё]+ [А-ЯЁ]\.$/.test(cust);
  return `${isPerson ? `${firstName(cust)}, конечно` : 'Конечно'}! Перенесла доставку на завтра, ${spokenDay(addDays(today0(), 1))}, с 9:00 до 12:00. В качестве извинения дарим промокод MERCI4500 на следующий заказ.`;
}
