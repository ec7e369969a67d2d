import { giveWay } from '#kit';
import { can, xModDenied } from '#records';
import { attempt } from '#records/engine/attempt.ts';
import { MODS } from '#shell';

/** Something that a language model is told of the system as it is now. */
interface ContextLine {
  /** Only those hear it who may open one of these modules. */
  modules?: readonly string[];
  /** Only those hear it who may see records of this type. */
  type?: string;
  /** Nothing while there is nothing to tell. */
  text(): string | undefined;
}

const LINES: ContextLine[] = [];

/** Adds lines. The model reads all of them before every question, so each has to be worth it. */
export const addContext = (...lines: ContextLine[]): void => void LINES.push(...lines);

/** Whether there is such a module, and the user may open it. */
export const isOpen = (id: string): boolean => !!MODS[id] && !xModDenied(id);

/** All that the user may hear of now, a line each. */
export async function lmCtx(): Promise<string> {
  const told: string[] = [];
  for (const { modules, type, text } of LINES) {
    await giveWay();
    const isFor = (!modules || modules.some(isOpen)) && (!type || can(type, 'view'));
    const line = isFor && attempt(text);
    if (line) told.push(line);
  }
  return told.join('\n');
}
