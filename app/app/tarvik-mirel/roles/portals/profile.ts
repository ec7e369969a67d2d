import { EXT_USERS, ME } from '#data';
import { facts, html, note } from '#kit';
import { aboutMe, photoField, setOwnTfa } from '#modules/settings/profile.ts';
import { PER, xColleagues } from '#records';
import { setExtUser } from '../admin/users.ts';

/** Whether the user is a partner's, or has only been invited: such people have an account here, but no record as employees. */
const isGuest = (): boolean => EXT_USERS.some(({ id }) => id === ME.id);

// They only read there who they are.
aboutMe.wrap((inner) => () => {
  if (!isGuest()) return inner();
  const { name, role: job, dept, email, ph } = ME;
  const known = [
    ['Имя и фамилия', name],
    ['Должность', job],
    ['Компания', dept],
    ['Почта', email],
    ['Телефон', ph],
  ] as const;
  const [manager] = PER()?.ext ? xColleagues() : [];
  return html`<div class="stack">
    ${photoField()}
    ${facts(known.filter(([, value]) => value))}
    ${note('info', `Эти данные ведёт Tarvik Group. Если они изменились, сообщите менеджеру${manager ? `: ${manager.name}` : ''}`)}
  </div>`;
});

setOwnTfa.wrap((inner) => (tfa) => {
  if (!isGuest()) return inner(tfa);
  setExtUser(ME.id, { tfa });
  ME.tfa = tfa;
});
