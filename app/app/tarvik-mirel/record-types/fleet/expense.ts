/*
 * Registers vehicle expenses with ent: fuel, service, repairs, fines and the like, each tied to a
 * vehicle by its id. The kind decides the id's prefix, the icon and the wording once it is paid.
 * An expense entered in the form starts as 'ok' by default, and one that arrives as 'new' offers
 * the payment action until pay settles it.
 */
import { VEXP, VEXP_KINDS, VEXP_ST, type VehicleExpense } from '#data';
import { dateStr, money } from '#kit';
import { ent, lic, unused, xEnter, xGet } from '#records';

/** What the ids begin with, by what the money was spent on. */
const PREFIX: Record<string, string | undefined> = {
  Топливо: 'ГСМ-',
  ТО: 'ТО-',
  Ремонт: 'ТО-',
  Штраф: 'ШТ-',
  Шины: 'ШН-',
  Мойка: 'МК-',
};

/**
 * Falls back to the stored id when the vehicle no longer exists, so old expenses stay readable.
 */
const plate = ({ veh }: VehicleExpense): string => xGet('vehicle', veh)?.plate ?? veh;

const isFine = ({ kind }: VehicleExpense): boolean => kind === 'Штраф';

ent<VehicleExpense>({
  type: 'vexp',
  one: 'Расход на транспорт',
  many: 'ГСМ и расходы',
  acc: 'расход',
  forms: ['расход', 'расхода', 'расходов'],
  nw: 'Новый расход',
  g: 'm',
  icon: 'coins',
  route: 'logistics',
  tab: 'costs',

  rows: () => VEXP,
  // With 12 expenses a fine starts at ШТ-9012; a kind without a prefix gets РТ-. The count shrinks
  // when an expense is deleted, so the same number can come up again, hence unused.
  newId: ({ kind }) => unused(`${PREFIX[kind] ?? 'РТ-'}${9000 + VEXP.length}`),
  title: (r) => `${r.kind}: ${r.note}`,
  sub: (r) => `${plate(r)} · ${money(r.sum)}`,
  lead: lic(
    (r) => (isFine(r) ? 'err' : r.kind === 'Топливо' ? 'acc' : 'warn'),
    (r) => (isFine(r) ? 'alert' : r.kind === 'Топливо' ? 'flame' : 'wrench'),
  ),

  fields: [
    { k: 'veh', l: 'Машина', t: 'ref', ref: 'vehicle', req: true },
    { k: 'kind', l: 'Вид', t: 'select', opts: VEXP_KINDS, def: 'Топливо' },
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0) },
    { k: 'sum', l: 'Сумма', t: 'money', req: true, min: 1 },
    { k: 'note', l: 'Описание', req: true, max: 140, w: 2 },
    { k: 'st', l: 'Статус', t: 'select', opts: VEXP_ST, def: 'ok' },
  ],

  cols: [{ k: 'date', w: 116 }, { k: 'veh', w: 92, r: plate }, { k: 'kind', w: 84 }, { k: 'note', w: 152 }, { k: 'sum', w: 92 }, 'st'],
  sort: { k: 'date', dir: 'desc' },
  views: [{ id: 'fines', l: 'Штрафы', icon: 'alert', f: isFine }],

  acts: [{ l: 'Оплатить', icon: 'send', cls: 'okfill', primary: true, when: ({ st }) => st === 'new', run: pay }],

  began: 'date',
  anew: ['date', 'st'],
});

/**
 * Stays a function declaration because ent above reads it while the module loads, before a const
 * down here would have a value.
 */
function pay(r: VehicleExpense): void {
  xEnter('vexp', r.id, { st: 'ok' }, () => (isFine(r) ? 'Штраф оплачен со скидкой 50% за оплату в течение 7 дней' : 'Оплачено'));
}
