import { A, btn, copyText, html, pageHead } from '#kit';
import { mod } from '#shell';
import { builder } from './builder/builder.ts';
import { dashboards } from './dashboards/dashboards.ts';
import { reports } from './reports.ts';
import { sources } from './sources.ts';
import { sql } from './sql/sql.ts';

mod({
  id: 'bi',
  name: 'BI-аналитика',
  icon: 'chart',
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

A.biShare = () => copyText(location.href, 'Ссылка на дашборд скопирована');
