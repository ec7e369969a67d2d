/*
 * Defines the process of closing a month and what its steps do in the accounting. Nothing is
 * passed on between them: each reads the current reports and closing steps, so they can be run
 * again over what has come in since. The step that locks the period relies on this and repeats the
 * two before it. Steps already ticked are skipped, and so are reports that are no longer being
 * checked.
 */
import { ADVREPS, CLOSE_STEPS, OC_BASES } from '#data';
import { dStore, monthDay, today0 } from '#kit';
import { closesLastMonth, tick } from '#modules/accounting/month-close.ts';
import { bookStatement } from '#modules/accounting/statement.ts';
import { book } from '#record-types/accounting/advance-report.ts';
import { exchange } from '#trade/exchange/run.ts';
import { setBase } from '#trade/exchange/sync.ts';
import type { Process } from '../process.ts';
import { moveOn } from './records.ts';

/** Ticks the first steps of the month before in the accounting. Later in a month, that goes about the present one there. */
function finish(n = CLOSE_STEPS.length): void {
  // The number says how many steps from the start are to be ticked by now: 2 after the statements,
  // 3 after the reports, all of them without an argument. An earlier step that is still open is
  // ticked along.
  if (closesLastMonth()) for (const step of CLOSE_STEPS.slice(0, n)) if (!step.d) tick(step);
}

function enterStatements(): string {
  bookStatement();
  finish(2);
  return 'Выписки разнесены';
}

function checkReports(): string {
  // The filter makes a list of its own, so the change of status inside the loop doesn't make it
  // skip a report.
  for (const report of ADVREPS.filter(({ st }) => st === 'check')) {
    moveOn('advrep', report.id, 'ok');
    book(report);
  }
  finish(3);
  return 'Отчёты проверены';
}

/** Up to the last day of the month before, nothing changes any more. What has come since the first steps gets in before. */
function lock(): string {
  enterStatements();
  checkReports();
  finish();
  // The exchange runs before the date is set, so that the documents of the period go out while it
  // is still open.
  exchange();
  const until = dStore(monthDay(today0(), 0, 0));
  // The lock applies to the first base in the list only.
  setBase(OC_BASES[0].id, { lock: until });
  return `Дата запрета: ${until}`;
}

/**
 * Two of the steps share the first lane, so a lane's index isn't the step's: the step at index 2
 * is in lane 1.
 */
export const monthClose: Process = {
  id: 'close',
  n: 'Закрытие месяца',
  icon: 'calcheck',
  d: 'Бухгалтерия, финансы и 1С закрывают период, руководитель получает отчёт',
  sla: '3 рабочих дня',
  lanes: ['Бухгалтерия', '1С', 'Финансы', 'Руководитель'],
  steps: [
    {
      lane: 0,
      role: 'acc',
      t: 'Разносит выписки',
      d: 'Mirel предлагает пары платежей и документов',
      sys: ['Банки'],
      r: ['accounting', 'bank'],
      run: enterStatements,
    },
    {
      lane: 0,
      role: 'acc',
      t: 'Проверяет авансовые отчёты',
      d: 'Чеки сфотографированы сотрудниками в приложении',
      sys: ['Авансовые отчёты'],
      r: ['accounting', 'advance'],
      run: checkReports,
    },
    {
      lane: 1,
      role: 'acc',
      auto: true,
      t: 'Обмен с 1С и дата запрета',
      d: 'Все документы в 1С, период закрыт для изменений',
      sys: ['1С:Бухгалтерия'],
      r: ['onec', 'sync'],
      run: lock,
    },
    {
      lane: 2,
      role: 'cfo',
      t: 'Проверяет P&L',
      d: 'Отклонения от бюджета с комментариями владельцев',
      sys: ['Финансы'],
      r: ['finance', 'overview'],
      // The approval leaves only its message; no record changes here.
      run: () => 'P&L утверждён',
    },
    {
      lane: 3,
      role: 'owner',
      t: 'Отчёт холдинга',
      d: 'Mirel собирает итоги месяца по всем бизнесам',
      sys: ['BI'],
      r: ['bi', 'reports'],
      run: () => 'Отчёт за месяц готов',
    },
  ],
};
