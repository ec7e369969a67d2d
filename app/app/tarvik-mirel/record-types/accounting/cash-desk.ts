import { CASH_DESKS, type CashDesk } from '#data';
import { rub } from '#kit';
import { ent } from '#records';

// The cash desk is a record so that cash orders can add to its balance. People see it in the tab of these alone.
ent<CashDesk>({
  type: 'cashdesk',
  one: 'Остаток кассы',
  many: 'Остаток кассы',
  icon: 'coins',
  inner: true,
  noCreate: true,

  rows: () => CASH_DESKS,
  fields: [{ k: 'bal', l: 'Остаток', t: 'money', nolog: true, short: (left) => `В кассе только ${rub(left)}` }],
  cols: [],
});
