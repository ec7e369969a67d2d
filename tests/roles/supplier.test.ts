/*
 * Works through the supplier's portal as its user would: open a tab, press a button, fill in the
 * dialog, then compare the records, the screen and the messages. Each test begins as the supplier,
 * with reset data and no toasts left over. The buyer's side is played by changing records directly
 * with `xUpdate`, sometimes while a dialog is still open, to see that it is the state at the
 * moment of sending that counts. Several tests call `restart` to prove that a change outlasts the
 * page.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { AUDIT, NOTIFS, PAYMENTS, PO, RFQS, VD, VD_CLAIMS, VD_PAYS, WTASKS } from '#data';
import { $, $$, closeDrawer, dateStr, fmtD, inFull, run, topModal } from '#kit';
import { can, DB, undo, xGet, xMeta, xOpen, xSetStatus, xUpdate } from '#records';
import { vdBik } from '#roles/supplier/requisites.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { cmdItems, go, MODS } from '#shell';
import { drawn } from '../page/drawn.ts';
import { pause } from '../page/pause.ts';
import { text, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { answer, said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';

const TENDER = 'ТН-033';
const ORDER = 'ЗП-2209';
const DAY = { confirmed: dateStr(6), moved: dateStr(9) };

beforeEach(async () => {
  for (const el of $$('.toast')) el.remove();
  DB.reset();
  await DB.flush();
  personaSet('supplier', { silent: true });
});

const todos = () => $$('#view .item b').map(words);
const tenders = () => $$('#view .stack > .panel').map(words);
/**
 * A missing row reads as an empty string, which the payment test relies on to show that an order
 * isn't listed yet.
 */
const row = (id: string) => words($$('#view tbody tr').find((el) => words(el).startsWith(id)));
const press = (label: string) => {
  const button = $$<HTMLButtonElement>('#view button').find((el) => words(el) === label);
  // Throws when no button has exactly this label, so a step that the portal doesn't offer fails
  // the test here.
  button!.click();
};
/** Goes to a tab and presses a button there. */
async function use(tab: string, label: string): Promise<void> {
  // Drawing that is still pending is awaited first. After that nothing is awaited between `go` and
  // `press`, so the tab has to be drawn by the time `go` returns.
  await drawn();
  go('vendor', tab);
  press(label);
}
const ofOrder = () => WTASKS.filter(({ ref }) => ref === ORDER);

test('the portal begins with all that waits for the supplier', () => {
  // The badge is no count of the list below it: it shows 2 while four things are waiting.
  expect(MODS.vendor!.badge!()).toBe(2);
  expect(todos()).toEqual([
    expect.stringContaining('Подайте предложение: Кофе в зёрнах'),
    'Подтвердите заказ ЗП-2209',
    'Ответьте на претензию ПР-14',
    'Обновите документ: Декларация о безопасности, сиропы',
  ]);
});

test('an offer is checked, stands in the tender at once and is replaced in its place', async () => {
  await use('rfq', 'Подать предложение');
  // A price of 0 with 91 days is refused and leaves the dialog open. The next try has a good price
  // but 2.5 days, and the tender still holds just the one bid it began with: days have to be
  // whole.
  answer({ price: 0, days: 91 });
  expect(topModal()).toBeDefined();
  answer({ price: 6_000_000, days: 2.5 });
  expect(xGet('rfq', TENDER)!.bids).toHaveLength(1);
  answer({ price: 6_000_000, days: 7, terms: 'Оплата после приёмки' });
  expect(xGet('rfq', TENDER)!.st).toBe('open');
  // A rival's bid is put behind the supplier's own, which now stands in the middle. If an edit
  // removed the bid and appended it again, the order compared below would show it.
  xUpdate('rfq', TENDER, {
    bids: [...xGet('rfq', TENDER)!.bids, { sup: 'PackPro', price: 9, days: 9, r: 4, terms: '' }],
  });
  await pause();

  await use('rfq', 'Изменить');
  answer({ price: 5_900_000 });
  expect(said()).toContain('Предложение обновлено');
  await restart();
  // The rating of 4.9 was never typed into the dialog, so it is added to the offer by the program.
  // The new price stands at index 1, between the two rivals, also after a restart.
  expect(xGet('rfq', TENDER)!.bids.map(({ sup, price, r }) => [sup, price, r])).toEqual([
    ['Обжарка Север', 6_900_000, 4.4],
    [VD.co, 5_900_000, 4.9],
    ['PackPro', 9, 4],
  ]);
  expect(AUDIT.slice(0, 3).map(({ what }) => what)).toContain('Изменил предложение');
});

test('who was still writing when the tender closed learns of it, and nobody gets the offer', async () => {
  await use('rfq', 'Подать предложение');
  const before = NOTIFS.length;
  // The tender closes while the dialog is open, so the check has to be made when the offer is
  // sent. Neither a bid nor a notification may come of it.
  xUpdate('rfq', TENDER, { st: 'eval' });
  answer({ price: 6_000_000, days: 7 });
  expect(said()).toEqual(['Приём предложений по тендеру завершён']);
  expect([xGet('rfq', TENDER)!.bids.length, NOTIFS.length]).toEqual([1, before]);
});

test('how a tender ends is told to each supplier about itself alone', async () => {
  const bids = xGet('rfq', 'ТН-031')!.bids;
  const told = async () => {
    await drawn();
    go('vendor', 'rfq');
    return tenders().find((one) => one.startsWith('Кофемашина'));
  };
  expect(await told()).toContain('На рассмотрении');
  // The supplier's screen is derived from `st` and from the `win` mark on its own bid. With the
  // mark on Vendoria's bid it reads that another supplier was chosen; moving the mark, with `st`
  // still at `done`, turns that into a victory.
  xUpdate('rfq', 'ТН-031', { st: 'done', bids: bids.map((bid) => ({ ...bid, win: bid.sup === 'Vendoria' })) });
  expect(await told()).toContain('Выбран другой поставщик');
  xUpdate('rfq', 'ТН-031', { bids: bids.map((bid) => ({ ...bid, win: bid.sup === VD.co })) });
  expect(await told()).toContain('Вы победили');
  xUpdate('rfq', 'ТН-031', { st: 'cancel' });
  // The end anchor matters: after the terms of the offer no further text may follow in a cancelled
  // tender.
  expect(await told()).toMatch(/Отменён.*установка включена$/);
});

test('what has been delivered is to be paid, until a payment names its order', async () => {
  const shown = async () => {
    await drawn();
    go('vendor', 'pay');
    return row(ORDER).replace(ORDER, '');
  };
  expect(await shown()).toBe('');
  personaSet(null, { silent: true });
  xUpdate('po', ORDER, { st: 'recv' });
  personaSet('supplier', { silent: true });
  // Payment is planned for 14 days from today. `inFull` may separate digits with other kinds of
  // space than `words` leaves, so both sides are brought to plain spaces before they are compared.
  expect(await shown()).toBe(
    `${fmtD(dateStr(14))}${inFull(xGet('po', ORDER)!.total).replace(/\s/g, ' ')}Запланировано`,
  );
  expect($('#view tbody')!.textContent).toContain('ЗП-2206');
  // A copy of another payment gets a purpose that names the order, and the row changes from
  // planned to paid. It goes into the table directly, so it is also taken out by hand at the end.
  PAYMENTS.unshift({ ...PAYMENTS[1], purp: `Оплата по заказу ${ORDER}`, date: dateStr(0) });
  expect(await shown()).toMatch(/^сегодня.*Оплачено$/i);
  PAYMENTS.shift();
});

test('neither a tender’s own panel nor any file tells a supplier of the others', async () => {
  // Names of rivals, starts of their prices, words of the scoring and the number of a request. The
  // lookbehind keeps a price from matching inside a longer number: "765 000" counts, "1765"
  // doesn't.
  const others = /Vendoria|Кофемаш Север|(?<!\d)(?:765|799)|Балл|Лучшее|лидирует|ЗЗ-118/;
  // The moment of the copy may read like one of the prices.
  const copy = async () => (await saved(() => run('xBackup'))).replace(/"exported": "[^"]*"/, '');
  // The same places are first read without a persona, where the pattern has to match. Otherwise
  // the negative checks further down could pass merely because the pattern fits nothing.
  personaSet(null, { silent: true });
  xOpen('rfq', 'ТН-031');
  expect(text('.drawer')).toMatch(others);
  expect(await copy()).toMatch(others);
  closeDrawer();

  personaSet('supplier', { silent: true });
  xOpen('rfq', 'ТН-031');
  expect(text('.drawer')).toContain('820 000 ₽');
  expect(text('.drawer')).not.toMatch(others);
  expect($$('.drawer [role=tab]').map(words)).not.toContain('Активность');
  $('.drawer [data-a=xdMore]')!.click();
  expect(text('.pop')).not.toMatch(/История|Экспорт/);
  expect(JSON.stringify(cmdItems())).not.toMatch(others);
  expect(await copy()).not.toMatch(others);
});

test('a link to the order of another supplier says whose orders there are', () => {
  xOpen('po', 'ЗП-2207');
  expect([$('.drawer'), said()]).toEqual([
    null,
    ['Роль «Поставщик» работает только со своими записями раздела «Заказы поставщикам»'],
  ]);
});

test('an order is only changed by the steps of the portal', () => {
  const order = xGet('po', ORDER)!;
  expect((['view', 'edit', 'create', 'delete'] as const).map((act) => can('po', act, order))).toEqual([
    true,
    false,
    false,
    false,
  ]);
  xOpen('po', ORDER);
  expect(text('.drawer')).toContain('Только просмотр');
  // The supplier may view the order but not edit it, so setting a status directly has no effect
  // and it stays `sent`.
  xSetStatus('po', ORDER, 'transit');
  expect(order.st).toBe('sent');
});

test('an order is confirmed and shipped, and the warehouse expects it once', async () => {
  await use('po', 'Подтвердить');
  // Yesterday is refused as a delivery date and the dialog stays open for the second answer.
  answer({ eta: dateStr(-1) });
  expect(topModal()).toBeDefined();
  answer({ eta: DAY.confirmed, cmt: 'Сироп будет в 2 партии' });
  await restart();
  // Confirming doesn't move the order on: `st` stays `sent`, while `vconf` takes today's date and
  // `eta` the promised one. Shipping is what leads to `transit`.
  expect(xGet('po', ORDER)).toMatchObject({ st: 'sent', vconf: dateStr(0), eta: DAY.confirmed });
  expect(xMeta('po', ORDER).h[0].text).toMatch(/^Поставщик подтвердил заказ, поставка .+\. Сироп будет в 2 партии$/);
  await drawn();
  expect(row(ORDER)).toContain('Подтверждён Отгрузить');

  // The buyer wants it on another day, which the supplier hasn't agreed to yet.
  xUpdate('po', ORDER, { eta: DAY.moved });
  await pause();
  await use('po', 'Подтвердить');
  // Answering without values accepts what the dialog already holds, here the buyer's new date.
  answer();

  await pause();
  await use('po', 'Отгрузить');
  answer();
  expect(xGet('po', ORDER)!.st).toBe('transit');
  expect(ofOrder()).toMatchObject([{ kind: 'recv', wh: 'Москва', lines: [{ q: 200 }, { q: 80 }] }]);
  await drawn();
  expect(row(ORDER)).toMatch(/В пути$/);

  // Undoing the shipment has to take the warehouse task back as well. If it stayed, shipping again
  // would leave two tasks for one order instead of one.
  undo();
  await pause();
  await use('po', 'Отгрузить');
  answer();
  expect([xGet('po', ORDER)!.st, ofOrder().length]).toEqual(['transit', 1]);
});

test('a shipment that comes too late leaves no trace', async () => {
  xUpdate('po', ORDER, { vconf: dateStr(0) });
  await use('po', 'Отгрузить');
  xUpdate('po', ORDER, { st: 'recv' });
  // Counted after the order was set to received, so that whatever this update itself records isn't
  // taken for a trace of the refused shipment.
  const before = [xMeta('po', ORDER).h.length, NOTIFS.length, WTASKS.length];
  answer();
  expect(said()).toEqual([`Заказ ${ORDER} изменился: теперь он «Получен»`]);
  expect([xMeta('po', ORDER).h.length, NOTIFS.length, WTASKS.length]).toEqual(before);
});

test('the buyer looks at the portal and changes nothing there', () => {
  personaSet('buyer', { silent: true });
  go('vendor', 'po');
  expect(text('#view .note')).toContain(`Так поставщик ${VD.co} видит свой кабинет`);
  const button = $<HTMLButtonElement>('#view [data-a=vdConf]')!;
  expect([button.disabled, button.title]).toEqual([
    true,
    'Роль «Руководитель закупок» может только просматривать раздел «Кабинет поставщика»',
  ]);
  // Enabling the button by hand goes round the disabled state in the page. No dialog may open even
  // so, which shows that the action checks the rights itself.
  button.disabled = false;
  button.click();
  expect(topModal()).toBeUndefined();
});

test('under a new name the supplier still has its orders and offers', async () => {
  const rename = (n: string) => xUpdate('supplier', 'sp303', { n });
  const { co } = VD;
  // Orders, bids and invitations refer to a supplier by name. Both counts read `VD.co` anew on
  // each call, so they stay equal only if a rename reaches all three places as well as `VD`. A
  // tender without `inv` counts as one with no invitations.
  const all = () => [
    PO.filter(({ sup }) => sup === VD.co).length,
    RFQS.filter(({ bids, inv = [] }) => [...inv, ...bids.map(({ sup }) => sup)].includes(VD.co)).length,
  ];
  const before = all();
  rename('Арвело');
  expect([VD.co, all()]).toEqual(['Арвело', before]);
  await restart();
  expect(all()).toEqual(before);
  rename(co);
  expect(all()).toEqual(before);
});

test('a claim is answered once, and a renewed certificate holds for a year, until the demo data are reset', async () => {
  await use('claims', 'Оспорить');
  answer();
  expect(topModal()).toBeDefined();
  answer({ why: 'Отгружено полностью' });
  expect(VD_CLAIMS[0]).toMatchObject({ st: 'disp', res: 'Оспорена: Отгружено полностью' });
  await use('profile', 'Загрузить');
  // The upload ends some time after the click, so the screen is polled. The claim and the
  // certificate are then settled, which takes the list from four entries to two.
  await expect.poll(() => text('#view')).not.toContain('обновите документ');
  await restart();
  go('vendor', 'home');
  expect(todos()).toHaveLength(2);
  DB.reset();
  go('vendor', 'home');
  expect(todos()).toHaveLength(4);
});

test('the act of reconciliation lists what orders really come to', async () => {
  // One line of 1 000 000 comes to a total of 1 220 000, so 22 % is added to the lines. The
  // payment list and the first row of the act have to follow this changed order, and the four rows
  // add up to 10 431 000.
  xUpdate('po', 'ЗП-2206', { lines: [{ n: 'Кофе', q: 1, p: 1_000_000 }] });
  const paper = await saved(() => use('pay', 'Акт сверки'));
  const page = new DOMParser().parseFromString(paper, 'text/html');
  const { total } = xGet('po', 'ЗП-2206')!;
  expect([total, VD_PAYS[0].sum]).toEqual([1_220_000, 1_220_000]);
  expect([...page.querySelectorAll('tbody tr')].map((el) => words(el.lastElementChild))).toEqual([
    '1 220 000 ₽',
    '2 562 000 ₽',
    '3 660 000 ₽',
    '2 989 000 ₽',
  ]);
  expect(words(page.querySelector('.total'))).toBe('Итого: 10 431 000 ₽');
});

// A BIK is nine digits that begin with 04 and stand alone. The account in the third case contains
// 040000000 within its twenty digits, which must not be picked; ten digits in a row or a start
// with 14 give an empty string.
test.each([
  ['ПАО Сбербанк, БИК 044525225', '044525225'],
  ['БИК044525225.', '044525225'],
  ['счёт 30101810400000000225, 044525225', '044525225'],
  ['0445252251', ''],
  ['144525225', ''],
  ['Сбербанк', ''],
])('the BIK in "%s" is "%s"', (bank, bik) => expect(vdBik(bank)).toBe(bik));

test('new requisites have to fit together, and are the buyer’s to check', async () => {
  await use('profile', 'Изменить');
  // The account number is checked against the BIK in the bank's name, so changing just one of them
  // can fail. A bank without a BIK is refused even with the old, fitting account. A foreign bank
  // with a SWIFT code and an IBAN needs no BIK and goes through.
  answer({ iban: '40702810738000412078' });
  expect(text('[role=dialog]')).toContain('не сходится с БИК 044525225');
  answer({ bank: 'Сбербанк', iban: VD.iban });
  expect(text('[role=dialog]')).toContain('Укажите БИК банка');
  answer({ bank: 'Deutsche Bank, DEUTDEFF', iban: 'DE89370400440532013000' });
  expect(said()).toEqual(['Реквизиты отправлены на проверку. До подтверждения оплаты идут на старый счёт']);
  expect(xMeta('supplier', VD.id).h[0].text).toContain('Deutsche Bank, DEUTDEFF, счёт DE89370400440532013000');
});
