import type { Chat } from '#shell';
import type { PageTool } from '../model/sample.ts';
import { draftTool } from './draft.ts';
import { findTool } from './find.ts';
import { readTools } from './read.ts';
import { type Call, TOOLS } from './registry.ts';
import { isAway } from './screen.ts';
import { showTools } from './show.ts';

TOOLS.push(findTool, ...readTools, draftTool, ...showTools);

/** What the model can do in the page while it answers in a conversation. Each step that it takes is told to the user. */
export const lmTools = (step: Call['step'], chat: Chat, signal?: AbortSignal): PageTool[] =>
  TOOLS.map(({ execute, ...tool }) => ({
    ...tool,
    execute(input) {
      if (isAway()) throw new Error('Пользователя нет на месте: данные закрыты, пока он не войдёт снова.');
      return execute(input ?? {}, { step, chat, signal });
    },
  }));
