/*
 * Makes the journal and the metrics that the agent's drawer shows. Both draw on daily(), which
 * derives fourteen values from the agent's id and task count, so the number of tasks in the
 * journal comes from the same series as the chart.
 */
import { type Agent, AI_AUTO } from '#data';
import { chart, count, empty, hashStr, html, item, lastNDays, type Markup, tile, walk } from '#kit';
import { lastDeed } from './table.ts';

/** How many tasks it has done on each of the last days. */
const daily = ({ id, tasks }: Agent): number[] =>
  walk(14, Math.max(4, tasks / 30), 0.3, 0, hashStr(id)).map(Math.round);

const taskCount = (n: number): string => count(n, 'задача', 'задачи', 'задач');

/** What it has done last. Since somebody has switched it on or off, that is all that is known. */
export function journal(agent: Agent): Markup {
  // A stopped agent, or one with "at" set, gets a single entry. Otherwise a request for approval
  // is added if AI_AUTO has one for this agent, and the rest depends on whether it uses the CRM.
  const { id, on, at, tools } = agent;
  const entry = (icon: string, what: string, when?: string) =>
    item(html`${tile(icon, 'mute')}<div><b>${what}</b>${when && html`<small>${when}</small>`}</div>`);
  if (!on || at) return entry('check', lastDeed(agent));
  const head = AI_AUTO.find(({ ag }) => ag === id)?.head;
  return html`<div>
    ${entry('check', lastDeed(agent), '5 мин назад')}
    ${head && entry('user', `Запросил подтверждение: ${head}`, '40 мин назад')}
    ${
      tools.includes('CRM')
        ? [
            entry('mail', 'Прочитал 12 писем и обновил 4 сделки', '1 ч назад'),
            entry('alert', 'Ошибка: CRM ответила 504, повторил через 30 с', '3 ч назад'),
          ]
        : entry('list', `Выполнено: ${taskCount(daily(agent)[12])}`, 'вчера')
    }
  </div>`;
}

/**
 * The check for zero tasks is needed because daily() never passes walk less than 4: 600 tasks give
 * 20, but 0 would give 4 and draw bars for an agent that has done nothing.
 */
export function metrics(agent: Agent): Markup {
  if (!agent.tasks)
    return empty('chart', 'Задач пока не было', 'Здесь появится, сколько задач агент выполняет за день');
  const series = [{ name: 'Задачи', values: daily(agent) }];
  return chart('bar', { labels: lastNDays(14), series }, { h: 200, fmt: taskCount });
}
