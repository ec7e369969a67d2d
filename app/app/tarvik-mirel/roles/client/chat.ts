import { CL, ME } from '#data';
import { $, A, composer, conversation, DRAWER, openDrawer, patch, takeMessage } from '#kit';
import { demoValue, ENT, guardChange, mayChange } from '#records';
import { type Said, talkHTML } from './talk.ts';

/** What has been said in each chat, oldest first, by the client's user and the order that it is about. */
const kept = demoValue<Record<string, Said[] | undefined>>('clientChats', {});

/** The chat that is open, and what has been said in it. */
let open = '';
let said: Said[] = [];

const messages = () => talkHTML(said, CL.mgr);

function say(...one: Said): void {
  said = [...said, one];
  kept.set({ ...kept.get(), [open]: said });
  patch($('#clChat', DRAWER)!, messages());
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
  say(true, text);
  const chat = said;
  setTimeout(() => {
    if (said === chat && $('#clChat', DRAWER)) say(false, 'Приняла, проверю и вернусь с ответом в течение 15 минут.');
  }, 900);
};

ENT.b2b!.acts!.push({
  l: 'Написать менеджеру',
  icon: 'msg',
  perm: 'view',
  when: () => mayChange('client'),
  run: ({ id }) => openChat(String(id)),
});
