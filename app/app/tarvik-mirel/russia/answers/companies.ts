/*
 * Answers questions about the companies' tax regimes and gives the language model a line about
 * them. The three topics share one block of limits, whose year depends on the question, and differ
 * in what stands before it: findings, the regime of each company, or nothing. Closed companies are
 * left out by companies, which the answers on taxes use too.
 */
import type { Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { type OwnCompany, RU_REG, TAX } from '#data';
import { type AnswerAct, html, inSentence, type Markup, RUBN, RUBS } from '#kit';
import { xRows } from '#records';
import { findingsOf, ruCheck } from '../companies/checks.ts';
import { normsFor } from '../rates/question.ts';
import { nameFirst } from './first.ts';

/** Those that aren't closed, as far as the user may see them. */
export const companies = (): OwnCompany[] => xRows('rulegal').filter(({ st }) => st !== 'closed');

const taxation = (r: OwnCompany): string => `${RU_REG()[r.reg]}, ${inSentence(TAX.vatLabel(TAX.ruVat(r)))}`;

const acts: AnswerAct[] = [
  ['Юрлица и режимы', 'go:ru.legal'],
  ['Налоги и ЕНС', 'go:ru.tax'],
];

/** Those of the year that a question names. */
function limitsHTML(question: string): Markup {
  // The question goes in whole, because normsFor picks the norms from its wording. Its note
  // follows the figures, so the two must come from the same call.
  const { N, note } = normsFor(question);
  return html`<p>Порог НДС на УСН в ${N.year} году — ${RUBN(N.usnVatFree)}, лимит УСН — ${RUBN(N.usnLim)}, патента — ${RUBN(N.psnLim)}.</p>${note}`;
}

/** What is wrong with the regimes. */
export const regimes = {
  module: 'ru',
  type: 'rulegal',
  answer(question) {
    // Each finding comes with its company, and only the second element of the finding, its text,
    // is shown.
    const found = findingsOf(xRows('rulegal'));
    return {
      html: html`<p>По режимам наших юрлиц в России:</p>
        ${found.length ? listFirst(found, ({ r, finding: [, text] }) => html`<b>${recordLink('rulegal', r.id, r.n)}</b>: ${text}`) : html`<ul><li>Все в пределах порогов.</li></ul>`}
        ${limitsHTML(question)}`,
      acts,
    };
  },
} satisfies Partial<Topic>;

/** Which regime each company has. */
export const whichRegime = {
  ...regimes,
  // Replaces the answer of regimes, while module and type come from the spread.
  answer(question) {
    const all = companies();
    return {
      html: html`<p>Юрлиц и ИП в России: <b>${all.length}</b>.</p>
        ${listFirst(all, (r) => html`<b>${recordLink('rulegal', r.id, r.n)}</b>: ${taxation(r)}`)}
        ${limitsHTML(question)}`,
      acts,
    };
  },
} satisfies Partial<Topic>;

export const limits = {
  ...regimes,
  answer: (question) => ({ html: limitsHTML(question), acts }),
} satisfies Partial<Topic>;

addContext({
  modules: ['ru'],
  type: 'rulegal',
  text() {
    // Remarks are added only if ruCheck finds something; otherwise the line ends with the income.
    const line = (r: OwnCompany) => {
      const found = ruCheck(r).map(([, text]) => text);
      return `${r.n} — ${taxation(r)}, доход с начала года ${RUBS(r.inc)}${found.length ? ` — замечания: ${found.join('; ')}` : ''}`;
    };
    // Lines already contain commas and semicolons, so a bar keeps the companies apart. If there
    // are none, the empty result is returned without the heading.
    const all = nameFirst(companies(), line, ' | ');
    return all && `Россия (ООО и ИП в Москве): ${all}`;
  },
});
