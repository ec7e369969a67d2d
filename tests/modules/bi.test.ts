/*
 * Checks that the figures of the dashboards agree with each other, and that own widgets are made,
 * kept and deleted as expected. Figures are read back from the page as text and turned into
 * numbers by amount and column, so the tests compare what a person would see. The choices of
 * range, business and tab live in S: a test sets them there and calls refresh, or uses the
 * controls. Own widgets are stored for each role under the name widgets, which some tests write
 * directly before opening the builder tab.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { BIZ, BIZ_BY, ROLES } from '#data';
import { $, $$, S, seriesColor, sum } from '#kit';
import '#kit/styles.css';
import '#modules/bi/bi.ts';
import '#modules/styles.css';
import '#record-types/business.ts';
import { DB, demoValue, XS } from '#records';
import '#records/styles.css';
import { go, refresh } from '#shell';
import '#shell/styles.css';
import { pause } from '../page/pause.ts';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => {
  DB.reset();
  start('bi', { tab: 'dash', cop: false, biRange: 30, biBiz: 'all' });
});
afterEach(() => {
  XS.asRole = null;
  vi.useRealTimers();
});

const panelOf = (title: string) => $$('#pane .panel').find((el) => $('h3', el)?.textContent.startsWith(title))!;
const titles = () => $$('#pane .panel h3').map(words);
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();

const UNITS: Record<string, number> = { тыс: 1e3, млн: 1e6, млрд: 1e9 };

/** The number behind "1,84 млрд ₽". */
function amount(text: string): number {
  // Spaces group the digits and a comma marks the fraction. The example gives 1.84 times 1e9;
  // without a unit, as in "612 000 ₽", the factor is 1.
  const [, digits, unit] = /([\d\s,]+\d|\d)\s*(тыс|млн|млрд)?/.exec(text)!;
  return Number(digits.replace(/\s/g, '').replace(',', '.')) * (UNITS[unit] ?? 1);
}

/** The numbers in a column of a panel's table. */
const column = (title: string, place: number) =>
  $$(`tbody td:nth-child(${place})`, panelOf(title)).map((cell) => amount(cell.textContent));

test.each([7, 30, 90, 365] as const)('what %i days have brought is the same wherever it stands', (range) => {
  S.biRange = range;
  for (const biz of ['all', 'retail', 'tech']) {
    S.biBiz = biz;
    refresh();
    const total = amount(words($('.kpi .value')!));
    // Figures are shown rounded, so they are compared by their ratio, which may be off by less
    // than 0.005.
    const isTotal = (value: number) => expect(value / total).toBeCloseTo(1, 2);
    isTotal(sum(column('Выручка по бизнесам', 2)));
    // What stands before the first comma with a space is dropped, so that a number there is not
    // taken for the sum. A decimal comma has no space after it and survives.
    isTotal(amount($('.panel-head p', panelOf('Выручка по бизнесам'))!.textContent.split(', ').slice(1).join()));
    const [retail] = column('Выручка по бизнесам', 2);
    expect(sum(column('Продажи по городам', 2)) / retail).toBeCloseTo(1, 2);
    expect(sum(column('Каналы продаж', 2))).toBe(100);
  }
});

test('a quarter has a point for each week, a year one for each month', async () => {
  for (const [range, points] of [
    ['90 дней', '13'],
    ['Год', '12'],
  ]) {
    await page.getByRole('radio', { name: range, exact: true }).click();
    const slider = () => $('[role=slider]', panelOf('Выручка по бизнесам'))!;
    await expect.poll(() => slider().ariaValueMax).toBe(points);
  }
});

test('one business is shown alone in its own colour; that of the whole application comes first', async () => {
  const shown = () => $$('.trace', panelOf('Выручка по бизнесам')).map((line) => line.getAttribute('stroke'));
  // A colour belongs to the place in BIZ, so logistics keeps colour 2 when shown alone.
  const all = BIZ.map((_, i) => seriesColor(i));
  await expect.poll(shown).toEqual(all);
  const choice = $<HTMLSelectElement>('#biBiz')!;
  choice.focus();
  await userEvent.selectOptions(choice, 'logistics');
  expect(shown()).toEqual([seriesColor(2)]);
  expect(document.activeElement).toBe(choice);
  // A business chosen for the whole application leaves one option here, without overwriting the
  // own choice: logistics is back when it is lifted.
  S.biz = 'cafe';
  refresh();
  expect([shown(), choice.value, choice.length]).toEqual([[seriesColor(3)], 'cafe', 1]);
  S.biz = 'all';
  refresh();
  expect([shown(), choice.value]).toEqual([[seriesColor(2)], 'logistics']);
  // Once it is gone, all others are there again.
  const [gone] = BIZ.splice(2, 1);
  delete BIZ_BY.logistics;
  refresh();
  expect([shown().length, choice.value]).toEqual([BIZ.length, 'all']);
  // Put back at its old place, since the colours go by position and later tests share these lists.
  BIZ.splice(2, 0, gone);
  BIZ_BY.logistics = gone;
});

test('a business without revenue has no charts full of zeros', () => {
  // Known to BIZ_BY alone, which is enough for the choice to count. Its revenue of 0 has to give a
  // message instead of charts.
  BIZ_BY.fit = { ...BIZ[0], id: 'fit', rev: 0 };
  S.biBiz = 'fit';
  refresh();
  expect(words($('#pane')!)).toContain('Выручки ещё нет');
  expect(words($('#pane')!)).not.toContain('+11,8%');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  $('[data-a=biAsk]')!.click();
  vi.advanceTimersByTime(1100);
  expect(words($('#biAnswer')!)).toMatch(/Выручки ещё нет$/);
  delete BIZ_BY.fit;
});

test('a panel shows its table until the person wants the chart again', async () => {
  const seen = () => ['.hbars', 'table'].map((part) => $(part, panelOf('Продажи по городам'))!.checkVisibility());
  expect(seen()).toEqual([true, false]);
  await press('Таблица: Продажи по городам');
  // Another range redraws the panel, and the table has to stay open through it. Enter then works
  // because the focus is still on the button.
  S.biRange = 7;
  refresh();
  expect(seen()).toEqual([false, true]);
  expect($$('#pane table').filter((el) => el.checkVisibility())).toHaveLength(2);
  await userEvent.keyboard('{Enter}');
  expect(seen()).toEqual([true, false]);
});

test('of two questions the last is answered, and none once the person has left', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const ask = (text: string) => {
    const field = $<HTMLInputElement>('#biQuestion')!;
    field.value = text;
    field.focus();
    return userEvent.keyboard('{Enter}');
  };
  const answer = () => $$('#biAnswer h3').map(words);
  await ask('первый');
  vi.advanceTimersByTime(800);
  await ask('<b>второй</b>');
  // By now 1600 ms have passed since the first question, more than the 1100 an answer needs, so it
  // must have given way to the second. That one is due within the next 300 ms.
  vi.advanceTimersByTime(800);
  expect(answer()).toEqual(['Mirel думает…']);
  vi.advanceTimersByTime(300);
  expect(answer()).toEqual(['Ответ: <b>второй</b>']);
  refresh();
  expect([answer(), $<HTMLInputElement>('#biQuestion')!.value]).toEqual([['Ответ: <b>второй</b>'], '<b>второй</b>']);
  await ask(' ');
  vi.advanceTimersByTime(1100);
  expect(answer()).toEqual(['Ответ: выручка по городам за 30 дней']);
  await ask('третий');
  go('bi', 'builder');
  go('bi', 'dash');
  vi.advanceTimersByTime(2000);
  expect(answer()).toEqual([]);
});

test('an answer put on the own dashboard keeps its figures', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  S.biBiz = 'tech';
  refresh();
  $('[data-a=biAsk]')!.click();
  vi.advanceTimersByTime(1100);
  const values = $$('#biAnswer .hbars b').map(words);
  expect(words($('#biAnswer .panel-head p')!)).toContain('Tarvik Tech');
  S.biBiz = 'all';
  refresh();
  // Clicked twice, the answer still has to be kept once, and with the figures of tech although all
  // businesses are chosen by now.
  await userEvent.dblClick($('[data-a=biKeep]')!);
  go('bi', 'builder');
  expect(titles()).toEqual(['Выручка по городам', 'Новые клиенты по месяцам', 'Выручка по городам']);
  const [shop, , own] = $$('#pane .panel');
  expect($$('.hbars b', own).map(words)).toEqual(values);
  const owners = [shop, own].map((panel) => words($('.panel-head p', panel)!).split('.')[0]);
  expect(owners).toEqual(['Tarvik Retail', 'Tarvik Tech']);
});

test('a widget is made by keyboard and kept, for each role its own', async () => {
  await press('Новый дашборд');
  expect(S.tab).toBe('builder');
  // Two steps to the right reach the ring chart, which .donut confirms below. The choice of type
  // has to hold the focus when the dialog opens.
  await userEvent.keyboard('{ArrowRight}{ArrowRight}');
  await userEvent.selectOptions(page.getByLabelText('Метрика'), 'Расходы');
  await userEvent.selectOptions(page.getByLabelText('Разрез'), 'Бизнес');
  await userEvent.keyboard('{Control>}{Enter}{/Control}');
  const owners = ['Выручка по городам', 'Новые клиенты по месяцам', 'Расходы по бизнесам'];
  expect(titles()).toEqual(owners);
  expect($('.donut', panelOf('Расходы'))).not.toBeNull();

  // Another role has its own set: it lacks the new widget, and what it deletes is still there for
  // the first role.
  XS.asRole = 4;
  refresh();
  expect(titles()).toEqual(owners.slice(0, 2));
  // The second half of a double click spares the next one.
  await userEvent.dblClick($('[data-a=biDel]')!);
  expect(titles()).toEqual(owners.slice(1, 2));
  $('[data-a=biDel]')!.click();
  expect(titles()).toEqual([]);

  XS.asRole = null;
  refresh();
  expect(titles()).toEqual(owners);
});

test('own widgets tell of revenue and orders what the dashboards tell', () => {
  const [revenue, orders] = $$('.kpi .value').map((el) => amount(words(el)));
  const shares = column('Каналы продаж', 2);
  const widget = (metric: string, dim: string) => ({ id: metric + dim, type: 'bar', src: '1С: финансы', metric, dim });
  const own = ['Выручка', 'Заказы'].flatMap((metric) => ['Месяц', 'Бизнес', 'Канал'].map((dim) => widget(metric, dim)));
  demoValue('widgets', {}).set({ [ROLES[0]]: own });
  go('bi', 'builder');
  for (const [metric, total] of [
    ['Выручка', revenue],
    ['Заказы', orders],
  ] as const) {
    const isTotal = (value: number) => expect(value / total).toBeCloseTo(1, 2);
    // The last month alone has to equal the dashboard's total for 30 days, while businesses and
    // channels have to be summed to reach it.
    isTotal(column(`${metric} по месяцам`, 2).at(-1)!);
    isTotal(sum(column(`${metric} по бизнесам`, 2)));
    isTotal(sum(column(`${metric} по каналам`, 2)));
  }
  expect(column('Заказы по каналам', 2).map((value) => Math.round((value / orders) * 100))).toEqual(shares);
});

test('a line of names is another chart than their bars, and names every point', async () => {
  const widget = (type: string) => ({ id: type, type, src: '1С: финансы', metric: 'Расходы', dim: 'Бизнес' });
  demoValue('widgets', {}).set({ [ROLES[0]]: [widget('line'), widget('bar')] });
  go('bi', 'builder');
  await expect.poll(() => $('#pane .trace')).not.toBeNull();
  const [line, bars] = $$('#pane .panel');
  expect([$$('.end', line).length, $$('text[text-anchor=middle]', line).length]).toEqual([BIZ.length, BIZ.length]);
  expect([$$('.hbars', line).length, $$('.hbars', bars).length]).toEqual([0, 1]);
});

test('a widget that goes leaves the others as they were', () => {
  go('bi', 'builder');
  const [, clients] = $$('#pane .panel');
  $('[data-a=tblToggle]', clients)!.click();
  const before = words($('table', clients)!);
  $('[data-a=biDel]')!.click();
  // This asks for the very same element, so the redraw has to keep the panel and not build it
  // anew.
  expect($$('#pane .panel')[0]).toBe(clients);
  expect([words($('table', clients)!), $('table', clients)!.checkVisibility()]).toEqual([before, true]);
});

test('a deleted widget comes back to its place, and the focus is on no other bin', async () => {
  go('bi', 'builder');
  // The last test may have ended with the same key.
  await pause();
  const before = titles();
  $('[data-a=biDel]')!.focus();
  await userEvent.keyboard('{Enter}');
  expect(titles()).toEqual(before.slice(1));
  // On another bin a repeated Enter would delete one more widget; on the body the place in the
  // page would be lost.
  expect(document.activeElement!.matches('[data-a=biDel], body')).toBe(false);
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(titles()).toEqual(before);
});

test('what another window has made of the widgets stays', async () => {
  go('bi', 'builder');
  const own = (id: string) => ({ id, type: 'kpi', src: '1С: финансы', metric: 'Расходы', dim: 'Канал' });
  // Changes the stored widgets without a redraw, as another window would. The click then hits the
  // bin of a widget that is no longer stored and must delete neither a nor b.
  demoValue('widgets', {}).set({ [ROLES[0]]: [own('a'), own('b')] });
  // This one still shows those from before, of which the other has deleted both.
  $('[data-a=biDel]')!.click();
  expect(titles()).toEqual(['Расходы по каналам', 'Расходы по каналам']);
  $('#pane .connect')!.click();
  await userEvent.keyboard('{Control>}{Enter}{/Control}');
  // Two from the other window and the new one: adding starts from what is stored, not from what
  // was shown.
  expect(titles()).toHaveLength(3);
  DB.reset();
  refresh();
  expect(titles()).toEqual(['Выручка по городам', 'Новые клиенты по месяцам']);
});
