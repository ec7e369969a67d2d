/*
 * Draws the sale as a panel: its lines, the club card, the totals and the ways to pay. Nothing is
 * kept here; each drawing works from what saleAt returns, so a change has to go through keepSale
 * before drawCart shows it. The buttons carry only an action name and data, and the handlers of
 * those actions do the work.
 */
import { type CashShift, ruOrg, TAX } from '#data';
import { $, btn, html, ibtn, ic, type Markup, panel, patch, rub } from '#kit';
import { can, denyMsg } from '#records';
import { register } from './register.ts';
import type { Sale } from './sale.ts';
import { deskShift, saleAt, totals } from './state.ts';

function lineHTML({ good, q }: Sale['lines'][number]): Markup {
  const { id, n, p, mark } = good;
  // The signed step travels as data, and posQty turns it back into a number and adds it, so -1
  // takes one away.
  const step = (icon: string, title: string, v: number) =>
    ibtn(icon, 'posQty', title, { cls: 'ghost sm', s: 14, data: { id, v }, about: n });
  // putIn finds the line by this data-id to scroll it into view.
  return html`<li data-id="${id}">
    <div class="grow"><b>${n}</b><small class="muted">${rub(p)}${mark && ' · код проверен'}</small></div>
    <div class="quantity" role="group" aria-label="Количество">${step('minus', 'Меньше', -1)}<b class="num">${q}</b>${step('plus', 'Больше', 1)}</div>
    <b class="num">${rub(TAX.r2(q * p))}</b>
  </li>`;
}

/** The sale of the buyer at the desk, and all that the cashier does with it. */
export function cart(shift: CashShift): Markup {
  const sale = saleAt();
  const { lines, card } = sale;
  const { all, disc, due } = totals(sale);
  // VAT follows from the organisation of the shift. It is worked out from the sum after the
  // discount and is a part of that sum, not added to it.
  const vat = TAX.ruVat(ruOrg(shift.org));
  // Both a flag and a text: undefined lets the cashier work, anything else disables the buttons
  // and tells why.
  const barred = can('kshift', 'edit', shift) ? undefined : denyMsg('kshift', 'edit');
  const sum = (label: string, amount: string, cls = '') =>
    html`<div class="ends ${cls}"><dt>${label}</dt><dd class="num">${amount}</dd></div>`;
  // Whatever has a title is disabled. The X-отчёт passes none, so it stays open to those who may
  // not edit the shift.
  const tool = (label: string, a: string, title?: string) => btn(label, { cls: 'sm', a, title, disabled: !!title });

  return panel(
    'Чек',
    lines.length
      ? html`<ul class="sale">${lines.map(lineHTML)}</ul>`
      : html`<div class="empty">${ic('cart', 28)}<p>${barred ?? 'Нажмите на товар, чтобы добавить его в чек'}</p></div>`,
    {
      sub: html`<span class="cut">Смена ${shift.id} · ${shift.who}</span>`,
      acts: lines.length > 0 && btn('Очистить', { cls: 'sm', a: 'posClear' }),
      foot: html`<div class="checkout">
        ${
          card
            ? html`<div class="note acc">${ic('star')}<div><b>${card.n}</b> <small>Tarvik Club · скидка ${card.disc}%</small></div>${ibtn('x', 'posCardX', 'Убрать карту', { cls: 'ghost sm', s: 14 })}</div>`
            : btn('Карта Tarvik Club', { icon: 'star', a: 'posCard', disabled: !!barred, title: barred })
        }
        <dl>
          ${sum('Сумма', rub(all))}
          ${disc > 0 && sum('Скидка', `−${rub(disc)}`)}
          ${TAX.rate(vat) ? sum(`В т. ч. ${TAX.vatLabel(vat)}`, rub(TAX.vatIn(due, vat))) : sum('Без НДС', '')}
          ${sum('К оплате', rub(due), 'due')}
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
  // Without an open shift, or on a page that has no cart, there is nothing to draw.
  const shift = deskShift();
  const place = $('#posCart');
  if (shift && place) patch(place, cart(shift));
}
