import { XS } from '#records';
import { type Look, seatNow, whoActs } from './apply.ts';
import { personaSet } from './switch.ts';

/**
 * Shows the user how the work is done in a persona, until `returnTo(XS.look.back)`. The owner may also do it there, as
 * everybody may in their own persona.
 */
export function lookAs(persona: string, about: Omit<Look, 'by' | 'back' | 'still'>): void {
  const back = XS.look?.back ?? seatNow();
  const isOwn = persona === back.persona;
  const still = !isOwn && back.persona !== 'owner';
  personaSet(persona, { ...(isOwn && back), look: { ...about, by: whoActs(), back, still }, silent: true });
}

// Nobody comes by keys to what they can't press.
addEventListener('keydown', (event) => XS.look?.still && event.stopPropagation(), true);
