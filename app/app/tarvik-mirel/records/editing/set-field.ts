import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { xGet } from '../engine/lookup.ts';
import { xUpdate } from '../engine/operations.ts';
import { xCheck } from './check.ts';

/**
 * Saves one field, edited outside a form: in a cell, in the panel's title.
 * Returns what is wrong with the value; then nothing was saved.
 */
export function xSetField(type: string, id: unknown, key: string, value: unknown): string {
  const f = ENT[type]?.F[key];
  const r: Row | null = xGet(type, id);
  if (!f || !r) return '';
  const wrong = xCheck(f, value, { ...r, [key]: value }, { t: type, id: String(id), mode: 'edit' });
  if (!wrong) xUpdate(type, id, { [key]: value });
  return wrong;
}
