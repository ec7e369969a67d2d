/*
 * Checks the screens of the holding and the card of a business: revenue, comparison, structure,
 * board and health. Each test starts on the holding screen, opens a tab with go or a card with
 * openBiz, and reads the words shown. BIZ, BIZ_BY and PEOPLE are shared by the tests, so whatever
 * is added, removed or renamed there is put back in its old place.
 */
import { beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { BIZ, BIZ_BY, HREV, PEOPLE } from '#data';
import { $, $$, S } from '#kit';
import '#kit/styles.css';
import '#modules/dashboard/dashboard.ts';
import { openBiz } from '#modules/holding/card.ts';
import '#modules/holding/holding.ts';
import { BIZ_REV12 } from '#modules/holding/revenue.ts';
import '#modules/styles.css';
import '#record-types/business.ts';
import '#record-types/staff/employee.ts';
import { XS, xCreate } from '#records';
import '#records/styles.css';
import { go, refresh } from '#shell';
import '#shell/styles.css';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => start('holding', { cop: false }));

/**
 * The exact name is asked for, as a part of a longer name would match otherwise.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });

test('the revenue of a business in the last twelve months leads to that of today', () => {
  // The first of the twelve months is about 1,39 billion here, and the last month of the second
  // business 638,6 million. The products are fractions in floating point, hence toBeCloseTo.
  expect(BIZ_REV12(BIZ[0])[0]).toBeCloseTo(1_840_000_000 * 0.78 * 0.97);
  expect(BIZ_REV12(BIZ[1])[11]).toBeCloseTo(620_000_000 * 1.03);
});

test('a new business has no figures yet, and the others keep theirs', () => {
  const before = BIZ.map(BIZ_REV12);
  xCreate('biz', {
    name: 'Tarvik Fitness',
    short: 'FT',
    type: 'Фитнес',
    city: 'Москва',
    lead: 'Анна Берестова',
    staff: 0,
  });
  // Without revenue the new business gets twelve zeros, and the months of the others must not
  // shift because the list has grown. On the screens its missing figures are dashes, not NaN.
  expect(BIZ.map(BIZ_REV12)).toEqual([...before, Array(12).fill(0)]);
  go('holding', 'compare');
  expect(words($('tbody tr:last-child')!)).toBe('FTTarvik FitnessФитнес——————');
  for (const tab of ['overview', 'compare', 'structure']) {
    go('holding', tab);
    expect(words($('#view')!)).toMatch(/9 бизнесов(?!.*NaN)/);
  }
  openBiz('tarvikfitn');
  expect(words($('.drawer')!)).toContain('Индекс здоровья —');
  BIZ.pop();
  // The new business is in the list and in the index by id, so it has to leave both.
  delete BIZ_BY.tarvikfitn;
});

test('businesses are sorted by what their figures mean', async () => {
  go('holding', 'compare');
  const ends = () => ['first', 'last'].map((end) => words($(`tbody tr:${end}-child b`)!));
  // The first click puts the smallest revenue on top, the second the largest. Compared as text,
  // "1,84 млрд" would come before "620 млн", which is the wrong way round.
  await page.getByText('Выручка в месяц').click();
  expect(ends()).toEqual(['Tarvik Security', 'Tarvik Retail']);
  await page.getByText('Выручка в месяц').click();
  expect(ends()).toEqual(['Tarvik Retail', 'Tarvik Security']);
});

test('the structure names the legal entities, where businesses have one', () => {
  go('holding', 'structure');
  const [retail, tech] = $$('.owned > *').map(words);
  expect(retail).toContain('ООО «Тарвик Ритейл Рус»ИНН 7704123450 · владение 100%');
  expect(tech).toContain('Tarvik TechНаправление холдинга, своего юрлица нет');
  const page = words($('#pane')!);
  refresh();
  // The days of the documents are drawn by lot, but only once.
  expect(words($('#pane')!).split('Совет')[1]).toBe(page.split('Совет')[1]);
});

test('the board follows the people', () => {
  const [founder, finance] = PEOPLE;
  const { name } = founder;
  go('holding', 'structure');
  const board = () => words($$('#pane .panel')[1]);
  founder.name = 'Анна Тарвик';
  // Without the second person the seat for finance must be shown as vacant, not given to whoever
  // moves up in the list.
  PEOPLE.splice(1, 1);
  refresh();
  expect(board()).toMatch(/Анна ТарвикПредседатель.*Финансы и аудитВакансия/);
  founder.name = name;
  // Put back at index 1, because the people are picked by their position.
  PEOPLE.splice(1, 0, finance);
});

test('the card of a business leads to its people and into its context', async () => {
  await button('Открыть: Tarvik Media').click();
  await page.getByRole('tab', { name: 'Команда' }).click();
  expect($$('.drawer .item .pill.acc').map((el) => words(el.parentElement!))).toEqual([
    expect.stringContaining('София Адамян'),
  ]);
  await page.getByRole('button', { name: 'София Адамян' }).click();
  expect(words($('.drawer h2')!)).toBe('София Адамян');
  openBiz('tech');
  // The button does three things at once: it closes the drawer, goes to the dashboard and sets the
  // business chosen there.
  await button('Перейти в контекст бизнеса').click();
  expect($('.drawer')).toBeNull();
  expect([S.route, S.biz]).toEqual(['dashboard', 'tech']);
  expect(words($('.page-head')!)).toContain('Показан Tarvik Tech');
});

test('no part of the health is better than 99', () => {
  const { health } = BIZ_BY.tech!;
  // From a health of 97 two of the four parts reach the cap of 99; the other two are 94 and 96.
  BIZ_BY.tech!.health = 97;
  openBiz('tech');
  // The card is already drawn, so the old value can return before the check, and a failure leaves
  // nothing changed.
  BIZ_BY.tech!.health = health;
  expect(words($('.drawer')!)).toContain('Финансы 99, операции 94, команда 99, клиенты 96');
});

test('who may not see the holding reads no figures of it', () => {
  // Shows that there is revenue to hide, so that the missing figures below mean something.
  expect(HREV()).toBeGreaterThan(0);
  XS.asRole = 5;
  for (const tab of ['overview', 'compare', 'structure']) {
    go('holding', tab);
    expect(words($('.page')!)).not.toMatch(/млн|млрд|Tarvik Retail/);
  }
  // The card is opened directly, without a link on the screen, so openBiz itself has to refuse
  // this role.
  openBiz('retail');
  XS.asRole = null;
  expect($('.drawer')).toBeNull();
});
