/*
 * Describes the promotions, their statuses and the steps between these. `next` says which steps
 * are open, and the two actions take them: `launch` starts a promotion or resumes it, the other
 * pauses it. On the way `prep` moves the start date of one that begins by hand, and `after` tells
 * the user what has happened.
 */
import { PROMO_ST, PROMOS, type Promotion } from '#data';
import { dateStr, fmtD, named, toast } from '#kit';
import { isReversed } from '#record-types/term.ts';
import { isOver } from '#record-types/today.ts';
import { ent, lic, xSetStatus } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    promo: Promotion;
  }
}

/**
 * A planned promotion can only start, and one that is done leads nowhere. Pausing can be undone.
 */
const NEXT = { plan: ['active'], active: ['paused', 'done'], paused: ['active', 'done'], done: [] };

/** What has ended by its date doesn't begin again before that is put off. */
const next = ({ st, to }: Promotion): string[] => NEXT[st].filter((one) => one !== 'active' || !isOver(to));

/**
 * A status without an entry here, such as "done", passes without a message.
 */
const SAID: Partial<Record<string, readonly [text: string, kind: 'ok' | 'info']>> = {
  active: ['Акция запущена: цены обновятся на кассах, сайте и в выбранных каналах', 'ok'],
  paused: ['Акция на паузе', 'info'],
};

const PERCENT = '% от суммы';

const lead = lic<Promotion>(({ st }) => (st === 'active' ? 'ok' : st === 'plan' ? 'acc' : 'mute'), 'gift');

ent<Promotion>({
  type: 'promo',
  one: 'Акция',
  many: 'Скидки и акции',
  acc: 'акцию',
  forms: ['акция', 'акции', 'акций'],
  icon: 'gift',
  route: 'trade',
  tab: 'promo',

  rows: () => PROMOS,
  newId: 'АК-',
  tk: 'n',
  sub: (r) => [`${fmtD(r.from)} – ${fmtD(r.to)}`, r.seg, r.ch.join(', ')].filter(Boolean).join(' · '),
  lead,
  blank: { ch: ['Сайт'], uses: 0, eff: 0, st: 'plan' },

  fields: [
    { k: 'n', l: 'Название', req: true, max: 80, w: 2 },
    {
      k: 'kind',
      l: 'Вид',
      t: 'select',
      opts: [PERCENT, 'Фиксированная сумма', 'Подарок', 'Бонусы ×2', 'Бесплатная доставка'],
      def: PERCENT,
    },
    {
      k: 'val',
      l: 'Значение',
      t: 'number',
      min: 0,
      def: 10,
      // The limit holds for percentages alone: 150 is refused there, but is fine as a fixed sum.
      check: (value, { kind }) => (kind === PERCENT && value > 100 ? 'Не больше 100' : undefined),
    },
    { k: 'cond', l: 'Условие', max: 80, def: 'Любая покупка' },
    {
      k: 'seg',
      l: 'Для кого',
      t: 'select',
      opts: ['Все клиенты', 'Новые клиенты', 'VIP', 'Опт', 'Сотрудники'],
      def: 'Все клиенты',
    },
    { k: 'ch', l: 'Каналы', t: 'tags', w: 2, sugg: [...new Set(PROMOS.flatMap(({ ch }) => ch))] },
    { k: 'from', l: 'С', t: 'date', req: true, def: () => dateStr(1) },
    { k: 'to', l: 'По', t: 'date', req: true, def: () => dateStr(15) },
    { k: 'uses', l: 'Применений', t: 'number', ro: true, def: 0 },
    { k: 'eff', l: 'Доп. выручка', t: 'money', ro: true, def: 0 },
    { k: 'st', l: 'Статус', t: 'select', opts: PROMO_ST, def: 'plan', ro: true },
  ],
  cols: [{ k: 'n', w: 304, r: (r) => named(lead(r, 30), r.n, r.cond) }, 'seg', 'from', 'to', 'uses', 'eff', 'st'],

  status: {
    k: 'st',
    hideField: true,
    next,
    after(_, to, __, quiet) {
      const said = SAID[to];
      if (said && !quiet) toast(...said);
    },
  },
  acts: [
    {
      l: 'Запустить сейчас',
      icon: 'play',
      cls: 'pri',
      primary: true,
      // Goes by the status alone, so the button is there even when the end date has passed and
      // `next` no longer allows a start. `launch` then says why.
      when: ({ st }) => st === 'plan' || st === 'paused',
      run: launch,
    },
    { l: 'Поставить на паузу', icon: 'pause', primary: true, to: 'paused' },
  ],

  prep(r, _, changes) {
    // Only the first start counts. One that goes on after a pause keeps the date on which it
    // began.
    const isBegun = changes.some(({ k, from, to }) => k === 'st' && from === 'plan' && to === 'active');
    if (!isBegun) return;
    // Has to come before `r.from` is overwritten, because the entry needs the former date: planned
    // for the 10th and launched on the 3rd, it reads from the 10th to the 3rd.
    changes.push({ k: 'from', from: r.from, to: dateStr(0) });
    r.from = dateStr(0);
  },
  check: ({ from, to }) => (isReversed(from, to) ? { to: 'Акция заканчивается раньше, чем начинается' } : {}),

  anew: ['from', 'to'],
  file: 'акции',
});

/**
 * Makes the same test as `next`, but answers with the end date and what to do, where a step that
 * isn't open would explain nothing.
 */
function launch({ id, to }: Promotion): void {
  if (isOver(to)) toast(`Акция закончилась ${fmtD(to)}: сначала продлите её`, 'warn');
  else xSetStatus('promo', id, 'active');
}
