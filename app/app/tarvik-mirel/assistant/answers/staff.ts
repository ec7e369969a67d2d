/*
 * Registers two topics about people: the general state of staff and hiring, and who is absent
 * today. Both take absences from `away` and word their number with `onLeave`, so the two answers
 * can't disagree about how many are missing. Everything is read when a question is answered, not
 * when the topics are registered.
 */
import { LEAVES, LV } from '#data';
import { count, html, MONTHS_G, today0 } from '#kit';
import { staff } from '#modules/hr/hr.ts';
import { TURNOVER } from '#modules/hr/people.ts';
import { can, xRows } from '#records';
import { list } from './parts.ts';
import { addTopics } from './topics.ts';

/** Who is away today, as the calendar of absences shows it. */
function away() {
  // Taken once, so the list from `LEAVES` and the day number it is compared with belong to the
  // same date.
  const today = today0();
  const day = today.getDate();
  // Both ends count: with `from` 10 and `to` 12, a person is away on the 10th and the 12th but not
  // on the 13th. The right to view leave is checked first, and without it no entries are read.
  return can('leave', 'view') ? LEAVES(today).filter(([, from, to]) => from <= day && day <= to) : [];
}

/**
 * Zero has its own sentence, which the second topic relies on when its list is empty.
 */
const onLeave = (number: number): string =>
  number ? `Сегодня не на работе ${count(number, 'человек', 'человека', 'человек')}` : 'Сегодня все на месте';

addTopics(
  {
    words: 'сотрудник персонал штат hr ваканси найм нанять кандидат зарплат оклад',
    module: 'hr',
    answer() {
      // Only vacancies in state `open` and candidates in state `offer` are counted, not all rows.
      const open = xRows('vacancy').filter(({ st }) => st === 'open').length;
      const offers = xRows('candidate').filter(({ st }) => st === 'offer').length;
      return {
        html: html`<p>В холдинге <b>${staff()}</b>.</p>
          ${list([
            `${count(open, 'открытая вакансия', 'открытые вакансии', 'открытых вакансий')}, ${count(offers, 'кандидат', 'кандидата', 'кандидатов')} на этапе оффера`,
            onLeave(away().length),
            `Текучесть за квартал ${TURNOVER}`,
          ])}`,
        acts: [
          ['Открыть найм', 'go:hr.recruit'],
          ['Отпуска', 'go:hr.leave'],
        ],
      };
    },
  },
  {
    words: 'отпуск отсутств больничн болеет командировк',
    module: 'hr',
    answer() {
      const all = away();
      // An entry's `to` is a bare day number, so the name of the current month is added to make it
      // a date.
      const month = MONTHS_G[today0().getMonth()];
      return {
        html: all.length
          ? html`<p>${onLeave(all.length)}:</p>
              ${list(all.map(([who, , to, type]) => html`<b>${who}</b>: ${LV[type][0].toLowerCase()} до ${to} ${month}`))}`
          : html`<p>${onLeave(0)}.</p>`,
        acts: [['Отпуска', 'go:hr.leave']],
      };
    },
  },
);
