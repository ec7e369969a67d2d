import { ENT, type Ent, idOf, type Row, xGet } from '#records';
import type { Chat } from '#shell';
import { isTypeHeard } from '../context/sources.ts';
import { isPrivate, isTold } from '../context/visible.ts';
import type { PageTool } from '../model/sample.ts';

/** In which conversation a tool is used, and how the user is told what it does. */
export interface Call {
  step(icon: string, text: string): void;
  chat: Chat;
  /** Ends with the answer that the tool is used for. */
  signal?: AbortSignal;
}

type Input = Record<string, unknown>;

/** A tool as the page knows it. What it throws, the model reads. */
export interface Tool extends Omit<PageTool, 'execute'> {
  execute(input: Input, call: Call): unknown;
}

/** In the order in which the host gets them: one that takes only a few leaves out the last. */
export const TOOLS: Tool[] = [];

export const textOf = (value: unknown): string => String(value ?? '').trim();

/** The record type that the model names. */
export function typeOf({ type }: Input): Ent {
  const name = textOf(type);
  const d = ENT[name];
  if (d && isTypeHeard(name)) return d;
  const known = Object.keys(ENT).filter(isTypeHeard).slice(0, 40);
  throw new Error(`Неизвестный тип или нет доступа у роли: ${name}. Доступные: ${known.join(', ')}`);
}

/** The record type that the model names to read of its records. */
export function readableType(input: Input): Ent {
  const d = typeOf(input);
  if (isPrivate(d.type))
    throw new Error(
      `${d.many} тебе не видны: по правилам персональные данные граждан РФ обрабатываются только локально. Скажи об этом пользователю и дай ссылку [${d.many}](go:${d.route}.${d.tab})`,
    );
  return d;
}

/** The record that the model names. */
export function askedRecord(input: Input): { d: Ent; r: Row; id: string } {
  const d = readableType(input);
  const r = xGet(d.type, textOf(input.id));
  if (!r || !isTold(d.type, r)) throw new Error(`Запись ${textOf(input.id)} не найдена в ${d.many}`);
  return { d, r, id: idOf(d.type, r) };
}
