/*
 * Describes advertising campaigns to the record system: their form, table, cards, actions and
 * moves between statuses. A draft goes through `launch` to mod, and `moderation` turns it to run
 * after a delay, while a paused one goes to run directly. The end date works against this: `now`
 * makes a running campaign done once the date has passed, and `prep` can set a done one running
 * again. The table and both kinds of card draw the same bar of spent money.
 */
import { BIZ_BY, CAMP_CH, CAMP_ST, CAMPAIGNS, type Campaign, ME, newBiz } from '#data';
import { dateStr, EMPTY, fnum, html, type Markup, money, named, pct, percentOf, pillOf, prog } from '#kit';
import { ent, freshId, xModDenied } from '#records';
import { go, MODS } from '#shell';
import { spentOf } from '../spent.ts';
import { isReversed } from '../term.ts';
import { goesOn, isOver } from '../today.ts';
import { raiseBudget } from './budget.ts';
import { launch, moderation } from './launch.ts';

/** Whether the channel shows a campaign in that status, or is about to. */
const isRunning = (st: Campaign['st']): boolean => st === 'run' || st === 'mod';

/**
 * A business id that `BIZ_BY` doesn't know gives an empty name.
 */
const bizName = ({ biz }: Campaign): string => BIZ_BY[biz]?.name ?? '';

/**
 * The warning tone starts above 90 percent: a campaign that has used exactly 90 still has the
 * usual one, 91 warns.
 */
function spentBar({ spent, budget }: Campaign): Markup {
  const used = percentOf(spent, budget);
  return prog(used, used > 90 ? 'warn' : 'acc', true, 'Потрачено из бюджета');
}

// A figure of zero counts as no result yet: the table shows a dash for it, and the view of
// campaigns that don't pay off leaves out a ROAS of 0. Once the end date has passed, the status
// choice no longer offers mod and run, since `now` would turn such a campaign to done anyway.
ent<Campaign>({
  type: 'campaign',
  one: 'Кампания',
  many: 'Кампании',
  acc: 'кампанию',
  forms: ['кампания', 'кампании', 'кампаний'],
  icon: 'megaphone',
  route: 'marketing',
  tab: 'campaigns',

  rows: () => CAMPAIGNS,
  newId: () => freshId('c'),
  tk: 'n',
  sub: (r) => `${r.ch} · ${bizName(r)}`,
  owner: (r) => r.owner,
  bizK: 'biz',

  fields: [
    { k: 'n', l: 'Название', req: true, max: 90, w: 2, ph: 'Например, Чёрная пятница Tarvik Retail' },
    { k: 'goal', l: 'Цель', t: 'select', opts: ['Продажи', 'Установки', 'Лиды', 'Охват'], def: 'Продажи', seg: true, w: 2 },
    { k: 'ch', l: 'Канал', t: 'select', opts: CAMP_CH, req: true, def: 'Яндекс Директ' },
    { k: 'also', l: 'Другие каналы', t: 'tags', sugg: CAMP_CH, when: ({ also }) => !!also?.length },
    { k: 'biz', l: 'Бизнес', t: 'biz', req: true, noAll: true, def: newBiz },
    { k: 'budget', l: 'Бюджет', t: 'money', req: true, min: 0 },
    { k: 'spent', l: 'Израсходовано', t: 'money', ro: true },
    { k: 'start', l: 'Старт', t: 'date', def: () => dateStr(0) },
    { k: 'end', l: 'Окончание', t: 'date', def: () => dateStr(30) },
    { k: 'st', l: 'Статус', t: 'select', opts: CAMP_ST, req: true, def: 'draft' },
    { k: 'owner', l: 'Ответственный', t: 'user', def: () => ME.name },
    { k: 'ctr', l: 'CTR, %', t: 'pct', ro: true },
    { k: 'cpa', l: 'Цена заказа', t: 'money', ro: true, sum: false },
    { k: 'roas', l: 'ROAS', t: 'number', ro: true },
    { k: 'aud', l: 'Аудитория', t: 'tags', adv: true, sugg: ['Купили 2+ раза', 'Брошенная корзина', 'Похожие на VIP', 'Подписчики'] },
    { k: 'note', l: 'Бриф', t: 'textarea', adv: true },
  ],

  cols: [
    { k: 'n', r: (r) => named(EMPTY, r.n, `${r.ch}, ${bizName(r)}`) },
    'st',
    {
      k: 'budget',
      w: 208,
      r: (r) => spentOf(r, spentBar(r)),
    },
    { k: 'ctr', r: (r) => (r.ctr ? pct(r.ctr, 1, false) : '—') },
    { k: 'cpa', r: (r) => (r.cpa ? money(r.cpa) : '—') },
    { k: 'roas', r: (r) => (r.roas ? html`<b class="${r.roas >= 3 ? 'px-up' : r.roas < 1.5 && 'px-down'}">${fnum(r.roas, 1)}</b>` : '—') },
    { k: 'end', hide: true },
    { k: 'owner', hide: true },
  ],
  sort: { k: 'roas', dir: 'desc' },
  views: [
    { id: 'run', l: 'Активные', f: (r) => r.st === 'run' },
    { id: 'pause', l: 'На паузе', f: (r) => r.st === 'pause' },
    { id: 'loss', l: 'Не окупаются', icon: 'alert', f: (r) => r.roas > 0 && r.roas < 1.5 },
  ],
  card: (r) => card(r, pillOf(CAMP_ST, r.st)),
  bcard: (r) => card(r),

  status: { k: 'st', next: ({ end }) => CAMP_ST.map(([id]) => id).filter((id) => !isRunning(id) || !isOver(end)) },
  acts: [
    { l: 'Запустить', icon: 'play', cls: 'okfill', primary: true, when: (r) => r.st === 'draft' || r.st === 'pause', run: launch },
    { l: 'Пауза', icon: 'pause', primary: true, when: (r) => r.st === 'run', to: 'pause' },
    { l: 'Увеличить бюджет на 20%', icon: 'trendup', primary: true, when: (r) => r.st === 'run', run: raiseBudget },
    { l: 'Отчёт в BI', icon: 'chart', when: () => !!MODS.bi && !xModDenied('bi'), run: () => go('bi') },
  ],

  later: { moderation },

  prep(r, _, changes) {
    // Missing figures become 0, so that the comparisons with ROAS and the bar have numbers to work
    // with.
    for (const k of ['spent', 'ctr', 'cpa', 'roas'] as const) r[k] ||= 0;
    // A done campaign that `goesOn` accepts is set straight to run, so it skips `moderation`,
    // which waits for mod. The move is also added to the changes, or that list would not show a
    // status that differs from what the edit itself contained.
    if (goesOn(r, changes, 'done')) {
      r.st = 'run';
      changes.push({ k: 'st', from: 'done', to: r.st });
    }
  },
  // Campaigns in run or mod end by date. A draft or a paused one keeps its status after its end,
  // and `launch` then asks for a new date instead of starting it.
  now: ({ st, end }) => (isRunning(st) && isOver(end) ? { st: 'done' } : {}),
  check: ({ start, end }) => (isReversed(start, end) ? { end: 'Окончание раньше старта' } : {}),

  began: 'start',
  ev: 'sales',
  anew: ['start', 'end'],
  file: 'кампании',
});

/** A campaign among other cards, or on a board, whose columns tell its status. */
function card(r: Campaign, status = EMPTY): Markup {
  return html`<div class="row"><b class="grow">${r.n}</b>${status}</div>
    <p class="muted">${r.ch}, ${r.goal}</p>
    ${spentBar(r)}
    <div class="row"><span class="grow">ROAS ${r.roas ? fnum(r.roas, 1) : '—'}</span><b class="num">${money(r.budget)}</b></div>`;
}
