import { MKT } from '#data';
import {
  A,
  delta,
  html,
  kpi,
  lastNDays,
  leadTo,
  type Markup,
  panel,
  S,
  seg,
  sharesLegend,
  usd,
  usdc,
  walk,
} from '#kit';
import { CASH_USD, LIVE, live, liveChart, portfolioValue, refresh } from '#shell';
import { tape } from './terminal/tape.ts';
import { earned, held } from './worth.ts';

LIVE.earnedPart = () => delta((earned() / (portfolioValue() - earned())) * 100);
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
S.pfDays = 90;

/** What the portfolio was worth on each day of a year, up to about what it is worth today. */
const YEAR = [...leadTo(walk(275, 2_430_000, 0.012, 0, 78), 2_563_000), ...walk(90, 2_563_000, 0.012, 0.0018, 77)];

const days = () => ({
  labels: lastNDays(S.pfDays),
  series: [{ name: 'Портфель', values: YEAR.slice(-S.pfDays).with(-1, portfolioValue()) }],
});

A.pfDays = ({ dataset: { v } }) => {
  S.pfDays = Number(v);
  refresh();
};

const CLASSES = [...new Set(Object.values(MKT).map(({ cls }) => cls))];

/** What the portfolio consists of: the kinds of assets that are held, and money. */
const parts = () =>
  [
    ...CLASSES.map((name) => ({ name, value: held(({ cls }) => cls === name) })),
    { name: 'Деньги', value: CASH_USD },
  ].filter(({ value }) => value > 0);

LIVE.parts = () => sharesLegend(parts());

export const portfolio = (): Markup => html`<div class="stack">
  ${tape()}${figures()}
  <div class="grid">
    ${panel(
      'Стоимость портфеля',
      liveChart('line', days, { h: 320, area: true, zero: false, yfmt: usdc, fmt: (value) => usd(value, 0) }),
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
