/*
 * Draws the panel of pending approvals around the list from apprList. The counter in the title
 * needs the right to view approvals, the button needs a link.
 */
import { btn, counter, html, type Markup, panel } from '#kit';
import { can, xRows } from '#records';
import { link } from '#shell';
import { apprList } from '../../approvals/queue.ts';

export function approvals(): Markup {
  const all = link('finance', 'payments');
  return panel(html`Требуют решения ${can('approval', 'view') && counter(xRows('approval').length)}`, apprList(), {
    cls: 'c4 wide',
    sub: 'Платежи, бюджеты и найм',
    flush: true,
    acts: all && btn('Все', { cls: 'ghost sm', after: 'arrowr', data: all }),
  });
}
