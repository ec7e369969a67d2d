import { $, A, S } from '#kit';
import { refresh } from '#shell';
import { batchOf } from './stock.ts';

/** The least length of a whole code. */
const LEAST = 20;

const LETTERS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** What a scanner would read from a pack: its number, its own serial number and the key of the check code. */
function sample(): string {
  const serial = Array.from({ length: 7 }, () => LETTERS[Math.floor(Math.random() * LETTERS.length)]);
  return `0104607123456789215${serial.join('')}93dGVz`;
}

/** Where the next thing is typed: into the sale of what was found, or into the field of the code. */
export function focusNext(): void {
  const next = $<HTMLInputElement>('#phRx') ?? $<HTMLInputElement>('form:has([data-a=phSell]:enabled) #phQty');
  (next ?? $<HTMLInputElement>('#phCode'))?.select();
}

A.phScan = () => {
  const code = $<HTMLInputElement>('#phCode')!.value.trim() || sample();
  const isWhole = code.length >= LEAST;
  const r = isWhole ? batchOf(code) : undefined;
  const err = isWhole ? 'Партия не найдена' : 'Код слишком короткий: отсканируйте DataMatrix целиком';
  S.ph = { b: r?.id ?? '', err: r ? '' : err, code };
  refresh();
  focusNext();
};

A.phFefo = ({ dataset: { id = '' } }) => {
  S.ph = { ...S.ph, b: id };
  refresh();
  focusNext();
};
