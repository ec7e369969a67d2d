/*
 * Builds the control for one field's filter and reads it back into a criterion. The kind of field
 * decides the shape on both sides: two bounds for numbers, one span for dates, a list of values
 * for the rest. `controlHTML` and `readControl` must therefore agree on the inputs and their
 * order. The counts beside the choices come from the rows that `xBase` gives for the list.
 */
import { BIZ } from '#data';
import { $$, av, data, fmtInt, fmx, html, type Markup, type Piece, parseMoney, parseNum } from '#kit';
import type { AnyField } from '../../descriptor/field.ts';
import { xPlain } from '../../engine/plain.ts';
import { isLong, xOpts } from '../../fields/options.ts';
import { type Criterion, type DateSpan, SPANS, valuesOf, xFlMatch } from '../pipeline/criteria.ts';
import { xBase } from '../pipeline/rows.ts';
import { xl } from '../state.ts';

type Choice = [value: string, label: string, lead?: Piece];

/** The values that a field can be filtered by. */
function choices(type: string, f: AnyField): Choice[] {
  // Values that occur in the rows, each once and without blank ones.
  const found = () => [...new Set(xBase(xl(type)).flatMap((r) => valuesOf(f, r)))].filter(Boolean);
  switch (f.t) {
    case 'user':
    case 'users':
      return found()
        .sort()
        .map((name) => [name, name, av(name, 20)]);
    case 'tags':
      return found()
        .sort()
        .map((word) => [word, word]);
    case 'biz':
      return [...BIZ.map(({ id, name }): Choice => [id, name]), ['all', 'Холдинг']];
    case 'ref':
      return found().map((id) => [id, xPlain(f, id)]);
    default: {
      // Values become strings because they are compared with what inputs and criteria hold.
      const options = xOpts(f).map(([value, label]): Choice => [String(value), label]);
      // Of a long list, those are enough that records have.
      const known = isLong(options) && new Set(found());
      // A short list is offered whole, even where the count is 0.
      return known ? options.filter(([value]) => known.has(value)) : options;
    }
  }
}

/**
 * The shared name lets only one radio button be chosen at a time; checkboxes aren't bound by it.
 */
const line = (kind: 'checkbox' | 'radio', value: string, label: Piece, count: number, on: boolean): Markup =>
  html`<label><input type="${kind}" name="fl" value="${value}" data-ch="xlFlSet"${on && html` checked`}>${label}<span class="num muted">${fmx(count)}</span></label>`;

const isRange = (f: AnyField): boolean => ['money', 'number', 'pct', 'range'].includes(f.t);

/** The control that sets a field's filter. */
export function controlHTML(type: string, f: AnyField, now: Criterion | undefined): Markup {
  if (isRange(f)) {
    // A criterion of another shape counts as none, and both bounds start empty.
    const { min = null, max = null } = now && 'min' in now ? now : {};
    return html`<form class="range">
      <input class="inp" inputmode="decimal" aria-label="${f.l} от" placeholder="от" value="${fmtInt(min)}" data-ch="xlFlSet">
      <input class="inp" inputmode="decimal" aria-label="${f.l} до" placeholder="до" value="${fmtInt(max)}" data-ch="xlFlSet">
      <small class="muted">Можно писать «5 млн» или «500 тыс»</small>
      <button class="btn sm"${data({ a: 'xlFlSet', keep: 1 })}>Применить</button>
    </form>`;
  }
  const rows = xBase(xl(type));
  if (f.t === 'date') {
    const chosen = now && 'd' in now ? now.d : '';
    return html`<div class="ticks">${Object.entries(SPANS).map(([d, { l }]) => {
      const has = rows.filter((r) => xFlMatch(type, r, f.k, { d: d as DateSpan })).length;
      return line('radio', d, l, has, d === chosen);
    })}</div>`;
  }
  // A record counts once for each value it yields: with tags a and b on one record and a on
  // another, a has 2 and b has 1.
  const counts = new Map<string, number>();
  for (const r of rows) for (const value of valuesOf(f, r)) counts.set(value, (counts.get(value) ?? 0) + 1);
  const ticked = now && 'in' in now ? now.in : [];
  const values = choices(type, f);
  if (!values.length) return html`<p class="muted">Нет значений</p>`;
  return html`${values.length > 8 && html`<input class="inp"${data({ in: 'xlFlFind' })} placeholder="Найти значение" aria-label="Найти значение">`}
    <div class="ticks">${values.map(([value, label, lead]) =>
      line(
        'checkbox',
        value,
        html`${lead}<span class="cut">${label}</span>`,
        counts.get(value) ?? 0,
        ticked.includes(value),
      ),
    )}</div>`;
}

/** The number in an input of a range; NaN where there is none. */
export const bound = (f: AnyField, { value }: HTMLInputElement): number =>
  f.t === 'money' ? parseMoney(value) : parseNum(value);

/** What the control says; null when it leaves everything. */
export function readControl(section: HTMLElement, f: AnyField): Criterion | null {
  // The inputs come in document order, so for a range the first is the lower bound and the second
  // the upper.
  const inputs = $$<HTMLInputElement>('input', section);
  if (isRange(f)) {
    const [min, max] = inputs.map((input) => bound(f, input)).map((n) => (Number.isNaN(n) ? null : n));
    // Only null means no bound, so a 0 still filters.
    if (min === null && max === null) return null;
    // From 50 to 20 means from 20 to 50.
    return min !== null && max !== null && min > max ? { min: max, max: min } : { min, max };
  }
  // The field for finding a value is among these inputs too, but as a text input it is never
  // checked and so drops out.
  const chosen = inputs.filter((input) => input.checked).map((input) => input.value);
  if (!chosen.length) return null;
  return f.t === 'date' ? { d: chosen[0] as DateSpan } : { in: chosen };
}
