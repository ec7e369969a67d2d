/*
 * Answers questions about revenue, sales by city or channel and key figures, with numbers taken
 * from the functions and series behind the dashboards. The words of the question pick the period,
 * and `asIf` runs the figure functions under that period, so they need no period argument of their
 * own. Answers about cities, key figures and businesses go through `inTime`, which also puts the
 * period's name into the text. The topic for today or a named month reads the command center's
 * figures instead. An answer that finds nothing to say returns undefined.
 */
import { BIZ, type Biz, CITIES } from '#data';
import { html, type KeyFigure, type Markup, money, monthName, pct, S, signed, tableHTML } from '#kit';
import { items, plainTable } from '#modules/bi/chart-panel.ts';
import { keyFigures } from '#modules/bi/dashboards/dashboards.ts';
import { chosen, range } from '#modules/bi/dashboards/filters.ts';
import { BY_CHANNEL, byCity, seller } from '#modules/bi/dashboards/sales.ts';
import { ownPart } from '#modules/dashboard/own-part.ts';
import { REV12 } from '#modules/dashboard/series.ts';
import { revenueFigure } from '#modules/dashboard/widgets/figures.ts';
import { xBusinesses } from '#records';
import { isHeard } from '../../context/sources.ts';
import { figures, whose } from '../../wording/parts.ts';
import { finder, nameIn } from '../../wording/words.ts';
import { asIf } from '../business.ts';
import { monthsAgo, OTHER_TIME } from '../times.ts';
import type { Topic } from '../topics.ts';

/**
 * Checked before any month, so a question that names both today and a month is answered for today.
 */
const isToday = finder('сегодня сегодняшн');
const isOfPlaces = finder('город регион');

/** The revenue of this month so far, or of a full month before it, as the command center has them. */
const ofMonth = (ago: number): KeyFigure =>
  ago
    ? { label: `Выручка за ${monthName(-ago)}`, ...ownPart(REV12.at(-ago)!, () => ({})) }
    : asIf({ dashPeriod: 'month' }, revenueFigure);

/** The times that the dashboards can cover, by the words that ask for them, and what the command center has for them. */
const TIMES = [
  [finder('недел 7.'), 7, 'week'],
  [finder('квартал 90.'), 90, 'quarter'],
  [finder('год. года. годов'), 365, undefined],
  [finder('месяц 30.'), 30, 'month'],
] as const;

/**
 * The first entry that matches wins, so a question with both "неделя" and "месяц" gets the week.
 * The entry holds the days for BI at index 1 and the command center's period at index 2; without a
 * time word the result is undefined.
 */
const timeIn = (question: string) => TIMES.find(([isMeant]) => isMeant(question));

/** The revenue as the command center shows it, which counts from the first day of the month or quarter. */
function soFar(question: string): Markup | undefined {
  const time = timeIn(question);
  // A year has an entry but no command center period, so it must stay undefined here. Falling back
  // with `??` would put the screen's own period next to an answer about a year.
  const dashPeriod = time ? time[2] : S.dashPeriod;
  // Gives no sentence for a year, or when the dashboard is not among the sources that may be
  // heard; the rest of the caller's answer stands without it.
  if (!dashPeriod || !isHeard('dashboard')) return;
  const { label, value } = asIf({ dashPeriod }, revenueFigure);
  return html`${label}: <b>${value}</b>.`;
}

/** Answers for the time that is asked for, or else for that of the dashboards, and says which one it is. */
const inTime = (answer: (time: string, question: string) => ReturnType<Topic['answer']>) => (question: string) => {
  // The whole answer is built inside the callback, because it reads `range()` there. "За квартал"
  // sets `biRange` to 90 whatever the screen has; without a time word the screen's range is kept.
  const found = asIf({ biRange: timeIn(question)?.[1] ?? S.biRange }, () =>
    answer(`за ${range().name.toLowerCase()}`, question),
  );
  // The ranges are lengths of 7, 30, 90 or 365 days, so they can't stand for one particular month.
  // When the question names such a month, a notice goes above the answer. An undefined answer
  // passes through unchanged.
  return found && monthsAgo(question).length ? { ...found, html: html`<p>${OTHER_TIME}</p>${found.html}` } : found;
};

/**
 * Stems such as "выручк" stand in several entries. Those for places and for named months share
 * them with the general one and return undefined when the question has no place, or no day or
 * month that they can answer for.
 */
export const aboutRevenue: Topic[] = [
  {
    words: 'город регион выручк продаж продал продаем доход оборот заработ',
    module: 'bi',
    answer: inTime((time, question) => {
      // Takes the months of the range that `inTime` has set, so this must run inside its callback.
      const found = byCity(range().months, seller());
      const city = nameIn(question, CITIES);
      // Either a known city or a word such as "город" is enough; a question about sales with
      // neither is declined.
      if (!city && !isOfPlaces(question)) return;
      // Stays undefined when no city is named or the named one has no row; then the table appears
      // without the sentence about one city.
      const one = items(found).find(({ l }) => l === city);
      return {
        html: html`<p>${one && html`${one.l}: <b>${money(one.v)}</b>. `}Продажи по городам ${time}, ${found.whose}:</p>${plainTable(found)}`,
        acts: [['Открыть BI', `go:bi.dash:${S.biz}:${S.biRange}`]],
      };
    }),
  },
  {
    words: 'канал маркетплейс озон ozon wildberries вайлдбер вб. маркет. маркете.',
    also: 'выручк прода доход оборот заработ',
    module: 'bi',
    // Not wrapped in `inTime`: the shares are the same whatever period the question names, and the
    // button carries no period either.
    answer: () => ({
      html: html`<p>Доли каналов в заказах:</p>${plainTable(BY_CHANNEL)}`,
      acts: [
        ['Открыть BI', 'go:bi.dash'],
        ['Отчёты по торговле', 'go:trade.reports'],
      ],
    }),
  },
  {
    words: 'чек. чека. чеке. ltv cac.',
    module: 'bi',
    answer: inTime((time) => ({
      html: html`<p>Показатели ${chosen()?.name ?? 'холдинга'} ${time}:</p>${figures(keyFigures())}`,
      acts: [['Открыть BI', `go:bi.dash:${S.biz}:${S.biRange}`]],
    })),
  },
  {
    words: 'выручк продаж продал доход оборот заработ',
    unless: 'бизнес',
    module: 'dashboard',
    answer(question) {
      const months = monthsAgo(question);
      // One month that comes back as NaN empties the whole list, so no partial answer is given for
      // the others. Otherwise 0 means the month so far, and 2 takes the second entry from the end
      // of `REV12`.
      const known = isToday(question)
        ? [asIf({ dashPeriod: 'today' }, revenueFigure)]
        : months.some(Number.isNaN)
          ? []
          : months.map(ofMonth);
      // Neither today nor a usable month leaves the list empty, and the topic declines.
      return known.length
        ? { html: html`<p>Продажи ${whose()}:</p>${figures(known)}`, acts: [['Командный центр', 'go:dashboard']] }
        : undefined;
    },
  },
  {
    words: 'выручк продаж продал доход оборот бизнес заработ принос',
    unless: 'открыть. запустить. создать.',
    module: 'bi',
    answer: inTime((time, question) => {
      const one = chosen();
      // Relies on revenue being the first of the key figures; a new order there would change the
      // number in this sentence. A figure without a change counts as 0 percent.
      const [{ value, d = 0 }] = keyFigures();
      // Found only while the business with the id "capital" has negative growth; otherwise the
      // button that asks for the reason is left out.
      const falling = BIZ.find(({ id, growth }) => id === 'capital' && growth < 0);
      // The table multiplies `rev` by the months of the range: 2 000 000 over 3 months shows as 6
      // 000 000, and a zero shows as a dash. The last button appears for the whole holding or when
      // the falling business itself is chosen, which is tested by object identity.
      return {
        html: html`<p>Выручка ${one?.name ?? 'холдинга'} ${time}: <b>${value}</b>, ${pct(d)} к прошлому периоду. ${soFar(question)}</p>
          ${tableHTML<Biz>(
            [
              { l: 'Бизнес', k: 'name' },
              { l: 'Выручка', num: true, r: ({ rev }) => (rev ? money(rev * range().months) : '—') },
              { l: 'Рост за год', num: true, r: ({ growth }) => (growth ? signed(growth) : '—') },
            ],
            one ? [one] : xBusinesses(),
          )}`,
        acts: [
          ['Открыть BI', `go:bi.dash:${S.biz}:${S.biRange}`],
          falling &&
            (one ?? falling) === falling && [
              `Почему ниже у ${falling.name.replace('Tarvik ', '')}?`,
              'ask:Какой риск по ботам?',
            ],
        ],
      };
    }),
  },
];
