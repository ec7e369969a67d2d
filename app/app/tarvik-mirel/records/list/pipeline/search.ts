import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xPlain } from '../../engine/plain.ts';

const texts = (value: unknown): string =>
  value && typeof value === 'object' ? Object.values(value).map(texts).join(' ') : String(value);

/** All that a record can be found by, in lower case. */
export function xSearchText(type: string, r: Row): string {
  const { search, fields, key } = ENT[type]!;
  if (search) return search(r).toLowerCase();
  let text = '';
  for (const f of fields) {
    const value = r[f.k];
    if (value == null || f.t === 'secret' || f.t === 'bool' || f.t === 'range') continue;
    const named = f.t === 'select' || f.t === 'ref' || f.t === 'biz';
    text += `${named ? xPlain(f, value, r) : texts(value)} `;
  }
  return (text + r[key]).toLowerCase();
}
