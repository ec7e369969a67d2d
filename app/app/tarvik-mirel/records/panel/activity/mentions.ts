import { ME, PEOPLE, type Person } from '#data';
import { html, type Markup } from '#kit';

/** An "@" with a first name and a surname behind it. */
const MENTION = /@(\p{Lu}[\p{L}-]*\s\p{Lu}[\p{L}-]*)/gu;

const personBy = (name: string): Person | undefined => PEOPLE.find((p) => p.name === name);

/** A comment's text, with the people that it mentions marked. */
export const xMentions = (text: string): Markup =>
  html`<span class="lines">${text
    .split(MENTION)
    .map((part, i) => (i % 2 ? (personBy(part) ? html`<b class="mention">@${part}</b>` : `@${part}`) : part))}</span>`;

/** The colleagues that a text mentions, each once. */
export const mentioned = (text: string): string[] => [
  ...new Set(text.split(MENTION).filter((part, i) => i % 2 && part !== ME.name && personBy(part))),
];

/** A comment's text once a person that it may mention has a new name. */
export const renameMentioned = (text: string, from: string, to: string): string =>
  text.replace(MENTION, (mention, name) => (name === from ? `@${to}` : mention));
