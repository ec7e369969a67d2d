import { AGENTS, balance, HREV, INVOICES, SERVERS } from '#data';
import { count, fmx, fnum, html, kpi, type Markup, money, S, sum } from '#kit';
import { link, live } from '#shell';
import { PERIOD } from '../period.ts';
import { bizK, REV12 } from '../series.ts';
import { serversFine } from './systems.ts';

/** The eight key figures. The first four are those of the business on show, the others always the holding's. */
export function figures(): Markup {
  const k = bizK();
  const [, label, part] = PERIOD[S.dashPeriod];
  const overdue = INVOICES.filter(({ st }) => st === 'overdue');
  const working = AGENTS.filter(({ on }) => on);
  return html`<div class="kpis">
    ${kpi({
      label: `Выручка ${label}`,
      value: money(HREV() * part * k),
      d: 11.8,
      dl: 'к прошлому периоду',
      icon: 'trendup',
      data: link('bi'),
      spark: { v: REV12.map((revenue) => revenue * k) },
    })}
    ${kpi({
      label: 'Чистая прибыль',
      value: money(7.1e8 * part * k),
      d: 6.2,
      dl: 'маржа 15,9%',
      icon: 'coins',
      data: link('finance'),
    })}
    ${kpi({
      label: 'Деньги на счетах',
      value: money(balance('RUB') * k),
      dl: `и ${fmx(balance('USD') / 1e6, 2)} млн $ в валюте`,
      icon: 'bank',
      data: link('finance', 'banks'),
    })}
    ${kpi({
      label: 'Просроченная дебиторка',
      value: money(sum(overdue.map((invoice) => invoice.sum)) * k),
      dl: count(overdue.length, 'счёт', 'счёта', 'счетов'),
      d: -8.4,
      good: false,
      icon: 'receipt',
      data: link('finance', 'invoices'),
    })}
    ${kpi({
      label: 'Портфель, сегодня',
      value: live('portfolioShort'),
      dl: html`<b class="px-up">${live('earned')}</b>`,
      icon: 'candles',
      data: link('trading'),
    })}
    ${kpi({
      label: 'Доступность сервисов',
      value: '99,98%',
      dl: `${serversFine()} из ${SERVERS.length} серверов в норме`,
      icon: 'server',
      data: link('infra'),
    })}
    ${kpi({
      label: 'AI-агенты',
      value: `${working.length} из ${AGENTS.length}`,
      dl: `${fnum(sum(working.map(({ tasks }) => tasks)))} задач за сутки`,
      icon: 'bot',
      data: link('ai', 'agents'),
    })}
    ${kpi({
      label: 'NPS клиентов',
      value: '64',
      d: 3,
      unit: 'пункта',
      dl: 'за месяц',
      icon: 'smile',
      data: link('support'),
    })}
  </div>`;
}
