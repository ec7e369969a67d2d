/*
 * Adds the payment calendar as a tab of the finance section. The calendar and its answers come
 * through dynamic imports handed to `late`.
 */
import { btn, late, pageHead } from '#kit';
import { can } from '#records';
import { addTab } from '#shell';

const { calendar } = late(() => import('./calendar.ts'));
late(() => import('./answers.ts'));

addTab('finance', ['calendar', 'Платёжный календарь', calendar], {
  head: () =>
    pageHead(
      'Финансы',
      'Платёжный календарь на две недели: поступления, платежи, налоги и зарплата с прогнозом остатка по дням',
      can('bank', 'view') && btn('Выгрузить', { icon: 'download', a: 'pcCsv' }),
    ),
});
