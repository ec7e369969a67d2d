import { PEOPLE, person } from '#data';
import { xGet } from '#records';

/** The founder's name. */
export const founder = (): string => person('u1').name;

/** The name of the HR director, or of the founder while nobody holds that post. */
export const hrHead = (): string => xGet('employee', 'u6')?.name ?? founder();

/** Whether a person is, or reports to, that head, directly or through others. */
export function isUnder(name: string | undefined, head: string): boolean {
  const passed = new Set<string>();
  for (let at = name; at && !passed.has(at); at = PEOPLE.find((p) => p.name === at)?.mgr) {
    if (at === head) return true;
    passed.add(at);
  }
  return false;
}
