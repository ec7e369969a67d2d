/*
 * Answers questions about open service desk requests. The open rows are narrowed in a fixed order:
 * a request title found in the question wins, then the user's own requests, then those of a
 * department, and with none of these all open requests count. The answer adds buttons that follow
 * the same check on the user.
 */
import { type DeskRequest, lateReq, ME, openReq, REQ_DEPT, RQ_ST, rqDept } from '#data';
import { html, labelOf, type Markup } from '#kit';
import { xRows } from '#records';
import { list, listFirst, recordLink, until } from '../../wording/parts.ts';
import { finder, formsOf, nameIn, wordsOf } from '../../wording/words.ts';
import { isAboutMe } from '../departments/colleagues.ts';
import type { Topic } from '../topics.ts';

const line = ({ id, t, st, dept, as, due }: DeskRequest): Markup =>
  html`${recordLink('req', id, t)}: ${labelOf(RQ_ST, st).toLowerCase()}, ${rqDept(dept)[1]}${as && `, ${as}`}, срок ${until(due)}`;

/** The department that a question names: "в IT", "у юристов". */
const deptIn = (question: string): string | undefined =>
  REQ_DEPT.find(([key, label]) => formsOf(key)(question) || formsOf(wordsOf(label)[0])(question))?.[0];

const isLate = finder('просроч опазд срок');

function requestsFor(question: string): Markup {
  const open = xRows('req').filter(openReq);
  // The words for "in work" are taken out first, so that they can't count towards matching a
  // request title.
  const title = nameIn(
    question.replace(/в работе/i, ''),
    open.map(({ t }) => t),
  );
  // Titles may repeat, so this lists each open request with that title, not just the first.
  if (title) return list(open.filter(({ t }) => t === title).map(line));
  if (isAboutMe(question)) {
    const own = open.filter(({ who }) => who === ME.name);
    return own.length
      ? html`<p>Ваши открытые заявки:</p>${listFirst(own, line)}`
      : html`<p>Открытых заявок у вас нет.</p>`;
  }
  const dept = deptIn(question);
  // With no department found, every open request passes.
  const here = open.filter((r) => !dept || r.dept === dept);
  const late = here.filter(lateReq);
  // Only the list depends on the question; the sentence gives both counts in either case. With 12
  // open and 3 late, a question about late ones still says 12 and 3, but lists the 3.
  const shown = isLate(question) ? late : here;
  return html`<p>${dept ? `${rqDept(dept)[1]}, открытых` : 'Открытых'} заявок: <b>${here.length}</b>, ${late.length ? `просрочено ${late.length}` : 'просроченных нет'}.</p>
    ${listFirst(shown, line)}`;
}

export const aboutRequests: Topic = {
  words: 'заявк заявок',
  unless: 'закуп персонал отсутств отпуск клиент тендер исполнител',
  module: 'desk',
  answer: (question) => ({
    html: requestsFor(question),
    acts: [
      isAboutMe(question) ? ['Мои заявки', 'go:desk.mine'] : ['Открыть заявки', 'go:desk.all'],
      ['Новая заявка', 'go:desk.catalog'],
    ],
  }),
};
