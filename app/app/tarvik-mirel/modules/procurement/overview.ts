/*
 * Draws the overview of procurement: key figures, the number of requests at each step, the largest
 * suppliers and the tenders still to be decided. Each section reads its records through xRows when
 * it is drawn, so nothing is shared between them except the helpers. The savings start from a
 * fixed sum, to which saved adds its part for each tender.
 */
import { PRQ_ST, type Tender } from '#data';
import { empty, fmtD, hbars, html, inStatus, item, kpi, type Markup, measure, money, panel, sum } from '#kit';
import { bidsOf, isUndecided, winnerOf } from '#record-types/procurement/bids.ts';
import { offers } from '#record-types/procurement/tender.ts';
import { isRecent } from '#record-types/term.ts';
import { xLine, xRows } from '#records';
import { link } from '#shell';

/** What was saved before the first tender that is known here. */
const SAVED_BEFORE = 1_840_000;

/** What the highest offer would have cost more than the chosen one. */
function saved(tender: Tender): number {
  // Anything but a finished tender with a recent deadline and a known winner ends here as a falsy
  // value and counts as 0 below.
  const winner = tender.st === 'done' && isRecent(tender.dl, 90) && winnerOf(tender);
  // Offers of 120, 100 and 90 with the one of 100 chosen give 20. If the highest offer won, the
  // result is 0.
  return winner ? Math.max(...bidsOf(tender).map(({ price }) => price)) - winner.price : 0;
}

function figures(): Markup {
  const asked = xRows('prq').filter(({ st }) => st === 'new' || st === 'appr' || st === 'rfq');
  const tenders = xRows('rfq');
  return html`<div class="kpis">
    ${kpi({ label: 'Заявок в работе', value: asked.length, icon: 'cart' })}
    ${kpi({ label: 'Открытых тендеров', value: tenders.filter(isUndecided).length, icon: 'scale' })}
    ${kpi({ label: 'Экономия на тендерах', value: money(SAVED_BEFORE + sum(tenders.map(saved))), d: 6.4, dl: 'за квартал', icon: 'coins' })}
    ${kpi({ label: 'Поставки вовремя', value: '91%', d: 2.1, dl: 'за 30 дней', icon: 'truck' })}
  </div>`;
}

/** How many requests stand at each step. */
function path(): Markup {
  const requests = xRows('prq');
  const step = ([id, label]: (typeof PRQ_ST)[number]) => {
    const n = inStatus(requests, id);
    // The bar is the step's share of all requests: 3 of 12 give 25. A share below 6 is raised to
    // 6, so that even an empty step keeps a visible bar. Without any requests the divisor becomes
    // 1, as 0 / 0 would give NaN, which Math.max passes on.
    return item(measure(label, n, Math.max(6, (n / (requests.length || 1)) * 100)), link('procurement', 'requests'));
  };
  // Rejected requests get no step but still count in the total, so the shares need not add up to
  // 100.
  return panel('Путь заявок', PRQ_ST.filter(([id]) => id !== 'rej').map(step), {
    cls: 'c7',
    sub: 'Заявка → согласование → тендер → заказ → получено',
    flush: true,
  });
}

function suppliers(): Markup {
  // Sorting makes a new array and leaves the one from xRows in its order. A supplier without a
  // volume counts as 0, both here and in its bar.
  const largest = xRows('supplier')
    .toSorted((a, b) => (b.vol ?? 0) - (a.vol ?? 0))
    .slice(0, 6);
  const bars = largest.map(({ n, vol = 0 }) => ({ l: n, v: vol }));
  const body = bars.length ? hbars(bars, { fmt: money }) : empty('factory', 'Пока нет поставщиков');
  return panel('Закупки по поставщикам', body, { cls: 'c5', sub: 'Объём за год' });
}

function undecided(): Markup {
  // The same test gives the number of open tenders in the figures, so the two agree.
  const rows = xRows('rfq').filter(isUndecided);
  const line = (r: Tender) => xLine('rfq', r, `${offers(r)} · приём до ${fmtD(r.dl)}`);
  return panel(
    'Тендеры, которые требуют решения',
    rows.length ? rows.map(line) : item(html`<span class="muted">Открытых тендеров нет</span>`),
    {
      flush: true,
    },
  );
}

export const overview = (): Markup =>
  html`<div class="stack">${figures()}<div class="grid">${path()}${suppliers()}</div>${undecided()}</div>`;
