/*
 * Adds three assistant topics about Moscow: opening a new branch, upcoming reporting deadlines and
 * the trade levy. Dates come from the reporting calendar and rates from TAX.ru(), both read when
 * the question is asked, so the answers agree with the Moscow screen.
 */
import { addTopics } from '#assistant/answers/topics.ts';
import { list, listFirst } from '#assistant/wording/parts.ts';
import { TAX } from '#data';
import { fmx, html, spokenDay } from '#kit';
import { reportingCalendar } from './reporting-calendar.ts';

addTopics(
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
      // The assertion holds because the calendar reaches three months ahead, and any three months
      // in a row include a quarter's first month, when the levy is due. In mid-February, for
      // example, April's entry is found. The list is sorted, so the first match is the nearest.
      // The prefix must stay equal to the start of the text in dueIn, or destructuring would
      // throw.
      const { date } = reportingCalendar().find(({ what }) => what.startsWith('Торговый сбор'))!;
      return {
        html: html`<p>Торговый сбор за квартал платят до <b>${spokenDay(date)}</b>. Кофейни от него освобождены как общепит, кроме упакованных товаров на вынос.</p>`,
        acts: [['Календарь отчётности', 'go:gov.msk']],
      };
    },
  },
);
