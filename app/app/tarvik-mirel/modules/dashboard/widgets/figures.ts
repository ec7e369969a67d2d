import { AGENTS, HREV, INVOICES, inBiz, isLate, owed, SERVERS } from '#data';
import { count, fnum, html, kpi, type Markup, money, S, sum } from '#kit';
import { link, live } from '#shell';
import { cash, ownPart } from '../own-part.ts';
import { PERIOD } from '../period.ts';
import { REV12 } from '../series.ts';
import { serversFine } from './systems.ts';

/** The eight key figures. The first four are those of the business on show, the others always the holding's. */
export function figures(): Markup {
  const [, label, part] = PERIOD[S.dashPeriod];
  const late = INVOICES.filter((r) => inBiz(r.biz) && isLate(r));
  const working = AGENTS.filter(({ on }) => on);
  return html`<div class="kpis">
    ${kpi({
      label: `Выручка ${label}`,
      icon: 'trendup',
      data: link('bi'),
      ...ownPart(HREV() * part, (k) => ({
        d: 11.8,
        dl: 'к прошлому периоду',
        spark: { v: REV12.map((revenue) => revenue * k) },
      })),
    })}
    ${kpi({
      label: 'Чистая прибыль',
      icon: 'coins',
      data: link('finance'),
      ...ownPart(7.1e8 * part, () => ({ d: 6.2, dl: 'маржа 15,9%' })),
    })}
    ${kpi({
      label: 'Деньги на счетах',
      icon: 'bank',
      data: link('finance', 'banks'),
      ...cash(' в валюте'),
    })}
    ${kpi({
      label: 'Просроченная дебиторка',
      value: money(sum(late.map(owed))),
      dl: count(late.length, 'счёт', 'счёта', 'счетов'),
      d: late.length > 0 ? -8.4 : undefined,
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
