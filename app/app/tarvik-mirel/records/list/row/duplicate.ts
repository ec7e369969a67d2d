import { toast } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { idOf, xGet, xTitle } from '../../engine/lookup.ts';
import { xOpen } from '../../engine/open-record.ts';
import { xCreate } from '../../engine/operations.ts';
import { guard } from '../../engine/rights.ts';
import { xForm } from '../../form/form.ts';

/** Creates a copy of a record and shows it. */
export function xDup(type: string, id: unknown): Row | undefined {
  const d = ENT[type];
  const r = xGet(type, id);
  if (!d || !r || !guard(type, 'create')) return;
  const copy = structuredClone(r);
  // An id that people enter goes on to the next number.
  if (d.newId) delete copy[d.key];
  if (d.dup) d.dup(copy);
  else if (d.tk) copy[d.tk] = `${copy[d.tk]} (копия)`;
  const made = xCreate(type, copy, { silent: true });
  toast(`Создана копия: ${xTitle(type, made)}`, 'ok', { label: 'Изменить', fn: () => xForm(type, idOf(type, made)) });
  xOpen(type, idOf(type, made));
  return made;
}
