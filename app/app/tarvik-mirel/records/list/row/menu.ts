/*
 * Builds the menu of what can be done with one record and opens it, from a button or at the point
 * of a right click. The items depend on the user's rights and on the record itself, and carry its
 * type and id, by which the actions find it again when one is chosen. Both ways in share one
 * function, which opens nothing and returns false where there is no record to show.
 */
import { closePop, element, html, type MenuItem, menuHTML, openPop } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { idOf } from '../../engine/lookup.ts';
import { xFav } from '../../engine/meta.ts';
import { can } from '../../engine/rights.ts';
import { xSeen } from '../../engine/rows.ts';
import { canChange, canCreate } from '../../form/body.ts';
import { isKept } from './delete.ts';
import { ownActs } from './own-actions.ts';
import { onRecord } from './record-of.ts';

/** All that can be done with a record, as a menu. */
export function xActs(type: string, r: Row): MenuItem[] {
  const d = ENT[type]!;
  const data = { t: type, id: idOf(type, r) };
  const item = (label: string, icon: string, a: string, more = {}): MenuItem => ({ label, icon, a, data, ...more });
  // `k` was counted before filtering: if the second of three actions isn't offered, the items
  // carry 0 and 2, and `xActRun` still finds the right ones.
  const own = ownActs(type, r).map(({ l, icon, danger, k }) =>
    item(l, icon, 'xActRun', { danger, data: { ...data, k } }),
  );
  return [
    item('Открыть', 'eye', 'xActOpen'),
    ...(canChange(type, r) ? [item('Изменить', 'edit', 'xActEdit', { kbd: 'E' })] : []),
    ...(own.length ? ['sep' as const, ...own, 'sep' as const] : []),
    ...(canCreate(type) && !d.noDup ? [item('Дублировать', 'copy', 'xActDup')] : []),
    item('Скопировать ссылку', 'link', 'xActLink'),
    item(xFav(type, data.id) ? 'Убрать из избранного' : 'Добавить в избранное', 'star', 'xActFav'),
    ...(can(type, 'delete', r) && !isKept(type, r)
      ? ['sep' as const, item('Удалить', 'trash', 'xActDel', { danger: true })]
      : []),
  ];
}

function openMenu(
  anchor: HTMLElement,
  type: string,
  id: string,
  options: { align?: 'right'; onClose?: () => void },
): boolean {
  const r = xSeen(type, id);
  if (r) openPop(anchor, menuHTML(xActs(type, r)), { w: 250, ...options });
  return !!r;
}

onRecord('xlMore', (type, id, button) => openMenu(button, type, id, { align: 'right' }));

/** A right click on anything that stands for a record opens its menu there. */
document.addEventListener('contextmenu', (event) => {
  const target = event.target as Element;
  const el = target.closest<HTMLElement>('[data-x][data-id]');
  if (!el || target.closest('input, textarea, select')) return;
  // With a zoom of 1.25, a click at 500 becomes `left:400px`, which the same zoom draws at 500
  // again.
  const zoom = el.currentCSSZoom;
  const [left, top] = [event.clientX / zoom, event.clientY / zoom];
  const point = element(html`<i style="position:fixed;left:${left}px;top:${top}px"></i>`);
  // When the menu closes, the focus goes back to the record.
  point.focus = () => el.focus({ preventScroll: true });
  document.body.append(point);
  const watch = new AbortController();
  // The point doesn't move with the record.
  const follow = ({ target: moved }: Event) => (moved as Node).contains(el) && closePop();
  // The browser's own menu is held back only where this one opens.
  if (openMenu(point, el.dataset.x!, el.dataset.id!, { onClose: () => watch.abort() })) {
    event.preventDefault();
    // Scroll events of inner elements don't bubble, so the window gets them only while capturing.
    addEventListener('scroll', follow, { capture: true, signal: watch.signal });
  }
  point.remove();
});
