import { type Chat, ME, PEOPLE } from '#data';
import { $, inFrame, intoSight, open, S } from '#kit';
import { mayChange, PER, xModDenied } from '#records';
import { closeAll, go, refresh, toChat } from '#shell';
import { addChat, CHATS, chatById } from './chats.ts';
import { isMine } from './mine.ts';
import { cxOrg } from './people.ts';

/** Where the user writes, while that is on the page. */
export const box = () => inFrame<HTMLTextAreaElement>('#cxText');

/** Where the messages of a chat are read, while they are on the page. */
export const talkView = ({ id }: Chat) => inFrame(`message-scroll[data-id="talk-${id}"]`);

/** Shows the chat that is open now, wherever the user is. */
export const showChat = open((_chat: Chat): void => {
  if (S.route === 'chat') {
    closeAll();
    refresh();
  } else go('chat');
  intoSight($('#chat [aria-current]'));
  box()?.focus({ preventScroll: true });
});

/** Opens a chat to write in, from wherever the user is. The next message can begin with a text. */
export function openChat(chat: Chat, begin: string | null = null): void {
  Object.assign(S.cx, { cur: chat.id, reply: null, edit: null, find: null, begin });
  showChat(chat);
}

/** The chat of the user with somebody alone, which begins if there is none yet. */
export const chatWith = (who: string): Chat =>
  CHATS.find(({ kind, members }) => kind === 'dm' && members?.includes(ME.id) && members.includes(who)) ??
  addChat({ kind: 'dm', members: [ME.id, who] });

/** Whether that is a colleague, to whom the user may write. */
const isColleague = (who: string): boolean =>
  !PER()?.ext && mayChange('chat') && who !== ME.id && PEOPLE.some(({ id }) => id === who);

toChat.wrap(() => (id) => {
  if (xModDenied('chat')) return;
  const chat = chatById(id) ?? CHATS.find((one) => one.kind === 'ext' && cxOrg(one) === id);
  if (chat ? isMine(chat) : isColleague(id)) return (begin) => openChat(chat ?? chatWith(id), begin);
});
