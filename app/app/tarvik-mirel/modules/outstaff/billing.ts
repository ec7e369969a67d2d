/*
 * Turns worked shifts into one account per client and lists the workers who have earnings to pay
 * out. billing() reads both lists afresh each time it draws, and its buttons lead to A.osBill and
 * A.osPayAll. Both handlers read the records again instead of relying on what was drawn, so a
 * click acts on the state at that moment. Writing the bill and the payout is left to billHours and
 * payOut.
 */
import type { StaffOrder, StaffShift, StaffWorker } from '#data';
import {
  A,
  av,
  btn,
  confirmBox,
  count,
  empty,
  fmx,
  groupBy,
  html,
  inFull,
  item,
  type Markup,
  money,
  named,
  panel,
  sum,
  tableHTML,
  toast,
} from '#kit';
import { billHours, orderOf } from '#record-types/outstaffing/bill.ts';
import { hoursOf, isWorked, unbilled } from '#record-types/outstaffing/hours.ts';
import { payOut } from '#record-types/outstaffing/payout.ts';
import { can, guard, opens, xGet, xRows } from '#records';

/** A client's account: the hours, those that the client has confirmed, and what of these is still to be billed. */
interface Account {
  /** The client's first order. */
  order: StaffOrder;
  hours: number;
  confirmed: StaffShift[];
  /**
   * A subset of `confirmed`, so hours that the client hasn't confirmed can't reach a bill.
   */
  due: StaffShift[];
}

/** What the hours of some shifts bring, by the rates of their orders. */
const worth = (shifts: readonly StaffShift[], first: StaffOrder, of: (order: StaffOrder) => number): number =>
  sum(shifts.map((shift) => shift.hrs * of(orderOf(shift, first))));

/**
 * Walks the clients found in the orders and looks up their shifts by the same name. A client
 * without worked shifts yields an empty array, which flatMap drops.
 */
function accounts(): Account[] {
  const shifts = groupBy(xRows('osshift').filter(isWorked), ({ cl }) => cl);
  // Membership goes by object identity, so unbilled() has to hand back the very row objects that
  // are filtered below.
  const due = new Set(unbilled(xRows('osshift')));
  return [...groupBy(xRows('osorder'), ({ cl }) => cl)].flatMap(([cl, [order]]) => {
    const own = shifts.get(cl) ?? [];
    const confirmed = own.filter(({ ok }) => ok);
    return own.length
      ? { order, hours: hoursOf(own), confirmed, due: confirmed.filter((shift) => due.has(shift)) }
      : [];
  });
}

const clients = (rows: readonly Account[]): Markup =>
  tableHTML(
    [
      { l: 'Клиент', cls: 'cut', r: ({ order }) => order.cl },
      { l: 'Часов', num: true, r: ({ hours }) => fmx(hours) },
      {
        l: 'Подтверждено',
        num: true,
        r({ hours, confirmed }) {
          const sure = hoursOf(confirmed);
          return html`<span class="${sure < hours && 'toned err'}">${fmx(sure)}</span>`;
        },
      },
      { l: 'К счёту', num: true, r: ({ order, due }) => html`<b>${inFull(worth(due, order, ({ rate }) => rate))}</b>` },
      {
        l: 'Маржа',
        num: true,
        cls: 'extra',
        // Counts the confirmed shifts whether billed or not, unlike the column before it. A shift
        // of 8 hours at rate 500 and pay 350 adds 8 × 150 = 1200.
        r: ({ order, confirmed }) => money(worth(confirmed, order, ({ rate, pay }) => rate - pay)),
      },
      {
        l: '',
        r: ({ order: { cl }, due }) =>
          due.length > 0 &&
          can('invoice', 'create') &&
          btn('Выставить', { cls: 'pri sm', a: 'osBill', data: { cl }, about: cl }),
      },
    ],
    rows,
  );

A.osBill = ({ dataset: { cl } }) => {
  // Worked out anew: if nothing is due any longer, the click does nothing.
  const account = accounts().find(({ order }) => order.cl === cl);
  if (account?.due.length) billHours(account.due, account.order);
};

/**
 * Largest first, which payouts() relies on when it cuts the list. The filter makes a new array, so
 * sorting leaves the array from xRows in its order.
 */
const earning = (): StaffWorker[] =>
  xRows('osworker')
    .filter(({ earn }) => earn > 0)
    .sort((a, b) => b.earn - a.earn);

/**
 * Shows the eight highest earners at most, while A.osPayAll pays all that earning() returns.
 */
const payouts = (workers: readonly StaffWorker[]): Markup[] =>
  workers
    .slice(0, 8)
    .map((r) =>
      item(
        html`${named(av(r.n, 32), r.n, `${fmx(r.hrs, 0)} ч за месяц`)}<b class="num">${inFull(r.earn)}</b>`,
        opens('osworker', r.id),
      ),
    );

A.osPayAll = () => {
  if (!guard('osworker', 'edit')) return;
  // Keeps the amounts as they were asked about, so that what is paid can't exceed the sum in the
  // question.
  const asked = earning().map(({ id, earn }) => ({ id, earn }));
  confirmBox({
    title: 'Выплатить всем исполнителям?',
    text: `${count(asked.length, 'исполнитель', 'исполнителя', 'исполнителей')}, ${inFull(sum(asked.map(({ earn }) => earn)))} на карты по СБП.`,
    ok: 'Выплатить',
    onOk() {
      for (const { id, earn } of asked) {
        // Read again at the moment of paying. With 5000 asked for, a worker now owed 3000 gets
        // 3000, and one now owed 7000 still gets 5000.
        const worker = xGet('osworker', id);
        // Another window may have paid since.
        const owed = Math.min(earn, worker?.earn ?? 0);
        if (worker && owed > 0) payOut(worker, owed);
      }
      toast('Реестр выплат отправлен в банк, исполнители получат push с чеком');
    },
  });
};

export function billing(): Markup {
  const rows = accounts();
  const workers = earning();
  return html`<div class="grid roomy">
    ${panel('Счета клиентам', rows.length ? clients(rows) : empty('receipt', 'Отработанных часов пока нет'), {
      cls: 'c7 short',
      sub: 'В счёт попадают только часы, подтверждённые клиентом',
      flush: true,
    })}
    ${panel('Выплаты исполнителям', workers.length ? payouts(workers) : empty('check2', 'Всё выплачено'), {
      cls: 'c5',
      flush: true,
      foot:
        workers.length > 0 &&
        html`<div class="row fill grow">${btn('Выплатить всем на карты', { cls: 'pri', icon: 'send', a: 'osPayAll', disabled: !can('osworker', 'edit') })}</div>`,
    })}
  </div>`;
}
