import { dropSecondClick, type ToastAction, toast } from '#kit';
import { can, guard, xOpen } from '#records';
import type { Deed } from '#shell';

/** Leads from a message to the record that it speaks of. */
export const toRecord = (type: string, id: string): ToastAction => ({ label: 'Открыть', fn: () => xOpen(type, id) });

interface Work {
  /** What the user has to have the right to. */
  may?(about: string): Parameters<typeof can>;
  /** Why there is nothing to do now, as a message; nothing while there is. */
  idle?(about: string): readonly [text: string, action?: ToastAction] | false | undefined;
  run(about: string): void;
}

/** Makes a deed of some work. A button that is older than the state of things gets to hear why that can't be done. */
export const deed = ({ may, idle, run }: Work): Deed =>
  Object.assign(
    (about = '') => {
      if (may && !guard(...may(about))) return;
      const why = idle?.(about);
      if (why) toast(why[0], 'info', why[1]);
      else run(about);
      // Its button may have gone, and another come beneath the pointer.
      dropSecondClick();
    },
    { can: (about = '') => (!may || can(...may(about))) && !idle?.(about) },
  );
