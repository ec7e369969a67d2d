import { ME } from '#data';
import { A, av, POP, putText, S } from '#kit';
import { type PickItem, xPickOpen } from '#records';
import { cxCur } from '../mine.ts';
import { cxPerson, membersOf } from '../people.ts';
import { COMMANDS, mayRun, runCommand } from './commands.ts';

/** Something that is completed while it is being typed. */
interface Completion {
  label: string;
  /** Finds what has been typed of it in the text up to the caret. */
  begun: RegExp;
  items(): PickItem[];
  pick(value: string, field: HTMLTextAreaElement, typed: string): void;
}

const MENTION: Completion = {
  label: 'Кого упомянуть',
  begun: /@(\p{L}*)$/u,
  items() {
    const chat = cxCur();
    const others = chat ? membersOf(chat).filter((id) => id !== ME.id) : [];
    return others.map((id) => {
      const { name } = cxPerson(id);
      return { v: name, l: name, lead: av(name, 22) };
    });
  },
  pick(name, field, typed) {
    const end = field.selectionStart;
    putText(field, `@${name} `, end - typed.length - 1, end);
  },
};

const COMMAND: Completion = {
  label: 'Команды',
  begun: /^(\/[а-яё]*)$/i,
  items: () =>
    COMMANDS.filter((one) => !S.cx.edit && mayRun(one)).map(({ word, hint }) => ({
      v: word,
      l: `/${word}`,
      sub: hint,
    })),
  pick: (word, field) =>
    runCommand(COMMANDS.find((one) => one.word === word)!, field.value.slice(field.selectionStart)),
};

/** Offers what fits as long as something does. The list stands over the whole composer, so that it hides nothing of it. */
function complete(field: HTMLTextAreaElement, { label, begun, items: all, pick }: Completion): void {
  const items = all();
  const query = () => {
    const typed = begun.exec(field.value.slice(0, field.selectionStart))?.[1];
    const fits = ({ l }: PickItem) => l.toLowerCase().includes(typed!.toLowerCase());
    return typed !== undefined && items.some(fits) ? typed : undefined;
  };
  const composer = field.closest<HTMLElement>('.composer')!;
  if (query() === undefined || POP?.anchor === composer) return;
  const pop = xPickOpen(composer, {
    items,
    most: 6,
    field: { el: field, query },
    onPick(value) {
      const typed = query();
      if (typed !== undefined) pick(value, field, typed);
    },
  });
  pop.ariaLabel = label;
}

A.cxType = (field) => {
  for (const one of [MENTION, COMMAND]) complete(field as HTMLTextAreaElement, one);
};
