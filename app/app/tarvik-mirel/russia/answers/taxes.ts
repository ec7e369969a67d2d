import { addTopics } from '#assistant/answers/topics.ts';
import { listFirst } from '#assistant/wording/parts.ts';
import { workingCompanies } from '#data';
import { type AnswerAct, html, RUB, spokenDay } from '#kit';
import { ruCal } from '../taxes/calendar.ts';

const acts: AnswerAct[] = [['Налоги и ЕНС', 'go:ru.tax']];

/** What the tax calendar of the companies has and that of the holding hasn't, as both call it. */
const ONE = /усн|патент|транспортн/i;

addTopics(
  {
    words: String.raw`усн. патент транспортн\S*\sналог`,
    also: String.raw`когда срок деклар сдать сдава до\sкакого транспортн`,
    unless: 'истек работник сотрудник иностран',
    module: 'ru',
    answer(question) {
      const one = ONE.exec(question)![0].toLowerCase();
      const terms = ruCal(366).filter(({ t }) => t.toLowerCase().includes(one));
      return terms.length
        ? {
            html: html`<p>Ближайшие сроки:</p>${listFirst(terms, ({ d, t, who }) => html`<b>${spokenDay(d)}</b>: ${t} (${who})`)}`,
            acts,
          }
        : undefined;
    },
  },
  {
    words: String.raw`енс. един\S+\sналогов\S+\sсч`,
    unless: 'когда срок уведомлен',
    module: 'ru',
    type: 'rulegal',
    answer: () => ({
      html: html`<p>Сальдо единого налогового счёта:</p>${listFirst(workingCompanies(), ({ n, ens }) => html`<b>${n}</b>: ${RUB(ens)}`)}`,
      acts,
    }),
  },
);
