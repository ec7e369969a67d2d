/*
 * Simulates loading a bank statement: the accImport action makes one prepared payment appear at
 * the top of BANK_STMT. The day of loading is the only state, and the layer adds the line as long
 * as that day is set.
 */
import { BANK_STMT, type BankLine, deal } from '#data';
import { A, dateStr, toast, untilNextUser } from '#kit';
import { demoValue, guardChange, layOver } from '#records';
import { go, refresh } from '#shell';

/** The invoice whose payment the bank has just received. */
const PAID = 'СЧ-2026-0913';

const arrival = (date: string): BankLine => ({
  id: 'bs7',
  date,
  cp: deal('D-1045').co,
  sum: 9_800_000,
  purp: `Оплата по счёту ${PAID}`,
  doc: PAID,
  st: 'sugg',
});

/** The day on which the line has come. */
const loaded = demoValue('statementLoaded', '', []);
const lay = layOver(BANK_STMT, (lines) => (loaded.get() ? [arrival(loaded.get()), ...lines] : lines));

A.accImport = () => {
  if (!guardChange('accounting')) return;
  go('accounting', 'bank');
  toast('Загружаю выписки СберБизнес и Т-Банка через API…', 'info');
  const say = untilNextUser(toast);
  setTimeout(() => {
    // Checked after the delay, so a second click during loading finds the day already set and adds
    // no duplicate.
    if (loaded.get()) return say('Новых операций нет', 'info');
    loaded.set(dateStr(0));
    // The layer reads the day, so it has to run after the set and before the refresh.
    lay();
    refresh();
    say('Загружена 1 новая операция, Mirel нашёл подходящий счёт');
  }, 900);
};
