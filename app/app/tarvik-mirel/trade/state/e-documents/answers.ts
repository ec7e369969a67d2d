/*
 * Answers the assistant's questions about e-documents that wait for a signature, with their
 * number, a list of links and a way to the page. It registers its topic when imported.
 */
import { addTopics } from '#assistant/answers/topics.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { isToSign } from '#data';
import { count, html, inFull, plural } from '#kit';
import { xRows } from '#records';

addTopics({
  words: 'эдо. упд укд эсф диадок сбис',
  // Which buyers haven't signed, the sales tell.
  unless: String.raw`не\sподписа отклон`,
  module: 'gov',
  type: 'edoc',
  answer() {
    // The same isToSign rule as in the context line of the gov module, so both give the same
    // number. A document without a sum is listed without one.
    const waiting = xRows('edoc').filter(isToSign);
    return {
      html: html`${
        waiting.length
          ? html`<p>Подписи ${plural(waiting.length, 'ждёт', 'ждут', 'ждут')} <b>${count(waiting.length, 'документ', 'документа', 'документов')}</b> ЭДО:</p>
              ${listFirst(waiting, ({ id, kind, cp, sum }) => html`${recordLink('edoc', id, kind)}, ${cp}${sum > 0 && html`: <b>${inFull(sum)}</b>`}`)}`
          : html`<p>Все документы ЭДО подписаны.</p>`
      }
        <p>УПД и УКД уходят через Контур.Диадок и СБИС. Их подписывают УКЭП руководителя, выпущенной ФНС, или УКЭП сотрудника с машиночитаемой доверенностью.</p>`,
      acts: [['Открыть ЭДО', 'go:gov.edo']],
    };
  },
});
