import { $, A, eachUser, S } from '#kit';
import { refresh } from '#shell';
import { scansInto } from '../engine/scanner.ts';
import { batchOf } from './stock.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The counter of the pharmacy: the batch on it, what was wrong with the last code, and that code. */
    ph: { b: string; err: string; code: string };
  }
}

export function clearCounter(): void {
  S.ph = { b: '', err: '', code: '' };
}
eachUser(clearCounter);

/** Brings the pharmacist to the field of the code. */
export const readNext = scansInto('#phCode');

/** The least length of a whole code. */
const LEAST = 20;

const LETTERS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** What a scanner would read from a pack: its number, its own serial number and the key of the check code. */
function sample(): string {
  const serial = Array.from({ length: 7 }, () => LETTERS[Math.floor(Math.random() * LETTERS.length)]);
  return `0104607123456789215${serial.join('')}93dGVz`;
}

/** Puts a batch on the counter, or nothing, and goes where the next thing is typed: into its sale, or into the next code. */
function put(b = '', err = '', code = S.ph.code): void {
  S.ph = { b, err, code };
  refresh();
  const next = $<HTMLInputElement>('#phRx') ?? $<HTMLInputElement>('form:has([data-a=phSell]:enabled) #phQty');
  if (next) next.select();
  else readNext();
}

A.phScan = () => {
  const code = $<HTMLInputElement>('#phCode')!.value.trim() || sample();
  if (code.length < LEAST) return put('', 'Код слишком короткий: отсканируйте DataMatrix целиком', code);
  const r = batchOf(code);
  put(r?.id, r ? '' : 'Партия не найдена', code);
};

A.phFefo = ({ dataset: { id } }) => put(id);
