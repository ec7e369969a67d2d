/*
 * Registers customer orders as a record type: the one object passed to ent holds their form, list,
 * statuses and buttons, and the call runs when the module loads. A status step is limited by
 * ORD_NEXT, and a return also asks for a reason and an amount. What then follows in the warehouse
 * or with the couriers starts in the status's after hook, while onUpdate passes on any change of
 * status to followWarehouse. Sum and item count are derived from the lines in prep. Deleting an
 * order calls its work off, and restoring resumes it.
 */
import { CHANNELS, CITIES, ORD_PAY, ORD_ST, ORDERS, type Order, SKUS, TAX, WTASKS, xLinesNet } from '#data';
import { html, inFull, money, nameHTML, nowT, pillOf, toast } from '#kit';
import { ent, isChanged, saveFile, xNotify, xSeqAll } from '#records';
import { followWarehouse } from '../client/follow-warehouse.ts';
import { xDocHTML } from '../printing/paper.ts';
import { bringBack, callOff, resume } from '../warehouse/call-off.ts';
import { expectPicking } from '../warehouse/picking.ts';
import { toCouriers } from '../warehouse/send-off.ts';
import { orderOverview } from './order-overview.ts';

/** The ways to pay, and the order's own where it is none of them. */
export const ordPayOpts = (r?: Partial<Order>): string[] => [...new Set([...ORD_PAY, ...(r?.pay ? [r.pay] : [])])];

/**
 * An order moves one step at a time, and each of these steps can also end in a return. There is no
 * entry for 'ret', so the table leads nowhere from it.
 */
const ORD_NEXT = { new: ['pick', 'ret'], pick: ['ship', 'ret'], ship: ['done', 'ret'], done: ['ret'] };

const RETURN_WHY = ['Брак', 'Не подошёл товар', 'Не та комплектация', 'Курьер опоздал', 'Клиент отказался'];

/**
 * The upper limit of a refund; the lower one is the field's own min of 0. The full amount is
 * allowed: for an order of 5000, 5000 passes and 5001 gets the message. Undefined means that there
 * is nothing to object to.
 */
const isCovered = (refund: number, { sum }: Order): string | undefined =>
  refund > sum ? `Не больше суммы заказа: ${inFull(sum)}` : undefined;

ent<Order>({
  type: 'order',
  one: 'Заказ',
  many: 'Заказы',
  forms: ['заказ', 'заказа', 'заказов'],
  g: 'm',
  icon: 'cart',
  route: 'erp',
  tab: 'orders',

  rows: () => ORDERS,
  newId: () => xSeqAll('ЗК-', ORDERS),
  title: (r) => `Заказ ${r.id}`,
  sub: (r) => `${r.cust} · ${r.ch} · ${money(r.sum)}`,

  fields: [
    { k: 'cust', l: 'Покупатель', req: true, max: 80, ph: 'Имя и фамилия' },
    { k: 'ph', l: 'Телефон', t: 'phone', req: true },
    { k: 'ch', l: 'Канал', t: 'select', opts: [...CHANNELS, 'B2B-кабинет'], def: 'Сайт' },
    { k: 'pay', l: 'Оплата', t: 'select', opts: ordPayOpts, def: 'СБП' },
    { k: 'city', l: 'Город', t: 'select', opts: CITIES, def: 'Москва' },
    { k: 'st', l: 'Статус', t: 'select', opts: ORD_ST, def: 'new' },
    { k: 'addr', l: 'Адрес доставки', t: 'textarea', rows: 2, req: true, w: 2 },
    { k: 'lines', l: 'Состав заказа', t: 'lines', cat: 'sku', req: true, w: 2 },
    { k: 'sum', l: 'Сумма', t: 'money', calc: true, f: true, fmt: inFull },
    { k: 'items', l: 'Позиций', t: 'number', calc: true },
    { k: 't', l: 'Создан', ro: true, calc: true },
    { k: 'note', l: 'Комментарий курьеру', t: 'textarea', rows: 2, adv: true },
  ],

  searchPh: 'Номер, покупатель, город или телефон',
  cols: [
    { k: 'id', l: 'Заказ', w: 140, r: (r) => nameHTML(r.id, r.t) },
    'cust',
    'st',
    'sum',
    'ch',
    'city',
    { k: 'pay', hide: true },
    'items',
  ],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'new', l: 'Новые', f: (r) => r.st === 'new' },
    { id: 'pick', l: 'Сборка', f: (r) => r.st === 'pick' },
    { id: 'ship', l: 'В пути', f: (r) => r.st === 'ship' },
    { id: 'ret', l: 'Возвраты', f: (r) => r.st === 'ret' },
  ],
  card: (r) => html`
    <div class="row"><b class="grow">${r.id}</b>${pillOf(ORD_ST, r.st)}</div>
    <span>${r.cust}</span>
    <div class="row"><span class="muted grow">${r.city}</span><b class="num">${money(r.sum)}</b></div>`,

  status: {
    k: 'st',
    hideField: true,
    next: ORD_NEXT,
    need: {
      ret: {
        title: 'Оформить возврат',
        ok: 'Оформить',
        fields: [
          { k: 'retWhy', l: 'Причина', t: 'select', opts: RETURN_WHY, req: true, def: RETURN_WHY[0] },
          { k: 'retSum', l: 'Сумма к возврату', t: 'money', req: true, min: 0, check: isCovered },
        ],
      },
    },
    // What follows a status step. For 'ship', the result is the function that undoes the handover,
    // or undefined where toCouriers gives nothing back. Quiet silences only the toast: the
    // handover itself and the notice about a return happen all the same.
    after(r, to, _, quiet) {
      if (to === 'pick') return expectPicking(r);
      if (to === 'ship') {
        if (!quiet) toast('Клиент получил SMS со ссылкой на отслеживание', 'info');
        return toCouriers(r)?.undo;
      }
      // 'new' and 'done' have no consequences here, so from this line on it is a return.
      if (to !== 'ret') return;
      xNotify({
        ic: 'undo',
        sev: 'warn',
        t: `Возврат по заказу ${r.id}`,
        d: money(r.retSum || r.sum),
        route: 'erp',
        rec: ['order', r.id],
      });
      return bringBack(r);
    },
  },
  acts: [
    { l: 'Передать в сборку', icon: 'package', cls: 'pri', primary: true, to: 'pick' },
    { l: 'Отгрузить курьеру', icon: 'truck', cls: 'pri', primary: true, to: 'ship' },
    { l: 'Доставлен', icon: 'check2', cls: 'okfill', primary: true, to: 'done' },
    { l: 'Оформить возврат', icon: 'undo', to: 'ret' },
    { l: 'Позвонить покупателю', icon: 'call', perm: 'view', run: (r) => toast(`Звонок ${r.ph} начат через IP-телефонию`, 'info') },
    { l: 'Скачать накладную', icon: 'download', perm: 'view', run: saveDeliveryNote },
  ],

  // The form marks sum, items and t as calculated, so this is where they get their values. Setting
  // them by hand elsewhere doesn't last: the next run with lines overwrites the sum and the count.
  prep(r, mode) {
    if (r.lines?.length) {
      // Rounded to a whole number, so the sum can differ by a fraction from the exact total of the
      // lines. Without lines, both the sum and the count stay as they were.
      r.sum = Math.round(xLinesNet(r.lines));
      // Counts lines, not pieces: one line with three packs is 1.
      r.items = r.lines.length;
    }
    // Set once, so that later edits leave the time of creation alone.
    if (mode === 'create') r.t = nowT();
  },

  // An edit that leaves the status alone, such as a new address, doesn't get as far as
  // followWarehouse.
  onUpdate: (r, changes) => isChanged(changes, 'st') && followWarehouse(r),
  onDelete: callOff,
  onRestore: resume,

  overview: orderOverview,
  // The order keeps no list of its tasks. They are found by their ref each time, so a task has to
  // carry the order's id there to show up.
  related: ({ id }) => [{ t: 'wtask', rows: WTASKS.filter(({ ref }) => ref === id) }],

  began: 't',
  ev: 'sales',
  file: 'заказы',
  vatOf: () => TAX.vatOfBiz('retail'),
  inclVat: true,
  // A function, so SKUS is read when the sample is asked for. Taking a slice instead of the first
  // element gives an empty list of lines where there are no goods, rather than an error.
  sample: () => [
    {
      cust: 'Марина Озерова',
      ph: '+7 (916) 204-81-35',
      ch: 'Сайт',
      pay: 'СБП',
      city: 'Москва',
      addr: 'Москва, ул. Покровка, 14, кв. 8',
      lines: SKUS.slice(0, 1).map(({ n, price }) => ({ n, q: 1, p: price })),
    },
  ],
  // The city field falls back to Moscow, but the address doesn't: it is begun only with a city
  // that was really given. "Казань" yields "Казань, ", ready for the street.
  ai: ({ person, phone, city }) => ({ cust: person, ph: phone, city: city ?? 'Москва', addr: city && `${city}, ` }),
});

/** The paper that goes with the goods. */
function saveDeliveryNote({ id, cust, ph, addr, pay, lines }: Order): void {
  // As const keeps every entry a pair of label and value; otherwise TypeScript would widen them to
  // plain arrays.
  const facts = [
    ['Покупатель', cust],
    ['Телефон', ph],
    ['Адрес', addr],
    ['Оплата', pay],
  ] as const;
  saveFile(`Накладная_${id}.html`, xDocHTML(`Накладная к заказу ${id}`, facts, lines));
}
