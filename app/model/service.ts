import { answer } from './answer.ts';
import type { FromPage, ToolResult, ToPage } from './messages.ts';

interface Request {
  stopping: AbortController;
  /** What waits for the page's tools, in the order of their calls. */
  results: ((result: ToolResult) => void)[];
}

/** Whether the user has set the key of a language model. Without one, the page is offered none, and nothing asks the network. */
export const hasModel = (): boolean => !!process.env.ANTHROPIC_API_KEY?.trim();

/** Answers what one page asks the language model: hears the page's messages, and replies with `say`. */
export function modelService(say: (message: ToPage) => void): (message: FromPage) => void {
  const running = new Map<number, Request>();

  const ask = async ({ id, ...question }: Extract<FromPage, { kind: 'ask' }>) => {
    const request: Request = { stopping: new AbortController(), results: [] };
    running.set(id, request);
    const { signal } = request.stopping;
    const outcome = await answer(question, {
      signal,
      write: (piece) => say({ id, kind: 'text', piece }),
      use: (name, input) =>
        new Promise((resolve) => say({ id, kind: 'use', call: request.results.push(resolve) - 1, name, input })),
    });
    if (signal.aborted) return;
    running.delete(id);
    say({ id, ...outcome });
  };

  const stop = (id: number) => {
    running.get(id)?.stopping.abort();
    running.delete(id);
  };

  return (message) => {
    if (message.kind === 'ask') void ask(message);
    else if (message.kind === 'result') running.get(message.id)?.results[message.call]?.(message);
    else for (const id of message.id ? [message.id] : [...running.keys()]) stop(id);
  };
}
