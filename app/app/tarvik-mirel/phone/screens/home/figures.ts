/*
 * Builds the revenue button and the strip of key figures for the phone's home screen. Both adapt
 * to the user and to the business on show: a figure whose module or record type is closed to the
 * user is left out, and the labels change when a single business is chosen. Each block leads on to
 * the screen with the details.
 */
import { AGENTS, agentTasks, SERVERS, serversFine } from '#data';
import { chart, count, data, html, inStatus, type KeyFigure, kpi, type Markup, monthName, type Piece, pct } from '#kit';
import { cash, ownCash } from '#modules/dashboard/own-part.ts';
import { PERIOD } from '#modules/dashboard/period.ts';
import { profitFigure, revenueFigure } from '#modules/dashboard/widgets/figures.ts';
import { can, xModDenied } from '#records';
import { bizCur, live } from '#shell';
import { toScreen } from '../../shell/screens.ts';

/** What the month has brought in so far. */
export function revenue(): Markup | undefined {
  // The target doubles as the check of access: without a way to the analytics screen there is no
  // revenue block either.
  const use = toScreen('bi');
  if (!use) return;
  const { value, d, spark } = revenueFigure('month');
  // The plan is kept as a share, so 0.64 is shown as 64%.
  const done = Math.round(PERIOD().month[2] * 100);
  return html`<button type="button" class="m-revenue"${data(use)}>
    <span>Выручка ${bizCur()?.name ?? 'холдинга'} за ${monthName()}</span>
    <b>${value}</b>
    <small>${d ? `${pct(d)} к ${monthName(-1, 'dative')}, план выполнен на ${done}%` : 'Выручки ещё нет'}</small>
    ${spark && chart('spark', spark.v, { h: 46, color: 'currentcolor', label: '' })}
  </button>`;
}

/** What else there is to know of the holding at a glance. */
export function figures(): Piece {
  const failed = inStatus(SERVERS, 'err');
  // A figure that isn't allowed stays in the list as false until the filter below. In the profit
  // figure the spread comes first, so that the label, icon and delta written after it win.
  const all: (KeyFigure | false)[] = [
    !xModDenied('finance') && {
      ...profitFigure('month'),
      label: 'Прибыль',
      icon: '',
      dl: '',
      data: toScreen('finance'),
    },
    can('bank', 'view') && {
      label: 'Деньги',
      value: ownCash().value,
      dl: bizCur() ? 'доля в деньгах холдинга' : cash().dl,
      data: toScreen('finance'),
    },
    !xModDenied('trading') && {
      label: 'Портфель',
      value: live('portfolioShort'),
      dl: html`<b class="px-up">${live('earned')}</b>`,
      data: toScreen('markets'),
    },
    can('server', 'view') && {
      label: 'Серверы',
      value: `${serversFine()} из ${SERVERS.length}`,
      dl: failed ? count(failed, 'сбой', 'сбоя', 'сбоев') : 'сбоев нет',
      data: toScreen('servers'),
    },
    !xModDenied('ai') && {
      label: 'AI-агенты',
      value: `${AGENTS.filter(({ on }) => on).length} из ${AGENTS.length}`,
      dl: count(agentTasks(), 'задача', 'задачи', 'задач'),
      data: toScreen('agents'),
    },
  ];
  const shown = all.filter((figure) => figure !== false);
  // If nothing is left the result is false, which avoids an empty strip.
  return shown.length > 0 && html`<div class="strip m-figures">${shown.map(kpi)}</div>`;
}
