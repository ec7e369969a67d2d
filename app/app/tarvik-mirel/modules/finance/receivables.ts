import { isLate, owed } from '#data';
import { A, btn, empty, hbars, html, type Markup, money, note, panel } from '#kit';
import { can, xShown } from '#records';

/** The largest invoices that clients still have to pay. */
export function receivables(): Markup {
  const due = xShown('invoice')
    .filter((r) => owed(r) > 0)
    .sort((a, b) => owed(b) - owed(a))
    .slice(0, 5);
  const bars = due.map((r) => ({ l: r.cl, v: owed(r), c: isLate(r) ? 'var(--bad-mark)' : undefined }));
  return panel(
    'Дебиторская задолженность',
    due.length
      ? html`<div class="stack">${hbars(bars, { fmt: money })}${note('info', 'Красным отмечены просроченные счета')}</div>`
      : empty('check2', 'Все счета оплачены'),
    {
      cls: 'c4',
      acts:
        due.length > 0 &&
        A.aiAct &&
        can('invoice', 'edit') &&
        btn('Напомнить', { cls: 'sm', icon: 'bell', a: 'aiAct', data: { v: 'do:dunning' } }),
    },
  );
}
