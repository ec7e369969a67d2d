/*
 * Sets up the cash shifts of the points of sale: how a shift is opened, listed and closed, which
 * figures sum up the day, and the tab where goods are sold. The shifts live in KSHIFTS, and ksNorm
 * goes over them when they are loaded, when one passes through prep and when one is restored. A
 * new shift of today takes over the desk by standAt, unless a buyer is being served there. The
 * desk tab needs two steps: work names what builds it, and mount then has drawGoods draw the goods
 * in sight.
 */
import { type CashShift, cafeShift, KS_ST, KSHIFTS, ksNorm, ME, ruOrgN } from '#data';
import { dateStr, fmtD, fnum, hhmm, inFull, late, money, named, plural, sum } from '#kit';
import { isToday } from '#record-types/today.ts';
import { DB, forViewers, lic } from '#records';
import { vmod } from '../engine/vmod.ts';
import { saleAt, standAt } from './desk/state.ts';
import { cafeAverage, points, usualPoint } from './points.ts';
import './receipts/record.ts';

const { closeShift } = late(() => import('./close-shift.ts'));
late(() => import('./answers.ts'));
const { desk } = late(() => import('./desk/desk.ts'));
const { drawGoods } = late(() => import('./desk/shelf.ts'));
// Nothing is taken from this module: loading it runs its addTiles call, which puts the tiles on
// the café workspace.
late(() => import('./tiles.ts'));

/**
 * Ties the type name to its fields, so that xShown('kshift') or xGet('kshift', id) is known to
 * give cash shifts.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    kshift: CashShift;
  }
}

const lead = lic<CashShift>(({ st }) => (st === 'open' ? 'acc' : 'ok'), 'coins');

/** From when until when it was open, or since when it is. */
const hours = ({ open, close }: CashShift): string => (close ? `${open}–${close}` : open);

/** When a shift that is closed now was closed, with the day if that isn't its own. */
const closing = (r: CashShift): string => `${isToday(r) ? '' : `${dateStr(0)}, `}${hhmm(new Date())}`;

const taken = (rows: readonly CashShift[]): number => sum(rows.map((r) => r.sum));

vmod<CashShift>({
  id: 'pos',
  about: 'Кассовые смены по 54-ФЗ, чеки, Z-отчёты, оплаты по СБП',
  n: 'Касса и смены',
  icon: 'coins',
  createL: 'Кассовую смену',
  kw: 'касса pos смены чеки z-отчёт выручка кофейни магазин офд 54-фз онлайн-касса сбп цифровой рубль мир',
  listL: 'Кассовые смены',
  sub: 'Кассовые смены точек продаж по 54-ФЗ: наличные, карты «Мир», СБП, цифровой рубль, чеки и отчёты о закрытии смены. Данные приходят с онлайн-касс в реальном времени',
  help: 'Кассовые смены всех точек: открытие и закрытие, наличные, карты «Мир», СБП и цифровой рубль, средний чек и отчёт о закрытии смены (Z-отчёт) с отправкой в ОФД по 54-ФЗ. Продавец в чеке — юрлицо точки, ставка НДС — по его режиму. Выручка сразу уходит в бухгалтерию.',

  ent: {
    type: 'kshift',
    one: 'Кассовая смена',
    acc: 'смену',
    many: 'Кассовые смены',
    forms: ['смена', 'смены', 'смен'],
    nw: 'Открыть смену',
    icon: 'coins',
    rows: () => KSHIFTS,
    newId: 'КС-',
    title: ({ pt, id }) => `${pt}, ${id}`,
    sub: (r) => `${fmtD(r.date, { rel: true })} · ${r.who} · ${money(r.sum)}`,
    lead,
    owner: ({ who }) => who,
    bizK: 'biz',
    blank: { st: 'open' },

    fields: [
      {
        k: 'pt',
        l: 'Точка продаж',
        t: 'select',
        // The shift's own point stays among the options even where the user may not open a shift
        // there. With points A and B, a shift at C offers A, B and C, and one at A still offers A
        // and B, as the set drops the duplicate. A shift without a point adds nothing, because
        // empty values are filtered out.
        opts: ({ pt }) => [...new Set([...points(), pt])].filter(Boolean),
        req: true,
        def: usualPoint,
      },
      {
        k: 'org',
        l: 'Продавец',
        t: 'select',
        // The sellers are gathered from the shifts themselves, each company once, as pairs of its
        // id and its name.
        opts: () => [...new Set(KSHIFTS.map(({ org }) => org))].map((id) => [id, ruOrgN(id)] as const),
        ro: true,
      },
      {
        k: 'biz',
        l: 'Бизнес',
        t: 'biz',
        calc: true,
        nolog: true,
        detail: false,
        col: false,
        grp: false,
        csv: false,
      },
      { k: 'op', l: 'Подразделение', ro: true, when: ({ op }) => !!op },
      { k: 'who', l: 'Кассир', t: 'user', req: true, def: () => ME.name },
      { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0) },
      { k: 'open', l: 'Открыта', t: 'time', def: () => hhmm(new Date()) },
      { k: 'close', l: 'Закрыта', ro: true },
      { k: 'cash', l: 'Наличные', t: 'money', min: 0, def: 0, fmt: inFull },
      { k: 'card', l: 'Карты', t: 'money', min: 0, def: 0, fmt: inFull },
      { k: 'sbp', l: 'СБП', t: 'money', min: 0, def: 0, fmt: inFull },
      { k: 'dr', l: 'Цифровой рубль', t: 'money', min: 0, def: 0, fmt: inFull },
      { k: 'chk', l: 'Чеков', t: 'number', min: 0, def: 0, nolog: true },
      { k: 'sum', l: 'Выручка', t: 'money', calc: true, fmt: inFull },
      { k: 'st', l: 'Статус', t: 'select', opts: KS_ST, def: 'open', ro: true },
    ],
    cols: [
      { k: 'id', l: 'Смена', w: 272, r: (r) => named(lead(r, 28), r.pt, `${r.id} · ${hours(r)}`) },
      'date',
      'who',
      'sum',
      { k: 'chk', l: 'Чеков', num: true, r: ({ chk }) => fnum(chk) },
      'st',
    ],
    sort: { k: 'id', dir: 'desc' },

    status: { k: 'st', hideField: true },
    acts: [
      {
        l: 'Закрыть смену и снять Z-отчёт',
        icon: 'printer',
        cls: 'pri',
        primary: true,
        when: ({ st }) => st === 'open',
        run: closeShift,
      },
    ],
    // Keeps the closing time in step with the status. A closed shift keeps the time it has or gets
    // the present one, with today's date in front if it began on another day. In any other status
    // the time is emptied, so a shift that is opened again gets a new one at its next closing.
    prep(r) {
      ksNorm(r);
      // There are other ways to close a shift, or to open it again.
      r.close = r.st === 'closed' ? r.close || closing(r) : '';
    },
    // Whoever opens a shift is about to sell in it.
    onCreate(r) {
      // Without an argument, saleAt looks at the shift where the desk stands now, not at the new
      // one. Moving the desk also clears its search and category, so it stays put while that sale
      // has lines.
      if (isToday(r) && !saleAt().lines.length) standAt(r.id);
    },
    onRestore: ksNorm,
    began: 'date',
    ev: 'sales',
    anew: ['who', 'date', 'open', 'cash', 'card', 'sbp', 'dr', 'chk'],
    file: 'кассовые_смены',
  },

  kpis(rows) {
    const today = rows.filter(isToday);
    // With no takings today the divisor is 1, which gives 0% instead of a division by zero.
    // Takings of 1200 with 300 by this way of payment give 0.25, shown as 25%.
    const bySbp = sum(today.map(({ sbp }) => sbp)) / (taken(today) || 1);
    return [
      [
        'Выручка сегодня',
        money(taken(today)),
        `по ${today.length} ${plural(today.length, 'смене', 'сменам', 'сменам')}`,
        'coins',
      ],
      ['Чеков', fnum(sum(today.map(({ chk }) => chk))), 'сегодня', 'receipt'],
      [
        'Средний чек кофеен',
        money(cafeAverage(today), { full: true }),
        // Others have no last week to compare with.
        today.some(cafeShift) ? '+4% к прошлой неделе' : 'сегодня',
        'chart',
      ],
      ['Оплаты по СБП', `${Math.round(bySbp * 100)}%`, 'доля выручки', 'qr'],
    ];
  },
  // Without a café shift among the rows this is false, and there is no hint.
  mirel: (rows) =>
    rows.some(cafeShift) &&
    'на Садовой 9 после 15:00 очередь дольше 6 минут. Вторая касса в часы пик даст около 11% выручки сверху.',
  statT: 'Выручка по точкам сегодня',
  statS: 'Открытые смены',
  statF: (value) => money(value),
  stats: (rows) => rows.filter(isToday).map((r) => ({ l: r.pt, v: r.sum })),

  work: [['pos', 'Касса', forViewers('kshift', desk)]],
  // What drawGoods draws is left behind by shelf(), so before the first shelf it does nothing.
  mount: (view, tab) => tab === 'pos' && drawGoods(view),
});

// An older version may have written what comes from the storage.
DB.load.wrap((inner) => () => {
  // The storage has to be read first, since ksNorm works on the records that this puts in place.
  // The result is handed on as it came, so callers of load notice no difference.
  const loaded = inner();
  if (loaded) KSHIFTS.forEach(ksNorm);
  return loaded;
});
