import { BANK_STMT, type BankLine, INVOICES } from '#data';
import { A, dateStr, toast } from '#kit';
import { guardChange } from '#records';
import { go, refresh } from '#shell';

/** The invoice whose payment the bank has just received. */
const PAID = 'СЧ-2026-0913';

const arrival = (client: string): BankLine => ({
  id: 'bs7',
  date: dateStr(0),
  cp: client,
  sum: 9_800_000,
  purp: `Оплата по счёту ${PAID}`,
  doc: PAID,
  st: 'sugg',
});

const client = INVOICES.find(({ id }) => id === PAID)!.cl;

A.accImport = () => {
  if (!guardChange('accounting')) return;
  go('accounting', 'bank');
  toast('Загружаю выписки СберБизнес и Т-Банка через API…', 'info');
  setTimeout(() => {
    if (BANK_STMT.some(({ id }) => id === 'bs7')) return toast('Новых операций нет', 'info');
    BANK_STMT.unshift(arrival(client));
    refresh();
    toast('Загружена 1 новая операция, Mirel нашёл подходящий счёт');
  }, 900);
};
