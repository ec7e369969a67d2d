import { count, html } from '#kit';
import { staff } from '#modules/hr/hr.ts';
import { TURNOVER } from '#modules/hr/people.ts';
import { xRows, xShown } from '#records';
import { bizCur } from '#shell';
import { list } from '../parts.ts';
import type { Topic } from '../topics.ts';
import { awayNow, onLeave } from './absences.ts';

export const aboutStaff: Topic = {
  words: 'сотрудник персонал штат. люди. людей. hr ваканси найм нанять кандидат',
  module: 'hr',
  answer() {
    const one = bizCur();
    const open = xShown('vacancy').filter(({ st }) => st === 'open').length;
    const offers = xRows('candidate').filter(({ st }) => st === 'offer').length;
    return {
      html: html`<p>В ${one ? html`${one.name} <b>${count(one.staff, 'сотрудник', 'сотрудника', 'сотрудников')}</b>` : html`холдинге <b>${staff()}</b>`}.</p>
        ${list([
          count(open, 'открытая вакансия', 'открытые вакансии', 'открытых вакансий'),
          ...(one
            ? []
            : [
                `${count(offers, 'кандидат', 'кандидата', 'кандидатов')} на этапе оффера`,
                onLeave(awayNow().length),
                `Текучесть за квартал ${TURNOVER}`,
              ]),
        ])}`,
      acts: [
        ['Открыть найм', 'go:hr.recruit'],
        ['Отпуска', 'go:hr.leave'],
      ],
    };
  },
};
