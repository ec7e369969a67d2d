/*
 * Draws the settlements page and handles its payment reminders. One array from trSettle feeds both
 * the key figures and the table, so the totals match the rows; the average time to pay is worked
 * out apart from it, from invoices and agreements. The columns by age read the late array of a
 * Settlement by position and so depend on the order of AGES in settle.ts. The import of
 * reconciliation.ts without names is there for its effect: it registers the trRecon action that a
 * button in each row calls.
 */
import { AGREES, daysToPay, INVOICES, isOverdue, isSaleTerms, paysLater } from '#data';
import {
  A,
  type Column,
  count,
  data,
  dDiff,
  empty,
  html,
  ibtn,
  kpi,
  type Markup,
  money,
  once,
  panel,
  sum,
  toast,
} from '#kit';
import { can, guardChange, longTable, mayChange, xAudit, xLog } from '#records';
import { credPill } from '../agreements/credit.ts';
import './reconciliation.ts';
import { type Settlement, trSettle } from './settle.ts';

/**
 * Zero becomes a dash, which keeps columns with few debts readable.
 */
const orDash = (amount: number): string => (amount ? money(amount) : '—');

/**
 * The position `at` counts the groups between neighbouring AGES: 0 is from 0 to 15 days, 1 from 15
 * to 30, 2 from 30 to 60, and 3 beyond that. A change to AGES needs a change to these columns.
 */
const age = (label: string, at: number): Column<Settlement> => ({
  l: label,
  r: ({ late }) => html`<span class="${late[at] > 0 && 'toned err'}">${orDash(late[at])}</span>`,
  num: true,
  w: 96,
  cls: 'extra',
});

/** How the client stands. Where there is no room for the columns with its debts, it says what is overdue. */
const status = ({ cp, over }: Settlement): Markup =>
  html`${credPill(cp)}${over > 0 && html`<small class="folded">${money(over)}</small>`}`;

/**
 * Made once at load. It can name buttons, which stands further down, because function declarations
 * are hoisted; as a const, buttons would fail here.
 */
const COLUMNS: Column<Settlement>[] = [
  {
    l: 'Контрагент',
    w: 200,
    r: ({ cp }) => html`<button type="button" class="link clamp"${data({ a: 'trCredit', cp })}>${cp}</button>`,
  },
  { l: 'Лимит', r: ({ lim }) => orDash(lim), num: true, w: 96 },
  { l: 'Долг', r: ({ debt }) => html`<b>${money(debt)}</b>`, num: true, w: 104 },
  { l: 'В срок', r: ({ inTime }) => orDash(inTime), num: true, w: 96, cls: 'extra' },
  age('1–15 дн.', 0),
  age('16–30 дн.', 1),
  age('31–60 дн.', 2),
  age('Больше 60', 3),
  { l: 'Статус', r: status, w: 148 },
  { l: '', r: buttons, w: 104 },
];

/**
 * The reminder needs an overdue sum and the right to change trade, the act just the right to see
 * invoices. Both actions check the right again when they run.
 */
function buttons({ cp, over }: Settlement): Markup {
  const options = { cls: 'sm', data: { cp }, about: cp };
  return html`<div class="acts">
    ${over > 0 && mayChange('trade') && ibtn('bell', 'trRemind', 'Напомнить', options)}
    ${can('invoice', 'view') && ibtn('scale', 'trRecon', 'Акт сверки', options)}
  </div>`;
}

/**
 * An empty list would mean a division by zero, so payingTime looks at the length before each call.
 * Days 10 and 15 give 12.5, shown as 13.
 */
const mean = (values: readonly number[]): number => Math.round(sum(values) / values.length);

/** In how many days clients pay, and how many the agreements give them. */
function payingTime(): Markup {
  // Thousands of invoices share a few dates.
  const day = once((date?: string) => dDiff(date)!);
  // Only invoices paid in full count, for one paid in part has no final day yet. The difference of
  // both offsets is the time from invoice to payment.
  const days = INVOICES.filter(({ st }) => st === 'paid').map((r) => day(r.paid) - day(r.date));
  // Agreements with payment in advance are left out, as they would pull the agreed average down.
  const agreed = AGREES.filter((r) => isSaleTerms(r) && paysLater(r.pay)).map(({ pay }) => daysToPay(pay));
  return kpi({
    label: 'Средний срок оплаты',
    value: days.length ? `${mean(days)} дн.` : '—',
    dl: agreed.length > 0 && `по договорам ${mean(agreed)}`,
    icon: 'clock',
  });
}

/**
 * For the sum overdue by more than 30 days, late.slice(2) drops the first two groups: of [100, 0,
 * 50, 20] it keeps 50 and 20, so 70 is added.
 */
function figures(all: readonly Settlement[]): Markup {
  const overdue = all.filter(({ over }) => over > 0);
  return html`<div class="kpis">
    ${kpi({ label: 'Дебиторка', value: money(sum(all.map(({ debt }) => debt))), icon: 'wallet' })}
    ${kpi({
      label: 'Просрочено',
      value: money(sum(overdue.map(({ over }) => over))),
      dl: count(overdue.length, 'клиент', 'клиента', 'клиентов'),
      icon: 'alert',
    })}
    ${kpi({ label: 'Просрочка больше 30 дней', value: money(sum(overdue.flatMap(({ late }) => late.slice(2)))), icon: 'cal' })}
    ${payingTime()}
  </div>`;
}

export function settlements(): Markup {
  const all = trSettle();
  const table = longTable('settlements', COLUMNS, all, { cls: 'pinned' });
  return html`<div class="stack">${figures(all)}
    ${panel(null, all.length ? table : empty('scale', 'Взаиморасчётов пока нет', 'Здесь появятся клиенты, которым выставлены счета'), { flush: true })}
  </div>`;
}

A.trRemind = ({ dataset: { cp = '' } }) => {
  if (!guardChange('trade')) return;
  // Each overdue invoice gets an entry in its own log, while the audit and the toast below name
  // the client once, however many invoices there are.
  for (const r of INVOICES)
    if (r.cl === cp && isOverdue(r)) xLog('invoice', r.id, 'Отправлено напоминание об оплате в ЭДО и на почту');
  xAudit('Напомнил об оплате', cp);
  toast(`Напоминание об оплате отправлено ${cp} в ЭДО и на почту, копия — менеджеру`);
};
