import { BANKS, TAX } from '#data';
import { headEntity, ruOwn } from '#records';

type Requisites = [name: string, value: string | undefined][];

/** What tells a bank by its name, and its BIK. */
const BIKS = [
  ['Сбер', '044525225'],
  ['Т-Банк', '044525974'],
  ['Альфа', '044525593'],
  ['ВТБ', '044525187'],
] as const;

/** A bank, and the holding's rouble account with it. */
export function invBankReq(bank: string): Requisites {
  const [mark, bik] = BIKS.find(([mark]) => bank.includes(mark)) ?? [];
  if (!mark) return [['Банк', bank]];
  const account = BANKS.find(({ n, cur }) => cur === 'RUB' && n.includes(mark));
  return [['Банк', bank], ['БИК', bik], ...(account ? ([['Расчётный счёт', account.acc]] satisfies Requisites) : [])];
}

/** Who sells, as the papers of a business name it. */
export function invSeller(biz: string): Requisites {
  const { n, inn, kpp, addr, bank = '' } = ruOwn(TAX.RUBIZ[biz] ?? '') ?? headEntity();
  return [['Поставщик', n], ['ИНН / КПП', kpp ? `${inn} / ${kpp}` : inn], ['Адрес', addr], ...invBankReq(bank)];
}
