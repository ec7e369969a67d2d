/*
 * Builds the risk page: the emergency stop, fixed risk metrics, the limits with their use, and a
 * table of correlations. `limits` works out the use from the bots and positions at each call, and
 * `LIVE.limits` turns it into coloured bars. `S.kill` decides whether the stop is offered or its
 * release.
 */
import { BOTS, POSITIONS } from '#data';
import { btn, fnum, heatHTML, html, type Markup, measure, panel, S, says, stats, tile } from '#kit';
import { LIVE, live } from '#shell';
import { releaseButton, stopButton } from './emergency-stop.ts';
import { share } from './worth.ts';

/** Each limit with how much of it is used up. */
function limits(): [name: string, text: string, used: number][] {
  // The bot with the largest `dd`. There has to be at least one, as its name is read below;
  // `toSorted` leaves `BOTS` in its own order.
  const [bot] = BOTS.toSorted((a, b) => b.dd - a.dd);
  // Without the 0, no positions would give -Infinity.
  const lev = Math.max(0, ...POSITIONS.map((position) => position.lev));
  const assets = POSITIONS.map(({ k }) => [share((market) => market.k === k), `${k}: `] as const);
  // With no positions the default steps in, and the line reads "0% из 40%" with no asset named.
  const [[most, asset] = [0, '']] = assets.sort(([a], [b]) => b - a);
  const crypto = share(({ cls }) => cls === 'Крипто');
  // The last number is percent of the limit, not the value itself: a leverage of 3x out of 5x is
  // 60.
  return [
    ['Дневной убыток', '−12 400 $ из −40 000 $', 31],
    [`Просадка «${bot.n}»`, `${bot.dd}% дневного лимита`, bot.dd],
    ['Максимальное плечо', `${lev}x из 5x`, (lev / 5) * 100],
    ['Доля одного актива', `${asset}${most}% из 40%`, (most / 40) * 100],
    ['Доля крипто', `${crypto}% из 60%`, (crypto / 60) * 100],
  ];
}

// An asset share of 30% uses 75% of its limit of 40%, which is a warning; from 32% on it is 80, an
// error.
LIVE.limits = () =>
  html`<div class="stack">${limits().map(([name, text, used]) => measure(name, text, used, used >= 80 ? 'err' : used >= 60 ? 'warn' : 'ok'))}</div>`;

const COMPARED = ['BTC', 'ETH', 'SOL', 'NVDA', 'KSPI', 'XAU'];

/** How closely the markets at two places of the list move together. */
function correlation(a: number, b: number): number {
  // Put in order first, so that both halves of the table agree.
  const [i, j] = [Math.min(a, b), Math.max(a, b)];
  // Places 0 and 1 give 0.25 + 3/14, about 0.46; places 0 and 4 are more than 3 apart and give
  // about 0.16. Only places count, so a new order of `COMPARED` changes the values.
  return i === j ? 1 : Math.min(0.95, 0.25 + ((7 * i + 3 * j) % 9) / 14 - (j - i > 3 ? 0.3 : 0));
}

const correlations = (): Markup =>
  heatHTML(
    COMPARED,
    COMPARED,
    COMPARED.map((_, i) => COMPARED.map((_, j) => correlation(i, j))),
    { min: -0.3, max: 1, showV: true, fmt: (value) => fnum(value, 2) },
  );

export const risk = (): Markup => html`<div class="stack">
  ${panel(
    null,
    html`<div class="row">
      ${tile('octagon', 'err')}
      <div class="grow"><b>Стоп-кран</b><p class="muted">${S.kill ? 'Все боты остановлены. Ручные ордера доступны' : 'Одним нажатием остановить всех ботов и отменить открытые ордера'}</p></div>
      ${S.kill ? releaseButton() : stopButton({ label: 'Остановить всё', cls: 'dangerfill' })}
    </div>`,
  )}
  <div class="grid">
    ${panel(
      'Риск-метрики',
      stats([
        ['VaR 95%, день', '−38 200 $'],
        ['Макс. просадка, год', '−9,4%'],
        ['Коэффициент Шарпа', '1,84'],
        ['Бета к S&P 500', '0,62'],
      ]),
    )}
    ${panel('Лимиты', live('limits'), {
      cls: 'c6',
      sub: 'Доли считаются без свободных денег',
      acts: btn('Изменить лимиты', {
        cls: 'sm',
        data: says('Лимиты меняются только с подтверждением риск-менеджера', 'info'),
      }),
    })}
    ${panel('Корреляции', correlations(), { cls: 'c6', sub: 'За 90 дней' })}
  </div>
</div>`;
