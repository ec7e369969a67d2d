import { $, $$, A, closeDrawer, focusBack, place, S, toast, topModal } from '#kit';
import { chatSend } from './chat.ts';
import { copWelcome } from './dock.ts';

/** What had the focus before the dock. */
let opener: HTMLElement | undefined;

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
    $('#copchat')?.scrollTo(0, 1e6);
    if (topModal()) return;
    closeDrawer();
    opener = document.activeElement as HTMLElement;
    $('#copin')?.focus();
  } else if ($('#dock')?.contains(document.activeElement)) focusBack(opener);
}

/** Asks the assistant in its dock. */
export function askMirel(question: string): void {
  if (!S.cop) toggleCop();
  chatSend($('#copchat')!, S.copMsgs, question);
}

A.toggleCop = toggleCop;
A.copAsk = (el) => askMirel(el.dataset.q ?? '');

A.copSend = () => {
  const input = $<HTMLTextAreaElement>('#copin')!;
  askMirel(input.value);
  input.value = '';
};

A.copClear = () => {
  S.copMsgs = [];
  place($('#copchat')!, copWelcome());
};

A.attachFile = () =>
  toast(
    'Перетащите файл в окно Mirel или выберите его на диске — Mirel прочитает PDF, Excel, Word и изображения',
    'info',
  );

A.voiceIn = (el) => {
  const on = el.classList.toggle('on');
  toast(on ? 'Слушаю… Говорите' : 'Голосовой ввод выключен', 'info');
};

document.addEventListener('keydown', (event) => {
  if (event.key !== 'Enter' || event.shiftKey || event.isComposing || (event.target as Element).id !== 'copin') return;
  event.preventDefault();
  A.copSend?.(event.target as HTMLElement);
});
