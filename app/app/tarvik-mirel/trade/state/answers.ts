import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { list, listFirst, MOST, recordLink } from '#assistant/wording/parts.ts';
import { CODE_REPORTS, isToSign, MARKED_GOODS, SOLD, TAX } from '#data';
import { count, fmx, html, inFull, inStatus, spokenDay, sum } from '#kit';
import { xRows } from '#records';
import { COP_SUGG } from '#shell';
import { reportNow } from './marking/marking.ts';
import { reportingCalendar } from './reporting-calendar.ts';
import { vetCertificates } from './vet-certificates.ts';
import { allWaybills, isOnTheWay } from './waybills.ts';

const toSign = () => xRows('edoc').filter(isToSign);
const toRedeem = () => vetCertificates().filter(({ st }) => st === 'wait');
const onTheWay = () => allWaybills().filter(isOnTheWay);

/** How many codes the tills have reported as sold today. */
const soldToday = (): number =>
  sum(CODE_REPORTS.filter(({ t, op, st }) => t.startsWith('сегодня') && op === SOLD && st === 'ok').map(({ n }) => n));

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
  {
    words: 'эдо. упд укд эсф диадок сбис',
    // Which buyers haven't signed, the sales tell.
    unless: String.raw`не\sподписа отклон`,
    module: 'gov',
    type: 'edoc',
    answer() {
      const waiting = toSign();
      return {
        html: html`${
          waiting.length
            ? html`<p>Подписи ждут <b>${count(waiting.length, 'документ', 'документа', 'документов')}</b> ЭДО:</p>
              ${listFirst(waiting, ({ id, kind, cp, sum }) => html`${recordLink('edoc', id, kind)}, ${cp}${sum > 0 && html`: <b>${inFull(sum)}</b>`}`)}`
            : html`<p>Все документы ЭДО подписаны.</p>`
        }
        <p>УПД и УКД уходят через Контур.Диадок и СБИС. Их подписывают УКЭП руководителя, выпущенной ФНС, или УКЭП сотрудника с машиночитаемой доверенностью.</p>`,
        acts: [['Открыть ЭДО', 'go:gov.edo']],
      };
    },
  },
  {
    words: String.raw`маркиров честн\S+\sзнак datamatrix`,
    module: 'gov',
    answer() {
      const groups = MARKED_GOODS.filter(({ st }) => st === 'ok').map(({ n }) => n.toLowerCase());
      const waiting = inStatus(CODE_REPORTS.map(reportNow), 'wait');
      return {
        html: html`<p>Маркировка подключена: ${groups.join(', ')}. Сегодня кассы вывели из оборота <b>${count(soldToday(), 'код', 'кода', 'кодов')}</b>.${
          waiting > 0 && ` УПД поставщика с кодами ждут поступления: ${fmx(waiting)}.`
        }</p>
        <p>«Честный знак» работает в разрешительном режиме: касса до продажи проверяет статус кода, срок годности и запреты.</p>`,
        acts: [['Проверить код', 'go:gov.mark']],
      };
    },
  },
  { ...certificates, words: 'меркури ветис всд ветеринар ветсертиф' },
  { ...certificates, words: 'сертификат', also: 'погас погаш непогаш гасить гашени', unless: 'подароч' },
  {
    words: 'этрн эпд накладн перевозочн',
    unless: 'расход приходн недопостав',
    module: 'gov',
    answer() {
      const moving = onTheWay();
      return {
        html: html`<p>В пути <b>${count(moving.length, 'электронная накладная', 'электронные накладные', 'электронных накладных')}</b>${moving.length ? ':' : '.'}</p>
        ${listFirst(moving, ({ id, st }) => `${id}: ${st[0].toLowerCase()}${st.slice(1)}`)}
        <p>С 1 сентября 2026 года перевозки в России оформляют электронными накладными через ГИС ЭПД: Т1 подписывает грузоотправитель, Т2 — перевозчик, когда принял груз, Т3 — грузополучатель, Т4 — перевозчик, когда сдал груз.</p>`,
        acts: [['Открыть ЭТрН', 'go:gov.epd']],
      };
    },
  },
  {
    words: 'юрлиц филиал обособлен точк',
    also: 'новой новую новая новое нового открыть открой филиал обособлен',
    module: 'gov',
    answer() {
      const { vat, profit } = TAX.ru();
      return {
        html: html`<p>Для новой точки или обособленного подразделения в Москве готовы шаблон «Новое юрлицо в России», отдельная база бухгалтерии, ЭДО с УКЭП и МЧД, ЭТрН, маркировка и Меркурий. Что сделать:</p>
        ${list([
          'встать на учёт в ИФНС и получить КПП подразделения',
          'подать уведомление о торговом сборе ТС-1 в течение 5 дней после начала торговли',
          `учесть налоги: НДС ${fmx(vat)}%, налог на прибыль ${fmx(profit)}%`,
          'от 100 работников — квота 2% для людей с инвалидностью и ежемесячный отчёт о ней',
        ])}`,
        acts: [
          ['Госорганы Москвы', 'go:gov.msk'],
          ['Открыть филиал', 'do:branchRu'],
        ],
      };
    },
  },
  {
    words: 'срок отчетност отчет. госорган сдавать',
    also: 'москв календар',
    module: 'gov',
    answer: () => ({
      html: html`<p>Ближайшие сроки юрлиц в Москве:</p>
        ${listFirst(reportingCalendar(), ({ date, what }) => html`<b>${spokenDay(date)}</b>: ${what}`)}`,
      acts: [['Календарь отчётности', 'go:gov.msk']],
    }),
  },
  {
    words: String.raw`торгов\S+\sсбор`,
    module: 'gov',
    answer() {
      const { date } = reportingCalendar().find(({ what }) => what.startsWith('Торговый сбор'))!;
      return {
        html: html`<p>Торговый сбор за квартал платят до <b>${spokenDay(date)}</b>. Кофейни от него освобождены как общепит, кроме упакованных товаров на вынос.</p>`,
        acts: [['Календарь отчётности', 'go:gov.msk']],
      };
    },
  },
);

addContext({
  modules: ['gov'],
  text() {
    const waiting = toSign();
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
