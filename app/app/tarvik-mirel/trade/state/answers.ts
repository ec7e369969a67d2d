/*
 * Gives the assistant its answers about veterinary certificates and electronic waybills, a line of
 * context on what the gov module has waiting, and suggested questions for it. The imports without
 * names load the answers on e-documents, marking and Moscow along with it. Topics and context
 * share toRedeem and onTheWay, so an answer and the context count by the same rule.
 */
import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, MOST } from '#assistant/wording/parts.ts';
import { isToSign } from '#data';
import { count, fmx, html } from '#kit';
import { xRows } from '#records';
import { COP_SUGG } from '#shell';
import './e-documents/answers.ts';
import './marking/answers.ts';
import './moscow/answers.ts';
import { vetCertificates } from './vet-certificates.ts';
import { allWaybills, isOnTheWay } from './waybills.ts';

/**
 * Functions rather than lists, so that every question and every context line counts the present
 * state, not that at load.
 */
const toRedeem = () => vetCertificates().filter(({ st }) => st === 'wait');
const onTheWay = () => allWaybills().filter(isOnTheWay);

/**
 * Two topics spread this and add their own words, hence Partial in the check of its type.
 */
const certificates = {
  module: 'gov',
  answer() {
    const waiting = toRedeem();
    return {
      html: html`${
        waiting.length
          ? html`<p>Гашения ждут ВСД: <b>${fmx(waiting.length)}</b>.</p>${listFirst(waiting, ({ prod, from }) => `${prod}, ${from}`)}`
          : html`<p>Все ВСД погашены.</p>`
      }
      <p>Сертификат гасят при приёмке: без этого продукцию нельзя продавать.</p>`,
      acts: [['Открыть Меркурий', 'go:gov.merc']],
    };
  },
} satisfies Partial<Topic>;

addTopics(
  { ...certificates, words: 'меркури ветис всд ветеринар ветсертиф' },
  { ...certificates, words: 'сертификат', also: 'погас погаш непогаш гасить гашени', unless: 'подароч' },
  {
    words: 'этрн эпд накладн перевозочн',
    unless: 'расход приходн недопостав',
    module: 'gov',
    answer() {
      // With nothing on the way, the sentence ends in a full stop instead of a colon. The list
      // lowers the first letter of a status, since it follows a colon there.
      const moving = onTheWay();
      return {
        html: html`<p>В пути <b>${count(moving.length, 'электронная накладная', 'электронные накладные', 'электронных накладных')}</b>${moving.length ? ':' : '.'}</p>
        ${listFirst(moving, ({ id, st }) => `${id}: ${st[0].toLowerCase()}${st.slice(1)}`)}
        <p>С 1 сентября 2026 года перевозки в России оформляют электронными накладными через ГИС ЭПД: Т1 подписывает грузоотправитель, Т2 — перевозчик, когда принял груз, Т3 — грузополучатель, Т4 — перевозчик, когда сдал груз.</p>`,
        acts: [['Открыть ЭТрН', 'go:gov.epd']],
      };
    },
  },
);

addContext({
  modules: ['gov'],
  text() {
    const waiting = xRows('edoc').filter(isToSign);
    // At most MOST documents are named, but the number in the text is that of all which wait. With
    // none, `named` is an empty string and the dash goes with it.
    const named = waiting
      .slice(0, MOST)
      .map(({ kind, cp }) => `${kind} от ${cp}`)
      .join('; ');
    return `ЭДО: ждут подписи ${waiting.length}${named && ` — ${named}`}. ВСД ждут гашения: ${toRedeem().length}. Электронные транспортные накладные (ЭТрН) в пути: ${onTheWay().length}`;
  },
});

COP_SUGG.gov = [
  'Какие документы ждут подписи в ЭДО?',
  'Что нужно для новой точки в Москве?',
  'Когда платить торговый сбор?',
];
