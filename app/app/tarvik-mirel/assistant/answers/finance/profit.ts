/*
 * Answers questions about revenue, costs and profit from the profit and loss statement. Most
 * answers choose lines from PNL and hand them to statement, which prints last month beside the
 * forecast for this one and warns when the question is about another time. Costs are negative
 * numbers in PNL, so they are found by sign and printed without it.
 */
import { PNL, type PnlLine } from '#data';
import { html, type Markup, MONTHS_N, money, monthDay, pct, tableHTML, today0 } from '#kit';
import { deviation } from '#modules/finance/profit-and-loss.ts';
import { percent } from '#modules/holding/figures.ts';
import { bizCur } from '#shell';
import { list } from '../../wording/parts.ts';
import { finder, likeness } from '../../wording/words.ts';
import { monthsAgo, OTHER_TIME } from '../times.ts';
import type { Answer, Topic } from '../topics.ts';

const ALL = 'все компании холдинга';

/** Where the holding spends more than it has planned. */
function overPlan(): Markup {
  // Being negative, a cost above plan is the smaller number: with a plan of -100 and a forecast of
  // -130, `b < p` holds and the difference is -30. The sort puts the most negative difference
  // first, so the three largest overruns remain.
  const costs = PNL()
    .flatMap(({ kids = [] }) => kids)
    .filter(({ b, p }) => b < 0 && b < p)
    .sort((one, other) => one.b - one.p - (other.b - other.p))
    .slice(0, 3);
  return html`<p>Сократить стоит то, что дороже плана:</p>
    ${list(costs.map((line) => html`${line.n}: <b>${money(-line.b)}</b>, на ${pct(-deviation(line), 1, false)} больше плана`))}`;
}

const isSpan = finder('год. года. квартал недел сегодня');
/**
 * `every` is true for an empty list, so a question that names no month passes. A NaN month fails,
 * as `NaN <= 1` is false, and so does a word such as «квартал».
 */
const isLastOrThis = (question: string): boolean => monthsAgo(question).every((ago) => ago <= 1) && !isSpan(question);

/** Lines of the profit and loss statement, which covers last month and this one. */
function statement(question: string, whose: string, lines: readonly PnlLine[], note?: Markup | false): Answer {
  // In April this gives March and April. The names head the sentence and the first column of
  // figures.
  const [before, now] = [-1, 0].map((months) => MONTHS_N[monthDay(today0(), months).getMonth()]);
  return {
    html: html`<p>${!isLastOrThis(question) && OTHER_TIME}${before} и прогноз на ${now.toLowerCase()}, ${whose}:</p>
      ${tableHTML<PnlLine>(
        [
          { l: 'Статья', r: ({ n, bold }) => (bold ? html`<b>${n}</b>` : n) },
          { l: before, num: true, r: ({ a }) => money(Math.abs(a)) },
          { l: 'Прогноз', num: true, r: ({ b }) => money(Math.abs(b)) },
        ],
        lines,
      )}
      ${note}`,
    acts: [['Открыть финансы', 'go:finance']],
  };
}

/** That of a single business is known only as far as its revenue. */
function profit(question: string): Answer {
  const one = bizCur();
  const all = PNL();
  // For the whole holding, the bold lines are shown plus the very first one, bold or not.
  if (!one)
    return statement(
      question,
      ALL,
      all.filter(({ bold }, i) => bold || !i),
    );
  // The first line of PNL has to carry the businesses as its `kids`. The one with this name is
  // copied under the label «Выручка», which leaves PNL itself unchanged; the note then gives the
  // margin.
  return statement(
    question,
    one.name,
    all[0].kids!.filter(({ n }) => n === one.name).map((line) => ({ ...line, n: 'Выручка' })),
    html`<p>Прибыль отчёт считает для всего холдинга. Чистая маржа ${one.name}: ${percent(one.margin)}.</p>`,
  );
}

/** The costs that the question names, or else the running ones. */
function costs(question: string): Answer {
  const all = PNL().filter(({ b }) => b < 0);
  // The running costs are the first negative line that has `kids`; `!` relies on there being one.
  const running = all.find(({ kids }) => kids)!;
  // The parent line is kept out of the matches, so a question can only pick single costs. When
  // none resembles the question, the parent is shown in bold above all its parts.
  const named = [...all, ...running.kids!].filter((line) => line !== running && likeness(question, line.n) > 0);
  return statement(
    question,
    ALL,
    named.length ? named : [{ ...running, bold: true }, ...running.kids!],
    bizCur() && html`<p>По отдельным бизнесам отчёт расходы не делит.</p>`,
  );
}

export const aboutProfit: Topic[] = [
  {
    words: 'сократ эконом сэконом перерасход',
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
    words: 'расход затрат тратим тратит трата траты потрати издерж себестоим платим фонд фот.',
    unless: 'топлив',
    module: 'finance',
    answer: costs,
  },
  {
    words: 'прибыл убыт ebitda прогноз',
    unless: 'сделк сделок воронк деньг денег денеж ддс',
    module: 'finance',
    answer: profit,
  },
  {
    words: 'выручк продаж продал доход оборот заработ',
    unless: 'город регион канал бизнес',
    module: 'finance',
    // Revenue is answered here only when last month is among the months asked about and no older
    // month or longer span is. In April, a question about March passes, while one about February,
    // or one without a month, gives undefined.
    answer: (question) => (monthsAgo(question).includes(1) && isLastOrThis(question) ? profit(question) : undefined),
  },
];
