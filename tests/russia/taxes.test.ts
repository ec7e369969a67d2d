/*
 * Checks the Russian tax calendar and the tax screen built around it. `ruCal` takes no day as an
 * argument, so `on` sets the clock first and the calendar is then read as terms with a date, a
 * kind, a text and those concerned. The first tests compare dates and wording, the next ones
 * change companies and workers and expect the terms to follow. The last ones work on the drawn
 * page: totals, the sending of notices and the income tax calculator. The clock and the role are
 * global and are put back after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { AUDIT, type OwnCompany, RUL, taxCalendar, taxDeadlines } from '#data';
import { $, $$, addDays, dayMonth, isoDay, parseNum, parseRu, run, topModal } from '#kit';
import { DB, xCreate, xUpdate } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { ruCal, type Term } from '#russia/taxes/calendar.ts';
import { go, refresh } from '#shell';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';

/**
 * Fakes `Date` alone, so drawing and waiting still run on real timers. It can be called repeatedly
 * within a test to move on to a later day.
 */
const on = (day: string) => vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T10:00`) });
const line = ({ d, t, kind }: Term) => `${dayMonth(d)}, ${kind}: ${t}`;
/**
 * Selects by the wording of a term, so rewording the calendar can empty a result here.
 */
const found = (what: RegExp) => ruCal().filter(({ t }) => what.test(t));

beforeEach(() => DB.reset());
afterEach(() => {
  vi.useRealTimers();
  // The empty name ends the role that the test of the notices takes on.
  personaApply('');
});

test('every day of two years, the calendar has the days of the tax forms', () => {
  // Ties the id of each tax form to the term that means the same in the calendar, recognised by
  // its text.
  const SAME: Record<string, (term: Term) => boolean> = {
    tx1: ({ t }) => t.startsWith('Декларация по НДС'),
    tx2: ({ t }) => /^(Расчёт по страховым взносам|6-НДФЛ)/.test(t),
    tx3: ({ t }) => t.startsWith('Единый налоговый платёж'),
    // Companies and sole traders pay this tax on different days, so the match is narrowed to
    // companies.
    tx4: ({ t, who }) => t.startsWith('Налог по УСН') && who.startsWith('ООО'),
    tx5: ({ t }) => /^Аванс.+прибыль/.test(t),
    tx6: ({ t }) => t.startsWith('Транспортный налог'),
    tx7: ({ t }) => t.startsWith('Налог на прибыль'),
  };
  // Walks day by day through 2026 and 2027, so that weekends and the turn of the year are met from
  // both sides.
  for (let today = new Date(2026, 0, 1); today.getFullYear() < 2028; today = addDays(today, 1)) {
    on(isoDay(today));
    const terms = ruCal();
    // The calendar looks 95 days ahead. A form due on the 95th day must still be found, and one
    // due on the 96th must be absent.
    const last = addDays(today, 95);
    for (const { id, due } of taxCalendar(today)) {
      const day = parseRu(due)!;
      // `find` takes the first match, which is the next date only because the terms come sorted by
      // day.
      const next = terms.find(SAME[id]);
      expect(next && isoDay(next.d), `${id} on ${isoDay(today)}`).toBe(day > last ? undefined : isoDay(day));
    }
  }
});

// Each row holds a day, the rest of the test's name and the terms expected at the top of the
// calendar. 28 February 2027 is a Sunday, so its payments move to Monday 1 March, and they are
// still listed on that day. In the same way 28 March 2027 moves to the 29th, and Saturday 25 July
// 2026 to the 27th.
test.each<[string, string, string[]]>([
  [
    '2027-02-28',
    'what is due on a Sunday moves into the next month',
    [
      '1 мар, ЕНП: Единый налоговый платёж: НДФЛ, взносы, НДС (треть за 4 кв.)',
      '1 мар, ЕНП: Аванс по налогу на прибыль за январь 2027',
      '1 мар, ЕНП: Транспортный налог за 2026 год — уведомление в ФНС до 25 февраля и уплата',
    ],
  ],
  [
    '2027-03-01',
    'it is still there on its day',
    ['1 мар, ЕНП: Единый налоговый платёж: НДФЛ, взносы, НДС (треть за 4 кв.)'],
  ],
  [
    '2026-12-17',
    'the year ends with the patent and the tax on its last salaries, and January asks for the whole year',
    [
      '17 дек, ПСН: Последний день подать заявление на патент на 2027 год (за 10 рабочих дней)',
      '25 дек, ЕНС: Уведомление об исчисленных суммах: НДФЛ и страховые взносы',
      '25 дек, ФНС: Персонифицированные сведения о физлицах за прошлый месяц',
      '28 дек, ЕНП: Единый налоговый платёж: НДФЛ, взносы, НДС (треть за 3 кв.)',
      '28 дек, ЕНП: Аванс по налогу на прибыль за ноябрь 2026',
      '28 дек, ПСН: Патент ИП Ладынин: оставшиеся 2/3 стоимости (патент до 31 декабря)',
      '30 дек, ЕНП: НДФЛ, удержанный с 23 по 31 декабря: уведомление и уплата — в последний рабочий день года',
      '20 янв, Москва: Сведения в Росстат и отчёт о квотировании за год',
      '25 янв, ЕНС: Уведомление об исчисленных суммах НДФЛ (по взносам за последний месяц квартала — РСВ)',
      '25 янв, ФНС: Декларация по НДС за 4 кв. (только электронно)',
      '25 янв, ФНС: Расчёт по страховым взносам за 2026 год, с персонифицированными сведениями за последний месяц',
      '25 янв, СФР: ЕФС-1: взносы на травматизм за 2026 год',
      '28 янв, ЕНП: Единый налоговый платёж: НДФЛ, взносы, НДС (треть за 4 кв.)',
      '25 фев, ЕНС: Уведомление об исчисленных суммах: НДФЛ и страховые взносы',
      '25 фев, ФНС: Персонифицированные сведения о физлицах за прошлый месяц',
      '25 фев, ФНС: 6-НДФЛ за 2026 год',
    ],
  ],
  [
    '2027-03-25',
    'the taxes of a year end with declarations, and with payments that a Sunday moves to Monday',
    [
      '25 мар, ЕНС: Уведомление об исчисленных суммах: НДФЛ и страховые взносы',
      '25 мар, ФНС: Персонифицированные сведения о физлицах за прошлый месяц',
      '25 мар, ФНС: Декларация по налогу на прибыль за 2026 год',
      '25 мар, ФНС: Декларация по УСН за 2026 год',
      '29 мар, ЕНП: Единый налоговый платёж: НДФЛ, взносы, НДС (треть за 4 кв.)',
      '29 мар, ЕНП: Аванс по налогу на прибыль за февраль 2027',
      '29 мар, ЕНП: Налог на прибыль за 2026 год',
      '29 мар, ЕНП: Налог по УСН за 2026 год',
    ],
  ],
  [
    '2026-07-27',
    'a Saturday moves to Monday',
    [
      '27 июл, ЕНС: Уведомление об исчисленных суммах НДФЛ (по взносам за последний месяц квартала — РСВ)',
      '27 июл, ФНС: Декларация по НДС за 2 кв. (только электронно)',
      '27 июл, ФНС: Расчёт по страховым взносам за полугодие 2026, с персонифицированными сведениями за последний месяц',
      '27 июл, ФНС: 6-НДФЛ за полугодие 2026',
      '27 июл, СФР: ЕФС-1: взносы на травматизм за полугодие 2026',
      '28 июл, ЕНП: Единый налоговый платёж: НДФЛ, взносы, НДС (треть за 2 кв.)',
      '28 июл, ЕНП: Авансы по УСН и налогу на прибыль за 2 кв.',
    ],
  ],
])('on %s %s', (day, _, first) => {
  on(day);
  // Only as many terms are compared as the row lists, so the order counts from the very first one
  // while later terms are left open.
  expect(ruCal().slice(0, first.length).map(line)).toEqual(first);
});

test('sole traders declare and pay the tax of the simplified system a month later', () => {
  // By 1 April the dates of the companies in March have passed, which leaves those of the sole
  // trader. 25 April 2027 is a Sunday, so the declaration moves to the 26th; the payment stays on
  // the 28th.
  on('2027-04-01');
  expect(found(/ по УСН за 2026 год/).map(({ d, who }) => `${dayMonth(d)}, ${who}`)).toEqual([
    '26 апр, ИП Ладынин',
    '28 апр, ИП Ладынин',
  ]);
});

test('a leap year has its 90th day a day earlier', () => {
  // January, February and March up to the 30th make 31 + 29 + 30 = 90 days; in an ordinary year
  // the 90th day is 31 March.
  on('2028-03-01');
  expect(found(/1\/3 стоимости/).map(({ d }) => dayMonth(d))).toEqual(['30 мар']);
});

test('the calendar names the companies as the register has them', () => {
  on('2026-12-01');
  const vat = () => found(/^Декларация по НДС/).map(({ who }) => who);
  // The legal form stands once, before the first name, and the other companies follow with their
  // quoted names only.
  expect(vat()).toEqual(['ООО «Тарвик Ритейл Рус», «Тарвик Кофе Москва», «Тарвик Стафф Рус»']);
  xUpdate('rulegal', 'ЮЛ-01', { n: 'ООО «Новое имя»' });
  // Each of these updates takes a company off the VAT term for another reason: this one no longer
  // has the tax, the next one is closed.
  xUpdate('rulegal', 'ЮЛ-02', { vat: '0' });
  xUpdate('rulegal', 'ЮЛ-04', { st: 'closed' });
  // A sole trader on the general system has to appear too, shortened to the form and the surname.
  const opened: Partial<OwnCompany> = { n: 'ИП Ёлкина Анна', kind: 'ИП', reg: 'osno', st: 'active' };
  xCreate('rulegal', opened, { silent: true });
  expect(vat()).toEqual(['ООО «Новое имя», ИП Ёлкина']);
  // The new sole trader has no patent, so both terms still name the earlier one; changing that
  // one's tax system removes them altogether.
  expect(found(/[Пп]атент/).map(({ who }) => who)).toEqual(['ИП Ладынин', 'ИП Ладынин']);
  xUpdate('rulegal', 'ЮЛ-06', { reg: 'usn6' });
  expect(found(/[Пп]атент/)).toEqual([]);
});

test('a hiring has to be reported by the next day, unless it was or the person has left', () => {
  on('2026-10-01');
  const reports = () => found(/о приёме/).map(({ d, t, who }) => `${dayMonth(d)}, ${t}, ${who}`);
  // At first nobody is listed, so whatever appears below comes from the updates.
  expect(reports()).toEqual([]);
  // Friday and the days before.
  xUpdate('ruemp', 'РС-001', { efs: 'due', hire: '2 окт 2026' });
  // The report on this hiring was due on 30 September, the day before the faked today, so the
  // calendar no longer shows it.
  xUpdate('ruemp', 'РС-002', { efs: 'due', hire: '29 сен 2026' });
  // Hired on 30 September, so the report would be due today; only the dismissal keeps it out. The
  // Friday hiring above moves over the weekend to Monday 5 October.
  xUpdate('ruemp', 'РС-003', { efs: 'due', hire: '30 сен 2026', st: 'fired' });
  expect(reports()).toEqual(['5 окт, ЕФС-1 о приёме: Дина Хасанова, ООО «Тарвик Кофе Москва»']);
});

test('the totals are the sums of the rows, without closed companies', () => {
  start('ru', { tab: 'tax' });
  // Queries the table anew at each call, as a refresh may have replaced its rows.
  const rows = () => $$('tbody tr', $('#view .panel')!).map((tr) => [...tr.children].map(words));
  const before = rows().length;
  // One row for each company and one for the total.
  expect(before).toBe(RUL.length + 1);
  xUpdate('rulegal', 'ЮЛ-01', { st: 'closed' });
  refresh();
  const all = rows();
  expect(all.length).toBe(before - 1);
  for (const column of [2, 4, 5, 6]) {
    // A cell without a readable number counts as 0, so it cannot spoil the sum.
    const sums = all.map((cells) => parseNum(cells[column]) || 0);
    // The total is the last row and has to be taken off before adding up, or it would be counted
    // into its own sum.
    const total = sums.pop()!;
    const seen = sums.reduce((one, other) => one + other, 0);
    // Totals from a million on are shown to a tenth of a million: 1 234 567 would read as 1 200
    // 000. Smaller ones must match exactly.
    expect(total).toBe(seen < 1e6 ? seen : Math.round(seen / 1e5) * 1e5);
  }
});

test('notices go out once for each period, and other screens know it', async () => {
  on('2026-12-21');
  start('ru', { tab: 'tax' });
  const button = () => $<HTMLButtonElement>('#view .panel-head .btn')!;
  // Presses the button and, if a dialog asks, confirms it. The result is the text of the dialog,
  // so an empty string means that nothing was asked and nothing confirmed.
  const agree = async () => {
    run('ruNotice', button());
    const asked = words(topModal());
    if (asked) run('confirmOk');
    await drawn();
    return asked;
  };
  // Takes the date and the status from the fourth deadline, which other screens get from
  // `taxDeadlines`.
  const state = () => taxDeadlines()[3].slice(1, 3);
  expect(state()).toEqual(['25 декабря', 'Через 4 дня']);
  // A company without workers and a closed one have no notice to send, which leaves 4 in the
  // dialog and in the audit entry.
  xUpdate('rulegal', 'ЮЛ-03', { staff: 0 });
  xUpdate('rulegal', 'ЮЛ-04', { st: 'closed' });
  expect(await agree()).toContain('По всем 4 юрлицам: НДФЛ');
  expect(said().at(-1)).toBe('Уведомления отправлены, ФНС распределит единый налоговый платёж по налогам');
  expect(AUDIT[0]).toMatchObject({
    what: 'Отправил уведомления об исчисленных суммах',
    obj: 'По 4 юрлицам, срок 25 декабря',
  });
  // After a restart the button must still be off, which shows that the sending is kept in storage
  // and not only in memory.
  await restart();
  go('ru', 'tax');
  expect([words(button()), button().disabled]).toEqual(['Уведомления отправлены', true]);
  expect(text('.reporting')).toMatch(/Все юрлица и ИП с работникамиОтправлено/);
  expect(state()).toEqual(['25 декабря', 'Отправлено']);
  expect(await agree()).toBe('');

  // The day after the deadline belongs to a new period, so the button works again although the
  // previous notice was sent.
  on('2026-12-26');
  refresh();
  expect(button().disabled).toBe(false);
  // The last days of December have a notice of their own.
  expect(state()).toEqual(['30 декабря', 'Через 4 дня']);
  await agree();
  expect(state()).toEqual(['30 декабря', 'Отправлено']);
  // On the last day of the year the next date is in January, 25 days ahead.
  on('2026-12-31');
  refresh();
  expect(state()).toEqual(['25 января', 'Через 25 дней']);
  expect(button().disabled).toBe(false);
  // The button was enabled just before, so the missing dialog is due to the role and not to a
  // notice already sent.
  personaApply('sales');
  go('ru', 'tax');
  expect(await agree()).toBe('');
});

test('the calculator reads sums as people type them, and counts by the scale of the year', async () => {
  start('ru', { tab: 'tax' });
  // Looked up at each use, since the screen is left and drawn again during the test.
  const field = () => $<HTMLInputElement>('#ruIncome')!;
  const panel = () => words(field().closest('.panel'));
  const type = async (value: string) => {
    field().value = value;
    run('ruNdflIn', field());
    await drawn();
  };
  // The calculator opens with 3 600 000: 13% of the first 2 400 000 is 312 000, 15% of the other 1
  // 200 000 is 180 000, together 492 000.
  expect(panel()).toContain('13%2 400 000 ₽312 000 ₽15%1 200 000 ₽180 000 ₽ НДФЛ за год492 000 ₽');
  // A decimal comma and a word for millions are understood: 312 000 plus 15% of the 100 000 above
  // the first step gives 327 000.
  await type('2,5 млн');
  expect(panel()).toContain('НДФЛ за год327 000 ₽');
  go('ru', 'legal');
  go('ru', 'tax');
  expect(words(field().closest('.panel'))).toContain('НДФЛ за год327 000 ₽');
  // The value is set without running `ruNdflIn`, as if the person were still typing; a redraw must
  // not put the last accepted sum back.
  field().value = '3,6 мл';
  refresh();
  expect(field().value, 'not yet typed to its end').toBe('3,6 мл');
  // Text that is no number stays as typed and is marked invalid, so that the person can correct
  // it.
  await type('много');
  refresh();
  expect([field().value, field().ariaInvalid]).toEqual(['много', 'true']);
  // An empty field counts as an income of zero.
  await type('');
  expect(panel()).toContain('НДФЛ за год0 ₽');
  expect(panel()).toContain('13% до 2,4 млн, 15% до 5 млн, 18% до 20 млн, 20% до 50 млн, 22% свыше. Граждане');
});
