import { BIZ, BIZ_BY, type Biz, CHANNELS, HREV } from '#data';
import { A, eachUser, hhmm, html, lastNDays, type Markup, S, seg, sel } from '#kit';
import { bizCur, refresh } from '#shell';
import { LBL12 } from '../../dashboard/series.ts';

/** What a dashboard may cover: how much of a month's figures that is, and the points of its charts. */
const RANGES = {
  7: { name: '7 дней', months: 0.24, steps: 'По дням', labels: () => lastNDays(7) },
  30: { name: '30 дней', months: 1, steps: 'По дням', labels: () => lastNDays(30) },
  90: {
    name: '90 дней',
    months: 2.9,
    steps: 'По неделям',
    labels: () => lastNDays(90).filter((_, i, { length }) => (length - 1 - i) % 7 === 0),
  },
  365: { name: 'Год', months: 11.4, steps: 'По месяцам', labels: () => LBL12 },
};

type Range = keyof typeof RANGES;

declare module '#kit/state/state.ts' {
  interface State {
    biRange: Range;
    /** The business that the dashboards show, or "all". */
    biBiz: string;
  }
}
eachUser(() => Object.assign(S, { biRange: 30, biBiz: 'all' }));

export const range = () => RANGES[S.biRange];

/** The one business on show: that of the whole application comes first. */
export const chosen = (): Biz | undefined => bizCur() ?? BIZ_BY[S.biBiz];

/** The part of the holding's monthly figures that is on show. */
export const biF = (): number => range().months * ((chosen()?.rev ?? HREV()) / (HREV() || 1));

/** The choice of the time and of the business that the figures cover. */
export function scope(): Markup {
  const only = bizCur();
  const all = only ? [] : [['all', 'Все бизнесы'] as const];
  const businesses = (only ? [only] : BIZ).map(({ id, name }) => [id, name] as const);
  return html`${seg(
    Object.entries(RANGES).map(([days, { name }]) => [days, name]),
    S.biRange,
    'biRange',
    {},
    'Период',
  )}
    ${sel('biBiz', [...all, ...businesses], chosen()?.id, html`aria-label="Бизнес" data-ch="biBiz"`)}`;
}

export const filters = (): Markup => html`<div class="row">
  ${scope()}
  ${sel('biChannel', ['Все каналы', ...CHANNELS], null, html`aria-label="Канал"`)}
  <span class="muted">Данные на ${hhmm(new Date())}</span>
</div>`;

A.biRange = ({ dataset }) => {
  S.biRange = Number(dataset.v) as Range;
  refresh();
};

A.biBiz = ({ value }: HTMLSelectElement) => {
  S.biBiz = value;
  refresh();
};
