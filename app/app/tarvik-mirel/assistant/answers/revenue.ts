/*
 * Answers questions about sales by city and revenue by business, with the figures and filters of
 * the BI dashboards. The period, the seller and the chosen business come from those filters, not
 * from the question, so the same question can get another answer after a filter changes. Loading
 * the module registers the topics through addTopics.
 */
import { BIZ, type Biz } from '#data';
import { html, money, pct, signed, tableHTML } from '#kit';
import { plainTable } from '#modules/bi/chart-panel.ts';
import { keyFigures } from '#modules/bi/dashboards/dashboards.ts';
import { chosen, range } from '#modules/bi/dashboards/filters.ts';
import { byCity, seller } from '#modules/bi/dashboards/sales.ts';
import { addTopics } from './topics.ts';

/** The time that the dashboards cover: "за 30 дней". */
const time = (): string => `за ${range().name.toLowerCase()}`;

addTopics(
  {
    words: 'город регион',
    module: 'bi',
    answer() {
      const found = byCity(range().months, seller());
      return {
        html: html`<p>Продажи по городам ${time()}, ${found.whose}:</p>${plainTable(found)}`,
        acts: [['Открыть BI', 'go:bi.dash']],
      };
    },
  },
  {
    words: 'выручк продаж доход оборот бизнес заработ',
    module: 'bi',
    answer() {
      const one = chosen();
      // Only the first key figure is used, so revenue has to stay first in keyFigures. A missing
      // change counts as 0.
      const [{ value, d = 0 }] = keyFigures();
      // Found only while the business "capital" shrinks; otherwise it is undefined and the
      // follow-up question is left out.
      const falling = BIZ.find(({ id, growth }) => id === 'capital' && growth < 0);
      // The table multiplies `rev` by the months of the period: 10 over 3 months shows 30. Zero
      // revenue or growth shows a dash. A chosen business is the only row; without one all are
      // listed.
      return {
        html: html`<p>Выручка ${one?.name ?? 'холдинга'} ${time()}: <b>${value}</b>, ${pct(d)} к прошлому периоду.</p>
          ${tableHTML<Biz>(
            [
              { l: 'Бизнес', k: 'name' },
              { l: 'Выручка', num: true, r: ({ rev }) => (rev ? money(rev * range().months) : '—') },
              { l: 'Рост за год', num: true, r: ({ growth }) => (growth ? signed(growth) : '—') },
            ],
            one ? [one] : BIZ,
          )}`,
        acts: [
          ['Открыть BI', 'go:bi.dash'],
          ...(falling
            ? [[`Почему ниже у ${falling.name.replace('Tarvik ', '')}?`, 'ask:Какой риск по ботам?'] as const]
            : []),
        ],
      };
    },
  },
);
