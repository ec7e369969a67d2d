import { $, $$, A, closeDrawer, focusBack, open, S, takeMessage, toast, topModal, wayBack } from '#kit';
import { chatSend, clearChat, mayAsk } from './chat.ts';

/** Who had the focus before the dock. */
let way: HTMLElement[] = [];

/** Opens the assistant's dock, or closes it. It takes the side of the window where the drawer stands. */
export function toggleCop(): void {
  const shell = $('#shell');
  if (!shell) return;
  S.cop = shell.classList.toggle('cop');
  for (const button of $$('#top [data-a=toggleCop]')) {
    button.classList.toggle('on', S.cop);
    button.ariaPressed = String(S.cop);
  }
  if (S.cop) {
    if (topModal()) return;
    closeDrawer();
    way = wayBack();
    $('#copin')?.focus();
  } else if ($('#dock')?.contains(document.activeElement)) focusBack(way);
}

/** Closes the dock where it lies over the page, which has no room beside it (dock.css). */
export function yieldCop(): void {
  const dock = S.cop && $('#dock');
  if (dock && getComputedStyle(dock).position === 'absolute') toggleCop();
}

/** Asks the assistant where people see the answer: in its dock, unless another frame has a place of its own. */
export const askMirel = open((question: string): void => {
  if (!S.cop) toggleCop();
  chatSend.now?.('copchat', question);
});

A.toggleCop = toggleCop;
A.copAsk = (el) => askMirel(el.dataset.q ?? '');

A.copSend = (el) => {
  if (mayAsk()) askMirel(takeMessage(el).text);
};

A.copClear = () => clearChat('copchat');

A.attachFile = () =>
  toast(
    'Перетащите файл в окно Mirel или выберите его на диске — Mirel прочитает PDF, Excel, Word и изображения',
    'info',
  );

A.voiceIn = (el) => {
  const on = el.classList.toggle('on');
  toast(on ? 'Слушаю… Говорите' : 'Голосовой ввод выключен', 'info');
};
