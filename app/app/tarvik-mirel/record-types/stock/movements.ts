import { type Sku, TAX, WH } from '#data';
import { dateStr, fmx, toast } from '#kit';
import { whole, xAsk, xCreate, xGet, xLog, xUpdate } from '#records';
import { arriving, leaving } from './goods.ts';

const RECEIPT = ['Поступление от поставщика', 'Возврат от клиента', 'Инвентаризация: излишек', 'Производство'];
const WRITE_OFF = ['Брак', 'Инвентаризация: недостача', 'Порча', 'Использовано для нужд компании'];

/** In what an item is counted. What the stock list doesn't know comes by the piece. */
export const unitOf = (item: Sku | null): string => item?.unit || 'шт.';

/** Units that nobody takes apart. */
const WHOLE = ['шт.', 'уп.', 'компл.'];

/** Whether nobody takes an item apart. */
export const comesWhole = (item: Sku | null): boolean => WHOLE.includes(unitOf(item));

/** What is wrong with a quantity of an item that comes in whole units. */
export const inWhole =
  (item: Sku) =>
  (q: number): string | undefined =>
    comesWhole(item) ? whole(q) : undefined;

/** For what leaves the warehouse. Other windows move goods, too, so the stock is looked at when it is needed. */
const inStock =
  (item: Sku) =>
  (q: number): string | undefined =>
    q > item.qty ? `На складе только ${fmx(item.qty, 2)}` : inWhole(item)(q);

/** Changes how much there is of an item, unless it has been deleted meanwhile. */
function setStock({ sku }: Sku, qty: number): boolean {
  const found = !!xUpdate('sku', sku, { qty: TAX.r2(qty) });
  if (!found) toast('Запись не найдена', 'warn');
  return found;
}

/** Asks how much of an item has come in or, with −1, has to be written off, and why. */
export function xStockMove(item: Sku, direction: 1 | -1): void {
  const isReceipt = direction > 0;
  const reasons = isReceipt ? RECEIPT : WRITE_OFF;
  const unit = unitOf(item);
  xAsk({
    title: isReceipt ? 'Оприходовать товар' : 'Списать товар',
    sub: `${item.n}, остаток ${fmx(item.qty, 2)} ${item.unit ?? ''}`,
    ok: isReceipt ? 'Оприходовать' : 'Списать',
    danger: !isReceipt,
    fields: [
      { k: 'q', l: `Количество, ${unit}`, t: 'number', req: true, min: 1, check: (isReceipt ? inWhole : inStock)(item) },
      { k: 'why', l: 'Основание', t: 'select', opts: reasons, req: true, def: reasons[0] },
      { k: 'c', l: 'Комментарий', t: 'textarea', rows: 2 },
    ],
    onOk({ q, why, c }) {
      if (!setStock(item, item.qty + direction * q)) return;
      const done = `${isReceipt ? 'Оприходовано' : 'Списано'} ${fmx(q, 2)} ${unit}`;
      xLog('sku', item.sku, `${done}: ${why.toLowerCase()}${c && `. ${c}`}`);
      // Some units end with a point of their own.
      toast(`${done.replace(/\.?$/, '.')} Остаток ${fmx(item.qty, 2)}`);
    },
  });
}

/** Asks how much of an item goes to which of the other warehouses. */
export function xStockTransfer(item: Sku): void {
  const others = WH.filter((wh) => wh !== item.wh);
  xAsk({
    title: 'Перемещение между складами',
    sub: item.n,
    ok: 'Создать перемещение',
    fields: [
      { k: 'to', l: 'На склад', t: 'select', opts: others, req: true, def: others[0] },
      { k: 'q', l: 'Количество', t: 'number', req: true, min: 1, check: inStock(item) },
    ],
    onOk({ to, q }) {
      const { sku, n, wh: from, cost = 0 } = item;
      if (!xGet('sku', sku)) return toast('Запись не найдена', 'warn');
      const lines = [{ n, q, p: cost, sku }];
      xCreate('move', { date: dateStr(0), from, to, lines, st: 'done', goods: leaving(from, lines), came: arriving(to, lines) });
      const moved = `${fmx(q, 2)} ${unitOf(item)}`;
      xLog('sku', item.sku, `Перемещено ${moved} на склад ${to}`);
      toast(`Перемещение создано: ${moved} → ${to}. Водитель получил задание`);
    },
  });
}
