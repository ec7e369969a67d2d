/*
 * Collects the roles of the new business and the addresses at which people are invited to them.
 * The rows are drawn from WZ.roles, and their controls carry the index of the role, by which the
 * actions find it again. Each change to the list is therefore followed by a redraw, or the indexes
 * would point at the wrong roles. Going on first takes in a role that is typed but not yet added,
 * then looks for the first unusable address.
 */
import { $, A, btn, data, empty, html, ibtn, inp, item, type Markup, note, toast } from '#kit';
import { emailOk } from '#records';
import { isTaken } from '#roles/admin/users.ts';
import { tells } from './fields.ts';
import { type Role, WZ } from './state.ts';
import { drawStep, type Step, stepForm, wizard } from './steps.ts';

const line = ({ r, email, own }: Role, i: number): Markup =>
  item(html`
    <div><b>${r}</b><small>${own ? 'Своя роль: права настроите после запуска' : 'Права и рабочее место по шаблону'}</small></div>
    ${inp(`wz-role${i}`, 'name@company.ru', email, 'email', html`autocomplete="off" aria-label="Почта: ${r}"${data({ in: 'wzRole', i })}`)}
    ${ibtn('x', 'wzRoleDel', `Убрать роль «${r}»`, { data: { i } })}`);

/** Makes a role of what is typed as one. There is no second one of the same name. */
function addRole(): boolean {
  // The result is false just for a duplicate, whose name stays in the box to be changed. An empty
  // box adds nothing and still gives true, so it doesn't stop anyone from going on.
  const r = WZ.newRole.trim();
  const same = WZ.roles.find((role) => role.r.toLowerCase() === r.toLowerCase());
  if (same) toast(`Роль «${same.r}» уже есть`, 'warn');
  else if (r) {
    WZ.roles.push({ r, email: '', own: true });
    WZ.newRole = '';
    drawStep();
  }
  return !same;
}

/** Why nobody can be invited to a role at the address that stands there. */
function fault({ r, email }: Role, i: number): string | undefined {
  // An empty address is allowed: the role is created and nobody is invited to it yet.
  if (!email) return;
  if (!emailOk(email)) return `Проверьте почту для роли «${r}»`;
  // The comparison looks at earlier rows alone, so of two equal addresses the later one is at
  // fault. If rows 0 and 2 share one, row 2 is reported and focused. Case makes no difference
  // here.
  const isTwice = WZ.roles.slice(0, i).some((other) => other.email.toLowerCase() === email.toLowerCase());
  return isTwice || isTaken(email) ? `Почта ${email} уже занята: у каждого своя учётная запись` : undefined;
}

export const roles: Step = {
  name: 'Роли и люди',
  body: () => html`
    <p>Роли создадутся с правами и рабочими местами по шаблону. Укажите почту — приглашение придёт сразу после запуска. Остальных пригласите позже в разделе «Администрирование».</p>
    ${stepForm(WZ.roles.length ? html`<div>${WZ.roles.map(line)}</div>` : empty('users', 'Ролей нет. Добавьте хотя бы руководителя.'))}
    <form class="row">
      ${inp('wzNewRole', 'Ещё роль, например «Старший смены»', WZ.newRole, 'text', html`autocomplete="off" maxlength="40" aria-label="Название новой роли"${tells('newRole')}`)}
      ${btn('Добавить роль', { icon: 'plus', submit: true, a: 'wzRoleAdd' })}
    </form>
    ${note('spark', `AI-агенты шаблона: ${WZ.tpl.agents.join(', ')}. Начнут в режиме «подсказывает», автономию включите в разделе Mirel AI.`)}`,
  isComplete() {
    if (!addRole()) return false;
    if (!WZ.roles.length) toast('Добавьте хотя бы одну роль', 'warn');
    // findIndex hands over the index as the second argument, which fault needs to know the rows
    // before it. The result is -1 when no address is wrong.
    const wrong = WZ.roles.findIndex(fault);
    if (wrong >= 0) {
      toast(fault(WZ.roles[wrong], wrong)!, 'warn');
      $(`#wz-role${wrong}`)!.focus();
    }
    return WZ.roles.length > 0 && wrong < 0;
  },
};

A.wzRole = ({ value, dataset }: HTMLInputElement) => {
  WZ.roles[Number(dataset.i)].email = value.trim();
  drawStep();
};

A.wzRoleAdd = () => {
  addRole();
  const field = $('#wzNewRole')!;
  field.focus();
  field.scrollIntoView({ block: 'nearest' });
};

A.wzRoleDel = ({ dataset }) => {
  // This keeps hold of the array itself, not a copy. Removing and restoring change it in place,
  // while switching the template puts another array into WZ, and that is how the undo below
  // notices the switch.
  const { roles } = WZ;
  const at = Number(dataset.i);
  const [role] = roles.splice(at, 1);
  drawStep();
  toast(`Роль «${role.r}» убрана`, 'info', {
    label: 'Вернуть',
    fn() {
      // Another template has other roles.
      if (!wizard() || WZ.roles !== roles) return;
      // If other roles have gone meanwhile, the old place may lie beyond the end; splice then
      // appends. A role from place 2 comes back at place 1 when one role is left.
      roles.splice(at, 0, role);
      drawStep();
    },
  });
};
