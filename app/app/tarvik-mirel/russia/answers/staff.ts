/*
 * Answers questions on foreign workers and the self-employed, and gives the language model a line
 * on the workers. People are picked by their findings, turned into lines of markup and put
 * together by told, whose argument order sets the order of the answer.
 */
import type { Answer, Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { type Contractor, TAX, type Worker } from '#data';
import { type AnswerAct, html, type Markup, RUBN } from '#kit';
import { xRows } from '#records';
import { type Finding, isPressing } from '../findings.ts';
import { ruEmpIss, smeRisk } from '../staff/findings.ts';
import { nameFirst } from './first.ts';

const acts: AnswerAct[] = [['Кадры и иностранцы', 'go:ru.hr']];

/**
 * isPressing judges a list, so each finding is wrapped in its own to be tested singly. Of two
 * findings with one pressing, only that one is told.
 */
const toDo = (r: Worker): Finding[] => ruEmpIss(r).filter((one) => isPressing([one]));
const workers = (): Worker[] => xRows('ruemp').filter((r) => toDo(r).length);
/**
 * Any risk is enough here, whereas workers need a pressing finding.
 */
const contractors = (): Contractor[] => xRows('rusme').filter((r) => smeRisk(r).length);

const texts = (found: readonly Finding[]): string => found.map(([, text]) => text).join('; ');
const ofWorker = (r: Worker): Markup => html`<b>${recordLink('ruemp', r.id, r.n)}</b> (${r.cit}): ${texts(toDo(r))}`;
const ofContractor = (r: Contractor): Markup =>
  html`<b>${recordLink('rusme', r.id, r.n)}</b>, самозанятый: ${texts(smeRisk(r))}`;

/**
 * Empty lists are dropped first, so no bare list appears. If none is left, the heading itself says
 * that there is nothing to remark.
 */
function told(...lists: Markup[][]): Answer {
  const some = lists.filter(({ length }) => length);
  return {
    html: html`<p>Кадры в России${some.length ? ':' : ': замечаний нет.'}</p>
      ${some.map((lines) => listFirst(lines, (line) => line))}`,
    acts,
  };
}

export const staff = {
  module: 'ru',
  type: 'ruemp',
  answer: () => told(workers().map(ofWorker), contractors().map(ofContractor)),
} satisfies Partial<Topic>;

/** The same, but the self-employed come first. */
export const selfEmployed = {
  ...staff,
  answer: () => told(contractors().map(ofContractor), workers().map(ofWorker)),
} satisfies Partial<Topic>;

export const selfEmployedLimit = {
  ...staff,
  // Needs no records: the limit comes from the current norms.
  answer: () => ({
    html: html`<p>Самозанятый может заработать до ${RUBN(TAX.ru().npdLim)} за год.</p>`,
    acts,
  }),
} satisfies Partial<Topic>;

addContext({
  modules: ['ru'],
  type: 'ruemp',
  text() {
    const all = nameFirst(workers(), (r) => `${r.n} — ${texts(toDo(r))}`);
    return all && `Кадры РФ, требуют действий: ${all}`;
  },
});
