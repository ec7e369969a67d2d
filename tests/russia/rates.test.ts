/*
 * Tests the tax rates screen and the calculation behind it: the pay of one month, the norms that
 * change at New Year, the deadlines, the companies and the calculator. The salary and change
 * functions are called directly, while the rest is read from the panels of the opened screen. Most
 * expectations are for a fixed date, because year, month and drafts all follow from the clock or
 * from the date passed in. Tests that alter shared norms or lists put them back before they
 * assert, so a failure doesn't spoil the next test.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { BIZ, RUL, TAX, taxCalendar } from '#data';
import { $, $$, element, html, nextUser, S } from '#kit';
import { txChanges } from '#russia/rates/changes.ts';
import { txPayHTML } from '#russia/rates/salary.ts';
import { go, refresh } from '#shell';
import '../records/anew.ts';
import { drawn } from '../page/drawn.ts';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';

const on = (day: string) => vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T12:00`) });
afterEach(() => void vi.useRealTimers());

describe('what comes of a salary', () => {
  // The salary is taken as equal in each month, so the month decides how much was earned before.
  // In May 500,000 brings the year from 2.0 to 2.5 million: 400,000 at 13% and 100,000 at 15% make
  // 67,000. In June 479,000 is left below the contribution base: 143,700 at 30% plus 3,171 at
  // 15.1% make 146,871. For a small business in March, 40,639.50 at 30% and the other 59,360.50 at
  // 15% round to 21,096.
  const CASES: [sum: number, month: string, isSmall: boolean, lines: string[]][] = [
    [
      500_000,
      '2026-01',
      false,
      [
        'НДФЛ 13% −65 000 ₽',
        'На руки 435 000 ₽',
        'Страховые взносы 30% (до предельной базы 2 979 000 ₽ за год) 150 000 ₽',
        'Взнос на травматизм 0,2% 1 000 ₽',
        'Стоимость сотрудника 651 000 ₽',
      ],
    ],
    [500_000, '2026-05', false, ['НДФЛ 13% и 15% −67 000 ₽', 'за год) 150 000 ₽']],
    [
      500_000,
      '2026-06',
      false,
      [
        'НДФЛ 15% −75 000 ₽',
        'Страховые взносы 30% и 15,1% (в этом месяце доход с начала года превысил предельную базу 2 979 000 ₽) 146 871 ₽',
        'Стоимость сотрудника 647 871 ₽',
      ],
    ],
    [
      500_000,
      '2026-11',
      false,
      [
        'НДФЛ 18% −90 000 ₽',
        'На руки 410 000 ₽',
        'Страховые взносы 15,1% (предельная база 2 979 000 ₽ уже пройдена) 75 500 ₽',
        'Стоимость сотрудника 576 500 ₽',
      ],
    ],
    [
      400_000,
      '2026-11',
      true,
      ['до 1,5 МРОТ (40 639,50 ₽) — 15,1%, сверх — 15% 60 041 ₽', 'Пониженный тариф МСП с 2026 года'],
    ],
    [100_000, '2026-03', true, ['до 1,5 МРОТ (40 639,50 ₽) — 30%, сверх — 15% 21 096 ₽']],
    [30_000, '2026-03', false, ['В Москве зарплата', 'не может быть ниже 39 730 ₽', 'Федеральный МРОТ — 27 093 ₽.']],
    [
      35_000,
      '2027-03',
      false,
      [
        'равной зарплате каждый месяц; предельная база взносов, МРОТ — по проекту закона',
        'ниже федерального МРОТ — 28 935 ₽',
        '(в 2026 году — 39 730 ₽ по Московскому соглашению)',
      ],
    ],
    [0, '2026-03', false, ['НДФЛ 13% 0 ₽', 'Стоимость сотрудника 0 ₽']],
  ];
  test.each(CASES)('%i ₽ in %s, small business: %s', (sum, month, isSmall, lines) => {
    const said = words(element(html`<div>${txPayHTML(sum, isSmall, new Date(`${month}-15T12:00`))}</div>`));
    // Blanks are taken out on both sides, so the comparison doesn't depend on where the markup
    // puts them.
    for (const line of lines) expect(said.replaceAll(' ', '')).toContain(line.replaceAll(' ', ''));
    // An empty salary is not a salary below the minimum, so the warning stays away.
    if (!sum) expect(said).not.toContain('не может быть ниже');
  });
});

test('of norms that come from drafts, a salary names those that it is counted with', () => {
  const { pending } = TAX.RU[2027];
  // Of these two drafts a salary uses only the minimum wage. The limit for patents must therefore
  // go unmentioned, though it is pending too.
  TAX.RU[2027].pending = ['psnLim', 'mrot'];
  const said = txPayHTML(100_000, false, new Date('2027-03-15T12:00')).text;
  TAX.RU[2027].pending = pending;
  expect(said).toContain('каждый месяц; МРОТ — по проекту закона');
});

test('the norms that change on 1 January are listed, with those that are drafts', () => {
  // Each change becomes one line of name, old value, new value and whether it is a draft.
  // Non-breaking spaces are made plain so that the expected text can be typed normally.
  const plain = (country: 'RU' | 'KZ') =>
    txChanges(country).map((change) => change.join(' | ').replaceAll('\u00a0', ' '));
  on('2026-11-10');
  expect(plain('RU')).toEqual([
    'Лимит УСН | 490,5 млн ₽ | 518,85 млн ₽ | false',
    'НДС 5% на УСН — до дохода | 272,5 млн ₽ | 288,25 млн ₽ | false',
    'НДС 7% на УСН — до дохода | 490,5 млн ₽ | 518,85 млн ₽ | false',
    'Остаточная стоимость ОС на УСН | 218 млн ₽ | 230,6 млн ₽ | false',
    'Лимит дохода по патенту | 20 млн ₽ | 15 млн ₽ | false',
    'Предельная база страховых взносов | 2 979 000 ₽ | 3 311 000 ₽ | true',
    'МРОТ | 27 093 ₽ | 28 935 ₽ | true',
  ]);
  expect(plain('KZ')).toEqual([
    'НДС на лекарства и медицину | 5% | 10% | false',
    'ОПВР работодателя | 3,5% | 4,5% | false',
    'МРП | 4 325 ₸ | 4 693 ₸ | true',
    'КПН социальной сферы | 5% | 10% | false',
  ]);
  // There are no norms to compare so far ahead, and the result is an empty list rather than an
  // error.
  vi.setSystemTime(new Date('2040-05-01T12:00'));
  expect([txChanges('RU'), txChanges('KZ')]).toEqual([[], []]);
});

const panelOf = (title: string) =>
  words($$('#view .panel').find((panel) => $('h3', panel)?.textContent.startsWith(title)));

test('a page that stays open over New Year shows the new norms', () => {
  on('2026-12-31');
  start('accounting', { tab: 'rates' });
  expect(panelOf('Россия, 2026')).toContain('39 730 ₽ с 1 января 2026 года');
  expect(panelOf('С 1 января 2027 в России')).toContain('Лимит УСН');
  // The clock passes midnight without the page being loaded again; opening the screen once more
  // must be enough for it to take the new year, in both the current and the coming norms.
  vi.setSystemTime(new Date('2027-01-01T12:00'));
  go('accounting', 'rates');
  expect(panelOf('Россия, 2027')).toContain('на 2027 год ещё не утверждена (в 2026 году — 39 730 ₽)');
  expect(panelOf('С 1 января 2028 в России')).toContain('Лимит дохода по патенту');
});

test('the deadlines are those of the tax calendar', () => {
  on('2027-01-15');
  start('accounting', { tab: 'rates' });
  const said = panelOf('Сроки и отчёты');
  // The same entry gives its next date as seen from the given day, so one id can have a monthly
  // date and a yearly one.
  const dueOf = (id: string, day: string) => taxCalendar(new Date(`${day}T00:00`)).find((one) => one.id === id)!.due;
  expect(said).toContain('уплата до 1 марта 2027 года');
  // 28 February 2027 is a Sunday, which moves the payment to Monday, 1 March.
  expect(dueOf('tx6', '2027-01-15')).toBe('1 мар 2027');
  expect(said).toContain('за год — до 28 марта');
  expect(dueOf('tx6', '2028-02-01')).toBe('28 мар 2028');
  expect(said).toContain('РСВ — до 25 января, 6-НДФЛ — до 25 февраля');
  expect([dueOf('tx2', '2027-01-15'), dueOf('tx2', '2027-02-01')]).toEqual(['25 янв 2027', '25 фев 2027']);
  expect(said).toContain('декларация за год — до 25 марта, налог — до 28 марта');
  // 25 March 2029 is a Sunday, so the declaration moves to the 26th, while the payment stays on
  // Wednesday the 28th.
  expect(taxCalendar(new Date('2029-01-15T00:00')).at(-1)).toMatchObject({
    form: 'Налог на прибыль — декларация до 26 марта и уплата',
    due: '28 мар 2029',
  });
  expect(said).toContain('организации — до 25 марта');
  // Here it is the other way round: the declaration stays on Thursday, 25 March, and the payment
  // moves from Sunday the 28th to the 29th.
  expect(taxCalendar(new Date('2027-01-15T00:00'))[3]).toMatchObject({
    form: 'УСН — налоговая декларация до 25 марта и уплата',
    due: '29 мар 2027',
  });
});

test('each business has the company and the rate that its documents go by', () => {
  const [company] = RUL;
  // The added business has a company with its own regime and VAT rate, and both must show. It is
  // removed as soon as the panel is read. A business without a company of its own is shown with
  // the general regime and the current VAT rate instead.
  BIZ.push({ ...BIZ[0], id: 'new', name: 'Tarvik Новый' });
  RUL.push({ ...company, id: 'ЮЛ-99', n: 'ООО «Новый»', biz: 'new', reg: 'usn6', vat: '7' });
  start('accounting', { tab: 'rates' });
  const said = panelOf('Бизнесы холдинга в Москве');
  BIZ.pop();
  RUL.pop();
  expect(said).toContain('Tarvik CaféООО «Тарвик Кофе Москва»');
  expect(said).toContain(`Tarvik Techсвоего юрлица нетОСНОНДС ${TAX.ru().vat}%`);
  expect(said).toContain('Tarvik НовыйООО «Новый»УСН «доходы» 6%НДС 7%');
});

describe('the calculator', () => {
  beforeEach(() => {
    // Clears what an earlier test typed, since the calculator keeps its salary in the shared
    // state.
    nextUser();
    start('accounting', { tab: 'rates' });
  });
  const field = () => page.getByLabelText('Оклад и премии за месяц, ₽');

  test.each([
    ['1,5 млн', 1_500_000],
    ['150к', 150_000],
    ['много', 0],
    ['-5000', 0],
  ])('reads "%s" while it is typed', async (typed, sum) => {
    await userEvent.fill(field(), typed);
    expect(S.txSal).toBe(sum);
    expect(words($('#txPay tbody tr td.num')).replace(/\s/g, '')).toBe(`${sum}₽`);
    // Redrawing in the middle of typing must neither take the focus nor replace the text by the
    // number read from it: "1,5 млн" stays as typed although 1,500,000 is what counts. Text
    // without a usable sum, and a negative one, count as zero.
    refresh();
    await drawn();
    expect([document.activeElement, $<HTMLInputElement>('#txSal')!.value]).toEqual([field().element(), typed]);
  });

  test('keeps the salary while other screens are shown, and forgets it with the next user', async () => {
    await userEvent.fill(field(), '200 000');
    await userEvent.click(page.getByLabelText(/^Пониженный тариф МСП/));
    expect(words($('#txPay'))).toContain('Страховые взносы МСП');
    go('accounting', 'taxes');
    go('accounting', 'rates');
    await drawn();
    // Coming back, the field is filled from the stored sum and may be grouped with blanks, so
    // these are removed before comparing.
    expect([$<HTMLInputElement>('#txSal')!.value.replace(/\s/g, ''), $<HTMLInputElement>('#txMsp')!.checked]).toEqual([
      '200000',
      true,
    ]);
    // The next user starts with the defaults, 500,000 and no reduced rate, not with a salary
    // somebody else typed.
    nextUser('u5');
    expect([S.txSal, S.txMsp]).toEqual([500_000, false]);
  });
});
