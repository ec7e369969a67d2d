/*
 * Draws a tab of two panels: the chart of work stages on top and a table of budgets under it. The
 * table lists the objects that xRows gives, taking the contractor from BPLAN and the acts to be
 * signed from actsSeen. Without objects an empty notice replaces the table.
 */
import { BPLAN, type BuildObject } from '#data';
import { empty, gauge, html, type Markup, money, panel, pill, sum, tableHTML } from '#kit';
import { xRows } from '#records';
import { actsSeen } from './acts.ts';
import { spentShare } from './money.ts';
import { stageChart } from './stage-chart.ts';

/** The acts of an object that wait for their signature. */
function waiting({ id }: BuildObject): Markup | string {
  // Just the acts in the status check count, and actsSeen has already left out those whose object
  // the user may not view. Two such acts of 100 and 250 show as 2 with a sum of 350, and none as a
  // dash.
  const acts = actsSeen().filter(({ obj, st }) => obj === id && st === 'check');
  return acts.length ? pill(`${acts.length} на ${money(sum(acts.map((act) => act.sum)))}`, 'warn') : '—';
}

const budgets = (): Markup =>
  tableHTML(
    [
      { l: 'Объект', r: ({ n }) => html`<b class="clamp">${n}</b>`, cls: 'cut' },
      { l: 'Подрядчик', r: ({ id }) => BPLAN[id]?.contractor ?? '—', cls: 'extra' },
      { l: 'Бюджет', r: ({ budget }) => money(budget), num: true },
      { l: 'Освоено', r: (r) => html`${money(r.spent)} <small class="muted">${spentShare(r)}</small>`, num: true },
      { l: 'Готовность', r: ({ pr }) => gauge(pr, `${pr}%`) },
      { l: 'Акты КС-2 на проверке', r: waiting },
    ],
    xRows('cobj'),
  );

/** When everything is built, and what it costs. */
export const schedule = (): Markup => html`<div class="stack">
  ${panel('График работ по объектам', stageChart(), {
    sub: 'Плановые этапы, текущий этап выделен, красная линия — сегодня',
    flush: true,
  })}
  ${panel('Бюджет и освоение', xRows('cobj').length ? budgets() : empty('hardhat', 'Нет объектов'), { flush: true })}
</div>`;
