import { createServer, type IncomingHttpHeaders, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setImmediate } from 'node:timers/promises';

/** What the model does with a question. */
export interface Reply {
  text?: string;
  /** The tools that it calls then, with what it gives them. */
  use?: Record<string, object>;
  /** Why it stops there. */
  reason?: string;
  /** The answer doesn't end: the connection breaks, or nothing more comes. */
  end?: 'breaks' | 'silence';
  /** Instead of an answer. */
  status?: number;
  message?: string;
  /** How many seconds it asks to wait. */
  wait?: number;
}

export interface Question {
  headers: IncomingHttpHeaders;
  model: string;
  messages: { role: string; content: string | Record<string, unknown>[] }[];
  tools?: Record<string, unknown>[];
  tool_choice?: { type: string };
  /** Settles when nobody waits for the answer any more. */
  left: Promise<unknown>;
}

/** A language model that says what a test has told it, in the protocol of streamed messages. */
export class ModelServer {
  readonly asked: Question[] = [];
  readonly #replies: Reply[] = [];
  readonly #server = createServer(async (request, response) => {
    const chunks = await request.toArray();
    const left = new Promise((resolve) => response.on('close', resolve));
    this.asked.push({ ...JSON.parse(Buffer.concat(chunks).toString()), headers: request.headers, left });
    await answer(response, this.#replies.shift() ?? { status: 500, message: 'Nothing to say' });
  });

  /** Starts, and gives the address. */
  async start(): Promise<string> {
    await new Promise<void>((resolve) => this.#server.listen(0, '127.0.0.1', resolve));
    return `http://127.0.0.1:${(this.#server.address() as AddressInfo).port}`;
  }

  /** What it answers next. After using tools it is asked anew, so that takes another reply. */
  say(...replies: Reply[]): void {
    this.#replies.push(...replies);
  }

  stop(): void {
    this.#server.close();
    this.#server.closeAllConnections();
  }
}

async function answer(response: ServerResponse, { status, message, wait, ...reply }: Reply): Promise<void> {
  if (status) {
    const retry: Record<string, string | number> =
      wait === undefined ? { 'x-should-retry': 'false' } : { 'retry-after': wait };
    response.writeHead(status, { 'content-type': 'application/json', ...retry });
    response.end(JSON.stringify({ type: 'error', error: { type: 'api_error', message } }));
    return;
  }
  response.writeHead(200, { 'content-type': 'text/event-stream' });
  const stream = Buffer.from(
    events(reply)
      .map((event) => `event: ${event.type}\ndata: ${JSON.stringify(event)}\n\n`)
      .join(''),
  );
  // Pieces of an odd length cut through events, and through letters of two bytes.
  for (let at = 0; at < stream.length; at += 37) {
    response.write(stream.subarray(at, at + 37));
    await setImmediate();
  }
  if (reply.end === 'breaks') response.destroy();
  else if (!reply.end) response.end();
}

function events({ text = '', use = {}, reason, end }: Reply): { type: string; [key: string]: unknown }[] {
  const block = (index: number, content_block: object, deltas: object[]) => [
    { type: 'content_block_start', index, content_block },
    ...deltas.map((delta) => ({ type: 'content_block_delta', index, delta })),
    { type: 'content_block_stop', index },
  ];
  const usage = { input_tokens: 1, output_tokens: 1 };
  const message = { id: 'msg', type: 'message', role: 'assistant', model: 'test', content: [], usage };
  const words = text.match(/\S*\s+|\S+/g) ?? [];
  const tools = Object.entries(use);
  return [
    { type: 'message_start', message: { ...message, stop_reason: null, stop_sequence: null } },
    ...(text
      ? block(
          0,
          { type: 'text', text: '' },
          words.map((text) => ({ type: 'text_delta', text })),
        )
      : []),
    ...tools.flatMap(([name, input], i) => {
      const [first, ...rest] = JSON.stringify(input).match(/.{1,20}/gs)!;
      const deltas = [first, ...rest].map((partial_json) => ({ type: 'input_json_delta', partial_json }));
      return block(i + Number(!!text), { type: 'tool_use', id: `${name}-${i}`, name, input: {} }, deltas);
    }),
    ...(end
      ? []
      : [
          {
            type: 'message_delta',
            delta: { stop_reason: reason ?? (tools.length ? 'tool_use' : 'end_turn'), stop_sequence: null },
            usage,
          },
          { type: 'message_stop' },
        ]),
  ];
}
