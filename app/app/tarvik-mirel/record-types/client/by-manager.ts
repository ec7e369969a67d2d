import { CL, ME, PEOPLE, setMe } from '#data';

/**
 * Does what the client's manager does, whoever is at the screen: histories, comments and the audit log name the manager.
 * All of it has to be done when `work` returns.
 */
export function byManager<T>(work: () => T): T {
  const user = ME;
  setMe(PEOPLE.find(({ name }) => name === CL.mgr) ?? PEOPLE[0]);
  try {
    return work();
  } finally {
    setMe(user);
  }
}
