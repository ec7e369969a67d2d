/*
 * Adds the user's chats to the commands, each opening its chat. The list is put together at each
 * call, so it follows the chats and the rights as they stand.
 */
import type { Chat } from '#data';
import { PER, xModDenied } from '#records';
import { cmdItems, command } from '#shell';
import { cxMine } from './mine.ts';
import { openChat } from './open.ts';
import { cxOrg } from './people.ts';
import { cxTitle } from './words.ts';

/** So many of the user's chats can be found. */
const MOST = 12;

/**
 * Shown to the holding's own people only.
 */
const SIDES = { client: 'Клиент', supplier: 'Поставщик' };

const opening = (chat: Chat) =>
  command(
    'Сообщения',
    'msg',
    `Чат: ${cxTitle(chat)}`,
    chat.side && !PER()?.ext ? SIDES[chat.side] : 'Tarvik Connect',
    () => openChat(chat),
    `чат переписка ${cxOrg(chat)}`,
  );

cmdItems.wrap((inner) => () => [...inner(), ...(xModDenied('chat') ? [] : cxMine().slice(0, MOST).map(opening))]);
