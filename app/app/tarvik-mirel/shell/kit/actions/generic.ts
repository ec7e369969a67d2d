import { $, $$ } from '../basics/dom.ts';
import { drawCharts } from '../charts/chart.ts';
import { keepUse } from '../markup/place.ts';
import { closeDrawer } from '../overlays/drawer.ts';
import { menuHTML } from '../overlays/menu.ts';
import { closeModal } from '../overlays/modal.ts';
import { openPop } from '../overlays/popover.ts';
import { type ToastKind, toast } from '../overlays/toast.ts';
import { A, FN, MENUS } from './registry.ts';

A.noop = () => {};

/** The cross of a search does what emptying the field by hand does. */
A.dropFind = (cross) => {
  const field = $<HTMLInputElement>('input', cross.parentElement!)!;
  field.value = '';
  field.dispatchEvent(new Event('input', { bubbles: true }));
  field.focus();
};

A.closeModal = () => closeModal();
A.closeDrawer = closeDrawer;

A.toast = ({ dataset }) => toast(dataset.msg ?? 'Готово', dataset.type as ToastKind);

/** The callback that an element names. Where there is none, the element itself holds what was chosen. */
const callback = ({ dataset }: HTMLElement) => FN[dataset.fn ?? ''];

function select(el: HTMLElement, on: boolean): void {
  el.classList.toggle('on', on);
  el[el.role === 'tab' ? 'ariaSelected' : 'ariaChecked'] = String(on);
  el.tabIndex = on ? 0 : -1;
}

/** A switch flips, then tells its callback, or shows the message that it carries for this state. */
A.sw = (el) => {
  const tell = callback(el);
  if (!tell) keepUse(el);
  const on = el.classList.toggle('on');
  el.ariaChecked = String(on);
  const { t1, t0 } = el.dataset;
  if (tell) tell(on, el);
  else if (t1 || t0) toast(on ? t1 || 'Включено' : t0 || 'Выключено', on ? 'ok' : 'info');
};

A.segv = (el) => {
  const tell = callback(el);
  for (const button of $$('button', el.parentElement!)) {
    if (!tell) keepUse(button);
    select(button, button === el);
  }
  tell?.(el.dataset.v, el);
};

function press(chip: HTMLElement, on: boolean): void {
  chip.classList.toggle('on', on);
  chip.ariaPressed = String(on);
}

A.chip = (el) => {
  const tell = callback(el);
  const { multi } = el.dataset;
  for (const chip of multi ? [el] : $$('.chip', el.closest('.chips, .m-chips') ?? el)) {
    if (!tell) keepUse(chip);
    press(chip, chip === el && !(multi && el.classList.contains('on')));
  }
  tell?.(el.dataset.v, el);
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
  const [tabs, panes] = [own('[data-a=ltab]'), own('[data-pane]')];
  for (const part of [...tabs, ...panes]) keepUse(part);
  for (const tab of tabs) select(tab, tab === el);
  for (const pane of panes) pane.hidden = pane.dataset.pane !== el.dataset.v;
  drawCharts(group);
};
