/*
 * Registers the automation section with its header and four tabs, and ties the rest of the program
 * to the canvas. The tabs' code comes from dynamic imports wrapped in `late`. The canvas works on
 * one shared scheme: `showInBuilder.now` loads a record into it when another is there, `mount`
 * lays it out when needed, and `wfToggle` can save it to get a record to switch.
 */
import { btn, FN, html, kpi, late, type Markup, monthName, pageHead, S } from '#kit';
import { showInBuilder } from '#record-types/access/workflow.ts';
import { createButton, guard, xEnter, xGet, xRows, xView } from '#records';
import { link, mod, refresh } from '#shell';

const { builder } = late(() => import('./builder.ts'));
// Nothing is taken from this module; it is loaded for the actions it puts on `A`, among them the
// `newWorkflow` that the header's button names.
late(() => import('./new-workflow.ts'));
const { wfLayout } = late(() => import('./places.ts'));
const { runs } = late(() => import('./runs.ts'));
const { showBuilder, theScheme, wfLoad, wfSave } = late(() => import('./scheme.ts'));
const { templates } = late(() => import('./templates.ts'));

function list(): Markup {
  const all = xRows('workflow');
  return html`<div class="kpis">
      ${kpi({ label: 'Активных сценариев', value: all.filter(({ on }) => on).length, dl: `из ${all.length}`, icon: 'flow' })}
      ${kpi({ label: 'Запусков за сутки', value: '2 418', d: 9.3, dl: 'к вчера', icon: 'play' })}
      ${kpi({ label: 'Успешно', value: '98,7%', dl: '31 ошибка, 29 повторены', icon: 'okc' })}
      ${kpi({ label: 'Сэкономлено времени', value: '186 ч', dl: `за ${monthName()}`, icon: 'timer' })}
    </div>
    ${xView('workflow')}`;
}

mod({
  id: 'automation',
  name: 'Автоматизации',
  icon: 'flow',
  perm: 'Интеграции',
  catalog: ['IT и продукт', 'Сценарии между сервисами без программистов'],
  kw: 'сценарии workflow конструктор автоматизация триггеры',
  head: () =>
    pageHead(
      'Автоматизации',
      'Сценарии между всеми системами: заказы, деньги, склад, серверы и AI. Собираются из блоков без программирования',
      html`
        ${btn('Шаблоны', { icon: 'layers', data: link('automation', 'templates') })}
        ${createButton('workflow', 'Новый сценарий', { cls: 'pri', a: 'newWorkflow' })}`,
    ),
  tabs: [
    ['list', 'Сценарии', list],
    ['builder', 'Конструктор', builder],
    ['runs', 'Запуски', runs],
    ['templates', 'Шаблоны', templates],
  ],
  // Runs the layout just on the canvas tab and just for a scheme not marked `placed`, so one that
  // is keeps the positions of its steps.
  mount: (_, tab) => tab === 'builder' && !theScheme().placed && wfLayout(),
});

/** Whoever comes back to the automation on the canvas finds it as they left it. */
showInBuilder.now = (workflow) => {
  // Loading the same automation again would replace the scheme being worked on, so only another
  // id, or no `S.wf` at all, leads to a load.
  if (S.wf?.id !== workflow.id) wfLoad(workflow);
  showBuilder();
};

/** Switches an automation on or off; without an id that on the canvas, which may only become one by that. */
FN.wfToggle = (on: boolean, { dataset: { id } }) => {
  // The canvas may hold a scheme without a record, and switching needs one: without an id,
  // `wfSave` has to supply it before the rights to it can be checked.
  const workflow = id ? xGet('workflow', id) : wfSave();
  if (!workflow) return;
  // A switch that was flipped in vain goes back.
  if (!guard('workflow', 'edit', workflow)) return refresh();
  xEnter('workflow', workflow.id, { on }, () => `«${workflow.n}» ${on ? 'включён' : 'выключен'}`);
};
