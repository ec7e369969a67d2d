/*
 * Registers the analytics module with the shell: its name, search words, heading and five tabs.
 * The screens come from dynamic imports wrapped in `late`, so this module has no static dependency
 * on them.
 */
import { A, btn, copyText, html, late, pageHead } from '#kit';
import { mod } from '#shell';

const { builder } = late(() => import('./builder/builder.ts'));
const { dashboards } = late(() => import('./dashboards/dashboards.ts'));
const { reports } = late(() => import('./reports.ts'));
const { sources } = late(() => import('./sources.ts'));
const { sql } = late(() => import('./sql/sql.ts'));

// The first entry of each tab is its key. Other modules rely on it, as `go('bi', 'builder')` does,
// so a renamed key has to change there, too.
mod({
  id: 'bi',
  name: 'BI-аналитика',
  icon: 'chart',
  perm: 'Командный центр',
  catalog: ['AI и данные', 'Дашборды, конструктор отчётов и SQL'],
  source: 'BI и хранилище',
  kw: 'аналитика отчёты дашборды sql данные метрики графики',
  head: () =>
    pageHead(
      'BI-аналитика',
      'Все данные холдинга в одном хранилище: дашборды, свой конструктор, SQL и отчёты по расписанию',
      html`
        ${btn('Поделиться', { icon: 'share', a: 'biShare' })}
        ${btn('Добавить виджет', { icon: 'plus', cls: 'pri', a: 'newWidget' })}`,
    ),
  tabs: [
    ['dash', 'Дашборды', dashboards],
    ['builder', 'Конструктор', builder],
    ['sql', 'SQL', sql],
    ['reports', 'Отчёты', reports],
    ['sources', 'Источники данных', sources],
  ],
});

// The address is read at the click, not when the heading is drawn.
A.biShare = () => copyText(location.href, 'Ссылка на дашборд скопирована');
