/*
 * Takes a courier through the day on the phone: the route, loading, handing over, failures and
 * postponements, cash, breaks and the talk with the dispatcher. beginAt sets the clock to 14:00
 * and resets the records before each test, so sums such as 184 500 ₽ in cash and times such as
 * 14:25 are fixed. Tests press through sheets and then read the delivery, the courier's record,
 * the toasts and the screen. Many change a record while a sheet is open, playing the office,
 * because the last press must go by the record as it is then. Role or person is switched to see
 * what others are shown.
 */
import { expect, test, vi } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { CASHOPS, cashier, DELIVS, JOURNAL, ME, NOTIFS, PEOPLE } from '#data';
import { $, $$, dateStr, putText, S } from '#kit';
import { dvCode } from '#phone/apps/courier/hand-over.ts';
import { mgo } from '#phone/shell/navigation.ts';
import { handIn } from '#record-types/delivery/courier-cash.ts';
import { courierOf } from '#record-types/delivery/courier-day.ts';
import { DB, ENT, xGet, xMeta, xOpen, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { FIELD_DAYS } from '#roles/workspace/field-day.ts';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { said } from '../record-types/by-hand.ts';
import { at, beginAt } from './day.ts';

// Only the date is faked for the file, so timeouts run in real time unless a test fakes them too.
beginAt('14:00', 'courier');

/** Another of the holding's people works in the courier's app. */
const be = (id: string) => personaSet('courier', { silent: true, person: PEOPLE.find((one) => one.id === id) });

/**
 * Looked up at each call, so it follows both changes to the record and a switch to another person.
 */
const me = () => courierOf(ME)!;
const delivery = (id: string) => xGet('delivery', id)!;
/**
 * Takes the last match on the page, so where an action stands both on the screen and in a sheet
 * after it, the sheet's is pressed. Each action is looked up only after the one before it, as that
 * may have opened its button.
 */
const press = (...actions: string[]) => {
  for (const action of actions) $$(`[data-a=${action}]`).at(-1)!.click();
};
/**
 * The whole label must be equal; part of it isn't enough.
 */
const choose = (label: string) =>
  $$('.modal :is(label, button), .pop button')
    .find((el) => words(el) === label)!
    .click();
const type = (field: string, value: string) => putText($<HTMLInputElement>(field)!, value);
const ids = () => $$('.m-body [data-v=c_dv]').map(({ dataset }) => dataset.p);
/**
 * Presses the button of the newest toast that has one, so it must be called before another such
 * toast appears.
 */
const undo = () => $$('.toast button').at(-1)!.click();

/** The next delivery, which is paid at the door, and one that was paid before. */
const [DUE, PAID] = ['ДС-7713', 'ДС-7724'];

/** Opens the sheet in which a delivery is handed over, and types its code. */
function handOver(id: string, code = dvCode(delivery(id))): void {
  // The first step opens the hand-over sheet only for a delivery that is already on its way; one
  // still at the warehouse gets the scanning there instead.
  mgo('c_dv', id);
  press('crStep');
  type('#crCode', code);
}

test('the route has the deliveries by their hours, and says the same of the day as the desktop', async () => {
  mgo('c_route');
  expect(text('.m-stop')).toMatch(/Следующая · 14:00–16:00 · прибытие 14:20.*4 места · 2,5 кг/);
  // The stops stand in the page from last to first, so the next one is painted over its neighbours
  // where they meet. Five are left: 14 − 9.
  expect($$('.m-route button').map(words)).toEqual(['5', '4', '3', '2', '1']);
  expect(ids().slice(-4)).toEqual(['ДС-7724', 'ДС-7716', 'ДС-7725', 'ДС-7726']);
  expect(text('.m-body .ends')).toBe('Выполнено 9 из 14наличные 184 500 ₽');
  // Number formatting may put no-break spaces between the digits; they are made plain for
  // comparing.
  expect(FIELD_DAYS.courier!.figures().map(([, value]) => String(value).replace(/\s/g, ' '))).toEqual([
    '14',
    '9',
    '184 500 ₽',
  ]);
  // With every delivery of this courier ended, the line of the route is gone too, and the button
  // at the foot leads to the cash.
  for (const { id } of DELIVS.filter(({ cour }) => cour === me().id)) xUpdate('delivery', id, { st: 'return' });
  await drawn();
  expect([text('.m-body .empty b'), $('.m-route polyline')]).toEqual(['Все доставки выполнены', null]);
  $('.m-foot .btn')!.click();
  expect(S.m.screen).toBe('c_cash');
});

test('what is left from yesterday is brought first', () => {
  // Its hours, 18:00–20:00, are later than those of others today, so only the date of yesterday
  // can bring it to the front.
  xUpdate('delivery', 'ДС-7725', { date: dateStr(-1) });
  mgo('c_route');
  expect(text('.m-stop')).toContain('Следующая · 18:00–20:00, вчера');
  mgo('c_list');
  expect(ids()[0]).toBe('ДС-7725');
});

test('a delivery opens on the courier’s own screen, from wherever, and has no steps before its day', () => {
  // For tomorrow's delivery neither button is drawn, while the one of today has both the step and
  // the postponement.
  xUpdate('delivery', PAID, { date: dateStr(1) });
  for (const id of [DUE, PAID]) {
    xOpen('delivery', id);
    expect([S.m.screen, S.m.p, $$('[data-a=crStep], [data-a=crMove]').length]).toEqual([
      'c_dv',
      id,
      id === DUE ? 2 : 0,
    ]);
    expect(words($('.m-body')), 'the recipient’s number is not for him').not.toContain('+7');
  }
});

test('each piece is scanned before a delivery leaves the warehouse; who sets out is expected in 25 minutes', () => {
  mgo('c_dv', 'ДС-7726');
  // One piece is scanned before the sheet is closed and two after it is opened again. The count is
  // 2 of 3, so it begins anew with each opening; carried over, it would be 3 and the delivery
  // would have left already.
  press('crStep', 'crScan', 'closeModal', 'crStep', 'crScan', 'crScan');
  expect([text('.modal figcaption'), delivery('ДС-7726').st]).toEqual(['Отсканировано 2 из 3', 'assigned']);
  press('crScan');
  expect([delivery('ДС-7726').st, said().at(-1)]).toEqual(['picked', expect.stringContaining('Заказ у вас')]);
  press('crStep');
  // Set out at 14:00, plus 25 minutes.
  expect(delivery('ДС-7726')).toMatchObject({ st: 'route', eta: '14:25' });
  expect(said().at(-1)).toBe('Клиент получил SMS: курьер в пути, прибытие около 14:25');
  // Both entries must be in the history, in whatever order and among whatever others.
  expect(xMeta('delivery', 'ДС-7726').h.map((entry) => entry.text)).toEqual(
    expect.arrayContaining(['Курьер забрал заказ со склада, мест: 3', 'Курьер выехал, прибытие около 14:25']),
  );
});

test('after three wrong codes the dispatcher is to be called, and the right one is still taken', () => {
  handOver(DUE, '');
  // An empty code uses up a try like any wrong one: after it 2 are left, after the second 1, after
  // the third none. The last of the five is the right code of another delivery, which doesn't fit
  // here.
  const tries = ['', '1', '0000', '0001', dvCode(delivery(PAID))].map((code) => {
    type('#crCode', code);
    press('crDone');
    return text('#crCode-note, .modal .field .fh');
  });
  const over = 'Попытки закончились. Позвоните диспетчеру';
  expect(tries).toEqual(['Неверный код. Осталось попыток: 2', 'Неверный код. Осталось попыток: 1', over, over, over]);
  expect(delivery(DUE).st).toBe('route');
  // The limit only changes the message. The sheet still takes the right code after five wrong
  // ones.
  type('#crCode', dvCode(delivery(DUE)));
  press('crDone');
  expect(delivery(DUE).st).toBe('done');
});

test.each([
  ['in notes', DUE, 'Наличные', 'наличными', 30_900],
  ['by QR', DUE, 'QR по СБП', 'QR по СБП', 0],
  ['before', PAID, '', undefined, 0],
])(
  'a delivery that is paid %s ends its order, and the courier has what was paid in notes',
  async (_, id, way, paidBy, cash) => {
    // Both deliveries are put on their way first, so that the same step opens the hand-over for
    // each.
    xUpdate('delivery', id, { st: 'route' });
    // A copy, since the record itself goes on changing and the differences below need the numbers
    // from before.
    const before = { ...me() };
    const state = () => [
      delivery(id).st,
      xGet('order', delivery(id).ord)!.st,
      me().done - before.done,
      me().cash - before.cash,
    ];
    handOver(id);
    if (way) choose(way);
    if (cash) {
      // A negative sum counts as nothing received: 30 900 are missing, not 30 905. Below, 30 000
      // with a space leaves 900 missing, and 31000 gives 100 change.
      type('#crCash', '-5');
      expect(text('#crChange')).toBe('Не хватает 30 900 ₽');
      type('#crCash', '30 000');
      expect(text('#crChange')).toBe('Не хватает 900 ₽');
      press('crDone');
      // Too little cash stops the hand-over, and the sheet stays open for a better sum.
      expect([said().at(-1), delivery(id).st]).toEqual(['Получено меньше суммы заказа', 'route']);
      type('#crCash', '31000');
      expect(text('#crChange')).toBe('Сдача: 100 ₽');
    }
    press('crDone');
    expect(state()).toEqual(['done', 'done', 1, cash]);
    expect([delivery(id).pod, delivery(id).paidBy]).toEqual(['Код из SMS', paidBy]);
    // The history is empty, so going back can't return to the delivery that was just finished.
    expect(S.m).toMatchObject({ screen: 'c_route', stack: [] });
    undo();
    // Undoing takes back everything together: the delivery, its order, the courier's count and
    // cash, and the way of payment.
    expect([...state(), delivery(id).paidBy, said().at(-1)]).toEqual([
      'route',
      'ship',
      0,
      0,
      undefined,
      'Вручение отменено',
    ]);
  },
);

test('what the office has settled meanwhile stays so', () => {
  handOver(DUE);
  // The delivery goes to another courier while the sheet is open. The press must read the record
  // again, or it would end a delivery that is no longer this courier's.
  xUpdate('delivery', DUE, { cour: 'K-11' });
  press('crDone');
  expect([delivery(DUE).st, $('.modal'), said().at(-1)]).toEqual([
    'route',
    null,
    'Этой доставки больше нет в вашем маршруте',
  ]);
  mgo('c_dv', PAID);
  press('crFail');
  // A failure that is reported too late must not replace "done".
  xUpdate('delivery', PAID, { st: 'done' });
  press('crFailOk');
  expect(delivery(PAID).st).toBe('done');
});

test('a sheet that is still open follows what the office has changed', () => {
  mgo('c_dv', 'ДС-7726');
  press('crStep');
  // The office moves the delivery on by itself, so the next scan closes the sheet instead of
  // counting.
  xUpdate('delivery', 'ДС-7726', { st: 'picked' });
  press('crScan');
  expect([$('.modal'), said().at(-1)]).toEqual([null, 'Доставка уже в статусе «Забрал со склада»']);
  handOver(DUE);
  // The sum changes under an open sheet. The press hands nothing over yet but shows the new sum,
  // which the courier has still to collect.
  xUpdate('delivery', DUE, { cod: 20_000 });
  press('crDone');
  expect([delivery(DUE).st, text('.modal .ends'), said().at(-1)]).toEqual([
    'route',
    'К оплате20 000 ₽',
    'Сумма к оплате изменилась',
  ]);
});

test('the dispatcher hears at once why something wasn’t handed over', () => {
  // Looks among the notifications as they are for the current role: none for the courier, and the
  // reason with the courier's name for the dispatcher.
  const told = () => NOTIFS.find(({ t }) => t === `Не вручено: ${DUE}`)?.d;
  handOver(DUE);
  press('crFail');
  choose('Неверный или неполный адрес');
  press('crFailOk');
  expect(delivery(DUE)).toMatchObject({ st: 'fail', fail: 'Неверный или неполный адрес' });
  expect([S.m.screen, told()]).toEqual(['c_route', undefined]);
  mgo('c_dv', DUE);
  expect(text('.about'), 'nothing is to be got there any more').not.toContain('Получить');
  personaSet('dispatch', { silent: true });
  expect(told()).toBe('Неверный или неполный адрес, курьер Азиз Юлдошев');
});

test('what the customer puts off to tomorrow is for the dispatcher to give out; later today it stays', () => {
  mgo('c_dv', DUE);
  press('crMove');
  choose('Сегодня, 20:00–22:00');
  // The courier keeps the delivery, but the expected time is cleared, as it belonged to the old
  // hours.
  expect(delivery(DUE)).toMatchObject({ st: 'route', slot: '20:00–22:00', date: dateStr(0), cour: me().id, eta: '' });
  press('crFail');
  // This reason doesn't end the delivery: it leads to the choice of times, and until one is chosen
  // the status stays "route".
  choose('Перенос по просьбе клиента');
  press('crFailOk');
  expect(delivery(DUE).st).toBe('route');
  choose('Завтра, 10:00–12:00');
  // Tomorrow's delivery loses its courier and becomes new again, so it also leaves this courier's
  // list.
  expect(delivery(DUE)).toMatchObject({ st: 'new', slot: '10:00–12:00', date: dateStr(1), cour: '' });
  expect(said().at(-1)).toBe('Перенесено на завтра, 10:00–12:00. Клиент получил SMS');
  mgo('c_list');
  expect(ids()).not.toContain(DUE);
});

test.each([
  ['19:30', 4],
  ['20:00', 3],
  ['22:00', 2],
])('at %s, the courier can choose from %i times that aren’t over', (time, n) => {
  // The later rows stand exactly on the end of an interval: at 20:00 there is one choice fewer
  // than at 19:30, and at 22:00 one fewer again, so a time is over in the very minute it ends.
  at(time);
  mgo('c_dv', DUE);
  press('crMove');
  expect($$('[data-a=crMoveOk]')).toHaveLength(n);
});

test('the client reads who brings the order, and when, as long as that one is on the way', () => {
  // The client's order is tied to the warehouse order of this delivery, and through that link the
  // courier's steps reach the client.
  xUpdate('b2b', 'B2B-2043', { wo: delivery(PAID).ord });
  const track = () => xGet('b2b', 'B2B-2043')!.track;
  mgo('c_dv', PAID);
  press('crStep');
  expect(track()).toMatchObject({ drv: ME.name, eta: '14:25' });
  undo();
  // Undoing the departure takes the courier and the time away from the client as well.
  expect(track()).toBeUndefined();
});

test('the cashier’s order takes the cash from the courier, and is among his papers', async () => {
  handOver(DUE);
  choose('Наличные');
  type('#crCash', '30900');
  press('crDone');
  mgo('c_cash');
  press('crHand', 'crHandOk');
  await drawn();
  expect([me().cash, text('.m-body .note'), $('.m-foot')]).toEqual([0, 'Все наличные сданы', null]);
  const [order] = CASHOPS;
  // 184 500 in hand and 30 900 from this delivery make 215 400; the journal has the same sum.
  expect(order).toMatchObject({ kind: 'in', cp: `Курьер ${ME.name}`, sum: 215_400, who: cashier(), st: 'done' });
  expect([order.basis, JOURNAL[0].sum]).toEqual(['Наложенный платёж, 2 доставки', 215_400]);
  expect(said().join(), 'what the cash desk has is not for him').not.toContain('В кассе');
  mgo('c_me');
  press('crDocs');
  expect(text('.pop')).toContain(order.id);
});

test('cash that the office has taken meanwhile isn’t handed in again', () => {
  mgo('c_cash');
  press('crHand');
  // Hands the cash in directly, as the office would, while the courier's sheet is open. The orders
  // are counted after it, so that a second one would show.
  handIn(me(), {});
  const n = CASHOPS.length;
  press('crHandOk');
  expect([CASHOPS.length, $('.modal'), said().at(-1)]).toEqual([n, null, 'Все наличные уже сданы']);
});

test('without a cash order the cash stays with the courier', () => {
  const { newId } = ENT.cashop!;
  // Makes the cash order fail at its number, to see that the cash isn't taken off before the order
  // exists.
  ENT.cashop!.newId = () => {
    throw new Error('no number');
  };
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  mgo('c_cash');
  press('crHand', 'crHandOk');
  // Put back before anything is expected, so that a failing check can't leave the other tests
  // without numbers.
  ENT.cashop!.newId = newId;
  error.mockRestore();
  expect([me().cash, CASHOPS[0].id]).toEqual([184_500, 'ПКО-311']);
  expect(said().at(-1)).toContain('Приходный ордер не создан');
});

test('a courier on a break is back by the same button', async () => {
  mgo('c_route');
  // Going on a break has to be confirmed; coming back, further down, is one press.
  press('crStatus', 'confirmOk');
  await drawn();
  expect([me().st, text('[data-a=crStatus]')]).toEqual(['break', 'Перерыв']);
  // So does the end of the half hour, for who is still on a route.
  ENT.courier!.later!.backOnLine.run({ ...me() });
  // The task was given a copy, yet the stored record changes, so it doesn't rely on being handed
  // the record itself.
  expect(me().st).toBe('route');
  xUpdate('courier', me().id, { st: 'break' });
  press('crStatus');
  expect([me().st, said().at(-1)]).toEqual(['route', 'Вы снова на линии, новые доставки будут приходить']);
});

test('the dispatcher answers who waits for that; nobody else reads it, and the next day begins anew', () => {
  // The answers come by timeout, so that is faked along with the date, from the same moment on.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'], now: Date.now() });
  const lines = () => {
    mgo('c_chat');
    return $$('.m-talk .lines').map(words);
  };
  const say = (reply: string) => $(`[data-a=crChatSend][data-t="${reply}"]`)!.click();
  expect(lines()).toEqual([expect.stringMatching(/^Азиз, .*доверенность получателя/)]);
  say('Пробка, опоздаю на 15 минут');
  vi.advanceTimersByTime(1100);
  expect(lines().slice(1)).toEqual(['Пробка, опоздаю на 15 минут', 'Хорошо, предупрежу клиентов по маршруту.']);
  say('Клиент не отвечает');
  // The chat is left before the answer is due. It then doesn't come, and only the courier's own
  // line follows the first three.
  mgo('c_route');
  vi.advanceTimersByTime(1100);
  expect(lines().slice(3)).toEqual(['Клиент не отвечает']);
  be('u32');
  expect(lines()).toHaveLength(1);
  be('u28');
  // One greeting, a question with its answer and a question without one make 4, kept for this
  // courier while another sees the greeting alone.
  expect(lines()).toHaveLength(4);
  at('09:00', 15);
  expect(lines()).toHaveLength(1);
  // Back to faking the date alone, as the other tests of the file expect it.
  vi.useFakeTimers({ toFake: ['Date'] });
});

test('each courier has the own deliveries alone, and who is none has nothing', async () => {
  be('u32');
  mgo('c_list');
  expect(ids()).toEqual(['ДС-7714']);
  mgo('c_dv', DUE);
  expect(text('.m-body .empty')).toBe('Доставка не найдена');
  // What concerns the deliveries of others isn't among this courier's notifications; only the
  // reminder about the cash is.
  expect(NOTIFS.map(({ t }) => t)).toEqual(['Сдайте наличные в конце смены']);
  be('u10');
  for (const screen of ['c_route', 'c_list', 'c_dv', 'c_cash', 'c_me']) {
    mgo(screen);
    await drawn();
    // A sum of 0 ₽ may be shown: the pattern looks for delivery numbers, an address and amounts
    // that begin with a digit other than zero.
    expect(words($('.m-body')), screen).not.toMatch(/ДС-|[1-9][\d ]* ₽|Хамовники/);
  }
});

test('the next morning has other deliveries for the courier', async () => {
  const before = DELIVS.filter(({ cour }) => cour === me().id).map(({ id }) => id);
  handOver(DUE);
  press('crDone');
  // The clock goes first, so that newDay finds the new date.
  at('09:00', 15);
  DB.newDay();
  mgo('c_list');
  await drawn();
  expect([text('.m-head p'), ids().length]).toEqual(['7 на сегодня', 5]);
  // None of yesterday's numbers may return, neither the finished delivery nor those left open.
  expect(ids().filter((id) => before.includes(id!))).toEqual([]);
});
