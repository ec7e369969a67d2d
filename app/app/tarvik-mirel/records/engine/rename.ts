import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';

/** A name that changes: which fields hold such names, what it was and what it is now. */
export interface Renaming {
  holds(f: AnyField): boolean;
  from: string;
  to: string;
  /** For fields with `items`: the key under which these have it, and whether one means that record. */
  k?: string;
  means?(item: Row): boolean;
}

/** Gives the new name to whatever holds the old one among the values of a type's record. Returns the fields. */
export function rename(
  type: string,
  values: Row,
  { holds, from, to, k: key = '', means = () => true }: Renaming,
): string[] {
  const renamed: string[] = [];
  for (const { k, items } of ENT[type]?.fields.filter(holds) ?? []) {
    const value = values[k];
    if (items) {
      const found = ((value ?? []) as Row[]).filter((item) => item[key] === from && means(item));
      if (!found.length) continue;
      for (const item of found) item[key] = to;
    } else if (value === from) values[k] = to;
    else if (Array.isArray(value) && value.includes(from)) values[k] = value.map((one) => (one === from ? to : one));
    else continue;
    renamed.push(k);
  }
  return renamed;
}
