import { BIZ, type Biz } from '#data';
import { html, money, pct, S, signed, tableHTML } from '#kit';
import { plainTable } from '#modules/bi/chart-panel.ts';
import { keyFigures } from '#modules/bi/dashboards/dashboards.ts';
import { chosen, range } from '#modules/bi/dashboards/filters.ts';
import { byCity, seller } from '#modules/bi/dashboards/sales.ts';
import { revenueFigure } from '#modules/dashboard/widgets/figures.ts';
import { asIf } from '../business.ts';
import { figures, whose } from '../parts.ts';
import type { Answer, Topic } from '../topics.ts';
import { finder } from '../words.ts';

const isToday = finder('сегодня сегодняшн');

/** The times that the dashboards can cover, by the words that ask for them. */
const TIMES = [
  [finder('недел 7.'), 7],
  [finder('квартал 90.'), 90],
  [finder('год. года. годов'), 365],
  [finder('месяц 30.'), 30],
] as const;

/** Answers for the time that is asked for, or else for that of the dashboards, and says which one it is. */
const inTime = (answer: (time: string) => Answer) => (question: string) =>
  asIf({ biRange: TIMES.find(([isMeant]) => isMeant(question))?.[1] ?? S.biRange }, () =>
    answer(`за ${range().name.toLowerCase()}`),
  );

export const aboutRevenue: Topic[] = [
  {
    words: 'город регион',
    module: 'bi',
    answer: inTime((time) => {
      const found = byCity(range().months, seller());
      return {
        html: html`<p>Продажи по городам ${time}, ${found.whose}:</p>${plainTable(found)}`,
        acts: [['Открыть BI', `go:bi.dash:${S.biz}:${S.biRange}`]],
      };
    }),
  },
  {
    words: 'выручк продаж продал доход оборот заработ',
    module: 'dashboard',
    answer: (question) =>
      isToday(question)
        ? {
            html: html`<p>Продажи ${whose()}:</p>${figures([asIf({ dashPeriod: 'today' }, revenueFigure)])}`,
            acts: [['Командный центр', 'go:dashboard']],
          }
        : undefined,
  },
  {
    words: 'выручк продаж продал доход оборот бизнес заработ',
    module: 'bi',
    answer: inTime((time) => {
      const one = chosen();
      const [{ value, d = 0 }] = keyFigures();
      const falling = BIZ.find(({ id, growth }) => id === 'capital' && growth < 0);
      return {
        html: html`<p>Выручка ${one?.name ?? 'холдинга'} ${time}: <b>${value}</b>, ${pct(d)} к прошлому периоду.</p>
          ${tableHTML<Biz>(
            [
              { l: 'Бизнес', k: 'name' },
              { l: 'Выручка', num: true, r: ({ rev }) => (rev ? money(rev * range().months) : '—') },
              { l: 'Рост за год', num: true, r: ({ growth }) => (growth ? signed(growth) : '—') },
            ],
            one ? [one] : BIZ,
          )}`,
        acts: [
          ['Открыть BI', `go:bi.dash:${S.biz}:${S.biRange}`],
          ...(falling && (one ?? falling) === falling
            ? [[`Почему ниже у ${falling.name.replace('Tarvik ', '')}?`, 'ask:Какой риск по ботам?'] as const]
            : []),
        ],
      };
    }),
  },
];
