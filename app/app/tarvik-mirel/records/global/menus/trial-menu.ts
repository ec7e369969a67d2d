/*
 * Puts trial entries on top of the shell's own and opens the menu of roles. A role is kept as its
 * index in `ROLES`, and null means none is tried; as the menu leaves out index 0, its first role,
 * at `i` 0, carries 1.
 */
import { ROLES } from '#data';
import { $, A, menuHTML, openPop } from '#kit';
import { trialItems } from '#shell';
import { XS } from '../../engine/state.ts';
import { trashed } from '../../engine/trash.ts';

// Labels are worked out at each call: with three records in the trash, the entry reads "Корзина
// (3)".
trialItems.wrap((inner) => () => [
  {
    label: XS.asRole === null ? 'Посмотреть как роль…' : `Роль: ${ROLES[XS.asRole]}`,
    icon: 'eye',
    a: 'xRoleMenu',
  },
  XS.offline
    ? { label: 'Вернуться в онлайн', icon: 'wifi', a: 'xOnline' }
    : { label: 'Режим офлайн', icon: 'wifi', a: 'xOffline' },
  {
    label: `Корзина${trashed().length ? ` (${trashed().length})` : ''}`,
    icon: 'trash',
    a: 'go',
    data: { r: 'settings', t: 'trash' },
  },
  { label: 'Данные прототипа', icon: 'db', a: 'go', data: { r: 'settings', t: 'data' } },
  ...inner(),
]);

/** Offers the roles whose rights the owner can try out. */
A.xRoleMenu = (el) =>
  openPop(
    $('#side [data-a=userMenu]') ?? el,
    menuHTML([
      { head: 'Посмотреть систему как' },
      { label: 'Владелец, все права', a: 'xRoleAs', check: XS.asRole === null },
      ...ROLES.slice(1).map((label, i) => ({ label, a: 'xRoleAs', data: { v: i + 1 }, check: XS.asRole === i + 1 })),
    ]),
    { w: 260 },
  );
