import { sum } from '../basics/lists.ts';
import { fcomp, fnum } from '../format/numbers.ts';
import { html, type Markup } from '../markup/html.ts';
import { colored, type Drawing, single } from './drawing.ts';

export interface DonutData {
  items: readonly { name: string; value: number; color?: string }[];
}

export interface DonutOptions {
  /** A value as the tooltip shows it. */
  fmt?: (value: number) => string;
  /** The size of the hole, as a part of the whole. */
  inner?: number;
  /** Two lines in the hole: a figure and what it is. */
  center?: readonly [big: string, small?: string];
}

const TURN = 2 * Math.PI;

/** Shares of a whole. */
export function donut({ items }: DonutData, options: DonutOptions, width: number, height: number): Drawing {
  const { fmt = fcomp, inner = 0.68, center } = options;
  const side = Math.min(width, height);
  const outer = side / 2 - 2;
  const hole = outer * inner;
  const parts = colored(items).filter(({ value }) => value > 0);
  const total = sum(parts.map(({ value }) => value));
  const ends = parts.map((_, i) => (TURN * sum(parts.slice(0, i + 1).map(({ value }) => value))) / total);
  const share = (value: number) => `доля ${fnum((value / total) * 100, 1)}%`;
  const gap = 2.2 / outer;
  // The figure is as large as the hole lets it be.
  const font = center && Math.min(side * 0.13, (hole * 3) / center[0].length);

  // Each segment is one dash of a circle whose length is given in radians.
  const dash = (i: number) => {
    const start = (ends[i - 1] ?? 0) + gap / 2;
    const span = Math.max(0, ends[i] - gap / 2 - start);
    return html`pathLength="${TURN}" stroke-dasharray="${span} ${TURN}" stroke-dashoffset="${-start}"`;
  };
  const circle = (cls: string, color: string, dash?: Markup | false) =>
    html`<circle class="${cls}" r="${(outer + hole) / 2}" stroke="${color}" ${dash}/>`;

  return {
    shapes: html`<g transform="translate(${width / 2} ${height / 2})">
      <g class="ring" stroke-width="${outer - hole}" transform="rotate(-90)">${
        parts.length
          ? parts.map(({ color }, i) => circle('part', color, parts.length > 1 && dash(i)))
          : circle('', 'var(--surface-3)')
      }</g>
      ${center && html`<text class="big" y="-2" style="font-size:${font}px">${center[0]}</text><text y="${side * 0.11}">${center[1]}</text>`}
    </g>`,

    numbers: {
      labels: parts.map(({ name }) => name),
      series: [{ name: '', values: parts.map(({ value }) => value) }],
      fmt: (value) => `${fmt(value)}, ${share(value)}`,
    },
    points: {
      keys: 'squares',
      at(x, y) {
        const [dx, dy] = [x - width / 2, y - height / 2];
        const distance = Math.hypot(dx, dy);
        const angle = (Math.atan2(dx, -dy) + TURN) % TURN;
        return distance < hole || distance > outer ? -1 : ends.findIndex((end) => angle < end);
      },
      mark(svg, i) {
        single(svg, i);
        return width / 2 + (Math.sin(((ends[i - 1] ?? 0) + ends[i]) / 2) * (outer + hole)) / 2;
      },
      rows: (i) => [{ name: share(parts[i].value), val: fmt(parts[i].value), color: parts[i].color }],
    },
  };
}
