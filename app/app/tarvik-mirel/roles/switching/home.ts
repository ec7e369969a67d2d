import { MODS, MODULE_IDS } from '#shell';
import type { Persona } from '../personas/persona.ts';
import { PERSONAS } from '../personas/personas.ts';
import { pMod } from '../rights/levels.ts';

/** Where a persona begins: at its home or, while that is closed or absent, at the own desk or the first open section. */
export function homeOf(persona: Persona | null): readonly [route: string, tab?: string] {
  const { home } = persona ?? PERSONAS[0];
  const isOpen = (id: string) => !!MODS[id] && pMod(persona, id) !== 'none';
  return isOpen(home[0]) ? home : [['portal', ...MODULE_IDS].find(isOpen) ?? 'settings'];
}
