/** Shows the current number of unread notifications on the bell. */
export function updBell(): void {}
