import { LEAVE_REQ, LEAVE_ST, LV, type Person, PST } from '#data';
import { btn, count, fmtSpan, hashStr, html, ibtn, item, type Markup, pillOf, prog, says, setting, stats, sw } from '#kit';
import { can } from '#records';

/** Whether the person is there, and the ways to reach them. */
export const personOverview = ({ name, status }: Person): Markup => html`<div class="row">
  <span class="grow">${pillOf(PST, status)}</span>
  ${ibtn('msg', says('Чат открыт', 'info'), 'Написать', { about: name })}${ibtn('call', says('Звонок начат', 'info'), 'Позвонить')}${ibtn(
    'video',
    says('Видеозвонок начат', 'info'),
    'Видеозвонок',
  )}
</div>`;

const GOALS = ['Закрыть проект в срок', 'Снизить издержки направления на 8%', 'Наставничество двух сотрудников'];
const REACHED = [72, 45, 90];

export const goalsTab = ({ id }: Person): Markup => html`<div class="stack">
  ${GOALS.map((goal, i) => {
    const reached = REACHED[(i + hashStr(id)) % 3];
    return html`<div class="stack" style="gap:4px"><div class="row"><span class="grow">${goal}</span><b class="num">${reached}%</b></div>${prog(reached, 'acc', true)}</div>`;
  })}
</div>`;

export const requestsOf = ({ name }: Person) => LEAVE_REQ.filter(({ who }) => who === name);

export function leaveTab(r: Person): Markup {
  const requests = requestsOf(r);
  return html`<div class="stack">
    ${stats([
      ['Доступно дней', r.vac ?? 0],
      ['Заявок в работе', requests.filter(({ st }) => st === 'pend').length],
    ])}
    <div>
      ${requests.map(({ id, type, from, to, days, st }) =>
        item(
          html`<div><b>${LV[type][0]}: ${fmtSpan(from, to)}</b><small>${count(days, 'день', 'дня', 'дней')}</small></div>${pillOf(LEAVE_ST, st)}`,
          { a: 'xOpenRef', t: 'leave', id },
        ),
      )}
      ${!requests.length && html`<p class="muted">Заявок нет</p>`}
    </div>
    ${
      can('leave', 'create') &&
      html`<div>${btn('Оформить отсутствие', { icon: 'cal', a: 'xdRelNew', data: { t: 'leave', p: JSON.stringify({ who: r.name }) } })}</div>`
    }
  </div>`;
}

const SYSTEMS = ['CRM', 'Финансы', 'Серверы', 'Трейдинг', 'BI'];
const NONE = 'Нет доступа';
const LEVELS = ['Полный доступ', 'Только просмотр', NONE, NONE, 'Только просмотр'];

export const accessTab = (r: Person): Markup => html`<div>
  ${
    can('user', 'view', r) &&
    setting('Вход и роль', r.arole ?? '', btn('Открыть', { cls: 'sm', a: 'xOpenRef', data: { t: 'user', id: r.id }, about: 'вход и роль' }))
  }
  ${SYSTEMS.map((system, i) => {
    const level = LEVELS[(i + hashStr(r.id)) % 5];
    return setting(system, level, sw(level !== NONE, 'sw', { t1: 'Доступ выдан', t0: 'Доступ отозван' }, system));
  })}
</div>`;
