import { type Ticket, type TicketMessage, timeLeft } from '#data';
import { type Markup, type Message, message, open, S } from '#kit';
import { xChanged, xUpdate } from '#records';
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
export const openInInbox = open(({ id }: Ticket): void => {
  S.tkt = id;
  S.tktF = 'all';
  go('support', 'inbox');
});

/** How many minutes a customer waits for an answer at most. */
const TERM: Record<Ticket['pri'], number> = { high: 15, mid: 120, low: 480 };

/** Until when a customer who writes now has to be answered. */
export const answerBy = ({ pri }: Ticket): number => Date.now() + TERM[pri] * 60_000;

/** Adds to a conversation. An answer ends the customer's wait, and their next words begin it anew and open the ticket again. */
export function addMessage(r: Ticket, ...message: TicketMessage): void {
  const [from, , kind] = message;
  r.msgs.push(message);
  if (from === 'c' && r.st === 'pending') xUpdate('ticket', r.id, { st: 'open' });
  if (from === 'c') r.till ??= answerBy(r);
  else if (kind !== 'note') delete r.till;
  r.sla = timeLeft(r.till);
  xChanged('ticket', r.id);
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
