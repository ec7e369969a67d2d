import { type GoodsReceipt, type LineItem, ME, TAX } from '#data';
import { fmx, toast } from '#kit';
import { raiseClaim } from '#record-types/procurement/claims.ts';
import { inWhole } from '#record-types/stock/movements.ts';
import { current, formOf, propose, xAsk, xGet, xUpdate } from '#records';

/** What the act says of goods that haven't come, and what the supplier owes for them. */
const missing = ({ n, p, sku }: LineItem, q: number) => ({
  t: q ? `Недостача ${fmx(q, 2)} ${xGet('sku', sku)?.unit ?? 'шт.'} ${sku ?? n}` : '',
  sum: TAX.r2(q * p),
});

/** A receipt lists what has really come. */
const without = (lines: readonly LineItem[], at: number, missed: number): LineItem[] =>
  lines.map((line, i) => (i === at ? { ...line, q: TAX.r2(line.q - missed) } : line)).filter(({ q }) => q > 0);

/** What is wrong with how much is said to be missing. */
function wrongWith(lines: readonly LineItem[], at: number, missed: number): string | undefined {
  if (missed > lines[at].q) return `В поступлении только ${fmx(lines[at].q, 2)}`;
  if (!without(lines, at, missed).length) return 'Если не пришло ничего, удалите поступление';
  const item = xGet('sku', lines[at].sku);
  return item ? inWhole(item)(missed) : undefined;
}

/** Asks what isn't as the supplier's papers say. What hasn't come is taken off the receipt, and the supplier gets a claim. */
export function reportDiscrepancy({ id, sup, po, wh, lines }: GoodsReceipt): void {
  const usual = Math.min(2, lines[0].q);
  const dialog = xAsk({
    title: 'Акт о расхождениях',
    sub: `${id} · ${sup}`,
    ok: 'Оформить акт',
    fields: [
      { k: 'at', l: 'Товар', t: 'select', opts: lines.map(({ n }, i) => [String(i), n]), req: true, def: '0' },
      {
        k: 'q',
        l: 'Сколько не пришло',
        t: 'number',
        min: 0,
        def: usual,
        hint: 'На склад попадёт на столько меньше',
        check: (q, { at }) => wrongWith(lines, Number(at), q),
      },
      { k: 't', l: 'Что не так', req: true, max: 120, def: missing(lines[0], usual).t },
      { k: 'sum', l: 'Сумма претензии', t: 'money', min: 0, def: missing(lines[0], usual).sum },
    ],
    onOk({ at, q = 0, t, sum = 0 }) {
      const st = xGet('rcpt', id)?.st ?? 'done';
      if (st === 'done') return toast('Поступление уже приняли или удалили, акт не оформлен', 'warn');
      xUpdate('rcpt', id, { lines: without(lines, Number(at), q), diff: t, st: 'diff' });
      raiseClaim(sup, { po: po || '—', rcpt: id, t, sum, from: `${ME.name}, склад ${wh}` });
      toast('Акт оформлен, претензия ушла поставщику в кабинет');
    },
  });
  const form = formOf(dialog)!;
  // What nobody has written yet follows the quantity.
  form.changed = (key) => {
    if (key === 'at' || key === 'q')
      propose(form, missing(lines[Number(current(form, 'at'))], Number(current(form, 'q')) || 0));
  };
}
