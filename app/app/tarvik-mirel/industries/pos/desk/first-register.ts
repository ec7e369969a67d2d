/*
 * Describes a register as one object: the ways to pay, the wording, how receipts are numbered and
 * what the X-отчёт lists. It keeps no state of its own. Receipt numbers and paid back sums are
 * worked out from POS_RC at each call, so a receipt has to be added there before the next one is
 * numbered.
 */
import { POS_RC, type Receipt } from '#data';
import { fnum, hashStr, ic, inFull, qrSVG, sum } from '#kit';
import { xSeq } from '#records';
import { countDishes, goodsOf } from './goods.ts';
import type { Register } from './register.ts';

/** Ten digits that follow from the time of a sale. */
const fiscalSign = (at: number): string => String(1_000_000_000 + (hashStr(String(at)) % 9_000_000_000));

/** The number of the next receipt. Other registers have numbers of their own. */
const nextNumber = (): string =>
  xSeq('Ч-', [{ id: 'Ч-002322' }, ...POS_RC.filter(({ id }) => /^Ч-\d/.test(id))], 'id', 6);

/** What a shift has paid back. */
const returned = (shift: string): number => sum(POS_RC.filter(({ ret }) => ret === shift).map((r) => r.sum));

/** The register that shifts work on unless a section has another one for them. */
export const firstRegister: Register = {
  money: inFull,

  goods: goodsOf,
  // Puts the goods in at once, with no question before it.
  add: (_, put) => put(),
  // The no-break space keeps the number on the same line as its word.
  card: ({ disc, b }) => `Tarvik Club · скидка ${disc}% · бонусов\u00a0${fnum(b)}`,
  discount: 'Скидка Tarvik Club',

  payments: [
    { by: 'cash', l: 'Наличные', pay: 'Наличные', icon: 'coins' },
    {
      by: 'card',
      l: 'Картой',
      pay: 'Карта',
      icon: 'card',
      wait: {
        ms: 1300,
        title: 'Оплата картой',
        picture: () => ic('card', 64),
        ask: 'Приложите карту к терминалу',
        state: 'терминал Т-Банка, ждём ответ банка',
      },
    },
    {
      by: 'sbp',
      l: 'QR по СБП',
      pay: 'QR по СБП',
      icon: 'qr',
      pri: true,
      wait: {
        ms: 1700,
        title: 'Оплата по QR (СБП)',
        // The time makes each code a different one, even for equal sums.
        picture: (due) => qrSVG(`${due}|${Date.now()}`),
        ask: 'Покажите QR покупателю',
        state: 'ждём оплату по СБП',
      },
    },
  ],
  notes: [1000, 5000, 10_000, 20_000],
  // The id and the sign come after the spread, so they win over anything of that name in what was
  // paid. Numbering counts only ids with a digit right after "Ч-", so "Ч-М-000001" has no effect
  // on it.
  receipt: (paid): Receipt => ({
    ...paid,
    id: nextNumber(),
    fp: fiscalSign(paid.at),
  }),
  sold: countDishes,
  sends: 'Чеки уходят в ОФД сразу после оплаты',

  report({ id, cash, card, sbp, dr, sum, chk, open }) {
    // Counts receipts by the shift that took them back, not by the one that sold them. In the
    // average below, 1000 over 3 receipts gives 333, and no receipts give 0 instead of a division
    // by zero.
    const back = returned(id);
    return {
      title: 'X-отчёт без гашения',
      figures: [
        ['Наличные', inFull(cash)],
        ['Карты', inFull(card)],
        ['QR по СБП', inFull(sbp)],
        ...(dr ? [['Цифровой рубль', inFull(dr)] as const] : []),
        ['Выручка', inFull(sum)],
        ['Чеков', fnum(chk)],
        ['Средний чек', inFull(chk && Math.round(sum / chk))],
        ['Возвраты', back ? inFull(back) : '—'],
        ['Открыта', open],
      ],
      note: 'X-отчёт не закрывает смену. Z-отчёт снимается при закрытии смены и уходит в ОФД и в бухгалтерию.',
    };
  },
  closing: {
    follows: 'Z-отчёт уйдёт в ОФД, наличные — в инкассацию, выручка — в бухгалтерию и 1С.',
    done: 'Смена закрыта, Z-отчёт отправлен в ОФД',
  },
  // The wording is the same however the receipt was paid.
  returning: () => ({
    follows: 'Деньги вернутся тем же способом, чек возврата уйдёт в ОФД.',
    done: 'Возврат проведён, чек возврата отправлен в ОФД',
  }),
  noReturns: 'Чеков для возврата нет',
};
