import type { Chat } from '#data';
import { A, closeToast, eachUser, html, ibtn, type Markup, toast } from '#kit';
import { refresh } from '#shell';
import { cxCur } from '../mine.ts';
import { box } from '../open.ts';
import { attach } from './push.ts';

/** The chat for which the user records something. */
let recording: string | undefined;
let told: HTMLElement | undefined;
eachUser(() => {
  recording = undefined;
});

/** Begins a recording, then sends or drops it. Whoever opens another chat meanwhile drops it, too. */
export function recordButton({ id }: Chat): Markup {
  if (recording !== id) recording = undefined;
  return recording
    ? html`${ibtn('mic', 'cxRec', 'Отправить запись', { cls: 'dangerfill' })}${ibtn('x', 'cxRecDrop', 'Удалить запись')}`
    : ibtn('mic', 'cxRec', 'Голосовое сообщение');
}

function stop(): void {
  recording = undefined;
  if (told) closeToast(told);
  refresh();
}

/** Sends what was recorded to the open chat. The recording itself is imitated. */
export const sendVoice = (): void => attach({ kind: 'voice', dur: `0:0${4 + Math.floor(Math.random() * 5)}` });

A.cxRecDrop = () => {
  stop();
  box()?.focus();
};

A.cxRec = () => {
  if (recording) {
    stop();
    sendVoice();
  } else {
    recording = cxCur()?.id;
    told = toast('Идёт запись. Нажмите ещё раз, чтобы отправить', 'info');
    refresh();
  }
};
