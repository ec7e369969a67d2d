import { btn, type Markup } from '#kit';
import type { Process } from '../process.ts';

/** Starts a walk through a process, in the role of everyone who takes part. */
export const walkButton = ({ id, n }: Process, cls = ''): Markup =>
  btn('Пройти по ролям', { icon: 'play', cls: `pri ${cls}`, a: 'flowWalk', data: { id }, about: n });
