/*
 * Draws the landing page of the section: key figures, open client orders and the shifts of today.
 * overview() picks today's shifts once and hands the same list to figures() and to the panel, so
 * the count of people on site and the lines below agree. advice() adds a hint under the shifts
 * when one particular client is short of people.
 */
import { OS_ORDERS, OSO_ST, OSS_ST, PARTY, type StaffOrder, type StaffShift } from '#data';
import {
  av,
  btn,
  count,
  empty,
  fmtD,
  fmx,
  html,
  inStatus,
  item,
  kpi,
  type Markup,
  money,
  named,
  note,
  panel,
  pillOf,
  plural,
  sum,
  verb,
} from '#kit';
import { hoursOf, isWorked } from '#record-types/outstaffing/hours.ts';
import { isOffered } from '#record-types/outstaffing/offer.ts';
import { orderLead, staffing } from '#record-types/outstaffing/order.ts';
import { isHere } from '#record-types/outstaffing/shift.ts';
import { isCurrent, isToday } from '#record-types/today.ts';
import { opens, tmSpan, xRows } from '#records';

/** Whether the manager still looks for people. */
export const isSearching = ({ st }: StaffOrder): boolean => st === 'new' || st === 'search';

/**
 * Mixes two scopes: presence and lateness come from `today`, while hours, margin and revenue cover
 * the worked shifts of all dates.
 */
function figures(today: readonly StaffShift[]): Markup {
  const orders = xRows('osorder');
  const byId = new Map(orders.map((order) => [order.id, order]));
  const worked = xRows('osshift').filter(isWorked);
  // Adds up hours times an amount taken from the shift's order; a shift whose order isn't among
  // the rows counts as 0. For 8 hours at rate 500 and pay 350, the margin gets 1200 and the
  // revenue 4000.
  const brought = (of: (order: StaffOrder) => number) =>
    sum(worked.map(({ ord, hrs }) => (byId.has(ord) ? hrs * of(byId.get(ord)!) : 0)));
  const searching = orders.filter(isSearching);
  // Counts distinct dates with work, not the stretch between them: shifts on the 1st, again on the
  // 1st and on the 4th make 2 days. With no worked shifts the labels go without a period.
  const days = new Set(worked.map(({ date }) => date)).size;
  const span = days ? ` за ${count(days, 'день', 'дня', 'дней')}` : '';
  const late = inStatus(today, 'late');
  return html`<div class="kpis">
    ${kpi({
      label: 'На объектах сейчас',
      value: today.filter(isHere).length,
      dl: count(late, 'опоздание', 'опоздания', 'опозданий'),
      icon: 'users',
    })}
    ${kpi({
      label: 'Идёт подбор',
      value: `${fmx(sum(searching.map(({ qty, filled }) => qty - filled)))} чел.`,
      dl: `по ${fmx(searching.length)} ${plural(searching.length, 'заявке', 'заявкам', 'заявкам')}`,
      icon: 'search',
    })}
    ${kpi({ label: `Часов${span}`, value: fmx(hoursOf(worked), 0), icon: 'clock' })}
    ${kpi({
      label: `Маржа${span}`,
      value: money(brought(({ rate, pay }) => rate - pay)),
      dl: `с выручки ${money(brought(({ rate }) => rate))}`,
      icon: 'coins',
    })}
  </div>`;
}

const orderLine = (r: StaffOrder): Markup =>
  item(
    html`${named(orderLead(r, 32), `${r.pos} × ${fmx(r.qty)}, ${r.cl}`, `${r.obj} · с ${fmtD(r.from)}`)}${staffing(r)}<span style="width:128px">${pillOf(OSO_ST, r.st)}</span>`,
    opens('osorder', r.id),
  );

const shiftLine = (r: StaffShift): Markup =>
  item(
    html`${named(av(r.who, 32), r.who, `${r.cl} · ${tmSpan(r)}${r.chin && ` · ${verb(r.who, 'пришёл', 'пришла')} ${r.chin}`}`)}${pillOf(OSS_ST, r.st)}`,
    opens('osshift', r.id),
  );

/** Mirel knows who could help at the elevator, as long as people are missing there. */
function advice(): Markup | undefined {
  // Takes the first order of this client that isn't closed; further ones aren't looked at.
  const order = OS_ORDERS.find(({ cl, st }) => cl === PARTY.agro && st !== 'closed');
  const missing = order ? order.qty - order.filled : 0;
  // Without a result the panel gets no footer. The hint goes away once the order is filled or the
  // offer has been made: 12 wanted and 12 filled leaves 0 missing.
  if (!order || missing <= 0 || isOffered(order)) return;
  return note(
    'mirel',
    html`<b>Mirel:</b> для заявки ${PARTY.agro} не хватает ${count(missing, 'грузчика', 'грузчиков', 'грузчиков')}. 4 свободных исполнителя живут в 30 км от элеватора — предложить им смены с доплатой за дорогу 2 000 ₽?`,
    'acc',
    btn('Предложить', { cls: 'sm', a: 'osOffer', data: { id: order.id } }),
  );
}

export function overview(): Markup {
  const open = xRows('osorder').filter(({ st }) => st !== 'closed');
  // Of last night's shifts, those that go on.
  const today = xRows('osshift').filter((r) => isToday(r) || (isCurrent(r) && r.st !== 'done'));
  return html`${figures(today)}
    <div class="grid roomy">
      ${panel('Заявки клиентов', open.length ? open.map(orderLine) : empty('userplus', 'Открытых заявок нет'), { cls: 'c7 short', flush: true })}
      ${panel('Сегодня на объектах', today.length ? today.map(shiftLine) : empty('clock', 'Сегодня смен нет'), {
        cls: 'c5',
        flush: true,
        foot: advice(),
      })}
    </div>`;
}
