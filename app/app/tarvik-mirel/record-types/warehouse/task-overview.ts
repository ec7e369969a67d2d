import { missing, type TaskLine, type WarehouseTask } from '#data';
import { fmx, html, type Markup, nameHTML, tableHTML } from '#kit';

/** Says it where the stock hasn't changed by all that was done. */
const partHTML = ({ put }: TaskLine): Markup | false =>
  put !== undefined && html`<br><small class="muted">учтено ${put ? fmx(Math.abs(put), 2) : 'раньше'}</small>`;

/** Says it where somebody has looked for all of it in vain. */
const lackHTML = (line: TaskLine): Markup | false =>
  missing(line) > 0 && html`<br><small class="toned err">не хватает ${fmx(missing(line), 2)}</small>`;

/** The goods of a task. What was found or done is marked where it isn't what was expected. */
export function taskOverview({ kind, st, lines }: WarehouseTask): Markup {
  const isCount = kind === 'count';
  const isOff = ({ q, f }: TaskLine) => f !== null && f !== q && (isCount || st === 'done');
  return tableHTML(
    [
      { l: 'Товар', r: ({ n, sku }) => nameHTML(n, sku) },
      { l: 'Ячейка', r: ({ cell }) => html`<code>${cell}</code>` },
      { l: isCount ? 'Учёт' : 'План', r: ({ q }) => fmx(q, 2), num: true },
      {
        l: 'Факт',
        r: (line) =>
          html`<b class="${isOff(line) && 'toned err'}">${line.f === null ? '—' : fmx(line.f, 2)}</b>${lackHTML(line)}${st === 'done' && partHTML(line)}`,
        num: true,
      },
    ],
    lines,
    { cls: 'dense' },
  );
}
