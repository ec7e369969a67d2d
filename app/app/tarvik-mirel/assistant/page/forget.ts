import { $, element, S } from '#kit';
import { DB, xRoleSet } from '#records';
import { CHATS, type Chat, clearChat, copWelcome, renderApp } from '#shell';
import { lmStop } from '../chat/ask.ts';
import { forgetFound } from './knowledge-search.ts';
import { forgetTalks } from './talks.ts';

/** Ends all conversations, for another person or role may not know what was said in them. */
export function forgetChats(): void {
  lmStop();
  for (const chat in CHATS) clearChat(chat as Chat);
  forgetTalks();
  forgetFound();
}

xRoleSet.wrap((inner) => (role) => {
  forgetChats();
  inner(role);
  // The greeting says what the role sees.
  $('#copchat > :first-child')?.replaceWith(element(copWelcome()));
});

DB.reset.wrap((inner) => () => {
  inner();
  forgetChats();
});

// Whoever signs in next may be somebody else.
renderApp.wrap((inner) => () => {
  if (!S.logged) forgetChats();
  inner();
});
