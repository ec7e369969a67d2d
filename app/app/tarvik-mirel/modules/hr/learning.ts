import type { Course } from '#data';
import { count, dDiff, fmx, html, kpi, type Markup, note, plural, says, sum } from '#kit';
import { changeButton, xRows, xView } from '#records';

const missing = ({ asg, done }: Course): number => asg - done;

const isLate = (r: Course): boolean => missing(r) > 0 && (dDiff(r.due) ?? Infinity) <= 7;

/** Mirel offers to remind those who are running out of time. */
function reminder(late: readonly Course[]): Markup {
  const all = sum(late.map(missing));
  const courses = late.map((r) => {
    const verb = plural(missing(r), 'не прошёл', 'не прошли', 'не прошли');
    return `«${r.n}» — ${verb} ${count(missing(r), 'человек', 'человека', 'человек')}`;
  });
  const people = plural(all, 'сотруднику', 'сотрудникам', 'сотрудникам');
  return note(
    'mirel',
    html`<b>Mirel:</b> ${courses.join('; ')}. Напомнить отстающим в push и сообщить руководителям?`,
    'warn',
    changeButton('hr', 'Напомнить', {
      cls: 'sm',
      data: says(`Напоминания отправлены ${fmx(all)} ${people} и их руководителям`),
    }),
  );
}

const running = (): Course[] => xRows('course').filter(({ st }) => st === 'active');

/** How many courses people were assigned, how many of them they have passed, and what part that is. */
export function passing() {
  const courses = running();
  const [assigned, passed] = [sum(courses.map(({ asg }) => asg)), sum(courses.map(({ done }) => done))];
  return { assigned, passed, part: assigned ? `${Math.round((passed / assigned) * 100)}%` : '—' };
}

/** How far people have come with the courses that they were assigned. */
export function learning(): Markup {
  const { assigned, passed, part } = passing();
  const late = running().filter(isLate);
  return html`<div class="kpis">
      ${kpi({ label: 'Назначено обучений', value: assigned, icon: 'award' })}
      ${kpi({ label: 'Пройдено', value: part, dl: `${fmx(passed)} из ${fmx(assigned)}`, icon: 'check2' })}
      ${kpi({ label: 'Срок истекает за 7 дней', value: late.length, dl: late.length ? 'курсов с отстающими' : 'всё в срок', icon: 'alert' })}
      ${kpi({ label: 'Средний балл тестов', value: '87 из 100', icon: 'star' })}
    </div>
    ${late.length > 0 && reminder(late)}
    ${xView('course')}`;
}
