/*
 * Adds a panel of buttons, one for each role after the first, to the roles tab of `security`.
 */
import { ROLES } from '#data';
import { btn, html, note, panel } from '#kit';
import { addToTab } from '#shell';

/**
 * `i` counts within the shortened list, so `i + 1` gives the index in `ROLES`: the first button
 * sends 1.
 */
const tryRoles = () =>
  panel(
    'Проверить права на практике',
    html`<div class="stack">
      <div class="row">${ROLES.slice(1).map((role, i) => btn(role, { icon: 'eye', cls: 'sm', a: 'xRoleAs', data: { v: i + 1 } }))}</div>
      ${note('info', 'Система откроется так, как её видит сотрудник с этой ролью: недоступные разделы будут закрыты, а кнопки создания и изменения отключены.')}
    </div>`,
    { sub: 'Посмотрите систему глазами сотрудника' },
  );

addToTab('security', 'roles', tryRoles);
