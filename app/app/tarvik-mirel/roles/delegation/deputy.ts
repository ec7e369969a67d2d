/*
 * Lets a user work under a persona that somebody has handed over, and brings them back afterwards.
 * Among the day's notes each delegation on offer is announced, and delegUse starts one that has
 * begun. It passes on the end time and the seat being left, which are later read from XS.deleg.
 * The way back is either delegEnd, at the user's wish, or the live hook, once the delegation is
 * revoked or over.
 */
import { ME } from '#data';
import { A, addDays, btn, fmtD, inSentence, note, parseRu, toast } from '#kit';
import { dayAsks } from '#modules/portal/today.ts';
import { XS } from '#records';
import { LIVE_HOOKS } from '#shell';
import { PER_BY } from '../personas/personas.ts';
import { seatNow } from '../switching/apply.ts';
import { personaSet, returnTo } from '../switching/switch.ts';
import { DELEG, type Delegation, hasBegun, hasEnded } from './delegations.ts';

/**
 * The personas that the user may take over now or later, but for the one that is taken now. Whoever is shown another's work
 * takes none.
 */
const offered = (): Delegation[] =>
  DELEG.filter(
    (one) => !XS.look && one.to === ME.name && PER_BY()[one.fromP] && one.id !== XS.deleg?.id && !hasEnded(one),
  );

// The offers stand before the other notes. One that hasn't begun is announced too, but without a
// button.
dayAsks.wrap((inner) => () => [
  ...offered().map((one) => {
    const { id, from, d1, d2, scope, why } = one;
    return note(
      'users',
      `${from} передаёт вам полномочия с ${fmtD(d1)} по ${fmtD(d2)}: ${inSentence(scope)}. Причина: ${why.toLowerCase()}`,
      'acc',
      hasBegun(one) && btn('Работать по поручению', { cls: 'sm', a: 'delegUse', data: { id } }),
    );
  }),
  ...inner(),
]);

A.delegUse = ({ dataset }) => {
  // Searched among the offers rather than in all delegations, because the note may still be on
  // screen after the delegation was withdrawn or ran out.
  const one = offered().find(({ id }) => id === dataset.id);
  if (!one || !hasBegun(one)) return;
  const { id, from, fromP, d2: to, scope } = one;
  // An administrator who is at work under this name stays known.
  const { imp } = XS;
  // The last day counts in full: if it is 10 March, the end is the start of 11 March.
  const until = addDays(parseRu(to)!, 1).getTime();
  // The person stays the user; only the persona changes. seatNow() is evaluated before the switch,
  // so it holds the seat to return to.
  personaSet(fromP, { person: ME, imp, deleg: { id, from, to, until, scope, back: seatNow() }, silent: true });
  toast(`Вы действуете по поручению ${from}`, 'info');
};

A.delegEnd = () => {
  if (!XS.deleg) return;
  returnTo(XS.deleg.back);
  toast('Вы вернулись к своей роли');
};

LIVE_HOOKS.push(() => {
  const { deleg } = XS;
  if (!deleg) return;
  // Revoked means that the id is no longer in the list. This is settled before the time is looked
  // at, so a delegation that is both revoked and over is reported as revoked.
  const isRevoked = !DELEG.some(({ id }) => id === deleg.id);
  if (!isRevoked && Date.now() < deleg.until) return;
  returnTo(deleg.back);
  toast(`${isRevoked ? 'Поручение отозвано' : 'Срок поручения закончился'}. Вы вернулись к своей роли`, 'info');
});
