import { giveWay } from '#kit';
import type { Rows } from '#records';
import { attempt } from '#records/engine/attempt.ts';
import { bizCur, MODS, type ModuleId } from '#shell';
import { isHeard, isTypeHeard } from './sources.ts';

/** Something that a language model is told of the system as it is now. */
export interface ContextLine {
  /** Only told when one of these modules may be told of. */
  modules?: readonly ModuleId[];
  /** Only told when records of this type may be told of. */
  type?: keyof Rows;
  /** Nothing while there is nothing to tell. */
  text(): string | undefined;
}

const LINES: ContextLine[] = [];

/** Adds lines. The model reads all of them before every question, so each has to be worth it. */
export const addContext = (...lines: ContextLine[]): void => void LINES.push(...lines);

/** Whether there is such a module, and conversations may tell of it. */
export const isOpen = (id: string): boolean => !!MODS[id] && isHeard(id);

/** Marks figures that are those of the business on show, where one is chosen. */
export function ofBiz(): string {
  const biz = bizCur();
  return biz ? ` («${biz.name}»)` : '';
}

/** All that the user may hear of now, a line each. */
export async function lmCtx(): Promise<string> {
  const told: string[] = [];
  for (const { modules, type, text } of LINES) {
    await giveWay();
    const isFor = (!modules || modules.some(isOpen)) && (!type || isTypeHeard(type));
    const line = isFor && attempt(text);
    if (line) told.push(line);
  }
  return told.join('\n');
}
