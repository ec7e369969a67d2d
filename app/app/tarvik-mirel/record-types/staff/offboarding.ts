import { DEALS, PEOPLE, type Person, TASKS } from '#data';
import { count, dateStr, fmtD, toast } from '#kit';
import { xAsk, xDelete, xUpdate } from '#records';
import { founder } from './heads.ts';

const WHY = ['По собственному желанию', 'По соглашению сторон', 'Окончание договора'];

/** Dismisses an employee, whose deals and tasks go to a successor. */
export function xOffboard(r: Person): void {
  const others = PEOPLE.filter((p) => p !== r).map(({ name }) => name);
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
        // The manager may have left.
        def: others.find((name) => name === r.mgr) ?? founder(),
        filter: (p: Person) => p !== r,
      },
      { k: 'why', l: 'Основание', t: 'select', opts: WHY, req: true, def: WHY[0] },
    ],
    onOk({ date, to }) {
      const deals = DEALS.filter(({ owner }) => owner === r.name);
      const tasks = TASKS.filter(({ who }) => who === r.name);
      for (const { id } of deals) xUpdate('deal', id, { owner: to });
      for (const { id } of tasks) xUpdate('task', id, { who: to });
      xDelete('employee', r.id, { quiet: true });
      const handed = count(deals.length + tasks.length, 'дело', 'дела', 'дел');
      toast(`${r.name}: увольнение оформлено на ${fmtD(date)}. Передано ${handed} — ${to}`);
    },
  });
}
