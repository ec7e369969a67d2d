/*
 * Opens the menu for a list as a whole and runs its CSV export. The record type travels in
 * `data-t`: the button that opens the menu carries it, the items that act on the list pass it on,
 * and the export finds the list's state by it.
 */
import { A, menuHTML, openPop } from '#kit';
import { ENT, trashed, xExport, xModDenied } from '#records';
import { toScreen } from '../../shell/screens.ts';
import { mList } from './state.ts';

/** What can be done with a list as a whole. */
A.mxListMenu = (button) => {
  const { t = '' } = button.dataset;
  const { many, route, tab, noExport } = ENT[t]!;
  // Here `t` is the record type; the desktop item builds its own data, where `t` is a tab.
  const item = (label: string, icon: string, a: string) => ({ label, icon, a, data: { t } });
  // Counts this type alone, though the item leads to the trash of all types.
  const gone = trashed().filter((entry) => entry.t === t).length;
  openPop(
    button,
    menuHTML([
      { head: many },
      item('Выбрать несколько', 'check', 'mxSelOn'),
      item('Сортировка', 'sort', 'mxSort'),
      ...(noExport ? [] : [item('Экспорт в CSV', 'download', 'mxExport')]),
      { label: `Корзина${gone ? ` · ${gone}` : ''}`, icon: 'trash', data: toScreen('xtrash') },
      ...(route && !xModDenied(route)
        ? [{ label: 'Открыть на компьютере', icon: 'monitor', a: 'mDesktop', data: { r: route, t: tab } }]
        : []),
    ]),
  );
};

A.mxExport = ({ dataset: { t = '' } }) => xExport(mList(t), undefined, 'csv');
