/*
 * Answers questions about contracts, claims and court cases, and powers of attorney. Each topic
 * filters its records by the rules of their type, then shows a count and links to the records. The
 * contract topic steps back when the question is about a single contract, and otherwise chooses
 * between those to be signed and those about to end.
 */
import { type Contract, CT_ST } from '#data';
import { html, labelOf, type Markup, money, sum } from '#kit';
import { inForce } from '#modules/legal/contracts.ts';
import { isDisputed } from '#record-types/legal/case.ts';
import { endsSoon, isPending } from '#record-types/legal/contract.ts';
import { isValid } from '#record-types/legal/power-of-attorney.ts';
import { isNear } from '#record-types/term.ts';
import { cnt, xRows, xShown } from '#records';
import { list, listFirst, recordLink, until } from '../../wording/parts.ts';
import { finder, nameIn } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

function line(r: Contract): Markup {
  // A pending contract shows its status, since that is what holds it up; any other shows its end
  // date, with a note if it renews itself.
  const state = isPending(r)
    ? labelOf(CT_ST, r.st).toLowerCase()
    : html`до ${until(r.end)}${r.auto && ', продлится сам'}`;
  return html`${recordLink('contract', r.id, r.t)}, ${r.cp}: ${state}`;
}

const isToAgree = finder('соглас подпись подписи. подписать ждут ждет');
/**
 * Only decides whether the number of contracts in force is left out; the list of ending ones is
 * the default even without these words.
 */
const isEnding = finder('истек заканч законч оконч продл срок');

export const aboutContracts: Topic[] = [
  {
    words: 'договор контракт',
    unless: 'трудов',
    module: 'legal',
    answer(question) {
      const all = xShown('contract');
      // A single contract is found by its subject, kind or partner: "договор аренды".
      const subjects = all.map(({ t, kind, cp }) => `${kind} ${t} ${cp}`);
      // The word for a contract is removed first, because a title may contain it and would then
      // match nearly any question here. "Договор аренды" is thus compared by "аренды" alone, and a
      // match returns undefined.
      if (nameIn(question.replace(/(?:договор|контракт)\p{L}*/giu, ''), subjects)) return;
      const [ending, pending] = [all.filter(endsSoon), all.filter(isPending)];
      // Keeps each list with its two wordings, for none and for some. Questions about signing win
      // over those about ending when both kinds of words occur.
      const [shown, none, some] = isToAgree(question)
        ? [pending, 'На согласовании и подписи договоров нет', 'Договоров на согласовании и подписи']
        : [ending, 'В ближайшие 30 дней договоры не истекают', 'Договоров, которые истекают в ближайшие 30 дней'];
      // A question with neither kind of word, such as "договоры", first gets the number in force
      // and then the ending ones.
      return {
        html: html`${!isToAgree(question) && !isEnding(question) && html`<p>Действующих договоров: <b>${inForce()}</b>.</p>`}<p>${shown.length ? html`${some}: <b>${shown.length}</b>.` : `${none}.`}</p>${listFirst(shown, line)}`,
        acts: [
          ['Открыть договоры', 'go:legal.contracts'],
          isToAgree(question) && ['Документы на подпись', 'go:finance.docs'],
        ],
      };
    },
  },
  {
    words: 'суд. суды суда судах судов судеб судимся претензи иск. иски исков',
    module: 'legal',
    answer() {
      // Settled cases are dropped before counting, so the number and the total sum cover the same
      // cases.
      const open = xRows('lcase').filter(isDisputed);
      return {
        html: open.length
          ? html`<p>В работе <b>${cnt('lcase', open.length)}</b> на <b>${money(sum(open.map((r) => r.sum)))}</b>:</p>
              ${listFirst(open, ({ id, t, cp, next }) => html`${recordLink('lcase', id, t)}, ${cp}${next && html`: следующий шаг ${until(next)}`}`)}`
          : html`<p>Открытых претензий и судов нет.</p>`,
        acts: [['Претензии и суды', 'go:legal.cases']],
      };
    },
  },
  {
    words: 'доверенност',
    module: 'legal',
    answer() {
      const valid = xRows('poa').filter(isValid);
      // Taken from the valid ones only, so one that has expired is not listed as expiring soon.
      const ending = valid.filter((r) => isNear(r.until));
      // Without any near their end, the sentence closes itself and the list below gets an empty
      // array.
      return {
        html: html`<p>Действующих доверенностей: ${valid.length}${ending.length ? ', скоро истекают:' : ', в ближайшие 30 дней ни одна не истекает.'}</p>
          ${list(ending.map(({ id, who, purp, until: last }) => html`${recordLink('poa', id, purp)}, ${who}: до ${until(last)}`))}`,
        acts: [['Открыть доверенности', 'go:legal.poa']],
      };
    },
  },
];
