/*
 * Registers the tiles of `cfo` and `acc`, who share the figure of the month's closing. Sums are
 * turned into text here, so `personaTiles` can't choose a plural by them, and `late` arrives with
 * its form already chosen.
 */
import { BANKS, balance, CLOSE_STEPS, isOverdue, owed } from '#data';
import { APP, count, dDiff, fmtD, inStatus, money, sum } from '#kit';
import { doneSteps } from '#modules/accounting/month-close.ts';
import { toMatch } from '#modules/accounting/statement.ts';
import { isToSend } from '#record-types/accounting/tax-report.ts';
import { xRows, xShown } from '#records';
import { outOf, TILES } from '../tile.ts';

TILES.cfo = () => {
  const [asked, bills] = [xRows('approval'), xShown('invoice')];
  // Only banks with accounts in the app's currency are named, as the balance beside them is in
  // that currency.
  const banks = BANKS.filter(({ cur }) => cur === APP.cur).map(({ n }) => n);
  const late = count(bills.filter(isOverdue).length, 'счёт просрочен', 'счёта просрочено', 'счетов просрочено');
  return [
    ['К согласованию', asked.length, money(sum(asked.map((r) => r.sum))), 'wallet', 'finance', 'payments'],
    ['Деньги на счетах', money(balance(APP.cur)), banks.join(', '), 'bank', 'finance', 'banks'],
    ['Дебиторка', money(sum(bills.map(owed))), late, 'receipt', 'finance', 'invoices'],
    ['Закрытие месяца', outOf(doneSteps(), CLOSE_STEPS.length), 'шагов готово', 'calcheck', 'accounting', 'close'],
  ];
};

TILES.acc = () => {
  // The smallest difference in days comes first; a report without one counts as 999. Filtering
  // makes a new list, so sorting leaves the rows alone.
  const [next] = xRows('taxrep')
    .filter(isToSend)
    .sort((a, b) => (dDiff(a.due) ?? 999) - (dDiff(b.due) ?? 999));
  // A form is cut at its first spaced dash or colon: "НДС — декларация" shows as "НДС". With
  // nothing left to send, a dash and "всё сдано" appear.
  return [
    ['Выписка', toMatch(), 'не разнесено', 'bank', 'accounting', 'bank'],
    ['Авансовые отчёты', inStatus(xRows('advrep'), 'check'), 'на проверке', 'receipt', 'accounting', 'advance'],
    [
      'Ближайший налог',
      next?.form.split(/ — |:/)[0] ?? '—',
      next ? `до ${fmtD(next.due)}` : 'всё сдано',
      'file',
      'accounting',
      'taxes',
    ],
    ['Закрытие месяца', outOf(doneSteps(), CLOSE_STEPS.length), 'шагов', 'calcheck', 'accounting', 'close'],
  ];
};
