import { BANKS, type BankAccount, sellerOf } from '#data';
import { digits } from '#kit';

type Requisites = [name: string, value: string | undefined][];

/** What tells a bank by its name, its BIK and its correspondent account. */
const BIKS = [
  ['Сбер', '044525225', '30101810400000000225'],
  ['Т-Банк', '044525974', '30101810145250000974'],
  ['Альфа', '044525593', '30101810200000000593'],
  ['ВТБ', '044525187', '30101810700000000187'],
] as const;

/** Where money reaches the holding in a bank: the bank's codes, and the rouble account there. */
export function accountIn(bank: string): Partial<BankAccount> & { bik?: string; ks?: string } {
  const [mark, bik, ks] = BIKS.find(([mark]) => bank.includes(mark)) ?? [];
  return mark ? { bik, ks, ...BANKS.find(({ n, cur }) => cur === 'RUB' && n.includes(mark)) } : {};
}

/** A bank, and the holding's rouble account with it. */
export function invBankReq(bank: string): Requisites {
  const { bik, acc } = accountIn(bank);
  const all: Requisites = [
    ['Банк', bank],
    ['БИК', bik],
    ['Расчётный счёт', acc],
  ];
  return all.filter(([, value]) => value);
}

/** Who sells, as the papers of a business name it. */
export function invSeller(biz: string): Requisites {
  const { n, inn, kpp, addr, bank } = sellerOf(biz);
  return [['Поставщик', n], ['ИНН / КПП', kpp ? `${inn} / ${kpp}` : inn], ['Адрес', addr], ...invBankReq(bank)];
}

/** The same for whoever pays to a business: its name and codes, its bank, the account there and the bank's own. */
export function payeeOf(biz: string) {
  const { n, inn: bin, kpp, bank } = sellerOf(biz);
  const { bik = '', acc = '', ks = '' } = accountIn(bank);
  return { n, bin, kpp, bank, bik, iban: digits(acc), ks };
}
