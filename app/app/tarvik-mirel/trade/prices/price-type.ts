/*
 * Describes the price types and the rule by which one follows from another: a base, a markup in
 * percent and a rounding. A base is the supplier's price or the name of another type, so types
 * form chains, and `isCircular` keeps these from closing. Agreements and price settings refer to a
 * type by name as well. `inUse` gives the types open to choice, and `ruleOf` puts a rule into
 * words.
 */
import {
  AGREES,
  type PriceType,
  PT_ROUND,
  PTYPE_ST,
  PTYPES,
  PURCHASE,
  priceType,
  priceTypeName,
  RETAIL,
  SUPPLIER_PRICE,
} from '#data';
import { fmx, note } from '#kit';
import { ent, type FormState, lic } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    ptype: PriceType;
  }
}

/** Those that people still choose. */
export const inUse = (): PriceType[] => PTYPES.filter(({ st }) => st === 'active');

/** The supplier's price is taken as it is. */
const isReckoned = ({ base }: PriceType): boolean => base !== SUPPLIER_PRICE;

/** "+6%" or "−12%" */
const markup = (percent: number): string => `${percent < 0 ? '' : '+'}${fmx(percent, 2)}%`;

/** By what rule a type's prices come about, and where they hold: "Розничная −12% · 10 ₽ · B2B-кабинет, Опт". */
export function ruleOf(r: PriceType): string {
  // With the supplier's price as the base, whatever `mk` and `round` still hold is left out.
  const rule = isReckoned(r) ? [`${r.base} ${markup(r.mk)}`, r.round] : [r.base, 'Без округления'];
  return [...rule, r.use.join(', ')].filter(Boolean).join(' · ');
}

/** Whether a type would be reckoned from itself, if only by way of others. */
function isCircular({ n, base }: PriceType, { id }: FormState): boolean {
  // Follows the bases one after another. If A rests on B and B on C, giving C the base A leads
  // through A and B back to C, which is refused. The set stops the walk in a loop that doesn't
  // contain this type, where it would otherwise never end.
  const passed = new Set<string>();
  for (let at = base; at && !passed.has(at); at = priceType(at)?.base ?? '') {
    // The name finds the type as the form has it now. The id finds one that is being renamed,
    // since other types may still have its old name as their base. Without an id only the name
    // counts.
    if (at === n || (id && priceType(at)?.id === id)) return true;
    passed.add(at);
  }
  return false;
}

/** Other prices, agreements or the stock list rest on it. */
const isNeeded = ({ id, n }: PriceType): boolean =>
  id === PURCHASE || id === RETAIL || PTYPES.some(({ base }) => base === n) || AGREES.some(({ pt }) => pt === n);

ent<PriceType>({
  type: 'ptype',
  one: 'Вид цены',
  many: 'Виды цен',
  acc: 'вид цены',
  forms: ['вид цены', 'вида цены', 'видов цен'],
  g: 'm',
  icon: 'tag',
  route: 'trade',
  tab: 'prices',

  noDelete: isNeeded,
  noDeleteMsg: 'На этот вид цены опираются товары, соглашения или другие цены: удалить его нельзя',

  rows: () => PTYPES,
  newId: 'PT-',
  tk: 'n',
  sub: ruleOf,
  lead: lic(({ st }) => (st === 'active' ? 'acc' : 'mute'), 'tag'),
  append: true,
  blank: { round: '10 ₽', use: [], vat: true, st: 'active' },

  fields: [
    { k: 'n', l: 'Название', req: true, max: 40, uniq: true },
    {
      k: 'base',
      l: 'Рассчитывается от',
      t: 'select',
      ref: 'ptype',
      vkey: 'n',
      // Types that are no longer in use may still serve as a base. The type itself is on the list
      // too, and `check` turns it down.
      opts: () => [SUPPLIER_PRICE, ...PTYPES.map(({ n }) => n)],
      def: () => priceTypeName(RETAIL),
      fixed: ({ id }) => id === PURCHASE,
      check: (_, r, form) => (isCircular(r, form) ? 'Вид цены не может считаться от самого себя' : undefined),
    },
    {
      k: 'mk',
      l: 'Наценка или скидка, %',
      t: 'number',
      def: 0,
      min: -99,
      fmt: markup,
      hint: 'Минус — скидка от базовой цены',
      when: isReckoned,
    },
    {
      k: 'round',
      l: 'Округление',
      t: 'select',
      seg: true,
      opts: Object.keys(PT_ROUND),
      when: isReckoned,
    },
    { k: 'use', l: 'Где применяется', t: 'tags', w: 2, sugg: PTYPES.flatMap(({ use }) => use) },
    { k: 'vat', l: 'Цена включает НДС', t: 'bool', def: true },
    { k: 'st', l: 'Статус', t: 'select', opts: PTYPE_ST, def: 'active' },
  ],
  cols: ['n', 'base', 'mk', 'round', 'use', 'st'],

  prep(r) {
    // The field is hidden when the base is the supplier's price, so a record can come without a
    // value. A 0 or a discount that was entered stays.
    r.mk ??= 0;
  },

  overview: ({ id }) =>
    id === RETAIL &&
    note(
      'tag',
      'Розничная цена хранится в карточке товара, её меняет установка цен. Из этого правила берётся только округление',
    ),

  file: 'виды-цен',
});
