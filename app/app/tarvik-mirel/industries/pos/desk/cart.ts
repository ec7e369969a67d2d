import { type CashShift, TAX } from '#data';
import { $, btn, html, ibtn, ic, type Markup, panel, patch } from '#kit';
import { can, denyMsg } from '#records';
import { POS_VAT } from '../receipts/vat.ts';
import { registerOf, type Sale } from './register.ts';
import { deskShift, saleAt, totals } from './state.ts';

function lineHTML({ good, q }: Sale['lines'][number], money: (sum: number) => string): Markup {
  const { id, n, p, about } = good;
  const step = (icon: string, title: string, v: number) =>
    ibtn(icon, 'posQty', title, { cls: 'ghost sm', s: 14, data: { id, v }, about: n });
  return html`<li data-id="${id}">
    <div class="grow"><b>${n}</b><small class="muted">${money(p)}${about && ` · ${about}`}</small></div>
    <div class="quantity" role="group" aria-label="Количество">${step('minus', 'Меньше', -1)}<b class="num">${q}</b>${step('plus', 'Больше', 1)}</div>
    <b class="num">${money(TAX.r2(q * p))}</b>
  </li>`;
}

/** The sale of the buyer at the desk, and all that the cashier does with it. */
export function cart(shift: CashShift): Markup {
  const sale = saleAt();
  const { lines, card } = sale;
  const register = registerOf(shift);
  const { money } = register;
  const { all, disc, due } = totals(sale);
  const vat = POS_VAT(shift.pt, shift.org);
  const barred = can('kshift', 'edit', shift) ? undefined : denyMsg('kshift', 'edit');
  const sum = (label: string, amount: string, cls = '') =>
    html`<div class="ends ${cls}"><dt>${label}</dt><dd class="num">${amount}</dd></div>`;
  const tool = (label: string, a: string, title?: string) => btn(label, { cls: 'sm', a, title, disabled: !!title });

  return panel(
    'Чек',
    lines.length
      ? html`<ul class="sale">${lines.map((line) => lineHTML(line, money))}</ul>`
      : html`<div class="empty">${ic('cart', 28)}<p>${barred ?? 'Нажмите на товар, чтобы добавить его в чек'}</p></div>`,
    {
      sub: html`<span class="cut">Смена ${shift.id} · ${shift.who}</span>`,
      acts: lines.length > 0 && btn('Очистить', { cls: 'sm', a: 'posClear' }),
      foot: html`<div class="checkout">
        ${
          card
            ? html`<div class="note acc">${ic('star')}<div><b>${card.n}</b> <small>${register.card(card)}</small></div>${ibtn('x', 'posCardX', 'Убрать карту', { cls: 'ghost sm', s: 14 })}</div>`
            : btn('Карта Tarvik Club', { icon: 'star', a: 'posCard', disabled: !!barred, title: barred })
        }
        <dl>
          ${sum('Сумма', money(all))}
          ${disc > 0 && sum(register.discount, `−${money(disc)}`)}
          ${TAX.rate(vat) ? sum(`В т. ч. ${TAX.vatLabel(vat)}`, money(TAX.vatIn(due, vat))) : sum('Без НДС', '')}
          ${sum('К оплате', money(due), 'due')}
        </dl>
        <div class="pays">${register.payments.map(({ by, l, icon, pri }) =>
          btn(l, {
            icon,
            cls: pri ? 'pri' : '',
            a: 'posPay',
            data: { v: by },
            disabled: !due || !!barred,
            title: barred,
          }),
        )}</div>
        <div class="row fill">${tool('X-отчёт', 'posX')}${tool('Возврат', 'posRet', barred)}${tool('Закрыть смену', 'posZ', barred)}</div></div>`,
    },
  );
}

/** Brings only the sale up to date. */
export function drawCart(): void {
  const shift = deskShift();
  const place = $('#posCart');
  if (shift && place) patch(place, cart(shift));
}
