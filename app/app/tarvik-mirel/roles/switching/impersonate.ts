import { BIZ_BY, ME, PEOPLE, type Person } from '#data';
import { A, confirmBox, html, toast } from '#kit';
import { thisYear } from '#record-types/staff/employee.ts';
import { XS, xAudit, xNotify } from '#records';
import { isPartner, type User } from '../admin/users.ts';
import { personPerson } from '../personas/person.ts';
import { PER_BY } from '../personas/personas.ts';
import { seatNow, whoActs } from './apply.ts';
import { personaSet, returnTo } from './switch.ts';

/** Who an account belongs to. A partner's user has a desk like that of the one whom the persona names. */
function personOf(user: User, usual: Person): Person {
  const { id, name, email, tfa, org, role, biz = '' } = user;
  if (isPartner(user)) return { ...usual, id, name, email, tfa, dept: org, ph: '' };
  const employee = PEOPLE.find((one) => one.id === id);
  if (employee) return employee;
  // Somebody who is only invited yet.
  const city = BIZ_BY[biz]?.city ?? '';
  return { id, name, email, tfa, role, biz, city, dept: '', status: 'online', salary: 0, since: thisYear() };
}

/** Lets an administrator see and do what a user can, under that one's name. */
export function personaImpersonate(user: User): void {
  const { id, name, persona } = user;
  const role = PER_BY()[persona];
  if (!role) return void toast('Для пользователя не назначена роль', 'warn');
  confirmBox({
    title: `Войти от имени ${name}?`,
    text: html`Вы увидите систему как <b>${name}</b> с ролью «${role.n}». Все действия запишутся в журнал с пометкой «вход от имени», а пользователь получит уведомление. Завершить можно кнопкой в верхней полосе.`,
    ok: 'Войти',
    onOk() {
      xAudit('Вошёл от имени пользователя', `${name}, роль «${role.n}»`, 'warn');
      xNotify({
        ic: 'eye',
        sev: 'warn',
        kind: 'imp',
        t: 'Вход от вашего имени',
        d: `${ME.name}. Действия записываются в журнал`,
        route: 'settings',
        to: id,
      });
      personaSet(persona, {
        person: personOf(user, personPerson(role)),
        // Whoever goes on to a third one from there stays the same administrator.
        imp: { by: whoActs(), back: seatNow() },
      });
    },
  });
}

A.impEnd = () => {
  if (!XS.imp) return;
  const { name } = ME;
  returnTo(XS.imp.back);
  xAudit('Завершил вход от имени', name);
  toast(`Вход от имени ${name} завершён`);
};
