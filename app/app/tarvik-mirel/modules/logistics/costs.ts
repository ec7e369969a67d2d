import { VEXP_KINDS } from '#data';
import { hbars, html, type Markup, money, panel, sum } from '#kit';
import { xRows, xView } from '#records';

/** What the fleet costs, by what the money goes for and one by one. */
export function costs(): Markup {
  const all = xRows('vexp');
  const bars = VEXP_KINDS.map((l) => ({ l, v: sum(all.filter(({ kind }) => kind === l).map((r) => r.sum)) }));
  return html`<div class="grid">
    ${panel(
      'Расходы по видам',
      hbars(
        bars.filter(({ v }) => v),
        { fmt: money },
      ),
      { cls: 'c4 short', sub: 'За последние 2 недели' },
    )}
    ${xView('vexp', { cls: 'c8' })}
  </div>`;
}
