import { NOTIFS } from '#data';
import { PERSONAS } from '#roles/personas/personas.ts';
import { personaSet } from '#roles/switching/switch.ts';

/** In whose bells something stands that has just been said; the owner hears of nearly all. */
export function hearing(t: string): string[] {
  const all = PERSONAS.map(({ id }) => id).filter((id) => id !== 'owner' && id !== 'admin');
  const hears = all.filter((id) => {
    personaSet(id, { silent: true });
    return NOTIFS.some((notice) => notice.t === t && notice.at > Date.now() - 60_000);
  });
  personaSet('owner', { silent: true });
  return hears;
}
