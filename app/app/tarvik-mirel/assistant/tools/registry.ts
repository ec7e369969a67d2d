import { ENT, type Ent, idOf, type Row, xGet } from '#records';
import type { Chat } from '#shell';
import { isTold, lmOkT } from '../context/visible.ts';
import type { PageTool } from '../model/sample.ts';

/** In which conversation a tool is used, and how the user is told what it does. */
export interface Call {
  step(icon: string, text: string): void;
  chat: Chat;
}

type Input = Record<string, unknown>;

/** A tool as the page knows it. What it throws, the model reads. */
interface Tool extends Omit<PageTool, 'execute'> {
  execute(input: Input, call: Call): unknown;
}

/** In the order in which the host gets them: one that takes only a few leaves out the last. */
export const TOOLS: Tool[] = [];

export const textOf = (value: unknown): string => String(value ?? '').trim();

/** The record type that the model names. */
export function typeOf({ type }: Input): Ent {
  const name = textOf(type);
  if (lmOkT(name)) return ENT[name]!;
  const known = Object.keys(ENT).filter(lmOkT).slice(0, 40);
  throw new Error(`Неизвестный тип или нет доступа у роли: ${name}. Доступные: ${known.join(', ')}`);
}

/** The record that the model names. */
export function recordOf(input: Input): { d: Ent; r: Row; id: string } {
  const d = typeOf(input);
  const r = xGet(d.type, textOf(input.id));
  if (!r || !isTold(d.type, r)) throw new Error(`Запись ${textOf(input.id)} не найдена в ${d.many}`);
  return { d, r, id: idOf(d.type, r) };
}
