/*
 * Answers questions about taxes: the yearly simplified tax in one topic, and payments with their
 * deadlines in the other. A tax named in the question narrows the calendar and decides which sums
 * stand above it.
 */
import { TAX, taxDeadlines } from '#data';
import { html, money, spokenDay } from '#kit';
import { upcoming } from '#modules/finance/overview.ts';
import { xRows } from '#records';
import { usn } from '../../context/taxes.ts';
import { list } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

/** Taxes that people ask about by name. */
const ONE = /ндс|ндфл|взнос|рсв/i;

export const aboutTaxes: Topic[] = [
  {
    words: 'усн. упрощенк',
    module: 'finance',
    answer: () => ({ html: html`<p>${usn(TAX.ru())} в год.</p>`, acts: [['Открыть налоги', 'go:finance.taxes']] }),
  },
  {
    words: String.raw`налог ндс ндфл енп фнс рсв. декларац взнос сда\S+\sотчетност`,
    module: 'finance',
    answer(question) {
      // A question about «НДС» gives `ндс`, which brings up the VAT due and keeps only the
      // calendar entries that contain it. ONE doesn't list «ЕНП», so a question about that is
      // treated as one about taxes in general.
      const one = ONE.exec(question)?.[0].toLowerCase() ?? '';
      // What the declaration that is due next comes to.
      const report = one === 'ндс' && xRows('taxrep').find(({ id }) => id === 'tx1');
      // The first upcoming payment with this prefix is looked up in any case but shown only when
      // no tax from ONE was named.
      const next = upcoming().find(({ name }) => name.startsWith('ЕНП'));
      return {
        html: html`${!one && next && html`<p>Ближайший налоговый платёж: <b>${money(next.sum)}</b>, ${spokenDay(next.date)}.</p>`}
        ${report && html`<p>НДС к уплате: <b>${money(report.sum)}</b>.</p>`}
        <p>Налоговый календарь:</p>
        ${list(
          taxDeadlines()
            .filter(([what]) => what.toLowerCase().includes(one))
            .map(([what, due, state]) => html`${what}: до <b>${due}</b>, ${state.toLowerCase()}`),
        )}`,
        acts: [
          ['Открыть налоги', 'go:finance.taxes'],
          ['Отчётность', 'go:accounting.taxes'],
          ['Ближайшие платежи', 'go:finance'],
        ],
      };
    },
  },
];
