import { PNL, type PnlLine } from '#data';
import { html, type Markup, MONTHS_N, money, monthDay, pct, tableHTML, today0 } from '#kit';
import { deviation } from '#modules/finance/profit-and-loss.ts';
import { percent } from '#modules/holding/figures.ts';
import { bizCur } from '#shell';
import { list } from '../parts.ts';
import type { Answer, Topic } from '../topics.ts';
import { finder } from '../words.ts';

/** Where the holding spends more than it has planned. */
function overPlan(): Markup {
  const costs = PNL()
    .flatMap(({ kids = [] }) => kids)
    .filter(({ b, p }) => b < 0 && b < p)
    .sort((one, other) => one.b - one.p - (other.b - other.p))
    .slice(0, 3);
  return html`<p>Сократить стоит то, что дороже плана:</p>
    ${list(costs.map((line) => html`${line.n}: <b>${money(-line.b)}</b>, на ${pct(-deviation(line), 1, false)} больше плана`))}`;
}

/** The profit and loss of last month and this one. That of a single business is known only as far as its revenue. */
function statement(): Answer {
  const one = bizCur();
  const [before, now] = [-1, 0].map((months) => MONTHS_N[monthDay(today0(), months).getMonth()]);
  const all = PNL();
  const lines = one
    ? all[0].kids!.filter(({ n }) => n === one.name).map((line) => ({ ...line, n: 'Выручка' }))
    : all.filter(({ bold }, i) => bold || !i);
  return {
    html: html`<p>${now} по прогнозу, ${one?.name ?? 'все компании холдинга'}:</p>
      ${tableHTML<PnlLine>(
        [
          { l: 'Статья', r: ({ n, bold }) => (bold ? html`<b>${n}</b>` : n) },
          { l: before, num: true, r: ({ a }) => money(a) },
          { l: 'Прогноз', num: true, r: ({ b }) => money(b) },
        ],
        lines,
      )}
      ${one && html`<p>Прибыль отчёт считает для всего холдинга. Чистая маржа ${one.name}: ${percent(one.margin)}.</p>`}`,
    acts: [['Открыть финансы', 'go:finance']],
  };
}

const isOfEarnings = finder('выручк продаж доход оборот заработ');

export const aboutProfit: Topic[] = [
  {
    words: 'расход затрат тратим сократ эконом',
    module: 'finance',
    answer: () => ({
      html: overPlan(),
      acts: [
        ['Открыть финансы', 'go:finance'],
        ['Расходы на серверы', 'go:infra.costs'],
      ],
    }),
  },
  {
    words: 'прибыл убыт ebitda прогноз',
    unless: 'сделк сделок воронк деньг денег денеж ддс',
    module: 'finance',
    answer: statement,
  },
  {
    words: 'прошлый прошлом',
    unless: 'год недел',
    module: 'finance',
    answer: (question) => (isOfEarnings(question) ? statement() : undefined),
  },
];
