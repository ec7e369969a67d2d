import { count, html, ic, type Piece } from '#kit';
import { innOk, kppOk, ogrnOk } from '#records';

/** A number that the state has given to a company. */
interface CompanyNumber {
  l: string;
  ph: string;
  /** How many characters it has. */
  size: number;
  /** What is left of what somebody types or pastes. */
  clean(text: string): string;
  isRight(value: string): boolean;
  /** What stands below an empty field, a right number and a wrong one. */
  hint: string;
  right: string;
  wrong: string;
}

const digitsOf =
  (most: number) =>
  (text: string): string =>
    text.replace(/\D/g, '').slice(0, most);

export const NUMBERS = {
  inn: {
    l: 'ИНН',
    ph: '10 цифр',
    size: 10,
    clean: digitsOf(12),
    isRight: innOk,
    hint: 'Проверим контрольную цифру и найдём компанию в ЕГРЮЛ',
    right: 'Контрольная цифра сходится',
    wrong: 'Контрольная цифра не сходится',
  },
  kpp: {
    l: 'КПП',
    ph: '9 знаков',
    size: 9,
    clean: (text) =>
      text
        .toUpperCase()
        .replace(/[^\dA-Z]/g, '')
        .slice(0, 9),
    isRight: kppOk,
    hint: 'Из уведомления о постановке на учёт в ФНС',
    right: 'Формат верный',
    wrong: 'Формат: 4 цифры, 2 знака, 3 цифры',
  },
  ogrn: {
    l: 'ОГРН',
    ph: '13 цифр',
    size: 13,
    clean: digitsOf(15),
    isRight: ogrnOk,
    hint: 'Проверим контрольную цифру',
    right: 'Контрольная цифра сходится',
    wrong: 'Контрольная цифра не сходится',
  },
} satisfies Record<string, CompanyNumber>;

/** What is said of a number while it is typed. */
export function numberHint(number: CompanyNumber, value: string): Piece {
  const missing = number.size - value.length;
  if (!value) return number.hint;
  if (missing > 0) return `Ещё ${count(missing, 'знак', 'знака', 'знаков')}`;
  return number.isRight(value)
    ? html`<span class="toned ok">${ic('check', 12)} ${number.right}</span>`
    : html`<span class="toned err">${ic('alert', 12)} ${number.wrong}</span>`;
}
