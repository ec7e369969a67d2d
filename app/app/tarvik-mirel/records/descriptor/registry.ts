import { count } from '#kit';
import { xOpts } from '../fields/options.ts';
import type { Descriptor, Ent } from './descriptor.ts';
import type { AnyField, Row } from './field.ts';

/** All record types by name. Links and language models may ask for any word: none is inherited. */
export const ENT: Record<string, Ent | undefined> = Object.create(null);

/** The types whose records are kept between runs, each by its own type. */
export const persisted = (): Ent[] => Object.values(ENT).flatMap((d) => (d && d.persist === undefined ? [d] : []));

/** Registers a record type. Later sections may still change single members of what it returns. */
export function ent<R extends object>(descriptor: Descriptor<R>): Ent {
  // The engine works on records of any type; here is the one place where the row's own type is let go.
  const d = descriptor as unknown as Ent;
  const one = d.one.toLowerCase();
  d.key ??= 'id';
  d.title ??= (r) => String(r[d.tk ?? d.key] ?? '');
  d.forms ??= [one, one, one];
  d.acc ??= one;
  d.g ??= 'f';
  d.nw ??= `${gw(d, 'Новый', 'Новая', 'Новое')} ${one}`;
  d.views ??= [];
  d.fields = d.fields.map(
    (f): AnyField => ({
      ...f,
      t: f.t ?? 'text',
      // No record is without its status.
      ...(f.k === d.status?.k && { req: true, def: f.def ?? ((r: Row) => xOpts(f, r)[0]?.[0]) }),
      ...(f.fixed === true && { bulk: false }),
      ...(f.inner && { form: false, detail: false, col: false, csv: false, nolog: true }),
      // What goods are called follows the stock list.
      ...(f.t === 'lines' && { ref: 'sku', items: true as const }),
    }),
  );
  d.F = Object.fromEntries(d.fields.map((f) => [f.k, f]));
  d.cols = d.cols.map((c) => (typeof c === 'string' ? { k: c } : c));
  ENT[d.type] = d;
  return d;
}

/** The word that agrees with the type's noun: `gw(d, 'создан', 'создана', 'создано')`. */
export const gw = (d: Ent, m: string, f: string, n: string): string => (d.g === 'm' ? m : d.g === 'n' ? n : f);

/** "3 сделки" */
export const cnt = (type: string, n: number): string => count(n, ...ENT[type]!.forms);

/** What something is done to: "удалить 21 сделку" */
export function cntAcc(type: string, n: number): string {
  const { acc, forms } = ENT[type]!;
  return count(n, acc, forms[1], forms[2]);
}
