/*
 * Draws the payment calendar and exports it as CSV. `calendar` calls `forecast` once and hands the
 * same days to the figures, the advice, the charts and the table, so they agree with one another.
 * `lowest` and `RESERVE` decide the tone throughout: a day below the reserve raises the warning, a
 * day exactly at it doesn't.
 */
import { balance, SUPPLIERS } from '#data';
import { A, chart, dayMonth, fmtD, html, kpi, type Markup, money, note, panel, signed, sum, tableHTML } from '#kit';
import { forViewers, saveFile, toCSV } from '#records';
import { type ForecastDay, forecast, lowest, type Planned, RESERVE } from './forecast.ts';

/**
 * The labels say 14 days, which is the default length of `forecast`; another length would need
 * other labels.
 */
function figures(days: readonly ForecastDay[]): Markup {
  const least = lowest(days);
  return html`<div class="kpis">
    ${kpi({ label: 'Остаток сегодня', value: money(balance('RUB')), dl: 'на счетах в рублях', icon: 'bank' })}
    ${kpi({ label: 'Поступления, 14 дней', value: money(sum(days.map(({ got }) => got))), icon: 'arrowdr' })}
    ${kpi({ label: 'Платежи, 14 дней', value: money(sum(days.map(({ paid }) => paid))), icon: 'arrowur' })}
    ${kpi({ label: 'Минимальный остаток', value: money(least.left), dl: fmtD(least.date), icon: least.left < RESERVE ? 'alert' : 'check2' })}
  </div>`;
}

/** The first supplier who is to be paid until then. */
function payee(days: readonly ForecastDay[], until: ForecastDay): string | undefined {
  // `indexOf` compares by identity, so `until` has to be one of `days`, as the result of `lowest`
  // is. If it is the fifth day, the costs of days one to five are searched, in order; an object
  // from another forecast would give no days at all.
  const texts = days.slice(0, days.indexOf(until) + 1).flatMap(({ costs }) => costs.map(({ text }) => text));
  // A supplier is recognised only by the name within the text. Where `forecast` has left a record
  // unnamed because the user may not see it, nobody is found here either.
  const supplier = (text: string) => SUPPLIERS.find(({ n }) => text.includes(n))?.n;
  return texts.map(supplier).find((name) => !!name);
}

function advice(days: readonly ForecastDay[]): Markup {
  const least = lowest(days);
  // What is free is measured on the worst day, so using it keeps the other days at or above the
  // reserve as well: a lowest balance of 5 000 000 000 leaves 500 000 000. At exactly the reserve
  // it is 0.
  if (least.left >= RESERVE)
    return note(
      'spark',
      html`<b>Mirel:</b> кассового разрыва нет. Свободные ${money(least.left - RESERVE)} сверх резерва можно разместить на депозит овернайт в Т-Банке под 13,5% годовых.`,
      'acc',
    );
  // May be undefined, for instance when only taxes or salaries are due until then; the advice to
  // move a prepayment depends on a name.
  const supplier = payee(days, least);
  return note(
    'spark',
    html`<b>Mirel:</b> ${fmtD(least.date)} остаток опустится до ${money(least.left)}, ниже резерва ${money(RESERVE)}.${
      supplier && ` Перенесите предоплату ${supplier} на 3 дня: поставщик согласен без штрафа.`
    }`,
    'warn',
  );
}

/** What moves in a day is little beside what there is, so each has a chart of its own. */
function balances(days: readonly ForecastDay[]): Markup {
  const labels = days.map(({ date }) => dayMonth(date));
  const left = { name: 'Остаток', values: days.map((day) => day.left) };
  // Payments are made negative so that the two series part at zero: 50 received and 30 paid become
  // 50 and -30.
  const moved = [
    { name: 'Поступления', values: days.map(({ got }) => got), color: 'var(--good-mark)' },
    { name: 'Платежи', values: days.map(({ paid }) => -paid), color: 'var(--bad-mark)' },
  ];
  return panel(
    'Остаток по дням',
    html`<div class="stack">${chart('line', { labels, series: [left] }, { h: 120, zero: false, yfmt: money, overBars: true, noX: true, padR: 8 })}
      ${chart('bar', { labels, series: moved }, { stacked: true, yfmt: money })}</div>`,
    { sub: 'Столбцы — движение за день, линия — остаток' },
  );
}

/**
 * Indexed by `getDay`, which counts from Sunday as 0, so the order must stay.
 */
const WEEKDAYS = ['вс', 'пн', 'вт', 'ср', 'чт', 'пт', 'сб'];

/** The first of the payments, one below the other. */
const payments = (all: readonly Planned[], most: number): Markup => html`<div class="stack" style="gap:4px">
  ${all
    .slice(0, most)
    .map(
      ({ text, sum, mark }) =>
        html`<div class="ends ${mark === 'risk' && 'toned err'}"><span>${text}</span> <b class="num">${money(sum)}</b></div>`,
    )}
  ${all.length > most && html`<small>и ещё ${all.length - most}</small>`}
</div>`;

/**
 * Only payments need a dash for an empty day, because `forecast` gives each day at least the card
 * income of the coffee shops. Long lists are cut: five incomes show as three and "и ещё 2".
 */
const table = (days: readonly ForecastDay[]): Markup =>
  panel(
    null,
    tableHTML<ForecastDay>(
      [
        {
          l: 'День',
          r: ({ date }) => html`<b>${fmtD(date, { rel: true })}</b><small>${WEEKDAYS[date.getDay()]}</small>`,
        },
        { l: 'Поступления', r: ({ income }) => payments(income, 3) },
        { l: 'Платежи', r: ({ costs }) => (costs.length ? payments(costs, 12) : '—') },
        { l: 'Сальдо дня', r: ({ got, paid }) => signed(got - paid, money(got - paid, { sign: true })), num: true },
        {
          l: 'Остаток',
          r: ({ left }) => html`<b class="${left < RESERVE && 'toned err'}">${money(left)}</b>`,
          num: true,
        },
      ],
      days,
    ),
    { flush: true },
  );

export const calendar = forViewers('bank', () => {
  const days = forecast();
  return html`<div class="stack">${figures(days)}${advice(days)}${balances(days)}${table(days)}</div>`;
});

// Calculates the forecast again instead of using the one on screen. The invented daily sums are
// seeded by the date, so they come out the same. The amounts go out as plain numbers, without the
// formatting of `money`.
A.pcCsv = () =>
  saveFile(
    'Платёжный_календарь.csv',
    toCSV(
      ['День', 'Поступления', 'Платежи', 'Остаток'],
      forecast().map(({ date, got, paid, left }) => [dayMonth(date), got, paid, left]),
    ),
  );
