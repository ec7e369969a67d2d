/*
 * Builds the sales page: key figures on top, a note about a rejected transfer document if there is
 * one, and the list of sales below. The figures and the search for the rejected one share a single
 * array from xRows, which shipments splits into drafts and what left today. The count of blocked
 * clients doesn't come from the sales at all, but from the agreements, by way of trCredit.
 */
import { AGREES, isSaleTerms, isShipped, isUnsigned, type Sale } from '#data';
import { btn, count, dateStr, html, kpi, type Markup, money, note, plural, sum } from '#kit';
import { opens, xRows, xView } from '#records';
import { trCredit } from '../agreements/credit.ts';

export const total = (sales: readonly Sale[]): string => money(sum(sales.map((r) => r.sum)));

/** How many clients get nothing now, of those who buy by an agreement. */
function blockedClients(): number {
  // A Set, because a client with two sale agreements would otherwise be counted twice.
  const clients = new Set(AGREES.filter(isSaleTerms).map(({ cp }) => cp));
  return [...clients].filter((cp) => trCredit(cp).block).length;
}

/** What has still to leave, and what has left today. */
export function shipments(all: readonly Sale[]): { drafts: Sale[]; today: Sale[] } {
  const day = dateStr(0);
  // A draft counts whatever its date. For a shipped sale the date tells when it left, since
  // onItsWay sets it to the day of shipping.
  return { drafts: all.filter((r) => !isShipped(r)), today: all.filter((r) => r.date === day && isShipped(r)) };
}

function figures(all: readonly Sale[]): Markup {
  const { drafts, today } = shipments(all);
  const blocked = blockedClients();
  return html`<div class="kpis">
    ${kpi({ label: 'Отгружено сегодня', value: total(today), dl: count(today.length, 'документ', 'документа', 'документов'), icon: 'truck' })}
    ${kpi({ label: 'Ждут отгрузки', value: drafts.length, dl: total(drafts), icon: 'package' })}
    ${kpi({ label: 'Документы не подписаны', value: all.filter(isUnsigned).length, dl: 'УПД у покупателей', icon: 'signature' })}
    ${kpi({
      label: 'Блокировки по кредиту',
      value: blocked,
      dl: `${plural(blocked, 'клиент', 'клиента', 'клиентов')} с просрочкой или сверх лимита`,
      icon: 'lock',
    })}
  </div>`;
}

const rejection = ({ id }: Sale): Markup =>
  note(
    'mirel',
    html`<b>Mirel:</b> покупатель отклонил УПД по ${id} из-за адреса доставки. Исправленный УПД уже подготовлен. Отправьте его до конца дня: счёт-фактуру нужно выставить не позднее 5 дней после отгрузки.`,
    'acc',
    btn('Открыть', { cls: 'sm', data: opens('sale', id), about: id }),
  );

export function sales(): Markup {
  const all = xRows('sale');
  // The first rejected sale in the order of xRows gets the note, and further ones have to wait
  // until that one is resolved.
  const rejected = all.find(({ edo }) => edo === 'rej');
  return html`<div class="stack">${figures(all)}${rejected && rejection(rejected)}${xView('sale')}</div>`;
}
