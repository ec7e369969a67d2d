/*
 * Registers a topic about margins when the module is loaded, so it has to be imported for its
 * effect. A question about the logistics business, or one that asks for a reason and names no
 * other business, gets the explanation from `reasons`. The others get a table of all businesses,
 * with the plan overruns below it if costs are the subject.
 */
import { BIZ, BIZ_BY, type Biz, THIRSTY } from '#data';
import { html, monthName, tableHTML } from '#kit';
import { percent } from '#modules/holding/figures.ts';
import { xModDenied } from '#records';
import { overPlan } from './profit.ts';
import { addTopics } from './topics.ts';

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

addTopics({
  words: 'марж рентабельн',
  module: 'holding',
  answer(question) {
    const { logistics } = BIZ_BY;
    // Looks for the full name of another business, in any case. "Почему упала маржа?" names none
    // and is answered for logistics; with another business's name it gets the table.
    const isOfOther = BIZ.some((biz) => biz !== logistics && question.toLowerCase().includes(biz.name.toLowerCase()));
    if (logistics && !isOfOther && /почему|причин|упал|сниз|logistics|логистик/i.test(question))
      return reasons(logistics);
    // Overruns come from finance, so they need that module not to be denied to the user.
    const isToSave = /сократ|расход|эконом/i.test(question) && !xModDenied('finance');
    // `toSorted` leaves the shared `BIZ` in its own order. The last button sends a question that
    // leads back to the reasons above.
    return {
      html: html`<p>Чистая маржа бизнесов:</p>
        ${tableHTML<Biz>(
          [
            { l: 'Бизнес', k: 'name' },
            { l: 'Маржа', num: true, r: ({ margin }) => percent(margin) },
          ],
          BIZ.toSorted((a, b) => b.margin - a.margin),
        )}
        ${isToSave && overPlan()}`,
      acts: [
        ['Сравнить бизнесы', 'go:holding.compare'],
        ...(logistics ? [['Почему упала у Logistics?', `ask:Почему упала маржа ${logistics.name}?`] as const] : []),
      ],
    };
  },
});
