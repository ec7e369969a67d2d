import { toast } from '#kit';
import { ENT } from '../descriptor/registry.ts';
import { xSetStatus } from '../dialogs/status.ts';
import { xGet } from '../engine/lookup.ts';
import { xEnter } from '../engine/operations/enter.ts';
import { xEq, xPlain } from '../engine/plain.ts';
import { xCheckOne } from './check.ts';

/**
 * Saves one field that a person edited outside a form: in a cell, in the record panel. A status goes its usual way.
 * Returns what is wrong with the value; then nothing was saved. `beforeSave` runs once nothing is wrong.
 */
export function xSetField(type: string, id: unknown, key: string, value: unknown, beforeSave?: () => void): string {
  const d = ENT[type];
  const f = d?.F[key];
  const r = xGet(type, id);
  if (!f || !r) return 'Запись не найдена';
  const wrong = xCheckOne(type, r, f, value);
  if (wrong) return wrong;
  beforeSave?.();
  if (key === d.status?.k) {
    xSetStatus(type, id, String(value), { byHand: true });
    return '';
  }
  // The type may have worked out another value.
  const said = () => `«${f.l}»: ${xPlain(f, r[key], r)}`;
  const changes = xEnter(type, id, { [key]: value }, said);
  if (changes?.length === 0 && !xEq(r[key], value)) toast(said(), 'info');
  return '';
}
