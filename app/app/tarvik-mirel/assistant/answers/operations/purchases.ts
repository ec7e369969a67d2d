/*
 * Answers questions about tenders and purchase requests. Finished tenders are shown with their
 * winner and price, undecided ones with their state, offers and deadline, and new purchase
 * requests with their total. Each answer reads its rows when asked and has its own sentence for
 * the case that none are left.
 */
import { RFQ_ST } from '#data';
import { html, labelOf, money, sum } from '#kit';
import { isUndecided, winnerOf } from '#record-types/procurement/bids.ts';
import { offers } from '#record-types/procurement/tender.ts';
import { cnt, xRows } from '#records';
import { list, recordLink, until } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutPurchases: Topic[] = [
  {
    words: 'тендер',
    also: 'выигра побед',
    module: 'procurement',
    answer() {
      // flatMap filters and maps in one pass: an empty array adds nothing to the list. The winner
      // is looked up only for a tender that is done, and a done tender without a winner is skipped
      // as well.
      const won = xRows('rfq').flatMap((r) => {
        const winner = r.st === 'done' && winnerOf(r);
        return winner ? html`${recordLink('rfq', r.id, r.t)}: <b>${winner.sup}</b>, ${money(winner.price)}` : [];
      });
      return {
        html: won.length ? html`<p>Выиграли тендеры:</p>${list(won)}` : html`<p>Завершённых тендеров нет.</p>`,
        acts: [['Открыть тендеры', 'go:procurement.rfq']],
      };
    },
  },
  {
    words: String.raw`тендер предложени\S+\sпоставщик`,
    module: 'procurement',
    answer() {
      const open = xRows('rfq').filter(isUndecided);
      return {
        html: open.length
          ? html`<p>Тендеры, которые требуют решения: <b>${open.length}</b>.</p>
              ${list(open.map((r) => html`${recordLink('rfq', r.id, r.t)}: ${labelOf(RFQ_ST, r.st).toLowerCase()}, ${offers(r)}, приём до ${until(r.dl)}`))}`
          : html`<p>Открытых тендеров нет.</p>`,
        acts: [['Открыть тендеры', 'go:procurement.rfq']],
      };
    },
  },
  {
    words: 'закуп',
    also: 'заявк заявок соглас',
    module: 'procurement',
    answer() {
      // Only requests in the state "new" count as awaiting approval. The count, the total and the
      // list all come from these rows, so they agree: requests of 300 and 200 show as two with a
      // total of 500.
      const fresh = xRows('prq').filter(({ st }) => st === 'new');
      return {
        html: fresh.length
          ? html`<p>На согласовании <b>${cnt('prq', fresh.length)}</b> на закупку, всего на ${money(sum(fresh.map((r) => r.sum)))}:</p>
              ${list(fresh.map((r) => html`${recordLink('prq', r.id, r.t)}, ${r.dept}: <b>${money(r.sum)}</b>, нужно к ${until(r.need)}`))}`
          : html`<p>Новых заявок на закупку нет.</p>`,
        acts: [['Заявки на закупку', 'go:procurement.requests']],
      };
    },
  },
];
