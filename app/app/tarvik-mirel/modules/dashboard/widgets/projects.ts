/*
 * Draws the first five projects with their progress, state and due date. With no rows, the text
 * tells an empty list from a missing right to view projects.
 */
import { empty, html, ibtn, item, type Markup, panel, prog } from '#kit';
import { can, noAccess, xShown } from '#records';
import { link } from '#shell';

const STATE = {
  err: ['err', 'Отстаёт от плана'],
  warn: ['warn', 'Есть риски'],
  ok: ['acc', 'По плану'],
} as const;

export function projects(): Markup {
  const all = link('projects');
  const rows = xShown('project').slice(0, 5);
  const none = can('project', 'view')
    ? empty('kanban', 'Нет проектов', 'У этого бизнеса нет активных проектов')
    : noAccess('project');
  return panel(
    'Проекты',
    rows.length
      ? rows.map(({ n, prog: done, health, due }) => {
          // A health that STATE doesn't list is shown like 'ok'; without this fallback the
          // destructuring would throw.
          const [tone, state] = STATE[health] ?? STATE.ok;
          // Each row gets the same link, to the module and not to the single project.
          return item(
            html`<div><b>${n}</b>${prog(done, tone, true)}<small>${state}, срок ${due}</small></div><span class="num">${Math.round(done)}%</span>`,
            all,
          );
        })
      : none,
    {
      cls: 'c3',
      sub: 'Активные инициативы',
      flush: true,
      acts: all && ibtn('ext', all, 'Все проекты'),
    },
  );
}
