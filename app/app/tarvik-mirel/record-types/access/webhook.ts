/*
 * Registers outgoing webhooks: an address, the events it receives, and how well deliveries to it
 * go. `prep` gives a new record its starting figures and a signing secret. Pausing and resuming
 * flip `on`, while `sendTest` writes its outcome to `last`. Both the test and the deliveries tab
 * ask `answers` about the address, so they agree on whether the other side responds.
 */
import { hookSecret, WEBHOOKS, type Webhook } from '#data';
import { A, fmx, html, pill, tableHTML, tile, toast } from '#kit';
import { ent, xForm, xUpdate } from '#records';
import { answers, sendTest } from './test-delivery.ts';
import { randomHex } from './value.ts';

ent<Webhook>({
  type: 'webhook',
  one: 'Вебхук',
  many: 'Исходящие вебхуки',
  forms: ['вебхук', 'вебхука', 'вебхуков'],
  g: 'm',
  icon: 'webhook',
  route: 'integrations',
  tab: 'webhooks',
  noImport: true,

  rows: () => WEBHOOKS,
  newId: 'wh',
  tk: 'url',
  // Drops the scheme in upper or lower case, plain HTTP included, though the form accepts nothing
  // but HTTPS.
  title: (r) => r.url.replace(/^https?:\/\//i, ''),
  sub: (r) => r.ev.join(', '),
  // A paused webhook is grey whatever its rate. For an active one 99 is the limit, stricter than
  // the 95 of the table column: at 97 the icon warns, but the number isn't marked yet.
  lead: (r, size) => tile('webhook', r.on ? (r.ok >= 99 ? 'ok' : 'warn') : 'mute', size),

  fields: [
    {
      k: 'url',
      l: 'Адрес',
      t: 'url',
      req: true,
      w: 2,
      ph: 'https://example.com/webhooks/mirel',
      // Tests how the address begins, in any letter case; the rest of it isn't looked at here.
      check: (value) => (/^https:\/\//i.test(value) ? undefined : 'Только HTTPS: события содержат персональные данные'),
    },
    {
      k: 'ev',
      l: 'События',
      t: 'tags',
      req: true,
      w: 2,
      def: ['order.created'],
      sugg: [
        'order.created',
        'order.paid',
        'deal.won',
        'invoice.paid',
        'incident.*',
        'approval.requested',
        'bot.stopped',
        'shipment.status',
      ],
    },
    { k: 'on', l: 'Отправка', t: 'bool', on: 'Включена', off: 'Приостановлена', def: true },
    {
      k: 'retries',
      l: 'Повторы при ошибке',
      t: 'select',
      opts: ['Без повторов', '3 раза за час', '5 раз за 24 часа'],
      def: '5 раз за 24 часа',
    },
    { k: 'sec', l: 'Секрет для подписи', t: 'secret', adv: true },
    { k: 'ok', l: 'Успешных доставок, %', t: 'pct', ro: true },
    { k: 'last', l: 'Последняя доставка', ro: true },
  ],

  cols: [
    { k: 'url', w: 320, r: (r) => html`<code>${r.url}</code>` },
    { k: 'ev', w: 200 },
    'on',
    { k: 'ok', r: ({ ok = 0 }) => html`<b class="${ok < 95 && 'px-down'}">${fmx(ok)}%</b>` },
    'last',
  ],

  acts: [
    { l: 'Отправить тестовое событие', icon: 'send', cls: 'pri', primary: true, run: sendTest },
    {
      l: 'Приостановить',
      icon: 'pause',
      primary: true,
      // This condition and that of the action below are opposites, so a webhook is offered either
      // pausing or resuming.
      when: (r) => r.on,
      run({ id }) {
        xUpdate('webhook', id, { on: false });
        toast('Отправка приостановлена, события копятся 72 часа', 'info');
      },
    },
    {
      l: 'Включить',
      icon: 'play',
      primary: true,
      when: (r) => !r.on,
      run({ id }) {
        xUpdate('webhook', id, { on: true });
        toast('Отправка возобновлена');
      },
    },
  ],

  prep(r, mode) {
    // Starting at 100 makes a new webhook look healthy before its first delivery. A secret entered
    // in the form is kept; otherwise one is made from 12 random hexadecimal digits. Later edits
    // skip all this, so the figures aren't reset.
    if (mode === 'create') Object.assign(r, { ok: 100, last: 'ещё не было', sec: r.sec || hookSecret(randomHex(12)) });
  },

  dtabs: [{ id: 'sent', l: 'Доставки', r: deliveries }],
  // The same address would hear everything twice.
  dupForm: true,
  // Whoever knows the key of one address can't sign for another.
  anew: ['sec'],
});

/** The last three deliveries. */
function deliveries({ url, ev: [first = 'event', second = 'event'] }: Webhook) {
  // Rows are event, code, duration and age, in that order. The spread inserts code and duration
  // together, which keeps four cells in either case. With order.paid and deal.won the rows name
  // order.paid twice, then deal.won; with a single event the last row falls back to 'event'.
  const rows = [
    [first, '200', '84 мс', '1 мин назад'],
    [first, '200', '91 мс', '6 мин назад'],
    [second, ...(answers(url) ? ['200', '77 мс'] : ['504', '10 с']), '2 ч назад'],
  ];
  // Columns find their cells by position: `k: 2` is the duration and `k: 3` the age. Codes are
  // compared as strings, so '200' has to stay quoted in the rows.
  return tableHTML(
    [
      { l: 'Событие', r: ([event]) => html`<code>${event}</code>` },
      { l: 'Ответ', r: ([, code]) => pill(code, code === '200' ? 'ok' : 'err') },
      { l: 'Время', k: 2, num: true },
      { l: 'Когда', k: 3 },
    ],
    rows,
  );
}

A.newHook = () => xForm('webhook');
