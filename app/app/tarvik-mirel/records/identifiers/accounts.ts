import { digits, fmtIban, rnd } from '#kit';

/** What the number of an account that a counterparty may be paid to begins with. */
const PAYABLE = /^(?:4050[123]|4060[123]|4070[123]|408(?:02|07|17|20))/;

/** The remainder by 97 that tells a valid IBAN: 1. */
export function mod97(iban: string): number {
  const turned = iban.slice(4) + iban.slice(0, 4);
  let rest = 0;
  for (const digit of turned.replace(/[A-Z]/g, (letter) => String(letter.charCodeAt(0) - 55)))
    rest = (rest * 10 + Number(digit)) % 97;
  return rest;
}

/** A Russian account of 20 digits, or a valid IBAN. */
export function ibanOk(text: string): boolean {
  const solid = text.replace(/\s/g, '').toUpperCase();
  return /^\d{20}$/.test(solid) || (/^[A-Z]{2}\d\d[A-Z\d]{11,30}$/.test(solid) && mod97(solid) === 1);
}

/** Whether the account's control key agrees with the bank's BIK. */
export function rsKeyOk(account: string, bik: string): boolean {
  const number = digits(bik).slice(-3) + digits(account);
  if (number.length !== 23) return false;
  return [...number].reduce((sum, digit, i) => sum + ((Number(digit) * [7, 1, 3][i % 3]) % 10), 0) % 10 === 0;
}

/** What is wrong with an account; nothing when it will do or is empty. */
export function rsErr(account: string, bik = ''): string {
  const n = account.replace(/[\s-]/g, '').toUpperCase();
  const code = digits(bik);
  if (!n) return '';
  if (/^[A-Z]/.test(n))
    return ibanOk(n)
      ? ''
      : 'IBAN не сходится: проверьте буквы и цифры. Пример IBAN банка в Казахстане: KZ86 125K ZT50 0410 0100';
  if (/\D/.test(n)) return 'В номере счёта только цифры: 20 цифр, например 40702 810 4 3800 0123456';
  if (n.length !== 20) return `Расчётный счёт — 20 цифр, сейчас ${n.length}. Например, 40702 810 4 3800 0123456`;
  if (!PAYABLE.test(n))
    return `Счёт, который начинается с ${n.slice(0, 5)}, не подходит для расчётов с контрагентом: у ООО счёт начинается с 40702, у ИП — с 40802, у физлица — с 40817`;
  if (code.length === 9 && !rsKeyOk(n, code))
    return `Номер счёта не сходится с БИК ${code}: проверьте цифры счёта и БИК банка`;
  return '';
}

export const rsOk = (account: string, bik?: string): boolean => !!account.trim() && !rsErr(account, bik);

/** A valid demo account of an organisation, the same for the same seed. */
export function mkIban(seed: number, bik = '044525225'): string {
  const next = rnd(seed + 3);
  const tail = Array.from({ length: 11 }, () => Math.floor(next() * 10)).join('');
  const key = [...'0123456789'].find((digit) => rsKeyOk(`40702810${digit}${tail}`, bik)) ?? '0';
  return fmtIban(`40702810${key}${tail}`);
}
