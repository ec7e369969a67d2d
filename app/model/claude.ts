/*
 * Gives a page the function that asks the language model, built on two one-way channels. Each
 * question gets a number and a listener in running; incoming messages find their question by that
 * number, add text, run a tool of the page or settle the promise. Whichever way a question ends,
 * its listener is removed first.
 */
import type { Sample } from '#assistant/model/sample.ts';
import type { FromPage, ToPage } from './messages.ts';

/**
 * Gives the page `claude`, which asks the language model through the window. It runs in the page before the page's own
 * scripts and travels there as text, so it uses nothing from outside itself.
 */
export function offerClaude(
  send: (message: FromPage) => void,
  hear: (listener: (message: ToPage) => void) => void,
): void {
  const running = new Map<number, (message: ToPage) => void>();
  const failure = (code: string, text?: string) => Object.assign(new Error(code), { code, text });
  let last = 0;

  const sample: Sample = (messages, { modelTier, signal, onText, tools = [] }) =>
    new Promise((resolve, reject) => {
      const id = ++last;
      let text = '';
      const end = () => {
        running.delete(id);
        signal?.removeEventListener('abort', stop);
      };
      // The error carries the text received so far, so a caller can still use a partial answer.
      const fail = (code: string) => {
        end();
        reject(failure(code, text));
      };
      const stop = () => {
        send({ kind: 'stop', id });
        fail('cancelled');
      };
      // Never rejects: an unknown tool or one that throws becomes a failed result, which goes back
      // to the model while the question runs on.
      const use = async (name: string, input: Record<string, unknown>) => {
        try {
          const tool = tools.find((tool) => tool.name === name);
          if (!tool) throw new Error(`Нет инструмента ${name}. Есть: ${tools.map(({ name }) => name).join(', ')}`);
          const result = await tool.execute(input);
          // JSON.stringify gives undefined for undefined, so a tool without a result is reported
          // as 'null'.
          return { content: typeof result === 'string' ? result : JSON.stringify(result ?? null), failed: false };
        } catch (error) {
          return { content: error instanceof Error ? error.message : String(error), failed: true };
        }
      };
      running.set(id, async (message) => {
        if (message.kind === 'text') {
          text += message.piece;
          onText?.({ text });
        } else if (message.kind === 'use') {
          send({ kind: 'result', id, call: message.call, ...(await use(message.name, message.input)) });
        } else if (message.kind === 'failed') {
          fail(message.code);
        } else {
          end();
          resolve({ text, truncated: message.truncated, modelTierApplied: modelTier });
        }
      });
      // A signal that was aborted earlier fires no further event, so it has to be checked before
      // listening.
      if (signal?.aborted) return stop();
      signal?.addEventListener('abort', stop);
      send({
        kind: 'ask',
        id,
        messages: typeof messages === 'string' ? [{ role: 'user', content: messages }] : messages,
        tier: modelTier,
        tools: tools.map(({ name, description, inputSchema }) => ({ name, description, inputSchema })),
      });
    });
  sample.limits = async () => ({ tools: { maxCount: 64 } });

  // Messages for a question that has ended find no listener and are dropped.
  hear((message) => running.get(message.id)?.(message));
  // What the page had asked before it was reloaded, nobody waits for.
  send({ kind: 'stop' });
  globalThis.claude = {
    use: async (service) => {
      if (service === 'sample') return sample as never;
      throw failure('not_declared');
    },
  };
}
