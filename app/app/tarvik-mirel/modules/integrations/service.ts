import { INTEG, INTEG_CATS, INTEG_COLORS, type Integ } from '#data';
import { initials, labelOf, type Markup, monoTile } from '#kit';

export const service = (id?: string): Integ | undefined => INTEG.find((x) => x.id === id);

export const connected = (): Integ[] => INTEG.filter(({ on }) => on);

/** The connected ones that need a look. */
export const failing = (): Integ[] => connected().filter(({ st }) => st !== 'ok');

export const categoryOf = ({ c }: Integ): string => labelOf(INTEG_CATS, c);

export const integTile = ({ n, c }: Integ, size = 40): Markup =>
  monoTile(initials(n), INTEG_COLORS[c], size, Math.round(size * 0.28), Math.round(size * 0.32));
