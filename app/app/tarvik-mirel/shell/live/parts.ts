import {
  $$,
  type ChartData,
  type ChartOptions,
  type ChartType,
  chart,
  html,
  isMarked,
  type Markup,
  type Piece,
  patch,
  updateChart,
  write,
} from '#kit';

/** Parts of screens that change with every tick, by name: `LIVE.portfolio = () => usd(portfolioValue(), 0)`. */
export const LIVE: Record<string, (() => Piece) | undefined> = {};

/** A part as it is now. It follows the data for as long as it is on the page. */
export const live = (name: string): Markup => html`<span data-live="${name}">${LIVE[name]?.()}</span>`;

const charts = new Map<string, () => void>();

/** A chart that follows its data in the same way, and its options where they are a function. */
export function liveChart<T extends ChartType>(
  type: T,
  data: () => ChartData<T>,
  options?: ChartOptions<T> | (() => ChartOptions<T>),
): Markup {
  const now = () => (typeof options === 'function' ? options() : options);
  const drawn = chart(type, data(), now());
  charts.set(drawn.id, () => updateChart(drawn.id, data(), now() as ChartOptions));
  return drawn;
}

/** Brings the live parts on the page up to date. */
export function updateLive(): void {
  for (const el of $$('[data-live]')) {
    if (isMarked(el)) continue;
    const now = LIVE[el.dataset.live!]?.();
    if (typeof now === 'string') write(el, now);
    else patch(el, html`${now}`);
  }
  for (const [id, update] of charts) {
    if (document.getElementById(id)) update();
    else charts.delete(id);
  }
}
