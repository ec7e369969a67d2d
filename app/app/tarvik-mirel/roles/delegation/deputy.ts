import { ME } from '#data';
import { A, btn, fmtD, note, roleLc, toast } from '#kit';
import { dayAsks } from '#modules/portal/today.ts';
import { XS } from '#records';
import { PER_BY } from '../personas/personas.ts';
import { seatNow } from '../switching/apply.ts';
import { personaSet, returnTo } from '../switching/switch.ts';
import { DELEG, type Delegation } from './delegations.ts';

/** The roles that the user may take over, but for the one that is taken now. */
const offered = (): Delegation[] =>
  DELEG.filter(({ id, to, fromP }) => to === ME.name && PER_BY()[fromP] && id !== XS.deleg?.id);

dayAsks.wrap((inner) => () => [
  ...offered().map(({ id, from, d1, d2, scope, why }) =>
    note(
      'users',
      `${from} передаёт вам полномочия с ${fmtD(d1)} по ${fmtD(d2)}: ${roleLc(scope)}. Причина: ${why.toLowerCase()}`,
      'acc',
      btn('Работать по поручению', { cls: 'sm', a: 'delegUse', data: { id } }),
    ),
  ),
  ...inner(),
]);

A.delegUse = ({ dataset }) => {
  const one = offered().find(({ id }) => id === dataset.id);
  if (!one) return;
  const { id, from, fromP, d2: to, scope } = one;
  // An administrator who is at work under this name stays known.
  const { imp } = XS;
  personaSet(fromP, { person: ME, imp, deleg: { id, from, to, scope, back: seatNow() }, silent: true });
  toast(`Вы действуете по поручению ${from}`, 'info');
};

A.delegEnd = () => {
  if (!XS.deleg) return;
  returnTo(XS.deleg.back);
  toast('Вы вернулись к своей роли');
};
