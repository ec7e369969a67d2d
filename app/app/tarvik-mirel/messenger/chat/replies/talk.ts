import { type Chat, CX_SUM } from '#data';
import { cxPerson } from '../people.ts';
import { cxPrev } from '../words.ts';

/** The last messages of a chat as a language model reads them. */
export const lastWords = ({ msgs }: Chat, count: number): string =>
  msgs
    .slice(-count)
    .map((message) => `${cxPerson(message.a).name}: ${cxPrev(message)}`)
    .join('\n');

/** What is known of a chat from the start, as long as nobody has written there since. */
export const gistOf = ({ id, began }: Chat): (typeof CX_SUM)[string] => (began ? undefined : CX_SUM[id]);
