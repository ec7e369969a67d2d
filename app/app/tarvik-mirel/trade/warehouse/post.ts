import { type LineItem, quantities, type StockGoods } from '#data';
import { fmx, type Markup, note, toast } from '#kit';
import { arriving, leaving } from '#record-types/stock/goods.ts';
import { xSetStatus } from '#records';

// Write-offs, surpluses and kits: goods leave the stock or enter it, and with that the document is done.

interface Paper {
  id: string;
  wh: string;
  lines: LineItem[];
  goods?: StockGoods[];
  st: string;
}

/** Lets the goods of a document enter the stock, or leave it as far as they are there. */
export function post(type: 'woff' | 'kit', { id, wh, lines }: Paper, enter: boolean): void {
  const goods = (enter ? arriving : leaving)(wh, lines);
  if (goods.length) xSetStatus(type, id, 'done', { extra: { goods } });
  else toast(`Склад ${wh}: ни одной из позиций нет ${enter ? 'в справочнике' : 'в наличии'}`, 'warn');
}

/** What a document that is done has left undone: "Списано не всё: на складе было меньше. Кофе в зёрнах: 86 из 100". */
function undone({ lines, goods = [] }: Paper, enter: boolean): string | undefined {
  const moved = quantities(goods);
  const rest = [...quantities(lines)].flatMap(([n, wanted]) => {
    const done = moved.get(n) ?? 0;
    return done < wanted ? `${n}: ${fmx(done, 2)} из ${fmx(wanted, 2)}` : [];
  });
  const why = enter
    ? 'Оприходовано не всё: остальных товаров нет в справочнике'
    : 'Списано не всё: на складе было меньше';
  return rest.length ? `${why}. ${rest.join('; ')}` : undefined;
}

/** Tells how it went when a document is done. */
export function tellPosted(r: Paper, enter: boolean, success: string): void {
  const rest = undone(r, enter);
  toast(rest ?? success, rest ? 'warn' : 'ok');
}

/** What was left undone stays to be read in the document. */
export function undoneNote(r: Paper, enter: boolean): Markup | undefined {
  const rest = r.st === 'done' && undone(r, enter);
  return rest ? note('alert', rest, 'warn') : undefined;
}
