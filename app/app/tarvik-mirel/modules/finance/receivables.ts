/*
 * Charts the five largest unpaid invoices among those the record store shows, with overdue ones in
 * red, or says that all are paid.
 */
import { isOverdue, owed } from '#data';
import { btn, empty, hbars, html, type Markup, money, note, panel } from '#kit';
import { xShown } from '#records';
import { does } from '#shell';

/** The largest invoices that clients still have to pay. */
export function receivables(): Markup {
  // Ranking goes by what is still owed, not by the invoice total. The filter makes a new array, so
  // sorting leaves the store's list alone.
  const due = xShown('invoice')
    .filter((r) => owed(r) > 0)
    .sort((a, b) => owed(b) - owed(a))
    .slice(0, 5);
  const remind = does('dunning');
  const bars = due.map((r) => ({ l: r.cl, v: owed(r), c: isOverdue(r) ? 'var(--bad-mark)' : undefined }));
  return panel(
    'Дебиторская задолженность',
    due.length
      ? html`<div class="stack">${hbars(bars, { fmt: money })}${note('info', 'Красным отмечены просроченные счета')}</div>`
      : empty('check2', 'Все счета оплачены'),
    {
      cls: 'c4',
      acts: remind && btn('Напомнить', { cls: 'sm', icon: 'bell', data: remind }),
    },
  );
}
