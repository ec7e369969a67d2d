import type { PageTool, Tier, Turn } from '#assistant/model/sample.ts';

// What the page and the window tell each other about the language model. It is plain data, which every bridge between
// the two can carry: functions, signals and the codes of errors don't cross by themselves.

export interface Question {
  messages: readonly Turn[];
  tier: Tier;
  tools: Omit<PageTool, 'execute'>[];
}

/** What a tool has returned to the model, or why it has failed. */
export interface ToolResult {
  content: string;
  failed: boolean;
}

export type Outcome = { kind: 'done'; truncated: boolean } | { kind: 'failed'; code: string };

export type FromPage =
  | ({ kind: 'ask'; id: number } & Question)
  | ({ kind: 'result'; id: number; call: number } & ToolResult)
  /** Without an id it ends all that the page has asked. */
  | { kind: 'stop'; id?: number };

export type ToPage = { id: number } & (
  | { kind: 'text'; piece: string }
  | { kind: 'use'; call: number; name: string; input: Record<string, unknown> }
  | Outcome
);
