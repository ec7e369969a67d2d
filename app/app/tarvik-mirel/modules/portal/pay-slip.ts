/*
 * Works out a pay slip and offers it both as a panel and as a page to save. ptlPaySlip() takes the
 * figures from paySlip() and adds the tax label; the panel and A.ptlSlip each call it for the
 * current user, so they rest on the same calculation.
 */
import { ME, PAYSLIP, paySlip } from '#data';
import { A, btn, fmx, html, type Markup, money, panel, RUB } from '#kit';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { saveFile } from '#records';

/** The income tax by name, with the rates that it has in the month: the scale runs up over the year. */
function taxLabel(income: number, scale: readonly (readonly [limit: number, rate: number])[]): string {
  // getMonth() counts from 0, so March becomes 3.
  const month = PAYSLIP.date.getMonth() + 1;
  // Income since January before this month and up to its end, taking each month to bring the same.
  // An income of 1,000,000 in March gives 2,000,000 and 3,000,000.
  const [before, after] = [income * (month - 1), income * month];
  // Keeps the bands that this stretch touches. If 13% runs to 2,400,000 and 15% to 5,000,000, the
  // stretch above touches both, and the label names 13% и 15%.
  const rates = scale.filter(([limit], i) => before < limit && after > (scale[i - 1]?.[0] ?? 0));
  // With no income no band is touched, so the first rate of the scale is named.
  return `НДФЛ ${(rates.length ? rates : scale.slice(0, 1)).map(([, rate]) => rate).join('% и ')}%`;
}

/** The user's pay slip, or somebody else's. */
export function ptlPaySlip({ salary } = ME) {
  const slip = paySlip(salary);
  return { ...slip, ndflL: taxLabel(slip.inc, slip.N.ndfl) };
}

const full = (amount: number): string => money(amount, { full: true });

/** A line of a pay slip, in a list of the class `slip`. */
export const slipLine = (name: string, amount: string, cls = ''): Markup =>
  html`<div class="${cls}"><dt>${name}</dt><dd class="num">${amount}</dd></div>`;

export function paySlipPanel(): Markup {
  const { gross, bonus, month, days, ndfl, ndflL, pay, ins, injury, N } = ptlPaySlip();
  return panel(
    `Расчётный листок, ${month}`,
    html`<dl class="slip">
        ${slipLine('Начислено, оклад', full(gross))}
        ${slipLine('Премия по итогам квартала', full(bonus))}
        ${slipLine(`${ndflL}, нарастающим итогом с начала года`, `−${full(ndfl)}`, 'muted')}
        ${slipLine('К выплате на руки', full(pay), 'total')}
      </dl>
      <div>
        <p>Работодатель платит сверх зарплаты: страховые взносы ${full(ins)} (${fmx(N.insRate)}% до предельной базы ${RUB(N.base)} в год, ${fmx(N.insOver)}% сверх) и взнос на травматизм ${fmx(N.injury)}% ${full(injury)}</p>
        <p class="ends"><span>Отработано дней: ${days}</span><span>Выплата ${PAYSLIP.paid} на карту Сбербанка</span></p>
      </div>`,
    {
      cls: 'c7 short',
      acts: btn('Скачать PDF', { cls: 'ghost sm', icon: 'download', a: 'ptlSlip', data: { once: 1 } }),
    },
  );
}

/** Saves the slip as a page for printing. */
A.ptlSlip = () => {
  const { gross, bonus, month, ndfl, ndflL, pay, ins, injury, N } = ptlPaySlip();
  const title = `Расчётный листок, ${month}`;
  saveFile(
    `Расчётный листок ${month}.html`,
    xDocHTML(title, [
      ['Сотрудник', ME.name],
      ['Должность', ME.role],
      ['Начислено', full(gross)],
      ['Премия', full(bonus)],
      [ndflL, full(ndfl)],
      ['К выплате на руки', full(pay)],
      [`Страховые взносы работодателя (${fmx(N.insRate)}% до предельной базы, ${fmx(N.insOver)}% сверх)`, full(ins)],
      [`Взнос на травматизм ${fmx(N.injury)}%`, full(injury)],
    ]),
  );
};
