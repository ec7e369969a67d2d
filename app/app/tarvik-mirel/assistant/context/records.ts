import { isLow } from '#data';
import { groupBy, money, sum } from '#kit';
import { ENT, type Rows, xPlain, xShown } from '#records';
import { isSensitive } from '#records/fields/sensitive.ts';
import { type ContextLine, ofBiz } from './lines.ts';

/** "Счета [invoice]: 12 — Оплачен 7, Просрочен 2, Черновик 3; на сумму 164 млн ₽" */
function lmTypeSum(type: string): string {
  const rows = xShown(type);
  if (!rows.length) return '';
  const { many, status, F, bizK } = ENT[type]!;
  let text = `${many} [${type}]${bizK ? ofBiz() : ''}: ${rows.length}`;
  if (status) {
    const groups = [...groupBy(rows, (r) => r[status.k])];
    text += ` — ${groups.map(([value, some]) => `${xPlain(F[status.k], value)} ${some.length}`).join(', ')}`;
  }
  if (F.sum) {
    // From the whole total and the other sums, one that is hidden could be told.
    const open = rows.filter((r) => !isSensitive(F.sum!, r));
    const total = sum(open.map((r) => Number(r.sum) || 0));
    if (total) text += `; на сумму ${money(total)}${open.length < rows.length ? ' без скрытых' : ''}`;
  }
  return text;
}

/** Tells how many records of a type there are, by their status, and what they come to. */
export const summaryOf = (type: keyof Rows): ContextLine => ({ type, text: () => lmTypeSum(type) });

const SUMMED = [
  'approval',
  'invoice',
  'deal',
  'b2b',
  'sale',
  'retc',
  'order',
  'po',
  'rcpt',
  'sku',
  'ticket',
  'task',
  'delivery',
  'edoc',
  'req',
  'incident',
  'vacancy',
  'leave',
  'osorder',
  'lcase',
  'project',
] as const;

export const recordLines: ContextLine[] = [
  ...SUMMED.map(summaryOf),
  {
    type: 'sku',
    text() {
      const low = xShown('sku').filter(isLow).slice(0, 8);
      const items = low.map(({ n, qty, min }) => `${n} (${qty} шт., минимум ${min})`);
      return items.length ? `Ниже минимального остатка: ${items.join('; ')}` : undefined;
    },
  },
];
