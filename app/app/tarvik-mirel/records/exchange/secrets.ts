import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';

/** A record as it may leave the system in a file: passwords and keys stay here. */
export const withoutSecrets = (type: string, r: Row): Row =>
  Object.fromEntries(Object.entries(r).filter(([k]) => ENT[type]?.F[k]?.t !== 'secret'));
