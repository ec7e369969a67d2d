/*
 * Works the marketing screen by button names, labels and keys, and checks what comes of it in
 * CAMPAIGNS or in the drawn view. Real timers return after each test, whether it faked them or
 * not. S.biz and XS.asRole are set directly, so a redraw has to follow before the view shows them.
 * A role is set back to null by the test that chose it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CAMPAIGNS } from '#data';
import { $, $$, closeModal, dateStr, element, FN, html, S } from '#kit';
import '#kit/styles.css';
import '#modules/marketing/marketing.ts';
import '#modules/styles.css';
import '#record-types/content/post.ts';
import '#record-types/marketing/campaign.ts';
import { DB, XS } from '#records';
import '#records/styles.css';
import { go, refresh, renderApp } from '#shell';
import '#shell/styles.css';
import { start } from '../page/start.ts';

beforeEach(() => start('marketing'));
afterEach(() => void vi.useRealTimers());

/**
 * Several buttons may bear the name, and a locator that matches more than one refuses to click;
 * first() settles it.
 */
const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
/**
 * Non-breaking spaces become plain ones, so expected texts can be typed as usual.
 */
const shown = (selector: string) => $$(selector).map((el) => el.textContent.replaceAll('\u00a0', ' '));

test('the figures and the channels follow the business', () => {
  expect(shown('.kpi')[0]).toMatch(/30,2 млн ₽.*из 42,9 млн ₽/s);
  S.biz = 'cafe';
  renderApp();
  expect(shown('.kpi')[0]).toMatch(/1,4 млн ₽.*из 3,2 млн ₽/s);
});

/**
 * Fills only the fields it is given; the others keep what the form offers, such as the channel
 * that the test below expects.
 */
const create = async (values: Record<string, string>) => {
  go('marketing', 'audiences');
  await press(/^Запустить/);
  for (const [label, value] of Object.entries(values)) await page.getByLabelText(label, { exact: true }).fill(value);
  // With force, the click skips the checks on whether the element can be clicked.
  await page.getByLabelText('Лиды').click({ force: true });
  await press('Создать кампанию');
};

test('a quick campaign keeps what was entered and waits for its moderation', async () => {
  const before = CAMPAIGNS.length;
  S.biz = 'cafe';
  // Two years ahead, so the start lies in the future on whatever day the test runs.
  const [name, year] = ['Кофе зимой', new Date().getFullYear() + 2];
  await create({ Название: name, 'Бюджет, ₽': '5 млн', Начало: `${year}-03-01`, Окончание: `${year}-03-09` });
  expect(CAMPAIGNS.length).toBe(before + 1);
  // The new campaign comes first. '5 млн' has been read as 5 000 000, and the dates as days with
  // short months.
  expect(CAMPAIGNS[0]).toMatchObject({
    n: name,
    goal: 'Лиды',
    ch: 'VK Реклама',
    also: ['Яндекс Директ'],
    budget: 5_000_000,
    start: `1 мар ${year}`,
    end: `9 мар ${year}`,
    st: 'mod',
    biz: 'cafe',
    spent: 0,
  });
  // An empty budget is allowed and becomes 0, unlike a word such as 'пять', which the next test
  // sees refused.
  await create({ Название: name, 'Бюджет, ₽': '' });
  expect(CAMPAIGNS[0].budget).toBe(0);
});

test.each([
  ['no name', {}, 'Введите название кампании'],
  ['no sum of money', { Название: 'Кофе', 'Бюджет, ₽': 'пять' }, 'Введите число, например 42 000 или 4,5 млн'],
  ['a day that there is not', { Название: 'Кофе', Окончание: '31.02.2027' }, 'Дата в формате 18.10.2026'],
  ['an end before its start', { Название: 'Кофе', Окончание: '2020-01-01' }, 'Окончание раньше старта'],
])('a quick campaign with %s is none', async (_, values, message) => {
  const before = CAMPAIGNS.length;
  await create(values);
  // Exactly one field may complain. The date 2020-01-01 is well formed, for example, and fails
  // only for lying before the start.
  expect(shown('.field.err .fh')).toEqual([message]);
  expect(CAMPAIGNS.length).toBe(before);
});

test('who may only look at campaigns is offered no new ones', () => {
  go('marketing', 'audiences');
  XS.asRole = 4;
  refresh();
  // The buttons are drawn already, so the role can go back before the check; a failure then
  // doesn't pass it on to other tests.
  XS.asRole = null;
  expect($$<HTMLButtonElement>('[data-a=newCampaign]').map(({ disabled }) => disabled)).toEqual(Array(6).fill(true));
});

test('the conditions of a segment are added and removed by keys', async () => {
  go('marketing', 'audiences');
  await press('Новый сегмент');
  const size = () => Number($('#segSize')!.textContent.replace(/\s/g, ''));
  expect(size()).toBe(12_480);
  $('[data-a=segAdd]')!.focus();
  await userEvent.keyboard('{Enter}');
  expect($$('.rule').length).toBe(3);
  expect(document.activeElement).toBe($('.rule:last-child select'));
  // Only a range is checked for the new size, not an exact number.
  expect(size()).toBeGreaterThanOrEqual(4000);
  expect(size()).toBeLessThanOrEqual(13_000);
  $('.rule [data-a=segDel]')!.focus();
  // Removing a rule takes the focused button with it. One Tab later the focus must be on the first
  // select that is left, so it may not have fallen back to the start of the page.
  await userEvent.keyboard('{Enter}{Tab}');
  expect($$('.rule').length).toBe(2);
  expect(document.activeElement).toBe($('.rule select'));
});

test('a saved segment is among the others until the demo data are reset', async () => {
  const first = () => shown('.item b')[0];
  go('marketing', 'audiences');
  const before = first();
  await press('Новый сегмент');
  // An untouched window closes on Escape at once. Further down, with a name typed, the same key
  // brings a question instead.
  await userEvent.keyboard('{Escape}');
  expect($('.modal')).toBeNull();
  await press('Новый сегмент');
  await userEvent.fill($('#segName')!, 'Любители какао');
  await userEvent.keyboard('{Escape}');
  // What is typed isn't lost by a slip.
  await press('Продолжить редактирование');
  await press('Сохранить сегмент');
  expect($('.modal')).toBeNull();
  expect([first(), shown('.item .num')[0]]).toEqual(['Любители какао', '12 480']);
  expect(shown('.item small')[1]).toBe('Число заказов больше 3, город: Москва');
  DB.reset();
  refresh();
  expect(first()).toBe(before);
});

test.each([
  ['2026-10-22', '19–25 октября', 'Чт 22'],
  ['2026-11-01', '26 октября – 1 ноября', 'Вс 1'],
])('on %s the plan is that of the week', (now, span, today) => {
  // Noon local time, as the string has no zone. The 22nd is a Thursday in the week from Monday the
  // 19th. The 1st of November is a Sunday and closes its week rather than opening one, so that
  // span names two months.
  vi.useFakeTimers({ now: new Date(`${now}T12:00`) });
  go('marketing', 'calendar');
  expect($('.panel-head p')!.textContent).toBe(span);
  expect($('.week header:has(.pill) h4')!.textContent).toBe(today);
});

test('what has been written for a campaign outlives a redraw, but not the tab', () => {
  vi.useFakeTimers();
  go('marketing', 'creative');
  $('[data-a=genCreative]')!.click();
  // Redrawn while the texts are still on their way; they must arrive all the same.
  refresh();
  vi.advanceTimersByTime(1300);
  refresh();
  expect($$('.variants .item').length).toBe(3);
  // Asked for again and left before they are done: on return there are neither the new texts nor
  // the three from before.
  $('.variants [data-a=genCreative]')!.click();
  go('marketing', 'calendar');
  go('marketing', 'creative');
  vi.advanceTimersByTime(1300);
  expect($$('.variants .item').length).toBe(0);
});

test('the switch of a campaign pauses it and lets it run, for those who may', () => {
  const [campaign] = CAMPAIGNS;
  const flip = (on: boolean) => {
    // Calls the handler directly with a made-up element, from which it needs just the id.
    // `campaign` is the object inside CAMPAIGNS, so its state shows the change.
    FN.campToggle!(on, element(html`<i data-id="${campaign.id}"></i>`));
    return campaign.st;
  };
  expect([flip(false), flip(true)]).toEqual(['pause', 'run']);
  XS.asRole = 4;
  expect(flip(false)).toBe('run');
  XS.asRole = null;
});

test('a post that is added under today or a later day is planned for it', () => {
  go('marketing', 'calendar');
  const begun = $$('.week button[data-a=planPost]').map((button) => {
    button.click();
    const [st, date] = ['st', 'date'].map(
      (k) => $<HTMLInputElement>(`.modal [data-fk=${k}] :is(select, input)`)?.value,
    );
    closeModal(true);
    return [st, date];
  });
  // getDay() counts from Sunday as 0; this makes Monday 0 and Sunday 6. On a Wednesday it is 2:
  // Monday and Tuesday give drafts with no date, Wednesday gets dateStr(0) and Thursday
  // dateStr(1).
  const passed = (new Date().getDay() + 6) % 7;
  const expected = begun.map((_, i) => (i < passed ? ['draft', ''] : ['sched', dateStr(i - passed)]));
  expect(begun).toEqual(expected);
  // `expected` is built from `begun`, so two empty lists would be equal; the count rules that out.
  expect(begun).toHaveLength(7);
});
