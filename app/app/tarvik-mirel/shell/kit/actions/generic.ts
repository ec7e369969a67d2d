import { $$ } from '../basics/dom.ts';
import { drawCharts } from '../charts/chart.ts';
import { closeDrawer } from '../overlays/drawer.ts';
import { menuHTML } from '../overlays/menu.ts';
import { closeModal } from '../overlays/modal.ts';
import { openPop } from '../overlays/popover.ts';
import { type ToastKind, toast } from '../overlays/toast.ts';
import { A, FN, MENUS } from './registry.ts';

A.noop = () => {};
A.closeModal = () => closeModal();
A.closeDrawer = closeDrawer;

A.toast = ({ dataset }) => toast(dataset.msg ?? 'Готово', dataset.type as ToastKind);

const tell = (el: HTMLElement, value: unknown) => FN[el.dataset.fn ?? '']?.(value, el);

function select(el: HTMLElement, on: boolean): void {
  el.classList.toggle('on', on);
  el.ariaSelected = String(on);
}

/** A switch flips, then tells its callback, or shows the message that it carries for this state. */
A.sw = (el) => {
  const on = el.classList.toggle('on');
  el.ariaChecked = String(on);
  const { fn = '', t1, t0 } = el.dataset;
  if (FN[fn]) FN[fn](on, el);
  else if (t1 || t0) toast(on ? t1 || 'Включено' : t0 || 'Выключено', on ? 'ok' : 'info');
};

A.segv = (el) => {
  for (const button of $$('button', el.parentElement!)) select(button, button === el);
  tell(el, el.dataset.v);
};

function press(chip: HTMLElement, on: boolean): void {
  chip.classList.toggle('on', on);
  chip.ariaPressed = String(on);
}

A.chip = (el) => {
  if (el.dataset.multi) press(el, !el.classList.contains('on'));
  else for (const chip of $$('.chip', el.closest('.chips, .m-chips') ?? el)) press(chip, chip === el);
  tell(el, el.dataset.v);
};

/** Opens the menu that the button names. */
A.menu = (el) => {
  const items = MENUS[el.dataset.menu ?? '']?.(el);
  if (items) openPop(el, menuHTML(items), { align: el.dataset.align === 'left' ? 'left' : 'right' });
};

/** Tabs within a page: the panes are all there, one is shown. Groups inside the group keep their own choice. */
A.ltab = (el) => {
  const group = el.closest<HTMLElement>('[data-ltabs]');
  if (!group) return;
  const own = (selector: string) => $$(selector, group).filter((part) => part.closest('[data-ltabs]') === group);
  for (const tab of own('[data-a=ltab]')) select(tab, tab === el);
  for (const pane of own('[data-pane]')) pane.hidden = pane.dataset.pane !== el.dataset.v;
  drawCharts(group);
};
