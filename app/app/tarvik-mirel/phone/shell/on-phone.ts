import { mobileOn, type Open } from '#kit';

/**
 * Has the phone do something in its own way: `onPhone(openInInbox, (_, { id }) => mgo('ticket', id))`. `inner` does it as the
 * desktop does.
 */
export function onPhone<Args extends unknown[], Result>(
  what: Open<Args, Result>,
  own: (inner: (...args: Args) => Result, ...args: Args) => Result,
): void {
  what.wrap(
    (inner) =>
      (...args) =>
        mobileOn() ? own(inner, ...args) : inner(...args),
  );
}
