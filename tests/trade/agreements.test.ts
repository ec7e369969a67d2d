/*
 * Follows sales agreements through everything that hangs on them: credit limits, blocked
 * shipments, requests for an exception and the terms in the client's cabinet. Records are changed
 * through xCreate, xUpdate and xDelete, and trCredit() is then asked again, as debt and block
 * follow from invoices and agreements. The path of an exception runs from the trExc action through
 * a request in APPROVALS to apprDone(), whose decision shows in the exc of the sales. The arrays
 * are shared with the program, so entries pushed by hand bypass the checks of xCreate.
 */
import { expect, test } from 'vitest';
import { AGREES, APPROVALS, CL, CO, INVOICES, type Invoice, NOTIFS, SALES } from '#data';
import { $, dateStr, dDiff, run, S, topModal } from '#kit';
import { apprDone } from '#record-types/approvals/decide.ts';
import '#record-types/index.ts';
import { ENT, isFixed, undo, xCheckOne, xCreate, xDelete, xGet, xRestore, xUpdate } from '#records';
import { trCredit } from '#trade/agreements/credit.ts';
import '#trade/index.ts';
import { ship } from '#trade/sales/shipment.ts';
import { act, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';

const [velmora, , lenorra] = AGREES;
/**
 * Formatted sums may hold non-breaking spaces; turned into ordinary ones they can be compared with
 * text typed here.
 */
const plain = (text: string) => text.replace(/\s/g, ' ');

/**
 * Makes an open invoice with one line, dated forty days back and due in five days. A negative due
 * makes it overdue, and more is spread last, so it overrides any of the defaults.
 */
function bill(cl: string, sum: number, due = 5, more: Partial<Invoice> = {}): Invoice {
  const lines = [{ n: 'Поставка', q: 1, p: sum }];
  return xCreate('invoice', {
    cl,
    biz: 'retail',
    lines,
    incl: true,
    vat: '22',
    date: dateStr(-40),
    due: dateStr(due),
    st: 'wait',
    ...more,
  });
}

test('a client is blocked beyond the limit or with an overdue rest, whoever looks and with whatever agreement', () => {
  const client = 'Новый клиент';
  const state = () => {
    const { debt, left, block, why } = trCredit(client);
    return [debt, left, block, plain(why)];
  };
  expect(state()).toEqual([0, undefined, false, '']);

  const terms = xCreate('agree', { n: 'Первое', side: 'sale', cp: client, limit: 10_000_000, st: 'active' });
  // A debt equal to the limit is still allowed; the block begins with one rouble more.
  const open = bill(client, 10_000_000);
  expect(state()).toEqual([10_000_000, 0, false, '']);
  xUpdate('invoice', open.id, { lines: [{ n: 'Поставка', q: 1, p: 10_000_001 }] });
  expect(state()).toEqual([10_000_001, -1, true, 'лимит 10 млн ₽ превышен на 1 ₽']);

  // A later agreement changes nothing, as long as the first one holds.
  AGREES.push({ ...terms, id: 'СГ-900', limit: 50_000_000 });
  expect(trCredit(client).lim).toBe(10_000_000);
  xUpdate('agree', terms.id, { st: 'expired' });
  // Once the first has expired the limit is 50 million, and the debt of 10 000 001 no longer
  // blocks.
  expect(trCredit(client)).toMatchObject({ lim: 50_000_000, block: false });

  const late = bill(client, 3_000_000, -3);
  xUpdate('invoice', late.id, { payDay: dateStr(0), payNow: 2_000_000 });
  // The invoices belong to 'retail', yet the debt must be the same when another business is
  // selected. It is 10 000 001 plus the unpaid 1 000 000, which makes 11 000 001 and leaves 38 999
  // 999 of 50 million. The block comes from the overdue rest alone, far below the limit.
  S.biz = 'cafe';
  expect(state()).toEqual([11_000_001, 38_999_999, true, 'просрочка 1 000 000 ₽']);
  S.biz = 'all';
  xUpdate('invoice', late.id, { payDay: dateStr(0), payNow: 1_000_000 });
  expect(trCredit(client).block).toBe(false);
});

test('who is renamed keeps agreement, limit and block, also after a restart', async () => {
  const { id } = CO.find(({ n }) => n === lenorra.cp)!;
  xUpdate('company', id, { n: 'Ленорра Девелопмент' });
  const { ag, over, lim, block } = trCredit('Ленорра Девелопмент');
  expect([ag?.id, over, lim, block]).toEqual(['СГ-103', 44_000_000, 40_000_000, true]);
  // The new name has to be found in what was stored, not just in the records still in memory.
  await restart();
  expect(trCredit('Ленорра Девелопмент').ag?.id).toBe('СГ-103');

  const coffee = AGREES.find(({ id }) => id === 'СГ-201')!;
  // The same holds for the buying side: the agreement refers to its supplier by name, so renaming
  // the supplier has to reach it.
  xUpdate('supplier', 'sp303', { n: 'Арвело' });
  expect(coffee.cp).toBe('Арвело');
});

test.each([
  ['sale', 'PackPro', 'Это поставщик. Выберите клиента'],
  ['buy', velmora.cp, 'Это клиент. Выберите поставщика'],
  ['buy', 'Все покупатели', 'Это клиент. Выберите поставщика'],
  ['sale', 'Все покупатели', ''],
  ['buy', 'PackPro', ''],
  // Whose record is gone may stay in the agreement.
  ['sale', 'Кого больше нет', ''],
] as const)('%s: an agreement with %s', (side, cp, message) => {
  // Takes an existing agreement and changes only its side, so the answer depends on whether the
  // name fits that side. Names that belong to nobody pass.
  expect(xCheckOne('agree', { ...velmora, side } as never, ENT.agree!.F.cp!, cp)).toBe(message);
});

test('an agreement goes on for a year from its last day, or from today once that is long over', () => {
  const r = xGet('agree', 'СГ-101')!;
  const days = dDiff(r.to)!;
  act('agree', r, 'Продлить на год');
  // At least 365, because a year with a leap day has 366.
  expect(dDiff(r.to)! - days).toBeGreaterThanOrEqual(365);
  // A year counted from 800 days ago would end 435 days ago, so the new term has to start today.
  xUpdate('agree', r.id, { to: dateStr(-800) });
  expect(r.st).toBe('active');
  act('agree', r, 'Продлить на год');
  expect(dDiff(r.to)).toBeGreaterThanOrEqual(365);
});

/** Asks for an exception, of a client or for one sale, and returns the request. */
function ask(cp: string, id?: string) {
  const button = document.createElement('button');
  // Builds the data of a button as a click would deliver them. Without an id the spread adds
  // nothing, and the request is for the client as a whole.
  Object.assign(button.dataset, { cp, ...(id && { id }) });
  run('trExc', button);
  // A request points to the sale if one was given, otherwise to the company's id, not its name.
  // Nothing is found for a client who isn't blocked, in spite of the exclamation mark; a test
  // below relies on that.
  return APPROVALS.find(({ about }) => about === (id ?? CO.find(({ n }) => n === cp)!.id))!;
}

const excepted = () => SALES.filter(({ exc }) => exc).map(({ id }) => id);

test('the finance director lets all drafts of a blocked client go, or none of them', () => {
  // Two copies of a draft, one of them already done. The decision has to reach the draft and pass
  // over the finished sale.
  const more = { ...SALES.find(({ id }) => id === 'РТ-3304')!, id: 'РТ-9001' };
  SALES.push(more, { ...more, id: 'РТ-9002', st: 'done' });
  act('agree', lenorra, 'Проверить кредитный лимит');
  expect(plain(topModal()!.textContent)).toContain('Новые отгрузки заблокированы: просрочка 44 000 000 ₽.');
  // This button files the first request. Asking again right after must find that one rather than
  // add a second.
  $('footer .pri', topModal())!.click();
  expect(topModal()).toBeUndefined();

  const request = ask(lenorra.cp);
  expect(APPROVALS.filter(({ t }) => t === `Отгрузка сверх кредитного лимита: ${lenorra.cp}`)).toEqual([request]);
  expect(said().at(-1)).toBe('Запрос уже ждёт решения финансового директора');
  expect(request).toMatchObject({ type: 'Платёж', sum: 44_000_000, due: 'сегодня' });
  expect(plain(request.why)).toBe(
    'Клиент просит отгрузку, просрочка 44 000 000 ₽. Mirel: клиент платил вовремя 0 из 1 раза, риск высокий.',
  );

  apprDone(request.id, true);
  expect(excepted()).toEqual(['РТ-3304', 'РТ-9001']);
  // Takes off exactly the two sales pushed above, which are still the last in the list.
  SALES.splice(-2);
});

test('an exception for one sale leaves the others blocked; a refusal tells who has asked', () => {
  const paid = { st: 'paid', paid: dateStr(-1), payAmt: 100 } as const;
  // Each round leaves an open invoice made by bill() and a paid copy under its own id. The copies
  // were paid before they were due and give eleven good payments; with the overdue invoice of the
  // client that makes 11 of 12. The open ones are not due yet and don't count.
  for (let i = 0; i < 11; i++) INVOICES.push({ ...bill(lenorra.cp, 100), ...paid, id: `СЧ-${i}` });
  const request = ask(lenorra.cp, 'РТ-3304');
  const sale = xGet('sale', 'РТ-3304')!;
  // While the request waits, the client of the sale can't be changed, or the exception would go to
  // somebody else. The refusal below frees the field again.
  expect(isFixed(ENT.sale!.F.cp!, sale as never), 'nobody else gets the exception').toBe(true);
  expect(request.why).toContain('Mirel: клиент платил вовремя 11 из 12 раз, риск невысокий.');
  apprDone(request.id, false, 'Нужны документы');
  expect(excepted()).toEqual([]);
  expect(isFixed(ENT.sale!.F.cp!, sale as never)).toBe(false);
  expect(NOTIFS[0]).toMatchObject({ t: 'Отгрузка сверх лимита не согласована', d: `${lenorra.cp}. Нужны документы` });
  // After a refusal a new request may be made. Approved for one sale, it leaves the client's other
  // drafts blocked.
  apprDone(ask(lenorra.cp, 'РТ-3304').id, true);
  expect(excepted()).toEqual(['РТ-3304']);

  // Who isn't blocked needs no exception.
  expect([ask(velmora.cp), said().at(-1)]).toEqual([undefined, `Отгрузки ${velmora.cp} не заблокированы`]);
});

// Each case removes the reason for the request and returns the function that takes this back. It
// is returned, not called, so the test can look at APPROVALS in between.
test.each<[string, (id: string) => () => unknown]>([
  [
    'that is shipped, since its client has paid,',
    (id) => {
      // Paying the whole 44 million lifts the block, without which the shipment would not go
      // through.
      xUpdate('invoice', 'СЧ-2026-0907', { payDay: dateStr(0), payNow: 44_000_000 });
      ship(xGet('sale', id)!);
      return undo;
    },
  ],
  [
    'that is deleted',
    (id) => {
      // xDelete gives back a list of keys for restoring; one sale was deleted, so the first is
      // enough.
      const [tid] = xDelete('sale', id);
      return () => xRestore(tid);
    },
  ],
])('nobody decides about a sale %s until that is taken back', (_, happens) => {
  const { id } = ask(lenorra.cp, 'РТ-3304');
  // Searches by the id of the request, so a new request for the same sale would not pass for the
  // old one.
  const isAsked = () => APPROVALS.some((request) => request.id === id);
  const takeBack = happens('РТ-3304');
  expect(isAsked()).toBe(false);
  takeBack();
  expect(isAsked()).toBe(true);
});

test("the client's cabinet has the terms of the agreement that holds", () => {
  expect([CL.limit, CL.disc, CL.terms, CL.contract]).toEqual([60_000_000, 7, 'Отсрочка 30 дней', 'ДГ-118']);
  xUpdate('agree', 'СГ-101', { limit: 0, disc: 10, pay: 'Отсрочка 45 дней' });
  const { pay, lines } = ENT.b2b!.F;
  expect((pay!.opts as () => string[])()[0]).toBe('Отсрочка 45 дней по договору');
  // Ten percent off 39 990 is 35 991, and the price comes out in full tens as 35 990.
  expect((lines!.price as (name: string) => number)('Смарт-часы Fit 5')).toBe(35_990);
  xUpdate('agree', 'СГ-101', { st: 'expired' });
  // With the agreement expired the cabinet falls back to no limit, no discount and payment in
  // advance.
  expect([CL.limit, CL.disc, (pay!.opts as () => string[])()[0]]).toEqual([0, 0, 'Предоплата по счёту']);
});
