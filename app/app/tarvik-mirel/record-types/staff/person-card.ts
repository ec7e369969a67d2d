/*
 * Builds the parts of an employee's card as markup: contacts, goals, leave and access to modules.
 * Access is worked out from two sources, the person's role and the exceptions kept in r.access,
 * where an exception wins. The switches of the access tab carry the employee's id and the module
 * in their data, and FN.ownAccess reads both back to change the exception, then logs and audits
 * it.
 */
import { LEAVE_REQ, LEAVE_ST, LEVEL_NAMES, LV, type Person, PST, ROLES } from '#data';
import { btn, count, FN, fmtSpan, hashStr, html, ibtn, item, type Markup, measure, pillOf, says, setting, stats, sw, toast } from '#kit';
import { can, guard, opens, tableRights, xAudit, xChanged, xGet, xLog } from '#records';
import { chatLink } from '#shell';

/** Whether the person is there, and the ways to reach them. */
export function personOverview({ id, name, status }: Person): Markup {
  const write = chatLink(id);
  return html`<div class="row">
    <span class="grow">${pillOf(PST, status)}</span>
    ${write && ibtn('msg', write, 'Написать', { about: name })}${ibtn('call', says('Звонок начат', 'info'), 'Позвонить')}${ibtn(
      'video',
      says('Видеозвонок начат', 'info'),
      'Видеозвонок',
    )}
  </div>`;
}

const GOALS = ['Закрыть проект в срок', 'Снизить издержки направления на 8%', 'Наставничество двух сотрудников'];
const REACHED = [72, 45, 90];

/**
 * The percentages aren't read from the person: the hash of the id only sets where in REACHED to
 * begin, so the same id gets the same figures each time. With a hash of 4 the three goals show 45,
 * 90 and 72. The divisor has to match the length of REACHED.
 */
export const goalsTab = ({ id }: Person): Markup => html`<div class="stack">
  ${GOALS.map((goal, i) => {
    const reached = REACHED[(i + hashStr(id)) % 3];
    return measure(goal, `${reached}%`, reached);
  })}
</div>`;

/**
 * Requests point to the employee by name, not by id, as does the button in leaveTab that begins a
 * new one.
 */
export const requestsOf = ({ name }: Person) => LEAVE_REQ.filter(({ who }) => who === name);

export function leaveTab(r: Person): Markup {
  const requests = requestsOf(r);
  return html`<div class="stack">
    ${stats([
      ['Доступно дней', r.vac],
      ['Заявок в работе', requests.filter(({ st }) => st === 'pend').length],
    ])}
    <div>
      ${requests.map(({ id, type, from, to, days, st }) =>
        item(
          html`<div><b>${LV[type][0]}: ${fmtSpan(from, to)}</b><small>${count(days, 'день', 'дня', 'дней')}</small></div>${pillOf(LEAVE_ST, st)}`,
          opens('leave', id),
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

const SYSTEMS: Record<string, string> = {
  crm: 'CRM',
  finance: 'Финансы',
  infra: 'Серверы',
  trading: 'Трейдинг',
  bi: 'BI',
};

/** What the person's role may do in a module. */
const levelIn = (module: string, { arole = '' }: Person) => tableRights(ROLES.indexOf(arole)).inModule(module)[0];

const decision = (on: boolean): string => (on ? 'Доступ выдан' : 'Доступ отозван');

/** Whether the person may use a module, and in words why: by the role, or because somebody has decided so here. */
function accessTo(r: Person, module: string): [on: boolean, why: string] {
  const own = r.access?.[module];
  const level = levelIn(module, r);
  // The test is for undefined, as false is a decision too: it closes a module that the role would
  // open.
  return own === undefined ? [level !== 'none', LEVEL_NAMES[level]] : [own, decision(own)];
}

export const accessTab = (r: Person): Markup => html`<div>
  ${
    can('user', 'view', r) &&
    setting('Вход и роль', r.arole ?? '', btn('Открыть', { cls: 'sm', data: opens('user', r.id), about: 'вход и роль' }))
  }
  ${Object.entries(SYSTEMS).map(([module, name]) => {
    const [on, why] = accessTo(r, module);
    return setting(name, why, can('user', 'edit', r) && sw(on, 'sw', { fn: 'ownAccess', id: r.id, v: module }, name));
  })}
</div>`;

FN.ownAccess = (on: boolean, { dataset: { id, v = '' } }: HTMLElement) => {
  const r = xGet('employee', id);
  // The tab shows a switch only to those who may edit, but the right is asked again here, before
  // anything changes.
  if (!r || !guard('user', 'edit', r)) return;
  // The choice is noted first and dropped below if the role says the same. With a role that gives
  // 'none', switching on leaves true here; switching off again removes the key, so a later change
  // of role takes effect.
  r.access = { ...r.access, [v]: on };
  // Where the role gives the same, there is no exception: the person follows the role.
  if (on === (levelIn(v, r) !== 'none')) delete r.access[v];
  const done = decision(on);
  xLog('user', r.id, `${done}: ${SYSTEMS[v]}`);
  xAudit(done, `${r.name}: ${SYSTEMS[v]}`, 'warn');
  xChanged('employee', r.id);
  toast(done, on ? 'ok' : 'info');
};
