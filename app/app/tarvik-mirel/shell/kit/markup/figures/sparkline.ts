/*
 * Scales a series to its own least and largest value and draws it as an SVG line with a dot on the
 * last point.
 */
import { EMPTY, html, type Markup } from '../html.ts';
import { seriesColor } from '../tones.ts';

/** A small line of a fixed size for cells and rows, from two values on. */
export function sparkSVG(
  values: readonly number[],
  width = 96,
  height = 28,
  color = seriesColor(0),
  area = true,
): Markup {
  if (values.length < 2) return EMPTY;
  const inset = 3;
  const low = Math.min(...values);
  // Equal values would give 0, so 1 stands in and the line runs flat along the bottom.
  const range = Math.max(...values) - low || 1;
  const points = values.map((value, i) => {
    const x = inset + (i * (width - 2 * inset)) / (values.length - 1);
    const y = inset + (height - 2 * inset) * (1 - (value - low) / range);
    return [x.toFixed(1), y.toFixed(1)] as const;
  });
  const [x, y] = points[points.length - 1];
  // Each pair turns into "x,y" when joined: values 1 and 2 give "M3.0,25.0L93.0,3.0" at the
  // default size.
  const line = `M${points.join('L')}`;
  return html`<svg class="sparkline" width="${width}" height="${height}" style="color:${color}" aria-hidden="true">${
    area && html`<path class="area" d="${line}L${x},${height}L${inset},${height}Z"/>`
  }<path d="${line}"/><circle cx="${x}" cy="${y}" r="2.5"/></svg>`;
}
