import { type CashShift, type PaidBy, POS_RC, type Receipt, RU_REG, ruDrNote, ruOrg, TAX } from '#data';
import { fnum, hashStr, html, ic, type Markup, note, type Question, qrSVG, rub, sum } from '#kit';
import { maxId } from '#records';
import { sellsDishes } from '../points.ts';

/** A way to pay. */
export interface Payment {
  by: PaidBy;
  /** What its button and the receipt say. */
  l: string;
  icon: string;
  pri?: true;
  /** What shows until the money is there, so many milliseconds later. Without this, the cashier counts it. */
  wait?: { ms: number; title: string; picture(sum: number): Markup; ask: string; state: string };
}

/** What the cashier has to confirm: what follows from it, and what is said when it is done. */
interface Step {
  follows: string;
  done: string;
}

/** What the law wants of a cash desk, and how it says that. */
interface Register {
  /** Tells by what rules the desk sells. */
  note(shift: CashShift): Markup;
  /** Comes before what only adults get. */
  adults: Omit<Question, 'onOk'>;
  /** What is said of marked goods in a sale. */
  checked(name: string): string;
  payments: readonly Payment[];
  /** The sums in cash that buyers are likely to hand over: rounded up to these, and the last as it is. */
  notes: readonly number[];
  /** Numbers a receipt. */
  receipt(paid: Omit<Receipt, 'id' | 'fp'>): Receipt;
  report(shift: CashShift): readonly (readonly [name: string, value: string])[];
  /** The end of a shift. */
  closing: Step;
  /** A buyer brings back all that is on a receipt. */
  returning(receipt: Receipt): Step;
}

/** A code to pay by, which is another one each time. */
const payCode = (by: PaidBy) => (due: number) => qrSVG(`${by}|${due}|${Date.now()}`);

/** What a shift has paid back, whoever has sold it. */
const returned = (shift: string): number => TAX.r2(sum(POS_RC.filter(({ ret }) => ret === shift).map((r) => r.sum)));

/** The online cash register that all shifts work on. */
export const register: Register = {
  note(shift) {
    const company = ruOrg(shift.org);
    const seller = [company.n, shift.op].filter(Boolean).join(' · ');
    const vat = TAX.vatLabel(TAX.ruVat(company)).replace('Без', 'без');
    const [first, ...rest] = ruDrNote(company);
    const beer = sellsDishes(shift) && ', пиво — с проверкой возраста и записью в ЕГАИС';
    return note(
      'spark',
      html`<b>Касса по 54-ФЗ.</b> ${seller}, ${RU_REG()[company.reg]}, в чеке ${vat}. Оплата наличными, картой «Мир», через СБП и цифровым рублём. ${first.toUpperCase()}${rest.join('')} Маркированные товары проверяются в «Честном знаке» до продажи${beer}.`,
      'acc',
    );
  },

  adults: {
    title: 'Покупателю есть 18 лет?',
    text: 'Пиво продаётся только совершеннолетним. Проверьте паспорт или водительское удостоверение покупателя. Продажа будет записана в журнал ЕГАИС.',
    ok: 'Документ проверен, 18+',
  },
  checked: (name) => `Код «${name}» проверен в «Честном знаке»: в обороте, срок годности в норме`,

  payments: [
    { by: 'cash', l: 'Наличные', icon: 'coins' },
    {
      by: 'card',
      l: 'Карта «Мир»',
      icon: 'card',
      wait: {
        ms: 1300,
        title: 'Оплата картой «Мир»',
        picture: () => ic('card', 64),
        ask: 'Приложите карту к терминалу',
        state: 'терминал Сбербанка, ждём ответ банка',
      },
    },
    {
      by: 'sbp',
      l: 'СБП',
      icon: 'qr',
      pri: true,
      wait: {
        ms: 1700,
        title: 'Оплата через СБП',
        picture: payCode('sbp'),
        ask: 'Покупатель сканирует QR в приложении банка',
        state: 'ждём подтверждения от НСПК',
      },
    },
    {
      by: 'dr',
      l: 'Цифровой рубль',
      icon: 'wallet',
      wait: {
        ms: 1700,
        title: 'Оплата цифровым рублём',
        picture: payCode('dr'),
        ask: 'Покупатель сканирует QR в приложении банка',
        state: 'перевод с кошелька цифрового рубля',
      },
    },
  ],
  notes: [100, 500, 1000, 5000],
  receipt: (paid) => ({
    ...paid,
    id: maxId(POS_RC, 'Ч-М-', 6),
    fp: String(1_000_000_000 + hashStr(String(paid.at))),
  }),

  report: ({ id, cash, card, sbp, dr, sum, chk }) => [
    ['Наличные', rub(cash)],
    ['Карты «Мир»', rub(card)],
    ['СБП', rub(sbp)],
    ['Цифровой рубль', rub(dr)],
    ['Выручка', rub(sum)],
    ['Возвраты', rub(returned(id))],
    ['Чеков', fnum(chk)],
    ['Средний чек', rub(chk && Math.round(sum / chk))],
    ['Неотправленных в ОФД', '0'],
  ],
  closing: {
    follows: 'Отчёт о закрытии смены уйдёт в ОФД, выручка — в 1С:Бухгалтерию предприятия.',
    done: 'Смена закрыта, отчёт отправлен в ОФД',
  },
  returning: ({ by }) => ({
    follows: `Будет пробит чек «Возврат прихода», деньги вернутся тем же способом${by === 'sbp' ? ' через СБП по номеру телефона' : ''}.`,
    done: 'Чек «Возврат прихода» отправлен в ОФД',
  }),
};
