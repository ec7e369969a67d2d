/*
 * Draws the support statistics: key figures on top, then requests by channel and by reason. The
 * number of open tickets and the urgent ones among them are counted from the records at each draw;
 * the other figures come from constants in this module, with the daily values per channel
 * generated by walk() from a starting level.
 */
import { chart, count, fmx, hbars, html, kpi, lastNDays, type Markup, panel, walk } from '#kit';
import { xRows } from '#records';

/** The channels, with how many requests a day each had at first. */
const CHANNELS: [name: string, start: number][] = [
  ['WhatsApp', 120],
  ['Telegram', 90],
  ['Почта', 40],
  ['Сайт', 30],
  ['Приложение', 55],
];

const REASONS: [l: string, v: number][] = [
  ['Статус доставки', 34],
  ['Возврат и обмен', 21],
  ['Оплата', 14],
  ['Промокоды', 11],
  ['Качество товара', 9],
  ['Бронирование', 6],
];

/** How customers rate the answers, out of 5, and how much the assistant solves without people. */
export const RATING = '4,7';
/**
 * Both figures are finished text with their comma or percent sign, so they are shown as they are
 * and cannot be calculated with.
 */
export const SOLVED_ALONE = '62%';

function figures(): Markup {
  const open = xRows('ticket').filter(({ st }) => st === 'open');
  // Counted among the open tickets, so a closed one of high priority does not appear here.
  const urgent = open.filter(({ pri }) => pri === 'high').length;
  return html`<div class="kpis">
    ${kpi({ label: 'Оценка клиентов', value: `${RATING} из 5`, d: 2.1, dl: 'за месяц', icon: 'smile' })}
    ${kpi({ label: 'Первый ответ', value: '2 мин 40 с', d: -34, good: false, dl: 'быстрее', icon: 'timer' })}
    ${kpi({ label: 'Решает AI без людей', value: SOLVED_ALONE, d: 8, unit: 'п.п.', icon: 'bot' })}
    ${kpi({ label: 'Открытых обращений', value: open.length, dl: count(urgent, 'срочное', 'срочных', 'срочных'), icon: 'inbox' })}
  </div>`;
}

function byChannel(): Markup {
  // One series per channel, with 14 values to match the 14 day labels below; change both numbers
  // together. Adding i gives each channel a different last argument, and rounding leaves whole
  // requests.
  const series = CHANNELS.map(([name, start], i) => ({
    name,
    values: walk(14, start, 0.3, 0, 40 + i).map(Math.round),
  }));
  return chart('bar', { labels: lastNDays(14), series }, { h: 260, stacked: true, yfmt: (n) => fmx(n, 0) });
}

/**
 * The reasons are stored as pairs and turned into objects with l and v for the bars, where the
 * formatter adds the percent sign.
 */
export const statistics = (): Markup => html`${figures()}
  <div class="grid">
    ${panel('Обращения по каналам', byChannel(), { cls: 'c8', sub: 'За 14 дней' })}
    ${panel(
      'Причины обращений',
      hbars(
        REASONS.map(([l, v]) => ({ l, v })),
        { fmt: (v) => `${v}%` },
      ),
      { cls: 'c4', sub: 'Классифицирует Mirel' },
    )}
  </div>`;
