/*
 * Registers the tender as a record type and ties it to the purchase request it serves. A tender
 * collects offers while 'open', is compared at 'eval', and ends as 'done' with a winner or as
 * 'cancel'. The hooks for creating, changing, deleting and restoring all call `tenderMoved`, which
 * works out the request's status anew from the tenders there are. Scores come from `ranked`, the
 * choice goes through `rfqWin`, and the order through `orderByTender`.
 */
import { RFQ_ST, RFQS, type Tender } from '#data';
import { count, dateStr, fmtD, nameHTML, open } from '#kit';
import { can, ent, isChanged, lic, xGet } from '#records';
import { isOver, isPutOff } from '../today.ts';
import { addBid } from './add-bid.ts';
import { bidsOf, isUndecided, ranked, takesBids, WEIGHTS, winnerOf } from './bids.ts';
import { orderByTender } from './place-order.ts';
import { orderAfter, tenderMoved } from './progress.ts';
import { tenderAdvice, tenderOverview } from './tender-overview.ts';
import { rfqWin } from './winner.ts';

const isClosed = (r: Tender): boolean => !isUndecided(r);

/** How many offers there are, in words. */
export const offers = open((r: Tender): string => count(bidsOf(r).length, 'предложение', 'предложения', 'предложений'));

ent<Tender>({
  type: 'rfq',
  one: 'Тендер',
  many: 'Тендеры и запросы цен',
  forms: ['тендер', 'тендера', 'тендеров'],
  g: 'm',
  icon: 'scale',
  route: 'procurement',
  tab: 'rfq',

  rows: () => RFQS,
  newId: 'ТН-000',
  tk: 't',
  sub: (r) => `${r.id} · ${offers(r)} · до ${fmtD(r.dl)}`,
  lead: lic(({ st }) => (st === 'done' ? 'ok' : st === 'eval' ? 'warn' : 'acc'), 'scale'),

  fields: [
    { k: 't', l: 'Предмет закупки', req: true, max: 140, w: 2 },
    { k: 'prq', l: 'Заявка на закупку', t: 'ref', ref: 'prq', when: () => can('prq', 'view') },
    { k: 'cat', l: 'Категория', def: 'Разное' },
    { k: 'dl', l: 'Приём предложений до', t: 'date', req: true, def: () => dateStr(3), due: true, doneIf: isClosed },
    { k: 'st', l: 'Статус', t: 'select', opts: RFQ_ST, ro: true },
  ],

  cols: [
    { k: 't', w: 236, r: (r) => nameHTML(r.t, r.id) },
    { k: 'bids', l: 'Предложений', w: 104, num: true, r: (r) => bidsOf(r).length, sv: (r) => bidsOf(r).length },
    { k: 'dl', l: 'Приём до' },
    'st',
  ],

  status: { k: 'st', next: ({ dl }) => RFQ_ST.map(([id]) => id).filter((id) => id !== 'open' || !isOver(dl)) },
  acts: [
    { l: 'Добавить предложение', icon: 'plus', cls: 'pri', primary: true, when: takesBids, run: addBid },
    {
      l: 'Выбрать лучшее',
      icon: 'award',
      cls: 'okfill',
      primary: true,
      when: (r) => r.st !== 'done' && r.bids.length > 0,
      // `when` has made sure of an offer, so there is a first one to take.
      run: (r) => rfqWin(r.id, ranked(r)[0].sup),
    },
    {
      l: 'Создать заказ',
      makes: 'po',
      icon: 'truck',
      cls: 'pri',
      primary: true,
      // Needs a winner, no order yet from this tender or its request, and a request that was not
      // refused. A tender without a request passes, since its status is then undefined.
      when: (r) => !!winnerOf(r) && !orderAfter(r) && xGet('prq', r.prq)?.st !== 'rej',
      run: orderByTender,
    },
    { l: 'Отменить тендер', icon: 'ban', when: isUndecided, to: 'cancel' },
  ],

  // The steps build on each other: a new tender first gets its `bids`, which the last step reads,
  // and the status is settled before the winner marks are dropped for anything but 'done'.
  prep(r, mode, changes) {
    if (mode === 'create') Object.assign(r, { bids: r.bids ?? [], w: { ...WEIGHTS }, st: 'open' });
    // Whoever puts off a last day that is over waits for more offers.
    if (r.st === 'eval' && isPutOff(changes, 'dl')) r.st = 'open';
    // Who reopens a tender chooses anew.
    if (r.st !== 'done' && r.bids.some(({ win }) => win)) r.bids = r.bids.map(({ win, ...bid }) => bid);
  },
  // An open tender turns to 'eval' by itself once its last day is over.
  now: ({ st, dl }) => (st === 'open' && isOver(dl) ? { st: 'eval' } : {}),
  onCreate: ({ prq }) => tenderMoved(prq),
  onUpdate(r, changes) {
    // Stays undefined unless the link to the request was changed.
    const before = changes.find(({ k }) => k === 'prq')?.from;
    // A tender moved from one request to another affects both: the old one falls back to 'appr' if
    // no other live tender is left, and the new one goes to 'rfq'. An empty old link has no
    // request to update.
    if (before) tenderMoved(String(before));
    if (before !== undefined || isChanged(changes, 'st')) tenderMoved(r.prq);
  },
  onDelete: ({ prq }) => tenderMoved(prq),
  onRestore: ({ prq }) => tenderMoved(prq),

  overview: tenderOverview,
  mirel: tenderAdvice,
  related: (r) => [{ t: 'po', rows: [orderAfter(r)].filter((order) => !!order) }],

  anew: ['dl'],
});
