import { KNP_O, type Payment } from '#data';
import { labelOf, rub } from '#kit';
import { xDocHTML } from './paper.ts';

/** The budget code of the single tax payment. */
const ENP_KBK = '18201061201010000510';

/** A payment order as the bank gets it. */
export const paymentPaper = ({ id, to, bin, kpp, iban, bik, knp, purp, sum }: Payment): string =>
  xDocHTML(`Платёжное поручение ${id}`, [
    ['Получатель', to],
    ['ИНН получателя', bin],
    ...(kpp ? [['КПП получателя', kpp] as const] : []),
    ['Расчётный счёт', iban],
    ['БИК банка получателя', bik],
    ['Вид платежа', labelOf(KNP_O, knp)],
    ...(knp === '911' ? [['КБК', ENP_KBK] as const, ['Статус плательщика', '01'] as const] : []),
    ['Очерёдность платежа', 5],
    ['Назначение платежа', purp],
    ['Сумма', rub(sum)],
  ]);
