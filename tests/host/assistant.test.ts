/*
 * Talks to the assistant in a real browser while `ModelServer` plays the language model with
 * scripted replies. The environment points the model's client at that server, and `app` connects
 * the client to a window before its page loads. Each test gets a new window with the chat open, in
 * a browser and profile that they share. `ask` hands over the replies and then types the question;
 * the tests read the outcome from the page.
 */
import { readFileSync } from 'node:fs';
import type { Page } from 'playwright';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { App, button } from './app.ts';
import { ModelServer, type Reply } from './model-server.ts';

// People ask the assistant in a real browser, and a language model answers by way of the window.

// A browser may take long to start, and the page to draw, while other tests run.
vi.setConfig({ hookTimeout: 60_000 });

const server = new ModelServer();
const app = new App(async (page) => {
  // Imported when a window opens, by which time `beforeAll` has put the key and the server's
  // address into the environment.
  const { offerInBrowser } = await import('../../app/model/browser.ts');
  const session = await page.context().newCDPSession(page);
  // The cast merely satisfies the types, as the method is known at run time only. Failures are
  // swallowed because the window may close while a command is under way.
  const tell = (method: string, params?: object) => session.send(method as 'Page.enable', params).catch(() => {});
  const model = await offerInBrowser(tell);
  // What the page says through a binding arrives here as a string. The listener is in place before
  // the page loads, since `App.open` awaits this whole function before it goes to the address.
  session.on('Runtime.bindingCalled', ({ payload }) => model.hear(payload));
  page.on('close', model.close);
});
let page: Page;

beforeAll(async () => {
  // Tells why requests have failed.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.stubEnv('ANTHROPIC_API_KEY', 'key');
  vi.stubEnv('ANTHROPIC_BASE_URL', await server.start());
});
beforeEach(async () => {
  page = await app.open('#crm');
  await page.keyboard.press('Control+j');
  // Waits until the chat shows the real mode; a question asked earlier might not reach the server.
  await mode('Claude · быстро').waitFor();
});
afterEach(async () => {
  // The list belongs to `app` and is never emptied, so an error in one window fails the tests
  // after it as well.
  expect(app.errors).toEqual([]);
  // Closes just this window. The browser's first page stays, and `App.open` needs it to open the
  // next one.
  await page.close();
});
afterAll(async () => {
  // The browser goes first, so that no window is left talking to a stopped server.
  await app.remove();
  server.stop();
});

/**
 * Functions, because `page` is another window in each test.
 */
const chat = () => page.locator('#copchat');
const answer = () => chat().locator('.answer').last();
const mode = (name: string) => button(page, `Режим Mirel: ${name}`);

/** Types a question, to which the model gives these replies. */
async function ask(question: string, ...replies: Reply[]): Promise<void> {
  // The replies must be there before Enter sends the question.
  server.say(...replies);
  await page.getByRole('textbox', { name: 'Вопрос к Mirel' }).fill(question);
  await page.keyboard.press('Enter');
}

test('a sentence becomes a deal: the model fills in the form, the person submits it', async () => {
  // Three replies for one question: the first two use a tool, and after each the model is asked
  // again with the result. The third just speaks and ends the turn.
  await ask(
    'Новая сделка с Velmora Home на 2,4 млн ₽',
    { text: 'Проверю клиента.', use: { find_records: { type: 'company', query: 'Velmora Home' } } },
    { use: { draft_record: { type: 'deal', values: { name: 'Поставка', co: 'Velmora Home', amt: '2,4 млн ₽' } } } },
    { text: 'Черновик **готов**: проверьте и создайте.' },
  );
  const form = page.getByRole('dialog', { name: 'Новая сделка' });
  await form.waitFor();
  // The words "2,4 млн ₽" have become the number 2 400 000. `\s` also accepts the no-break spaces
  // between its groups.
  expect(await form.getByLabel('Сумма').inputValue()).toMatch(/^2\s400\s000/);
  await answer().getByText('Черновик готов').waitFor();
  expect(await answer().locator('.done').allTextContents()).toEqual([
    'Ищу: компании «Velmora Home» — найдено 1',
    'Открыл черновик: сделка',
  ]);
  // Up to here there is only a draft; this press creates the deal.
  await button(page, 'Создать').click();
  await button(page, /^Поставка/).waitFor();
});

test('a silent model is stopped, and what it has said stays', async () => {
  await ask('Какая выручка?', { text: 'Выручка выросла', end: 'silence' });
  await answer().getByText('Выручка выросла').waitFor();
  await button(page, 'Остановить').click();
  await answer().getByText('Остановлено.').waitFor();
  expect(await answer().textContent()).toContain('Выручка выросла');
  // Stopping must reach the server too, not just the page: this waits until the last request has
  // been left.
  await server.asked.at(-1)!.left;
});

// The refusal with 401 has to come last, since it switches the chat to the demo mode that the
// final line waits for. The other failures leave the model in use.
test('whatever goes wrong is told in the conversation, which goes on', async () => {
  const failures: [string, Reply][] = [
    ['Ответ обрезан по длине', { text: 'Во-первых,', reason: 'max_tokens' }],
    ['Связь с Claude прервалась.', { text: 'Выручка', end: 'breaks' }],
    ['Слишком много запросов подряд.', { status: 429 }],
    ['Связь с Claude прервалась.', { status: 500 }],
    ['Доступ к Claude не разрешён — показываю демо-ответ.', { status: 401 }],
  ];
  for (const [i, [note, reply]] of failures.entries()) {
    await ask('Какая выручка?', reply);
    // One note for each failure so far, which also shows that the earlier ones stay in the
    // conversation.
    await expect.poll(() => chat().locator('.note').count()).toBe(i + 1);
    expect(await answer().textContent()).toContain(note);
    // What arrived before the failure must stay. Replies with a bare status have no text to look
    // for.
    expect(await answer().textContent()).toContain(reply.text ?? '');
  }
  await mode('Claude не разрешён · демо').waitFor();
});

test('files are saved as in any window', async () => {
  await app.section('Безопасность');
  // Waiting starts before the click, or a quick download could be missed.
  const [download] = await Promise.all([page.waitForEvent('download'), button(page, 'Экспорт журнала').click()]);
  expect(readFileSync(await download.path(), 'utf8')).toContain('Когда');
});
