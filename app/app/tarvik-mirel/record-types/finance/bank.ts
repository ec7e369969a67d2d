/*
 * Registers bank accounts and keeps the text about their last statement up to date. A new account
 * starts with a zero balance and `CONNECTING` in `sync`; the delayed `connect` step then gives it
 * a time, a balance and a real text. From then on `at` holds the moment of the last statement, and
 * `sync` is derived from it again by `now`. The currency is checked against the account number, as
 * it can't be seen from the bank's name.
 */
import { BANKS, type BankAccount } from '#data';
import { APP, ago, initials, type Markup, moneyIn, monoTile, toast } from '#kit';
import { ent, xChanged, xNew } from '#records';

const NAMES = [
  'Сбербанк Бизнес',
  'Т-Банк',
  'Альфа-Банк',
  'ВТБ',
  'Газпромбанк',
  'Райффайзенбанк',
  'Точка',
  'Модульбанк',
  'Interactive Brokers',
];

/** What stands in place of the last statement until the first one comes. */
export const CONNECTING = 'подключается…';

/**
 * The last two arguments scale with the tile: a size of 30 gives 8 and 11.
 */
const lead = ({ n, color }: BankAccount, size: number): Markup =>
  monoTile(initials(n), color, size, Math.round(size * 0.28), Math.round(size * 0.36));

/** The currencies of accounts, and how digits 6 to 8 of a Russian number name them. */
const CURRENCIES: Record<string, string[]> = { RUB: ['810', '643'], USD: ['840'], EUR: ['978'], CNY: ['156'], KZT: ['398'] };

/** What is wrong with the currency, going by the number of the account. */
function checkCurrency({ acc, cur }: BankAccount): { cur?: string } {
  // Spaces and hyphens are dropped, then exactly 20 digits must remain. 40702 810 900000001234
  // yields 810, which suits RUB but is reported for USD. Numbers of another shape, such as an IBAN
  // with letters, yield no code and pass unchecked.
  const code = /^\d{5}(\d{3})\d{12}$/.exec(acc.replace(/[\s-]/g, ''))?.[1];
  if (!code || CURRENCIES[cur]?.includes(code)) return {};
  // A code that belongs to none of the listed currencies leaves this undefined, and the message
  // then gives the code alone.
  const own = Object.keys(CURRENCIES).find((name) => CURRENCIES[name].includes(code));
  return { cur: `В номере счёта код валюты ${code}${own ? `, это ${own}` : ''}` };
}

function renewStatement(r: BankAccount): void {
  r.at = Date.now();
  r.sync = ago(r.at);
  xChanged('bank', r.id);
  toast(`Выписка ${r.n} обновлена`);
}

ent<BankAccount>({
  type: 'bank',
  one: 'Счёт в банке',
  many: 'Счета в банках',
  acc: 'счёт в банке',
  forms: ['счёт', 'счёта', 'счетов'],
  g: 'm',
  nw: 'Подключить банковский счёт',
  createLbl: 'Подключить',
  icon: 'bank',
  route: 'finance',
  tab: 'banks',
  noImport: true,

  rows: () => BANKS,
  newId: 'bk',
  append: true,
  blank: { bal: 0, sync: CONNECTING, color: '#334155' },
  title: (r) => r.n,
  sub: (r) => `${r.acc} · ${r.cur}`,
  lead,

  fields: [
    { k: 'n', l: 'Банк', t: 'select', req: true, opts: (r) => [...new Set([...NAMES, r.n])].filter(Boolean) },
    { k: 'acc', l: 'Расчётный счёт', t: 'iban', req: true, uniq: true },
    { k: 'cur', l: 'Валюта', t: 'select', opts: Object.keys(CURRENCIES), def: 'RUB', fixed: true },
    {
      k: 'bal',
      l: 'Остаток',
      t: 'money',
      ro: true,
      sum: false,
      fmt: (balance, { cur }) => moneyIn(balance, cur, { full: true }),
      short: (left, { cur }) => `На счёте только ${moneyIn(left, cur, { full: true })}`,
    },
    { k: 'sync', l: 'Синхронизация', ro: true },
    { k: 'color', l: 'Цвет', t: 'color', adv: true },
  ],
  cols: ['n', 'acc', 'cur', 'bal', 'sync'],

  acts: [
    {
      l: 'Платёж с этого счёта',
      icon: 'send',
      cls: 'pri',
      primary: true,
      makes: 'payment',
      // Payments are offered just from accounts in the currency of the app.
      when: (r) => r.cur === APP.cur,
      run: (r) => xNew('payment', { from: r.id }),
    },
    { l: 'Обновить выписку', icon: 'refresh', primary: true, when: (r) => r.sync !== CONNECTING, run: renewStatement },
  ],

  check: checkCurrency,
  // An account without `at` keeps its stored text, so `CONNECTING` stays until the first
  // statement.
  now: ({ at }) => (at ? { sync: ago(at) } : {}),
  later: {
    connect: {
      ms: 2500,
      // `run` replaces this text, so the condition no longer holds afterwards and a connected
      // account doesn't get a new balance.
      when: (r) => r.sync === CONNECTING,
      run(r) {
        r.at = Date.now();
        r.sync = ago(r.at);
        // A random whole number from 50 to 250 million.
        r.bal = 50_000_000 + Math.round(200_000_000 * Math.random());
        xChanged('bank', r.id);
        toast(`Банк ${r.n} подключён: выписка за 90 дней загружена`);
      },
    },
  },
});
