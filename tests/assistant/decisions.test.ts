/*
 * Tests what happens to the proposals of the assistant's agents once people approve, reject or
 * undo them. Each test starts from reset demo data and a freshly rendered decisions tab, then
 * either clicks the real buttons or calls the action handlers directly. The outcome is read in up
 * to three places: the list that proposals() returns, the records that the decision should have
 * changed, and the text on the screen. Role, permissions and the kill switch are shared state that
 * tests change in place, so they are put back after each test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { APPR_LOG, APPROVALS, AUDIT, BOTS, DELIVS, GSHIFTS, type Order, PERMS, PO, TASKS, WTASKS } from '#data';
import { $, $$, A, addDays, closeModal, element, html, parseRu, S, sameDay } from '#kit';
import '#kit/styles.css';
import { proposals, waitingProposals } from '#assistant/decisions/queue.ts';
import '#assistant/page/ai.ts';
import '#modules/index.ts';
import '#modules/styles.css';
import { switchBot } from '#modules/trading/bots/bots.ts';
import { apprDone } from '#record-types/approvals/decide.ts';
import '#record-types/index.ts';
import { DB, XS, xCreate, xGet, xMeta, xOpen, xUpdate } from '#records';
import '#records/styles.css';
import { renderApp } from '#shell';
import '#shell/styles.css';
import { pause } from '../page/pause.ts';
import { restart } from '../records/restart.ts';

/**
 * Positions in the lists of levels that PERMS keeps for each module, and also the values that
 * XS.asRole takes.
 */
const [HEAD, ANALYST] = [2, 4];
const perms = structuredClone(PERMS);

beforeAll(() => DB.init());
beforeEach(() => {
  DB.reset();
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route: 'ai', tab: 'decisions', biz: 'all', logged: true });
  renderApp();
});
afterEach(() => {
  // One close may uncover another dialog, so this goes on until none is left. It relies on
  // closeModal removing the element at once, otherwise the loop wouldn't end.
  while ($('.modal')) closeModal(true);
  XS.asRole = null;
  // Cloned anew each time: tests write into the lists inside PERMS, and without the clone the next
  // such write would spoil the saved copy as well.
  Object.assign(PERMS, structuredClone(perms));
  S.kill = false;
});

const button = (name: string) => page.getByRole('button', { name });
const states = () => Object.fromEntries(proposals().map(({ id, st }) => [id, st]));
/**
 * Calls the handler with a detached element that carries just the id. That works for proposals
 * without a button on the screen, and goes past the handling of double clicks on the page.
 */
const press = (action: string, id: string) => A[action]!(element(html`<i data-id="${id}"></i>`));
const figure = (name: string) =>
  $$('.kpi')
    .find((el) => el.textContent.includes(name))!
    .querySelector('.value')!.textContent;

test('a double click approves one proposal, which becomes one order that waits for its approval', async () => {
  // A shallow copy, because PO itself grows. The new order is then found by identity, wherever in
  // the list it was put.
  const before = [...PO];
  const [waited, events] = [waitingProposals(), S.events.length];
  await button('Одобрить').first().click();
  // The next proposal has come beneath the pointer.
  for (const next of $$('.appr:first-child button'))
    next.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 2 }));
  // The clicks above hit all buttons of the card that moved up, with detail 2 as in the second
  // half of a double click. Had the rejecting one reacted, its dialog would be open now.
  expect($('.modal')).toBeNull();
  const made = PO.filter((order) => !before.includes(order));
  // The sum follows from the one line: 300 pieces at 9800 make 2 940 000.
  expect(made).toMatchObject([{ st: 'appr', wh: 'Москва', sum: 2_940_000, lines: [{ q: 300, p: 9800 }] }]);
  // One proposal fewer waits, while the number of events stays as it was.
  expect([waitingProposals(), S.events.length]).toEqual([waited - 1, events]);
  expect(AUDIT[0].what).toBe('Одобрил предложение Mirel');
  await expect.poll(() => $('#view')!.textContent).toContain(`создан заказ ${made[0].id}`);
});

test('Enter pressed twice decides once, also where the next proposal has got the focus', async () => {
  const waited = waitingProposals();
  $<HTMLElement>('[data-a=aidOk]')!.focus();
  await userEvent.keyboard('{Enter}{Enter}');
  // Gives a second decision time to happen, so that a late one would still be counted below.
  await pause();
  expect(waitingProposals()).toBe(waited - 1);
});

test('a decision outlives a restart, and only a reset of the demo data takes it and its order back', async () => {
  const orders = PO.length;
  press('aidOk', 'ad1');
  await restart();
  expect([states().ad1, PO.length]).toEqual(['ok', orders + 1]);
  // Neither button does anything to a decided proposal: no second order is made, and no dialog
  // asks for the reason of a rejection.
  press('aidOk', 'ad1');
  press('aidNo', 'ad1');
  expect([PO.length, $('.modal')]).toEqual([orders + 1, null]);
  DB.reset();
  expect([states().ad1, PO.length]).toEqual(['wait', orders]);
});

test('a decision about a day’s deliveries holds for that day, and stays on the list', () => {
  // Returns a list since the same id can stand in proposals() twice, once for each day. states()
  // would keep just the last of them.
  const decided = () => proposals().flatMap(({ id, st }) => (id === 'ad4' ? [st] : []));
  press('aidOk', 'ad4');
  press('aidOk', 'ad1');
  expect(decided()).toEqual(['ok']);
  // Without fake timers this changes the date alone, so real timers go on running.
  vi.setSystemTime(addDays(new Date(), 1));
  DB.newDay();
  // The new day brings a waiting ad4 in front of the decided one, whereas ad1 isn't tied to a day
  // and stays approved.
  expect([decided(), states().ad1]).toEqual([['wait', 'ok'], 'ok']);
  vi.useRealTimers();
  // Brings the data back to the real day after the clock has been restored.
  DB.newDay();
});

test('an approved discount stands in the history of its deal, and what the program has no records for becomes a task', () => {
  press('aidOk', 'ad2');
  expect(xMeta('deal', 'D-1042').h[0].text).toContain('скидка 7%');
  press('aidOk', 'ad3');
  const { t, who } = proposals().find(({ id }) => id === 'ad3')!;
  expect(TASKS[0]).toMatchObject({ t, who, st: 'todo' });
});

test.each([
  ['aidOk', 'ok', 'ok', 1],
  ['aidNo', 'no', 'rej', 0],
] as const)('what people also ask approval for is decided once, wherever that is: %s', (action, dec, st, tasks) => {
  // The approval ap4 and the proposal ad3 are one request seen from two places. Its title is read
  // now because ap4 leaves APPROVALS once it is decided.
  const { t } = APPROVALS.find(({ id }) => id === 'ap4')!;
  const before = TASKS.length;
  const decide = [
    () => {
      press(action, 'ad3');
      // Approving opens no dialog, hence the optional call; a rejection is completed by this
      // button.
      $('.modal .dangerfill')?.click();
    },
    () => apprDone('ap4', dec === 'ok', 'Нет бюджета'),
  ];
  for (const act of decide) {
    act();
    expect([APPROVALS.some(({ id }) => id === 'ap4'), states().ad3, TASKS.length - before]).toEqual([false, st, tasks]);
    expect(APPR_LOG[0]).toMatchObject({ t, dec });
    // Makes ap4 and ad3 wait again, so that the second way starts from the same state and the task
    // count from the same number.
    DB.reset();
  }
});

test('a request has the same outcome when who decides on it doesn’t see the servers that it is about', () => {
  const before = TASKS.length;
  XS.asRole = HEAD;
  PERMS.Серверы[HEAD] = 'none';
  // The role can't see the proposal, yet deciding on ap4 below has to settle it and create its
  // task all the same.
  expect(states()).not.toHaveProperty('ad3');
  apprDone('ap4', true);
  // Back to the role that sees ad3, otherwise its state couldn't be read.
  XS.asRole = null;
  expect([states().ad3, TASKS.length - before]).toEqual(['ok', 1]);
});

test.each(['won', 'lost'] as const)('no discount is given on a deal that is %s', (stage) => {
  xUpdate('deal', 'D-1042', { stage });
  // Counted after the change of stage, so an entry made by that change isn't mistaken for a
  // discount.
  const entries = xMeta('deal', 'D-1042').h.length;
  press('aidOk', 'ad2');
  expect(xMeta('deal', 'D-1042').h).toHaveLength(entries);
  expect(proposals().find(({ id }) => id === 'ad2')!.res).toMatch(/^скидка не понадобилась/);
});

test('a decision leads to what it has made, also later', async () => {
  const opened: unknown[] = [];
  // The replacement notes the arguments and doesn't call the original, so no record opens and
  // covers the next button.
  xOpen.wrap(
    () =>
      (...record) =>
        void opened.push(record),
  );
  press('aidOk', 'ad1');
  await page.getByRole('button', { name: 'Открыть' }).click();
  await page.getByRole('button', { name: /^создан заказ/ }).click();
  expect(opened).toEqual([
    ['po', PO[0].id],
    ['po', PO[0].id],
  ]);
});

test.each([
  ['', 'Нет бюджета'],
  [' Дорого ', 'Нет бюджета: Дорого'],
])('a rejection with the comment "%s" says "%s"', async (comment, result) => {
  await button('Отклонить').first().click();
  await page.getByLabelText('Причина').selectOptions('Нет бюджета');
  await page.getByLabelText('Комментарий для Mirel').fill(comment);
  // Submits the dialog from the keyboard. The comment is trimmed and joined to the reason with a
  // colon; an empty one leaves the reason alone, without a colon.
  await userEvent.keyboard('{Control>}{Enter}{/Control}');
  expect(proposals().find(({ id }) => id === 'ad1')).toMatchObject({ st: 'rej', res: result });
});

test('what an agent has done alone is undone once, and the bot that it stopped trades again', async () => {
  const { bot } = proposals().find((row) => row.id === 'ad7')!;
  const trades = () => BOTS.find(({ id }) => id === bot)!.on;
  const undo = async () => {
    press('aidUndo', 'ad7');
    await page.getByRole('dialog').getByRole('button', { name: 'Запустить бота снова' }).click();
  };
  // While the kill switch is on, confirming must not start the bot, and the proposal must stay
  // "auto" so that it can still be undone later.
  S.kill = true;
  await undo();
  expect([trades(), states().ad7]).toEqual([false, 'auto']);
  S.kill = false;
  const [done, undone] = ['Сделано автономно', 'Отменено людьми'].map(figure);
  await undo();
  expect([trades(), states().ad7]).toEqual([true, 'undone']);
  await expect.poll(() => figure('Отменено людьми')).toBe(String(Number(undone) + 1));
  // Undoing raises one figure and leaves the other: what was undone still counts as done
  // autonomously.
  expect(figure('Сделано автономно')).toBe(done);
  // ad7 has been undone already and ad10 offers nothing to undo, so neither may open a dialog.
  for (const id of ['ad7', 'ad10']) press('aidUndo', id);
  expect($('.modal')).toBeNull();
});

test('a bot that somebody has switched since is not offered to be started again', () => {
  const [row] = proposals().filter(({ bot }) => bot);
  // The bot ends switched off, but the switching itself is enough for the proposal to count as
  // undone.
  for (const on of [true, false]) switchBot(row.bot, on);
  expect(states()[row.id]).toBe('undone');
  press('aidUndo', row.id);
  expect($('.modal')).toBeNull();
});

test('who may only look at the agents decides nothing, unless the role approves what the holding spends', () => {
  const waited = waitingProposals();
  // The dialog is opened with full rights and confirmed after the role has changed, so rights have
  // to be checked again at the confirmation and not just when it opens.
  press('aidNo', 'ad1');
  PERMS.Финансы[ANALYST] = 'read';
  XS.asRole = ANALYST;
  $('.modal')!.querySelector<HTMLElement>('.dangerfill')!.click();
  press('aidOk', 'ad2');
  expect(waitingProposals()).toBe(waited);
  // Full access to Финансы is the one thing that changes here, and it makes the same press count.
  PERMS.Финансы[ANALYST] = 'full';
  press('aidOk', 'ad2');
  expect(waitingProposals()).toBe(waited - 1);
});

const proposal = (id: string) => proposals().find((row) => row.id === id)!;

test('the deliveries that wait go to the courier with a car, but for those that somebody has given out since', () => {
  const waiting = DELIVS.filter(({ st }) => st === 'new');
  expect(proposal('ad4').t).toContain(`Передать ${waiting.length} достав`);
  // These are the records themselves and not copies, so the checks below see what xUpdate and the
  // decision write into them.
  const [taken, ...left] = waiting;
  xUpdate('delivery', taken.id, { cour: 'K-18', st: 'assigned' });
  press('aidOk', 'ad4');
  expect(left.map(({ cour, st }) => [cour, st])).toEqual(left.map(() => ['K-12', 'assigned']));
  expect(taken.cour).toBe('K-18');
  // The result counts the deliveries that were really handed over, one fewer than the proposal
  // promised.
  expect(proposal('ad4').res).toBe(`${left.length} доставки переданы`);
});

test.each([
  [
    'ad4',
    'доставки уже распределены',
    () => DELIVS.forEach(({ id }) => void xUpdate('delivery', id, { cour: 'K-07' })),
  ],
  ['ad4', 'доставки не переданы', () => xUpdate('courier', 'K-12', { st: 'offline' })],
  ['ad5', 'смены уже не нужны', () => xUpdate('osorder', 'АЗ-301', { st: 'closed' })],
  [
    'ad6',
    'смена не назначена',
    () => xCreate('gshift', { ...proposal('ad6').shift, post: 'ПОСТ-01' }, { silent: true }),
  ],
] as const)('%s says what can’t be done any more: %s', (id, why, meanwhile) => {
  meanwhile();
  // Copied after the interfering change, so that a difference can come only from the decision. The
  // proposal still gets a result that tells why nothing was done.
  const now = [DELIVS, GSHIFTS].map((rows) => structuredClone(rows));
  press('aidOk', id);
  expect(proposal(id).res).toContain(why);
  expect([DELIVS, GSHIFTS]).toEqual(now);
});

test('a free guard stands on the post on Saturday instead of the one who can’t', () => {
  const { post, who, date } = proposal('ad6').shift!;
  const onDay = () => GSHIFTS.filter((shift) => sameDay(shift.date, date));
  // getDay counts from Sunday as 0, so 6 is Saturday.
  expect(parseRu(date)!.getDay()).toBe(6);
  expect(onDay().map((shift) => shift.who)).not.toContain(who);
  press('aidOk', 'ad6');
  // The whole list for the post is compared: a shift of the former guard left beside the new one
  // would fail.
  expect(
    onDay()
      .filter((shift) => shift.post === post)
      .map((shift) => shift.who),
  ).toEqual([who]);
});

test('shifts are offered to workers once, here or on the screen of their orders', () => {
  press('aidOk', 'ad5');
  // Counted after the first offer, so the same offer made from the screen of orders must add
  // nothing to the history.
  const entries = xMeta('osorder', 'АЗ-301').h.length;
  expect(xMeta('osorder', 'АЗ-301').h[0].text).toContain('предложил смены');
  press('osOffer', 'АЗ-301');
  expect(xMeta('osorder', 'АЗ-301').h).toHaveLength(entries);
});

test('a wave is broken up as far as its picking hasn’t begun', async () => {
  const wave = proposal('ad9').ids!;
  // Looks the orders up anew on each call and keeps the order of the wave, which lets the lists be
  // compared directly.
  const inState = (st: Order['st']) => wave.filter((id) => xGet('order', id)!.st === st);
  expect(inState('pick')).toEqual(wave);
  const undo = async () => {
    press('aidUndo', 'ad9');
    await page.getByRole('dialog').getByRole('button', { name: 'Расформировать волну' }).click();
  };
  // Worked out before the undo, which removes picking tasks. Orders whose picking task has left
  // "new" must stay in the wave.
  const begun = wave.filter((ref) =>
    WTASKS.some((task) => task.ref === ref && task.kind === 'pick' && task.st !== 'new'),
  );
  await undo();
  expect([inState('pick'), inState('new').length]).toEqual([begun, wave.length - begun.length]);
  // An order that is "new" again must have no picking task left, or it would be picked outside a
  // wave.
  expect(WTASKS.filter(({ ref, kind }) => kind === 'pick' && inState('new').includes(ref))).toEqual([]);
  expect(states().ad9).toBe('undone');

  DB.reset();
  // With the whole wave past picking there is nothing to break up, so the confirmed undo leaves
  // the proposal as it was.
  for (const id of wave) xUpdate('order', id, { st: 'ship' });
  await undo();
  expect(states().ad9).toBe('auto');
});

test('a proposal is there for those who may see the records that it is about', () => {
  PERMS.Закупки[ANALYST] = 'none';
  XS.asRole = ANALYST;
  expect(states()).not.toHaveProperty('ad1');
  // The position of the first role without access to Трейдинг, taken from the data and not fixed
  // here.
  XS.asRole = PERMS.Трейдинг.indexOf('none');
  expect(states()).not.toHaveProperty('ad7');
});

test('when all is decided, the screen says so', async () => {
  for (const { id, st } of proposals()) if (st === 'wait') press('aidOk', id);
  await expect.poll(() => $('#view')!.textContent).toContain('Все решения приняты');
});
