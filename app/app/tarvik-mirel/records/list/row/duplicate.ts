import { toast } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { guard } from '../../engine/allow.ts';
import { idOf, xGet, xTitle } from '../../engine/lookup.ts';
import { xOpen } from '../../engine/open-record.ts';
import { xCreate } from '../../engine/operations/create.ts';
import { workOut } from '../../engine/up-to-now.ts';
import { isEmpty } from '../../fields/empty.ts';
import { formFields } from '../../form/body.ts';
import { xForm } from '../../form/form.ts';
import { xCopy } from './copy.ts';

/** Whether a person has to look at a copy first: something is missing in it, or would begin to happen to it at once. */
function isUnfinished(type: string, copy: Row): boolean {
  const d = ENT[type]!;
  if (d.dupForm) return true;
  if (formFields(d, 'create').some((f) => f.req && isEmpty(copy[f.k]) && (f.when?.(copy) ?? true))) return true;
  const made = structuredClone(copy);
  if (d.later) workOut(type, made, 'create', []);
  return Object.values(d.later ?? {}).some(({ on, when }) => !on && when(made));
}

/** Creates a copy of a record and shows it, or its form where it isn't finished. */
export function xDup(type: string, id: unknown): Row | undefined {
  const r = xGet(type, id);
  if (!r || !guard(type, 'view', r) || !guard(type, 'create')) return;
  const copy = xCopy(type, r);
  if (isUnfinished(type, copy)) return void xForm(type, undefined, { preset: copy });
  const made = xCreate(type, copy, { silent: true, quiet: true });
  toast(`Создана копия: ${xTitle(type, made)}`, 'ok', { label: 'Изменить', fn: () => xForm(type, idOf(type, made)) });
  xOpen(type, idOf(type, made));
  return made;
}
