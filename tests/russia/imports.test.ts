/*
 * Runs the import side of the Russian section in a real page: contracts with their bank
 * registration, deliveries with their VAT, and the payments these cause. Each test begins on 10
 * December 2026 with fresh demo data, then changes records through the record functions or through
 * the actions a person would press. The outcome is read back from the records, from the messages
 * shown and from the screen. Records, payments and norms are shared module state, so a test that
 * changes something outside the database puts it back itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { APPROVALS, type CurrencyContract, type Import, PAYMENTS, RUFX, RUIMP, TAX } from '#data';
import { $, $$, topModal } from '#kit';
import { apprDone } from '#record-types/approvals/decide.ts';
import { DB, undo, xCreate, xDelete, xDup, xForm, xGet, xSetStatus, xUpdate } from '#records';
import { ruVatDue } from '#russia/imports/import.ts';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act, answer, offered, said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';

/**
 * Both helpers look the record up on each call, so an assertion made after an undo, an update or a
 * restart doesn't rest on an object fetched earlier.
 */
const contract = (id = 'ВК-04') => xGet('rufx', id)!;
const delivery = (id = 'ИМ-14') => xGet('ruimp', id)!;
const newContract = (values: Partial<CurrencyContract>) =>
  xCreate('rufx', { cp: 'ТОО «Орда»', org: 'ЮЛ-01', kind: 'Импорт', sum: 0, unk: '', grp: false, ...values });

/** The demo data as they are on that day. */
async function on(day: string, toFake?: ['Date']): Promise<void> {
  // The clock comes first, because the demo data are set up after it and have to see this day.
  // With `['Date']` only the date is faked and timers run on, which tests that wait for drawing
  // rely on; without it the timers stand still too, until a test advances them.
  vi.useFakeTimers({ now: new Date(`${day}T12:00`), toFake });
  DB.newDay();
  DB.reset();
  await DB.flush();
  start('ru', { tab: 'eaeu' });
}

beforeEach(() => on('2026-12-10', ['Date']));
afterEach(() => void vi.useRealTimers());

test('what the bank needs of a contract follows from its sum and direction, until it is registered', () => {
  // The pairs sit on both sides of each limit: 1,000,000 still needs just the code, one rouble
  // more needs documents. Registration starts at exactly 3,000,000 for an import but at 10,000,000
  // for an export, whatever the case of the letters in the kind. Kind and sum are compared along
  // with the state so that a failure shows which row it was.
  for (const [kind, sum, st] of [
    ['Импорт товаров', 1_000_000, 'code'],
    ['Импорт товаров', 1_000_001, 'docs'],
    ['Импорт товаров', 2_999_999, 'docs'],
    ['Импорт товаров', 3_000_000, 'need'],
    ['На ЭКСПОРТ', 9_999_999, 'docs'],
    ['На ЭКСПОРТ', 10_000_000, 'need'],
  ] as const)
    expect([kind, sum, newContract({ kind, sum }).st]).toEqual([kind, sum, st]);

  // Nobody chooses what the sum says.
  xSetStatus('rufx', 'ВК-04', 'code', { byHand: true });
  expect(contract().st).toBe('need');
  act('rufx', contract(), 'Поставить на учёт в банке');
  expect(said().at(-1)).toBe('Банк поставил контракт на учёт: УНК 26120013/1481/0000/2/1');
  // Undoing takes back the number together with the state, and the second registration then gets
  // the very same number, as line by line below.
  undo();
  expect(contract()).toMatchObject({ st: 'need', unk: '' });
  act('rufx', contract(), 'Поставить на учёт в банке');
  // At 500,000 an unregistered contract would fall back to `code`. Once it has its number, a
  // smaller sum no longer moves the state.
  xUpdate('rufx', 'ВК-04', { sum: 500_000 });
  expect(contract()).toMatchObject({ st: 'onreg', unk: '26120013/1481/0000/2/1' });
  expect(offered('rufx', contract())).toEqual([]);
});

test('no two contracts get the same number', () => {
  // Somebody has typed the number that comes next.
  newContract({ sum: 4e6, unk: '26120013/1481/0000/2/1' });
  const all: string[] = [];
  // The first round registers the demo contract, the other three a new one each. The second of the
  // four is deleted right after it got its number, so the later rounds show that a number isn't
  // given again when its contract is gone.
  for (let i = 0; i < 4; i++) {
    const { id } = i ? newContract({ sum: 5e6 }) : contract();
    act('rufx', contract(id), 'Поставить на учёт в банке');
    all.push(contract(id).unk);
    if (i === 1) xDelete('rufx', id);
  }
  // Four numbers were given here, and three more stand in the list: the typed one and those the
  // demo contracts already had. A set of seven means that none of them coincide.
  expect(new Set([...all, ...RUFX.map(({ unk }) => unk)].filter(Boolean)).size).toBe(4 + 3);
  expect(xDup('rufx', 'ВК-01')).toMatchObject({ unk: '', st: 'need' });
});

test('the screen sums up the last twelve months, what is due, and what companies trade within the group', async () => {
  // The second figure is the VAT of delivery ИМ-14: 22% of 1,324,800 is 291,456.
  expect(figures()).toEqual(['3,4 млн ₽', '291 456 ₽', '2', '2 из 4']);
  const group = () => $$('#view .item').map(words);
  expect(group()).toEqual([expect.stringMatching(/^ООО «Тарвик Ритейл Рус» ↔ .*150,4 млн ₽ в год.*Контролируемые$/)]);
  // With the smaller sum the yearly trade falls from 150.4 million to below the limit of 120
  // million. The row stays in the list but is no longer marked as controlled.
  xUpdate('rufx', 'ВК-01', { sum: 117_600_000 });
  xUpdate('rulegal', 'ЮЛ-01', { st: 'closed' });
  await drawn();
  expect(group()).toEqual([expect.stringMatching(/ниже порога 120 млн ₽ — сделки не контролируемые ?Ниже порога$/)]);

  // New Year ends none of it, but what is a year old drops out.
  await on('2027-01-03', ['Date']);
  // `on` has loaded the demo data afresh, so the edits above are gone. The deliveries of 2026
  // still count in January, which a sum by calendar year would lose.
  expect(figures().slice(0, 2)).toEqual(['3,4 млн ₽', '291 456 ₽']);
  // This date is exactly one year before the faked day, and that is already too old to count: two
  // deliveries remain.
  xUpdate('ruimp', 'ИМ-15', { date: '3 янв 2026' });
  await drawn();
  expect($$('#view .kpi').slice(0, 2).map(words)).toEqual([
    expect.stringMatching(/2 поставки$/),
    expect.stringMatching(/до 20 янв$/),
  ]);
});

test('VAT is due on the 20th of the next month, at the rate of the day', () => {
  // The date is all that the function gets here, hence the cast.
  const due = (date: string) => ruVatDue({ date } as Import);
  // 20 December is a Sunday.
  expect(['31 янв 2026', '1 ноя', '5 дек'].map(due)).toEqual(['20 фев 2026', '20 дек', '20 янв 2027']);
  // The norms are shared by all tests, so the year gets a changed copy and the original object
  // goes back at the end. The delivery is dated in January 2027 while the clock says December
  // 2026: a VAT of a quarter, 331,200, shows that the rate follows the date of the delivery.
  const norms = TAX.RU[2027];
  TAX.RU[2027] = { ...norms, vat: 25 };
  xUpdate('ruimp', 'ИМ-14', { date: '5 янв 2027' });
  expect(delivery().vat).toBe(1_324_800 / 4);
  TAX.RU[2027] = norms;
});

test('traced goods keep the numbers of their batches when somebody edits the lines, but a copy has none', async () => {
  const batch = '10702070/221026/3014520/1';
  xForm('ruimp', 'ИМ-14');
  // The last three inputs belong to the last line of goods, and the first two of them are its name
  // and quantity.
  const [name, quantity] = $$<HTMLInputElement>('.items .row input', topModal()).slice(-3);
  expect(name.value).toBe('Холодильник двухкамерный');
  quantity.value = '10';
  // Setting `value` from code fires no event, so the form has to be told; the event bubbles so
  // that a listener further up hears it as well.
  quantity.dispatchEvent(new Event('input', { bubbles: true }));
  answer();
  const [line] = delivery().lines.slice(-1);
  expect(line).toMatchObject({ q: 10, rnpt: batch });
  // Two refrigerators fewer at 38,900 each: 1,324,800 − 77,800 = 1,247,000. The VAT has to follow
  // that new sum.
  expect(delivery().sum).toBe(1_324_800 - 2 * 38_900);
  expect(delivery().vat).toBe(TAX.vatOn(delivery().sum, 22));
  const copy = xDup('ruimp', 'ИМ-14') as unknown as Import;
  expect(copy.lines.some(({ rnpt }) => rnpt)).toBe(false);
  expect(copy).toMatchObject({ zv: 'draft', stat: 'due', pay: 'due' });
});

test('whoever imports does so under a contract of their own', () => {
  const open = (field: string) => $(`[data-fk=${field}] button`, topModal())!.click();
  const choices = () => $$('.picker [role=option]');
  const importer = (name: string) => {
    open('org');
    choices()
      .find((el) => words(el).includes(name))!
      .click();
    return words($('[data-fk=fx]', topModal()));
  };
  xForm('ruimp');
  // The three companies are chosen one after another in the same form. The second has no contract
  // to fill in, and must not be left with the one that the first had brought.
  expect(['Кофе', 'Логистик', 'Ритейл'].map(importer)).toEqual([
    'ТОО «Kofe Jolyent» (Казахстан)',
    'Выберите',
    'ТОО «Tarvik Retail» (Казахстан)',
  ]);
  open('fx');
  // Of the four contracts, three are this company's.
  expect(choices().filter((el) => /Казахстан|Китай/.test(words(el)))).toHaveLength(3);
});

test('three steps done at once each count, and paying is asked about', () => {
  // Nothing is awaited between the steps, so each has to build on what the one before it stored; a
  // step that wrote back an older state of the delivery would lose the others. Payment alone waits
  // for the confirmation.
  act('ruimp', delivery(), 'Отправить заявление о ввозе');
  act('ruimp', delivery(), 'Подать статформу');
  act('ruimp', delivery(), 'Уплатить НДС через ЕНП');
  expect(words(topModal()!)).toContain('Уплатить 291 456 ₽?');
  expect(delivery().pay).toBe('due');
  $('[data-a=confirmOk]')!.click();
  expect(delivery()).toMatchObject({ zv: 'sent', stat: 'sent', pay: 'paid' });
  expect(offered('ruimp', delivery())).toEqual([]);
});

test('the VAT leaves the bank account of the importer, once', () => {
  const balance = xGet('bank', 'bk1')!.bal;
  const before = PAYMENTS.length;
  const pay = (id: string) => act('ruimp', delivery(id), 'Уплатить НДС через ЕНП');
  const agree = () => $('[data-a=confirmOk]')!.click();
  pay('ИМ-14');
  // Somebody pays elsewhere meanwhile, and says so in another window.
  xUpdate('ruimp', 'ИМ-14', { pay: 'paid' });
  agree();
  expect([PAYMENTS.length, said().at(-1)]).toEqual([before, 'Платёж не отправлен: НДС уже уплачен или изменился']);

  xUpdate('ruimp', 'ИМ-14', { pay: 'due' });
  pay('ИМ-14');
  agree();
  // The newest payment stands first in the list, which the indexes 0 and 1 further down rely on
  // too.
  expect(PAYMENTS[0]).toMatchObject({ from: 'bk1', sum: 291_456, knp: '911', st: 'done' });
  expect(xGet('bank', 'bk1')!.bal).toBe(balance - 291_456);
  expect(offered('ruimp', xDup('ruimp', 'ИМ-14')!)).toContain('Уплатить НДС через ЕНП');

  // The finance director decides about large ones. What is refused can be paid later.
  const { id } = xCreate('ruimp', {
    sup: 'ТОО',
    org: 'ЮЛ-03',
    date: '10 дек',
    lines: [{ n: 'Чай', q: 1, p: 1e7 }],
    pay: 'due',
  });
  // The first round refuses and the second approves. The VAT is 22% of 10,000,000, so 2,200,000,
  // and unlike the 291,456 above it waits for a decision. Meanwhile the delivery remains due but
  // paying isn't offered, so it can't be sent twice; after the refusal the second round can pay
  // again.
  for (const approved of [false, true]) {
    pay(id);
    agree();
    expect([delivery(id).pay, PAYMENTS[0].from, PAYMENTS[0].st]).toEqual(['due', 'bk2', 'appr']);
    expect(offered('ruimp', delivery(id))).not.toContain('Уплатить НДС через ЕНП');
    apprDone(APPROVALS.find((r) => r.pay === PAYMENTS[0].id)!.id, approved);
  }
  expect([delivery(id).pay, PAYMENTS[0].st, PAYMENTS[1].st]).toEqual(['paid', 'done', 'rej']);
  // Three payments were added: the one done at once, the refused one and the approved one. The
  // attempt on a delivery that was already paid left none.
  expect(PAYMENTS).toHaveLength(before + 3);
});

test('the tax service accepts a statement, also when the window was closed meanwhile', async () => {
  // Set up again with the timers faked as well, because the answer of the tax service comes by a
  // timer. It is still missing after 2,400 ms and there after 2,600 ms.
  await on('2026-12-10');
  act('ruimp', delivery(), 'Отправить заявление о ввозе');
  vi.advanceTimersByTime(2400);
  expect(delivery().zv).toBe('sent');
  vi.advanceTimersByTime(200);
  expect([delivery().zv, said().at(-1)]).toEqual(['accepted', 'ФНС поставила отметку на заявлении ИМ-14']);

  const { id } = xCreate('ruimp', { sup: 'ТОО «Орда»', org: 'ЮЛ-01', date: '10 дек', lines: [], zv: 'draft' });
  act('ruimp', delivery(id), 'Отправить заявление о ввозе');
  // Clearing the timers drops the pending answer, as closing the window would. The statement can
  // then be accepted only if the restart takes it up again from the stored state, and without
  // adding the delivery a second time.
  await restart(() => vi.clearAllTimers());
  vi.advanceTimersByTime(10000);
  expect(delivery(id).zv).toBe('accepted');
  expect(RUIMP.filter((r) => r.id === id)).toHaveLength(1);
});
