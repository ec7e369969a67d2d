import { type LineItem, type StockGoods, trQty } from '#data';
import { fmx, groupBy, type Markup, note, toast } from '#kit';
import { arriving, leaving } from '#record-types/stock/goods.ts';
import { xSetStatus } from '#records';

// Documents by which goods enter the stock, or leave it, inside the holding: they are done once that has happened.

interface Document {
  id: string;
  wh: string;
  lines: LineItem[];
  goods?: StockGoods[];
  st: string;
}

/** The field in which they note these goods. */
export const GOODS = {
  k: 'goods',
  l: 'Движение по складу',
  ref: 'sku',
  items: true,
  form: false,
  detail: false,
  col: false,
  csv: false,
  imp: false,
  nolog: true,
} as const;

/** Lets the goods of a document enter the stock, or leave it as far as they are there. */
export function post(type: 'woff' | 'kit', { id, wh, lines }: Document, enter: boolean): void {
  const goods = (enter ? arriving : leaving)(wh, lines);
  if (goods.length) xSetStatus(type, id, 'done', { extra: { goods } });
  else toast(`Склад ${wh}: ни одной из позиций нет в наличии`, 'warn');
}

/** Of what a done document has moved less than its lines say: "Кофе в зёрнах: 86 из 100". */
function shortfall({ lines, goods = [] }: Document): string[] {
  const moved = new Map(goods.map(({ n, q }) => [n, q]));
  return [...groupBy(lines, ({ n }) => n)].flatMap(([n, same]) => {
    const [q, done] = [trQty({ lines: same }), moved.get(n) ?? 0];
    return done < q ? `${n}: ${fmx(done, 2)} из ${fmx(q, 2)}` : [];
  });
}

/** What a document hasn't done of all that it says, if there is anything. */
function undone(r: Document, enter: boolean): string | undefined {
  const missing = shortfall(r);
  const why = enter
    ? 'Оприходовано не всё: остальных товаров нет в справочнике'
    : 'Списано не всё: на складе было меньше';
  return missing.length ? `${why}. ${missing.join('; ')}` : undefined;
}

/** Tells how it went when a document is done. */
export function tellPosted(r: Document, enter: boolean, success: string): void {
  const rest = undone(r, enter);
  toast(rest ?? success, rest ? 'warn' : 'ok');
}

/** What a document hasn't done stays to be read there. */
export function undoneNote(r: Document, enter: boolean): Markup | undefined {
  const rest = r.st === 'done' && undone(r, enter);
  return rest ? note('alert', rest, 'warn') : undefined;
}
