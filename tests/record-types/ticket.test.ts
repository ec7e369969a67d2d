/*
 * Checks how a support ticket keeps its answer time, its conversation and its assistant. Tickets
 * are created and changed through the record calls, while addMessage adds what the customer or the
 * staff say, which can start or stop the clock. Date is faked and moved by hand, and restart()
 * shows what survives being stored and loaded again. After a restart tickets are fetched by id
 * once more, rather than trusting an object from before.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { forCustomer, SUPPORT_AI, TICKETS, type Ticket } from '#data';
import { html } from '#kit';
import { addMessage } from '#record-types/support/talk.ts';
import { slaHTML } from '#record-types/support/ticket.ts';
import { DB, ENT, xCreate, xGet, xUpdate } from '#records';
import { LIVE_HOOKS } from '#shell';
import { restart } from '../records/restart.ts';

// Date is faked before the database starts, so whatever it stamps lies on the clock the tests
// move. Other timers stay real, and the returned promise makes the tests wait for the start.
beforeAll(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  return DB.init();
});
afterAll(() => void vi.useRealTimers());

const ticket = (values: Partial<Ticket> = {}): Ticket =>
  xCreate('ticket', { subj: 'Где заказ?', cust: 'Анна К.', ch: 'Телефон', ...values });

/**
 * Only the text of sla matters here, hence the cast; the alarm is recognised by "err" in the
 * rendered markup.
 */
const isAlarm = (r: Pick<Ticket, 'sla'>) => slaHTML(r as Ticket).text.includes('err');

test('how soon a ticket is answered follows from its priority, and less than half an hour is alarming', () => {
  const told = (['high', 'mid', 'low'] as const).map((pri) => ticket({ pri })).map((r) => [r.sla, isAlarm(r)]);
  expect(told).toEqual([
    ['15 мин', true],
    ['2 ч', false],
    ['8 ч', false],
  ]);
  // The limit itself is calm: 30 minutes does not alarm. "1 ч 20 мин" guards against reading the
  // 20 minutes without the hour.
  const urgent = ['25 мин', '5 мин', '30 мин', '48 мин', '120 мин', '1 ч 20 мин', '—'].filter((sla) => isAlarm({ sla }));
  expect(urgent).toEqual(['25 мин', '5 мин']);
});

test('the time to answer runs as long as the customer waits, also while the window is closed', async () => {
  const { id } = ticket({ pri: 'mid' });
  const sla = () => xGet('ticket', id)!.sla;
  // Runs the live hooks by hand after moving the clock, as no ticking timer takes part in the
  // test.
  const pass = (minutes: number) => {
    vi.setSystemTime(Date.now() + minutes * 60_000);
    for (const hook of LIVE_HOOKS) hook();
    return sla();
  };
  expect([pass(40), pass(60)]).toEqual(['1 ч 20 мин', '20 мин']);
  // A note is not an answer, so the clock runs on: of 120 minutes 40, 60 and 20 are used up, which
  // leaves none.
  addMessage(xGet('ticket', id)!, 'me', 'Спросить у склада', 'note');
  // The hooks are left out on purpose: the restart alone has to notice the time that passed.
  vi.setSystemTime(Date.now() + 20 * 60_000);
  await restart();
  expect([sla(), isAlarm(xGet('ticket', id)!)]).toEqual(['просрочен', true]);
  addMessage(xGet('ticket', id)!, 'me', 'Везём');
  expect(pass(600)).toBe('—');
  // A new message from the customer starts a fresh two hours, of which 30 minutes are then used.
  addMessage(xGet('ticket', id)!, 'c', 'Не привезли');
  expect(pass(30)).toBe('1 ч 30 мин');
  const goTo = (st: Ticket['st']) => xUpdate('ticket', id, { st });
  goTo('pending');
  expect(pass(600), 'while it is the customer’s turn').toBe('—');
  // The customer's reply does two things at once: it reopens the pending ticket and starts the
  // clock.
  addMessage(xGet('ticket', id)!, 'c', 'Вот номер заказа');
  expect([xGet('ticket', id)!.st, pass(30)]).toEqual(['open', '1 ч 30 мин']);
  goTo('pending');
  goTo('open');
  expect(sla(), 'taken up again').toBe('2 ч');
  goTo('closed');
  expect(sla()).toBe('—');
  // An earlier version has kept no time. It begins once, and again when the ticket is opened anew.
  xUpdate('ticket', id, { st: 'open' });
  expect(pass(30)).toBe('1 ч 30 мин');
  // Without a stored deadline the restart grants the full two hours. The second restart, half an
  // hour later, must continue that deadline and not grant another.
  delete xGet('ticket', id)!.till;
  await restart();
  expect(sla()).toBe('2 ч');
  vi.setSystemTime(Date.now() + 30 * 60_000);
  await restart();
  expect(sla()).toBe('1 ч 30 мин');
});

test('a conversation begins with what the customer wants', () => {
  const r = ticket({ text: 'Курьер не приехал' });
  // The text given at creation moves into the conversation and does not stay as a field. If it is
  // empty, the subject becomes the first message.
  expect([r.msgs, 'text' in r]).toEqual([[['c', 'Курьер не приехал']], false]);
  expect(ticket({ text: '' }).msgs).toEqual([['c', 'Где заказ?']]);
});

test('the assistant leads a ticket for as long as it is the assistant’s', () => {
  const r = ticket();
  const isLed = () => [r.ai, ENT.ticket!.views.find(({ id }) => id === 'ai')!.f!({ ...r })];
  expect(isLed()).toEqual([false, false]);
  xUpdate('ticket', r.id, { who: SUPPORT_AI });
  expect(isLed()).toEqual([true, true]);
  xUpdate('ticket', r.id, { who: 'Ольга Уфимцева' });
  expect(isLed()).toEqual([false, false]);
});

test('customers never see a note, not even after a restart, and words in a conversation stay as they were said', async () => {
  const { id, msgs } = ticket({ text: 'Когда приедет курьер?' });
  // Pushing into the array goes past xUpdate, so the ticket has to be saved explicitly to be there
  // after the restart.
  msgs.push(['me', 'завтра'], ['me', 'Клиент скандальный', 'note']);
  DB.save('ticket', id);
  // A whole day passes, yet "завтра" must still read "завтра" and not be turned into another date.
  vi.setSystemTime(Date.now() + 86_400_000);
  await restart();
  const r = xGet('ticket', id)!;
  expect(r.msgs).toEqual([
    ['c', 'Когда приедет курьер?'],
    ['me', 'завтра'],
    ['me', 'Клиент скандальный', 'note'],
  ]);
  expect(forCustomer(r)).toEqual(r.msgs.slice(0, 2));
  expect(html`${ENT.ticket!.overview!({ ...r })}`.text).not.toContain('скандальный');
});

test('a ticket as it was stored in former days goes on', () => {
  // The clone leaves the demo ticket alone, and pushing the result directly skips the defaults of
  // xCreate. The missing who must be filled in later, along with ai.
  const { who, tags, at, ...former } = structuredClone(TICKETS.find(({ id }) => id === 'T-9915')!);
  TICKETS.push({ ...former, id: 'T-1' } as Ticket);
  xUpdate('ticket', 'T-1', { st: 'closed' });
  expect(xGet('ticket', 'T-1')).toMatchObject({ who: SUPPORT_AI, ai: true, st: 'closed' });
});
