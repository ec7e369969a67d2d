import { BIZ, PNL, type PnlLine } from '#data';
import { $, A, html, ic, keepUse, type Markup, MONTHS_N, money, monthDay, panel, signed, today0 } from '#kit';
import { xBusinesses } from '#records';

/** How far the forecast is from the plan, in percent; costs have a minus, so more of them are below it. */
export const deviation = ({ b, p }: PnlLine): number => ((b - p) / Math.abs(p)) * 100;

/** The amounts of a line. A business that has just begun has none yet. */
const amounts = (line: PnlLine): Markup =>
  html`${[line.a, line.b].map((amount) => html`<td class="num">${amount ? money(amount) : '—'}</td>`)}
    <td class="num">${line.p ? signed(deviation(line)) : '—'}</td>`;

/** What a line is made of, without the businesses that the user may not hear of. */
const partsOf = ({ kids = [] }: PnlLine): PnlLine[] =>
  kids.filter(({ n }) => !BIZ.some((biz) => biz.name === n && !xBusinesses().includes(biz)));

function line(item: PnlLine): Markup {
  const name = item.bold ? html`<b>${item.n}</b>` : item.n;
  const kids = partsOf(item);
  if (!kids.length) return html`<tbody><tr><td>${name}</td>${amounts(item)}</tr></tbody>`;
  return html`<tbody>
      <tr data-a="pnlToggle"><td><button type="button" aria-expanded="false">${name}${ic('chevr', 14)}</button></td>${amounts(item)}</tr>
    </tbody>
    <tbody class="kids" hidden>${kids.map((kid) => html`<tr><td>${kid.n}</td>${amounts(kid)}</tr>`)}</tbody>`;
}

export function profitAndLoss(): Markup {
  const [before, now] = [-1, 0].map((months) => MONTHS_N[monthDay(today0(), months).getMonth()]);
  return panel(
    'Отчёт о прибылях и убытках',
    html`<div class="tw"><table class="tbl dense pnl">
      <thead><tr><th>Статья</th><th class="num">${before}</th><th class="num">${now}, прогноз</th><th class="num">Отклонение от плана</th></tr></thead>
      ${PNL().map(line)}
    </table></div>`,
    { sub: 'Все компании холдинга. Нажмите на строку со стрелкой, чтобы раскрыть', flush: true },
  );
}

/** Shows what a line is made of, or hides it again. */
A.pnlToggle = (row) => {
  const button = $('button', row)!;
  const kids = row.parentElement!.nextElementSibling as HTMLElement;
  for (const el of [button, kids]) keepUse(el);
  kids.hidden = !kids.hidden;
  button.ariaExpanded = String(!kids.hidden);
};
