/*
 * Takes the money for the sale at the desk. posPay checks the sale and gathers it into a Paying,
 * which goes through the age question and then either to a timed wait or to the cash form. The
 * wait holds the Paying in its closure, while the cash form keeps it as the data of its dialog,
 * where the handlers read it back. Both ways end in book, which checks shift and sale again.
 */
import {
  $,
  A,
  btn,
  chips,
  closeModal,
  field,
  html,
  ic,
  inp,
  type Markup,
  openModal,
  parseNum,
  patch,
  rub,
  toast,
  topModal,
} from '#kit';
import { guard } from '#records';
import { ofAge } from './age.ts';
import { book, type Paying } from './book.ts';
import { canSell } from './goods.ts';
import { register } from './register.ts';
import { deskShift, saleAt, totals } from './state.ts';

/**
 * 1340 with a step of 500 gives 1500; an exact multiple stays as it is.
 */
const upTo = (sum: number, step: number): number => Math.ceil(sum / step) * step;

/** What buyers are likely to hand over, from the exact sum on. */
function likelySums(due: number): number[] {
  const { notes } = register;
  // With notes of 100, 500, 1000 and 5000, a due of 1340 offers 1340, 1400, 1500 and 2000. A due
  // of 6000 leaves only itself: the roundings are duplicates, and 5000 is too little.
  const sums = [due, ...notes.slice(0, -1).map((note) => upTo(due, note)), notes.at(-1)!];
  return [...new Set(sums.filter((sum) => sum >= due))].slice(0, 4);
}

/** The sums to choose from, and what the buyer gets back. */
function given({ due }: Paying, got: number): Markup {
  const sums = likelySums(due).map((sum) => [sum, sum === due ? 'Без сдачи' : rub(sum)] as const);
  return html`${chips(sums, got, 'posGotSet')}
    <p class="money-back" role="status">${
      got < due
        ? html`<span class="toned err">${ic('alert')}Не хватает</span><b class="num">${rub(due - got)}</b>`
        : html`<span>Сдача</span><b class="num">${rub(got - due)}</b>`
    }</p>`;
}

/** Nobody gets that much back: a scanner has typed a code of goods in place of the sum. */
const CODE = 10_000_000;

/**
 * An empty or unreadable field counts as 0, and so does a negative sum.
 */
const received = (): number => Math.max(0, parseNum($<HTMLInputElement>('#posGot')!.value) || 0);

function countCash(paying: Paying): void {
  const { due } = paying;
  // Suggests the first sum above the exact one, or the exact one if it is the only choice.
  const [, likely = due] = likelySums(due);
  const numeric = html`inputmode="decimal" autocomplete="off" data-in="posGot"`;
  openModal({
    title: 'Оплата наличными',
    sub: `К оплате ${rub(due)}`,
    size: 'sm',
    data: paying,
    body: html`<form class="stack" id="posCash" novalidate>
      ${field('Получено от покупателя, ₽', inp('posGot', '', likely, 'text', numeric))}
      <div class="stack" id="posGiven">${given(paying, likely)}</div>
    </form>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Пробить чек', { cls: 'pri', a: 'posCash', submit: true, attrs: html`form="posCash"` })}`,
  });
  $<HTMLInputElement>('#posGot')!.select();
}

/** Waits until the money is there. Whoever closes the dialog before that hasn't paid. */
function awaitMoney(paying: Paying): void {
  const { ms, title, picture, ask, state } = paying.payment.wait!;
  const dialog = openModal({
    title,
    size: 'sm',
    body: html`<div class="awaited">${picture(paying.due)}<b>${ask}</b>
      <p class="muted"><i class="spin"></i> ${rub(paying.due)} · ${state}</p></div>`,
    foot: btn('Отменить оплату', { a: 'closeModal' }),
  });
  const look = (): void => {
    // A closed dialog has left the page, so the timer ends here and nothing is booked.
    if (!dialog.isConnected) return;
    // Below another dialog, it goes on waiting.
    if (topModal() !== dialog) {
      setTimeout(look, ms);
      return;
    }
    closeModal(true);
    book(paying);
  };
  setTimeout(look, ms);
}

A.posPay = ({ dataset: { v } }) => {
  const shift = deskShift();
  const payment = register.payments.find(({ by }) => by === v);
  const sale = saleAt();
  const { due } = totals(sale);
  // A due of 0 stops an empty sale. Stock is checked before the buyer pays, and again in book.
  if (!shift || !payment || !due || !guard('kshift', 'edit', shift) || !canSell(sale.lines)) return;
  const goods = sale.lines.map(({ good }) => good);
  ofAge(goods, () => (payment.wait ? awaitMoney : countCash)({ shift, sale, due, payment }));
};

/**
 * Holds only while the cash dialog is on top.
 */
const paid = (): Paying => topModal()!.data as Paying;

const drawGiven = (): void => patch($('#posGiven')!, given(paid(), received()));

A.posGot = drawGiven;

A.posGotSet = ({ dataset: { v = '' } }) => {
  // Setting the value from code fires no input event, so the change is drawn by hand.
  $<HTMLInputElement>('#posGot')!.value = v.replace('.', ',');
  drawGiven();
};

A.posCash = () => {
  // Sum and sale are read before closeModal, as both belong to the dialog. A refused sum leaves it
  // open for another try.
  const paying = paid();
  const got = received();
  if (got < paying.due) {
    toast('Получено меньше суммы чека', 'warn');
    return;
  }
  // For a due of 1340, the first sum refused is 10 001 340.
  if (got - paying.due >= CODE) {
    toast('Вместо суммы отсканирован код товара', 'warn');
    $<HTMLInputElement>('#posGot')!.select();
    return;
  }
  closeModal(true);
  book(paying, got);
};
