/*
 * Answers what waits for the user's signature. It joins company documents and the user's personnel
 * documents into one count and one list, and reports electronic documents in a sentence of their
 * own. Buttons for the first and the last appear only when there is something to open.
 */
import { HR_DOCS, isToSign } from '#data';
import { count, html, money, plural } from '#kit';
import { isNew, toSign } from '#modules/portal/documents.ts';
import { xRows } from '#records';
import { isHeard, isTypeHeard } from '../../context/sources.ts';
import { list, recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

/** What waits for the user's signature: the company's contracts, and what it agrees upon with its employee. */
export const aboutSigning: Topic = {
  words: String.raw`подписать подпись. подписи. ознакомиться мои\sдокумент`,
  module: 'portal',
  answer() {
    // Company documents are read only if `finance` is heard; otherwise the answer goes on with the
    // personnel ones alone.
    const docs = isHeard('finance') ? toSign() : [];
    const own = HR_DOCS.filter(isNew);
    // `sent` stays out of this count: with 2 contracts, 1 personnel document and 4 electronic
    // ones, the answer says 3 and then 4 more.
    const waiting = docs.length + own.length;
    const sent = isTypeHeard('edoc') ? xRows('edoc').filter(isToSign).length : 0;
    return {
      html: html`<p>${waiting ? html`Вашей подписи или ознакомления ждут документы: <b>${waiting}</b>.` : 'Документов на подпись нет.'}</p>
        ${list([
          ...docs.map(
            ({ id, n, cp, sum }) => html`${recordLink('doc', id, n)}, ${cp}${sum > 0 && html`: <b>${money(sum)}</b>`}`,
          ),
          ...own.map(({ t }) => t),
        ])}
        ${sent > 0 && html`<p>В ЭДО подписи ${plural(sent, 'ждёт', 'ждут', 'ждут')} ещё <b>${count(sent, 'документ', 'документа', 'документов')}</b>.</p>`}`,
      acts: [
        docs.length > 0 && ['Открыть документы', 'go:finance.docs'],
        ['Мои документы', 'go:portal.docs'],
        sent > 0 && ['Открыть ЭДО', 'go:gov.edo'],
      ],
    };
  },
};
