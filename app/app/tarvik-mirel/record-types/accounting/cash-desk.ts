import { CASH_DESK, type CashDesk, cashAfterOrders } from '#data';
import { rub } from '#kit';
import { ent, whenLoaded } from '#records';

const DESKS = [CASH_DESK];

// The cash desk is a record so that cash orders can add to its balance. People see it in the tab of these alone.
ent<CashDesk>({
  type: 'cashdesk',
  one: 'Остаток кассы',
  many: 'Остаток кассы',
  icon: 'coins',
  perm: 'Бухгалтерия',
  inner: true,
  noCreate: true,
  persist: false,

  rows: () => DESKS,
  fields: [{ k: 'bal', l: 'Остаток', t: 'money', ro: true, nolog: true, short: (left) => `В кассе только ${rub(left)}` }],
  cols: [],
});

// What is kept are the orders.
whenLoaded(() => {
  CASH_DESK.bal = cashAfterOrders();
});
