/*
 * Answers questions about the holding's businesses, either with facts on one that is named or with
 * a table that compares several. Both walk the same FIGURES list of labels and functions, so an
 * entry added there shows up in both. Where a question names too few businesses, the answer is
 * undefined.
 */
import { BIZ_BY } from '#data';
import { facts, html, tableHTML } from '#kit';
import { FIGURES } from '#modules/holding/figures.ts';
import { isHeard } from '../../context/sources.ts';
import { bizIn, namedBiz } from '../business.ts';
import type { Answer, Topic } from '../topics.ts';

/** The main things about the business that a question names: who heads it, how large it is, what threatens it. */
export function businessAnswer(question: string): Answer | undefined {
  const biz = BIZ_BY[namedBiz(question) ?? ''];
  // This check stands in the function because aboutBusinesses declares no module, unlike
  // aboutSeveral, and because other callers can import the function directly.
  if (!biz || !isHeard('holding')) return;
  const { id, name, lead, risk } = biz;
  return {
    html: html`<p>${name}, руководит ${lead}.</p>
      ${facts(FIGURES.map(([label, show]) => [label, html`<b>${show(biz)}</b>`]))}
      ${risk && html`<p>Риск сейчас: ${risk}.</p>`}`,
    acts: [
      ['Открыть холдинг', 'go:holding'],
      [`Показать ${name}`, `go:dashboard:${id}`],
    ],
  };
}

export const aboutBusinesses: Topic = {
  words: 'отвечает руковод возглавл директор людей человек сотрудник',
  answer: businessAnswer,
};

/** "Сравни кафе и ритейл" */
export const aboutSeveral: Topic = {
  words: 'сравни сравнен разниц',
  module: 'holding',
  answer(question) {
    const meant = bizIn(question);
    if (meant.length < 2) return;
    // The table is turned on its side: rows are figures and columns are businesses. That is why
    // each column's function closes over its business and receives a label and function pair as
    // its row.
    return {
      html: tableHTML(
        [
          { l: 'Показатель', r: ([label]) => label },
          ...meant.map((biz) => ({
            l: biz.name.replace('Tarvik ', ''),
            num: true,
            r: ([, show]: (typeof FIGURES)[number]) => show(biz),
          })),
        ],
        FIGURES,
      ),
      acts: [['Сравнить бизнесы', 'go:holding.compare']],
    };
  },
};
