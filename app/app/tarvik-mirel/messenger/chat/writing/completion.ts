/*
 * Completes names and commands while the user types: `A.cxType` offers the field to both
 * completions in turn.
 */
import { ME } from '#data';
import { A, S } from '#kit';
import { type Completion, complete, mentioning } from '#records';
import { cxCur } from '../mine.ts';
import { cxPerson, membersOf } from '../people.ts';
import { COMMANDS, mayRun, runCommand } from './commands.ts';

const MENTION = mentioning(() =>
  membersOf(cxCur()!)
    .filter((id) => id !== ME.id)
    .map(cxPerson),
);

const COMMAND: Completion = {
  label: 'Команды',
  begun: /^(\/[а-яё]*)$/i,
  // None while editing, as `A.cxSend` doesn't run commands then either.
  items: () =>
    COMMANDS.filter((one) => !S.cx.edit && mayRun(one)).map(({ word, hint }) => ({
      v: word,
      l: `/${word}`,
      sub: hint,
    })),
  // What stands behind the cursor becomes the command's `rest`.
  pick: (word, field) =>
    runCommand(COMMANDS.find((one) => one.word === word)!, field.value.slice(field.selectionStart)),
};

A.cxType = (field) => {
  for (const one of [MENTION, COMMAND]) complete(field as HTMLTextAreaElement, one);
};
