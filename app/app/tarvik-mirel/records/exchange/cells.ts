import { BIZ, type CheckItem, type LineItem } from '#data';
import { digits, fmtIban, isoDay, parseMoney, parseRu } from '#kit';
import type { Ent } from '../descriptor/descriptor.ts';
import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf, xTitle } from '../engine/lookup.ts';
import { xPlain } from '../engine/plain.ts';
import { isEmpty } from '../fields/empty.ts';
import { typedDate } from '../fields/kinds/date.ts';
import { KIND } from '../fields/kinds.ts';
import { xOpts } from '../fields/options.ts';
import { chooser, low, people, spaced } from './names.ts';
import { numberReader } from './numbers.ts';

// How values stand in the cells of tables that come from elsewhere or go there.

/** The heading of the ids. By them an import finds the records of an export again. */
export const idLabel = ({ key, F, idLabel = F[key]?.l ?? 'ID' }: Ent): string => idLabel;

/** "18.10.2026" */
const dotted = (date: Date): string => isoDay(date).split('-').reverse().join('.');

/** The text of a value in a table; nothing for an empty one. */
export function xCsvVal(f: AnyField, value: unknown, r: Row): string {
  if (isEmpty(value) || f.t === 'secret') return '';
  if (f.csv) return f.csv(value, r);
  switch (f.t) {
    case 'money':
    case 'number':
    case 'pct':
    case 'range':
      return String(value).replace('.', ',');
    case 'date': {
      const date = parseRu(value);
      return date ? dotted(date) : String(value);
    }
    case 'bool':
      return value ? 'да' : 'нет';
    case 'lines':
      return (value as LineItem[]).map(({ n, q, p }) => `${n} × ${q} по ${p}`).join('; ');
    case 'check':
      return (value as CheckItem[]).map(({ t, d }) => `[${d ? 'x' : ' '}] ${t}`).join('; ');
    default: {
      const text = xPlain(f, value, r);
      // Spreadsheet programs take an account for a number, and round it, unless its digits stand in groups.
      return /^\d{20}$/.test(text) ? fmtIban(text) : text;
    }
  }
}

/** A field's mask, unless it would drop digits: what is too long has to be seen. */
function masked(text: string, mask: (text: string) => string): string {
  const result = mask(text);
  return digits(result).length < digits(text).length ? text : result;
}

/**
 * Reads the cells of a column, which is given with its heading. `r` is the record so far. Gives the value that a record
 * keeps, or nothing when the cell names a choice that there isn't; what else is wrong with a value, the field's check says.
 */
export function cellReader(f: AnyField, heading: string, cells: readonly string[]): (text: string, r: Row) => unknown {
  switch (f.t) {
    case 'money':
      return numberReader(heading, cells, parseMoney);
    case 'number':
    case 'pct':
    case 'range':
      return numberReader(heading, cells);
    case 'date':
      return typedDate;
    case 'bool':
      return (text) => /^(да|yes|1|true|вкл)/i.test(text);
    case 'user':
      return people();
    case 'tags':
    case 'users': {
      const read = f.t === 'users' ? people() : spaced;
      return (text) =>
        text
          .split(/[,;]\s*/)
          .filter(Boolean)
          .map(read);
    }
    case 'select': {
      const options = (r?: Row) => chooser(xOpts(f, r).map(([value, label]) => [value, label]));
      if (typeof f.opts === 'function') return (text, r) => options(r)(text);
      return options();
    }
    case 'biz':
      return chooser([
        ...(f.noAll ? [] : [['all', 'Холдинг'] as const]),
        ...BIZ.map(({ id, name }) => [id, name] as const),
      ]);
    case 'ref': {
      const type = f.ref!;
      const { vkey } = f;
      const targets = ENT[type]?.rows() ?? [];
      const choose = chooser(targets.map((r) => [vkey ? r[vkey] : idOf(type, r), xTitle(type, r), idOf(type, r)]));
      // A reference by name may also name something that isn't among the records yet, always in the same spelling.
      const news = new Map<string, string>();
      return (text) => {
        if (!news.has(low(text))) news.set(low(text), spaced(text));
        return choose(text) ?? (vkey ? news.get(low(text)) : undefined);
      };
    }
    // Old encodings have no multiplication sign: there it has become a letter.
    case 'lines':
      return (text) => {
        const items = [...text.matchAll(/(.+?) [×xх] (\S+) по (\S+?)(?:; |$)/g)];
        return items.length ? items.map(([, n, q, p]): LineItem => ({ n, q: Number(q), p: Number(p) })) : undefined;
      };
    case 'check':
      return (text) => {
        const items = [...text.matchAll(/\[([x ])\] (.+?)(?:; (?=\[[x ]\] )|$)/g)];
        return items.length ? items.map(([, done, t]): CheckItem => ({ t, d: done === 'x' })) : undefined;
      };
    default: {
      const { mask, wide } = KIND[f.t];
      if (mask) return (text) => masked(text, mask);
      return wide ? (text) => text : spaced;
    }
  }
}
