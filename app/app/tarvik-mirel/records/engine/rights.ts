import { type Level, PERMS, ROLES } from '#data';
import { A, html, ic, type Markup, open, toast } from '#kit';
import { refresh, updSide } from '#shell';
import type { Act } from '../descriptor/descriptor.ts';
import { ENT } from '../descriptor/registry.ts';
import { XS } from './state.ts';

/** What the previewed role may do in a section of the rights table; everything without a preview. */
export const sectionLevel = (section: string | undefined): Level => {
  const levels = section === undefined ? undefined : PERMS[section];
  return XS.asRole === null || !levels ? 'full' : (levels[XS.asRole] ?? 'none');
};

/** The user's level for a record type. */
export const xPerm = open((type: string): Level => sectionLevel(ENT[type]?.perm));

/** Whether the user may do this with records of the type. */
export const can = open((type: string, act: Act): boolean => {
  const level = xPerm(type);
  return level === 'full' || (level === 'read' && act === 'view');
});

/** Why not. */
export const denyMsg = open((type: string): string => {
  const limit = xPerm(type) === 'none' ? 'не имеет доступа к разделу' : 'может только просматривать раздел';
  return `Роль «${ROLES[XS.asRole ?? 0]}» ${limit} «${ENT[type]?.perm}»`;
});

/** `can`, which also tells the user when the answer is no. */
export function guard(type: string, act: Act): boolean {
  if (can(type, act)) return true;
  toast(denyMsg(type), 'warn');
  return false;
}

/** Shows the system with the rights of a role, or with the owner's again. */
export const xRoleSet = open((role: number | null): void => {
  XS.asRole = role;
  updSide();
  refresh();
  toast(
    role === null ? 'Вы снова видите систему с правами владельца' : `Режим просмотра от роли «${ROLES[role]}»`,
    'info',
  );
});

/** The bar over every screen while a role is previewed. */
export const xRoleBar = open((): Markup | undefined =>
  XS.asRole === null
    ? undefined
    : html`<div class="band acc" role="status">
          ${ic('eye')}
          <span>Вы смотрите систему как «<b>${ROLES[XS.asRole]}</b>». Кнопки, недоступные роли, отключены</span>
          <button type="button" class="btn sm" data-a="xRoleOff">Выйти из режима</button>
        </div>`,
);

A.xRoleOff = () => xRoleSet(null);
A.xRoleAs = (el) => xRoleSet(el.dataset.v ? Number(el.dataset.v) : null);
