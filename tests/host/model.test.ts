/*
 * Checks the model service together with the page's side of it, against a local server that plays
 * the language model. A question goes from the sample function through hear to the service, and
 * from there by HTTP to the server; what comes back reaches the page through listener. The service
 * is made once and serves all tests, while each test opens a page of its own. Replies are queued
 * with say before the question, and a test has to use up its own, since nothing clears the queue
 * between tests.
 */
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import type { PageTool, Sample } from '../../app/app/tarvik-mirel/assistant/model/sample.ts';
import { offerClaude } from '../../app/model/claude.ts';
import type { FromPage, ToPage } from '../../app/model/messages.ts';
import { ModelServer, type Reply } from './model-server.ts';

const KEY = 'sk-secret-42';
const server = new ModelServer();
/** All that the page is told. */
const told: ToPage[] = [];
/**
 * Keeps the log quiet and records it, so that it can be searched for the key.
 */
const logged = vi.spyOn(console, 'error').mockImplementation(() => {});

// The address is known only once the server listens, as the system picks the port. The service is
// imported after that, so whatever it reads while loading finds these settings.
beforeAll(async () => {
  vi.stubEnv('ANTHROPIC_API_KEY', KEY);
  vi.stubEnv('ANTHROPIC_BASE_URL', await server.start());
  vi.stubEnv('TARVIK_MODEL_QUICK', 'small');
  const { modelService } = await import('../../app/model/service.ts');
  hear = modelService((message) => {
    told.push(message);
    listener(structuredClone(message));
  });
});
afterAll(() => server.stop());
afterEach(() => {
  // Both lists grow over the whole run, so each test checks all that was said so far. The reply
  // with status 500 below carries the key in its message and puts this to the test.
  expect(JSON.stringify([told, logged.mock.calls])).not.toContain(KEY);
  // The list belongs to the server and is emptied in place, so that asked[0] is the first question
  // of the current test.
  server.asked.length = 0;
});

/**
 * Both are set later, by the hook above and by openPage, and are looked up at each message. A
 * newly opened page thereby takes the place of the one before.
 */
let hear: (message: FromPage) => void;
let listener: (message: ToPage) => void;

/** Opens or reloads the page of a window. What the two tell each other is copied on its way, as by any bridge. */
async function openPage(): Promise<Sample> {
  offerClaude(
    (message) => hear(structuredClone(message)),
    (hears) => {
      listener = hears;
    },
  );
  return (await globalThis.claude!.use!('sample'))!;
}

const tool = (name: string, execute: PageTool['execute']): PageTool => ({
  name,
  description: `Does ${name}`,
  inputSchema: { type: 'object', properties: { type: { type: 'string' } }, required: ['type'] },
  execute,
});

test('an answer grows while it arrives, whatever pieces it comes in', async () => {
  const sample = await openPage();
  const text = 'Выручка за июнь — 42,8 млн ₽. Это **на 12 %** больше, чем в мае.';
  server.say({ text });
  const seen: string[] = [];
  const messages = [
    { role: 'user', content: 'Отвечай коротко' },
    { role: 'user', content: 'Какая выручка?' },
  ] as const;
  const answer = await sample(messages, { modelTier: 'quick', cache: false, onText: (so) => seen.push(so.text) });

  expect(answer).toEqual({ text, truncated: false, modelTierApplied: 'quick' });
  // The server sends 15 words, but several may arrive together, so the exact number of calls is
  // left open.
  expect(seen.length).toBeGreaterThan(5);
  // Each part is the whole text so far, not just the new piece: «Выручка » and then «Выручка за »
  // would pass. A letter broken at the edge of a piece would fail startsWith, and a call that
  // brings nothing new would fail the length.
  expect(seen.every((part, i) => text.startsWith(part) && part.length > (seen[i - 1]?.length ?? 0))).toBe(true);
  const [{ model, messages: turns, headers, tools }] = server.asked;
  expect({ model, turns, tools }).toEqual({ model: 'small', turns: messages, tools: [] });
  // The key may travel in either header; the other is then undefined.
  expect([headers['x-api-key'], headers.authorization]).toContainEqual(expect.stringContaining(KEY));
});

test('the model uses tools of the page, and reads why one has failed', async () => {
  const sample = await openPage();
  // The first reply calls two tools, so the service has to ask again with their results, and that
  // takes the second reply.
  server.say(
    { text: 'Сначала поищу.', use: { find_records: { type: 'company' }, draft_record: { type: 'тип' } } },
    { text: 'Нашла одну.' },
  );
  const find = vi.fn(async () => ({ total: 1, items: ['Velmora Home'] }));
  const tools = [
    tool('find_records', find),
    tool('draft_record', () => {
      throw new Error('Неизвестный тип: тип');
    }),
  ];
  const answer = await sample('Кто наш клиент?', { modelTier: 'default', cache: false, tools });

  // What the model says before and after using tools becomes one answer, with an empty line
  // between.
  expect(answer.text).toBe('Сначала поищу.\n\nНашла одну.');
  expect(find).toHaveBeenCalledWith({ type: 'company' });
  const [first, second] = server.asked;
  const { name, description, inputSchema } = tools[0];
  expect(first.tools![0]).toMatchObject({ name, description, input_schema: inputSchema });
  // The results stand in the order of the calls. A value is sent as JSON, and an exception as its
  // message, marked as an error, so the conversation goes on.
  expect(second.messages.at(-1)!.content).toEqual([
    expect.objectContaining({ content: '{"total":1,"items":["Velmora Home"]}' }),
    expect.objectContaining({ content: expect.stringContaining('Неизвестный тип: тип'), is_error: true }),
  ]);
});

// The text in an error is what had arrived before the failure, so a refusal or a broken line keeps
// its beginning. Three rows share status 400 and differ only in the message, which decides the
// code. Blanks alone count as no answer, though they are still handed over.
test.each<[string, Reply, { code: string; text: string }]>([
  ['a wrong key', { status: 401 }, { code: 'not_granted', text: '' }],
  ['a key without the right', { status: 403 }, { code: 'not_granted', text: '' }],
  ['too many questions', { status: 429, wait: 2 }, { code: 'rate_limited', text: '' }],
  ['a fault of the service', { status: 500, message: `Bad key ${KEY}` }, { code: 'upstream_error', text: '' }],
  ['a service that is busy for long', { status: 503, wait: 20 }, { code: 'upstream_error', text: '' }],
  ['an unknown model', { status: 404, message: 'model: claude-5' }, { code: 'model_not_found', text: '' }],
  [
    'an empty account',
    { status: 400, message: 'Your credit balance is too low to access the API' },
    { code: 'no_credit', text: '' },
  ],
  [
    'a long conversation',
    { status: 400, message: 'prompt is too long: 210000 tokens > 200000 maximum' },
    { code: 'prompt_too_large', text: '' },
  ],
  ['a wrong request', { status: 400, message: 'tools: Invalid name' }, { code: 'upstream_error', text: '' }],
  ['a refusal', { text: 'Я не', reason: 'refusal' }, { code: 'refused', text: 'Я не' }],
  ['no answer', {}, { code: 'empty_completion', text: '' }],
  ['only blanks', { text: ' \n' }, { code: 'empty_completion', text: ' \n' }],
  ['a broken line', { text: 'Выручка выросла', end: 'breaks' }, { code: 'upstream_error', text: 'Выручка выросла' }],
])('%s', async (_, reply, error) => {
  const sample = await openPage();
  server.say(reply);
  await expect(sample('Какая выручка?', { modelTier: 'quick', cache: false })).rejects.toMatchObject(error);
});

// The first address has no http scheme, the second an unclosed bracket, and the key ends in a
// Cyrillic letter, which an HTTP header can't carry.
test.each([
  ['ANTHROPIC_BASE_URL', 'localhost:8080'],
  ['ANTHROPIC_BASE_URL', 'http://[localhost'],
  ['ANTHROPIC_API_KEY', 'sk-secret-42-с'],
])('no request can be made with such an %s', async (name, value) => {
  const before = process.env[name];
  const sample = await openPage();
  // The value changes after the page was opened, so the service has to look at its settings when
  // it is asked.
  vi.stubEnv(name, value);
  await expect(sample('Какая выручка?', { modelTier: 'quick', cache: false })).rejects.toMatchObject({
    code: 'bad_settings',
  });
  // Puts back just this one; vi.unstubAllEnvs would also take away what beforeAll has set for the
  // tests that follow.
  vi.stubEnv(name, before);
});

test('a service that is busy for a moment is asked again', async () => {
  const sample = await openPage();
  // A wait of 0 seconds invites a new try at once, and the page sees only the second reply.
  server.say({ status: 503, wait: 0 }, { text: 'Выросла' });
  await expect(sample('Какая выручка?', { modelTier: 'quick', cache: false })).resolves.toMatchObject({
    text: 'Выросла',
  });
});

test('a model that goes on using tools has to answer after a while, and learns which there are', async () => {
  const sample = await openPage();
  const calls = Array.from({ length: 12 }, (): Reply => ({ use: { search: {} } }));
  server.say(...calls, { text: 'Не нашла' });
  const tools = [tool('find_records', () => 1)];
  const answer = await sample('Кто наш клиент?', { modelTier: 'quick', cache: false, tools });
  expect(answer.text).toBe('Не нашла');
  // Twelve questions leave the choice to the model. The thirteenth forbids tools, so the model can
  // only answer in words.
  expect(server.asked.map(({ tool_choice }) => tool_choice?.type)).toEqual([...calls.map(() => undefined), 'none']);
  expect(JSON.stringify(server.asked[1].messages.at(-1))).toContain('Нет инструмента search. Есть: find_records');
});

test('blanks that the model writes before it uses a tool are not sent back', async () => {
  const sample = await openPage();
  server.say({ text: '\n\n', use: { search: {} } }, { text: 'Не нашла' });
  await sample('Кто наш клиент?', { modelTier: 'quick', cache: false });
  // The turn before the last is the model's own. An array has to match in length too, so a block
  // of blanks beside the tool call would fail here.
  expect(server.asked[1].messages.at(-2)!.content).toMatchObject([{ type: 'tool_use' }]);
});

test('half an emoji, which a text that was cut may end in, does no harm', async () => {
  const sample = await openPage();
  server.say({ use: { find_records: {} } }, { text: 'Да' });
  // The emoji takes two UTF-16 units, and the slice keeps only the first. Both the question and
  // the tool's result have to reach the server with U+FFFD in its place.
  const tools = [tool('find_records', () => '📈'.slice(0, 1))];
  await sample('📈'.slice(0, 1), { modelTier: 'quick', cache: false, tools });
  expect(server.asked[1].messages).toMatchObject([{ content: '\ufffd' }, {}, { content: [{ content: '\ufffd' }] }]);
});

test('an answer that was cut for length says so', async () => {
  const sample = await openPage();
  server.say({ text: 'Во-первых,', reason: 'max_tokens' });
  const answer = await sample('Расскажи всё', { modelTier: 'quick', cache: false });
  expect(answer).toMatchObject({ text: 'Во-первых,', truncated: true });
});

test.each(['the person', 'a reload of the page'])('%s stops a model that has fallen silent', async (who) => {
  const sample = await openPage();
  server.say({ text: 'Думаю', end: 'silence' });
  const stopping = new AbortController();
  const failed = vi.fn();
  // Goes on only when the first text has arrived, so that the model is stopped in the middle of
  // its answer.
  await new Promise((heard) => {
    sample('Какая выручка?', { modelTier: 'quick', cache: false, signal: stopping.signal, onText: heard }).catch(
      failed,
    );
  });
  if (who === 'the person') {
    stopping.abort();
    await expect.poll(() => failed.mock.calls).toMatchObject([[{ code: 'cancelled', text: 'Думаю' }]]);
  } else await openPage();
  // The server leaves this connection open, so it closes only if the service drops the request.
  // Otherwise the test would run out of time here.
  await server.asked[0].left;
});
