/*
 * Registers the purchase request as a record type: its form, table, statuses and actions. A
 * request starts at 'new', is approved or refused, and then goes to a tender or straight to an
 * order. The status changes made here are only approval and refusal; 'rfq' and 'po' are written by
 * the functions in progress.ts as tenders and orders come and go. Each status change passes
 * through `requestMoved` and each edit through `moneyChanged`, which keep the finance director's
 * approval in step with the budget.
 */
import { ME, PEOPLE, PO, PRQ_ST, PRQS, type PurchaseRequest, RFQS, SUPPLIERS } from '#data';
import { dateStr, money, nameHTML, S, toast } from '#kit';
import { ent, lic, xCreate, xOpen } from '#records';
import { askRestored, unaskDeleted } from '../approvals/ask.ts';
import { moneyChanged, requestMoved } from './budget.ts';
import { orderByRequest } from './place-order.ts';

/** From this estimate on, several suppliers should be asked. */
const LARGE = 3_000_000;

/**
 * Taken from the people on record, so a department is on offer as long as somebody works in it;
 * the Set drops repeats.
 */
const departments = (): string[] => [...new Set(PEOPLE.map(({ dept }) => dept))];

/**
 * Advises only where a choice is ahead: 'rfq' gets a waiting note, 'new' a hint by amount, and
 * other statuses an empty text.
 */
function advice({ st, sum }: PurchaseRequest): string {
  if (st === 'rfq') return 'идёт сбор предложений, сравнение будет готово к дедлайну.';
  if (st !== 'new') return '';
  // The limit itself counts as large: 3 000 000 calls for several suppliers, 2 999 999 does not.
  return sum >= LARGE
    ? 'сумма от 3 млн ₽: после согласования запустите запрос цен минимум у 3 поставщиков.'
    : 'небольшая сумма: можно сразу разместить заказ у постоянного поставщика.';
}

ent<PurchaseRequest>({
  type: 'prq',
  one: 'Заявка на закупку',
  many: 'Заявки на закупку',
  acc: 'заявку на закупку',
  forms: ['заявка', 'заявки', 'заявок'],
  nw: 'Заявка на закупку',
  icon: 'cart',
  route: 'procurement',
  tab: 'requests',

  rows: () => PRQS,
  newId: 'ЗЗ-',
  tk: 't',
  sub: (r) => `${r.id} · ${r.dept} · ${r.sum ? money(r.sum) : 'бюджет не указан'}`,
  lead: lic(
    ({ st, budget }) => (st === 'rej' ? 'err' : st === 'po' || st === 'done' ? 'ok' : budget === 'Сверх бюджета' ? 'warn' : 'acc'),
    'cart',
  ),
  owner: (r) => r.who,

  fields: [
    { k: 't', l: 'Что купить', req: true, max: 140, w: 2 },
    { k: 'items', l: 'Позиции и количество', t: 'textarea', rows: 3, req: true, w: 2 },
    { k: 'sum', l: 'Оценка бюджета', t: 'money', req: true, min: 1 },
    {
      k: 'need',
      l: 'Нужно к',
      t: 'date',
      req: true,
      def: () => dateStr(14),
      due: true,
      // A finished or refused request no longer has a deadline to miss.
      doneIf: ({ st }) => st === 'done' || st === 'rej',
    },
    { k: 'dept', l: 'Подразделение', t: 'select', opts: departments, def: () => ME.dept || 'Закупки' },
    { k: 'who', l: 'Инициатор', t: 'user', own: true, def: () => ME.name },
    {
      k: 'budget',
      l: 'Бюджет',
      t: 'select',
      seg: true,
      opts: [
        ['В бюджете', 'В бюджете', 'ok'],
        ['Сверх бюджета', 'Сверх бюджета', 'warn'],
      ],
      def: 'В бюджете',
    },
    { k: 'biz', l: 'Бизнес', t: 'biz', def: () => S.biz },
    { k: 'st', l: 'Статус', t: 'select', opts: PRQ_ST, ro: true },
    { k: 'why', l: 'Причина отказа', t: 'textarea', ro: true, when: ({ st }) => st === 'rej' },
  ],

  cols: [
    { k: 'id', l: 'Что купить', w: 248, r: (r) => nameHTML(r.t, r.id) },
    'dept',
    'who',
    { k: 'sum', l: 'Оценка' },
    { k: 'need', w: 92 },
    'budget',
    'st',
  ],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'new', l: 'Ждут согласования', f: ({ st }) => st === 'new' },
    { id: 'work', l: 'В закупке', f: ({ st }) => st === 'appr' || st === 'rfq' || st === 'po' },
  ],

  status: {
    k: 'st',
    need: {
      rej: {
        title: 'Отклонить заявку на закупку',
        ok: 'Отклонить',
        fields: [{ k: 'why', l: 'Причина', t: 'textarea', req: true }],
      },
    },
    after: requestMoved,
  },
  acts: [
    { l: 'Согласовать', icon: 'check2', cls: 'okfill', primary: true, when: ({ st }) => st === 'new', to: 'appr' },
    { l: 'Запросить цены', makes: 'rfq', icon: 'scale', primary: true, when: ({ st }) => st === 'appr', run: askPrices },
    {
      l: 'Разместить заказ',
      makes: 'po',
      icon: 'truck',
      primary: true,
      // An order can be placed with no tender at all, or while one is running. `orderByRequest`
      // fills in supplier and price only from a tender that is 'done' and has a winner.
      when: ({ st }) => st === 'appr' || st === 'rfq',
      run: orderByRequest,
    },
    { l: 'Отклонить', icon: 'x', when: ({ st }) => st === 'new' || st === 'appr', to: 'rej' },
  ],

  prep(r, mode) {
    // Whatever values a request is created with, it has to pass approval from the start.
    if (mode === 'create') r.st = 'new';
  },

  onUpdate: moneyChanged,
  onDelete: unaskDeleted,
  onRestore: askRestored,

  mirel: advice,
  // An order may be linked from either side: `po` holds the one that the request keeps, while
  // further orders only point back through `prq`. Matching both finds them all, each once.
  related: ({ id, po }) => [
    { t: 'rfq', l: 'Тендеры', rows: RFQS.filter(({ prq }) => prq === id) },
    { t: 'po', l: 'Заказы поставщикам', rows: PO.filter((order) => order.id === po || order.prq === id) },
  ],

  anew: ['need'],
});

/** Opens a tender for a request and invites the three best suppliers. */
function askPrices({ id: prq, t }: PurchaseRequest): void {
  // Sorting a copy keeps SUPPLIERS as it is. Without a rating a supplier ranks as 0, and with
  // fewer than three on record all are invited.
  const best = SUPPLIERS.toSorted((a, b) => (b.r ?? 0) - (a.r ?? 0)).slice(0, 3);
  const inv = best.map(({ n }) => n);
  // The request's own status is not touched here: the tender's `onCreate` does that through
  // `tenderMoved`.
  const { id } = xCreate('rfq', { t, prq, cat: 'Разное', dl: dateStr(3), inv });
  const invited = inv.length ? `приглашения отправлены ${inv.join(', ')}` : 'в справочнике пока нет поставщиков, которых можно пригласить';
  toast(`Тендер ${id}: ${invited}`, 'ok', { label: 'Открыть', fn: () => xOpen('rfq', id) });
}
