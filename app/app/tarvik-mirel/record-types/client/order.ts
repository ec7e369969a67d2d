/*
 * Defines the record type with which the client places, follows and cancels orders. `prep` prices
 * an order and sums it up, and the CRM is notified of a new one. After 2600 ms the `later` entry
 * passes an order that is still new to `b2bConfirm`, which gives it an invoice and a warehouse
 * order. From then on the fields that the client filled in are fixed, and the status leads from
 * new or confirmed to cancellation alone, which runs `orderCancelled`. Updates go through
 * `tellClient`.
 */
import {
  atClientPrices,
  B2B,
  B2B_SLOTS,
  B2B_ST,
  CL,
  type ClientOrder,
  clDebt,
  clientPrice,
  INVOICES,
  isOpenB2b,
  type LineItem,
  ORDERS,
  paysLater,
  payWays,
  TAX,
  xLinesNet,
} from '#data';
import { closeDrawer, dateStr, dDiff, fmtD, html, inFull, money, named, pillOf, toast } from '#kit';
import { ent, lic, saveFile, xNew, xNotify } from '#records';
import { go } from '#shell';
import { xDocHTML } from '../printing/paper.ts';
import { lacksPapers } from '../stock/certificates.ts';
import { orderCancelled } from './cancellation.ts';
import { b2bConfirm } from './confirmation.ts';
import { clientOrderOverview } from './order-overview.ts';
import { tellClient } from './tell-client.ts';

const CANCEL_WHY = ['Заказали по ошибке', 'Изменились планы', 'Нашли дешевле', 'Другое'];

/**
 * Statuses without a case of their own share the last one: a confirmed or picked order gets `acc`
 * and the cart.
 */
const lead = lic<ClientOrder>(
  ({ st }) => (st === 'done' ? 'ok' : st === 'cancel' ? 'err' : st === 'new' ? 'warn' : 'acc'),
  ({ st }) => (st === 'ship' ? 'truck' : st === 'done' ? 'check' : 'cart'),
);

/** An invoice and an order for the warehouse were made of it, so it stays as it is. */
const isConfirmed = ({ st }: ClientOrder): boolean => st !== 'new';

/** Whether the client may pay later: the debt and this order have to stay within the credit limit. */
function checkCredit(pay: string, { lines }: ClientOrder): string | undefined {
  // A limit of 0 or none at all means no check. The order counts at its current prices, taken from
  // the lines instead of `sum`. Reaching the limit exactly is allowed: with a limit of 500 and a
  // debt of 450, an order of 50 passes and one of 51 is refused.
  if (!CL.limit || !paysLater(pay) || clDebt() + xLinesNet(atClientPrices(lines)) <= CL.limit) return;
  return `Превышен кредитный лимит ${money(CL.limit)}. Выберите предоплату или оплатите открытые счета`;
}

/** Why these goods can't be ordered. */
function linesError(lines: readonly LineItem[]): string | undefined {
  // An empty list passes here, as `every` is true for it; that case is left to `req` on the field.
  if (!lines.every(({ q }) => Number.isInteger(q))) return 'Количество — целое число';
  const barred = lines.find(lacksPapers);
  return barred && `${barred.n}: нет действующей декларации`;
}

/**
 * Opens the form of a new order for the same goods, at the prices and on the terms of today. What may not be sold now is
 * left out, unless that is all.
 */
export function repeatOrder({ lines, addr, pay, slot }: ClientOrder): void {
  // Of three lines with one barred, two go to the form and the toast names the third. With all
  // three barred `free` is empty: the form gets them all, no toast appears, and `linesError` gives
  // the reason.
  const free = lines.filter((line) => !lacksPapers(line));
  const barred = free.length ? lines.filter(lacksPapers) : [];
  // A way of paying that is no longer offered is dropped. The old delivery date isn't passed on,
  // since it may have gone by.
  xNew('b2b', { lines: free.length ? free : lines, addr, pay: payWays().includes(pay) ? pay : undefined, slot });
  if (barred.length) toast(`Нет действующей декларации, в заказ не вошло: ${barred.map(({ n }) => n).join(', ')}`, 'warn');
}

/** The paper that goes with the goods. */
function saveWaybill({ id, addr, date, lines }: ClientOrder): void {
  const facts = [
    ['Покупатель', CL.legal],
    ['ИНН', CL.bin],
    ['Адрес', addr],
    ['Дата', fmtD(date)],
  ] as const;
  saveFile(`Накладная_${id}.html`, xDocHTML(`Накладная к заказу ${id}`, facts, lines, TAX.vatOfBiz('retail'), { incl: true }));
}

ent<ClientOrder>({
  type: 'b2b',
  one: 'Заказ',
  many: 'Заказы',
  acc: 'заказ',
  forms: ['заказ', 'заказа', 'заказов'],
  g: 'm',
  nw: 'Новый заказ',
  createBtn: 'Новый заказ',
  createLbl: 'Отправить заказ',
  icon: 'cart',
  route: 'client',
  tab: 'orders',
  shared: true,
  noImport: true,
  // «Повторить заказ» opens the form with the prices of today.
  noDup: true,
  // Only a new or a cancelled order may be deleted. Later ones have to be cancelled, which also
  // deals with the invoice and the warehouse's order.
  noDelete: ({ st }) => st !== 'new' && st !== 'cancel',
  noDeleteMsg: 'Заказ подтверждён: его можно отменить, но не удалить',

  rows: () => B2B,
  newId: 'B2B-',
  title: (r) => `Заказ ${r.id}`,
  sub: (r) => `${fmtD(r.date)} · ${r.addr}`,
  lead,
  owner: () => CL.mgr,

  // A getter, so the discount and the contract are read when the form asks for them, not once when
  // the module loads.
  get formSub() {
    return `Цены указаны с вашей скидкой ${CL.disc}% по договору ${CL.contract}. Менеджер подтвердит заказ в течение часа`;
  },
  fields: [
    {
      k: 'lines',
      l: 'Товары',
      t: 'lines',
      cat: 'sku',
      price: clientPrice,
      req: true,
      w: 2,
      fixed: isConfirmed,
      check: linesError,
    },
    { k: 'addr', l: 'Адрес доставки', t: 'select', opts: CL.addrs, def: CL.addrs[0], req: true, w: 2, fixed: isConfirmed },
    {
      k: 'date',
      l: 'Дата доставки',
      t: 'date',
      req: true,
      def: () => dateStr(2),
      fixed: isConfirmed,
      // Tomorrow gives 1 and passes, today gives 0 and is refused; a date without a difference
      // counts as today.
      check: (day) => ((dDiff(day) ?? 0) < 1 ? 'Ближайшая доставка — завтра' : undefined),
    },
    {
      k: 'slot',
      l: 'Время',
      t: 'select',
      // Keeps the order's own slot selectable when it isn't among the usual ones, since
      // `followDelivery` copies the delivery's slot into the order. The set removes the duplicate,
      // and the filter drops the missing slot of a blank form.
      opts: (r) => [...new Set([...B2B_SLOTS, r.slot])].filter(Boolean),
      seg: true,
      def: B2B_SLOTS[0],
      fixed: isConfirmed,
    },
    { k: 'pay', l: 'Оплата', t: 'select', opts: payWays, def: () => payWays()[0], w: 2, fixed: isConfirmed, check: checkCredit },
    { k: 'po', l: 'Номер вашей заявки', max: 40, ph: 'Для вашей бухгалтерии, необязательно', fixed: isConfirmed },
    {
      k: 'cmt',
      l: 'Комментарий к доставке',
      t: 'textarea',
      rows: 2,
      max: 500,
      w: 2,
      ph: 'Время разгрузки, въезд, контакт на месте',
      fixed: isConfirmed,
    },
    { k: 'sum', l: 'Сумма', t: 'money', calc: true, f: true, fmt: inFull },
    { k: 'st', l: 'Статус', t: 'select', opts: B2B_ST, def: 'new', ro: true },
    { k: 'inv', l: 'Счёт', t: 'ref', ref: 'invoice', ro: true, when: (r) => !!r.inv },
    { k: 'at', l: 'Создан', t: 'date', ro: true },
    { k: 'why', l: 'Причина отмены', ro: true, when: (r) => r.st === 'cancel' },
  ],

  searchPh: 'Номер заказа, адрес или ваш номер заявки',
  cols: [{ k: 'id', l: 'Заказ', w: 168, r: (r) => named(lead(r, 28), r.id, r.po) }, 'date', { k: 'addr', w: 160 }, 'sum', 'st'],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'open', l: 'В работе', f: isOpenB2b },
    { id: 'done', l: 'Доставленные', f: (r) => r.st === 'done' },
  ],
  card: (r) => html`
    <div class="row"><b class="grow">${r.id}</b>${pillOf(B2B_ST, r.st)}</div>
    <span class="cut">${r.addr}</span>
    <div class="row"><span class="muted grow">${fmtD(r.date)}</span><b class="num">${money(r.sum)}</b></div>`,

  status: {
    k: 'st',
    hideField: true,
    next: { new: ['cancel'], conf: ['cancel'] },
    need: {
      cancel: {
        title: 'Отменить заказ?',
        ok: 'Отменить заказ',
        fields: [{ k: 'why', l: 'Причина', t: 'select', opts: CANCEL_WHY, req: true, def: CANCEL_WHY[1] }],
      },
    },
    // Passes on the function that `orderCancelled` returns, with which the cancellation can be
    // taken back.
    after: (r, to) => to === 'cancel' && orderCancelled(r),
  },
  acts: [
    {
      l: 'Повторить заказ',
      icon: 'repeat',
      primary: true,
      perm: 'view',
      makes: 'b2b',
      when: (r) => !isOpenB2b(r),
      run: repeatOrder,
    },
    { l: 'Отследить', icon: 'mappin', cls: 'pri', primary: true, perm: 'view', desktop: true, when: ({ st }) => st === 'ship', run: track },
    { l: 'Отменить заказ', icon: 'ban', danger: true, to: 'cancel' },
    {
      l: 'Скачать накладную',
      icon: 'download',
      perm: 'view',
      when: ({ st }) => st === 'ship' || st === 'done',
      run: saveWaybill,
    },
  ],

  // The sequence matters: a created order is made new first, so it is repriced, and the sum is
  // taken from the repriced lines. After confirmation the prices stay frozen, because the invoice
  // was made from them. Lines that net 1234.5 give a sum of 1235. A reason is kept only while the
  // order is cancelled.
  prep(r, mode) {
    if (mode === 'create') {
      r.st = 'new';
      r.at = dateStr(0);
    }
    if (r.st === 'new') r.lines = atClientPrices(r.lines);
    r.sum = Math.round(xLinesNet(r.lines));
    if (r.st !== 'cancel') delete r.why;
  },
  onCreate: ({ id, sum, date }) =>
    xNotify({
      ic: 'cart',
      t: `Новый заказ ${id} от ${CL.co}`,
      d: `${money(sum)}, доставка ${fmtD(date)}`,
      route: 'crm',
      rec: ['b2b', id],
    }),
  onUpdate: tellClient,
  later: { confirm: { ms: 2600, when: ({ st }) => st === 'new', run: ({ id }) => b2bConfirm(id) } },

  overview: clientOrderOverview,
  // An order without an invoice or a warehouse order yet matches no id and gives empty lists.
  related: ({ inv, wo }) => [
    { t: 'invoice', rows: INVOICES.filter(({ id }) => id === inv) },
    { t: 'order', l: 'Заказ на складе', rows: ORDERS.filter(({ id }) => id === wo) },
  ],

  began: 'at',
  cm: [
    'Проверьте, пожалуйста, время разгрузки и контакт на месте',
    'Документы приедут с водителем, УПД отправим по ЭДО',
    'Спасибо, всё верно',
  ],
  file: 'заказы_клиента',
  vatOf: () => TAX.vatOfBiz('retail'),
  inclVat: true,
});

function track(): void {
  closeDrawer();
  go('client', 'track');
}
