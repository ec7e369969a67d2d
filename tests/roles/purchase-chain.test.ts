/*
 * Takes a purchase from the tender through order and receipt, then a claim and a payment, and
 * checks what the supplier, the buyer and the warehouse learn. The tests switch between the owner,
 * who moves the records on, and the supplier, whose NOTIFS, claims and payments are read. Steps
 * build on one another: the warehouse task is looked up once the order is in transit.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { NOTIFS, PO, VD, vdClaims, WTASKS } from '#data';
import { inFull, run } from '#kit';
import { rfqWin } from '#record-types/procurement/winner.ts';
import { xCreate, xGet, xSetStatus, xUpdate } from '#records';
import { vdPays } from '#roles/supplier/dealings.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { ask } from '../page/ask.ts';
import { answer } from '../record-types/by-hand.ts';
import { hearing } from './hearing.ts';

// A purchase goes from hand to hand, and each one hears of it who has something to do with it.

beforeEach(() => personaSet('owner', { silent: true }));

const COFFEE = 'Кофе в зёрнах, эфиопия 1 кг';

test('supplier, buyer and warehouse hear what concerns them, from the tender to the last kilo', async () => {
  const tender = xGet('rfq', 'ТН-031')!;
  const sup = VD.co;
  rfqWin(tender.id, sup);
  const result = `Итоги тендера ${tender.id}`;
  expect(hearing(result)).toEqual(['supplier']);
  // A second decision for another bidder must replace the supplier's first notice. Both have the
  // same title, so exactly one text under it proves that the old one is gone.
  rfqWin(tender.id, tender.bids.find((bid) => bid.sup !== sup)!.sup);
  personaSet('supplier', { silent: true });
  expect(NOTIFS.flatMap(({ t, d }) => (t === result ? d : []))).toEqual([`Выбрано другое предложение: ${tender.t}`]);
  personaSet('owner', { silent: true });

  const { id } = xCreate('po', { sup, wh: 'Москва', st: 'appr', lines: [{ n: COFFEE, q: 500, p: 8000 }] });
  xSetStatus('po', id, 'sent');
  expect(hearing(`Новый заказ ${id}`)).toEqual(['supplier']);

  xSetStatus('po', id, 'transit');
  const task = WTASKS.find(({ ref }) => ref === id)!;
  // Of 500 ordered, 480 are counted, which leaves 20 to wait for. The same 20 come back in the
  // answer to the supplier and in the goods of the last receipt.
  xUpdate('wtask', task.id, { lines: task.lines.map((line) => ({ ...line, f: 480, short: true })) });
  xSetStatus('wtask', task.id, 'done');
  expect(hearing(`Заказ ${id} принят не полностью`)).toEqual(['buyer', 'supplier']);
  personaSet('supplier', { silent: true });
  expect((await ask('Что ещё ждёт склад?')).text).toContain(`${id}: в пути`);
  expect((await ask(`Приняли ли заказ ${id}?`)).text).toContain(`Ждём ещё: ${COFFEE} × 20`);

  // The questions were asked as the supplier, but the rest of the goods is received by our own
  // side.
  personaSet('owner', { silent: true });
  xSetStatus('po', id, 'recv');
  expect(hearing(`Заказ ${id} принят`)).toEqual(['supplier']);
  expect(PO.find((one) => one.id === id)?.goods).toMatchObject([{ q: 20 }]);
});

test('the supplier accepts a claim and is paid, and both sides hear of it', () => {
  personaSet('supplier', { silent: true });
  const claim = vdClaims().find(({ st }) => st === 'open')!;
  const button = document.createElement('button');
  Object.assign(button.dataset, { id: claim.id, v: 'ok' });
  // The action reads the claim and the decision from the button's data; answer() then completes
  // the dialog it opens.
  run('vdClaim', button);
  answer();
  expect(hearing(`${VD.co} принял претензию ${claim.id}`)).toContain('buyer');

  const payment = {
    to: VD.legal,
    bin: VD.bin,
    iban: VD.iban,
    from: 'bk1',
    sum: 900_000,
    purp: 'Оплата по заказу ЗП-2206',
  };
  // The payment names its purchase order nowhere but in the text of purp, and that has to be
  // enough for the supplier to see it as planned and later as paid.
  const { id } = xCreate('payment', payment);
  expect(vdPays().find(({ po }) => po === 'ЗП-2206')?.st).toBe('plan');
  xUpdate('payment', id, { st: 'done' });
  expect(vdPays().find(({ po }) => po === 'ЗП-2206')?.st).toBe('paid');
  expect(hearing(`Поступила оплата ${inFull(900_000)}`)).toEqual(['supplier']);
});
