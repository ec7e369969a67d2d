import { ROLES } from '#data';
import { A, html, ic, type Markup, open, toast } from '#kit';
import { xApply } from './redraw.ts';
import { XS } from './state.ts';

/** Shows the system with the rights of a role, or with the owner's again. */
export const xRoleSet = open((role: number | null): void => {
  XS.asRole = role;
  xApply(new Map());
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
