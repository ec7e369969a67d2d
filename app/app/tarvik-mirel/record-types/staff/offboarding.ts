/*
 * Opens the dismissal form and, once it is confirmed, logs the event, deletes the employee and
 * passes on what is left: handTeam moves the direct reports, handWork the other records. Both find
 * their records by the leaver's name, so they can still run after the deletion.
 */
import { PEOPLE, type Person } from '#data';
import { count, dateStr, fmtD, toast } from '#kit';
import { xAsk, xDelete, xLog } from '#records';
import { founder } from './heads.ts';
import { handTeam, handWork } from './successor.ts';

const WHY = ['По собственному желанию', 'По соглашению сторон', 'Окончание договора'];

/** Dismisses an employee, whose work goes to a successor. */
export function xOffboard(r: Person): void {
  // The manager may have left.
  const head = PEOPLE.find(({ name }) => name === r.mgr)?.name ?? founder();
  xAsk({
    title: 'Увольнение сотрудника',
    sub: `${r.name}, ${r.role}`,
    text: 'Mirel отзовёт доступы, передаст сделки и задачи преемнику и подготовит приказ и расчёт.',
    danger: true,
    ok: 'Оформить увольнение',
    fields: [
      { k: 'date', l: 'Последний рабочий день', t: 'date', req: true, def: dateStr(14) },
      {
        k: 'to',
        l: 'Кому передать дела',
        t: 'user',
        req: true,
        def: head,
        filter: (p: Person) => p !== r,
      },
      { k: 'why', l: 'Основание', t: 'select', opts: WHY, req: true, def: WHY[0] },
    ],
    onOk({ date, to, why }) {
      xLog('employee', r.id, `Увольнение оформлено на ${fmtD(date)}, ${why.toLowerCase()}. Дела переданы: ${to}`);
      xDelete('employee', r.id, { quiet: true });
      handTeam(r.name, to, head);
      // handWork passes over employee records, so the number in the message leaves out the team
      // that handTeam has just moved.
      const handed = count(handWork(r.name, to), 'дело', 'дела', 'дел');
      toast(`${r.name}: увольнение оформлено на ${fmtD(date)}. Передано ${handed} — ${to}`);
    },
  });
}
