import { ME } from '#data';
import { toast } from '#kit';
import { DB } from '#records';
import { personaApply } from '../switching/apply.ts';

const unfinished = new Set<() => void>();

/**
 * Finishes what the user has begun, after so many milliseconds, and says what `work` returns, if anything. It is always done in the name
 * of who has begun it: somebody else who takes over the page finds it finished, and is told nothing. So does who closes the
 * window meanwhile and comes back.
 */
export function finishLater(ms: number, work: () => Parameters<typeof toast> | undefined): void {
  const user = ME;
  const finish = async () => {
    if (!unfinished.delete(finish)) return;
    const message = work();
    // What the browser couldn't keep isn't reported as done.
    if ((await DB.flush()) && message && ME.id === user.id) toast(...message);
  };
  unfinished.add(finish);
  setTimeout(finish, ms);
}

const finishNow = (): void => {
  for (const finish of unfinished) finish();
};

personaApply.wrap((inner) => (...next) => {
  finishNow();
  inner(...next);
});

addEventListener('beforeunload', finishNow);
