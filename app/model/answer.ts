import type { APIError, Middleware } from '@anthropic-ai/sdk';
import type { MessageParam, ToolResultBlockParam } from '@anthropic-ai/sdk/resources/messages';
import type { Outcome, Question, ToolResult } from './messages.ts';

const MODELS = {
  quick: process.env.TARVIK_MODEL_QUICK || 'claude-haiku-5-5',
  default: process.env.TARVIK_MODEL || 'claude-sonnet-5-6',
};

/** How long an answer may get, in tokens. What the model thinks counts too. */
const LONGEST = 16_000;

/** How often the model may use tools for a question. Then it has to answer with what it knows. */
const ROUNDS = 12;

/** How many seconds a busy service may have us wait before it is asked again. */
const BRIEF = 3;

/** Whether the key and the address of the service are written so that a request can be made with them. */
function areUsable({ ANTHROPIC_API_KEY = '', ANTHROPIC_BASE_URL = '' }: NodeJS.ProcessEnv): boolean {
  const address = ANTHROPIC_BASE_URL.trim();
  const isWeb = /^https?:/i.test(address) && URL.canParse(address);
  return /^[\x21-\x7e]+$/.test(ANTHROPIC_API_KEY.trim()) && (!address || isWeb);
}

interface Asker {
  signal: AbortSignal;
  /** Takes the answer, piece by piece. */
  write(piece: string): void;
  /** Runs a tool of the page. */
  use(name: string, input: Record<string, unknown>): Promise<ToolResult>;
}

/** Lets the language model write, and use tools, until it has answered a question. */
export async function answer(question: Question, asker: Asker): Promise<Outcome> {
  if (!areUsable(process.env)) return { kind: 'failed', code: 'bad_settings' };
  try {
    return await talk(question, asker);
  } catch (error) {
    return { kind: 'failed', code: asker.signal.aborted ? 'cancelled' : failure(error as APIError) };
  }
}

async function talk({ messages, tier, tools }: Question, { signal, write, use }: Asker): Promise<Outcome> {
  // The package takes a moment to load, so it waits for the first question.
  const { default: Anthropic } = await import('@anthropic-ai/sdk');
  const service = new Anthropic({ middleware: [failSoon] });
  // Of an emoji at the end of a text that was cut, half may be left, for which the service refuses all.
  const turns: MessageParam[] = messages.map(({ role, content }) => ({ role, content: content.toWellFormed() }));
  let written = false;
  for (let round = 0; ; round++) {
    // What the model says after using a tool is a new paragraph.
    let gap = written ? '\n\n' : '';
    const turn = service.messages.stream(
      {
        model: MODELS[tier],
        max_tokens: LONGEST,
        messages: turns,
        tools: tools.map(({ name, description, inputSchema }) => ({ name, description, input_schema: inputSchema })),
        tool_choice: round === ROUNDS ? { type: 'none' } : undefined,
      },
      { signal },
    );
    turn.on('text', (piece) => {
      if (signal.aborted) return;
      write(gap + piece);
      gap = '';
      written ||= !!piece.trim();
    });
    const { content, stop_reason: reason } = await turn.finalMessage();
    if (reason === 'refusal') return { kind: 'failed', code: 'refused' };
    if (reason !== 'tool_use' || round === ROUNDS) {
      if (!written) return { kind: 'failed', code: 'empty_completion' };
      return { kind: 'done', truncated: reason === 'max_tokens' || reason === 'model_context_window_exceeded' };
    }
    const results = content
      .filter((block) => block.type === 'tool_use')
      .map(async ({ id, name, input }): Promise<ToolResultBlockParam> => {
        const { content, failed } = await use(name, input as Record<string, unknown>);
        return { type: 'tool_result', tool_use_id: id, content: content.toWellFormed(), is_error: failed };
      });
    // The service refuses blank texts, also those that it has written itself.
    const said = content.filter((block) => block.type !== 'text' || block.text.trim());
    turns.push({ role: 'assistant', content: said }, { role: 'user', content: await Promise.all(results) });
  }
}

/** Only brief faults are worth another try: waiting as long as the service wishes could take minutes. */
const failSoon: Middleware = async (request, next) => {
  const response = await next(request);
  const { status, body } = response;
  const wait = Number(response.headers.get('retry-after') ?? 0);
  if (response.ok || (status !== 429 && wait <= BRIEF)) return response;
  const headers = new Headers(response.headers);
  headers.set('x-should-retry', 'false');
  return new Response(body, { status, headers });
};

/** Why a request has failed, as the page knows it. The service's own words stay here: they may say anything. */
function failure({ status, type, name, apiMessage }: APIError): string {
  if (status === 401 || status === 403) return 'not_granted';
  if (status === 429 || type === 'rate_limit_error') return 'rate_limited';
  if (status === 404) return 'model_not_found';
  if (status === 402 || type === 'billing_error' || /credit balance/i.test(apiMessage ?? '')) return 'no_credit';
  if (status === 413 || (status === 400 && /too long|context (limit|window)/i.test(apiMessage ?? '')))
    return 'prompt_too_large';
  console.error('The language model failed:', status ?? '', type ?? name);
  return 'upstream_error';
}
