import { extUsers, ME, PEOPLE } from '#data';
import { type News, xNotify } from './journal.ts';

/** Tells the person of that name something: a colleague, or somebody at a partner. */
export function tell(name: string, news: News): void {
  const to = [...PEOPLE, ...extUsers()].find((one) => one.name === name)?.id;
  if (to) xNotify({ ...news, to });
}

/** The same, unless it is what that one does at this moment. */
export function tellOther(name: string, news: News): void {
  if (name !== ME.name) tell(name, news);
}
