import { html, ic, item, kpi, type Markup, money, panel, shares } from '#kit';
import { cash } from '../dashboard/own-part.ts';
import { cashFlow } from './cash-flow.ts';
import { profitAndLoss } from './profit-and-loss.ts';
import { receivables } from './receivables.ts';

const COSTS = [
  { name: 'ФОТ', value: 412e6 },
  { name: 'Маркетинг', value: 238e6 },
  { name: 'Логистика', value: 180e6 },
  { name: 'Аренда', value: 136e6 },
  { name: 'IT и облака', value: 104e6 },
];

const PAYMENTS = [
  ['Аванс по зарплате за октябрь', '25 окт', 206e6],
  ['ЕНП: аванс по налогу на прибыль', '28 окт', 42e6],
  ['Аренда офиса и складов', '1 ноя', 136e6],
  ['Yandex Cloud и облака', '3 ноя', 21e6],
] as const;

const figures = (): Markup => html`<div class="kpis">
  ${kpi({ label: 'Деньги на счетах', icon: 'bank', ...cash() })}
  ${kpi({ label: 'Поступления за неделю', value: money(1.21e9), d: 8.3, dl: 'к прошлой', icon: 'arrowd' })}
  ${kpi({ label: 'Платежи за неделю', value: money(8.64e8), d: 3.1, good: false, dl: 'к прошлой', icon: 'arrowu' })}
  ${kpi({ label: 'Прогноз на 31 октября', value: money(6.52e9), dl: 'кассовых разрывов нет', icon: 'line' })}
</div>`;

const costs = (): Markup =>
  panel('Структура расходов', shares(COSTS, { center: [money(1.07e9), 'в месяц'], fmt: money, size: 150 }), {
    cls: 'c4',
    sub: 'Операционные расходы, октябрь',
  });

const payments = (): Markup =>
  panel(
    'Ближайшие платежи',
    PAYMENTS.map(([name, day, sum]) =>
      item(html`${ic('cal', 18)}<div><b>${name}</b><small>${day}</small></div><span class="num">${money(sum)}</span>`),
    ),
    { cls: 'c4', flush: true },
  );

export const overview = (): Markup => html`<div class="stack">
  ${figures()}
  <div class="grid widgets">${cashFlow()}${profitAndLoss()}${receivables()}${costs()}${payments()}</div>
</div>`;
