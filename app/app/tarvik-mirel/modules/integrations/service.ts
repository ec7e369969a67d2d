import { INTEG, INTEG_CATS, INTEG_COLORS, type Integ } from '#data';
import { ago, initials, labelOf, type Markup, monoTile } from '#kit';
import { keptTable } from '#records';

export const setService = keptTable('integrations', INTEG, 'id');

export const service = (id?: string): Integ | undefined => INTEG.find((x) => x.id === id);

export const connected = (): Integ[] => INTEG.filter(({ on }) => on);

/** The connected ones that need a look. */
export const failing = (): Integ[] => connected().filter(({ st }) => st !== 'ok');

export const isPaused = ({ set }: Integ): boolean => set?.sync === false;

/** A service loads its data anew so often. */
const PACE = 15 * 60_000;

/** How fresh the data of a service are. */
export function freshness(x: Integ): string {
  const { at, sync = '' } = x;
  if (isPaused(x)) return 'на паузе';
  return at ? ago(Date.now() - ((Date.now() - at) % PACE)) : sync;
}

export const categoryOf = ({ c }: Integ): string => labelOf(INTEG_CATS, c);

export const integTile = ({ n, c }: Integ, size = 40): Markup =>
  monoTile(initials(n), INTEG_COLORS[c], size, Math.round(size * 0.28), Math.round(size * 0.32));
