import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { finder } from '#assistant/wording/words.ts';
import { TAX } from '#data';
import { type AnswerAct, html, RUBN } from '#kit';
import { xRows } from '#records';
import { isPressing } from '../findings.ts';
import { ruEmpIss, smeRisk } from '../staff/findings.ts';
import { nameFirst } from './first.ts';

const CONTRACTORS = 'самозанят нпд.';

/** Those about whom something has to be done, and what. */
const workers = () =>
  xRows('ruemp').flatMap((r) => {
    const found = ruEmpIss(r).filter((one) => isPressing([one]));
    return found.length ? [{ r, found: found.map(([, text]) => text).join('; ') }] : [];
  });

const contractors = () =>
  xRows('rusme').flatMap((r) => {
    const found = smeRisk(r);
    return found.length ? [{ r, found: found.map(([, text]) => text).join('; ') }] : [];
  });

const isOfContractors = finder(CONTRACTORS);

const acts: AnswerAct[] = [['Кадры и иностранцы', 'go:ru.hr']];

const staff = {
  module: 'ru',
  type: 'ruemp',
  answer(question) {
    const [employed, own] = [workers(), contractors()];
    const lists = [
      employed.length > 0 &&
        listFirst(employed, ({ r, found }) => html`<b>${recordLink('ruemp', r.id, r.n)}</b> (${r.cit}): ${found}`),
      own.length > 0 &&
        listFirst(own, ({ r, found }) => html`<b>${recordLink('rusme', r.id, r.n)}</b>, самозанятый: ${found}`),
    ];
    return {
      html: html`<p>Кадры в России${employed.length + own.length ? ':' : ': замечаний нет.'}</p>
        ${isOfContractors(question) ? lists.reverse() : lists}`,
      acts,
    };
  },
} satisfies Partial<Topic>;

addTopics(
  {
    ...staff,
    words: CONTRACTORS,
    also: 'лимит заработ доход порог',
    answer: () => ({
      html: html`<p>Самозанятый может заработать до ${RUBN(TAX.ru().npdLim)} за год.</p>`,
      acts,
    }),
  },
  { ...staff, words: String.raw`иностранец иностранц мвд. мигрант миграционн ефс. воинск\S+\sучет ${CONTRACTORS}` },
  { ...staff, words: 'иностранн', also: 'сотрудник работ граждан кадр персонал', unless: 'компани клиент' },
  // Foreigners need a patent, too.
  { ...staff, words: 'патент', also: 'сотрудник работ охранник кого' },
);

addContext({
  modules: ['ru'],
  type: 'ruemp',
  text() {
    const all = workers();
    return all.length
      ? `Кадры РФ, требуют действий: ${nameFirst(all, ({ r, found }) => `${r.n} — ${found}`)}`
      : undefined;
  },
});
