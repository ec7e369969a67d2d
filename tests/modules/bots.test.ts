/*
 * Tests trading bots, and above all the emergency stop, through buttons, keys, the command palette
 * and direct calls of actions. The stop is S.kill together with the on flag of each bot, so tests
 * look at the data and at the switches drawn from it. Stopping takes two steps, a button and a
 * question, while the release on the page takes one; neither release nor restart may set a bot
 * going. Records are reset before each test, and the demo bots are copied while the module loads,
 * for tests that imitate a fresh start.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { AUDIT, BOTS, MKT, ORDERS_T, PERMS, POSITIONS } from '#data';
import { $, $$, A, addDays, FN, parseNum, refill, S, usd, usdc } from '#kit';
import '#kit/styles.css';
import '#modules/dashboard/dashboard.ts';
import '#modules/styles.css';
import '#modules/trading/trading.ts';
import { DB, XS } from '#records';
import '#records/styles.css';
import { cmdItems, go, liveTick, portfolioValue } from '#shell';
import '#shell/styles.css';
import { pause } from '../page/pause.ts';
import { text } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const demo = structuredClone(BOTS);

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  start('trading', { tab: 'bots' });
});
afterEach(() => {
  XS.asRole = null;
});

const click = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
const running = () => BOTS.filter(({ on }) => on).length;
const switches = () => $$('.bot [role=switch]').map((el) => el.ariaChecked === 'true');
const said = () => $$('.toast p').at(-1)!.textContent;

/**
 * The second click answers the question that the first one opens; until then the bots run on.
 */
async function stop(): Promise<void> {
  await click('Стоп-кран');
  await click('Остановить ботов');
}

test('what one needs to send money to an account is on the clipboard', async () => {
  // The real clipboard is replaced, so the test needs no permission of the browser and can read
  // what was written.
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  go('trading', 'accounts');
  $('[data-a=copy]')!.click();
  expect(write).toHaveBeenCalledWith(expect.stringMatching(/^Binance, счёт \d+, владелец ООО/));
  await expect.poll(said).toBe('Реквизиты для пополнения скопированы');
});

test('the reset of the demo data brings back bots, positions and orders, and releases the stop', async () => {
  // Copies, because the arrays and their objects are changed in place, and a plain reference would
  // change along with them.
  const desk = () => structuredClone([BOTS, POSITIONS, ORDERS_T]);
  const first = desk();
  await stop();
  // The second round shows that a reset doesn't hand out its own stored objects: otherwise the
  // changes of the first round would come back with it.
  for (let i = 0; i < 2; i++) {
    POSITIONS[0].qty++;
    POSITIONS.pop();
    ORDERS_T.length = 0;
    DB.reset();
    expect([S.kill, desk()]).toEqual([false, first]);
  }
});

test('the stop takes back what bots have ordered, not what people have, and the log tells of it', async () => {
  await stop();
  // The one order left has no bot, so a person placed it. Four bots were running of the five,
  // hence the four in the log.
  expect(ORDERS_T.map(({ k, bot }) => [k, bot])).toEqual([['TSLA', undefined]]);
  expect(AUDIT[0]).toMatchObject({ what: 'Остановил всех торговых ботов', obj: '4 бота', sev: 'warn' });
});

test('a restart and the turn of the day start no bot that was stopped, and release no stop', async () => {
  const states = () => [S.kill, BOTS.map(({ on }) => on)];
  // Puts bots and stop back to what a freshly loaded page would have. What the test finds
  // afterwards must then come from what was stored, not from memory that survived.
  const again = () =>
    restart(() => {
      refill(BOTS, structuredClone(demo));
      S.kill = false;
    });
  $('.bot [role=switch]')!.click();
  await again();
  // The fourth bot was off from the beginning; the first is the one just switched off.
  expect(states()).toEqual([false, [false, true, true, false, true]]);
  await stop();
  await again();
  vi.setSystemTime(addDays(new Date(), 1));
  DB.newDay();
  expect(states()).toEqual([true, Array(5).fill(false)]);
  DB.reset();
  expect([S.kill, BOTS]).toEqual([false, demo]);
  vi.useRealTimers();
  // The records have moved on to tomorrow, so they are brought back to the real day once the clock
  // is right.
  DB.newDay();
});

test('the palette releases the stop only after a question', async () => {
  await stop();
  const release = cmdItems().find(({ label }) => label === 'Снять стоп-кран')!;
  release.run();
  // Running the command has merely opened the question, so the stop still holds.
  expect([S.kill, text('.modal h2')]).toEqual([true, 'Снять стоп-кран?']);
  await userEvent.click($('.modal [data-a=confirmOk]')!);
  await expect.poll(() => [S.kill, running()]).toEqual([false, 0]);
  expect(cmdItems()).not.toContainEqual(expect.objectContaining({ label: release.label }));
});

test('the stop holds everywhere until it is released, and no bot starts by itself after that', async () => {
  expect(running()).toBe(4);
  await stop();
  expect([running(), switches().includes(true)]).toEqual([0, false]);
  expect(text('.band')).toContain('все боты остановлены');
  $('.bot [role=switch]')!.focus();
  await userEvent.keyboard(' ');
  // The key reaches the switch, but the stop refuses it: data and switch both stay off, and a
  // message says why.
  expect([said(), running(), switches()[0]]).toEqual(['Сначала снимите стоп-кран', 0, false]);
  // The second half of a double click doesn't ask whether to stop the bots again.
  await userEvent.dblClick($('[data-a=killOff]')!);
  expect([S.kill, $('.modal'), $('.band'), running()]).toEqual([false, null, null, 0]);
  $('.bot [role=switch]')!.focus();
  await userEvent.keyboard(' ');
  expect([said(), running(), switches()[0]]).toEqual(['Сетка BTC запущен', 1, true]);
  go('dashboard');
  expect(text('.widgets')).toContain('Ботов в работе: 1 из 5');
});

test.each([
  ['trading', 'bots', 'newBot'],
  ['trading', 'risk', 'killOff'],
  ['dashboard', undefined, 'killOff'],
])(
  'Enter pressed once too often undoes no stop, nor its release, and Tab goes on from there: %s %s',
  async (route, tab, next) => {
    go(route, tab);
    // The first Enter opens the question and the second must not answer it. In the loop, after a
    // pause, one Enter confirms and the next must not release the stop; the second round shows
    // that even a later Enter doesn't.
    $$('#view [data-a=killAll]').at(-1)!.focus();
    await userEvent.keyboard('{Enter}{Enter}');
    expect(S.kill).toBe(false);
    for (let i = 0; i < 2; i++) {
      await pause();
      await userEvent.keyboard('{Enter}{Enter}');
      expect(S.kill).toBe(true);
    }
    await userEvent.tab();
    expect((document.activeElement as HTMLElement).dataset.a).toBe(next);
    // The action is called directly while the stop is active: there is nothing left to stop, so no
    // question may open.
    A.killAll!(document.body);
    expect($('.modal')).toBeNull();
    $('[data-a=killOff]')!.focus();
    await userEvent.keyboard('{Enter}{Enter}');
    expect([S.kill, $('.modal')]).toEqual([false, null]);
  },
);

test('a bot whose dialog was open when the bots were stopped waits until it is switched on', async () => {
  await click('Новый бот');
  await page.getByLabelText('Капитал, $').fill('-5');
  await click('Запустить бота');
  expect([$('.modal .field.err')!.textContent, BOTS.length]).toEqual([expect.stringContaining('Не меньше 0'), 5]);
  await page.getByLabelText('Капитал, $').fill('12 500,5');
  // Stands for a stop that arrives while the form is open. The form has to survive the question,
  // as its own button is pressed right after that.
  A.killAll!(document.body);
  await click('Остановить ботов');
  await click('Запустить бота');
  expect(said()).toBe('Бот создан, но не запущен: активен стоп-кран');
  expect(BOTS[5]).toMatchObject({ n: 'Сетка BTC', strat: 'Сеточная торговля, 40 уровней', alloc: 12_500.5, on: false });
  await click('Снять стоп-кран');
  expect(BOTS[5].on).toBe(false);
});

test('what is set of a bot is kept, an empty capital as it was', async () => {
  const settings = () => $$('.bot [data-a=newBot]')[1].click();
  settings();
  await page.getByLabelText('Капитал, $').fill('');
  await page.getByLabelText('Нижняя граница, $').fill('150.5');
  await click('Сохранить');
  // The emptied field leaves the capital of 200 000 alone, and saving doesn't switch the bot off.
  expect(BOTS[1]).toMatchObject({ alloc: 200_000, on: true });
  settings();
  // Typed with a point, shown with a comma: the value has been through the number and back.
  await expect.element(page.getByLabelText('Нижняя граница, $')).toHaveValue('150,5');
});

test('the strategy of a grid names its limits, and changes only with them', async () => {
  const save = async (field: string, value: string) => {
    $('.bot [data-a=newBot]')!.click();
    await page.getByLabelText(field).fill(value);
    await click('Сохранить');
    return BOTS[0].strat;
  };
  // Saving another field must leave the text of the strategy as it is. With a new lower limit it
  // is written anew, in thousands: 95 500 becomes 95,5.
  expect(await save('Капитал, $', '300 000')).toBe('Сеточная торговля 98–110 тыс');
  expect(await save('Нижняя граница, $', '95 500')).toBe('Сеточная торговля 95,5–110 тыс');
});

test('the limits of a bot fit its market until somebody sets them, and have to make sense', async () => {
  const limits = () => ['Нижняя граница, $', 'Верхняя граница, $'].map((name) => page.getByLabelText(name));
  const values = () => limits().map((field) => parseNum((field.element() as HTMLInputElement).value));
  await click('Новый бот');
  expect(values()).toEqual([98_000, 110_000]);
  for (const { k, sym, px } of Object.values(MKT)) {
    await page.getByLabelText('Инструмент').selectOptions(sym);
    const [low, high] = values();
    // The key of the market stands on both sides so that a failure names the market concerned.
    expect([k, low < px && px < high]).toEqual([k, true]);
  }
  await limits()[0].fill('700');
  await page.getByLabelText('Инструмент').selectOptions('ETH/USDT');
  // The lower limit was typed, so it stays at 700 when the instrument changes; the upper one was
  // not touched and follows the new market.
  expect(values()).toEqual([700, 4120]);
  await limits()[1].fill('699');
  await page.getByLabelText('Уровней сетки').fill('2,5');
  await click('Запустить бота');
  // Two fields are wrong: the upper limit of 699 lies below the lower one of 700, and 2,5 is no
  // whole number of levels. No sixth bot is made.
  expect([$$('.modal .field.err').length, BOTS.length]).toEqual([2, 5]);
});

test.each(['read', 'none'] as const)('with the right "%s" nobody changes a bot', async (level) => {
  await click('Новый бот');
  // The place of a level in the list is the number of the role that has it. The role changes after
  // the form is open, so the refusal has to come from the action, not from a missing button.
  XS.asRole = PERMS.Трейдинг.indexOf(level);
  await click('Запустить бота');
  FN.botToggle!(false, $('.bot [role=switch]')!);
  expect([BOTS.length, running()]).toEqual([5, 4]);
  // Whoever sees the bots may stop them.
  A.killAll!(document.body);
  expect(!!$('.modal')).toBe(level === 'read');
  if (level === 'none') return;
  await click('Остановить ботов');
  // After the stop, this role finds no switch and no enabled button on a bot, and no enabled
  // release. The direct call below shows that the action itself refuses too.
  expect([running(), $$('[data-a=killOff]:enabled, .bot :is([role=switch], button:enabled)')]).toEqual([0, []]);
  A.killOff!(document.body);
  expect(S.kill).toBe(true);
});

test('the figure, the ring and the end of the line show what the portfolio is worth, at every tick', async () => {
  go('trading', 'portfolio');
  await expect.poll(() => $('.donut .big')).not.toBeNull();
  // One that is large enough to be seen in short figures.
  POSITIONS[0].qty += 10;
  for (let i = 0; i < 3; i++) {
    liveTick();
    const worth = usdc(portfolioValue());
    // Nothing is awaited after the tick, so both places have to be redrawn within it, from the
    // same value.
    expect([$('.kpi .value')!.textContent, $('.donut .big')!.textContent]).toEqual([worth, worth]);
  }
  // End moves to the last point of the line, whose tooltip must give the present value.
  $('.c8 [role=slider]')!.focus();
  await userEvent.keyboard('{End}');
  expect($('#tt')!.textContent).toContain(usd(portfolioValue(), 0));
  expect(text('.shares')).toContain('Крипто, 34%');
  POSITIONS[0].qty -= 10;
});
