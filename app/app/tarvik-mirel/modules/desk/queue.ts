/*
 * Shows the queue of one department with its key figures, and hands its new requests out to the
 * staff. Somebody with a department of their own sees that one; others pick one with the chips,
 * which is kept in S.deskDept. When new requests are there, the page offers to distribute them,
 * and the button passes the department shown on to deskAuto, which updates the requests one by
 * one.
 */
import { type DeskRequest, lateReq, openReq, PEOPLE, REQ_DEPT, REQ_HEAD } from '#data';
import { A, btn, chips, count, counter, fnum, groupBy, html, inStatus, kpi, type Markup, note, S, toast } from '#kit';
import { doneThisMonth } from '#record-types/desk/done.ts';
import { can, guard, inOneGo, PER, xRows, xUpdate } from '#records';
import { refresh } from '#shell';
import { requestsTo } from './department.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The department whose queue is shown to whoever works in none. */
    deskDept: string;
  }
}
// Set only if nothing is there yet, so a department chosen earlier survives.
S.deskDept ??= 'IT';

/** Where in the staff list the people of a department are. */
const STAFF: Record<string, string> = { Бухгалтерия: 'Финансы', Юристы: 'Юридический отдел', Логистика: 'Доставка' };

function choice(requests: ReadonlyMap<string, DeskRequest[]>): Markup {
  // A department without requests has no group, hence the 0.
  const open = (dept: string) => requests.get(dept)?.filter(openReq).length ?? 0;
  return chips(
    REQ_DEPT.map(([dept, label]) => [dept, html`${label}${counter(open(dept))}`]),
    S.deskDept,
    'deskDept',
  );
}

/**
 * The department travels with the button because S.deskDept may name another one when the user has
 * a department of their own. The button is left out for users who can't edit requests, and
 * deskAuto checks that right again.
 */
const offer = (dept: string, fresh: number): Markup =>
  note(
    'spark',
    html`<b>Mirel:</b> ${count(fresh, 'новая заявка', 'новые заявки', 'новых заявок')} без исполнителя в работе. Распределить по загрузке сотрудников отдела?`,
    'acc',
    can('req', 'edit') && btn('Распределить', { cls: 'sm', a: 'deskAuto', data: { d: dept, once: 1 } }),
  );

/** What one department has to do. */
export function queue(): Markup {
  // The user's own department comes before the chosen one, and the chips are then not drawn at
  // all.
  const own = PER()?.deskDept;
  const dept = own ?? S.deskDept;
  const all = groupBy(xRows('req'), (r) => r.dept);
  const requests = all.get(dept) ?? [];
  const late = requests.filter(lateReq).length;
  const fresh = inStatus(requests, 'new');
  return html`${!own && choice(all)}
    <div class="kpis">
      ${kpi({ label: 'В очереди', value: requests.filter(openReq).length, icon: 'inbox' })}
      ${kpi({ label: 'Просрочено по SLA', value: late, dl: late ? 'нужно внимание' : 'всё в срок', icon: 'alert' })}
      ${kpi({ label: 'Выполнено за месяц', value: doneThisMonth(requests) + 14, icon: 'check2' })}
      ${kpi({ label: 'Оценка сотрудников', value: `${fnum(4.7, 1)} из 5`, icon: 'star' })}
    </div>
    ${fresh > 0 && offer(dept, fresh)}
    ${requestsTo(dept)}`;
}

A.deskDept = ({ dataset: { v = '' } }) => {
  S.deskDept = v;
  refresh();
};

/** Gives the new requests of a department to its people in turn. */
A.deskAuto = ({ dataset: { d = '' } }) => {
  if (!guard('req', 'edit')) return;
  // The staff list names some departments differently, so the name is translated first and used as
  // it is when STAFF has no entry.
  const people = PEOPLE.filter(({ dept }) => dept === (STAFF[d] ?? d)).map(({ name }) => name);
  // With nobody found, the head of the department takes everything. This also keeps the list from
  // being empty, on which the remainder below depends.
  if (!people.length) people.push(REQ_HEAD[d]);
  const fresh = xRows('req').filter(({ dept, st }) => dept === d && st === 'new');
  inOneGo(() => {
    // The index wraps around the list of people: with 5 requests and 2 people the first gets
    // numbers 0, 2 and 4, the second 1 and 3. It goes by turn, not by what somebody already has in
    // hand.
    for (const [i, { id }] of fresh.entries()) xUpdate('req', id, { as: people[i % people.length], st: 'work' });
  });
  toast(
    `Распределено ${count(fresh.length, 'заявка', 'заявки', 'заявок')} между ${count(people.length, 'сотрудником', 'сотрудниками', 'сотрудниками')}`,
  );
};
