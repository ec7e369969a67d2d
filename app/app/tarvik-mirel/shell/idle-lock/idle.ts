import { $, A, btn, closeModal, closePop, html, ic, type Modal, openModal, S, toast } from '#kit';
import { UX } from '../access/settings.ts';
import { closeCmd } from '../palette/palette.ts';
import { lock, locked } from './lock.ts';

/** When the user last did something. */
let active = 0;

/** The open warning and the clock that runs in it. */
let warning: { modal: Modal; clock: ReturnType<typeof setInterval> } | undefined;

function endWarning(): void {
  if (!warning) return;
  clearInterval(warning.clock);
  closeModal(true, warning.modal);
  warning = undefined;
}

/** Says that the session is about to end, and ends it unless the user answers in time. */
function warn(seconds: number): void {
  closePop();
  closeCmd();
  const end = Date.now() + seconds * 1000;
  const left = () => Math.max(0, Math.round((end - Date.now()) / 1000));
  const time = () => `0:${String(left()).padStart(2, '0')}`;
  const modal = openModal({
    title: 'Сеанс скоро завершится',
    sub: 'Вы давно ничего не делали',
    size: 'sm',
    noFocus: true,
    body: html`<div class="countdown">${ic('clock', 28)}<b role="timer">${time()}</b></div>
      <p>Для безопасности система выйдет из учётной записи. Открытые черновики и формы сохранятся — после входа вы продолжите с того же места.</p>`,
    foot: html`${btn('Выйти сейчас', { a: 'uxLockNow' })}${btn('Продолжить работу', { cls: 'pri', a: 'uxStay' })}`,
  });
  $('.btn.pri', modal)?.focus();
  const clock = setInterval(() => {
    if (!modal.isConnected) return endWarning();
    $('[role=timer]', modal)!.textContent = time();
    if (!left()) A.uxLockNow?.(modal);
  }, 1000);
  warning = { modal, clock };
}

A.uxLockNow = () => {
  endWarning();
  lock();
};

A.uxStay = () => {
  endWarning();
  toast('Сеанс продлён');
};

A.uxIdleDemo = () => warn(15);

/** Watches for a user who has gone away without signing out. */
export function watchIdle(): void {
  const seen = () => {
    active = Date.now();
  };
  seen();
  for (const type of ['pointerdown', 'keydown', 'wheel', 'touchstart'])
    addEventListener(type, seen, { capture: true, passive: true });
  setInterval(() => {
    if (S.logged && !warning && !locked() && Date.now() - active > (UX.idle - 1) * 60_000) warn(60);
  }, 15_000);
}
