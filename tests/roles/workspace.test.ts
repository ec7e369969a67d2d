/*
 * Goes through the roles and checks that what their start page offers is true and within reach:
 * figures on tiles, first steps, suggested questions and notifications. Most tests are repeated
 * for each role in `ROLES`, which leaves out those marked `all`. The figures are compared with the
 * screen a tile leads to, either by counting there as `COUNTED` says or by finding the same number
 * in its text. Overrides in `POV` and a phone set by a test are cleared after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { aiAnswer } from '#assistant/answers/answer.ts';
import { AI_DEC, COURIERS, ME, NOTIFS } from '#data';
import { $, $$, phone, plainText, qrSVG, S } from '#kit';
import { personaHero, personaSteps } from '#modules/portal/first-steps.ts';
import { PER, xRows, xUpdate } from '#records';
import { PERSONAS } from '#roles/personas/personas.ts';
import { POV, pMod } from '#roles/rights/levels.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { personaTiles, type Tile } from '#roles/workspace/tile.ts';
import { go, link, MODS } from '#shell';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';

const be = (id: string) => personaSet(id, { silent: true });
const tiles = () => personaTiles(PER()!).map(([title]) => title);
const steps = () => personaSteps().map(([title]) => title);

beforeEach(() => be('owner'));
afterEach(() => {
  phone.now = undefined;
  for (const id of Object.keys(POV)) delete POV[id];
});

/** Lines of the screen that are in one of these states. */
const lines =
  (...states: string[]) =>
  () =>
    $$('#view .pill').filter((el) => states.includes(words(el))).length;

/**
 * Returns a function rather than a number, because the table below is built before any screen is
 * drawn.
 */
const parts = (selector: string) => () => $$(`#view ${selector}`).length;

/** Where screens show what is counted but don't say how much it is: how to count it there. */
const COUNTED: Record<string, () => number> = {
  'Авансовые отчёты': lines('На проверке'),
  'Брони сегодня': parts('.span'),
  'В рейсе': lines('В рейсе'),
  Боты: parts('.bot:not(.off)'),
  Встречи: parts('.span.own'),
  // Counts the rows of the statement except those with an icon directly in their last cell.
  Выписка: () => $$('#view tbody tr').length - $$('#view tbody td:last-child > .ic').length,
  Заявки: lines('Новая', 'Согласована'),
  'На объектах': lines('На объекте', 'Опоздал'),
  Обращения: parts('.choice'),
  'Открытые обращения': parts('.choice'),
  'Претензии и суды': lines('Открыто', 'В суде'),
  // Early in the day, those that are done were so yesterday.
  Обходы: () => $$('#view tbody tr').filter((row) => /сегодня.*Пройден/.test(words(row))).length,
  // Takes all entries and subtracts the closed ones, so an open claim counts whatever its state is
  // called.
  Претензии: () => $$('#view .panel .item').length - lines('Закрыта')(),
  Приложения: parts('.apps > .panel'),
  Проверки: lines('Запланирована', 'Идёт'),
  // Here the screen does give the number, at the start of a longer text; `parseInt` reads the
  // leading digits and drops the rest.
  Серверы: () => Number.parseInt(text('#view .kpi .change')!, 10),
  Тревоги: lines('Тревога'),
  Хозтовары: parts('tbody button'),
  Тендеры: lines('Приём предложений', 'Оценка'),
  Стандарты: parts('.cards > button'),
};

/** Sums and means of what screens show one by one, and guests, whose list has those of other days as well. */
const SUMMED = [
  'Деньги на счетах',
  'Дебиторка',
  'К выплате',
  'Нужно найти',
  'Средняя оценка',
  'Гости',
  'Выручка сегодня',
];

/**
 * Without a way to count, the figure has to stand in the page's text with no digit right beside
 * it: 12 isn't found in 112. The spaces put around the text let a figure at its very start or end
 * match too. The unit for days is cut off, and a dollar sign is escaped because it would mean the
 * end of the text in a pattern.
 */
function expectShown([title, value]: Tile): void {
  const figure = plainText(value).replace(/\s/g, ' ');
  if (COUNTED[title]) expect(COUNTED[title](), title).toBe(Number.parseInt(figure, 10));
  else
    expect(` ${words($('#view'))} `, title).toMatch(
      new RegExp(`\\D${figure.replace(' дн.', '').replace('$', '\\$')}\\D`),
    );
}

const ROLES = PERSONAS.filter(({ all }) => !all);

test.each(ROLES.filter(({ ext }) => !ext).map(({ id }) => id))(
  'as %s, tiles show what their screens show',
  async (id) => {
    be(id);
    for (const tile of personaTiles(PER()!)) {
      const [title, , , , route, tab] = tile;
      go(route, tab);
      await drawn();
      // Asked after `go`, and for each tile: the tab has to exist for this role even where the
      // figure is a sum that isn't compared.
      expect(MODS[route]!.tabs!.map(([one]) => one)).toContain(tab);
      if (!SUMMED.includes(title)) expectShown(tile);
    }
  },
);

test.each(ROLES.map(({ id }) => id))('as %s, each first step does something or leads to an open screen', (id) => {
  be(id);
  expect(personaSteps().length).toBeGreaterThan(2);
  for (const [title, , begin] of personaSteps()) {
    // Clears the place first; otherwise a step that does nothing would pass on the route left by
    // the one before it.
    Object.assign(S, { route: '', tab: '' });
    const messages = $$('.toast').length;
    begin!();
    // A step that answers with a message has done something and needn't lead anywhere. The others
    // must have set a route and tab that exist and that the role may open.
    if ($$('.toast').length > messages) continue;
    expect(
      MODS[S.route]?.tabs?.some(([tab]) => tab === S.tab),
      title,
    ).toBe(true);
    expect(pMod(PER(), S.route), title).not.toBe('none');
  }
});

/** What the assistant says when it may not or can't answer. */
const REFUSED = /не работает с разделом|Не понял вопрос|Понял задачу|ничего не нашлось/;

test.each(ROLES.map(({ id }) => id))('as %s, each suggested question has an answer', async (id) => {
  be(id);
  expect(PER()!.sugg.length).toBeGreaterThan(1);
  for (const question of PER()!.sugg) {
    const { html } = await aiAnswer(question);
    // An answer has to be more than 20 characters of plain text, so an empty or token reply fails
    // as well as a refusal.
    expect(plainText(html).length, question).toBeGreaterThan(20);
    expect(plainText(html), question).not.toMatch(REFUSED);
  }
});

test('a client hears of its own credit, but not of that of others', async () => {
  be('client');
  const { html } = await aiAnswer('Какой у меня кредитный лимит?');
  expect(plainText(html).replace(/\s+/g, ' ')).toBe(
    'Доступно 41,6 млн ₽ из 60 млн ₽. Условия оплаты: Отсрочка 30 дней.',
  );
});

test.each(ROLES.map(({ id }) => id))('as %s, the first notifications lead to open screens', (id) => {
  be(id);
  // The role's own first notifications are known by the start of their id and must all be there.
  // The loop then takes in the whole list, with any others the role receives.
  expect(NOTIFS.filter((notice) => notice.id.startsWith(`pn${id}`))).toHaveLength(PER()!.notifs.length);
  for (const { t, route, tab } of NOTIFS) {
    expect(pMod(PER(), route), t).not.toBe('none');
    expect(link(route, tab), t).toBeDefined();
  }
});

test('the owner has neither figures nor first steps there', () => {
  expect([plainText(personaHero()), personaSteps()]).toEqual(['', []]);
});

test('a lost deal leaves the funnel', () => {
  be('manager');
  const mine = () => personaTiles(PER()!)[0][1];
  const before = Number(mine());
  // Takes a deal that is neither won nor lost from the rows the manager sees. Losing one that was
  // already closed wouldn't change the count.
  const [deal] = xRows('deal').filter(({ stage }) => stage !== 'won' && stage !== 'lost');
  xUpdate('deal', deal.id, { stage: 'lost' });
  expect(Number(mine())).toBe(before - 1);
});

test('what the administrator closes for a role takes its tiles and steps along', () => {
  be('marketing');
  expect([tiles(), steps()]).toEqual([
    expect.arrayContaining(['На проверке']),
    expect.arrayContaining(['Контент на проверке']),
  ]);
  // Closing one section removes the tile and the step that depend on it. With the second closed as
  // well, nothing at all is left to show above the portal.
  POV.marketing = { cms: 'none' };
  expect(tiles()).not.toContain('На проверке');
  expect(steps()).not.toContain('Контент на проверке');
  POV.marketing = { cms: 'none', marketing: 'none' };
  expect(plainText(personaHero())).toBe('');
});

test('a role that the administrator has made has the tiles of an employee, as far as they are open to it', () => {
  const { mods } = PERSONAS.find(({ id }) => id === 'aho')!;
  // Borrows the sections of an existing role under a new id, so tiles tied to the old id don't
  // apply and the general ones appear. The list is shared, hence the `pop` at the end.
  PERSONAS.push({ ...PERSONAS.find(({ id }) => id === 'aho')!, id: 'own', custom: true, mods });
  be('own');
  expect(tiles()).toEqual(['Мои заявки', 'Встречи', 'Отпуск']);
  PERSONAS.pop();
});

test('a courier sees today’s deliveries once each, and opens the own ones', () => {
  be('courier');
  const courier = COURIERS.find(({ n }) => n === ME.name)!;
  const own = () => $$('#view [data-t=delivery]').map(({ dataset }) => dataset.id);
  expect(own()).toEqual(['ДС-7713', 'ДС-7724', 'ДС-7716', 'ДС-7725', 'ДС-7726']);
  // The first figure is the whole day: the five deliveries listed above plus those already done.
  // The second is the done ones alone.
  expect($$('#view .workspace .value').map(words)).toEqual([`${courier.done + 5}`, `${courier.done}`, '184 500 ₽']);
});

test('who runs the agents sees what they propose to all departments', () => {
  be('ai');
  expect(personaTiles(PER()!)[0].slice(0, 2)).toEqual([
    'Решения Mirel',
    `${AI_DEC.filter(({ st }) => st === 'wait').length}`,
  ]);
});

test('the phone app is offered once there is a phone', () => {
  be('courier');
  expect(steps().at(-1)).toBe('Пройдите курс по безопасности');
  expect(text('#view .workspace')).not.toContain('Открыть приложение');

  const [mAppOpen, renderMobile] = [vi.fn(), vi.fn()];
  phone.now = { mAppOpen, renderMobile } as unknown as typeof phone.now;
  go('portal');
  expect(personaSteps().at(-1)!.slice(0, 2)).toEqual(['Установите приложение', 'Tarvik Курьер, вход по QR-коду']);
  $('#view [data-a=personaApp]')!.click();
  expect(mAppOpen).toHaveBeenCalledWith('courier');
  expect(renderMobile).toHaveBeenCalled();
  // Puts the device back to the desktop, in memory and in storage, so that nothing after this test
  // starts out on the phone.
  S.device = 'desktop';
  localStorage.removeItem('kolmo.device');
});

test('the same seed always gives the same picture, another one another', () => {
  // The first two seeds are equal and the third differs by one digit. Comparing the drawings as
  // strings shows that they depend on the seed and on nothing random.
  const [a, again, b] = ['СЧ-1', 'СЧ-1', 'СЧ-2'].map((seed) => String(qrSVG(seed)));
  expect([a === again, a === b]).toEqual([true, false]);
});
