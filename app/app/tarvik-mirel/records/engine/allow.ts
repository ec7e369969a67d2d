import { closeModal, type Modal, openModal, toast } from '#kit';
import type { Act } from '../descriptor/descriptor.ts';
import { can, denyMsg } from './rights.ts';

/** What the user has been allowed just now. */
let allowed: readonly (() => boolean)[] = [];
const forget = (): void => {
  allowed = [];
};

/** Asks whether the user may do something, and tells why not. Dialogs that open thereupon ask again before they save. */
export function allow(may: () => boolean, denial: () => string): boolean {
  const ask = () => {
    const isAllowed = may();
    if (!isAllowed) toast(denial(), 'warn');
    return isAllowed;
  };
  if (!ask()) return false;
  allowed = [...allowed, ask];
  queueMicrotask(forget);
  return true;
}

/** `can`, which also tells the user when the answer is no. */
export const guard = (type: string, act: Act, r?: object | null): boolean =>
  allow(
    () => can(type, act, r),
    () => denyMsg(type, act),
  );

/** What had to be allowed for each dialog to open. */
const NEEDS = new WeakMap<Modal, typeof allowed>();

openModal.wrap((inner) => (options) => {
  const modal = inner(options);
  NEEDS.set(modal, allowed);
  return modal;
});

// A right may be taken away while a dialog is open. Nothing can be done there then, but what was typed stays to be copied.
addEventListener(
  'click',
  (event) => {
    const button = (event.target as Element).closest('.modal [data-a]:not([data-a=closeModal])');
    const modal = button?.closest<Modal>('.modal') ?? undefined;
    allowed = (modal && NEEDS.get(modal)) ?? [];
    if (allowed.every((ask) => ask())) return;
    event.stopPropagation();
    event.preventDefault();
    forget();
    if (!modal?.guard?.dirty()) closeModal(true, modal);
  },
  true,
);
addEventListener('click', forget);
