const BEGINNINGS: (() => void)[] = [];

/** Sets what somebody looks for or has chosen on a screen: now, and again whenever another user takes over the page. */
export function eachUser(begin: () => void): void {
  BEGINNINGS.push(begin);
  begin();
}

export function nextUser(): void {
  for (const begin of BEGINNINGS) begin();
}
