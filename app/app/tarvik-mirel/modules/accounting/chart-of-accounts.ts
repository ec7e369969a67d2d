import { COA } from '#data';
import { html, inFull, type Markup, panel, tableHTML } from '#kit';
import { xRows } from '#records';

/**
 * What has gone to the debit and to the credit of each account. A reversed entry counts as the one that reverses it does:
 * together they leave no balance.
 */
export function turnovers(): Markup {
  const debit = new Map<string, number>();
  const credit = new Map<string, number>();
  const add = (side: typeof debit, account: string, sum: number) => side.set(account, (side.get(account) ?? 0) + sum);
  for (const { st, back, dt, kt, sum } of xRows('jentry')) {
    if (st !== 'posted' && !back) continue;
    add(debit, dt, sum);
    add(credit, kt, sum);
  }
  const amount = (turnover = 0) => (turnover ? inFull(turnover) : '—');
  return panel(
    'План счетов',
    tableHTML(
      [
        { l: 'Счёт', r: ([number]) => html`<b class="code">${number}</b>`, w: 88 },
        { l: 'Наименование', r: ([, name]) => name },
        { l: 'Оборот Дт', r: ([number]) => amount(debit.get(number)), num: true },
        { l: 'Оборот Кт', r: ([number]) => amount(credit.get(number)), num: true },
      ],
      COA,
    ),
    { flush: true },
  );
}
