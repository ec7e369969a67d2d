import type { Project } from '#data';
import { S } from '#kit';
import { xRows } from '#records';

/** The project on show: the chosen one, or the first when that is gone. */
export function current(): Project | undefined {
  const all = xRows('project');
  const r = all.find(({ id }) => id === S.proj) ?? all[0];
  S.proj = r?.id ?? '';
  return r;
}
