import { CL, ME } from '#data';
import { $, A, composer, conversation, DRAWER, openDrawer, patch, takeMessage } from '#kit';
import { demoValue, ENT, guardChange, mayChange } from '#records';
import { finishLater } from '../../portals/finish-later.ts';
import { type Said, talkHTML } from './talk.ts';

/** What has been said in each chat, oldest first, by the client's user and the order that it is about. */
const kept = demoValue<Record<string, Said[] | undefined>>('clientChats', {});

/** The chat that is open, and what has been said in it. */
let open = '';
let said: Said[] = [];

const messages = () => talkHTML(said, CL.mgr);

/** Keeps what has been said in a chat by now, and shows it where that one is open. */
function keep(chat: string, all: Said[]): void {
  kept.set({ ...kept.get(), [chat]: all });
  if (chat !== open) return;
  said = all;
  const list = $('#clChat', DRAWER);
  if (list) patch(list, messages());
}

/** Opens the chat with the client's manager, about an order if one is named. */
function openChat(order?: string): void {
  if (!guardChange('client')) return;
  const about = order ? ` Вижу, вы пишете по заказу ${order}.` : '';
  open = `${ME.id} ${order ?? ''}`;
  said = kept.get()[open] ?? [
    [false, `${CL.contact.split(' ', 1)[0]}, добрый день! Я на связи по всем вопросам заказов и поставок.${about}`],
  ];
  const drawer = openDrawer({
    title: 'Чат с менеджером',
    sub: `${CL.mgr} · в сети`,
    body: conversation('clChat', messages()),
    foot: composer('clMessage', order ?? '', {
      send: 'clChatSend',
      placeholder: 'Сообщение',
      text: order && `По заказу ${order}: `,
    }),
  });
  const field = $<HTMLTextAreaElement>('textarea', drawer)!;
  field.focus();
  field.selectionStart = field.value.length;
}

A.clChat = ({ dataset: { id } }) => openChat(id);

A.clChatSend = (button) => {
  const { text } = takeMessage(button);
  if (!text) return;
  const chat = open;
  const asked: Said[] = [...said, [true, text]];
  keep(chat, asked);
  finishLater(900, () => {
    // Of several messages in a row, the last one is answered.
    if (kept.get()[chat]?.length !== asked.length) return;
    keep(chat, [...asked, [false, 'Приняла, проверю и вернусь с ответом в течение 15 минут.']]);
  });
};

ENT.b2b!.acts!.push({
  l: 'Написать менеджеру',
  icon: 'msg',
  perm: 'view',
  when: () => mayChange('client'),
  run: ({ id }) => openChat(String(id)),
});
