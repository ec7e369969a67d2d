import { type TaskLine, type WarehouseTask, wtDone } from '#data';
import { fmx, html, ic, item, type Markup, percentOf, prog } from '#kit';

/** Nobody has anything more to do there: it is counted or taken, or there isn't more of it. */
export const isDone = ({ kind }: WarehouseTask, { q, f, short }: TaskLine): boolean =>
  kind === 'count' ? f !== null : !!short || (f ?? 0) >= q;

/** Where the goods lie and, for those that are moved, where they go. */
export const cellsOf = ({ cell }: TaskLine): string[] => cell.split(' → ');

/** How far a task is, as a bar above or below the words for that. */
export function progressBar(task: WarehouseTask): Markup {
  const [done, all] = wtDone(task);
  return prog(all && percentOf(done, all), all && done >= all ? 'ok' : 'acc', true);
}

/** What a line looks like, and how that is said to those who don't see it. */
const LOOKS = {
  now: ['now', '', 'Сейчас'],
  off: ['off', 'alert', 'Расхождение'],
  done: ['full', 'check', 'Готово'],
  next: ['', '', ''],
} as const;

function lookOf(task: WarehouseTask, line: TaskLine): keyof typeof LOOKS {
  if (isDone(task, line)) return line.f === line.q ? 'done' : 'off';
  return task.st !== 'new' && line === task.lines.find((one) => !isDone(task, one)) ? 'now' : 'next';
}

/** A stop of the storekeeper's way: the cell, the goods there, and how many of them. */
export function stop(task: WarehouseTask, line: TaskLine, i: number): Markup {
  const { n, sku, q, f } = line;
  const [cell, to] = cellsOf(line);
  const [cls, icon, said] = LOOKS[lookOf(task, line)];
  const quantity = task.kind === 'count' ? (f === null ? '?' : fmx(f, 2)) : `${fmx(f ?? 0, 2)}/${fmx(q, 2)}`;
  return item(
    html`<code>${cell}${to && html`<small>→ ${to}</small>`}</code>
      <div><b>${n}</b><small>${sku}</small></div>
      <b class="num">${icon && ic(icon, 16)}${said && html`<span class="heard">${said}: </span>`}${quantity}</b>`,
    { a: 'wLine', id: task.id, i },
    `w-stop ${cls}`,
  );
}
