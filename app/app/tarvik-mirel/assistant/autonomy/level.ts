/*
 * Shows a department's autonomy as a row of radio buttons and changes it on a click. The click
 * handler goes straight to setLevel for a level below 3 and asks for confirmation from 3 up.
 * setLevel then stores the level, writes the audit entry and offers an undo.
 */
import { AI_LVL, type Autonomy } from '#data';
import { A, confirmBox, html, type Markup } from '#kit';
import { guardChange, mayChange, undoToast, xAudit } from '#records';
import { agentOf } from '../agents/table.ts';
import { departmentOf, setDepartment } from './table.ts';

/** From this level on the assistant acts without asking. */
const ALONE = 3;

/** The level as a scale of steps, one of which is chosen. It means nothing while the agent is stopped. */
export function levelHTML({ d, lvl, ag }: Autonomy): Markup {
  // Level 0 keeps its own label even when the agent is stopped, and so does a department whose
  // agent isn't found: only on === false counts.
  const [label, tone] = lvl && agentOf(ag)?.on === false ? ['Агент остановлен', 'mute'] : AI_LVL[lvl];
  const barred = !mayChange('ai') && html` disabled`;
  // With lvl 2, steps 1 and 2 are filled, step 0 isn't, and only step 2 can be reached by Tab.
  return html`<div class="level ${tone}" role="radiogroup" aria-label="Уровень автономии, ${d}">${AI_LVL.map(
    ([name], i) =>
      html`<button type="button" role="radio" aria-checked="${String(i === lvl)}" tabindex="${i === lvl ? 0 : -1}" class="${i > 0 && i <= lvl && 'full'}" title="${name}" aria-label="${name}" data-a="aaLvl" data-v="${i}"${barred}></button>`,
  )}</div><small class="muted">${label}</small>`;
}

function setLevel(name: string, lvl: number): void {
  const department = departmentOf(name);
  // Checked again because a confirmation may be answered much later, when the level or the right
  // to change it may be different.
  if (!department || department.lvl === lvl || !guardChange('ai')) return;
  // Has to be read before setDepartment: the audit entry and the undo both need the old level.
  const before = department.lvl;
  const [label] = AI_LVL[lvl];
  setDepartment(name, { lvl });
  xAudit('Изменил автономию Mirel', `${name}: ${AI_LVL[before][0]} → ${label}`, lvl < ALONE ? 'info' : 'warn');
  undoToast(`${name}: ${label.toLowerCase()}`, () => setDepartment(name, { lvl: before }));
}

A.aaLvl = (step) => {
  const department = departmentOf(step.closest<HTMLElement>('[data-id]')?.dataset.id);
  const lvl = Number(step.dataset.v);
  if (!department || department.lvl === lvl || !guardChange('ai')) return;
  const { d, lim, head } = department;
  if (lvl < ALONE) setLevel(d, lvl);
  else
    confirmBox({
      title: 'Разрешить Mirel действовать самостоятельно?',
      text: `В подразделении «${d}» Mirel будет выполнять действия без подтверждения в пределах лимитов: ${lim.replace(/\.$/, '')}. ${head} получит отчёт о каждом действии и сможет отменить его.`,
      ok: 'Разрешить',
      onOk: () => setLevel(d, lvl),
    });
};
