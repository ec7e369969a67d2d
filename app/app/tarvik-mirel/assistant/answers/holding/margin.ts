/*
 * Answers questions about margins in one of two ways. A question about why the margin fell gets a
 * ready explanation for the logistics business, whose causes are partly fixed text. Any other gets
 * a table of all businesses from the highest margin down, headed by the margin and risk of the
 * chosen business if there is one.
 */
import { BIZ_BY, type Biz, THIRSTY } from '#data';
import { html, monthName, tableHTML } from '#kit';
import { percent } from '#modules/holding/figures.ts';
import { xBusinesses } from '#records';
import { bizCur } from '#shell';
import type { Topic } from '../topics.ts';

/** Why one business earns less than before. */
const reasons = ({ name, margin, lead }: Biz) => ({
  html: html`<p>Маржа ${name} за два месяца упала с ${percent(margin + 2.5)} до <b>${percent(margin)}</b>. Причины:</p>
    <ul>
      <li>расход топлива на маршруте ${THIRSTY.route} вырос на ${THIRSTY.more}% после смены подрядчика</li>
      <li>машины ждут погрузки на складе в Казани в среднем 3,4 часа</li>
      <li>возвратов 4,6% при норме 2,5%</li>
    </ul>
    <p>Если вернуть прежнего подрядчика и сдвинуть окна погрузки, к ${monthName(2, 'dative')} маржа вырастет до ${percent(margin + 1.8)}. Направление ведёт ${lead}.</p>`,
  acts: [
    ['Открыть отчёт в BI', 'go:bi.dash'],
    ['Поставить задачу руководителю', 'do:taskToLogistics'],
  ] as const,
});

export const aboutMargin: Topic = {
  words: 'марж рентабельн убыточн прибыльн',
  module: 'holding',
  answer(question) {
    const { logistics } = BIZ_BY;
    const one = bizCur();
    // A plain mention of a fall counts too, so the question need not contain "почему".
    const isWhy = /почему|причин|упал|сниз/i.test(question);
    // With no business chosen, the fallback makes the comparison true and logistics is explained;
    // with another one chosen, the table follows instead. The explanation derives its numbers from
    // the current margin: at 8, it tells of a fall from 10.5 and a possible rise to 9.8.
    if (logistics && isWhy && (one ?? logistics) === logistics) return reasons(logistics);
    // The remark that no business loses money needs each margin to be above zero, so a margin of
    // exactly 0 suppresses it. Sorting works on a copy, which leaves the list from xBusinesses in
    // its order.
    return {
      html: html`${
        one &&
        html`<p>Маржа ${one.name}: <b>${percent(one.margin)}</b>.${isWhy && ' Причин её изменения в данных нет.'}${one.risk && ` Риск сейчас: ${one.risk}.`}</p>`
      }
        <p>${xBusinesses().every(({ margin }) => margin > 0) && /убыточ/i.test(question) && 'Убыточных бизнесов нет. '}Чистая маржа бизнесов:</p>
        ${tableHTML<Biz>(
          [
            { l: 'Бизнес', k: 'name' },
            { l: 'Маржа', num: true, r: ({ margin }) => percent(margin) },
          ],
          xBusinesses().toSorted((a, b) => b.margin - a.margin),
        )}`,
      acts: [
        ['Сравнить бизнесы', 'go:holding.compare'],
        logistics && ['Почему упала у Logistics?', `ask:Почему упала маржа ${logistics.name}?`],
      ],
    };
  },
};
