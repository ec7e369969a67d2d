/*
 * Teaches the assistant to answer questions about expired medicines: it names each batch that is
 * past its date and still in stock, with a link to the record.
 */
import { addTopics } from '#assistant/answers/topics.ts';
import { list, recordLink } from '#assistant/wording/parts.ts';
import { html } from '#kit';
import { cnt } from '#records';
import { expiredStock } from './stock.ts';

// Otherwise what has expired would be taken for what clients haven't paid.
addTopics({
  words: 'просроч истек',
  also: 'аптек лекарств препарат парти',
  module: 'pharma',
  type: 'batch',
  // Reads the stock at the time of the question, so batches written off since then no longer
  // appear.
  answer() {
    const batches = expiredStock();
    return {
      html: batches.length
        ? html`<p>Просрочено и ещё не списано: <b>${cnt('batch', batches.length)}</b>.</p>
            ${list(batches.map(({ id, n, ser }) => html`${recordLink('batch', id, n)}, серия ${ser}`))}`
        : html`<p>Просроченных лекарств в остатках нет.</p>`,
      acts: [['Отпуск и сроки', 'go:pharma.disp']],
    };
  },
});
