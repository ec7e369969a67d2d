import { ME } from '#data';
import { $, A, btn, closeModal, html, type Modal, openModal, toast, write } from '#kit';
import { guardChange } from '#records';
import { addMessage, chatById } from '../chats.ts';
import { cxCur } from '../mine.ts';
import { cxAv } from '../screen/avatar.ts';
import { cxReaders, cxTitle } from '../words.ts';

/** A call, which lasts as long as its dialog is open. */
interface Call {
  chat: string;
  kind: string;
  /** How many seconds people have been talking, as the dialog shows it. */
  talked: number;
}

/** So many seconds pass until the others are there. */
const CONNECTING = 2;

/** What one takes part with, in words for when it is switched off and on. */
const device = (label: string, icon: string, off: string, on: string) =>
  btn(label, { icon, a: 'cxDevice', data: { off, on }, pressed: true });

A.cxCall = ({ dataset }) => {
  const chat = cxCur();
  if (!chat || chat.kind === 'channel' || !guardChange('chat')) return;
  const isVideo = dataset.v === 'video';
  const call: Call = { chat: chat.id, kind: isVideo ? 'Видеозвонок' : 'Звонок', talked: 0 };
  const modal = openModal({
    title: `${call.kind}: ${cxTitle(chat)}`,
    size: 'sm',
    data: call,
    body: html`<div class="calling">${cxAv(chat, 72)}<p class="num" role="timer">Соединяем…</p>${chat.kind !== 'dm' && html`<small>групповой звонок · ${cxReaders(chat)}</small>`}</div>`,
    foot: html`${device('Микрофон', 'mic', 'Микрофон выключен', 'Микрофон включён')}
      ${isVideo && device('Камера', 'video', 'Камера выключена', 'Камера включена')}
      ${btn('Завершить', { cls: 'dangerfill', icon: 'call', a: 'cxCallEnd' })}`,
  });
  const began = Date.now();
  const timer = setInterval(() => {
    if (!modal.isConnected) return clearInterval(timer);
    const talked = Math.round((Date.now() - began) / 1000) - CONNECTING;
    if (talked < 0) return;
    call.talked = talked;
    write($('[role=timer]', modal)!, `${Math.floor(talked / 60)}:${String(talked % 60).padStart(2, '0')}`);
  }, 1000);
};

A.cxDevice = (button) => {
  const isOn = button.classList.toggle('on');
  button.ariaPressed = String(isOn);
  toast(button.dataset[isOn ? 'on' : 'off'], 'info');
};

/** "1 мин 5 с" */
const spoken = (seconds: number): string =>
  seconds < 60 ? `${seconds} с` : `${Math.floor(seconds / 60)} мин ${seconds % 60} с`;

A.cxCallEnd = (button) => {
  const modal = button.closest<Modal>('.modal')!;
  const { chat: id, kind, talked } = modal.data as Call;
  closeModal(true, modal);
  const chat = chatById(id);
  if (chat) addMessage(chat, { a: ME.id, t: `${kind}, ${spoken(Math.max(1, talked))}`, sys: true });
};
