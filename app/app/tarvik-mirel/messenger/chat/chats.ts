import { type Chat, type ChatMessage, FIRST_CHATS, FIRST_MESSAGES } from '#data';
import { refill, today0 } from '#kit';
import { freshNumber, keptItems, whenLoaded, xRedraw } from '#records';

// The conversations as they stand: those that there are from the start, and all that people have made of them. Everything
// that changes them goes through this file, which keeps it and shows it.

/** All conversations. Those that people have begun come first, the latest before the others. */
export const CHATS: Chat[] = [];

const keptChats = keptItems<Omit<Chat, 'msgs'>>('chat');
const keptMessages = keptItems<ChatMessage>('message');

/** When the page was opened, or a new day began on it: the first messages count from then. */
let opened = Date.now();

/** Later messages of a chat have higher numbers. */
export const numberOf = (id: string): number => Number(id.slice(1));

function lay(): void {
  if (opened < today0().getTime()) opened = Date.now();
  const chats = new Map(FIRST_CHATS.map((chat): [string, Chat] => [chat.id, { ...chat, msgs: [] }]));
  for (const [id, change] of keptChats.all()) chats.set(id, { ...chats.get(id), ...change, msgs: [] } as Chat);

  const messages = new Map(
    FIRST_MESSAGES.map(({ ago, ...message }): [string, ChatMessage] => {
      const at = (chats.get(message.chat)!.began ?? opened) - ago * 60_000;
      return [message.id, { ...message, at }];
    }),
  );
  for (const [id, change] of keptMessages.all()) {
    if (change) messages.set(id, { ...messages.get(id), ...change } as ChatMessage);
    else messages.delete(id);
  }
  const inOrder = [...messages.values()].sort((a, b) => numberOf(a.id) - numberOf(b.id));
  for (const message of inOrder) chats.get(message.chat)?.msgs.push(message);

  const [first, made] = [FIRST_CHATS.length, [...chats.values()]];
  const begun = made.splice(first).sort((a, b) => (a.id < b.id ? 1 : -1));
  refill(CHATS, [...begun, ...made]);
}
lay();
whenLoaded(lay);

export const chatById = (id: string | undefined | null): Chat | undefined => CHATS.find((chat) => chat.id === id);

/** Begins a conversation, which stands first from then on. */
export function addChat(made: Omit<Chat, 'id' | 'msgs'>): Chat {
  const chat: Chat = { ...made, id: `c${Date.now().toString(36)}`, msgs: [] };
  CHATS.unshift(chat);
  const { msgs, ...kept } = chat;
  keptChats.change(chat.id, kept);
  xRedraw();
  return chat;
}

export function changeChat({ id }: Chat, change: Partial<Omit<Chat, 'id' | 'msgs'>>): void {
  Object.assign(chatById(id)!, change);
  keptChats.change(id, change);
  xRedraw();
}

/** From now on, what was said there from the start keeps its days. */
function keepDays(chat: Chat): void {
  if (!chat.began) changeChat(chat, { began: opened });
}

/** Adds what somebody says, or what happens, at the end of a chat. */
export function addMessage(chat: Chat, said: Omit<ChatMessage, 'id' | 'chat' | 'at'>): ChatMessage {
  keepDays(chat);
  const message = { ...said, id: `m${freshNumber()}`, chat: chat.id, at: Date.now() };
  chatById(chat.id)!.msgs.push(message);
  keptMessages.change(message.id, message);
  xRedraw();
  return message;
}

/** A message as it stands now, as long as nobody has deleted it. */
export const messageById = (chat: string, id: string | undefined | null): ChatMessage | undefined =>
  // Most that are asked for are among the latest.
  id ? chatById(chat)?.msgs.findLast((message) => message.id === id) : undefined;

export function changeMessage({ chat, id }: ChatMessage, change: Partial<ChatMessage>): void {
  const message = messageById(chat, id);
  if (!message) return;
  Object.assign(message, change);
  keptMessages.change(id, change);
  xRedraw();
}

/** Deletes a message for everybody. Returns what puts it back where it stood. */
export function deleteMessage(message: ChatMessage): () => void {
  const { chat, id } = message;
  keepDays(chatById(chat)!);
  const put = (msgs: ChatMessage[], kept: ChatMessage | null): void => {
    refill(chatById(chat)!.msgs, msgs);
    keptMessages.change(id, kept);
    xRedraw();
  };
  const others = () => chatById(chat)!.msgs.filter((one) => one.id !== id);
  put(others(), null);
  return () => {
    const later = others().findIndex((one) => numberOf(one.id) > numberOf(id));
    put(others().toSpliced(later < 0 ? others().length : later, 0, message), message);
  };
}
