/*
 * Answers questions about tax rates and about what a salary comes to. Each entry of taxRates pairs
 * the words that call for it, or rule it out, with a function that builds the answer: Kazakh
 * norms, Russian dividends, a salary calculation, or the Russian norms in general. The functions
 * read the year, the sum and the small-business wording from the question itself, and take their
 * figures from TAX. All entries share the words and the condition in `about`, and all answers
 * carry the same link to the rates.
 */
import type { Topic } from '#assistant/answers/topics.ts';
import { isHeard } from '#assistant/context/sources.ts';
import { lmRuTax, percent, taxModules } from '#assistant/context/taxes.ts';
import { finder } from '#assistant/wording/words.ts';
import { TAX } from '#data';
import { type AnswerAct, html, type Markup, RUB, RUBN } from '#kit';
import { KAZAKH, NARROWING, RUSSIAN, wordsFor } from './names.ts';
import { dayOf, normsFor, txSalOf } from './question.ts';
import { allRates, muted, TX_MSP_WHO, txMinNote, txMon } from './salary.ts';
import { normList } from './summary.ts';

const acts: AnswerAct[] = [['Налоги и ставки', 'go:accounting.rates']];

/** What tells that a question is about Kazakhstan. */
const TX_KZ = String.raw`казахстан рк. тенге (?:\d[\d\s]*)?₸ форм\S*\s910 алмат ${wordsFor(KAZAKH)}`;

/** Questions that have a tax in them, and that others answer. */
const OTHERS = [
  // Deadlines, payments and checks.
  'срок ближайш календар сдат сдава деклар заплатил уплатил оплатил риск проверк задач',
  // Papers and the exchange with the bookkeeping.
  'счет упд эсф накладн маркир касс чек смен 1с 1c выгруз',
  // The taxes of sole traders and of the simplified system.
  'ип. усн упрощенк',
  // Other contributions, and what else is handed out.
  'уставн членск выдай выдать выдан',
  // Countries whose norms aren't kept.
  'узбек кыргыз киргиз беларус белорус армен',
].join(' ');

/** A question about rates and sums that the law sets. */
const about = {
  words: String.raw`налог соцналог на\sруки. ${wordsFor(RUSSIAN)} ${wordsFor(KAZAKH)}`,
  unless: `${OTHERS} когда`,
  // One heard tax module is enough. Being a function, this is worked out when it is called, not
  // once at loading.
  when: () => taxModules.some(isHeard),
} satisfies Partial<Topic>;

/**
 * Used by the entries on Kazakhstan and on dividends; the other two keep to the narrower words.
 */
const withDividends = `${about.words} дивиденд`;
const isDividend = finder('дивиденд');
const isSmall = finder(NARROWING['малый бизнес']);

function kazakhstan(question: string): Markup {
  // A question that names another year gets 15 January of it; otherwise the day is today.
  const date = dayOf(question);
  const { early, ipnDiv, year } = TAX.kz(date);
  // The sentence on dividends needs both the word in the question and norms that aren't flagged
  // `early`. The summary below follows in either case.
  return html`${
    isDividend(question) &&
    !early &&
    html`<p>Дивиденды в Казахстане облагаются ИПН по ставке ${percent(ipnDiv)} (${year} год).</p>`
  }
    ${normList(TAX.kzSummary(date), question)}
    ${muted('Это нормы Республики Казахстан — для сестринского холдинга Tarvik Group в Казахстане (Tarvik Mirel KZ) и казахстанских поставщиков. Наши ООО и ИП в Москве платят налоги по Налоговому кодексу РФ.')}`;
}

function dividends(question: string): Markup {
  const { N, note } = normsFor(question);
  // Each step of the scale is a pair of upper limit and rate. Dividends use the first two, so the
  // scale must have at least two steps, or this destructuring throws. The rates of the later steps
  // are only listed as those that don't apply.
  const [[limit, first], [, second], ...later] = N.ndfl;
  const others = later.map(([, rate]) => percent(rate)).join(', ');
  return html`<p>НДФЛ с дивидендов в ${N.year} году — ${percent(first)} с суммы до ${RUBN(limit)} за год и ${percent(second)} сверх. Дивиденды считаются отдельно от зарплаты: ставки ${others} к ним не применяются, страховые взносы не начисляются.</p>${note}`;
}

function salary(question: string, amount: number): Markup {
  // For a year with `early` norms, normsFor moves the date to today and explains this in `note`.
  // So the calculation has to use this date and not dayOf(question), or it would disagree with N.
  const { date, N, note } = normsFor(question);
  const msp = isSmall(question);
  // The month matters, because tax and contributions build up from January. A question that names
  // only another year is counted for January, with no earlier income.
  const { inc, ndfl, pay, ins, injury, cost } = TAX.ruPay(amount, { date, msp });
  const rates = msp
    ? `${percent(N.mspRate)} с части зарплаты сверх 1,5 МРОТ для МСП, до 1,5 МРОТ — общий тариф ${percent(N.insRate)} в пределах предельной базы`
    : `${percent(N.insRate)} до предельной базы ${RUB(N.base)} за год, ${percent(N.insOver)} сверх`;
  // Joined by "и", so two drafts read as one phrase: "Предельная база и МРОТ". An empty list
  // leaves the sentence out.
  const drafts = [N.pending.includes('base') && 'Предельная база', N.pending.includes('mrot') && 'МРОТ'].filter(
    Boolean,
  );
  // An empty string when the pay reaches the minimum; the warning is then skipped.
  const tooLow = txMinNote(inc, N);
  return html`<p>С зарплаты ${RUB(inc)} за ${txMon(date)}: НДФЛ ${RUB(ndfl)} (по шкале ${allRates(N)} с годового дохода, нарастающим итогом с января). <b>На руки ${RUB(pay)}.</b></p>
    <p>Работодатель сверх зарплаты платит страховые взносы ${RUB(ins)} — единый тариф на пенсионное, медицинское и социальное страхование (${rates}), и взнос на травматизм ${RUB(injury)} — всего сотрудник стоит ${RUB(cost)}.${
      drafts.length > 0 && ` ${drafts.join(' и ')} ${N.year} года — по проекту закона.`
    }</p>
    ${
      msp &&
      muted(
        `Пониженный тариф МСП с 2026 года — только если ${TX_MSP_WHO}; у МСП обрабатывающих производств — ${percent(N.mspMfg)} сверх 1,5 МРОТ, остальные МСП платят по общему тарифу.`,
      )
    }
    ${tooLow && muted(tooLow)}${note}`;
}

/** What the law sets, and what a salary comes to by it. */
export const taxRates: Topic[] = [
  {
    ...about,
    words: withDividends,
    also: TX_KZ,
    unless: OTHERS,
    answer: (question) => ({ html: kazakhstan(question), acts }),
  },
  {
    ...about,
    words: withDividends,
    also: 'дивиденд',
    unless: `${about.unless} получил выплат`,
    answer: (question) => ({ html: dividends(question), acts }),
  },
  {
    ...about,
    words: `${about.words} чистыми.`,
    also: String.raw`зарплат оклад на\sруки чистыми. ндфл взнос получа пенсион отчислен`,
    unless: String.raw`${about.unless} годов в\sгод за\sгод продаж квартир имуществ`,
    answer(question) {
      // Sums below 1000 and years aren't taken for pay, and 0 means that none was named. Then
      // there is no answer here, rather than a calculation from zero.
      const amount = txSalOf(question);
      return amount ? { html: salary(question, amount), acts } : undefined;
    },
  },
  {
    ...about,
    // What we have to pay, the tax calendar knows.
    unless: String.raw`${about.unless} сколько\s(?:налог|ндс) мы. нам. наш платить платеж уплат долж задолж долг квартал`,
    answer(question) {
      // The norms must be those of the corrected date, or `note` would announce a different year
      // from the one listed.
      const { date, note } = normsFor(question);
      return {
        html: html`${normList(lmRuTax(date), question)}${note}
          ${muted(`Нормы проверены ${TAX.CHECKED}. Ставки во всех документах, кассе и зарплате берутся из этого же справочника.`)}`,
        acts,
      };
    },
  },
];
