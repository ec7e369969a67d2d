import { LEVEL_NAMES, type Level, PERM_MODS, PERMS, ROLES } from '#data';
import { A, compareTexts, html, ic, inSentence, type Markup, note, panel, type Tone, tableHTML, toast } from '#kit';
import { changeButton, guardChange, mayChange, undoable, XS, xAudit, xRedraw } from '#records';
import { MODS } from '#shell';
import { setLevel } from './levels.ts';

const PERM_IC: Record<Level, [icon: string, tone: Tone]> = {
  full: ['check', 'ok'],
  read: ['eye', 'info'],
  own: ['user', 'acc'],
  none: ['minus', 'mute'],
};

/** What a click makes of each level. */
const NEXT: Record<Level, Level> = { none: 'read', read: 'full', own: 'full', full: 'none' };

/** The owner's rights stay, and nobody can lock themselves out of this screen: no other role might let them in again. */
const isFixed = (section: string, role: number): boolean =>
  role === 0 || (role === XS.asRole && section === MODS.security!.perm);

function cell(section: string, role: number): Markup {
  const level = PERMS[section][role];
  const [icon, tone] = PERM_IC[level];
  const label = LEVEL_NAMES[level];
  return changeButton('security', '', {
    icon,
    cls: `icon ghost xs toned ${tone}`,
    a: 'permCycle',
    data: { m: section, v: role },
    disabled: isFixed(section, role),
    title: label,
    attrs: html`aria-label="${section}, ${ROLES[role]}: ${label}"`,
  });
}

const legend = (): Markup =>
  html`<div class="legend grow">
    ${(['full', 'read', 'none'] as const).map((level) => {
      const [icon, tone] = PERM_IC[level];
      return html`<span><span class="toned ${tone}">${ic(icon)}</span>${LEVEL_NAMES[level]}</span>`;
    })}
    ${mayChange('security') && html`<span>Нажмите на ячейку, чтобы изменить доступ</span>`}
  </div>`;

const wordsOf = (text: string): string[] => text.toLowerCase().match(/\p{L}{2,}/gu) ?? [];

/** The further modules that a section decides about: those that no word of its own name tells of. */
const others = (section: string): string[] =>
  Object.values(MODS).flatMap((module) => {
    const { id, name, perm } = module!;
    const isNamed = wordsOf(section).some((word) => wordsOf(`${id} ${name}`).includes(word));
    return perm === section && !isNamed ? name : [];
  });

/** What each role may do in each section. */
export const matrix = (): Markup =>
  html`${panel(
    'Матрица прав',
    tableHTML(
      [
        {
          l: 'Раздел',
          r: (section) => html`${section} <span class="muted">${others(section).sort(compareTexts).join(', ')}</span>`,
        },
        ...ROLES.map((l, role) => ({ l, r: (section: string) => cell(section, role) })),
      ],
      PERM_MODS,
      { cls: 'dense pinned even matrix', sheet: true },
    ),
    {
      flush: true,
      foot: html`${legend()}${changeButton('admin', 'Новая роль', { cls: 'sm', icon: 'plus', a: 'admRoleNew' })}`,
    },
  )}
  ${note('bot', 'Права AI-агентов не могут быть шире прав сотрудника, от имени которого они работают.')}`;

/** Gives a role another level, if the user may do that. */
function change(section: string, role: number, level: Level): boolean {
  if (!guardChange('security') || isFixed(section, role)) return false;
  setLevel(section, role, level);
  const what = `${ROLES[role]}: ${inSentence(section)} — ${LEVEL_NAMES[level].toLowerCase()}`;
  xAudit('Изменил права доступа', what, 'warn');
  xRedraw();
  toast(what);
  return true;
}

A.permCycle = ({ dataset: { m: section = '', v } }) => {
  const role = Number(v);
  const before = PERMS[section][role];
  if (change(section, role, NEXT[before])) undoable(() => change(section, role, before));
};
