import { ME } from '#data';
import { $, A, DRAWER, mobileOn, S, slot, store, toast, topModal } from '#kit';
import { PER, xRoleSet } from '#records';
import { closeAll, go, renderApp, setPlace } from '#shell';
import { curPersona } from '../personas/person.ts';
import type { Persona } from '../personas/persona.ts';
import { PER_BY } from '../personas/personas.ts';
import { type Acting, personaApply, type Seat } from './apply.ts';
import { homeOf } from './home.ts';

/** Greets whoever is in a persona for the first time. */
export const personaWelcome = slot<(persona: Persona) => void>();

/** Changes the persona: the whole page becomes that of another user. With `silent` nothing is said about it. */
export function personaSet(id?: string | null, options: Acting & { silent?: boolean } = {}): void {
  if (!PER_BY()[id || 'owner']) return;
  closeAll();
  personaApply(id, options);
  if (!S.logged) return;
  const home = homeOf(PER());
  if (mobileOn()) {
    setPlace(...home);
    renderApp();
  } else {
    // The sidebar and the top bar are drawn anew, too.
    $('#shell')?.remove();
    go(...home);
  }
  if (!options.silent) greet(options);
}

/** Ends acting under another's name or on another's behalf. */
export const returnTo = ({ persona, ...acting }: Seat): void => personaSet(persona, { ...acting, silent: true });

/** Greets the user, if nobody has been in this persona before. Returns whether that is so. */
export function welcomeOnce(): boolean {
  const now = curPersona();
  const seen = `pw.${now.id}`;
  if (!personaWelcome.now || mobileOn() || store.get(seen, false)) return false;
  setTimeout(() => {
    // Who has gone on to another persona, or is at something already, is greeted the next time.
    if (!S.logged || now !== curPersona() || topModal() || DRAWER) return;
    store.set(seen, true);
    personaWelcome.now!(now);
  }, 250);
  return true;
}

function greet({ imp }: Acting): void {
  if (imp) toast(`Вы вошли от имени ${ME.name}. Действия записываются в журнал`, 'warn');
  else if (mobileOn()) toast(`${curPersona().n}${PER() ? ` · ${ME.name}` : ''}`, 'info');
  else if (!welcomeOnce())
    toast(PER() ? `Роль: ${PER()!.n} · ${ME.name}` : 'Вы снова владелец холдинга, видны все разделы', 'info');
}

A.personaGo = ({ dataset }) => personaSet(dataset.id);

// The rights of a role can be tried out only by who has them all.
xRoleSet.wrap((inner) => (preview) => {
  if (preview !== null && PER()) {
    personaApply();
    renderApp();
  }
  inner(preview);
});
