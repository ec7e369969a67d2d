const BEGINNINGS: (() => void)[] = [];

/** Sets what somebody looks for or has chosen on a screen: now, and again whenever another user takes over the page. */
export function eachUser(begin: () => void): void {
  BEGINNINGS.push(begin);
  begin();
}

/** The id of whoever is at the page; empty for the owner. */
export let userId = '';

/** How many have been at the page. */
let users = 0;

export function nextUser(id = ''): void {
  userId = id;
  users++;
  for (const begin of BEGINNINGS) begin();
}

/** Lets something be said or offered in a while, but to nobody else: `setTimeout(untilNextUser(greet), 2600, id)`. */
export function untilNextUser<Args extends unknown[]>(say: (...args: Args) => unknown): (...args: Args) => void {
  const user = users;
  return (...args) => {
    if (users === user) say(...args);
  };
}
