import { MOST } from '#assistant/wording/parts.ts';

/** The first of many in a line for the language model: "РЗ-01, РЗ-02 и ещё 12". */
export function nameFirst<T>(all: readonly T[], name: (one: T) => string, between = '; '): string {
  const more = all.length - MOST;
  return all.slice(0, MOST).map(name).join(between) + (more > 0 ? ` и ещё ${more}` : '');
}
