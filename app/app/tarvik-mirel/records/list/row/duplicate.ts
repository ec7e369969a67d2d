import { toast } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { idOf, xGet, xTitle } from '../../engine/lookup.ts';
import { xOpen } from '../../engine/open-record.ts';
import { xCreate } from '../../engine/operations.ts';
import { guard } from '../../engine/rights.ts';
import { xForm } from '../../form/form.ts';
import { xCopy } from './copy.ts';

/** Creates a copy of a record and shows it. */
export function xDup(type: string, id: unknown): Row | undefined {
  const r = xGet(type, id);
  if (!r || !guard(type, 'create')) return;
  const made = xCreate(type, xCopy(type, r), { silent: true });
  toast(`Создана копия: ${xTitle(type, made)}`, 'ok', { label: 'Изменить', fn: () => xForm(type, idOf(type, made)) });
  xOpen(type, idOf(type, made));
  return made;
}
