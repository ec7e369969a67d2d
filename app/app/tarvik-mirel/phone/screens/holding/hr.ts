import { isSought, type Leave, LV } from '#data';
import { A, av, count, counter, dropSecondClick, empty, fmtSpan, html, ibtn, item, type Markup } from '#kit';
import { can, drawRuns, longList, opens, ownActs, xRows, xShown } from '#records';
import { onlyBiz } from '../../records/list/filters.ts';
import { mNav, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { personRow } from '../../shell/person-row.ts';
import { MS } from '../../shell/screens.ts';
import { search } from '../../shell/search.ts';

const sought = search('mPeople', 'Поиск сотрудника', 'Имя, должность или отдел');

/** A request for an absence, and beside it the decisions that the user may make. */
function request(r: Leave): Markup {
  const [kind = 'Отсутствие'] = LV[r.type] ?? [];
  const acts = ownActs('leave', { ...r }).filter(({ primary }) => primary);
  return html`<div class="m-decide">
    ${item(
      html`${av(r.who, 36)}<div><b>${r.who}</b><small>${kind}: ${fmtSpan(r.from, r.to)}, ${count(r.days, 'день', 'дня', 'дней')}</small></div>`,
      opens('leave', r.id),
    )}
    ${acts.toReversed().map(({ k, l, icon = 'check', cls = '' }) => ibtn(icon, { a: 'mxLeave', t: 'leave', id: r.id, k }, l, { cls, about: r.who }))}
  </div>`;
}

function requests(): Markup | false {
  const waiting = xRows('leave').filter(({ st }) => st === 'pend');
  return (
    can('leave', 'view') &&
    mSec(
      html`Заявки на отсутствие ${counter(waiting.length)}`,
      html`${waiting.length ? waiting.map(request) : html`<p class="item muted">Новых заявок нет</p>`}
        ${can('leave', 'create') && mRow({ icon: 'plus', title: 'Оформить отсутствие', use: { a: 'xlNew', t: 'leave' } })}`,
    )
  );
}

/** The staff of the business on show, as far as it is wanted. */
const staff = () =>
  longList(xShown('employee').filter(isSought(sought.now)), (r) =>
    personRow(r, [r.role, r.dept].filter(Boolean).join(', '), opens('employee', r.id)),
  );

MS.hr = {
  title: 'Персонал',
  desc: 'Сотрудники и заявки на отпуск с согласованием.',
  hints: ['Поиск', 'Заявки на отпуск'],
  mod: 'hr',
  render() {
    const { items, frame } = staff();
    const isSeen = can('employee', 'view');
    // What is found stands right below the search, clear of the keyboard.
    return html`
      ${mNav('Персонал', can('employee', 'create') && ibtn('userplus', { a: 'xlNew', t: 'employee' }, 'Пригласить сотрудника'))}
      ${isSeen && sought.html(items.length)}
      ${!sought.now && requests()}
      ${isSeen && mSec('Сотрудники', items.length ? frame : empty('search', 'Никого не нашли', 'Измените запрос'), onlyBiz('employee'))}
      ${mxLinks(['vacancy', 'candidate', 'leave'], 'Найм и отсутствия')}`;
  },
  mount: (body) => drawRuns(body, staff()),
};

A.mxLeave = (button) => {
  A.xActRun!(button);
  // The next request comes to its place, about which nobody has decided yet.
  dropSecondClick();
};
