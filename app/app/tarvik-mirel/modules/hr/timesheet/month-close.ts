/*
 * Closes the timesheet of the current month after a confirmation that warns of unexplained
 * absences. One stored key tells which month was closed last; `monthClose` compares it with
 * today's month and shows either a badge or the button. When a new month begins, the keys differ
 * and the button is back.
 */
import { A, confirmBox, html, type Markup, monthName, pill, plural, toast, today0 } from '#kit';
import { changeButton, demoValue, guardChange, xAudit } from '#records';
import { refresh } from '#shell';
import { monthDays } from '../month-table.ts';
import { readCodes } from './day-codes.ts';
import { tsPeople } from './people.ts';

/** The month whose timesheet was closed last, as "2026-9" for October. */
const closed = demoValue('timesheetClosed', '');

const keyOf = (day: Date): string => `${day.getFullYear()}-${day.getMonth()}`;

export const monthClose = (): Markup =>
  closed.get() === keyOf(today0())
    ? pill('Табель закрыт и передан в расчёт', 'ok')
    : changeButton('hr', `Закрыть табель за ${monthName()}`, { cls: 'pri sm', icon: 'lock', a: 'tsClose' });

/** How many people were missing on a day until now, and nobody knows why. */
export function unexplained(): number {
  // The reader is made once for all people and days, as making it gathers the corrections and
  // absences.
  const tsCode = readCodes();
  // Days to come are left out: on the 12th, the first 12 days remain.
  const days = monthDays().slice(0, today0().getDate());
  // Counts people, not days: somebody with three such days adds one.
  return tsPeople().filter((person) => days.some((day) => tsCode(person, day) === 'НН')).length;
}

A.tsClose = () => {
  if (!guardChange('hr')) return;
  // Taken when the dialog opens, so that a confirmation after midnight on the last day still
  // closes the month that was asked about.
  const [month, name, n] = [keyOf(today0()), monthName(), unexplained()];
  confirmBox({
    title: 'Закрыть табель?',
    text: html`${n > 0 && html`<b>${n} ${plural(n, 'сотрудник имеет', 'сотрудника имеют', 'сотрудников имеют')} неявки без объяснения.</b> Проверьте их перед закрытием. `}После закрытия табель уйдёт в расчёт зарплаты и изменить его сможет только HR-директор.`,
    ok: 'Закрыть и передать',
    onOk() {
      closed.set(month);
      xAudit('Закрыл табель', `за ${name}`, 'ok');
      refresh();
      toast('Табель передан в расчёт зарплаты. Бухгалтерия получила уведомление');
    },
  });
};
