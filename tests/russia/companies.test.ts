/*
 * Checks the register of Russian companies: income that grows with the date, findings and tax
 * estimates, numbers and VAT rates, the tab, trial documents and data kept by older versions. The
 * date is fixed at 10 November 2026, because income, forecasts and deadlines depend on it. To
 * reach another day, a test moves the clock and then tells the records about it. Some tests also
 * restart the records, to see what has really been stored.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { BIZ, type OwnCompany, RUL, ruDrNote, ruFc, ruOrg, TAX } from '#data';
import { $, $$, element, html, RUBS, run, topModal } from '#kit';
import { DB, ENT, workWeek, xCheckOne, xCreate, xForm, xGet, xUpdate } from '#records';
import { xVatInfo } from '#records/fields/line-totals.ts';
import { xDefaults } from '#records/form/body.ts';
import { isKept } from '#records/list/row/delete.ts';
import { ruCheck } from '#russia/companies/checks.ts';
import { ruTax } from '#russia/companies/estimate.ts';
import { drawn } from '../page/drawn.ts';
import { figures, text, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { start } from '../page/start.ts';
import { act, answer, offered, said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';

/** The page has been left open until that day. */
function goTo(day: string): void {
  // The clock has to move before the records learn of the new day. A time without a zone is local,
  // so ten o'clock falls on the given day wherever the test runs.
  vi.setSystemTime(new Date(`${day}T10:00`));
  DB.newDay();
}

beforeEach(() => {
  // Only Date is replaced. Real timers go on running for whatever the page waits for.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-11-10T10:00') });
  DB.newDay();
  DB.reset();
  start('ru', { tab: 'legal' });
});
afterEach(() => {
  // The real clock comes back before newDay, or the records would keep the invented date for the
  // next test.
  vi.useRealTimers();
  DB.reset();
  DB.newDay();
});

/**
 * Formatted sums contain non-breaking spaces, which would make equal-looking strings differ.
 */
const plain = (text: string) => text.replaceAll('\u00a0', ' ');
const findings = (r: OwnCompany) => ruCheck(r).map(([tone, text]) => `${tone}: ${plain(text)}`);

/**
 * Dates of the current year appear without it, so the row for January 2027 expects this text
 * without ' 2027'.
 */
const DIGITAL = 'warn: С 1 сен 2027 нужно принимать цифровой рубль: выручка больше 30 млн ₽. Подключите приём в кассах';

/**
 * Income stands in the order of the register, findings under the id of the company. The signature
 * ends 58 days after the day tested, on 7 January, 27 February and 14 March, which is why its
 * warning appears on all three days.
 */
const DAYS: [day: string, earned: string[], found: Record<string, string[]>][] = [
  [
    '2026-11-10',
    ['412 млн ₽', '63 млн ₽', '16,6 млн ₽', '38 млн ₽', '14,2 млн ₽', '17,9 млн ₽'],
    {
      'ЮЛ-02': [DIGITAL],
      'ЮЛ-05': ['warn: Подпись руководителя (УКЭП от ФНС) истекает 7 янв 2027'],
      'ЮЛ-06': [
        'warn: Доход по патенту 17,9 млн ₽ из 20 млн ₽: лимит будет превышен в декабре. Подготовьте переход на УСН с НДС',
        'warn: Патент на 2027 год не дадут: доход с начала года 17,9 млн ₽ уже больше лимита 2027 года 15 млн ₽. Подайте уведомление о переходе на УСН до 31 декабря',
      ],
    },
  ],
  [
    '2026-12-31',
    ['479 млн ₽', '73,2 млн ₽', '19,3 млн ₽', '44,2 млн ₽', '16,5 млн ₽', '20,8 млн ₽'],
    {
      'ЮЛ-02': [DIGITAL],
      'ЮЛ-05': ['warn: Подпись руководителя (УКЭП от ФНС) истекает 27 фев 2027'],
      'ЮЛ-06': [
        'err: Доход по патенту больше 20 млн ₽ — право на патент утрачено, переход на УСН',
        'warn: Патент на 2027 год не дадут: доход с начала года 20,8 млн ₽ уже больше лимита 2027 года 15 млн ₽. Подайте уведомление о переходе на УСН до 31 декабря',
      ],
    },
  ],
  [
    '2027-01-15',
    ['20 млн ₽', '3,1 млн ₽', '804 063 ₽', '1,8 млн ₽', '687 813 ₽', '867 031 ₽'],
    {
      'ЮЛ-02': [DIGITAL.replace(' 2027', '')],
      'ЮЛ-05': ['warn: Подпись руководителя (УКЭП от ФНС) истекает 14 мар'],
      'ЮЛ-06': [
        'warn: Доход по патенту 867 031 ₽ из 15 млн ₽: лимит будет превышен в сентябре. Подготовьте переход на УСН с НДС',
        'warn: Патент на 2028 год не дадут: по прогнозу доход за год 20,8 млн ₽ больше лимита 2028 года 10 млн ₽. Подайте уведомление о переходе на УСН до 31 декабря',
      ],
    },
  ],
];

test.each(DAYS)(
  'on %s, companies have earned what an even year comes to, and hear what that means',
  (day, earned, found) => {
    goTo(day);
    // 15 January counts as half a month: 19 297 500 ₽ a year / 24 gives 804 063 ₽ for the third
    // company. On 31 December the whole year has been earned.
    expect(RUL.map(({ inc }) => plain(RUBS(inc)))).toEqual(earned);
    // A year has 12 months, and 10 November is 10 10/31 of them: 412 million become 478,95.
    expect(RUL.map((r) => Math.round(ruFc(r) / 1000))).toEqual([478_950, 73_238, 19_298, 44_175, 16_508, 20_809]);
    // Companies without findings are dropped, so one that is missing from the table must have
    // none. The month follows from the forecast: ЮЛ-06 earns about 20,8 / 12 = 1,73 million a
    // month and reaches 15 million after 8,65 months, in September. The 20 million of 2026 are
    // reached after 11,5 months, in December.
    expect(Object.fromEntries(RUL.map((r) => [r.id, findings(r)]).filter(([, all]) => all.length))).toEqual(found);

    // Of a quarter: VAT and the tax of the regime. Of a month: contributions and income tax of 92 000 ₽ a worker.
    const due = RUL.map(ruTax).map(({ vat, main, ins, ndfl }) =>
      [vat, main, ins, ndfl].map((sum) => Math.round(sum / 1000)),
    );
    // ISO dates can be compared as text. The contributions of the second company are the one sum
    // that differs between the years; the rest is the same on all three days. For the nine workers
    // of the third company, 9 × 92 000 ₽ × 30% gives 248 thousand of contributions, and 13% gives
    // 108 thousand of income tax.
    const small = day < '2027' ? 557 : 569;
    expect(due).toEqual([
      [12_159, 2739, 1270, 550],
      [872, 654, small, 335],
      [0, 145, 248, 108],
      [1142, 301, 331, 144],
      [0, 144, 580, 251],
      [0, 96, 83, 36],
    ]);
  },
);

test('whoever sells on a large scale has to take digital roubles', () => {
  // One company for each band: 412 million is above 120, 63 million lies between 30 and 120, and
  // 16,6 million is below 30.
  expect([1, 2, 3].map((n) => plain(ruDrNote(ruOrg(`ЮЛ-0${n}`))))).toEqual([
    'выручка больше 120 млн ₽ — приём цифрового рубля обязателен.',
    'с 1 сен 2027 приём станет обязательным: выручка больше 30 млн ₽. Приём уже подключён.',
    'выручка ниже 30 млн ₽, цифровой рубль пока не обязателен, но подключён.',
  ]);
});

test('income that somebody has entered is of its year, for demo companies and new ones', async () => {
  const { id } = xCreate('rulegal', {
    n: 'ООО «Двор»',
    inn: '7704182504',
    ogrn: '',
    reg: 'usn6',
    inc: 21_000_000,
    staff: 2,
  });
  xUpdate('rulegal', 'ЮЛ-03', { inc: 25_000_000 });
  const earned = () => ['ЮЛ-03', id].map((id) => xGet('rulegal', id)!.inc);
  const TOO_MUCH = /^err: Доход 2\d млн ₽ — больше 20 млн ₽\. С 1-го числа следующего месяца нужно платить НДС: 5%, 7%/;
  // The sum entered counts as it is, for the demo company and the new one alike. Both are above 20
  // million, so each gets this one error and no forecast beside it.
  for (const one of ['ЮЛ-03', id]) expect(findings(ruOrg(one))).toEqual([expect.stringMatching(TOO_MUCH)]);
  // Later in the same year the entered sums neither grow nor get lost with a restart.
  goTo('2026-12-31');
  await restart();
  expect(earned()).toEqual([25_000_000, 21_000_000]);
  goTo('2027-01-15');
  // In the new year the demo company goes back to its even income, while the new one, which has
  // none, begins at 0.
  expect(earned()).toEqual([804_063, 0]);
  await restart();
  expect(earned()).toEqual([804_063, 0]);
  // Another change doesn't hold the income of that day.
  xUpdate('rulegal', 'ЮЛ-03', { staff: 10 });
  // By the end of March a quarter has been earned: 19 297 500 / 4 = 4 824 375 ₽. Had the change of
  // staff stored the income of 15 January along with it, the sum would have stayed at 804 063 ₽.
  goTo('2027-03-31');
  await restart();
  expect([ruOrg('ЮЛ-03').staff, earned()]).toEqual([10, [4_824_375, 0]]);
});

test('the checks of the simplified, the automated and the general regime', () => {
  // A copy with other values, so the register itself stays as it was.
  const company = (values: Partial<OwnCompany>): OwnCompany => ({ ...ruOrg('ЮЛ-03'), ...values });
  // The forecast multiplies by 12 / 10,32 on this day: 250 million become 290,6, above the 272,5
  // allowed for a rate of 5%. Parts of the texts are enough, but their number and order have to
  // match. A closed company has no findings, whatever its income.
  const cases: [Partial<OwnCompany>, string[]][] = [
    [{ inc: 18_000_000 }, ['warn: По прогнозу доход превысит 20 млн ₽ в декабре. Заранее']],
    [{ inc: 0 }, []],
    [{ vat: '5', inc: 250_000_000 }, ['warn: Ставка 5% доступна при доходе до 272,5 млн ₽, по прогнозу — 290,6 млн ₽']],
    [
      { vat: '5', inc: 280_000_000 },
      ['err: Доход 280 млн ₽ больше 272,5 млн ₽: с 1-го числа следующего месяца ставка НДС 7%'],
    ],
    [
      { vat: '7', inc: 450_000_000 },
      [
        'warn: Ставка 7% доступна при доходе до 490,5 млн ₽',
        'warn: По прогнозу доход превысит лимит УСН 490,5 млн ₽ в декабре',
      ],
    ],
    [
      { vat: '22', inc: 500_000_000, staff: 131 },
      ['err: Превышен лимит УСН 490,5 млн ₽', 'err: Больше 130 сотрудников'],
    ],
    [{ reg: 'psn', inc: 0, staff: 16 }, ['err: На патенте не больше 15 работников']],
    [{ reg: 'ausn', staff: 6 }, ['err: Превышены условия АУСН: 60 млн ₽ дохода или 5 работников']],
    [{ reg: 'osno', inc: 900_000_000, ukep: '1 ноя' }, ['warn: Подпись руководителя (УКЭП от ФНС) истекает 1 ноя']],
    [{ st: 'closed', inc: 900_000_000, ukep: '1 ноя' }, []],
  ];
  // The values serve as the message, to tell which case of the loop has failed.
  for (const [values, expected] of cases)
    expect(findings(company(values)), JSON.stringify(values)).toEqual(
      expected.map((part) => expect.stringContaining(part)),
    );
});

test('the numbers of a company are those of its form', () => {
  // Lays the given values over ЮЛ-03 before checking one field, because the right length depends
  // on whether it is a company or a sole trader. An empty string means that the value is accepted.
  const wrong = (r: Partial<OwnCompany>, k: 'inn' | 'kpp' | 'ogrn', value: string) =>
    xCheckOne('rulegal', { ...xGet('rulegal', 'ЮЛ-03')!, ...r }, ENT.rulegal!.F[k]!, value);
  const trader = { kind: 'ИП', inn: '770715284682', ogrn: '326770005128461' } as const;
  // The last digit of an ОГРН comes from the remainder of the first twelve divided by 11. For
  // 126770004128 that is 9, so 8 at the end is refused.
  expect([
    wrong({}, 'inn', '7704182504'),
    wrong({}, 'inn', '500100732259'),
    wrong(trader, 'inn', '500100732259'),
    wrong({}, 'inn', '7704123450'),
    wrong({}, 'kpp', '7704'),
    wrong({}, 'ogrn', '1267700041288'),
    wrong({}, 'ogrn', '12677000412890'),
    wrong({}, 'ogrn', '326770005128461'),
    wrong(trader, 'ogrn', '326770005128461'),
    wrong(trader, 'ogrn', '326770005128462'),
  ]).toEqual([
    '',
    'ИНН — 10 цифр у ООО, 12 у ИП',
    '',
    'Уже есть: «ООО «Тарвик Ритейл Рус»»',
    'КПП: 9 символов',
    'Контрольная цифра ОГРН не сходится',
    'ОГРН — 13 цифр, ОГРНИП — 15',
    'ОГРН — 13 цифр, ОГРНИП — 15',
    '',
    'Контрольная цифра ОГРНИП не сходится',
  ]);
  xForm('rulegal');
  answer({ n: 'ИП Ким', kind: 'ИП', inn: '500100732258', ogrn: '326770005128461' });
  expect(words(topModal())).toContain('ИНН не прошёл проверку контрольной суммы');
  expect($('[data-wrap=kpp]', topModal()!)!.checkVisibility()).toBe(false);
  // The dialog is still open after the refusal and keeps what was filled in, so just the changed
  // fields are given. Spaces between the digits of the ОГРН do no harm.
  answer({ inn: '500100732259', ogrn: '3267 7000 512 8461', staff: 2.5 });
  expect(words(topModal())).toContain('Введите целое число');
  // Empty numbers are saved as 0, and a sole trader gets an empty КПП.
  answer({ staff: '', inc: '' });
  expect(RUL.at(-1)).toMatchObject({ id: 'ЮЛ-07', kind: 'ИП', kpp: '', st: 'reg', msp: true, staff: 0, inc: 0 });
});

test('what a company sells has its new VAT rate at once', () => {
  // Asks for the rate that a new record of each type would start with, so no record has to be
  // created.
  const rates = () =>
    (['sale', 'invoice', 'b2b', 'order'] as const).map((type) => xVatInfo(type, xDefaults(ENT[type]!))[0]);
  expect(rates()).toEqual(['22', '22', '22', '22']);
  const norms = TAX.RU[2027];
  // A changed copy takes the place of the norms, so the original object can be put back untouched.
  TAX.RU[2027] = { ...norms, vat: 25 };
  goTo('2027-01-15');
  expect([rates(), ruOrg().vat]).toEqual([['25', '25', '25', '25'], '25']);
  TAX.RU[2027] = norms;
  goTo('2026-11-10');
  // On the simplified regime the company's own rate counts. On a patent the rate is 0, although 5
  // was stored just before.
  xUpdate('rulegal', 'ЮЛ-01', { reg: 'usn15', vat: '5' });
  expect(rates()).toEqual(['5', '5', '5', '5']);
  xUpdate('rulegal', 'ЮЛ-01', { reg: 'psn' });
  expect([rates(), ruOrg().vat]).toEqual([['0', '0', '0', '0'], '0']);
});

test('companies through which a business sells stay, the others can go', () => {
  const kept = RUL.map((r) => isKept('rulegal', xGet('rulegal', r.id) as never));
  expect(kept).toEqual([true, true, true, true, true, false]);
});

test('the tab shows all companies but the closed ones, with their limits and what to do', async () => {
  await drawn();
  // The sum is 412 + 63 + 16,6 + 38 + 14,2 + 17,9 million. The last figure counts findings, not
  // companies: one each for ЮЛ-02 and ЮЛ-05, two for ЮЛ-06.
  expect(figures()).toEqual(['6', '561,7 млн ₽', expect.stringMatching(/млн ₽$/), '4']);
  // Without such a card the text is empty, which is how the closed company is recognised at the
  // end.
  const card = (name: string) => words($$('#view .cards > .panel').find((el) => words(el).includes(name)));
  expect(card('Логистик')).toMatch(/Порог НДС на УСН16,6 млн ₽ из 20 млн ₽.*Работников9 из 130/);
  expect(card('Ритейл')).toContain('Налог на прибыль 25%, НДС 22%, доход 412 млн ₽');
  expect(card('Ладынин')).toMatch(
    /Лимит дохода по патенту17,9 млн ₽ из 20 млн ₽.*3 из 15.*Патент на 2027 год не дадут/,
  );
  expect(text('#view .note')).toContain('Mirel следит за порогами и сроками:');
  // A sixteenth worker is an error rather than a warning, and has to bring the last company of the
  // register to the top of the list.
  xUpdate('rulegal', 'ЮЛ-06', { staff: 16 });
  await drawn();
  expect(text('#view .note li')).toMatch(/^ИП Ладынин/);
  for (const id of ['ЮЛ-02', 'ЮЛ-05', 'ЮЛ-06']) xUpdate('rulegal', id, { st: 'closed' });
  await drawn();
  expect([figures()[0], figures()[3], card('Ладынин'), $('#view .note')]).toEqual(['3', '0', '', null]);
});

// VAT is contained in the total: 120 000 × 22 / 122 = 21 639,34 ₽. The stored rate of 0 makes no
// difference to ЮЛ-01, which is on the general regime.
test.each([
  ['ЮЛ-01', { vat: '0' }, '1', /Итого: 120 000 ₽ ?в т. ч. НДС 22%: 21 639,34 ₽/, 'НДС 22% выделен'],
  ['ЮЛ-06', {}, '2', /Без НДС: ИП на патентной системе не является плательщиком НДС/, 'без НДС, статус 2'],
  ['ЮЛ-03', { reg: 'ausn' }, '2', /Без НДС: применяющие АУСН .* от 25.02.2022/, 'без НДС, статус 2'],
])('the trial document of %s %o has status %s', async (id, values, status, total, message) => {
  xUpdate('rulegal', id, values);
  run('ruUpd', element(html`<i data-id="${id}"></i>`));
  answer({ buyer: '', sum: 0 });
  expect($$('.err', topModal()!)).toHaveLength(2);
  // The buyer's name is markup on purpose: it has to reach the paper as text, so that no image
  // element comes of it.
  const paper = await saved(() => answer({ buyer: '<img src=x>', sum: 120_000 }));
  const page = new DOMParser().parseFromString(paper, 'text/html');
  expect([page.title, page.querySelector('img')]).toEqual([
    `Универсальный передаточный документ (статус ${status})`,
    null,
  ]);
  expect(words(page.body)).toMatch(total);
  await vi.waitFor(() => expect(said()).toContain(`УПД сформирован: ${message}`));
});

test('the tax service knows what a company owes', () => {
  act('rulegal', ruOrg('ЮЛ-02'), 'Проверить контрагента в ФНС');
  // A negative balance is a debt, and the message names it without the minus.
  xUpdate('rulegal', 'ЮЛ-02', { ens: -5000 });
  act('rulegal', ruOrg('ЮЛ-02'), 'Проверить контрагента в ФНС');
  expect(said().slice(-2)).toEqual([
    'ООО «Тарвик Кофе Москва»: действует, не в списке массовых адресов, задолженности по налогам нет',
    'ООО «Тарвик Кофе Москва»: действует, не в списке массовых адресов, задолженность по налогам 5 000 ₽',
  ]);
  xUpdate('rulegal', 'ЮЛ-02', { st: 'closed' });
  expect(offered('rulegal', ruOrg('ЮЛ-02'))).not.toContain('Проверить контрагента в ФНС');
});

test('what older versions kept of companies with a business and in the settings is in the register', async () => {
  const biz = xCreate('biz', { name: 'Двор', type: 'Кофейни', city: 'Москва', lead: 'Анна', short: 'ДВ', staff: 0 });
  // Puts the numbers on the business itself, as older versions kept them, and saves them so that
  // the restart finds them there.
  Object.assign(biz, { inn: '7704182504', kpp: '770401001', ogrn: '1027700123450', reg: 'usn6' });
  DB.save('biz', biz.id);
  workWeek.set({ n: 'ООО «Новое имя»', to: '20:00' } as never);
  // The second restart shows that moving the data twice doesn't create the company twice.
  for (let i = 0; i < 2; i++) await restart();
  expect(RUL.filter(({ inn }) => inn === '7704182504')).toMatchObject([
    { n: 'ООО «Двор»', biz: biz.id, reg: 'usn6', st: 'active' },
  ]);
  expect([BIZ.at(-1), ruOrg().n, workWeek.get()]).toEqual([
    expect.not.objectContaining({ inn: expect.anything() }),
    'ООО «Новое имя»',
    { to: '20:00' },
  ]);
});
