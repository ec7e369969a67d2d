import { isShipped, isToCheck } from '#data';
import { groupBy, html, kpi, type Markup, money, once, pct, percentOf, sum } from '#kit';
import { isRecent } from '#record-types/term.ts';
import { xRows, xView } from '#records';

/** What most of the rows share, and these; of several such groups, the first. */
const largest = <R>(rows: readonly R[], key: (row: R) => string): [string, R[]] | undefined =>
  [...groupBy(rows, key)].toSorted(([, a], [, b]) => b.length - a.length)[0];

/** The share of what has been sold in a month, today or so many months ago, that has come back. */
function share(ago = 0): number {
  const inMonth = once((date: string) => isRecent(date, 30 * (ago + 1)) && !isRecent(date, 30 * ago));
  const total = (rows: readonly { date: string; sum: number }[]) =>
    sum(rows.filter(({ date }) => inMonth(date)).map((r) => r.sum));
  const back = xRows('retc').filter(({ sale, st }) => sale && st !== 'rej');
  return percentOf(total(back), total(xRows('sale').filter(isShipped)));
}

/** Why most of the month's goods came back, and which goods these mostly were. */
function mainReason(): Markup {
  const recent = xRows('retc').filter(({ date }) => isRecent(date, 30));
  const [reason = '—', rows = []] = largest(recent, (r) => r.reason) ?? [];
  const [item] = largest(
    rows.flatMap(({ lines }) => lines),
    ({ n }) => n,
  ) ?? [''];
  return kpi({ label: 'Главная причина', value: reason, dl: item, icon: 'alert' });
}

export function returns(): Markup {
  const all = xRows('retc');
  const refunded = all.filter(({ st, date }) => st === 'refunded' && isRecent(date, 7));
  const [now, before] = [share(), share(1)];
  return html`<div class="stack">
    <div class="kpis">
      ${kpi({ label: 'На проверке', value: all.filter(isToCheck).length, icon: 'search' })}
      ${kpi({
        label: 'Возвраты за месяц',
        value: pct(now, 1, false),
        d: before ? now - before : undefined,
        unit: 'п.п.',
        good: false,
        dl: 'от выручки',
        icon: 'percent',
      })}
      ${mainReason()}
      ${kpi({ label: 'Вернули денег', value: money(sum(refunded.map((r) => r.sum))), dl: 'за неделю', icon: 'coins' })}
    </div>
    ${xView('retc')}
  </div>`;
}
