import type { Person } from '#data';
import { xRows } from '#records';

/** Their hours come from shifts. Heads of departments aren't drivers, though "Руководитель" ends like one. */
const IN_SHIFTS = /(?<!\p{L})(курьер|охранник|кладовщик|комплектовщик|аутстафф|водитель)/iu;

/** Who is on the timesheet: the people of the offices. */
export const tsPeople = (): Person[] =>
  xRows('employee')
    .filter(({ role }) => !IN_SHIFTS.test(role))
    .slice(0, 14);
