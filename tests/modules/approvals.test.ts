/*
 * Decides on requests with real clicks and keys, in the queues of finances, dashboard and
 * assistant, and reads the rows and the log. A decided request keeps its place until pointer or
 * focus leaves the queue, and the first test relies on that order: decide, wait, leave, then look
 * for the next request.
 */
import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { APPR_LOG, APPROVALS } from '#data';
import { $, $$ } from '#kit';
import '#kit/styles.css';
import '#assistant/page/ai.ts';
import '#modules/dashboard/dashboard.ts';
import '#modules/finance/finance.ts';
import '#modules/styles.css';
import '#record-types/index.ts';
import '#records/styles.css';
import '#shell/styles.css';
import { xCreate } from '#records';
import { refresh } from '#shell';
import { pause } from '../page/pause.ts';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => start('finance', { tab: 'payments' }));

/**
 * The first word of each row: the name of its button while it waits, and the decision afterwards.
 */
const states = () => $$('.appr > .row').map((row) => row.textContent!.trim().split(/\s+/)[0]);

test.each([
  ['finance', 'payments', 'Согласовать', 'Согласовано'],
  ['dashboard', null, 'Согласовать', 'Согласовано'],
  ['ai', 'decisions', 'Одобрить', 'Одобрено'],
])(
  'who clicks or presses Enter twice in the queue of %s, tab %s, decides on one request',
  async (route, tab, yes, done) => {
    start(route, { tab });
    const before = states();
    const button = page.getByRole('button', { name: yes }).first();
    button.element().scrollIntoView({ block: 'center' });
    // Kept from before the click, to see what lies at that spot afterwards.
    const { left, top, width, height } = button.element().getBoundingClientRect();
    await button.click();
    // Not even a slow second click finds another request there.
    await pause();
    expect(states()).toEqual(before.with(0, done));
    // The spot still belongs to the first request, so a second click there can't reach another.
    expect(document.elementFromPoint(left + width / 2, top + height / 2)!.closest('.appr')).toBe($('.appr'));
    // Leaving the queue lets the decided row go, and the others move up by one.
    await userEvent.hover($('h1')!);
    await expect.poll(states).toEqual(before.slice(1));

    // The same by keyboard, where the focus holds the row and Tab lets it go.
    $('.appr .pri')!.focus();
    for (let i = 0; i < 2; i++) {
      await userEvent.keyboard('{Enter}');
      await pause();
    }
    expect(states()).toEqual(before.slice(1).with(0, done));
    await userEvent.keyboard('{Tab}');
    await expect.poll(states).toEqual(before.slice(2));
  },
);

test('requests are decided one by one until none is left', async () => {
  const [first, ...others] = APPROVALS.map(({ t }) => t);
  const decided = () => APPR_LOG.map(({ t, dec, reason }) => [t, dec, reason]);
  await page.getByRole('button', { name: 'Подробнее' }).first().click();
  await page.getByRole('dialog').getByRole('button', { name: 'Отклонить' }).click();
  await page.getByLabelText('Причина').selectOptions('Другое');
  // The spaces around the comment must not get into the log, where it follows the chosen reason
  // after a colon.
  await page.getByLabelText('Комментарий автору').fill(' Дорого ');
  await page.getByRole('dialog', { name: 'Отклонить запрос' }).getByRole('button', { name: 'Отклонить' }).click();
  expect(decided()[0]).toEqual([first, 'no', 'Другое: Дорого']);
  expect($('.modal')).toBeNull();

  for (const t of others) {
    await page.getByRole('button', { name: 'Согласовать' }).first().click();
    // The log has the latest decision first.
    expect(decided()[0]).toEqual([t, 'ok', '']);
  }
  await userEvent.hover($('h1')!);
  // Null comes out only when the empty state is in sight and no request is left. Until then it is
  // false, undefined or a row, and the poll goes on.
  await expect.poll(() => $('#view .empty b')?.checkVisibility() && $('.appr')).toBeNull();
  expect($('#side [data-r=finance] .cnt')).toBeNull();
});

test('a request that nobody has decided on says that its day is over', () => {
  xCreate('approval', {
    t: 'Новые кофемашины',
    type: 'Расход',
    sum: 500_000,
    biz: 'cafe',
    due: 'вчера',
    why: 'Старые сломаны',
  });
  // Draws the queue with the new request, whose day is already over when it is made.
  refresh();
  expect(words($('.appr .end'))).toMatch(/, срок истёк вчера$/);
});
