const BEGINNINGS: (() => void)[] = [];

/** Sets what somebody looks for or has chosen on a screen: now, and again whenever another user takes over the page. */
export function eachUser(begin: () => void): void {
  BEGINNINGS.push(begin);
  begin();
}

/** The id of whoever is at the page; empty for the owner. */
export let userId = '';

export function nextUser(id = ''): void {
  userId = id;
  for (const begin of BEGINNINGS) begin();
}
