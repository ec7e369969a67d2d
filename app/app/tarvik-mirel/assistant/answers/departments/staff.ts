/*
 * Answers questions about timesheets, vacancies and headcount. Timesheet lines are gathered per
 * module through news(), while the vacancy and headcount answers share hiring(). With a business
 * chosen these two tell only of that business; without one they cover the holding and may add
 * candidates with an offer, and the headcount answer also tells of absences and turnover.
 */
import { count, fmx, html, monthName } from '#kit';
import { staff } from '#modules/hr/hr.ts';
import { TURNOVER } from '#modules/hr/people.ts';
import { unexplained } from '#modules/hr/timesheet/month-close.ts';
import { hoursOf } from '#record-types/outstaffing/hours.ts';
import { cnt, xRows, xShown } from '#records';
import { bizCur } from '#shell';
import { list, news, recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';
import { awayNow, onLeave } from './absences.ts';

/** The open vacancies of the business on show, and how many candidates have got an offer. */
const hiring = () => ({
  open: xShown('vacancy').filter(({ st }) => st === 'open'),
  offers: bizCur() ? 0 : xRows('candidate').filter(({ st }) => st === 'offer').length,
});

/**
 * The three forms follow Russian plurals: 1 открытая вакансия, 3 открытые вакансии, 5 открытых
 * вакансий.
 */
const vacancies = (number: number): string =>
  count(number, 'открытая вакансия', 'открытые вакансии', 'открытых вакансий');

const candidates = (number: number): string =>
  `${count(number, 'кандидат', 'кандидата', 'кандидатов')} на этапе оффера`;

/** What is still open in the timesheets of employees and of the workers at clients. */
const timesheets = () =>
  news({
    // Gives a line even when nothing is missing, so a timesheet without gaps is reported and not
    // passed over in silence.
    hr() {
      const missing = unexplained();
      return [
        missing
          ? html`В табеле за ${monthName()} неявки без объяснения: <b>${count(missing, 'сотрудник', 'сотрудника', 'сотрудников')}</b>`
          : `В табеле за ${monthName()} неявок без объяснения нет`,
      ];
    },
    // Counts shifts that are done but lack ok. The hours are added only if there is such a shift,
    // so zero isn't followed by "0 ч".
    outstaff() {
      const open = xRows('osshift').filter(({ st, ok }) => st === 'done' && !ok);
      return [
        html`Смены исполнителей, которые клиенты ещё не подтвердили: <b>${open.length}</b>${open.length > 0 && `, ${fmx(hoursOf(open))} ч`}`,
      ];
    },
  });

export const aboutStaff: Topic[] = [
  {
    words: 'табел отработал',
    answer() {
      // If timesheets() gives nothing, that empty value is returned as it is, and no buttons are
      // offered for a list that has no lines.
      const lines = timesheets();
      return (
        lines && {
          html: list(lines),
          acts: [
            ['Табель сотрудников', 'go:hr.timesheet'],
            ['Табель исполнителей', 'go:outstaff.timesheet'],
          ],
        }
      );
    },
  },
  // Whoever may see neither of them hears that.
  { words: 'табел', module: 'hr', answer: () => undefined },
  {
    words: 'ваканси найм нанять кандидат',
    module: 'hr',
    answer() {
      // With a business chosen offers is 0, so the part about candidates disappears from the
      // sentence.
      const { open, offers } = hiring();
      return {
        html: html`<p>${bizCur()?.name ?? 'Холдинг'}: <b>${vacancies(open.length)}</b>${offers > 0 && `, ${candidates(offers)}`}.</p>
          ${list(open.map(({ id, t, city }) => html`${recordLink('vacancy', id, t)}, ${city}`))}`,
        acts: [['Открыть найм', 'go:hr.recruit']],
      };
    },
  },
  {
    words: 'сотрудник персонал штат. штате. люди. людей. человек hr текучест',
    unless: 'курьер водител',
    module: 'hr',
    answer() {
      // Picks the source of the headcount: the staff field of the chosen business, or staff() for
      // the holding. Candidates, absences and turnover are told for the holding alone, so that its
      // figures don't appear under the name of one business.
      const one = bizCur();
      const { open, offers } = hiring();
      return {
        html: html`<p>В ${one ? html`${one.name} <b>${cnt('employee', one.staff)}</b>` : html`холдинге <b>${staff()}</b>`}.</p>
          ${list([
            vacancies(open.length),
            ...(one ? [] : [candidates(offers), onLeave(awayNow().length), `Текучесть за квартал ${TURNOVER}`]),
          ])}`,
        acts: [
          ['Открыть найм', 'go:hr.recruit'],
          ['Отпуска', 'go:hr.leave'],
        ],
      };
    },
  },
];
