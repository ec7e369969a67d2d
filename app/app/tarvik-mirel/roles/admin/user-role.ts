/*
 * Gives an account another persona, chosen from a menu on the role button. One function decides
 * which personas are allowed; it fills the menu and also checks the choice when it comes back. The
 * owner gets an empty list there, so that account keeps its persona. After the change a toast
 * offers to undo it.
 */
import { A, closePop, menuHTML, openPop, toast } from '#kit';
import { OWNER } from '#record-types/access/user.ts';
import { guardChange, undoToast, xAudit, xRedraw, xUpdate } from '#records';
import type { Persona } from '../personas/persona.ts';
import { PERSONAS } from '../personas/personas.ts';
import { admU, isPartner, pName, setExtUser, type User } from './users.ts';

/** The personas that somebody can have. The owner keeps that one, and nobody else gets it. */
const choices = (user: User): Persona[] =>
  user.id === OWNER ? [] : PERSONAS.filter(({ all, ext }) => !all && !!ext === isPartner(user));

A.admRole = (button) => {
  const user = admU(button.dataset.id);
  if (!user || !guardChange('admin')) return;
  const roles = choices(user);
  if (!roles.length) return void toast('Холдинг не может остаться без владельца', 'warn');
  openPop(
    button,
    menuHTML([
      { head: `Роль: ${user.name}` },
      ...roles.map(({ id, n, icon, who, custom }) => ({
        label: n,
        icon,
        sub: !custom && who === user.name && 'основная роль',
        check: id === user.persona,
        a: 'admRoleSet',
        data: { id: user.id, p: id },
      })),
    ]),
    { w: 300, align: 'left' },
  );
};

/** Gives somebody another persona. The audit log tells of it, also when it is taken back. */
export function setPersona({ id, name, person, persona: before }: User, persona: string): void {
  const entry = ['Изменил роль пользователя', `${name}: ${pName(before)} → ${pName(persona)}`, 'warn'] as const;
  // `xUpdate` receives the audit entry together with the change. The table of partners' users gets
  // the change alone, so the entry and the redraw have to follow.
  if (person) xUpdate('user', id, { persona }, { entry });
  else {
    setExtUser(id, { persona });
    xAudit(...entry);
    xRedraw();
  }
}

A.admRoleSet = ({ dataset: { id, p = '' } }) => {
  closePop();
  const user = admU(id);
  // Choosing the present persona again ends here, without an audit entry or an undo.
  if (!user || user.persona === p || !choices(user).some((one) => one.id === p) || !guardChange('admin')) return;
  setPersona(user, p);
  undoToast(`${user.name}: роль «${pName(p)}». Права обновятся при следующем действии`, () => {
    // The account is read again, so that the audit entry names the persona it has at the time of
    // the undo as the former one. If the account is gone by then, nothing happens.
    const now = admU(id);
    if (now) setPersona(now, user.persona);
  });
};
