import { A, menuHTML, openPop, run } from '#kit';
import { ENT, trashed, xExport, xModDenied } from '#records';
import { go } from '#shell';
import { toScreen } from '../../shell/screens.ts';
import { mList } from './state.ts';

/** What can be done with a list as a whole. */
A.mxListMenu = (button) => {
  const { t = '' } = button.dataset;
  const { many, route, noExport } = ENT[t]!;
  const item = (label: string, icon: string, a: string) => ({ label, icon, a, data: { t } });
  const gone = trashed().filter((entry) => entry.t === t).length;
  openPop(
    button,
    menuHTML([
      { head: many },
      item('Выбрать несколько', 'check', 'mxSelOn'),
      item('Сортировка', 'sort', 'mxSort'),
      ...(noExport ? [] : [item('Экспорт в CSV', 'download', 'mxExport')]),
      { label: `Корзина${gone ? ` · ${gone}` : ''}`, icon: 'trash', data: toScreen('xtrash') },
      ...(route && !xModDenied(route) ? [item('Открыть на компьютере', 'monitor', 'mxDesk')] : []),
    ]),
  );
};

A.mxExport = ({ dataset: { t = '' } }) => xExport(mList(t), undefined, 'csv');

A.mxDesk = ({ dataset: { t = '' } }) => {
  const { route, tab } = ENT[t]!;
  run('mDesktop');
  go(route!, tab);
};
