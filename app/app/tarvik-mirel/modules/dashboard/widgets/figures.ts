/*
 * Builds the key figures and draws them as tiles. Revenue and profit take their period from
 * S.dashPeriod unless the caller names another, and go through ownPart, which scales them to the
 * business on show. shownFigures adds the remaining ones, each behind its own right, and figures
 * draws what is left. Nothing is kept between calls, so a changed period shows at the next
 * drawing.
 */
import { AGENTS, agentTasks, HREV, isOverdue, owed, SERVERS, serversFine } from '#data';
import { count, html, type KeyFigure, kpi, type Markup, money, monthName, S, sum } from '#kit';
import { can, xModDenied, xShown } from '#records';
import { link, live } from '#shell';
import { ownCash, ownPart } from '../own-part.ts';
import { PERIOD } from '../period.ts';
import { REV12 } from '../series.ts';

/** The revenue of the business on show, or of the holding, in the chosen time or another one. */
export function revenueFigure(period = S.dashPeriod): KeyFigure {
  // With HREV() at 4e9, the period 'week' and a business that brings in a quarter of the revenue,
  // the value is 4e9 * 0.23 * 0.25 = 2.3e8. Without revenue ownPart gives a dash and never calls
  // the callback, so change and trend line are missing too.
  const [, label, part] = PERIOD()[period];
  return {
    label: `Выручка ${label}`,
    icon: 'trendup',
    data: link('bi'),
    ...ownPart(HREV() * part, (k) => ({
      d: 11.8,
      dl: 'к прошлому периоду',
      spark: { v: REV12.map((revenue) => revenue * k) },
    })),
  };
}

/** What remains of it. */
export const profitFigure = (period = S.dashPeriod): KeyFigure => ({
  label: 'Чистая прибыль',
  icon: 'coins',
  data: link('finance'),
  ...ownPart(7.1e8 * PERIOD()[period][2], () => ({ d: 6.2, dl: 'маржа 15,9%' })),
});

/** The key figures that the user may see. The first four are those of the business on show, the others always the holding's. */
export function shownFigures(): KeyFigure[] {
  // The sum owed and the number of invoices both come from this one list, so they can't disagree.
  const late = xShown('invoice').filter(isOverdue);
  const working = AGENTS.filter(({ on }) => on);
  // A figure the user may not see becomes false here, and the others keep their order.
  const all: (KeyFigure | false)[] = [
    !xModDenied('bi') && revenueFigure(),
    !xModDenied('finance') && profitFigure(),
    can('bank', 'view') && {
      label: 'Деньги на счетах',
      icon: 'bank',
      data: link('finance', 'banks'),
      ...ownCash(),
    },
    can('invoice', 'view') && {
      label: 'Просроченная дебиторка',
      value: money(sum(late.map(owed))),
      dl: count(late.length, 'счёт', 'счёта', 'счетов'),
      d: late.length > 0 ? -8.4 : undefined,
      good: false,
      icon: 'receipt',
      data: link('finance', 'invoices'),
    },
    !xModDenied('trading') && {
      label: 'Портфель, сегодня',
      value: live('portfolioShort'),
      dl: html`<b class="px-up">${live('earned')}</b>`,
      icon: 'candles',
      data: link('trading'),
    },
    can('server', 'view') && {
      label: 'Доступность сервисов',
      value: '99,98%',
      dl: `${serversFine()} из ${SERVERS.length} серверов в норме`,
      icon: 'server',
      data: link('infra'),
    },
    !xModDenied('ai') && {
      label: 'AI-агенты',
      value: `${working.length} из ${AGENTS.length}`,
      dl: `${count(agentTasks(), 'задача', 'задачи', 'задач')} за ${monthName()}`,
      icon: 'bot',
      data: link('ai', 'agents'),
    },
    can('ticket', 'view') && {
      label: 'NPS клиентов',
      value: '64',
      d: 3,
      unit: 'пункта',
      dl: 'за месяц',
      icon: 'smile',
      data: link('support'),
    },
  ];
  // The comparison with false also narrows the type, which the declared result relies on.
  return all.filter((figure) => figure !== false);
}

export const figures = (): Markup => html`<div class="kpis">${shownFigures().map(kpi)}</div>`;
