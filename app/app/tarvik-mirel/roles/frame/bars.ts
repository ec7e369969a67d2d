/*
 * Shows a band while the user works under another's name or by delegation, each with a button that
 * ends it.
 */
import { ME } from '#data';
import { btn, fmtD, html, ic, inSentence } from '#kit';
import { XS, xRoleBar } from '#records';
import { curPersona } from '../personas/person.ts';

xRoleBar.wrap((inner) => () => {
  const { imp, deleg } = XS;
  // The usual bar appears only when neither is set. With both set, two bands stand one after the
  // other, and each is ended by its own button.
  if (!imp && !deleg) return inner();
  // An administrator may also act on somebody's behalf under another's name.
  return html`${
    imp &&
    html`<div class="band warn" role="status">
      ${ic('eye')}
      <span>Вход от имени <b>${ME.name}</b>, роль «${curPersona().n}». Все действия записываются в журнал, пользователь получит уведомление</span>
      ${btn('Завершить', { cls: 'sm', a: 'impEnd' })}
    </div>`
  }${
    deleg &&
    html`<div class="band acc" role="status">
      ${ic('users')}
      <span>Вы действуете по поручению <b>${deleg.from}</b> до ${fmtD(deleg.to)}: ${inSentence(deleg.scope)}</span>
      ${btn('Вернуться к своей роли', { cls: 'sm', a: 'delegEnd' })}
    </div>`
  }`;
});
