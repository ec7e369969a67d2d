/*
 * Plays a cashier at the desk, from opening a shift through sales, payments and returns to closing
 * it, and compares the screen with the shifts, receipts and stock behind it. Each test starts from
 * reset records, with no dialog open and the desk on its default shift. A payment books into the
 * shift it was started at, so many tests change a record while a dialog is open, as another window
 * would, and expect nothing to be booked. Others restart the page or move the clock to see which
 * sales, shifts and figures last.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { aiAnswer } from '#assistant/answers/answer.ts';
import { typeIn } from '#assistant/answers/forms/named-type.ts';
import { findRecords } from '#assistant/answers/search.ts';
import { lmCtx } from '#assistant/context/lines.ts';
import { AUDIT, DISHES, KS_PTS, KSHIFTS, POS_RC, RUCERT, SKUS, type Sku } from '#data';
import { keepSale, standAt } from '#industries/pos/desk/state.ts';
import {
  $,
  $$,
  addDays,
  closeDrawer,
  closeModal,
  confirmBox,
  DRAWER,
  dateStr,
  dDiff,
  element,
  hhmm,
  topModal,
} from '#kit';
import {
  can,
  DB,
  ENT,
  PER,
  TRASH,
  xCreate,
  xDelete,
  xGet,
  xMeta,
  xNew,
  xOpen,
  xOpts,
  xRestore,
  xUpdate,
} from '#records';
import { FORMER_KEY } from '#records/storage/former.ts';
import { DB_VER } from '#records/storage/kept.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { personaTiles } from '#roles/workspace/tile.ts';
import { cmdItems, go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { pause } from '../page/pause.ts';
import { figures, text, words } from '../page/read.ts';
import { restart } from '../records/restart.ts';

let mayEdit = true;
// Wraps the check of rights once for the whole file. The wrapper can just take away the right to
// edit shifts; all else is left to the inner check, and with mayEdit true nothing changes.
can.wrap((inner) => (type, act, r) => (type !== 'kshift' || act !== 'edit' || mayEdit) && inner(type, act, r));

beforeEach(() => {
  mayEdit = true;
  // Dialogs can lie on top of each other, so they are closed until none is left; otherwise press()
  // would look for its buttons in an old one.
  while (topModal()) closeModal(true);
  DB.reset();
  standAt();
  go('pos', 'pos');
});

/**
 * The root is worked out at each call: the top dialog if there is one, else the view. The label
 * must match in full, and a missing button fails the test with an error.
 */
const press = (label: string, root: ParentNode = topModal() ?? $('#view')!) =>
  $$('button', root)
    .find((el) => words(el) === label)!
    .click();
const add = (id: string) => $(`.good[data-id="${id}"]`)!.click();
const sale = () => $$('.sale > li').map((line) => [words($('b', line)), words($('.quantity', line))].join(' × '));
const due = () => text('.due dd');
const shift = (id = 'КС-5120') => xGet('kshift', id)!;

/** Chooses the shift of a point of sale. */
async function stand(id: string): Promise<void> {
  await userEvent.selectOptions($('#posPt')!, id);
}

async function paid(): Promise<void> {
  // Cashless payments take a while before the receipt appears, so the title is polled. Cash gets
  // there at once and passes on the first look.
  await expect.poll(() => text('.modal h2')).toBe('Оплачено');
  await pause();
  press('Следующий покупатель');
}

test('a cashier opens a shift, sells in three ways, takes something back, looks at the report and closes', async () => {
  press('Открыть смену');
  await pause();
  press('Создать');
  await drawn();
  // A new shift is put in front of the others and takes the next number after КС-5120.
  const { id } = KSHIFTS[0];
  expect([id, shift(id).st, shift(id).sum]).toEqual(['КС-5121', 'open', 0]);
  await pause();
  if (topModal()) closeModal(true);
  expect($<HTMLSelectElement>('#posPt')!.value).toBe(id);
  const sold = xGet('dish', 'МН-101')!.sold;

  add('МН-101');
  add('МН-101');
  add('МН-105');
  expect([sale(), due()]).toEqual([['Капучино 300 мл × 2', 'Чизкейк Нью-Йорк × 1'], '1 000 ₽']);
  press('Карта Tarvik Club');
  press('Применить');
  // The discount is 3% of 1 000 ₽. The tax is contained in the price: 970 × 5 / 105 = 46,19 ₽.
  expect($$('.checkout dl > div').map(words)).toEqual([
    'Сумма1 000 ₽',
    'Скидка−30 ₽',
    'В т. ч. НДС 5%46,19 ₽',
    'К оплате970 ₽',
  ]);
  await pause();
  press('Наличные');
  expect(text('.money-back')).toBe('Сдача30 ₽');
  await userEvent.fill($('#posGot')!, '900');
  expect(text('.money-back')).toBe('Не хватает70 ₽');
  // With 900 ₽ for 970 ₽ the button books nothing, and the dialog stays open for another sum.
  press('Пробить чек');
  expect(text('.modal h2')).toBe('Оплата наличными');
  await userEvent.fill($('#posGot')!, '1200');
  await userEvent.keyboard('{Enter}');
  await paid();

  for (const way of ['Карта «Мир»', 'СБП', 'Цифровой рубль']) {
    // Whoever has given a buyer the receipt goes on to scan for the next one.
    await userEvent.keyboard('мн-103{Enter}');
    await pause();
    press(way);
    await paid();
  }
  // Each of the three cashless sales is one dish at 320 ₽, so the sum is 970 + 3 × 320 = 1930.
  expect(shift(id)).toMatchObject({ cash: 970, card: 320, sbp: 320, dr: 320, chk: 4, sum: 1930 });
  expect(xGet('dish', 'МН-101')!.sold).toBe(sold + 2);
  expect(AUDIT[0]).toMatchObject({ what: 'Пробил чек', obj: 'Ч-М-034187, 320\u00a0₽, Цифровой рубль', sev: 'info' });

  await pause();
  press('Возврат');
  $('[data-a=posRetOk][data-id="Ч-М-034187"]')!.click();
  await pause();
  press('Оформить возврат');
  await drawn();
  // The return empties the way it was paid by and lowers the sum to 1610, but the number of
  // receipts stays at 4.
  expect(shift(id)).toMatchObject({ cash: 970, card: 320, sbp: 320, dr: 0, chk: 4, sum: 1610 });
  expect($$('#view tbody td:first-child').slice(0, 3).map(words)).toEqual([
    'Ч-М-034187 Возврат',
    'Ч-М-034186',
    'Ч-М-034185',
  ]);

  await pause();
  press('X-отчёт');
  const report = $$('.modal dt').map((name) => `${words(name)}: ${words(name.nextElementSibling)}`);
  expect(report).toEqual(
    expect.arrayContaining(['Цифровой рубль: 0 ₽', 'Выручка: 1 610 ₽', 'Чеков: 4', 'Возвраты: 320 ₽']),
  );
  press('Закрыть');
  go('pos', 'list');
  // The demo shifts of today have 519 receipts, and this one adds 4; the return doesn't lower the
  // count.
  expect(figures()[1]).toBe('523');

  go('pos', 'pos');
  await pause();
  press('Закрыть смену');
  await pause();
  // The first press opened a dialog whose button has the same label; this one finds that button,
  // as press() prefers the top dialog.
  press('Закрыть смену');
  await drawn();
  expect(shift(id)).toMatchObject({ st: 'closed', close: expect.stringMatching(/^\d\d:\d\d$/) });
  expect($<HTMLSelectElement>('#posPt')!.value).toBe('КС-5120');
});

test('cash: the sums that buyers hand over', () => {
  const likely = (price: number) => {
    xUpdate('dish', 'МН-101', { price });
    // Empties the sale of the call before. Going to the desk afterwards draws it with the new
    // price.
    keepSale({ lines: [] });
    go('pos', 'pos');
    add('МН-101');
    press('Наличные');
    const sums = [$<HTMLInputElement>('#posGot')!.value, ...$$('.modal .chip').map(words)];
    closeModal(true);
    return sums;
  };
  // The field starts with the nearest likely sum. For 580 these are 600, 1 000 and 5 000; for 6
  // 200 they are 6 500 and 7 000; 5 000 is a likely sum itself, so no chips are offered beside it.
  expect(likely(580)).toEqual(['600', 'Без сдачи', '600 ₽', '1 000 ₽', '5 000 ₽']);
  expect(likely(6200)).toEqual(['6500', 'Без сдачи', '6 500 ₽', '7 000 ₽']);
  expect(likely(5000)).toEqual(['5000', 'Без сдачи']);
});

test('a scanned code is in the sale at once, whatever is on show, and the next one can be read', async () => {
  await stand('КС-5117');
  press('Дом');
  const item = SKUS[0];
  const field = $<HTMLInputElement>('.seek input')!;
  await userEvent.fill(field, item.bar!);
  await userEvent.keyboard('{Enter}');
  // The same item by its number in small letters: it adds to the line that the bar code made.
  await userEvent.fill(field, item.sku.toLowerCase());
  await userEvent.keyboard('{Enter}');
  expect([sale(), field.value, document.activeElement]).toEqual([[`${item.n} × 2`], '', field]);
  // There is none of this one.
  await userEvent.fill(field, 'BT-4120');
  await userEvent.keyboard('{Enter}');
  expect([sale().length, field.value]).toEqual([1, 'BT-4120']);
  // The next code takes its place.
  await userEvent.keyboard('HM-2290{Enter}');
  expect([sale().length, field.value]).toEqual([2, '']);
});

test('a scanner is heard wherever the cashier has clicked, but not in a dialog', async () => {
  await stand('КС-5117');
  await userEvent.keyboard('EL-1042{Enter}');
  // The click takes the focus out of the search field, so the next code has to be caught from
  // elsewhere on the page.
  await userEvent.click($('.good[data-id="HM-2290"]')!);
  await userEvent.keyboard('EL-1042{Enter}');
  const name = (sku: string) => xGet('sku', sku)!.n;
  expect(sale()).toEqual([`${name('EL-1042')} × 2`, `${name('HM-2290')} × 1`]);
  press('X-отчёт');
  await userEvent.keyboard('EL-1042');
  expect($<HTMLInputElement>('.seek input')!.value).toBe('');
  // The next buyer doesn't wait until the receipt is closed.
  closeModal(true);
  press('Наличные');
  press('Пробить чек');
  // The receipt dialog is still open here. The scan closes it and begins a new sale with the item.
  await userEvent.keyboard('EL-1042{Enter}');
  expect([topModal(), sale()]).toEqual([undefined, [`${name('EL-1042')} × 1`]]);
  // A code isn't the cash of the buyer.
  press('Наличные');
  // Thirteen digits and Enter land while the cash dialog is open. They must not be taken as a huge
  // sum that pays; 50000 typed the same way does pay.
  await userEvent.keyboard('4607123456789{Enter}');
  expect(text('.modal h2')).toBe('Оплата наличными');
  await userEvent.keyboard('50000{Enter}');
  expect(text('.modal h2')).toBe('Оплачено');
  // Nor does its Enter close the shift.
  closeModal(true);
  press('Закрыть смену');
  await pause();
  await userEvent.keyboard('4607123456789{Enter}');
  expect([text('.modal h2'), shift('КС-5117').st]).toEqual(['Закрыть смену КС-5117?', 'open']);
  press('Отмена');
  press('Чек', $('#view tbody')!);
  // What is typed above the receipt is for no sale.
  xNew('deal', {});
  await userEvent.keyboard('ABC');
  expect(topModal()!.querySelector('input')!.value).toBe('ABC');
  closeModal(true);
});

test('Enter takes what is found by its name, if nothing else is', async () => {
  const field = $<HTMLInputElement>('.seek input')!;
  // A matching name is not enough: Латте на овсяном is on the menu, yet nothing is added for this
  // word.
  await userEvent.fill(field, 'латте');
  await userEvent.keyboard('{Enter}');
  expect(sale()).toEqual([]);
  await userEvent.fill(field, 'раф');
  await userEvent.keyboard('{Enter}');
  expect(sale()).toEqual(['Раф ванильный × 1']);
});

test('the desk sells no more than there is, also when another window is quicker than the buyer', async () => {
  await stand('КС-5117');
  const item = xGet('sku', 'HM-2290')!;
  xUpdate('sku', item.sku, { qty: 2 });
  await drawn();
  // Two are in stock, so the third click adds nothing and brings the message instead.
  for (let i = 0; i < 3; i++) add(item.sku);
  const lack = (left: number) => `${item.n}: на складе только ${left}`;
  const said = () => words($('.toast:last-child p'));
  expect([sale(), said()]).toEqual([[`${item.n} × 2`], lack(2)]);
  add('EL-1042');

  const before = [POS_RC.length, shift('КС-5117').sum];
  press('Карта «Мир»');
  // The stock drops while the card payment is under way. The payment has to look at it again
  // before it books, and then gives up.
  xUpdate('sku', item.sku, { qty: 1 });
  await expect.poll(said).toBe(lack(1));
  expect([POS_RC.length, shift('КС-5117').sum, topModal()]).toEqual([...before, undefined]);
  // Two are still in the sale and one is in stock, so payment is refused before a dialog opens;
  // taking one away makes it possible.
  press('Наличные');
  expect(topModal()).toBeUndefined();
  $(`[data-a=posQty][data-id="${item.sku}"][data-v="-1"]`)!.click();
  press('Карта «Мир»');
  await paid();
  await drawn();
  expect([item.qty, text(`.good[data-id="${item.sku}"] .pill`)]).toEqual([0, 'Нет в наличии']);
});

test('a receipt outlasts a restart with all that it has taken, and is returned once', async () => {
  const stock = () => xGet('sku', 'EL-1042')!.qty;
  const first = stock();
  const sell = async () => {
    await stand('КС-5117');
    add('EL-1042');
    add('EL-1042');
    press('Карта «Мир»');
    await paid();
  };
  await sell();
  expect(xMeta('sku', 'EL-1042').h[0]).toMatchObject({ f: 'qty', text: 'Продано 2 шт., чек Ч-М-034184' });
  // A copy, since the later comparison is with the receipt as it was at this moment, whatever
  // happens to the live row.
  const receipt = structuredClone(POS_RC[0]);
  const { card } = shift('КС-5117');
  await restart();
  expect([POS_RC.length, POS_RC[0], stock()]).toEqual([5, receipt, first - 2]);
  await sell();
  expect([POS_RC[0].id, stock()]).toEqual(['Ч-М-034185', first - 4]);

  // Opens the list of receipts to return and gives the button of this one, or null when it can't
  // be returned any more.
  const ask = () => {
    press('Возврат');
    return $('[data-a=posRetOk][data-id="Ч-М-034184"]');
  };
  ask()!.click();
  await pause();
  press('Оформить возврат');
  await restart();
  go('pos', 'pos');
  await stand('КС-5117');
  // The warehouse looks at what has come back before anybody can buy it again.
  expect([ask(), stock(), shift('КС-5117').card]).toEqual([null, first - 4, card]);
  closeModal(true);
  press('X-отчёт');
  expect(text('.modal')).toContain('Возвраты49 980 ₽');
  closeModal(true);

  // Whatever becomes of the goods, the receipts count for them.
  xDelete('sku', 'EL-1042', { quiet: true });
  await restart();
  // The item comes back from the trash after a restart without it, and its four sold pieces must
  // still be missing from the stock.
  xRestore(TRASH[0].tid, true);
  expect(stock()).toBe(first - 4);
  // The receipts were made out under the old number; the item has to keep its reduced stock under
  // the new one.
  xUpdate('sku', 'EL-1042', { sku: 'EL-1949' });
  await restart();
  expect(xGet('sku', 'EL-1949')!.qty).toBe(first - 4);
  DB.reset();
  expect([POS_RC.map(({ id }) => id), stock()]).toEqual([
    ['Ч-М-034183', 'Ч-М-034182', 'Ч-М-034181', 'Ч-М-034180'],
    first,
  ]);
});

test('the goods of a buyer wait at their shift, also while the window is closed, and are sold once', async () => {
  await stand('КС-5117');
  add('EL-1042');
  await stand('КС-5118');
  expect(sale()).toEqual([]);
  add('МН-101');
  await stand('КС-5117');
  const goods = sale();
  await restart();
  go('pos', 'list');
  // Leaving the desk and coming back draws it from what was kept, so the goods must be found again
  // for this shift.
  go('pos', 'pos');
  expect([goods.length, sale()]).toEqual([1, goods]);
  const { length } = POS_RC;
  press('Карта «Мир»');
  // Another window is quicker.
  keepSale({ lines: [] });
  await expect.poll(() => text('.toast:last-child p')).toMatch(/^Чек изменился/);
  expect(POS_RC).toHaveLength(length);
});

test('a receipt that another window has returned meanwhile is not returned again', async () => {
  press('Возврат');
  $('[data-a=posRetOk][data-id="Ч-М-034182"]')!.click();
  await pause();
  // Marks the receipt as returned after the question was opened but before it is confirmed, so the
  // check has to be made on confirmation. The cash of the shift stays at 4200.
  xUpdate('receipt', 'Ч-М-034182', { ret: 'КС-5120' });
  press('Оформить возврат');
  expect([shift().cash, text('.toast:last-child p')]).toEqual([4200, 'Чек Ч-М-034182 уже возвращён']);
});

test('only the cash desk leads to receipts', async () => {
  // The command list, the search and the form that the assistant picks must all leave receipts
  // out, as they belong to a shift at the desk.
  expect(cmdItems().filter(({ label }) => /чек/i.test(label))).toEqual([]);
  expect((await findRecords('Чек Ч-М-034183')).hits.filter(({ type }) => type === 'receipt')).toEqual([]);
  expect(typeIn('создай чек')?.d.type).not.toBe('receipt');
});

test('a payment that was given up, or whose shift is gone meanwhile, books nothing', async () => {
  const { length } = POS_RC;
  const before = KSHIFTS.map(({ sum }) => sum);
  add('МН-101');
  press('Карта «Мир»');
  press('Отменить оплату');
  // Waits in real time for longer than a payment takes. With a shorter wait, a payment that wasn't
  // cancelled could go unnoticed.
  await new Promise((done) => setTimeout(done, 1500));
  expect([POS_RC.length, sale().length]).toEqual([length, 1]);

  press('Карта «Мир»');
  // The shift closes while its payment is running. The money must not go to it, nor to the shift
  // that the desk moves on to.
  xUpdate('kshift', 'КС-5120', { st: 'closed' });
  await new Promise((done) => setTimeout(done, 1500));
  expect(KSHIFTS.map(({ sum }) => sum)).toEqual(before);

  // The desk has gone on to the next point, which has a buyer of its own.
  expect(sale()).toEqual([]);
  add('МН-101');
  press('Наличные');
  // The desk stands at КС-5119 by now, and that shift is deleted under the open cash dialog. The
  // remaining five must keep their counts.
  xDelete('kshift', 'КС-5119', { quiet: true });
  press('Пробить чек');
  expect([POS_RC.length, KSHIFTS.map(({ chk }) => chk)]).toEqual([length, [212, 131, 12, 224, 171]]);
});

test('a payment waits below another dialog', async () => {
  const { length } = POS_RC;
  add('МН-101');
  press('Карта «Мир»');
  // While this dialog covers the payment, no receipt may be booked; once it is closed, the payment
  // goes through by itself.
  confirmBox({ title: 'Другое', text: '', onOk() {} });
  await new Promise((done) => setTimeout(done, 1500));
  expect(POS_RC).toHaveLength(length);
  closeModal(true);
  await paid();
  expect(POS_RC).toHaveLength(length + 1);
});

test('a double click on the payment books one sale', async () => {
  add('МН-101');
  press('Наличные');
  await pause();
  // The second click falls on a payment that is booked already. The count goes from 212 to 213,
  // not 214, and the receipt stays open.
  await userEvent.dblClick($('.modal footer .pri')!);
  expect([text('.modal h2'), shift().chk]).toEqual(['Оплачено', 213]);
});

test('money goes back the way it came, also with receipts of other registers', async () => {
  const cash = xCreate('kshift', {
    pt: KS_PTS[0],
    who: 'Дина Хасанова',
    date: shift().date,
    cash: 5000,
    card: 5000,
    sbp: 5000,
  });
  await drawn();
  await stand(cash.id);
  for (const id of ['Ч-М-034183', 'Ч-М-034182']) {
    press('Возврат');
    $(`[data-a=posRetOk][data-id="${id}"]`)!.click();
    await pause();
    press('Оформить возврат');
    await pause();
  }
  // The first receipt was paid by СБП with 820 ₽, the second by card with 780 ₽. Each is taken
  // from its own way in the shift that returns it: 15 000 − 820 − 780 = 13 400.
  expect(shift(cash.id)).toMatchObject({ cash: 5000, card: 4220, sbp: 4180, sum: 13_400 });
  press('Возврат');
  expect($$('.modal .item')).toHaveLength(1);
});

test('after a long day, the receipt of yesterday is still found', async () => {
  const [, old] = POS_RC;
  const yesterday = new Date();
  yesterday.setDate(yesterday.getDate() - 1);
  yesterday.setHours(9, 5);
  // Moves the receipt to 09:05 of yesterday, so that the forty of today put in front of it push it
  // off the short list.
  old.at = yesterday.getTime();
  for (let i = 0; i < 40; i++) POS_RC.unshift({ ...old, id: `Ч-00240${i}`, sum: 1490, at: Date.now() });
  press('Возврат');
  expect($$('.modal .item')).toHaveLength(8);
  // The list shows eight receipts at most here, but the search has to go through the older ones as
  // well.
  await userEvent.fill($('.modal input')!, '034182');
  expect($$('.modal .item').map(words)).toEqual([
    'Ч-М-034182 · 780 ₽вчера, 09:05 · Карта «Мир» · Латте на овсяном, Чизкейк Нью-Йорк',
  ]);
  $('.modal .item')!.click();
  await pause();
  press('Оформить возврат');
  // The 780 ₽ leave the card total of the shift that takes the goods back: 61 800 − 780 = 61 020.
  expect([old.ret, shift().card]).toEqual(['КС-5120', 61_020]);
});

test('what was cleared comes back, beside what has come since, and is still to be paid', async () => {
  add('МН-101');
  add('МН-102');
  press('Очистить');
  expect(sale()).toEqual([]);
  add('МН-102');
  press('Отменить', $$('.toast').at(-1));
  // Undoing adds the cleared goods to the present ones: the latte from before and the one added
  // since make two.
  expect(sale()).toEqual(['Капучино 300 мл × 1', 'Латте на овсяном × 2']);
  $('[data-a=posQty][data-id="МН-101"][data-v="-1"]')!.click();
  expect(sale()).toEqual(['Латте на овсяном × 2']);

  press('Очистить');
  add('МН-102');
  press('Карта «Мир»');
  // Undone while the single latte is being paid. That payment books its 360 ₽ alone, and the two
  // that came back are left for the next receipt.
  press('Отменить', $$('.toast').at(-1));
  await paid();
  expect([sale(), shift().card]).toEqual([['Латте на овсяном × 2'], 62_160]);
});

test('who may only look at the shifts sells, returns and closes nothing', async () => {
  mayEdit = false;
  // The desk was drawn with full rights in beforeEach, so it has to be drawn again for the
  // narrower ones to show.
  go('pos', 'pos');
  add('МН-101');
  expect(sale()).toEqual([]);
  expect($$<HTMLButtonElement>('.checkout button:enabled').map(words)).toEqual(['X-отчёт']);
});

test('one more of 5000 goods redraws the sale and nothing else', async () => {
  for (let i = 0; i < 5000; i++) SKUS.push({ ...(SKUS[0] as Sku), sku: `ZZ-${i}`, n: `Товар ${i}` });
  await stand('КС-5117');
  // The large list must be fully drawn before the observer starts, or its own drawing would be
  // counted as a change.
  await drawn();
  const changed: Node[] = [];
  const observer = new MutationObserver((changes) => changed.push(...changes.map(({ target }) => target)));
  observer.observe($('#view')!, { subtree: true, childList: true, characterData: true, attributes: true });
  add('EL-1042');
  add('EL-1042');
  await drawn();
  observer.disconnect();
  // Without any recorded change, the next check would pass on an empty list.
  expect(changed.length).toBeGreaterThan(0);
  expect(changed.filter((node) => !$('#posCart')!.contains(node))).toEqual([]);
});

test('the figures of today', () => {
  go('pos', 'list');
  // The receipts are 212 + 164 + 131 + 12 = 519. The 427 ₽ is the average of the cafés and not 545
  // thousand divided by 519, which would be about 1 050 ₽.
  expect(figures()).toEqual(['545 тыс ₽', '519', '427 ₽', '27%']);
  for (const { id } of KSHIFTS) xUpdate('kshift', id, { date: dateStr(-1) });
  go('pos', 'list');
  // With every shift moved to yesterday there is nothing to divide by, and the averages have to
  // read 0.
  expect([figures(), text('#view .kpi')]).toEqual([['0 ₽', '0', '0 ₽', '0%'], expect.stringContaining('по 0 сменам')]);
});

test('a shift is closed from the list, too, once', async () => {
  go('pos', 'list');
  xOpen('kshift', 'КС-5120');
  // Looks for the button at each call, because the drawer is drawn again and loses it once the
  // shift is closed.
  const close = () => $$('button', DRAWER!).find((el) => words(el) === 'Закрыть смену и снять Z-отчёт');
  close()!.click();
  expect(text('.modal p')).toBe(
    'Tarvik Café, Москва, Садовая 9. Выручка 89 400 ₽, чеков 212. Отчёт о закрытии смены уйдёт в ОФД, выручка — в 1С:Бухгалтерию предприятия.',
  );
  press('Закрыть смену');
  await drawn();
  expect([shift().st, shift().close, close()]).toEqual(['closed', hhmm(new Date()), undefined]);
  closeDrawer();
  // Another window is quicker.
  xOpen('kshift', 'КС-5118');
  close()!.click();
  // Closes the shift while the question is still open. Confirming must not overwrite the closing
  // time 01:02, and the cashier is told instead.
  xUpdate('kshift', 'КС-5118', { st: 'closed', close: '01:02' });
  press('Закрыть смену');
  expect([shift('КС-5118').close, words($$('.toast').at(-1))]).toEqual(['01:02', 'Смена КС-5118 уже закрыта']);
  closeDrawer();
});

test('a shift knows the subdivision of its point and what it has taken', () => {
  const op = 'Обособленное подразделение в Санкт-Петербурге, КПП 780145001';
  expect(shift('КС-5118')).toMatchObject({ org: 'ЮЛ-02', op, sum: 56_700 });
  // The legal entity and the subdivision follow from the point, so they change with it, and the
  // sum from the ways of payment: 56 700 + 300 = 57 000.
  xUpdate('kshift', 'КС-5118', { pt: KS_PTS[3], dr: 300 });
  expect(shift('КС-5118')).toMatchObject({ org: 'ЮЛ-01', op: undefined, sum: 57_000 });
});

test('what older versions have kept as `qr` is there as СБП, also when it comes back from the trash', async () => {
  // Builds rows in the older shape. The extra 1000 tells the kept values from those of the demo
  // data, so the test can't pass on a reset. The first shift goes to the trash, to check that a
  // restored row is converted, too.
  const [first, ...others] = KSHIFTS.map(({ sbp, dr, ...r }) => ({ ...r, qr: sbp + 1000 }));
  const trash = [{ tid: 'old', t: 'kshift', r: first, at: Date.now(), idx: 0, who: 'Тест' }];
  localStorage.setItem(
    FORMER_KEY,
    JSON.stringify({ v: DB_VER, at: Date.now(), data: { kshift: others }, meta: {}, trash }),
  );
  await restart();
  expect(KSHIFTS.map(({ sbp }) => sbp)).toEqual([20_800, 16_200, 87_400, 26_100, 21_400]);
  xRestore('old', true);
  // For this shift 1000 more means 90 400 instead of 89 400, and the old field must be gone after
  // the conversion.
  expect(shift()).toMatchObject({ sbp: 24_400, dr: 0, sum: 90_400 });
  expect(shift()).not.toHaveProperty('qr');
  go('pos', 'list');
  // Four shifts of today have 1000 more each, so 545 thousand become 549. Three of them are cafés,
  // which lifts their average from 427 to 433 ₽.
  expect(figures()).toEqual(['549 тыс ₽', '519', '433 ₽', '27%']);
});

test('without an open shift there is a way to open one', async () => {
  // Closing every open shift leaves the desk with nowhere to stand, so it has to offer a new one
  // instead of a sale.
  for (const { id, st } of KSHIFTS) if (st === 'open') xUpdate('kshift', id, { st: 'closed' });
  await drawn();
  expect(text('#view .empty b')).toBe('Нет открытых смен');
  press('Открыть смену', $('#view .empty')!);
  expect(text('.modal h2')).toBe('Открыть смену');
});

test('the head of the cafés and the assistant tell of the same shifts', async () => {
  // This role sees the three café points. The tiles, the list, the desk, the rights and the choice
  // of points in a form must all agree on leaving out the fourth.
  personaSet('cafe', { silent: true });
  const [[title, value], [, stopped, dishes]] = personaTiles(PER()!);
  expect([title, value, stopped, dishes]).toEqual(['Выручка сегодня', '217\u00a0тыс\u00a0₽', '1', 'позиция меню']);
  expect(DISHES.filter(({ out }) => out)).toHaveLength(1);
  // The showroom is another business's.
  go('pos', 'list');
  expect([figures()[0], $$('#view tbody tr').length]).toEqual(['217 тыс ₽', 5]);
  go('pos', 'pos');
  expect($$('#posPt option').map(words)).toEqual([
    `${KS_PTS[0]} · Дина`,
    `${KS_PTS[1]} · Ксения`,
    `${KS_PTS[2]} · Артём`,
  ]);
  expect([can('kshift', 'edit', shift('КС-5117')), xOpts(ENT.kshift!.F.pt!).map(([pt]) => pt)]).toEqual([
    false,
    KS_PTS.slice(0, 3),
  ]);
  personaSet('owner', { silent: true });
  const say = async (question: string) => words(element((await aiAnswer(question)).html));
  const answer = await say('Что по кассам?');
  expect(answer).toMatch(/открыты 4 кассовые смены\. Выручка за день 545 тыс ₽, 519 чеков/);
  // Other wordings have to lead to the very same answer, even one that sounds like an order to
  // open a shift.
  for (const same of ['Какие смены открыты?', 'Открой смену', 'Какая выручка по кассе?'])
    expect(await say(same)).toBe(answer);
  // These share a stem or a word with shifts and receipts but ask about something else, so the
  // cash desks must stay out of the answer.
  for (const other of ['Как сменить пароль?', 'Какие есть чек-листы?', 'Кто из охраны на смене?'])
    expect(await say(other)).not.toContain('кассов');
  expect(await say('Какой средний чек в кофейнях?')).toBe('Средний чек кофеен сегодня 427 ₽.');
  expect(await lmCtx()).toContain(
    'Кассовые смены [kshift]: 6 — Открыта 4, Закрыта, Z-отчёт 2; на сумму 711\u00a0тыс\u00a0₽',
  );
});

test('the next morning has shifts of its own, and yesterday keeps what was sold', async () => {
  // Registered before the clock is faked, so that the real time comes back even when an
  // expectation fails.
  onTestFinished(() => {
    vi.useRealTimers();
    DB.newDay();
  });
  const shifts = () => KSHIFTS.map(({ id, pt, date, st }) => [id, pt, dDiff(date), st].join(' · '));
  add('МН-101');
  press('Наличные');
  press('Пробить чек');
  await paid();
  const { sum } = shift();
  const sold = () => xGet('dish', 'МН-101')!.sold;
  // The count already includes the sale above; one more dish is sold on the next day, so this is
  // the total expected after both.
  const both = sold() + 1;
  const tomorrow = addDays(new Date(), 1).setHours(10, 0);
  vi.useFakeTimers({ toFake: ['Date'], now: tomorrow });
  DB.newDay();
  const [садовая, мясницкая, мега, шоурум] = KS_PTS;
  // The new shifts have numbers 1000 higher at the same points. Of yesterday's, КС-5120 is still
  // open because something was sold there by hand, while the untouched КС-5119 is closed.
  const expected = [
    `КС-6120 · ${садовая} · 0 · open`,
    `КС-6119 · ${мясницкая} · 0 · open`,
    `КС-6118 · ${мега} · 0 · open`,
    `КС-6117 · ${шоурум} · 0 · open`,
    `КС-5120 · ${садовая} · -1 · open`,
    `КС-5119 · ${мясницкая} · -1 · closed`,
  ];
  expect(shifts()).toEqual(expected);
  await restart();
  expect([shifts(), shift().sum]).toEqual([expected, sum]);
  go('pos', 'pos');
  expect(text('#view .note.warn')).toContain(`Не закрыта смена КС-5120: ${садовая}, вчера.`);
  press('Закрыть смену', $('#view .note.warn')!);
  await pause();
  press('Закрыть смену');
  await drawn();
  // A shift that is closed on a later day notes the date along with the time.
  expect([shift().st, shift().close, text('#view .note.warn')]).toEqual(['closed', `${dateStr(0)}, 10:00`, undefined]);
  add('МН-101');
  press('Наличные');
  press('Пробить чек');
  await paid();
  const today = ['Ч-М-035184', 'Ч-М-034184', 'Ч-М-035183', 'Ч-М-035182', 'Ч-М-035181', 'Ч-М-035180'];
  // The second sale went to the new shift, so the sum of КС-5120 hasn't changed, while the dish
  // counts both sales.
  expect([POS_RC.map(({ id }) => id), shift().sum, sold()]).toEqual([today, sum, both]);
  // A dish tells what was sold of it in the last seven days.
  vi.setSystemTime(addDays(new Date(), 6));
  DB.newDay();
  expect(sold()).toBe(both - 1);
  await restart();
  expect(sold()).toBe(both - 1);
});

test('after midnight, the desk stays at its point, and the buyer there is served', async () => {
  onTestFinished(() => {
    vi.useRealTimers();
    DB.newDay();
  });
  vi.useFakeTimers({ toFake: ['Date'], now: new Date().setHours(23, 58) });
  // Worked out from the faked clock, so it is one minute past the midnight that follows 23:58.
  const midnight = addDays(new Date(), 1).setHours(0, 1);
  const desk = () => [$<HTMLSelectElement>('#posPt')!.value, ...sale()];
  // A second shift at the first point, opened by hand. Goods are left both here and at КС-5119
  // before the date changes.
  const { id } = xCreate('kshift', { pt: KS_PTS[0], who: 'Дина Хасанова', date: dateStr(0) });
  await drawn();
  await stand('КС-5119');
  add('МН-101');
  await stand(id);
  add('МН-101');
  vi.setSystemTime(midnight);
  DB.newDay();
  await restart();
  go('pos', 'pos');
  // The desk keeps the shift of yesterday with its buyer's goods and warns that it is still open.
  expect([desk(), text('#view .note.warn')]).toEqual([
    [id, 'Капучино 300 мл × 1'],
    expect.stringContaining(`Не закрыта смена ${id}`),
  ]);
  // Nobody has opened that point again yet.
  xDelete('kshift', 'КС-6120', { quiet: true });
  press('Карта «Мир»');
  await paid();
  expect([desk(), shift(id).chk]).toEqual([[id], 1]);
  await stand('КС-5119');
  expect(desk()).toEqual(['КС-5119', 'Капучино 300 мл × 1']);
  expect(words($('#posPt :checked'))).toBe(`${KS_PTS[1]} · Ксения · вчера`);
  press('Карта «Мир»');
  await paid();
  // That point has a new shift already.
  expect([desk(), shift('КС-5119').chk]).toEqual([['КС-6119'], 165]);
  // Once that is closed, the one before doesn't come back.
  xUpdate('kshift', 'КС-6119', { st: 'closed' });
  await drawn();
  expect(desk()[0]).not.toBe('КС-5119');
});

const ask = () => text('.modal h2');
const BEER = 'МН-110';

test('beer is sold to whoever has shown their age, and to nobody after them without a question', async () => {
  const AGE = 'Покупателю есть 18 лет?';
  const field = $<HTMLInputElement>('.seek input')!;
  await userEvent.fill(field, BEER);
  await userEvent.keyboard('{Enter}');
  await pause();
  // The next code that is scanned answers nothing.
  await userEvent.keyboard('4607123456789{Enter}');
  expect([ask(), sale()]).toEqual([AGE, []]);
  press('Отмена');
  expect(sale()).toEqual([]);

  const confirm = async () => {
    expect(ask()).toBe(AGE);
    await pause();
    press('Документ проверен, 18+');
  };
  add(BEER);
  await confirm();
  add(BEER);
  expect([topModal(), sale()]).toEqual([undefined, ['Пиво светлое нефильтрованное 0,5 л × 2']]);

  // Another buyer: the last line goes, or all is cleared and comes back.
  for (let i = 0; i < 2; i++) $(`[data-a=posQty][data-id="${BEER}"][data-v="-1"]`)!.click();
  press('Карта Tarvik Club');
  press('Применить');
  add(BEER);
  await confirm();
  press('Очистить');
  // The beer comes back without its confirmation, so the question appears when payment starts, and
  // the payment goes on after the answer.
  press('Отменить', $$('.toast').at(-1));
  press('СБП');
  await confirm();
  expect(ask()).toBe('Оплата через СБП');
  await paid();
  expect(POS_RC[0].lines).toMatchObject([{ n: 'Пиво светлое нефильтрованное 0,5 л', q: 1, mark: true, vol: 0.5 }]);
  await drawn();
  add(BEER);
  expect(ask()).toBe(AGE);
});

test('a drink is only for adults, and written to the journal, once the menu says how much alcohol is in it', async () => {
  // A new dish with a volume, unknown to the demo menu: the question has to follow from its data
  // and not from a fixed list of ids.
  const { id } = xCreate('dish', { n: 'Сидр яблочный 0,33 л', cat: 'Бар', price: 350, vol: 0.33 });
  await drawn();
  add(id);
  expect(ask()).toBe('Покупателю есть 18 лет?');
  await pause();
  press('Документ проверен, 18+');
  press('Карта «Мир»');
  await paid();
  expect(POS_RC[0].lines).toMatchObject([{ n: 'Сидр яблочный 0,33 л', vol: 0.33 }]);
});

test('what may no longer be sold is not paid, also when it is in the sale already', async () => {
  add('МН-101');
  add('МН-111');
  press('Наличные');
  const { length } = POS_RC;
  // The dish is stopped while the cash dialog is open, so the goods have to be checked again when
  // the receipt is made.
  xUpdate('dish', 'МН-101', { out: true });
  press('Пробить чек');
  const said = () => words($('.toast:last-child p'));
  expect([POS_RC.length, said()]).toEqual([length, 'Капучино 300 мл: стоп-лист']);
  $('[data-a=posQty][data-id="МН-101"][data-v="-1"]')!.click();
  const papers = RUCERT.find(({ id }) => id === 'ДС-01')!;
  // The document is changed directly in the shared list, so its state is put back by hand, even if
  // the test fails.
  onTestFinished(() => {
    papers.st = 'valid';
  });
  papers.st = 'stopped';
  press('Карта «Мир»');
  expect([topModal(), said()]).toEqual([undefined, 'Кофе в зёрнах 250 г: нет действующей декларации']);
});

test('a confirmed age stays with its buyer when the desk has gone on to another point', async () => {
  add(BEER);
  // The shift closes while the question is open, and the desk goes on to КС-5119. The answer must
  // not put the beer into the sale of the buyer there.
  xUpdate('kshift', 'КС-5120', { st: 'closed' });
  await drawn();
  await pause();
  press('Документ проверен, 18+');
  expect([$<HTMLSelectElement>('#posPt')!.value, sale()]).toEqual(['КС-5119', []]);
});

test('what has no valid papers is not sold, in the cafés nor in the showroom, until they are renewed', async () => {
  const out = (id: string) => [
    $<HTMLButtonElement>(`.good[data-id="${id}"]`)!.disabled,
    text(`.good[data-id="${id}"] .pill`),
  ];
  expect([out('МН-106'), out('МН-112'), out('МН-111')]).toEqual([
    [true, 'Стоп-лист'],
    [true, 'Нет действующей декларации'],
    [false, undefined],
  ]);
  const syrup = RUCERT.find(({ id }) => id === 'ДС-03')!;
  const { to } = syrup;
  onTestFinished(() => {
    syrup.to = to;
  });
  syrup.to = dateStr(300);
  // Leaving the desk and coming back draws the goods again, now with the renewed papers.
  go('pos', 'list');
  go('pos', 'pos');
  expect(out('МН-112')).toEqual([false, undefined]);
  await stand('КС-5117');
  expect(out('HM-2245')).toEqual([true, 'Нет действующей декларации']);
});

test('prices with kopecks add up', async () => {
  xUpdate('dish', 'МН-101', { price: 89.9 });
  await drawn();
  go('menu', 'list');
  expect(text('#view [data-id="МН-101"]')).toContain('89,90 ₽');
  go('pos', 'pos');
  add('МН-101');
  add('МН-101');
  expect([text('.sale small'), due()]).toEqual(['89,90 ₽', '179,80 ₽']);
  press('Наличные');
  // The cash field offers 200 ₽ first, the next likely sum above 179,80 ₽, which leaves 20,20 ₽.
  expect(text('.money-back')).toBe('Сдача20,20 ₽');
  press('Без сдачи');
  expect($<HTMLInputElement>('#posGot')!.value).toBe('179,8');
  press('Пробить чек');
  // The cash started at 4200, and 2 × 89,90 ₽ must add up to exactly 4379.8, with no rounding
  // error left in the total.
  expect([shift().cash, text('.receipt .total')]).toEqual([4379.8, 'ИТОГ179,80 ₽']);
});
