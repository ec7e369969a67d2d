/*
 * Teaches the assistant to answer questions about warehouse papers: receipts with discrepancies,
 * moves, returns to suppliers, write-offs, stock counts and veterinary certificates. Each topic
 * pairs word stems with an answer function that reads the records only when it is called, so a
 * reply shows their state at that moment. An answer consists of a text, with links to the first
 * matching records, and a button that opens the full list. Moves and returns share underWay, while
 * the others filter and word their rows themselves.
 */
import { addGeneralTopics, addTopics, type Topic } from '#assistant/answers/topics.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { COUNT_ST, isSurplus, type StockCount } from '#data';
import { count, html, labelOf, money, sum } from '#kit';
import { isRecent } from '#record-types/term.ts';
import { xRows } from '#records';
import { COP_SUGG } from '#shell';
import { underWay } from '../under-way.ts';
import { progress } from './counts/differences.ts';

const discrepancies = {
  module: 'whdocs',
  type: 'rcpt',
  // Goes by the status, not by the text in diff: a receipt that is accepted becomes 'done' and
  // drops out of this answer, though its diff text may remain.
  answer() {
    const wrong = xRows('rcpt').filter(({ st }) => st === 'diff');
    return {
      html: wrong.length
        ? html`<p>Поступлений с расхождениями: <b>${wrong.length}</b>.</p>
            ${listFirst(wrong, (r) => html`${recordLink('rcpt', r.id, r.id)}, ${r.sup}: ${r.diff}`)}`
        : html`<p>Поступлений с расхождениями нет.</p>`,
      acts: [['Открыть поступления', 'go:whdocs.rcpt']],
    };
  },
} satisfies Partial<Topic>;

// The receipt topic is spread into two entries with different words, so both lead to one and the
// same answer.
addTopics(
  { ...discrepancies, words: 'поступлен приемк приход', also: String.raw`расхожд недостач пересорт не\sсош` },
  { ...discrepancies, words: 'расхожд пересорт', unless: 'инвентариз пересчет касс' },
  {
    words: String.raw`перемещени между\sсклад`,
    module: 'whdocs',
    type: 'move',
    answer: () => underWay('move'),
  },
  {
    words: 'возврат верну',
    also: 'поставщик',
    module: 'whdocs',
    type: 'retsp',
    answer: () => underWay('retsp'),
  },
  {
    words: 'списал списан оприход недостач излиш',
    unless: 'счет счёт банк платеж',
    module: 'whdocs',
    type: 'woff',
    answer() {
      // The 30 days limit only what is done. Papers that still wait are counted below whatever
      // their date, so an old draft isn't forgotten.
      const done = xRows('woff').filter((r) => r.st === 'done' && isRecent(r.date, 30));
      const waiting = xRows('woff').filter((r) => r.st !== 'done').length;
      // One list gives both totals, since a row of the other kind adds 0. With write-offs of 300
      // and 200 and a surplus of 50, total(false) sums to 500 and total(true) to 50.
      const total = (surplus: boolean) => money(sum(done.map((r) => (isSurplus(r) === surplus ? r.sum : 0))));
      return {
        html: html`<p>За последние 30 дней списано на <b>${total(false)}</b>, оприходовано излишков на <b>${total(true)}</b>.</p>
          ${listFirst(done, (r) => html`${recordLink('woff', r.id, `${r.kind} ${r.id}`)}, ${r.wh}: ${money(r.sum)}`)}
          <p>Ждут проведения: ${count(waiting, 'документ', 'документа', 'документов')}.</p>`,
        acts: [['Открыть списания', 'go:whdocs.woff']],
      };
    },
  },
  {
    words: 'инвентариз пересчет',
    module: 'whdocs',
    type: 'invent',
    answer() {
      const open = xRows('invent').filter(({ st }) => st !== 'done');
      // A link, the status in words and how far the counting has come, for a planned count as well
      // as for one that is being checked.
      const line = (r: StockCount) =>
        html`${recordLink('invent', r.id, `${r.id}, ${r.wh}`)}: ${labelOf(COUNT_ST, r.st).toLowerCase()}. ${progress(r)}`;
      return {
        html: open.length
          ? html`<p>Открытых инвентаризаций: <b>${open.length}</b>.</p>${listFirst(open, line)}`
          : html`<p>Открытых инвентаризаций нет.</p>`,
        acts: [['Открыть инвентаризации', 'go:whdocs.inv']],
      };
    },
  },
);

// The certificates have a section of their own, which answers first.
addGeneralTopics({
  words: 'всд ветсертиф ветеринар',
  module: 'whdocs',
  answer() {
    const waiting = xRows('rcpt').filter(({ vsd }) => vsd === 'Ожидает гашения');
    return {
      html: waiting.length
        ? html`<p>Ждут гашения ВСД: <b>${count(waiting.length, 'поступление', 'поступления', 'поступлений')}</b>.</p>
            ${listFirst(waiting, (r) => html`${recordLink('rcpt', r.id, r.id)}, ${r.sup}`)}`
        : html`<p>Все ВСД погашены.</p>`,
      acts: [['Открыть поступления', 'go:whdocs.rcpt']],
    };
  },
});

COP_SUGG.whdocs = ['Какие поступления с расхождениями?', 'Есть ли непогашенные ВСД?', 'Что списали за месяц?'];
