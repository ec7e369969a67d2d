/*
 * Answers questions on tax terms and on the balance of the single tax account. Terms come from the
 * calendar of ruCal, narrowed by the question or by kind, and are worded by termsAnswer; balances
 * come from the companies that aren't closed.
 */
import type { Answer, Topic } from '#assistant/answers/topics.ts';
import { listFirst } from '#assistant/wording/parts.ts';
import { type AnswerAct, html, RUB, spokenDay } from '#kit';
import { ruCal, type Term } from '../taxes/calendar.ts';
import { companies } from './companies.ts';

const acts: AnswerAct[] = [['Налоги и ЕНС', 'go:ru.tax']];

/**
 * Without terms it gives undefined instead of an answer with an empty list.
 */
const termsAnswer = (title: string, terms: readonly Term[]): Answer | undefined =>
  terms.length
    ? {
        html: html`<p>${title}:</p>
          ${listFirst(terms, ({ d, t, who }) => html`<b>${spokenDay(d)}</b>: ${t} (${who})`)}`,
        acts,
      }
    : undefined;

/** What the tax calendar of the companies has and that of the holding hasn't, as both call it. */
const ONE = /усн|патент|транспортн/i;

export const taxTerms = {
  module: 'ru',
  answer(question) {
    // The topic's words must let through only questions that ONE matches, or exec gives null and
    // this throws. For "Срок по УСН" it yields "усн", which is then sought in the lower-cased
    // names of terms.
    const one = ONE.exec(question)![0].toLowerCase();
    return termsAnswer(
      'Ближайшие сроки',
      ruCal(366).filter(({ t }) => t.toLowerCase().includes(one)),
    );
  },
} satisfies Partial<Topic>;

export const accountTerms = {
  module: 'ru',
  answer: () =>
    termsAnswer(
      'Ближайшие сроки по единому налоговому счёту',
      ruCal().filter(({ kind }) => kind === 'ЕНС' || kind === 'ЕНП'),
    ),
} satisfies Partial<Topic>;

export const accountBalance = {
  module: 'ru',
  type: 'rulegal',
  answer: () => ({
    html: html`<p>Сальдо единого налогового счёта:</p>${listFirst(companies(), ({ n, ens }) => html`<b>${n}</b>: ${RUB(ens)}`)}`,
    acts,
  }),
} satisfies Partial<Topic>;
