import { html, money } from '#kit';
import { xRows } from '#records';
import { list, recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutSigning: Topic = {
  words: 'подписать подпись. подписи.',
  module: 'finance',
  answer() {
    const docs = xRows('doc').filter(({ st }) => st === 'sign');
    return {
      html: html`<p>${docs.length ? html`Вашей подписи ждут документы: <b>${docs.length}</b>.` : 'Документов на подпись нет.'}</p>
        ${list(docs.map(({ id, n, cp, sum }) => html`${recordLink('doc', id, n)}, ${cp}${sum > 0 && html`: <b>${money(sum)}</b>`}`))}`,
      acts: [['Открыть документы', 'go:finance.docs']],
    };
  },
};
