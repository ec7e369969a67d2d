import { ME } from '#data';
import { dateStr, takeMessage } from '#kit';
import { type Act, can, guard, xNew } from '#records';
import { offerPapers } from '../attachments/choose-paper.ts';
import { newPoll } from '../attachments/poll.ts';
import { cxCur } from '../mine.ts';
import { box } from '../open.ts';
import { cxTitle } from '../words.ts';

/** What can be done by writing "/" and a word. */
export interface Command {
  word: string;
  hint: string;
  /** What the user must be allowed to do. */
  needs?: readonly [type: string, act: Act];
  /** Gets what was written behind the word. */
  run(rest: string): unknown;
}

/** Lets the user make a task of what was said. It belongs to no project until they choose one. */
export function newTask(t: string, desc: string): void {
  xNew('task', { t, desc, pr: '', who: ME.name, due: dateStr(1) });
}

function taskOfChat(rest: string): void {
  const title = cxTitle(cxCur()!);
  newTask(rest || `По чату «${title}»`, `Создано из чата «${title}»`);
}

export const COMMANDS: readonly Command[] = [
  { word: 'задача', hint: 'Поставить задачу из сообщения', needs: ['task', 'create'], run: taskOfChat },
  {
    word: 'счёт',
    hint: 'Отправить счёт клиенту',
    needs: ['invoice', 'view'],
    run: (rest) => offerPapers('invoice', rest),
  },
  { word: 'опрос', hint: 'Создать опрос', run: newPoll },
  { word: 'заказ', hint: 'Отправить заказ', needs: ['order', 'view'], run: (rest) => offerPapers('order', rest) },
];

export const mayRun = ({ needs }: Command): boolean => !needs || can(...needs);

/** The command that a message begins with, and what follows it. */
export function commandIn(text: string): [command: Command, rest: string] | undefined {
  const [, typed, rest] = /^\/([а-яё]+)(.*)$/is.exec(text) ?? [];
  const command = COMMANDS.find(({ word }) => word === typed?.toLowerCase());
  return command && [command, rest];
}

/** Runs a command in place of the message that has named it. That stays where the user has no right to it. */
export function runCommand({ needs, run }: Command, rest: string): void {
  if (needs && !guard(...needs)) return;
  takeMessage(box()!);
  run(rest.replace(/^[\s\p{P}]+/u, '').trim());
}
