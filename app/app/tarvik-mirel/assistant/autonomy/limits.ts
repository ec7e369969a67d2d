/*
 * Opens a form for a department's limits and approver, then stores and audits what was entered.
 */
import { A, toast } from '#kit';
import { guardChange, xAsk, xAudit } from '#records';
import { departmentOf, setDepartment } from './table.ts';

A.aaLim = ({ dataset }) => {
  const department = departmentOf(dataset.id);
  if (!department || !guardChange('ai')) return;
  const { d, lim, head } = department;
  xAsk({
    title: 'Лимиты Mirel',
    sub: d,
    ok: 'Сохранить',
    fields: [
      { k: 'lim', l: 'Что Mirel может делать сам', t: 'textarea', rows: 3, req: true, max: 200, def: lim, w: 2 },
      { k: 'head', l: 'Кто подтверждает решения', t: 'user', req: true, def: head, w: 2 },
    ],
    onOk(limits) {
      // The right to change is asked for again, since it may have gone while the form was open.
      if (!guardChange('ai')) return;
      setDepartment(d, limits);
      xAudit('Изменил лимиты Mirel', d);
      toast('Лимиты сохранены');
    },
  });
};
