/*
 * Builds the portfolio page: the tape, a row of key figures, a chart of the value over a chosen
 * period and a donut of how it is shared out. The period lives in `S.pfDays`: a choice stores it
 * and redraws the page, and the chart's callback reads it. Charts get functions rather than
 * finished data, so each call works with the values of that moment.
 */
import { A, html, kpi, type Markup, panel, S, seg, usd, usdc } from '#kit';
import { CASH_USD, LIVE, live, liveChart, portfolioValue, refresh } from '#shell';
import { tape } from './terminal/tape.ts';
import { parts } from './worth.ts';
import { worthOver } from './worth-over-time.ts';

// A whole percent: 250 of cash in a portfolio worth 1000 gives "25%".
LIVE.cashPart = () => `${Math.round((CASH_USD / portfolioValue()) * 100)}% портфеля`;

const figures = (): Markup => html`<div class="kpis">
  ${kpi({ label: 'Стоимость портфеля', value: live('portfolioShort'), dl: 'все счета', icon: 'candles' })}
  ${kpi({ label: 'Сегодня', value: live('earned'), dl: html`${live('earnedPart')} к вчерашнему закрытию`, icon: 'trendup' })}
  ${kpi({ label: 'С начала года', value: '+412 тыс $', d: 17, dl: 'доходность', icon: 'cal' })}
  ${kpi({ label: 'Свободные деньги', value: usdc(CASH_USD), dl: live('cashPart'), icon: 'wallet' })}
</div>`;

const PERIODS = [
  [30, 'Месяц'],
  [90, '3 месяца'],
  [365, 'Год'],
] as const;

declare module '#kit/state/state.ts' {
  interface State {
    /** The days that the chart of the portfolio covers. */
    pfDays: number;
  }
}
// It has to be one of the numbers in `PERIODS`, which are offered with it as the current choice.
S.pfDays = 90;

// A dataset holds strings, so "30" becomes the number 30 that `PERIODS` and `worthOver` work with.
A.pfDays = ({ dataset: { v } }) => {
  S.pfDays = Number(v);
  refresh();
};

export const portfolio = (): Markup => html`<div class="stack">
  ${tape()}${figures()}
  <div class="grid">
    ${panel(
      'Стоимость портфеля',
      liveChart('line', () => worthOver(S.pfDays), {
        h: 320,
        area: true,
        zero: false,
        yfmt: usdc,
        fmt: (value) => usd(value, 0),
      }),
      { cls: 'c8', sub: `За ${S.pfDays} дней`, acts: seg(PERIODS, S.pfDays, 'pfDays', undefined, 'Период') },
    )}
    ${panel(
      'Распределение',
      html`<div class="shares">
        ${liveChart(
          'donut',
          () => ({ items: parts() }),
          () => ({ h: 200, w: 200, center: [usdc(portfolioValue()), 'всего'], fmt: usdc }),
        )}
        ${live('parts')}
      </div>`,
      { cls: 'c4' },
    )}
  </div>
</div>`;
