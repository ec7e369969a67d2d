/*
 * A calculator of Russian pay that recounts while the user types. The sum and the checkbox live in
 * the state S; each action first writes there and then redraws the result from it, so the order in
 * the actions matters.
 */
import { $, A, eachUser, field, fmtInt, html, inp, type Markup, panel, parseMoney, patch, S } from '#kit';
import { txPayHTML } from './salary.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The monthly pay in the calculator, and whether the employer pays the reduced contributions. */
    txSal: number;
    txMsp: boolean;
  }
}
// Gives each user a starting point of 500 000 ₽ at the general rates, so the panel has a result
// before anything is typed.
eachUser(() => Object.assign(S, { txSal: 500_000, txMsp: false }));

const result = (): Markup => txPayHTML(S.txSal, S.txMsp);

/**
 * Replaces only the result, so the field being typed in isn't redrawn. The element must be on the
 * page, which holds while the actions come from the panel's own inputs.
 */
const showResult = (): void => patch($('#txPay')!, result());

/** The pay in its field, or what is being typed there just now. */
const written = (): string => $<HTMLInputElement>('#txSal:focus')?.value ?? fmtInt(S.txSal);

export const calculator = (): Markup =>
  panel(
    'Расчёт зарплаты РФ',
    html`<div class="stack">
      ${field('Оклад и премии за месяц, ₽', inp('txSal', '', written(), 'text', html`inputmode="decimal" autocomplete="off" data-in="txCalc"`))}
      <label class="row"><input type="checkbox" id="txMsp" data-ch="txMsp"${S.txMsp && html` checked`}><span class="grow">Пониженный тариф МСП (отрасль из перечня, доход от неё не меньше 70%)</span></label>
      <div class="stack" id="txPay" role="status">${result()}</div>
    </div>`,
    { sub: 'НДФЛ, на руки, страховые взносы и травматизм по нормам месяца расчёта' },
  );

A.txCalc = (input: HTMLInputElement) => {
  // Text that gives no number counts as 0, and so does a negative sum: -500 becomes 0.
  S.txSal = Math.max(0, parseMoney(input.value) || 0);
  showResult();
};

A.txMsp = (box: HTMLInputElement) => {
  S.txMsp = box.checked;
  showResult();
};
