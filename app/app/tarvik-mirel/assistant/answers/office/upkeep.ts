/*
 * Answers questions about office supplies and about quality checks. Two topics with different
 * trigger words share ofSupplies, which looks up the supplies a question names or falls back to
 * those running out. The quality topic chooses between the ratings of sites and the audits that
 * aren't done yet.
 */
import { dDiff, html } from '#kit';
import { isRunningOut, SUPPLIES } from '#modules/facility/supplies.ts';
import { rating } from '#modules/quality/scores.ts';
import { xRows } from '#records';
import { list, recordLink, until } from '../../wording/parts.ts';
import { finder, likeness } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

const isOfSites = finder('оценк рейтинг качеств лучш хуж');

const ofSupplies = {
  module: 'facility',
  answer(question) {
    // The first word beginning with "офис" is dropped, so that it can't count as likeness to the
    // name of a supply.
    const named = SUPPLIES.filter(({ n }) => likeness(question.replace(/офис\p{L}*/iu, ''), n));
    // Named supplies are shown whatever their stock; the test for running out applies only when
    // none is named. The heading follows the same choice.
    const shown = named.length ? named : SUPPLIES.filter(isRunningOut);
    return {
      html: shown.length
        ? html`<p>${named.length ? 'Осталось в офисе' : 'В офисе заканчиваются'}:</p>
            ${list(shown.map(({ n, stock, min, unit }) => html`${n}: <b>${stock} ${unit}</b>, минимум ${min}`))}`
        : html`<p>Хозтоваров в офисе хватает.</p>`,
      acts: [['Открыть хозтовары', 'go:facility.supplies']],
    };
  },
} satisfies Partial<Topic>;

export const aboutUpkeep: Topic[] = [
  {
    ...ofSupplies,
    words: 'хозтовар канцтовар расходник картридж офис',
    also: 'законч заканч остал остат хват купить заказать хозтовар канцтовар расходник картридж',
  },
  {
    ...ofSupplies,
    words: 'бумага. бумаги. вода. воды. салфет',
    also: 'есть. законч заканч конч остал остат хват сколько',
  },
  {
    words: 'проверк аудит качеств оценк',
    unless: 'авансов отчет договор приложен сотрудник агент безопасн сервер',
    module: 'quality',
    answer(question) {
      // The words for quality and assessment also trigger this topic, so they are caught here; a
      // question that has only the word for a check or an audit goes on to the list below.
      if (isOfSites(question)) {
        const sites = rating();
        return {
          html: html`<p>Средняя оценка объектов за квартал:</p>${list(sites.map(({ l, v }) => html`${l}: <b>${v}%</b>`))}`,
          acts: [['Рейтинг объектов', 'go:quality.scores']],
        };
      }
      // Days are compared by their distance from today, so the earliest date comes first, and an
      // audit whose distance can't be told sorts as if it were today.
      const open = xRows('audit')
        .filter(({ st }) => st !== 'done')
        .sort((a, b) => (dDiff(a.date) ?? 0) - (dDiff(b.date) ?? 0));
      return {
        html: open.length
          ? html`<p>Идут и запланированы:</p>${list(open.map(({ id, kind, obj, date, who }) => html`${recordLink('audit', id, kind)}, ${obj}: ${until(date)}, ${who}`))}`
          : html`<p>Новых проверок не запланировано.</p>`,
        acts: [['Открыть проверки', 'go:quality.audits']],
      };
    },
  },
];
