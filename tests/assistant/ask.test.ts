/*
 * Runs the chat in a real browser against a fake model and checks both what the conversation shows
 * and what the model is sent. Each request to the fake lands in `asked`, through which a test
 * streams text, finishes the answer or makes it fail. Before each test the page, the conversations
 * and the connection are set up anew. `asked` holds only the latest request, so a test has to wait
 * until the question has reached the model before it answers, and must keep an older request
 * itself if it still needs it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { $, $$, A, html, S, store } from '#kit';
import '#kit/styles.css';
import '#assistant/chat/actions.ts';
import '#assistant/page/forget.ts';
import '#assistant/chat/send.ts';
import '#assistant/styles.css';
import '#record-types/crm/deal.ts';
import { lmConnect } from '#assistant/model/connect.ts';
import { LM, lmLive } from '#assistant/model/lm.ts';
import type { Sample, SampleOptions, SampleResult, Turn } from '#assistant/model/sample.ts';
import { mirelText } from '#assistant/model/text.ts';
import { XS, xRoleSet } from '#records';
import { askMirel, clearChat, refresh, renderApp, updateLive } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';

/** What the model has been asked last, and the ways to answer. */
let asked: SampleOptions & {
  messages: string | readonly Turn[];
  done(result: SampleResult): void;
  fail(code: string, text?: string): void;
};
/**
 * The promise stays open until the test calls `done` or `fail`, so a test can look at the page at
 * any moment of an answer.
 */
const model = vi.fn<Sample>(
  (messages, options) =>
    new Promise((done, reject) => {
      const fail = (code: string, text?: string) => reject(Object.assign(new Error(code), { code, text }));
      asked = { ...options, messages, done, fail };
      // Stopping an answer rejects the request with the code "cancelled" and the text received so
      // far, here "Долг". That is how the stop button and the clearing of a chat get their result
      // without a real service.
      options.signal?.addEventListener('abort', () => fail('cancelled', 'Долг'));
    }),
);
/**
 * `Object.assign` returns `model` itself with `limits` added, so calls made through `sample` are
 * counted by the mock.
 */
const sample: Sample = Object.assign(model, { limits: async () => ({ tools: { maxCount: 3 } }) });
/**
 * The state goes back to waiting before connecting, so that an earlier connection isn't kept. The
 * promise is also stored in `LM.p`, since questions asked in the meantime wait for it.
 */
const connect = (service: unknown = sample) => {
  globalThis.claude = { use: async () => service as never };
  LM.state = 'wait';
  LM.p = lmConnect();
  return LM.p;
};

// The state is filled before the page is drawn, as the drawing reads it. Connecting comes last and
// is awaited, so a test starts with the model ready unless it replaces the connection itself.
beforeEach(async () => {
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route: 'dashboard', tab: null, logged: true, cop: true, copMsgs: [], aiMsgs: [], mMsgs: [] });
  LM.mode = 'quick';
  LM.ctl = undefined;
  model.mockClear();
  renderApp();
  await connect();
});

/**
 * Turns each run of tags and blanks into one blank, so the words of neighbouring elements stay
 * apart. `textContent` would run two paragraphs "Долг" and "Арт" together into "ДолгАрт".
 */
const words = (el: HTMLElement) => el.innerHTML.replace(/(<[^>]*>|\s)+/g, ' ').trim();
/** The conversation in the dock, without its greeting. */
const talk = () => $$('#copchat > .msg').slice(1).map(words);
const chip = () => words($('[data-a=lmMode]')!);
/**
 * Waits for one more call only if the model is in use. In demo mode, offline or while still
 * connecting no call follows at once, and waiting for it would fail the test.
 */
const ask = async (question: string) => {
  const before = model.mock.calls.length;
  askMirel(question);
  if (lmLive()) await expect.poll(() => model.mock.calls.length).toBe(before + 1);
  await drawn();
};
const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * `onText` is given the whole text so far, not just the new piece, so each call in a test repeats
 * what was written before.
 */
const write = async (text: string) => {
  asked.onText!({ text });
  await drawn();
};

test('an answer grows in its place, through redraws of the page, and leaves what is finished alone', async () => {
  // Typed and sent by keyboard, unlike in the other tests, so the field and its Enter key are
  // covered as well.
  await userEvent.fill($('#copin')!, 'Кто должен?');
  await userEvent.keyboard('{Enter}');
  expect(talk()).toEqual(['Кто должен?', 'Думаю… Остановить Claude · быстро']);
  await expect.poll(() => model.mock.calls.length).toBe(1);
  await write('Долги:\n\n- **Арт');
  // A full redraw in the middle of an answer must bring back the text so far. The two elements are
  // picked only afterwards, and from then on they must stay the very same nodes while more text
  // arrives.
  renderApp();
  refresh();
  const [first, stop] = [$('.answer[aria-busy] p')!, $('[data-a=lmStop]')!];
  expect(talk()[1]).toBe('Долги: **Арт Остановить Claude · быстро');
  // The closed asterisks now become bold type. The line that begins with ">>" is held back while
  // the answer grows, and becomes a button with a follow-up question once it is finished.
  await write('Долги:\n\n- **Арт**\n- Бриз\n>> Почему?');
  expect([first, stop].map((el) => el.isConnected)).toEqual([true, true]);
  expect([$$('.answer li').map(words), talk()[1]]).toEqual([
    ['Арт', 'Бриз'],
    'Долги: Арт Бриз Остановить Claude · быстро',
  ]);

  await userEvent.fill($('#copin')!, 'А сколько?');
  await userEvent.keyboard('{Enter}');
  expect($<HTMLTextAreaElement>('#copin')!.value, "what the assistant can't hear now stays").toBe('А сколько?');
  expect([talk().length, $$('.toast').at(-1)!.textContent]).toEqual([2, expect.stringContaining('Mirel ещё отвечает')]);
  expect($('.toast button')!.textContent).toBe('Остановить');
  $('.toast')!.remove();

  // The test plays the model calling its first tool. The step is shown ahead of the text that was
  // already there, together with what the search found.
  asked.tools![0].execute({ type: 'deal', query: 'Никто' });
  await expect.poll(() => talk()[1]).toMatch(/^Ищу: сделки «Никто» — ничего Долги:/);
  asked.done({ text: 'Долги:\n\n- **Арт**\n- Бриз\n>> Почему?', truncated: true });
  await expect.poll(() => LM.busy).toBe(false);
  expect(talk()[1]).toBe(
    'Ищу: сделки «Никто» — ничего Долги: Арт Бриз Ответ обрезан по длине — спросите короче или по частям. Почему?',
  );
  // The finished paragraph is still the same node, so nothing flickers or loses a selection, while
  // the stop button is gone.
  expect([first, stop].map((el) => el.isConnected)).toEqual([true, false]);
  await button('Почему?').click();
  await drawn();
  // The first turn holds the instructions and is skipped. The stored answer has lost its ">>"
  // line, and neither the search step nor the note about the length is sent back to the model.
  expect(asked.messages.slice(1)).toEqual([
    { role: 'user', content: 'Кто должен?' },
    { role: 'assistant', content: 'Долги:\n\n- **Арт**\n- Бриз' },
    { role: 'user', content: 'Почему?' },
  ]);
});

// Partial text survives most failures, but a refusal drops it. A code that the chat doesn't know,
// such as "чужой", is shown as a broken connection.
test.each<[code: string, shown: string]>([
  ['cancelled', 'Долг Остановлено.'],
  ['refused', 'Claude не стал отвечать на этот запрос. Переформулируйте его.'],
  ['rate_limited', 'Долг Слишком много запросов подряд. Попробуйте через минуту. Повторить'],
  [
    'tools_unavailable',
    'Долг Инструменты в этом окне недоступны. Повторите вопрос — отвечу по сводке данных. Повторить',
  ],
  ['чужой', 'Долг Связь с Claude прервалась. Повторить'],
])('a request that fails with "%s"', async (code, shown) => {
  await ask('Кто должен?');
  await write('Долг');
  // A cancellation has to start from the button, which aborts the signal, and the fake then
  // rejects by itself.
  if (code === 'cancelled') await button('Остановить').click();
  else asked.fail(code, 'Долг');
  await expect.poll(() => talk()[1]).toBe(shown);
  if (code === 'cancelled') expect(document.activeElement?.id, 'one can type on').toBe('copin');
  // What was stopped or refused offers no repeat, so those two cases end here.
  if (!shown.endsWith('Повторить')) return;
  await button('Повторить').click();
  expect(document.activeElement?.id).toBe('copin');
  await expect.poll(() => model.mock.calls.length).toBe(2);
  // When the tools were the trouble, the second attempt goes without them; after any other failure
  // they are offered again.
  expect(!!asked.tools).toBe(code !== 'tools_unavailable');
  // The failed attempt is gone, for the model as well.
  expect(talk()).toEqual(['Кто должен?', expect.stringMatching(/^Думаю…/)]);
  expect(asked.messages.slice(1)).toEqual([{ role: 'user', content: 'Кто должен?' }]);
});

test('once access is denied, the assistant answers by itself, and every conversation says so', async () => {
  await ask('Сыграй на скрипке');
  asked.fail('not_granted', 'Долг');
  await expect
    .poll(() => talk()[1])
    .toMatch(/^Доступ к Claude не разрешён — показываю демо-ответ. Проверьте ключ .* Понял задачу/);
  expect(chip()).toBe('Claude не разрешён · демо');
  await ask('Сыграй на скрипке');
  await expect.poll(() => talk()[3]).toMatch(/^Понял задачу/);
  // Other uses of the model have to respect the denial as well: `mirelText` gives nothing, and the
  // count stays at the one call that was turned down.
  expect([await mirelText('Кратко'), model.mock.calls.length]).toEqual([undefined, 1]);
});

test('whoever begins a new conversation gets nothing of the old one, and may ask at once', async () => {
  await ask('Кто должен?');
  const old = asked;
  await write('Долг');
  $('[data-a=copClear]')!.click();
  expect([talk(), old.signal!.aborted]).toEqual([[], true]);
  await ask('Что важного?');
  // Text that arrives late for the abandoned request must neither be shown nor end the new answer,
  // so there are still two messages and the chat is busy.
  old.onText!({ text: 'Долг Арта' });
  await drawn();
  expect([talk().length, LM.busy]).toEqual([2, true]);
  // Clears the other conversation, which must leave the answer in the dock running.
  clearChat('aimsgs');
  expect(asked.signal!.aborted, 'only its own conversation stops an answer').toBe(false);
  asked.done({ text: 'Ничего' });
  await expect.poll(() => talk()).toEqual(['Что важного?', 'Ничего']);
});

test.each<[string, () => void]>([
  [
    'another role',
    () => {
      // Ends with the role it began with, so the change itself has to empty the conversations, not
      // a comparison of the roles before and after.
      xRoleSet(3);
      xRoleSet(null);
    },
  ],
  [
    'whoever signs in next',
    () => {
      A.logout!(document.body);
      S.logged = true;
      S.cop = true;
      renderApp();
    },
  ],
])('%s hears nothing of what was said, nor of what is still being answered', async (_, come) => {
  // Fills the second conversation too, then asks in demo mode and of the model, so that answers of
  // both kinds are under way when the person changes.
  S.aiMsgs.push({ me: true, text: 'Зарплаты' });
  LM.mode = 'demo';
  await ask('Привет');
  LM.mode = 'quick';
  await ask('Кто должен?');
  come();
  expect([talk(), S.aiMsgs, asked.signal!.aborted]).toEqual([[], [], true]);
  // Gives a delayed answer a second and a half to turn up in the emptied conversation.
  await new Promise((done) => setTimeout(done, 1500));
  expect(talk()).toEqual([]);
});

test('a question that is asked while the model is being reached waits for it, though not for ever', async () => {
  let reach!: (service: unknown) => void;
  // Keeps the resolver outside, so the test decides when the model is reached. Until then the
  // question waits in the chat, and it is sent without being asked again.
  const way = new Promise((done) => {
    reach = done;
  });
  globalThis.claude = { use: () => way as never };
  LM.state = 'wait';
  LM.p = lmConnect();
  await ask('Кто должен?');
  expect(talk()).toEqual(['Кто должен?', 'Думаю… Остановить Подключаю Claude…']);
  reach(sample);
  await expect.poll(() => model.mock.calls.length).toBe(1);
  asked.done({ text: 'Арт' });
  await expect.poll(() => talk()[1]).toBe('Арт');

  // This connection never settles, so only a time limit in the chat can bring the answer. The call
  // count stays at one from the first question.
  LM.state = 'wait';
  LM.p = new Promise(() => {});
  await ask('Сыграй на скрипке');
  await expect.poll(() => talk()[3]).toMatch(/^Понял задачу/);
  expect(model).toHaveBeenCalledOnce();
});

test('whoever chooses the answers of this program keeps them, and without a model there is nothing else', async () => {
  await button('Режим Mirel: Claude · быстро').click();
  await page.getByRole('menuitemradio', { name: 'Подробно' }).click();
  await ask('Кто должен?');
  expect([chip(), asked.modelTier, store.get('lmMode', '')]).toEqual(['Claude · подробно', 'default', 'default']);
  asked.done({ text: 'Арт' });
  // A service that can't be called counts as no model. The mode chosen before is kept, which is
  // why the only entry in the menu isn't checked yet.
  await connect({});
  expect(chip()).toBe('Демо-ответы');
  await button('Режим Mirel: Демо-ответы').click();
  expect($$('[role=menuitemradio]').map((el) => el.ariaChecked)).toEqual(['false']);
  // Enter picks that entry and makes the demo answers a deliberate choice, so they stay even when
  // a model is connected again.
  await userEvent.keyboard('{Enter}');
  await connect();
  expect(chip()).toBe('Демо-ответы');
});

test('the model reads its instructions, twelve earlier messages and the beginning of its own long answers', async () => {
  // With the last answer, 21 messages precede the question. The latest twelve begin with the
  // answer to question 4, then come five pairs for 5 to 9, then the answer about money. That one
  // has no `raw`, so its text is taken from the markup.
  for (let i = 0; i < 10; i++) {
    S.copMsgs.push({ me: true, text: `Вопрос ${i}` });
    S.copMsgs.push({ html: html`<p>Долг</p>`, raw: `Долг Арт${'я'.repeat(2000)}` });
  }
  S.copMsgs.push({ html: html`<p>Денег <b>5 млн</b></p>` });
  await ask('Кто должен?');
  const turns = asked.messages as Turn[];
  expect(turns[0].content).toContain('Mirel');
  expect(turns.slice(1).map(({ content }) => content.slice(0, 8))).toEqual([
    'Долг Арт',
    ...[5, 6, 7, 8, 9].flatMap((i) => [`Вопрос ${i}`, 'Долг Арт']),
    'Денег 5 ',
    'Кто долж',
  ]);
  // The stored answer is 8 + 2000 = 2008 characters long and is cut to its first 1600.
  expect(turns[1].content).toHaveLength(1600);
});

test('working offline, the assistant answers by itself', async () => {
  XS.offline = true;
  updateLive();
  expect(chip()).toBe('Офлайн · демо');
  await ask('Сыграй на скрипке');
  await expect.poll(() => talk()[1]).toMatch(/^Понял задачу/);
  // Set back by hand, as `beforeEach` leaves this flag alone.
  XS.offline = false;
  expect(model).not.toHaveBeenCalled();
});

test('whoever reads further up stays there while the answer grows below', async () => {
  await ask('Кто должен?');
  const scroller = $('#dock message-scroll')!;
  const text = Array.from({ length: 60 }, (_, i) => `Строка ${i}`).join('\n\n');
  await write(text);
  await write(`${text}\n\nКонец`);
  // The scroller counts from its lower end: 0 is the newest line, and -600 lies 600 pixels further
  // up.
  expect(scroller.scrollTop).toBe(0);
  scroller.scrollTop = -600;
  await drawn();
  const line = $$('.answer p').find((el) => el.textContent === 'Строка 20')!;
  // The line's place on the screen is measured before more text arrives below and has to be the
  // same afterwards. The added copy has a "Строка 20" too, but `line` still refers to the first
  // one.
  const { top } = line.getBoundingClientRect();
  await write(`${text}\n\nКонец\n\n${text}`);
  asked.done({ text: `${text}\n\nКонец\n\n${text}` });
  await drawn();
  await drawn();
  expect([LM.busy, line.getBoundingClientRect().top]).toEqual([false, top]);
});
