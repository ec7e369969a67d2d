import { eachUser, S } from '#kit';

/** What the list of chats is narrowed down to. */
export type ChatFilter = 'all' | 'unread' | 'team' | 'client' | 'supplier' | 'channel';

/** What the user does in the messenger. */
export interface ChatScreen {
  /** The id of the chat that is open. */
  cur: string | null;
  /** What the list is searched for. */
  q: string;
  f: ChatFilter;
  /** More about the chat stands beside it. */
  info: boolean;
  /** The ids of the messages that are being answered and edited. */
  reply: string | null;
  edit: string | null;
  /** What the next message begins with, until the chat is on screen. */
  begin: string | null;
  /** What the open chat is searched for; null while nobody searches. */
  find: string | null;
  /** What a chat comes to, in a few points; none as long as Mirel reads it. */
  sum: { chat: string; points: readonly string[] } | null;
  /** The ids of messages whose translation the user has shown or hidden, unlike those of the others. */
  turned: Set<string>;
  /** The ids of recordings that are shown as a text, and of the one that plays. */
  told: Set<string>;
  playing: string | null;
}

declare module '#kit/state/state.ts' {
  interface State {
    cx: ChatScreen;
  }
}

eachUser(() => {
  S.cx = {
    cur: null,
    q: '',
    f: 'all',
    info: false,
    reply: null,
    edit: null,
    begin: null,
    find: null,
    sum: null,
    turned: new Set(),
    told: new Set(),
    playing: null,
  };
});
