/*
 * Lets the user choose the field by which a list is grouped, and folds single groups. Both work on
 * the shared list state, where an empty `grp` means no grouping.
 */
import { A, btn, type Markup, menuHTML, openPop } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { xGroupable } from '../pipeline/columns.ts';
import { listAction } from '../refresh.ts';
import { xl } from '../state.ts';

export function groupButton(type: string): Markup | false {
  // An empty `grp` finds no field, which gives the button its plain label.
  const field = ENT[type]!.F[xl(type).grp];
  const label = field ? `Группа: ${field.l}` : 'Группировка';
  return (
    xGroupable(type).length > 0 &&
    btn(label, { a: 'xlGroup', icon: 'layers', cls: field && 'on', title: 'Группировка', data: { t: type } })
  );
}

A.xlGroup = (button) => {
  const type = button.dataset.t!;
  const { grp } = xl(type);
  const item = (label: string, k: string) => ({ label, a: 'xlGroupSet', data: { t: type, k }, check: k === grp });
  const fields = xGroupable(type).map(({ l, k }) => item(l, k));
  const menu = menuHTML([{ head: 'Группировать строки' }, item('Без группировки', ''), ...fields]);
  openPop(button, menu, { w: 240 });
};

// Folded groups are known by their values, which mean nothing under another field, so they are
// forgotten here.
listAction(
  'xlGroupSet',
  (list, { dataset: { k = '' } }) => Object.assign(list, { grp: k, collapsed: new Set(), page: 0 }),
  'keep',
);

// `delete` returns false when the value wasn't there, so one click folds a group and the next
// unfolds it.
listAction('xlGrpT', ({ collapsed }, { dataset: { v = '' } }) => {
  if (!collapsed.delete(v)) collapsed.add(v);
});
