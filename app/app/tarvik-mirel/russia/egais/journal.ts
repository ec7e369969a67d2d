/*
 * Keeps the journal of opened kegs and draught sales, and lets people open another keg. Sales are
 * derived from the receipts on each call and joined with those in `EG_SOLD`, so a new receipt
 * shows up without being copied. Opened kegs are entries of their own, added through `keepOpened`.
 */
import { type DraughtSale, EG_OPEN, EG_SOLD, KS_PTS, POS_RC, type Receipt, TAX } from '#data';
import { A, ago, fmx, fnum, html, ic, item, type Markup, panel, sum, toast, today0 } from '#kit';
import { changeButton, freshId, guardChange, keptTable, xAsk } from '#records';
import { refresh } from '#shell';
import { registers } from './stock.ts';

const keepOpened = keptTable('openedKegs', EG_OPEN, 'id');

/**
 * `at` is in milliseconds, and today begins at local midnight.
 */
const isOfToday = ({ at }: { at: number }): boolean => at >= today0().getTime();

/**
 * `toSorted` makes a copy, so the shared tables keep their order.
 */
const latestFirst = <T extends { at: number }>(all: readonly T[]): T[] => all.toSorted((a, b) => b.at - a.at);

/** "1,5 л", or "0,33 л" where it isn't as round. */
export const litres = (volume: number): string => `${fnum(volume, TAX.r2(volume * 10) % 1 ? 2 : 1)} л`;

export const openedToday = (): number => EG_OPEN.filter(isOfToday).length;

/** What a receipt has from kegs. What a buyer brings back stays poured out. */
function draughtOf({ at, lines }: Receipt): DraughtSale[] {
  const beer = lines.filter(({ vol }) => vol);
  if (!beer.length) return [];
  const names = beer.map(({ n, q }) => `${n} × ${fmx(q)}`);
  // One entry stands for the whole receipt: two glasses of 0.5 l and one of 0.33 l make 1.33 l.
  return [{ at, n: names.join(', '), v: sum(beer.map(({ q, vol = 0 }) => q * vol)) }];
}

const sales = (): DraughtSale[] => [...POS_RC.flatMap(draughtOf), ...EG_SOLD];

/** So many litres. */
export function soldToday(): number {
  const today = sales().filter(isOfToday);
  return sum(today.map(({ v }) => v));
}

/** So many of the latest sales are on show. */
const SALES_SHOWN = 4;

const line = (icon: string, title: string, about: string): Markup =>
  item(html`${ic(icon)}<div class="grow"><b>${title}</b><small>${about}</small></div>`);

export const journal = (): Markup =>
  panel(
    'Журнал вскрытия тары и продажи в розлив',
    [
      ...latestFirst(EG_OPEN).map(({ at, n, pt }) => line('box', `Вскрыта: ${n}`, `${pt} · ${ago(at)}`)),
      ...latestFirst(sales())
        .slice(0, SALES_SHOWN)
        .map(({ at, n, v }) => line('check', `Продажа: ${n}`, `${ago(at)} · ${litres(v)}`)),
    ],
    { cls: 'c7', flush: true, acts: changeButton('gov', 'Вскрыть кегу', { cls: 'sm', a: 'egOpen' }) },
  );

/** The kegs that can be opened. */
const kegs = (): string[] =>
  [...registers().r1].flatMap(([product, q]) => (q > 0 && product.includes('кег') ? product : []));

// The right to make changes comes first, then the stock: the form takes the first keg as its
// default, so the list must not be empty.
A.egOpen = () => {
  if (!guardChange('gov')) return;
  const there = kegs();
  if (!there.length) {
    toast('На складе нет кег', 'warn');
    return;
  }
  xAsk({
    title: 'Вскрыть кегу',
    sub: 'Кега перейдёт в торговый зал, вскрытие запишется в ЕГАИС',
    fields: [{ k: 'n', l: 'Кега', t: 'select', req: true, opts: there, def: there[0] }],
    ok: 'Вскрыть',
    onOk({ n }) {
      // Another window may have opened the last one.
      if (!kegs().includes(n)) {
        toast(`На складе больше нет: ${n}`, 'warn');
        return;
      }
      const id = freshId('К-');
      keepOpened(id, { id, at: Date.now(), n, pt: KS_PTS[0] });
      // Comes after the entry is kept, or the journal would be drawn without it.
      refresh();
      toast('Вскрытие тары зарегистрировано в ЕГАИС');
    },
  });
};
