/*
 * Checks that API keys are shown whole just once and run out with their term, and that webhooks
 * take only HTTPS addresses and get the answers to their test events. The helpers work on the
 * topmost dialog: `enter` sets values in the state of its form, `press` clicks in its footer and
 * `wrong` reads the message beside a field. API_KEYS and WEBHOOKS carry over from test to test,
 * and the last test uses the two webhooks that the one before it has made.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { API_KEYS, AUDIT, WEBHOOKS, type Webhook } from '#data';
import { $, $$, closeModal, dateStr, topModal } from '#kit';
import '#record-types/access/api-key.ts';
import { reissueKey } from '#record-types/access/issue-key.ts';
import { sendTest } from '#record-types/access/test-delivery.ts';
import '#record-types/access/webhook.ts';
import { ENT, formOf, META, xCreate, xDelete, xForm, xSet, xUpdate } from '#records';

afterEach(() => {
  // Dialogs can lie on top of each other, so closing one may not be enough.
  while (topModal()) closeModal(true);
  vi.useRealTimers();
});

/**
 * The button has to be the last of its tag in the footer. An earlier one with the same action
 * isn't matched.
 */
const press = (action: string) => $(`[data-a=${action}]:last-of-type`, $('footer', topModal())!)!.click();
const enter = (values: object) => {
  for (const [k, value] of Object.entries(values)) xSet(formOf(topModal()!)!, k, value);
};
const wrong = (k: string) => $(`[data-wrap=${k}] .fh`, topModal())!.textContent;

/** Everything that the page knows and shows. */
const traces = () => JSON.stringify([API_KEYS, [...META], AUDIT, localStorage]) + document.documentElement.outerHTML;

test('a key is shown whole once, when it is made and when it is made anew', async () => {
  // Leaves a gap in the ids. The new key still has to become key5 and not fill it.
  xDelete('apikey', 'key2', { quiet: true });
  xForm('apikey');
  enter({ n: 'Касса', scopes: ['*'] });
  press('xSubmit');
  expect(wrong('scopes')).toContain('Полный доступ * запрещён');
  // The refused form is still open, and the change of `env` alone lets the same scopes through.
  enter({ env: 'test' });
  press('xSubmit');
  await Promise.resolve();

  const [r] = API_KEYS;
  const seen: string[] = [];
  const see = () => {
    const key = $('code', topModal())!.textContent;
    expect(key).toMatch(/^tvk_test_[\da-f]{32}$/);
    // The list keeps the first 12 characters and the last 4. As `tvk_test_` takes 9 of the 12,
    // three digits of the secret part stay readable in front and four at the end.
    expect(r).toMatchObject({ id: 'key5', key: `${key.slice(0, 12)}••••${key.slice(-4)}` });
    closeModal();
    seen.push(key);
  };
  see();
  expect(topModal()).toBeUndefined();
  reissueKey(r);
  press('confirmOk');
  see();
  expect(seen[0]).not.toBe(seen[1]);
  // Looked for after both dialogs are closed, since the markup of an open one would hold the key.
  for (const key of seen) expect(traces()).not.toContain(key);
});

test('a key ends with its term, and begins a new one when it is made anew', () => {
  const r = xCreate('apikey', { n: 'Киоск', env: 'test', exp: '90 дней', scopes: ['read:orders'] });
  const shown = () => String(ENT.apikey!.sub!({ ...r })).includes('срок истёк');
  // With a term of 90 days, a key made 89 days ago still works and one made 91 days ago has run
  // out. The second date stays on the record for the steps below.
  const states = [-89, -91].map((day) => {
    r.created = dateStr(day);
    return shown();
  });
  xUpdate('apikey', r.id, { exp: '1 год' });
  expect([...states, shown()]).toEqual([false, true, false]);
  // Back at 90 days the key would have run out again, so the last check passes only if making it
  // anew has also renewed `created`.
  xUpdate('apikey', r.id, { exp: '90 дней' });
  reissueKey(r);
  press('confirmOk');
  expect(shown()).toBe(false);
});

test('no whole key stands among the demo data', () => {
  for (const { key } of API_KEYS) expect(key).toMatch(/^tvk_(live|test)_[\da-f]{3}••••[\da-f]{4}$/);
});

test('events go only to encrypted addresses, each signed with a key of its own', () => {
  xForm('webhook');
  enter({ url: 'http://example.com/hook' });
  press('xSubmit');
  expect(wrong('url')).toBe('Только HTTPS: события содержат персональные данные');
  // The scheme may be written in capitals; the check doesn't go by case.
  enter({ url: 'HTTPS://example.com/hook' });
  press('xSubmit');
  const other: Webhook = xCreate('webhook', { url: 'https://example.com/other', ev: ['deal.won'] });
  expect(WEBHOOKS.slice(0, 2).map(({ id }) => id)).toEqual(['wh5', 'wh4']);
  expect(new Set(WEBHOOKS.map(({ sec }) => sec)).size).toBe(WEBHOOKS.length);
  expect(other.sec).toMatch(/^tvkwh_[\da-f]{12}$/);
});

test('the answer to a test event counts for the address that it went to', () => {
  // Has to come before the test events are sent, or their delays would run on the real clock.
  vi.useFakeTimers();
  const [quiet, good, changed] = [WEBHOOKS.at(-1)!, WEBHOOKS[0], WEBHOOKS[1]];
  for (const hook of [quiet, good, changed]) sendTest(hook);
  // Both changes fall between sending and answer. Switching a webhook off doesn't cost it the
  // answer, but a new address does: the old answer says nothing about it, so `last` stays at its
  // first value.
  xUpdate('webhook', good.id, { on: false });
  xUpdate('webhook', changed.id, { url: 'https://example.com/new' });
  vi.advanceTimersByTime(900);
  expect(quiet.last).toMatch(/^504, /);
  expect(good).toMatchObject({ on: false, last: expect.stringMatching(/^200, /) });
  expect(changed.last).toBe('ещё не было');
  // Only the 504 is reported as an error; the dropped answer isn't.
  expect($$('.toast.err')).toHaveLength(1);
});
