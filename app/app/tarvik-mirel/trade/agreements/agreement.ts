/*
 * Registers the record type `agree` through one `ent` descriptor holding its fields, list columns,
 * views, actions and checks. Credit concerns only sales agreements with one named client:
 * `hasCredit` picks those out, and the lead, the credit column, the blocked view, the credit
 * action and the debt block all pass through it before `trCredit` is asked about the client. The
 * party is checked on its field and the term on the whole record, while `beforeSave` speaks up
 * when a new agreement takes over from one in force.
 */
import {
  AGREE_ST,
  AGREES,
  type Agreement,
  ALL_BUYERS,
  CO,
  counterparties,
  PTYPES,
  priceTypeName,
  SUPPLIERS,
  WH,
  WHOLESALE,
} from '#data';
import { dateStr, html, inFull, type Markup, money, named } from '#kit';
import { termErr, yearLater } from '#record-types/term.ts';
import { isOver } from '#record-types/today.ts';
import { ent, lic, xEnter } from '#records';
import { credPill, trCredit } from './credit.ts';
import { openCredit } from './credit-position.ts';

/**
 * Merged into the shared `Rows` interface, so that the key `agree` is tied to the row type
 * `Agreement`.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    agree: Agreement;
  }
}

/**
 * The default of the field `pay` repeats one of these strings, so a change of its wording has to
 * be made in both places.
 */
const PAY = [
  'Предоплата 100%',
  'Предоплата 50%',
  'Отсрочка 14 дней',
  'Отсрочка 30 дней',
  'Отсрочка 45 дней',
  'По факту отгрузки',
];

/** Whether it is about one client, whose debts count. */
const hasCredit = ({ side, cp }: Agreement): boolean => side === 'sale' && cp !== ALL_BUYERS;

/** Whether nothing may be shipped to its client now. */
const isBlocked = (r: Agreement): boolean => hasCredit(r) && trCredit(r.cp).block;

/**
 * The status is asked first: an agreement that is not active stays muted even when its client is
 * blocked.
 */
const lead = lic<Agreement>((r) => (r.st !== 'active' ? 'mute' : isBlocked(r) ? 'err' : 'acc'), 'signature');

const isNamed = (rows: readonly { n: string }[], name: string): boolean => rows.some(({ n }) => n === name);

/** Says so when an agreement with a client names a supplier, or the other way round. A name that is gone may stay. */
function wrongParty({ side, cp }: Agreement): string | undefined {
  // `ALL_BUYERS` is no row of `CO`, so it is counted as a client by hand.
  const [isClient, isSupplier] = [cp === ALL_BUYERS || isNamed(CO, cp), isNamed(SUPPLIERS, cp)];
  // Equal flags settle nothing: the name is in neither list, or in both. Otherwise being a client
  // has to go with the side `sale`. A supplier on a sale gives false against true and falls
  // through to the message that asks for a client.
  if (isClient === isSupplier || isClient === (side === 'sale')) return;
  return isClient ? 'Это клиент. Выберите поставщика' : 'Это поставщик. Выберите клиента';
}

ent<Agreement>({
  type: 'agree',
  one: 'Соглашение',
  many: 'Соглашения',
  forms: ['соглашение', 'соглашения', 'соглашений'],
  g: 'n',
  icon: 'signature',
  route: 'trade',
  tab: 'agree',

  // The same list from which `trCredit` takes the terms of a client, so what is changed here also
  // decides about shipments.
  rows: () => AGREES,
  newId: 'СГ-',
  tk: 'n',
  // A discount of 0 leaves no trace: 5 gives "… −5% · …", 0 goes straight on to the payment terms.
  sub: ({ cp, pt, disc, pay }) => `${cp} · ${pt}${disc ? ` −${disc}%` : ''} · ${pay}`,
  lead,

  fields: [
    { k: 'n', l: 'Название', req: true, max: 80, w: 2 },
    {
      k: 'side',
      l: 'Вид',
      t: 'select',
      seg: true,
      opts: [
        ['sale', 'С клиентом', 'info'],
        ['buy', 'С поставщиком', 'acc'],
      ],
      def: 'sale',
    },
    {
      k: 'cp',
      l: 'Контрагент',
      t: 'select',
      ref: 'company',
      orRef: 'supplier',
      vkey: 'n',
      // The value kept is the name, not an id, and `trCredit` finds the terms by that same name.
      opts: () => [ALL_BUYERS, ...counterparties()],
      req: true,
      // Looks at the whole record rather than the value alone, as the verdict depends on `side`
      // too.
      check: (_, r) => wrongParty(r),
    },
    {
      k: 'pt',
      l: 'Вид цены',
      t: 'select',
      ref: 'ptype',
      vkey: 'n',
      opts: () => PTYPES.map(({ n }) => n),
      // The options are names, so the default is looked up as a name as well instead of being
      // given as `WHOLESALE` itself.
      def: () => priceTypeName(WHOLESALE),
    },
    { k: 'disc', l: 'Скидка, %', t: 'number', min: 0, max: 50, def: 0 },
    { k: 'pay', l: 'Порядок оплаты', t: 'select', opts: PAY, def: 'Отсрочка 30 дней' },
    {
      k: 'limit',
      l: 'Кредитный лимит',
      t: 'money',
      min: 0,
      def: 0,
      hint: '0 — без лимита. При превышении или просрочке отгрузка блокируется',
    },
    { k: 'wh', l: 'Склад отгрузки', t: 'select', opts: WH, def: 'Москва' },
    { k: 'from', l: 'Действует с', t: 'date', def: () => dateStr(0) },
    { k: 'to', l: 'По', t: 'date', due: true, doneIf: ({ st }) => st !== 'active' },
    { k: 'ctr', l: 'Договор', max: 20 },
    { k: 'st', l: 'Статус', t: 'select', opts: AGREE_ST, def: 'active' },
  ],

  searchPh: 'Название, контрагент или номер',
  cols: [
    { k: 'n', w: 280, r: (r) => named(lead(r, 28), r.n, r.cp) },
    'pt',
    { k: 'disc', l: 'Скидка', r: ({ disc }) => (disc ? `−${disc}%` : '—') },
    'pay',
    { k: 'limit', l: 'Лимит', sum: false, r: ({ limit }) => (limit ? money(limit) : '—') },
    {
      k: 'credit',
      l: 'Кредит',
      w: 148,
      r: (r) => (hasCredit(r) ? credPill(r.cp) : '—'),
      // Blocked agreements get 0 and the rest 1, those without credit included, so in ascending
      // order the blocked ones come first.
      sv: (r) => (isBlocked(r) ? 0 : 1),
    },
    { k: 'to', l: 'Действует по' },
    'st',
  ],
  views: [
    { id: 'sale', l: 'С клиентами', f: ({ side }) => side === 'sale' },
    { id: 'buy', l: 'С поставщиками', f: ({ side }) => side === 'buy' },
    { id: 'block', l: 'Отгрузка заблокирована', icon: 'alert', f: isBlocked },
  ],

  status: { k: 'st', hideField: true },
  acts: [
    {
      l: 'Проверить кредитный лимит',
      icon: 'wallet',
      cls: 'pri',
      primary: true,
      perm: 'view',
      when: hasCredit,
      run: ({ cp }) => openCredit(cp),
    },
    { l: 'Продлить на год', icon: 'repeat', when: ({ to }) => !!to, run: prolong },
  ],

  check: termErr,
  // Only a new agreement that takes effect at once can displace another one, so edits, inactive
  // ones and those without credit give no warning.
  beforeSave: (r, { mode }) => (mode === 'create' && r.st === 'active' && hasCredit(r) ? replaced(r) : undefined),

  overview: (r) => hasCredit(r) && debtHTML(r),

  began: 'from',
  anew: ['from', 'to'],
  dupForm: true,
  file: 'соглашения',
});

/** Warns that other terms will hold for the client. */
function replaced({ cp }: Agreement): string | undefined {
  // `ag` is the agreement whose terms hold for the client at this moment. Without one the result
  // is undefined, and there is nothing to warn of.
  const { ag } = trCredit(cp);
  return ag && `У клиента уже действует соглашение ${ag.id}. Скидка, лимит и оплата теперь будут по новому`;
}

function debtHTML({ cp }: Agreement): Markup {
  // `over` is a part of `debt`, not an addition to it: a debt of 50 000 with 20 000 overdue shows
  // 50 000, and 20 000 on the line below.
  const { debt, over } = trCredit(cp);
  return html`<div>
    <span class="muted">Задолженность</span>
    <div class="row"><b class="value">${inFull(debt)}</b>${credPill(cp)}</div>
    ${over > 0 && html`<span class="muted">просрочено ${inFull(over)}</span>`}
  </div>`;
}

/** The year follows the last day, unless that one would be over by now, too. */
function prolong({ id, to, side }: Agreement): void {
  // The action is offered only where `to` is set, so there is a day to count from. An agreement
  // that ended three months ago gets a last day nine months ahead. For one that ended two years
  // ago, `next` is a year past, so the year is counted from today.
  const next = yearLater(to);
  // The status is written together with the date, so an agreement that was no longer active comes
  // into force again.
  xEnter(
    'agree',
    id,
    { to: isOver(next) ? yearLater(dateStr(0)) : next, st: 'active' },
    () => `Соглашение продлено, ${side === 'sale' ? 'клиент' : 'поставщик'} получит дополнительное соглашение в ЭДО`,
  );
}
