/*
 * Defines the process for faulty goods, from the client's complaint to the return to the supplier,
 * and what each step does to the records. The ticket's id and the return's id travel in the shared
 * Made object, so the complaint and the return have to be entered before the money goes back. The
 * return to the supplier stands apart: it is built from the article alone.
 */
import { CL, type ClientReturn, isToCheck, trL } from '#data';
import { inFull } from '#kit';
import { leaving } from '#record-types/stock/goods.ts';
import { xUpdate } from '#records';
import { returnedGoods } from '#trade/returns/return.ts';
import { excess } from '#trade/returns/returnable.ts';
import type { Made, Process } from '../process.ts';
import { Hindrance, make, moveOn, need } from './records.ts';

const HEADPHONES = 'EL-1042';
const SALE = 'РТ-3303';

function complain(made: Made): string {
  // The id is kept because the ticket stays open through the next steps and is closed with the
  // refund.
  made.tk = make('ticket', {
    subj: 'Брак: наушники TWS Pro не заряжаются',
    cust: CL.co,
    ch: 'Приложение',
    pri: 'high',
    text: '2 из 60 не заряжаются',
  }).id;
  return `Обращение ${made.tk} создано`;
}

/**
 * Two pieces, as many as the complaint speaks of and as go back to the supplier later. Whoever
 * changes the number has to change all three.
 */
function enterReturn(made: Made): string {
  // At the client's price.
  const lines = trL([[HEADPHONES, 2]], 0.88);
  made.ret = make('retc', {
    // Once all of it has come back, the goods are of another one.
    sale: excess({ sale: SALE, lines }) ? '' : SALE,
    cp: CL.co,
    lines,
    st: 'check',
  }).id;
  return `Возврат ${made.ret} на проверке`;
}

/** The client's return, which the warehouse may have refused. */
function returnOf({ ret }: Made): ClientReturn {
  const r = need('retc', ret);
  // The steps that take the goods in and pay the money back both come through here, so a refused
  // return stops either of them before it changes a record.
  if (r.st === 'rej') throw new Hindrance(`Возврат ${ret} отклонён`);
  return r;
}

function takeIn(made: Made): string {
  const r = returnOf(made);
  // Somebody may have accepted the return by hand. Then it is no longer to be checked, and moving
  // it again would hand over its goods a second time.
  if (isToCheck(r)) moveOn('retc', r.id, 'accepted', { goods: returnedGoods(r) });
  return 'Брак подтверждён';
}

/** With the money back, nothing is left to answer. */
function refund(made: Made): string {
  // The sum is that of the return as it stands now, not one worked out anew from the lines above.
  const { id, sum } = returnOf(made);
  moveOn('retc', id, 'refunded');
  xUpdate('ticket', made.tk, { st: 'closed' });
  return `Возвращено ${inFull(sum)}`;
}

function sendBack(): string {
  const { sup, wh } = need('sku', HEADPHONES);
  // No factor is given here, unlike the 0.88 for the client's return, so the two documents can
  // differ in price for the same two pieces.
  const lines = trL([[HEADPHONES, 2]]);
  const { id } = make('retsp', { sup, wh, lines });
  // The document is made first and sent after, and the goods leave the same warehouse that it
  // names.
  moveOn('retsp', id, 'sent', { goods: leaving(wh, lines) });
  return `Возврат поставщику ${id} отправлен`;
}

/**
 * The descriptions are what people read; the work is in run. The position in steps counts for a
 * run, while lane only picks a name from lanes, here one for each step.
 */
export const faultyGoods: Process = {
  id: 'ret',
  n: 'Возврат брака → претензия поставщику',
  icon: 'undo',
  d: 'Обращение клиента, возврат денег и претензия поставщику без потерь',
  sla: '1–5 дней',
  lanes: ['Клиент', 'Поддержка', 'Склад', 'Финансы', 'Закупки'],
  steps: [
    {
      lane: 0,
      role: 'client',
      t: 'Сообщает о браке',
      d: 'В кабинете или мессенджере, с фото',
      sys: ['Tarvik Connect'],
      r: ['chat'],
      run: complain,
    },
    {
      lane: 1,
      role: 'support',
      t: 'Оформляет возврат',
      d: 'Возврат по реализации, решение: замена или деньги',
      sys: ['Поддержка'],
      r: ['trade', 'returns'],
      run: enterReturn,
    },
    {
      lane: 2,
      role: 'wh',
      t: 'Принимает в зону брака',
      d: 'Проверка качества и фото дефекта',
      sys: ['ТСД'],
      r: ['whdocs', 'rcpt'],
      run: takeIn,
    },
    {
      lane: 3,
      role: 'cfo',
      t: 'Возврат денег и корректировка',
      d: 'УКД (корректировочный документ) через ЭДО и возврат на счёт клиента',
      sys: ['ЭДО: УКД', 'Банк'],
      r: ['trade', 'returns'],
      run: refund,
    },
    {
      lane: 4,
      role: 'buyer',
      t: 'Претензия поставщику',
      d: 'Возврат брака поставщику с актом',
      sys: ['Кабинет поставщика'],
      r: ['whdocs', 'retsp'],
      run: sendBack,
    },
  ],
};
