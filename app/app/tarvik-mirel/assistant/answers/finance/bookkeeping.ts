/*
 * Answers accounting questions on four subjects: the cash desk, matching of the bank statement,
 * closing of the month, and advance reports under check. Figures are read when the question is
 * answered, and each answer carries a button to its own screen.
 */
import { CLOSE_STEPS, cashBal, takenToday } from '#data';
import { html, inFull } from '#kit';
import { closed, closing } from '#modules/accounting/month-close.ts';
import { suggestedMatches, toMatch } from '#modules/accounting/statement.ts';
import { can, xRows } from '#records';
import { list, recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutBookkeeping: Topic[] = [
  {
    words: 'касса. кассе. кассу. кассы. налич',
    unless: 'курьер разрыв',
    module: 'accounting',
    answer() {
      // Whoever may not view cash operations gets no answer here, and the check comes before the
      // balance is read.
      if (!can('cashop', 'view')) return;
      return {
        html: html`<p>В кассе <b>${inFull(cashBal())}</b>, приход сегодня ${inFull(takenToday())}.</p>`,
        acts: [['Открыть кассу', 'go:accounting.cash']],
      };
    },
  },
  {
    words: 'выписк разнес проводк',
    module: 'accounting',
    answer() {
      // `open` is a count, and zero selects the sentence that the whole statement is matched.
      const open = toMatch();
      return {
        html: html`<p>${
          open
            ? html`Не разнесено операций выписки: <b>${open}</b>, предложения есть для ${suggestedMatches()}.`
            : 'Вся выписка разнесена.'
        }</p>`,
        acts: [['Банк и сверка', 'go:accounting.bank']],
      };
    },
  },
  {
    words: 'закрыт закрыв',
    also: 'месяц период',
    unless: 'сделк сделок вакан',
    module: 'accounting',
    answer() {
      // Steps without `d` are still to be done. When none are left, the sentence ends with a full
      // stop instead of introducing a list.
      const open = CLOSE_STEPS.filter(({ d }) => !d);
      return {
        html: html`<p>${closing()}: готово <b>${closed()}%</b>${open.length ? ', остались шаги:' : '.'}</p>
          ${list(open.map(({ t, who }) => html`${t}, ${who}`))}`,
        acts: [['Закрытие месяца', 'go:accounting.close']],
      };
    },
  },
  {
    words: 'авансовы',
    module: 'accounting',
    answer() {
      // Reports in any state other than `check` are left out, so the empty answer speaks of those
      // under check and not of advance reports in general.
      const open = xRows('advrep').filter(({ st }) => st === 'check');
      return {
        html: open.length
          ? html`<p>На проверке:</p>${list(open.map(({ id, who, spent }) => html`${recordLink('advrep', id, id)}, ${who}: <b>${inFull(spent)}</b>`))}`
          : html`<p>Авансовых отчётов на проверке нет.</p>`,
        acts: [['Авансовые отчёты', 'go:accounting.advance']],
      };
    },
  },
];
