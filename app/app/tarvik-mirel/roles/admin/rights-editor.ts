/*
 * Lets an administrator set how far a persona may go in each module: no access, reading or full
 * access. The dialog draws a line per module, and a click on a level is checked, written to the
 * shared `POV` table and the store, and logged. A reset takes the persona's own entry out of that
 * table. Both ways go through one function, which takes the change back if the current user would
 * lose the administration by it.
 */
import type { Level } from '#data';
import { A, btn, closeModal, html, ic, type Markup, openModal, pill, S, seg, store, toast } from '#kit';
import { guardChange, mayChange, PER, xAudit, xRedraw } from '#records';
import { isInUse, MODS, type Module, NAV } from '#shell';
import type { Persona } from '../personas/persona.ts';
import { PER_BY } from '../personas/personas.ts';
import { POV, pMod } from '../rights/levels.ts';

/** The levels of a module: what the switch calls each, and what the audit log calls it. */
const LEVELS: [id: Level, label: string, text: string][] = [
  ['none', 'Нет', 'нет доступа'],
  ['read', 'Просмотр', 'просмотр'],
  ['full', 'Полный', 'полный доступ'],
];

/** What can be opened to a persona, by the groups of the sidebar: to a partner its own portal alone. */
function sections({ ext, home }: Persona): [group: string, modules: Module[]][] {
  // A partner's persona with 'client' as its home module is offered 'client' and 'settings',
  // nothing else. Groups that are left without modules by this are dropped below.
  const fits = (id: string) => !ext || id === home[0] || id === 'settings';
  return NAV.map(([group, ids]): [string, Module[]] => [
    group,
    ids.flatMap((id) => (fits(id) && MODS[id] ? [MODS[id]] : [])),
  ]).filter(([, modules]) => modules.length);
}

function line(of: Persona, { id, name, icon }: Module): Markup {
  const level = pMod(of, id);
  const [, label] = LEVELS.find(([one]) => one === level) ?? [];
  return html`<div class="setting">${ic(icon)}<b class="grow">${name}</b>${!isInUse(id) && html`<span class="muted">не подключён</span>`}${
    mayChange('admin')
      ? seg(
          LEVELS.map(([one, text]) => [one, text]),
          level,
          'prSet',
          { id: of.id, m: id },
          name,
        )
      : pill(label, level === 'none' ? 'mute' : 'info')
  }</div>`;
}

/** Opens what a persona may do in each module. */
export function openRights(of: Persona): void {
  // A persona with `all` has no single levels to set, so the dialog stays closed. `prSet` refuses
  // such a persona as well.
  if (of.all) return void toast('Владелец холдинга всегда видит все разделы', 'info');
  openModal({
    title: `Права роли «${of.n}»`,
    sub: 'Изменения применяются сразу ко всем пользователям роли и записываются в журнал',
    size: 'lg',
    body: html`<div class="stack">${sections(of).map(
      ([group, modules]) => html`<section><h3>${group}</h3>${modules.map((module) => line(of, module))}</section>`,
    )}</div>`,
    foot: html`${mayChange('admin') && btn('Сбросить к стандартным', { a: 'prReset', data: { id: of.id } })}${btn('Готово', { cls: 'pri', a: 'closeModal' })}`,
  });
}

/** Gives a persona other levels. Returns false where the user would lose this editor by it. */
function setLevels({ id }: Persona, levels: (typeof POV)[string]): boolean {
  // The levels are put in place before `mayChange` is asked, so that it answers for the state
  // after the change. If the answer is no, the old entry goes back, and nothing has been stored or
  // redrawn yet.
  const before = POV[id];
  POV[id] = levels;
  if (!mayChange('admin')) {
    POV[id] = before;
    toast('Так вы сами потеряете доступ к администрированию', 'warn');
    return false;
  }
  store.set('pov', POV);
  xRedraw();
  return true;
}

A.prRights = ({ dataset }) => {
  const of = PER_BY()[dataset.id ?? ''];
  if (of) openRights(of);
};

A.prSet = (button) => {
  const { id = '', m = '', v } = button.dataset;
  const of = PER_BY()[id];
  const [level, , text] = LEVELS.find(([one]) => one === v) ?? [];
  // The permission is asked last, so a click with an unknown persona or level ends without a word.
  if (!of || of.all || !level || !guardChange('admin')) return;
  // Only the user's own persona is concerned here: taking the open module from another persona is
  // allowed.
  if (of === PER() && m === S.route && level === 'none')
    return void toast('Нельзя закрыть раздел, в котором вы сейчас работаете', 'warn');
  // The other levels are carried over: `{ desk: 'read' }` with 'itdesk' set to 'full' becomes `{
  // desk: 'read', itdesk: 'full' }`. Without an earlier entry the spread adds nothing.
  if (!setLevels(of, { ...POV[id], [m]: level })) return;
  // This comes after the change has held, so a refused one leaves the function before the switch
  // is touched.
  A.segv!(button);
  xAudit('Изменил права роли', `${of.n}: ${MODS[m]?.name} — ${text}`, 'warn');
};

A.prReset = ({ dataset }) => {
  const of = PER_BY()[dataset.id ?? ''];
  // `setLevels` has to stand last in the condition, because it already writes.
  if (!of || !guardChange('admin') || !setLevels(of, undefined)) return;
  closeModal();
  xAudit('Сбросил права роли', of.n);
  toast(`Права роли «${of.n}» сброшены к стандартным`);
};
