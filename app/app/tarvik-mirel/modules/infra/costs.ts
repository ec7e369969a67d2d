import { COST_PROV, HOST } from '#data';
import { btn, chart, html, lastNMonths, type Markup, note, panel, says, usd, usdc, walk } from '#kit';
import { can } from '#records';

const ADVICE: [what: string, saved: number][] = [
  [`Перевести ${HOST.worker1} и ${HOST.worker2} на резервируемые инстансы`, 180],
  ['Удалить 14 неиспользуемых снапшотов в AWS', 96],
  ['Сжать холодные данные ClickHouse', 310],
];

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

const advice = (): Markup =>
  panel(
    'Рекомендации Mirel',
    html`<div class="stack">${ADVICE.map(([what, saved]) =>
      note('spark', html`<b>${what}</b><div class="toned ok">−${usd(saved, 0)} в месяц</div>`),
    )}</div>`,
    {
      cls: 'c4 short',
      foot:
        can('server', 'edit') &&
        btn('Применить все', {
          cls: 'pri sm',
          data: says('Изменения запланированы на ночь, экономия 586 $ в месяц'),
        }),
    },
  );

export const costs = (): Markup => html`<div class="grid">${byProvider()}${advice()}</div>`;
