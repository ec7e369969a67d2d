/*
 * Finds and changes autonomy rows by the department's name, which is their key, redrawing after
 * each change.
 */
import { AI_AUTO, type Autonomy } from '#data';
import { keptTable, xRedraw } from '#records';

const keep = keptTable('autonomy', AI_AUTO, 'd');

export const departmentOf = (name?: string): Autonomy | undefined => AI_AUTO.find(({ d }) => d === name);

export function setDepartment(name: string, change: Partial<Autonomy>): void {
  keep(name, change);
  xRedraw();
}
