import { ME, PEOPLE } from '#data';
import { verb } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { xGet, xTitle } from '../../engine/lookup.ts';
import { xMeta } from '../../engine/meta.ts';
import { tellOther } from '../../engine/tell.ts';
import { mentioned } from './mentions.ts';

/** Those whom a comment about a record concerns: whom it mentions, who is named in the record, and who has said something. */
function hearers(type: string, id: string, text: string): Set<string> {
  const { fields, owner } = ENT[type]!;
  const r = xGet(type, id)!;
  const named = fields.filter(({ t }) => t === 'user').map(({ k }) => String(r[k] ?? ''));
  return new Set([...mentioned(text), ...named, owner?.(r) ?? '', ...xMeta(type, id).c.map(({ who }) => who)]);
}

/** Tells them of it. Colleagues find the record from their own day, as not each may open its section. */
export function tellComment(type: string, id: string, text: string): void {
  const t = `${ME.name} ${verb(ME.name, 'написал', 'написала')} в «${xTitle(type, xGet(type, id)!)}»`;
  for (const name of hearers(type, id, text)) {
    const route = PEOPLE.some((one) => one.name === name) ? 'portal' : (ENT[type]!.route ?? 'dashboard');
    tellOther(name, { ic: 'msg', kind: 'men', t, d: text, route, rec: [type, id] });
  }
}
