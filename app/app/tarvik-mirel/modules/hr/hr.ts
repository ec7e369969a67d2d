/*
 * Registers the personnel section and its tabs, most of them views from modules that `late` is
 * given a loader for. Recruiting is built here from two record views, vacancies above candidates.
 * The subtitle in the head reuses `staff`, which is exported for other modules as well.
 */
import { BIZ, HSTAFF } from '#data';
import { A, count, html, late, type Markup, pageHead, plural } from '#kit';
import { can, createButton, forViewers, xForm, xView } from '#records';
import { mod } from '#shell';

const { absences } = late(() => import('./absences.ts'));
const { learning } = late(() => import('./learning.ts'));
const { objectives } = late(() => import('./objectives.ts'));
const { orgChart } = late(() => import('./org-chart.ts'));
const { payroll } = late(() => import('./payroll.ts'));
const { people } = late(() => import('./people.ts'));
const { timesheet } = late(() => import('./timesheet/timesheet.ts'));

/** "1 370 сотрудников в 8 бизнесах" */
export const staff = (): string =>
  `${count(HSTAFF(), 'сотрудник', 'сотрудника', 'сотрудников')} в ${BIZ.length} ${plural(BIZ.length, 'бизнесе', 'бизнесах', 'бизнесах')}`;

/**
 * The hint about dragging cards is given only to those who may edit candidates.
 */
const recruiting = (): Markup => html`<div class="stack">
  ${xView('vacancy', { title: 'Вакансии' })}
  ${xView('candidate', { title: 'Кандидаты', sub: can('candidate', 'edit') && 'Перетаскивайте карточки между этапами' })}
</div>`;

// `forViewers` ties a tab to the record type whose data it shows, so payroll and the timesheet
// follow the right to view employees.
mod({
  id: 'hr',
  name: 'Персонал',
  icon: 'users',
  perm: 'HR',
  catalog: ['Люди', 'Сотрудники, найм, зарплата, отпуска, табель, обучение и OKR'],
  kw: 'hr сотрудники найм зарплата отпуска okr цели оргструктура обучение курсы табель учёт времени явка',
  head: () =>
    pageHead(
      'Персонал',
      `${staff()}. HR-рекрутер разбирает отклики, Mirel напоминает о целях и отпусках`,
      html`
        ${createButton('employee', 'Пригласить сотрудника', { icon: 'userplus', a: 'inviteUser' })}
        ${createButton('vacancy', 'Новая вакансия', { cls: 'pri' })}`,
    ),
  tabs: [
    ['people', 'Сотрудники', forViewers('employee', people)],
    ['org', 'Оргструктура', forViewers('employee', orgChart)],
    ['recruit', 'Найм', recruiting],
    ['payroll', 'Зарплата', forViewers('employee', payroll)],
    ['leave', 'Отпуска', forViewers('leave', absences)],
    ['okr', 'Цели и OKR', objectives],
    ['learning', 'Обучение', forViewers('course', learning)],
    ['timesheet', 'Табель', forViewers('employee', timesheet)],
  ],
});

// The button in the head names this action, which opens the employee form with nothing filled in.
A.inviteUser = () => xForm('employee');
