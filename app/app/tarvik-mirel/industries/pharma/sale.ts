/*
 * Sells the batch on the counter. All checks come first and stop at the first failure, with
 * nothing changed. After them the sale goes into the journal, the stock goes down, and the counter
 * is cleared for the next pack.
 */
import { expiryOf, PH_RX, packPrice } from '#data';
import { $, A, fmx, parseNum, S, toast, untouch } from '#kit';
import { guard, xSeen, xUpdate } from '#records';
import { refresh } from '#shell';
import { isUsed, noteSale } from './journal.ts';
import { clearCounter, readNext } from './scan.ts';

/**
 * Four digits, then at least four more, in either case: "эр-2026-1234" passes, "ЭР-26-1234"
 * doesn't.
 */
const PRESCRIPTION = /^эр-\d{4}-\d{4,}$/i;

/** Says what is wrong with a field of the sale, which gets the focus. */
function refuse(input: HTMLInputElement, message: string): void {
  toast(message, 'warn');
  input.select();
}

/** Hands out what stands on the counter. */
A.phSell = () => {
  const r = xSeen('batch', S.ph.b);
  if (!r || !guard('batch', 'edit', r)) return;
  if (expiryOf(r) === 'expired') return toast('Срок годности истёк: продажа запрещена', 'err');

  const quantity = $<HTMLInputElement>('#phQty')!;
  // An empty field counts as one pack. The next check refuses 0, 2.5 and what isn't a number.
  const q = parseNum(quantity.value.trim() || 1);
  if (!Number.isInteger(q) || q < 1) return refuse(quantity, 'Введите целое число упаковок');
  if (q > r.q) return refuse(quantity, `В наличии только ${fmx(r.q)} уп.`);

  // Looked up only for medicines on the prescription list, since the form has this field only for
  // them.
  const prescription = PH_RX.includes(r.n) ? $<HTMLInputElement>('#phRx')! : undefined;
  const rx = prescription?.value.trim();
  if (prescription && !PRESCRIPTION.test(rx!))
    return refuse(prescription, 'Укажите номер электронного рецепта в формате ЭР-2026-123456');
  if (prescription && isUsed(rx!)) return refuse(prescription, `Рецепт ${rx} уже погашен`);

  const { n, ser } = r;
  const sold = `${n} × ${fmx(q)}`;
  untouch(quantity.form!);
  noteSale({ at: Date.now(), n, ser, q, rx, sum: packPrice(n) * q });
  // Comes before the redraw, so that the sold batch doesn't show again.
  clearCounter();
  xUpdate('batch', r.id, { q: r.q - q }, { entry: ['Отпуск лекарства', sold] });
  refresh();
  // Has to follow refresh, which draws the code field anew.
  readNext();
  toast(`Отпущено: ${sold}. Код выведен из оборота в «Честном знаке»${rx ? `, рецепт ${rx} погашен` : ''}`);
};
