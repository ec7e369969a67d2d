import { type Level, PERMS } from '#data';
import { store, whenStored } from '#kit';
import { DB, xRedraw } from '#records';

const DEMO = structuredClone(PERMS);

/** The levels that somebody has changed, by section and role. As a setting they hold from the first moment of a start. */
const changed = (): Record<string, Record<number, Level> | undefined> => store.get('perms', {});

function lay(): void {
  const now = changed();
  for (const [section, levels] of Object.entries(DEMO))
    PERMS[section] = levels.map((level, role) => now[section]?.[role] ?? level);
}
lay();
whenStored('perms', () => {
  lay();
  xRedraw();
});

DB.reset.wrap((inner) => () => {
  inner();
  store.forget('perms');
});

/** Gives a role another level in a section. */
export function setLevel(section: string, role: number, level: Level): void {
  const before = changed();
  store.set('perms', { ...before, [section]: { ...before[section], [role]: level } });
  lay();
}
