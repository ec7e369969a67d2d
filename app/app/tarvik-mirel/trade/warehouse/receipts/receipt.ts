/*
 * Defines goods receipts as a record type: their fields, list, states, actions and the stock they
 * bring in. A receipt starts as 'new' and may go through 'check' and 'diff'; 'done' is not among
 * the transitions listed under status and is left to the accept action. Once it is 'done', adds
 * turns the goods stored on the receipt into incoming stock moves, after hands the receipt to
 * closeOrder, and the fields marked with isAccepted are fixed. Before that, prep keeps the sum and
 * the result of the code check in step with the lines.
 */
import { type GoodsReceipt, isPlaced, ME, PO, RCPT_ST, RCPTS, RETSP, trNet, trQty, VD_CLAIMS, WH } from '#data';
import { dateStr, fmtD, fmx, html, inFull, type Markup, named, note, toast } from '#kit';
import { MOVED, moves } from '#record-types/stock/goods.ts';
import { expected } from '#record-types/supply/awaited.ts';
import { ent, isChanged, lic, xEnter, xGet } from '#records';
import { linesSub } from '../../lines.ts';
import { trPrintDoc } from '../../printing.ts';
import { accept } from './accept.ts';
import { closeOrder } from './close-order.ts';
import { reportDiscrepancy } from './discrepancy.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    rcpt: GoodsReceipt;
  }
}

/**
 * Must not contain 'Проверено': the scan action is hidden and prep resets the field by that word.
 * The small letter here keeps the two apart.
 */
const UNCHECKED = 'Не проверены';

const isAccepted = ({ st }: GoodsReceipt): boolean => st === 'done';

/** Whether the state allows its goods to be used only once their veterinary certificate is redeemed. */
const isHeld = ({ vsd }: GoodsReceipt): boolean => vsd === 'Ожидает гашения';

const lead = lic<GoodsReceipt>(({ st }) => (st === 'done' ? 'ok' : st === 'diff' ? 'err' : 'warn'), 'pkgcheck');

ent<GoodsReceipt>({
  type: 'rcpt',
  one: 'Поступление',
  many: 'Поступления',
  acc: 'поступление',
  forms: ['поступление', 'поступления', 'поступлений'],
  g: 'n',
  icon: 'pkgcheck',
  route: 'whdocs',
  tab: 'rcpt',

  // Both conditions count: an accepted receipt without an order, or whose order is no longer
  // found, can still be deleted.
  noDelete: (r) => isAccepted(r) && !!xGet('po', r.po),
  noDeleteMsg: 'По этому поступлению закрыт заказ поставщику: удалить его нельзя',

  rows: () => RCPTS,
  newId: 'ПТ-',
  title: (r) => `Поступление ${r.id}, ${r.sup}`,
  sub: (r) => `${fmtD(r.date, { rel: true })} · ${linesSub(r)} · ${r.wh}`,
  lead,
  owner: (r) => r.who,
  blank: { po: '', mk: UNCHECKED, vsd: 'Не требуется', diff: '', st: 'new' },

  fields: [
    {
      k: 'po',
      l: 'Заказ поставщику',
      t: 'ref',
      ref: 'po',
      ph: 'Без заказа',
      fixed: isAccepted,
      filter: isPlaced,
      // Choosing an order fills the receipt with what expected returns for it. An id that finds no
      // order brings nothing, so what has been entered stays.
      brings(id) {
        const order = xGet('po', id);
        return order ? expected(order) : {};
      },
    },
    { k: 'sup', l: 'Поставщик', t: 'ref', ref: 'supplier', vkey: 'n', create: true, req: true, fixed: isAccepted },
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0) },
    { k: 'wh', l: 'Склад', t: 'select', opts: WH, def: 'Москва', fixed: isAccepted },
    { k: 'lines', l: 'Товары', t: 'lines', cat: 'sku', price: 'cost', req: true, w: 2, fixed: isAccepted },
    { k: 'sum', l: 'Сумма', t: 'money', calc: true, fmt: inFull },
    {
      k: 'gtd',
      l: 'ДТ или заявление о ввозе',
      max: 40,
      hint: 'Для импорта: номер декларации на товары (ФТС России) или заявления о ввозе из ЕАЭС (ФНС)',
    },
    { k: 'mk', l: 'Коды маркировки', ro: true },
    {
      k: 'vsd',
      l: 'Ветсертификат (ВСД)',
      t: 'select',
      opts: ['Не требуется', 'Ожидает гашения', 'Погашен'],
      def: 'Не требуется',
    },
    { k: 'diff', l: 'Расхождения', max: 120, when: (r) => !!r.diff, detail: false },
    { k: 'who', l: 'Кладовщик', t: 'user', def: () => ME.name },
    { k: 'st', l: 'Статус', t: 'select', opts: RCPT_ST, ro: true },
    { k: 'goods', ...MOVED },
  ],

  searchPh: 'Поставщик, номер или заказ',
  cols: [
    { k: 'id', l: 'Поступление', w: 240, r: (r) => named(lead(r, 28), r.sup, `${r.id} · ${r.po || 'без заказа'}`) },
    'date',
    'wh',
    'sum',
    { k: 'vsd', l: 'ВСД' },
    'st',
  ],
  sort: { k: 'id', dir: 'desc' },

  status: {
    k: 'st',
    hideField: true,
    // Only goods that are taken in, by the action, are accepted.
    next: { new: ['check'], check: ['new'], diff: ['check'] },
    // Runs on for 'done' alone. A quiet change leaves out the message but still closes the order.
    after(r, to, _, quiet) {
      if (to !== 'done') return;
      if (!quiet) toast(acceptedMsg(r));
      return closeOrder(r);
    },
  },
  acts: [
    {
      l: 'Сканировать коды маркировки',
      icon: 'scan',
      // Offered until the codes are checked, so it comes back when prep resets mk after a change
      // of the lines.
      when: (r) => !isAccepted(r) && !/Проверено|Не маркируется/.test(r.mk),
      run: scan,
    },
    { l: 'Погасить ВСД в Меркурии', icon: 'signature', primary: true, when: isHeld, run: redeem },
    {
      l: 'Принять на склад',
      icon: 'warehouse',
      cls: 'pri',
      primary: true,
      when: ({ st }) => st === 'new' || st === 'check',
      // The action stays visible while the certificate is awaited and explains what has to be done
      // first; accept isn't called until vsd has another value.
      run: (r) =>
        isHeld(r)
          ? toast('Сначала погасите ветеринарный сертификат: без него продукцию нельзя использовать', 'warn')
          : accept(r),
    },
    { l: 'Вернуться к приёмке', icon: 'undo', primary: true, when: ({ st }) => st === 'diff', to: 'check' },
    { l: 'Акт о расхождениях', icon: 'alert', when: (r) => !isAccepted(r), run: reportDiscrepancy },
    { l: 'Печать приходной накладной', icon: 'printer', perm: 'view', run: (r) => trPrintDoc('rcpt', r) },
  ],

  // Keeps one receipt in preparation per order. If the first receipt of an order is in 'check',
  // creating a second returns a message with the first one's id; once the first is 'done', another
  // can be created for the same order. Receipts without an order, and edits of existing ones,
  // pass.
  beforeSave({ po }, { mode }) {
    const open = mode === 'create' && po && RCPTS.find((r) => r.po === po && !isAccepted(r));
    return open ? `По этому заказу уже готовится поступление ${open.id}.` : undefined;
  },

  // The sum is derived from the lines here, so a value set elsewhere would be overwritten. A check
  // of the codes holds just for the lines it was made with: 'Проверено 12 из 12' falls back to
  // UNCHECKED when they change, while other values of mk stay.
  prep(r, _, changes) {
    r.sum = trNet(r);
    // Other goods have other codes.
    if (isChanged(changes, 'lines') && r.mk.startsWith('Проверено')) r.mk = UNCHECKED;
  },
  // Stock counts the stored goods, not the lines, and counts them with a plus. In any state but
  // 'done' the receipt adds nothing.
  adds: ({ id, st, goods }) => (st === 'done' ? moves(goods, 1, `Поступление ${id}`) : []),

  overview: discrepancies,
  related: (r) => [
    { t: 'po', rows: PO.filter(({ id }) => id === r.po) },
    { t: 'retsp', rows: RETSP.filter(({ rcpt }) => rcpt === r.id), add: { rcpt: r.id, sup: r.sup, wh: r.wh } },
  ],

  began: 'date',
  ev: 'ops',
  anew: ['po', 'date', 'gtd', 'vsd', 'diff', 'who'],
  file: 'поступления',
});

/**
 * Records the whole quantity of the lines as checked: with 12 pieces mk becomes 'Проверено 12 из
 * 12'. The first word matters, as the action's condition and prep look for it.
 */
function scan(r: GoodsReceipt): void {
  const all = fmx(trQty(r), 2);
  xEnter(
    'rcpt',
    r.id,
    { mk: `Проверено ${all} из ${all}` },
    () => 'Коды сверены с УПД поставщика, в «Честном знаке» все в статусе «в обороте»',
  );
}

function redeem({ id }: GoodsReceipt): void {
  xEnter('rcpt', id, { vsd: 'Погашен' }, () => 'Ветеринарный сертификат погашен, партия доступна к использованию');
}

/** What to say of a receipt that is accepted. Its goods may have come before, with the order or by warehouse tasks. */
function acceptedMsg({ wh, po, goods = [] }: GoodsReceipt): string {
  // The order of these checks matters: an empty list would also pass the next one, since some
  // finds nothing in it, and would give the wrong reason.
  if (!goods.length) return 'Поступление принято. Этих товаров нет в справочнике, остатки не изменились';
  // Goods are listed, but each with a quantity of zero, so this receipt itself changes no stock.
  if (!goods.some(({ q }) => q)) return `Поступление принято. Товары по ${po} уже были на складе`;
  return `Товар принят на склад ${wh}, остатки обновлены, 1С получит поступление при следующем обмене`;
}

/** What isn't as the supplier's papers say, and what the supplier answers to that. */
function discrepancies({ id, diff }: GoodsReceipt): Markup | false {
  const answers = VD_CLAIMS.filter(({ rcpt }) => rcpt === id).map(
    (claim) => html`<br>Претензия ${claim.id} на ${inFull(claim.sum)}: ${claim.res ?? 'поставщик ещё не ответил'}`,
  );
  // The claims are shown under the discrepancy only; with an empty diff the result is false, even
  // if there are claims for this receipt.
  return !!diff && note('alert', html`<b>${diff}</b>${answers}`, 'warn');
}
