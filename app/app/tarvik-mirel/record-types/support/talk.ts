import type { Ticket, TicketMessage } from '#data';
import { type Markup, type Message, message, S } from '#kit';
import { go } from '#shell';

/** What the list of conversations is narrowed down to. */
export type Folder = Ticket['st'] | 'all';

declare module '#kit/state/state.ts' {
  interface State {
    /** The ticket whose conversation is open. */
    tkt: string;
    tktF: Folder;
  }
}
S.tkt = 'T-9921';
S.tktF = 'open';

/** Shows a ticket's conversation in the inbox. */
export function openTalk({ id }: Ticket): void {
  S.tkt = id;
  S.tktF = 'all';
  go('support', 'inbox');
}

function look({ cust }: Ticket, [from, , kind]: TicketMessage, byAssistant: string): Message {
  if (from === 'c') return { who: cust };
  if (kind === 'note') return { me: true, tone: 'warn', caption: 'Внутренняя заметка' };
  return from === 'ai' ? { me: true, tone: 'acc', caption: byAssistant } : { me: true };
}

/** Messages of a ticket. `byAssistant` is said of those that the assistant has written, `sent` of a person's last word. */
export const messagesHTML = (r: Ticket, said: readonly TicketMessage[], byAssistant: string, sent?: string): Markup[] =>
  said.map((one, i) => {
    const [from, text] = one;
    const caption = i === said.length - 1 && from === 'me' && sent;
    return message({ caption, ...look(r, one, byAssistant), text, follows: said[i - 1]?.[0] === from });
  });
