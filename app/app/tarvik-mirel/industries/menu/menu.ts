/*
 * Registers the menu as a module: a dish becomes a record with fields, columns, actions and
 * checks, and the rows also feed key figures, a hint, a sales chart and a tab with tech cards. The
 * margin isn't typed in: prep works it out from price and cost, and the tones, the key figures and
 * the hint then read it from the row. The weekly sales are kept by day, so that days that have
 * passed out of the week can be taken off. The tab is drawn by tech/screen.ts, and its buttons are
 * answered by tech/actions.ts.
 */
import { BOUGHT_CATS, DISHES, type Dish, dishMargin, MADE_CATS } from '#data';
import { addDays, fmx, fnum, html, inFull, isoDay, late, named, pill, plural, sum, today0 } from '#kit';
import { forViewers, lic, xEnter } from '#records';
import { vmod } from '../engine/vmod.ts';

// Imported for what it does on loading: it puts the handlers on A that the buttons of the tech
// screen call by name, such as techSave. Without it those buttons would have nothing to run.
late(() => import('./tech/actions.ts'));
const { drawDishes, techHTML } = late(() => import('./tech/screen.ts'));

/**
 * Ties the key 'dish' to its type, so that calls such as xRows('dish') are typed. The key has to
 * stay the same as the type of the entity below.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    dish: Dish;
  }
}

/** The margins, in percent, from which a dish earns well, and below which it earns little. */
const GOOD = 70;
const POOR = 60;

/**
 * The stop list goes before the margin: a stopped dish with 80% still gets 'err'. Of the others,
 * 70 gives 'ok', while 65 and 50 both give 'acc', so a low margin stands out in its column and not
 * here.
 */
const lead = lic<Dish>(({ out, mg }) => (out ? 'err' : mg >= GOOD ? 'ok' : 'acc'), 'utensils');

/**
 * Both bounds belong to the better side: 70 is toned ok, 60 to just under 70 stays plain, and 59
 * is toned err.
 */
const marginTone = (mg: number): string => (mg >= GOOD ? 'toned ok' : mg < POOR ? 'toned err' : '');

/** What was sold more than a week ago no longer counts. */
function lastWeek({ sold, days = {} }: Dish): Partial<Dish> {
  // Today counts as one of the seven days, hence 6 and not 7: on the 10th the week starts with the
  // 4th.
  const from = isoDay(addDays(today0(), -6));
  // The comparison with from is made first, and its result is then compared with isOld. Days in
  // ISO form sort as text in the order of time, so no dates need to be parsed.
  const [old, recent] = [true, false].map((isOld) => Object.entries(days).filter(([day]) => day < from === isOld));
  // The old days leave the list together with their numbers, so that they can't be taken off
  // twice. With 50 sold, of which 8 and 4 on old days, 38 remain. If no day is old, the empty
  // object changes nothing.
  return old.length ? { sold: sold - sum(old.map(([, n]) => n)), days: Object.fromEntries(recent) } : {};
}

vmod<Dish>({
  id: 'menu',
  about: 'Меню, техкарты, себестоимость и стоп-лист',
  n: 'Меню и техкарты',
  icon: 'utensils',
  createL: 'Позицию меню',
  kw: 'меню техкарты себестоимость рецептура стоп-лист кофейня ресторан маржа',
  listL: 'Позиции меню',
  sub: 'Меню всех кофеен: цены, себестоимость по техкартам, маржа, стоп-лист и продажи',
  help: 'Позиции меню с техкартами: себестоимость считается из закупочных цен, стоп-лист за минуту обновляется на кассах и в доставке.',

  ent: {
    type: 'dish',
    one: 'Позиция меню',
    acc: 'позицию',
    many: 'Позиции меню',
    forms: ['позиция', 'позиции', 'позиций'],
    nw: 'Новая позиция',
    icon: 'utensils',
    rows: () => DISHES,
    newId: 'МН-',
    tk: 'n',
    sub: ({ cat, price, mg }) => `${cat} · ${inFull(price)} · маржа ${fmx(mg)}%`,
    lead,
    fields: [
      { k: 'n', l: 'Название', req: true, max: 60, uniq: true },
      {
        k: 'cat',
        l: 'Категория',
        t: 'select',
        opts: [...MADE_CATS, ...BOUGHT_CATS],
        def: 'Кофе',
      },
      {
        k: 'vol',
        l: 'Объём алкогольного напитка',
        t: 'number',
        unit: 'л',
        min: 0,
        max: 5,
        // It is in sight wherever it counts, also once the drink stands elsewhere on the menu.
        when: ({ cat, vol }) => cat === 'Бар' || !!vol,
        hint: 'Касса спросит возраст покупателя и запишет продажу в ЕГАИС',
        sum: false,
      },
      { k: 'price', l: 'Цена', t: 'money', req: true, min: 1, sum: false, fmt: inFull },
      {
        k: 'cost',
        l: 'Себестоимость по техкарте',
        t: 'money',
        def: 0,
        min: 0,
        sum: false,
        fmt: inFull,
        hint: 'Считается из цен закупки ингредиентов',
      },
      { k: 'mg', l: 'Маржа, %', t: 'number', calc: true },
      { k: 'sold', l: 'Продано за неделю', t: 'number', def: 0, ro: true },
      {
        k: 'out',
        l: 'Стоп-лист',
        t: 'bool',
        def: false,
        on: 'В стоп-листе',
        off: 'В продаже',
        seg: true,
        fmt: (out) => (out ? pill('В стоп-листе', 'err') : pill('В продаже', 'ok')),
      },
    ],
    cols: [
      { k: 'n', w: 240, r: (r) => named(lead(r, 28), r.n, r.cat) },
      'price',
      'cost',
      { k: 'mg', l: 'Маржа', num: true, r: ({ mg }) => html`<span class="${marginTone(mg)}">${fmx(mg)}%</span>` },
      { k: 'sold', l: 'Продано' },
      { k: 'out', r: ({ out }) => (out ? pill('Стоп-лист', 'err') : pill('В продаже', 'ok')) },
    ],
    sort: { k: 'sold', dir: 'desc' },
    acts: [
      {
        l: 'В стоп-лист',
        icon: 'ban',
        when: ({ out }) => !out,
        run: ({ id, n }) => xEnter('dish', id, { out: true }, () => `«${n}» убрано с касс и из доставки`),
      },
      {
        l: 'Вернуть в продажу',
        icon: 'check2',
        cls: 'okfill',
        primary: true,
        when: ({ out }) => out,
        run: ({ id, n }) => xEnter('dish', id, { out: false }, () => `«${n}» снова в продаже`),
      },
    ],
    prep(r) {
      // This has to come before the margin, which would otherwise be worked out from a missing
      // cost.
      r.cost ||= 0;
      r.mg = dishMargin(r.price, r.cost);
    },
    now: lastWeek,
    // A cost equal to the price passes: 250 against 250 is fine, 251 is reported at the cost
    // field.
    check: ({ price, cost }) =>
      cost > price ? { cost: 'Себестоимость выше цены: позиция продаётся в убыток' } : undefined,
  },

  kpis(rows) {
    const stopped = rows.filter(({ out }) => out).length;
    // An empty list gives 0 here instead of dividing by zero. It is the plain mean over dishes,
    // not weighted by sales: margins of 80 and 60 make 70, however many of each were sold.
    const margin = rows.length && Math.round(sum(rows.map(({ mg }) => mg)) / rows.length);
    // Sorts a copy, since the rows belong to the caller. Without rows there is no hit, and the
    // figure shows a dash.
    const [hit] = rows.toSorted((a, b) => b.sold - a.sold);
    return [
      ['Позиций', rows.length, 'во всех кофейнях', 'utensils'],
      ['Средняя маржа', `${fmx(margin)}%`, 'по всему меню', 'percent'],
      ['Стоп-лист', stopped, plural(stopped, 'позиция', 'позиции', 'позиций'), 'ban'],
      ['Хит недели', hit?.n ?? '—', hit ? `продано ${fnum(hit.sold)}` : '', 'star'],
    ];
  },
  mirel(rows) {
    // The hint is about this one dish. If it isn't among the rows, or its margin is 70 or more,
    // the result is falsy instead of a text.
    const croissant = rows.find(({ id }) => id === 'МН-106');
    return (
      croissant &&
      croissant.mg < GOOD &&
      `миндаль подорожал на 18%, маржа круассана упала до ${fmx(croissant.mg)}%. Поднимите цену на 20 ₽ или смените поставщика.`
    );
  },
  statT: 'Продажи за неделю',
  // The sort works in place, but on the new array that map has made, so the order of the rows
  // stays.
  stats: (rows) => rows.map(({ n, sold }) => ({ l: n, v: sold })).sort((a, b) => b.v - a.v),

  work: [['tech', 'Техкарты', forViewers('dish', techHTML)]],
  // techHTML only lays out the frame of the list, and drawDishes fills it once it is on the page.
  // Other tabs have no such frame.
  mount: (view, tab) => tab === 'tech' && drawDishes(view),
});
