/*
 * Lets the person change the set of modules that the template proposes. Both actions replace
 * WZ.mods and redraw, and the step holds the wizard back while the set is empty.
 */
import { A, btn, html, toast } from '#kit';
import { bmCount, bmGroups } from '../sets/module-choice.ts';
import { templateMods, WZ } from './state.ts';
import { drawStep, type Step } from './steps.ts';

export const modules: Step = {
  name: 'Модули',
  body: () => html`
    <p>Шаблон «${WZ.tpl.n}» отметил нужные модули. Снимите лишние или добавьте свои — набор можно поменять в любой момент.</p>
    <div class="row"><b class="grow" role="status">${bmCount(WZ.mods.length)}</b>${btn('Как в шаблоне', { cls: 'sm', icon: 'undo', a: 'wzModReset' })}</div>
    ${bmGroups(WZ.mods, 'wzMod')}`,
  isComplete() {
    if (!WZ.mods.length) toast('Выберите хотя бы один модуль', 'warn');
    return WZ.mods.length > 0;
  },
};

A.wzMod = ({ checked, dataset: { id = '' } }: HTMLInputElement) => {
  // Taking the id out first prevents doubles. A module ticked again goes to the end: from a, b,
  // unticking and ticking a gives b, a.
  WZ.mods = [...WZ.mods.filter((one) => one !== id), ...(checked ? [id] : [])];
  drawStep();
};

A.wzModReset = () => {
  // The whole set is replaced, so modules added by hand go as well.
  WZ.mods = templateMods(WZ.tpl);
  drawStep();
};
