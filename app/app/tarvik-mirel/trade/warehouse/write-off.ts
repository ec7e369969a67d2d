/*
 * Defines write-offs and surplus postings as one record type; isSurplus decides which of the two a
 * document is, and with it the icon and the direction of its stock moves. A document goes from
 * 'draft' to 'appr' and can return; posting it is left to post, after which 'done' makes adds book
 * the stored goods. prep derives the cost and who approved it.
 */
import { INVS, isSurplus, ME, trNet, WH, WOFF_KINDS, WOFF_ST, WOFFS, type WriteOff } from '#data';
import { dateStr, inFull, money, named, toast } from '#kit';
import { MOVED, moves } from '#record-types/stock/goods.ts';
import { ent, lic } from '#records';
import { linesSub } from '../lines.ts';
import { post, tellPosted, undoneNote } from './post.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    woff: WriteOff;
  }
}

/** What has been approved stands still. As a draft it can be changed, and is approved anew. */
const isApproved = ({ st }: WriteOff): boolean => st !== 'draft';

/**
 * Both colour and icon follow the kind of document, not its state, unlike a lead that shows
 * progress.
 */
const lead = lic<WriteOff>(
  (r) => (isSurplus(r) ? 'ok' : 'warn'),
  (r) => (isSurplus(r) ? 'plus' : 'trash'),
);

ent<WriteOff>({
  type: 'woff',
  one: 'Списание или оприходование',
  many: 'Списания и оприходования',
  acc: 'документ',
  forms: ['документ', 'документа', 'документов'],
  nw: 'Новое списание',
  g: 'm',
  icon: 'trash',
  route: 'whdocs',
  tab: 'woff',

  rows: () => WOFFS,
  newId: 'СП-',
  title: (r) => `${r.kind} ${r.id}`,
  sub: (r) => `${r.wh} · ${linesSub(r)} · ${money(r.sum)}`,
  lead,

  fields: [
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0), fixed: isApproved },
    { k: 'kind', l: 'Вид', t: 'select', opts: WOFF_KINDS, def: 'Порча', fixed: isApproved },
    { k: 'wh', l: 'Склад', t: 'select', opts: WH, def: 'Москва', fixed: isApproved },
    { k: 'basis', l: 'Основание', max: 60, def: 'Акт', fixed: isApproved },
    { k: 'lines', l: 'Товары', t: 'lines', cat: 'sku', price: 'cost', req: true, w: 2, fixed: isApproved },
    { k: 'sum', l: 'Себестоимость', t: 'money', calc: true, fmt: inFull },
    { k: 'appr', l: 'Утвердил', ro: true },
    { k: 'st', l: 'Статус', t: 'select', opts: WOFF_ST, ro: true },
    { k: 'goods', ...MOVED },
  ],

  cols: [
    {
      k: 'id',
      l: 'Документ',
      w: 260,
      r: (r) => named(lead(r, 30), r.kind, `${r.id} · ${r.basis}`),
    },
    'date',
    'wh',
    'sum',
    'st',
  ],
  sort: { k: 'id', dir: 'desc' },

  status: {
    k: 'st',
    hideField: true,
    next: { draft: ['appr'], appr: ['draft'] },
    // 'done' isn't among the listed transitions, so the second message belongs to a document that
    // was posted by the action. Quiet changes show neither.
    after(r, to, _, quiet) {
      if (to === 'appr' && !quiet) toast('Документ утверждён');
      if (to === 'done' && !quiet) tellPosted(r, isSurplus(r), 'Проведено: остатки изменены, проводка уйдёт в 1С');
    },
  },
  acts: [
    { l: 'Утвердить', icon: 'check2', cls: 'pri', primary: true, to: 'appr' },
    {
      l: 'Провести',
      icon: 'zap',
      cls: 'pri',
      primary: true,
      when: (r) => r.st === 'appr',
      // post is told the direction by isSurplus, the same test that gives the sign in adds; the
      // two must agree.
      run: (r) => post('woff', r, isSurplus(r)),
    },
  ],

  prep(r) {
    r.sum = trNet(r);
    // The first save after approval records the current user, and later saves by others keep that
    // name. Going back to 'draft' clears it, so the next approval records whoever gives it.
    r.appr = isApproved(r) ? r.appr || ME.name : '';
  },
  // Approval alone leaves stock as it is. Once posted, 5 pieces of a surplus count as plus 5, and
  // 5 spoiled ones as minus 5.
  adds: (r) => (r.st === 'done' ? moves(r.goods, isSurplus(r) ? 1 : -1, `${r.kind} ${r.id}`) : []),

  // The basis is free text. It leads to an inventory only if it is exactly that inventory's id;
  // the default 'Акт' is just a word.
  related: ({ basis }) => [{ t: 'invent', rows: INVS.filter(({ id }) => id === basis) }],
  overview: (r) => undoneNote(r, isSurplus(r)),

  began: 'date',
  ev: 'ops',
  anew: ['date', 'basis'],
  file: 'списания',
});
