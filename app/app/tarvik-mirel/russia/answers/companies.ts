import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { type OwnCompany, RU_REG, TAX } from '#data';
import { type AnswerAct, html, type Markup, RUBN, RUBS, roleLc, spokenDay } from '#kit';
import { xRows } from '#records';
import { ruCheck } from '../companies/checks.ts';
import { normsFor } from '../rates/question.ts';
import { ruCal } from '../taxes/calendar.ts';
import { nameFirst } from './first.ts';

const companies = () => xRows('rulegal').filter(({ st }) => st !== 'closed');

const taxation = (r: OwnCompany): string => `${RU_REG()[r.reg]}, ${roleLc(TAX.vatLabel(TAX.ruVat(r)))}`;

const acts: AnswerAct[] = [
  ['Юрлица и режимы', 'go:ru.legal'],
  ['Налоги и ЕНС', 'go:ru.tax'],
];

/** The limits of the year that a question names. */
function limits(question: string): Markup {
  const { N, note } = normsFor(question);
  return html`<p>Порог НДС на УСН в ${N.year} году — ${RUBN(N.usnVatFree)}, лимит УСН — ${RUBN(N.usnLim)}, патента — ${RUBN(N.psnLim)}.</p>${note}`;
}

const regimes = {
  module: 'ru',
  type: 'rulegal',
  answer(question) {
    const found = xRows('rulegal').flatMap((r) => ruCheck(r).map(([tone, text]) => ({ r, tone, text })));
    const urgentFirst = found.toSorted((a, b) => Number(b.tone === 'err') - Number(a.tone === 'err'));
    return {
      html: html`<p>По режимам наших юрлиц в России:</p>
        ${found.length ? listFirst(urgentFirst, ({ r, text }) => html`<b>${recordLink('rulegal', r.id, r.n)}</b>: ${text}`) : html`<ul><li>Все в пределах порогов.</li></ul>`}
        ${limits(question)}`,
      acts,
    };
  },
} satisfies Partial<Topic>;

/** Who asks which regime a company has doesn't ask what is wrong with it. */
const whichRegime = {
  ...regimes,
  answer(question) {
    const all = companies();
    return {
      html: html`<p>Юрлиц и ИП в России: <b>${all.length}</b>.</p>
        ${listFirst(all, (r) => html`<b>${recordLink('rulegal', r.id, r.n)}</b>: ${taxation(r)}`)}
        ${limits(question)}`,
      acts,
    };
  },
} satisfies Partial<Topic>;

addTopics(
  { ...whichRegime, words: String.raw`(?:кто|мы)\s(?:у\sнас\s|сейчас\s)?на\s(?:усн|упрощ|патент|псн|осно|аусн)` },
  {
    ...whichRegime,
    words: String.raw`как\S+\s(?:налогов\S+\s)?режим`,
    also: 'налог юрлиц компани ооо. ип.',
    unless: 'работ',
  },
  { ...whichRegime, words: String.raw`(?:сколько|какие)\s(?:у\sнас\s)?юрлиц` },
  { ...whichRegime, words: String.raw`систем\S+\sналогооблож` },
  // What the simplified system costs is told with the taxes.
  {
    ...regimes,
    words: String.raw`усн. аусн. псн. осно. упрощенк патент(?!н) патентн\S+\sсистем`,
    unless: String.raw`ставк процент что\sтакое`,
  },
  { ...regimes, words: 'режим', also: 'налог юрлиц юрлиц компани ооо. ип.', unless: 'работ' },
  { ...regimes, words: 'порог лимит', also: 'ндс доход выручк ооо. ип.', unless: 'кредитн' },
  { ...regimes, words: 'порог', also: 'превы' },
  {
    ...regimes,
    words: 'ндс',
    also: String.raw`можно\sне\sплат`,
    answer: (question) => ({ html: limits(question), acts }),
  },
  {
    ...regimes,
    words: 'енс.',
    answer: () => ({
      html: html`<p>Ближайшие сроки по единому налоговому счёту:</p>
        ${listFirst(
          ruCal().filter(({ kind }) => /^ЕН/.test(kind)),
          ({ d, t }) => html`<b>${spokenDay(d)}</b> — ${t}`,
        )}`,
      acts: [['Налоги и ЕНС', 'go:ru.tax']],
    }),
  },
);

addContext({
  modules: ['ru'],
  type: 'rulegal',
  text() {
    const all = companies();
    const line = (r: OwnCompany) => {
      const found = ruCheck(r).map(([, text]) => text);
      return `${r.n} — ${taxation(r)}, доход с начала года ${RUBS(r.inc)}${found.length ? ` — замечания: ${found.join('; ')}` : ''}`;
    };
    return all.length ? `Россия (ООО и ИП в Москве): ${nameFirst(all, line, ' | ')}` : undefined;
  },
});
