import { $ } from '../basics/dom.ts';
import { count } from '../format/numbers.ts';
import { html, type Markup } from '../markup/html.ts';
import { type Drawing, extent, known, type Numbers, rowsAt } from './drawing.ts';

/** How many values are told one by one. */
const MOST = 24;

/**
 * The numbers of a chart in words. Where there are many, of each series only the first, the last, the least and
 * the greatest: the arrow keys lead to the others.
 */
function inWords({ labels, series, fmt }: Numbers): string {
  const told = series.map(({ name, values }) => {
    const all = [...values.keys()].filter((i) => known(values[i]));
    const value = (i: number) => joined(': ', [labels[i], fmt(values[i]!)]);
    if (all.length * series.length <= MOST) return joined('. ', [name, all.map(value).join('; ')]);
    const [least, greatest] = extent(values).map((end) => value(values.indexOf(end)));
    const ends = `Первое, ${value(all[0])}; последнее, ${value(all.at(-1)!)}`;
    return joined('. ', [name, `${ends}; наименьшее, ${least}; наибольшее, ${greatest}`]);
  });
  return joined('. ', told);
}

/** The parts that say anything. */
const joined = (by: string, parts: readonly (string | number | undefined)[]): string =>
  parts.filter((part) => part !== undefined && part !== '').join(by);

const amount = (n: number): string => count(n, 'значение', 'значения', 'значений');

/**
 * What holds the drawing. To a screen reader a chart is a slider, whose value is the point that is being read:
 * so it hears each point by itself, and the arrow keys come through.
 */
export function faceHTML(type: string, label?: string): Markup {
  const drawing = html`<svg class="${type}"></svg>`;
  if (label === '') return html`<div aria-hidden="true">${drawing}</div>`;
  if (type === 'spark') return html`<div role="img">${drawing}</div>`;
  return html`<div role="slider" aria-roledescription="график" aria-valuemin="0">${drawing}</div>`;
}

/** Changes what a screen reader knows of an element, and only where it differs. */
function tell(el: Element, said: Record<string, string>): void {
  for (const name in said) if (el.getAttribute(name) !== said[name]) el.setAttribute(name, said[name]);
}

/** Names a chart and puts its numbers into words. */
export function describe(el: Element, drawing: Drawing, label?: string): void {
  const face = el.firstElementChild!;
  // What has the focus would be read out again with every change.
  if (label === '' || face === document.activeElement) return;
  const { numbers } = drawing;
  const heading = () => $(':scope > header :is(h2, h3)', el.closest('section') ?? el)?.textContent;
  const series = () => numbers.series.map(({ name }) => name).join(', ');
  tell(face, { 'aria-label': label ?? (heading() || series() || 'График'), 'aria-description': inWords(numbers) });
  if (face.role === 'img') return;
  tell(face, { tabindex: numbers.labels.length ? '0' : '-1' });
  sayPoint(el, drawing);
}

/** Says the point that keys have led to, or how many there are. */
export function sayPoint(el: Element, { numbers, points }: Drawing, i?: number): void {
  const { labels } = numbers;
  const words = (i: number) =>
    points?.words?.(i) ??
    rowsAt(numbers, i)
      .map(({ name, val }) => joined(' ', [name, val]))
      .join(', ');
  tell(el.firstElementChild!, {
    'aria-valuemax': String(labels.length),
    'aria-valuenow': String((i ?? -1) + 1),
    'aria-valuetext': i === undefined ? amount(labels.length) : joined(': ', [labels[i], words(i)]),
  });
}
