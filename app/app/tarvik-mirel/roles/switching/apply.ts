import { forgetChats } from '#assistant/page/forget.ts';
import { ME, PEOPLE, type Person, setMe } from '#data';
import { $$, closeToast, nextUser, open, S, store } from '#kit';
import { endUndo, PER, whenLoaded, XS } from '#records';
import { curPersona, ownBiz, personPerson } from '../personas/person.ts';
import type { Persona } from '../personas/persona.ts';
import { PER_BY } from '../personas/personas.ts';
import { notifSwap } from './notices.ts';

/** How somebody acts in a persona. */
export interface Acting {
  /** Who it is, where that isn't the one whom the persona names. */
  person?: Person;
  /** An administrator is at work under this person's name. */
  imp?: Impersonation;
  /** The person acts on somebody's behalf. */
  deleg?: Behalf;
  /** Somebody sees how the work is done there. */
  look?: Look;
  /** The business whose data is chosen, where the persona sees those of all. */
  biz?: string;
}

/** A persona and who acts in it: what one returns to. */
export interface Seat extends Acting {
  persona: string;
}

export interface Impersonation {
  /** The administrator's name. */
  by: string;
  back: Seat;
}

export interface Behalf {
  /** The record of the delegation, who has handed the persona over, until which day, and what of it. */
  id: string;
  from: string;
  to: string;
  /** The end of that day. */
  until: number;
  scope: string;
  back: Seat;
}

export interface Look {
  /** The name of who it is. */
  by: string;
  back: Seat;
  /** The screen is a mere picture: nothing on it can be pressed. */
  still: boolean;
}

declare module '#records/engine/state.ts' {
  interface EngineState {
    imp?: Impersonation;
    deleg?: Behalf;
    look?: Look;
  }
}

/** Run after every change of the persona, in their order. */
export const PERSONA_HOOKS: ((persona: Persona | null, acting: Acting) => void)[] = [];

export const seatNow = (): Seat => {
  const { imp, deleg, look } = XS;
  return { persona: PER()?.id ?? 'owner', person: ME, imp, deleg, look, biz: S.biz };
};

/** The seat from which this one was taken; nothing for somebody's own. */
export const takenFrom = ({ imp, deleg, look }: Acting): Seat | undefined => (look ?? imp ?? deleg)?.back;

/** The seat that is the user's own, from which all others were taken. */
function ownSeat(seat: Seat): Seat {
  const before = takenFrom(seat);
  return before ? ownSeat(before) : seat;
}

/** The name of who is at the page, under whatever name. */
export const whoActs = (): string => (XS.look ?? XS.imp)?.by ?? ME.name;

/** The person as the tables have them now: they may have been filled anew since. */
const present = (person: Person): Person => PEOPLE.find(({ id }) => id === person.id) ?? person;

/** Makes somebody act in a persona, or with "owner" or an unknown one as the owner. The page is left as it is. */
export const personaApply = open((id?: string | null, acting: Acting = {}): void => {
  const next = PER_BY()[id ?? ''];
  XS.asRole = null;
  XS.persona = next && !next.all ? next : null;
  const { imp, deleg, look, biz = 'all' } = acting;
  Object.assign(XS, { imp, deleg, look });
  setMe(acting.person ? present(acting.person) : personPerson(curPersona()));
  S.biz = ownBiz()?.id ?? biz;
  if (next?.deskDept) S.deskDept = next.deskDept;
  // Nothing that the last user has asked, looked for or done goes on in the next one's name.
  forgetChats();
  nextUser(PER() ? ME.id : '');
  endUndo();
  for (const message of $$('.toast')) closeToast(message);
  notifSwap();
  // The next start brings the user back to the own persona, since nothing then says any more that it is another's.
  store.set('persona', ownSeat(seatNow()).persona);
  store.set('personaWho', takenFrom(XS) ? ME.name : null);
  for (const hook of PERSONA_HOOKS) {
    try {
      hook(PER(), acting);
    } catch (error) {
      console.error('persona', error);
    }
  }
});

whenLoaded(() => setMe(takenFrom(XS) ? present(ME) : personPerson(curPersona())));
