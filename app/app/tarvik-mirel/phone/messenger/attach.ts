/*
 * Opens the phone's attachment menu at the pressed button: photo and file, then whatever toSend
 * supplies, and last a voice message, which cxVoiceM sends and confirms.
 */
import { A, menuHTML, openPop, toast } from '#kit';
import { toSend } from '#messenger/chat/attachments/attach-menu.ts';
import { sendVoice } from '#messenger/chat/writing/record.ts';

A.cxAttachM = (button) =>
  openPop(
    button,
    menuHTML([
      { head: 'Прикрепить' },
      { label: 'Фото', icon: 'image', a: 'cxAttImg' },
      { label: 'Файл', icon: 'file', a: 'cxAttFile' },
      'sep',
      ...toSend(),
      { label: 'Голосовое сообщение', icon: 'mic', a: 'cxVoiceM' },
    ]),
  );

A.cxVoiceM = () => {
  sendVoice();
  toast('Голосовое отправлено');
};
