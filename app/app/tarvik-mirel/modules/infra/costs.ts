/*
 * Shows what the providers cost over six months beside proposals for saving. The series are made
 * once when the module loads, and their last value is replaced by the provider's present cost, so
 * the chart ends on the exact figure. The proposals are worked out at each draw, because they
 * depend on which worker servers there are.
 */
import { COST_PROV, HOST } from '#data';
import { btn, chart, html, lastNMonths, type Markup, note, panel, says, sum, usd, usdc, walk } from '#kit';
import { can, xGet } from '#records';

/** What would save how much a month. */
function proposals(): [what: string, saved: number][] {
  // Each worker that is still there saves 90: two make 180, one makes 90. With none the saving is
  // 0, and the filter below drops the proposal, so its text never appears without a server's name.
  const workers = [HOST.worker1, HOST.worker2].filter((id) => xGet('server', id));
  const all: [string, number][] = [
    [`Перевести ${workers.join(' и ')} на резервируемые инстансы`, 90 * workers.length],
    ['Удалить 14 неиспользуемых снапшотов в AWS', 96],
    ['Сжать холодные данные ClickHouse', 310],
  ];
  return all.filter(([, saved]) => saved);
}

/** Half a year that ends with what each provider costs now. */
const series = COST_PROV.map(([name, cost], i) => ({
  name,
  values: walk(6, cost * 1.08, 0.06, -0.008, 50 + i).with(-1, cost),
}));

const byProvider = (): Markup =>
  panel(
    'Расходы по провайдерам',
    chart(
      'bar',
      { labels: lastNMonths(6), series },
      { h: 280, stacked: true, yfmt: usdc, fmt: (value) => usd(value, 0) },
    ),
    { cls: 'c8', sub: 'В долларах США, по месяцам' },
  );

function advice(): Markup {
  // The list and its total come from one call, so they agree. With both workers the total is 180 +
  // 96 + 310 = 586.
  const all = proposals();
  const total = usd(sum(all.map(([, saved]) => saved)), 0);
  return panel(
    'Рекомендации Mirel',
    html`<div class="stack">${all.map(([what, saved]) =>
      note('spark', html`<b>${what}</b><div class="toned ok">−${usd(saved, 0)} в месяц</div>`),
    )}</div>`,
    {
      cls: 'c4 short',
      foot:
        can('server', 'edit') &&
        btn('Применить все', {
          cls: 'pri sm',
          data: says(`Изменения запланированы на ночь, экономия ${total} в месяц`),
        }),
    },
  );
}

export const costs = (): Markup => html`<div class="grid">${byProvider()}${advice()}</div>`;
