import { ME } from '#data';
import { $, listDetail, type Markup, S } from '#kit';
import { drawRuns } from '#records';
import { whoActs } from '#roles/switching/apply.ts';
import { cxMarkRead } from '../marks.ts';
import { cxCur } from '../mine.ts';
import { putDrafts } from '../replies/suggestion.ts';
import { beginMessage } from '../writing/begin.ts';
import { conversationPane, NO_CHAT } from './conversation.ts';
import './find.ts';
import './keys.ts';
import { chatInfo, files } from './info.ts';
import { listPane } from './list.ts';
import { talk } from './messages.ts';

/**
 * The chats of the user, with the open one beside them. Who sees its messages has read them; whoever looks on in that one's
 * place hasn't done it for them.
 */
export function chatScreen(): Markup {
  const chat = cxCur();
  if (chat && whoActs() === ME.name) cxMarkRead(chat);
  return listDetail('chat', {
    list: listPane(chat),
    filter: S.cx.f,
    open: chat?.id,
    detail: chat ? conversationPane(chat) : NO_CHAT,
    side: !!chat && S.cx.info && chatInfo(chat),
  });
}

/** Draws the messages in sight, and writes what is to stand in the next one. */
export function mountChat(view: HTMLElement): void {
  const chat = cxCur();
  if (!chat) return;
  drawRuns($('message-scroll', view)!, talk(chat));
  const list = $('#chatFiles', view);
  if (list) drawRuns(list, files(chat));
  putDrafts();
  beginMessage();
}
