/*
 * Describes the assembly of kits and their taking apart as one record type, told apart by kind.
 * Both go through the same posting: the action hands the component lines to post, which moves the
 * goods and sets the document to done together with what really moved. Messages, stock movements
 * and the note about leftovers all take their direction from that kind.
 */
import { KIT_ST, KITS, type Kit, WH } from '#data';
import { dateStr, fmx, named } from '#kit';
import { MOVED, moves } from '#record-types/stock/goods.ts';
import { ent, lic, whole } from '#records';
import { post, tellPosted, undoneNote } from './post.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    kit: Kit;
  }
}

const isDone = ({ st }: Kit): boolean => st === 'done';
/**
 * This also serves as the enter flag of the posting functions: taking a kit apart brings
 * components into the stock, assembling takes them out.
 */
const isTakenApart = ({ kind }: Kit): boolean => kind === 'Разборка';

const lead = lic<Kit>((r) => (isDone(r) ? 'ok' : 'acc'), 'layers');

const SUCCESS = {
  Сборка: 'Комплекты собраны и доступны к продаже',
  Разборка: 'Комплект разобран, комплектующие вернулись на склад',
};

ent<Kit>({
  type: 'kit',
  one: 'Сборка',
  many: 'Сборка и разборка',
  acc: 'сборку',
  forms: ['сборка', 'сборки', 'сборок'],
  icon: 'layers',
  route: 'whdocs',
  tab: 'kit',

  rows: () => KITS,
  newId: 'СБ-',
  tk: 'n',
  title: (r) => `${r.kind}: ${r.n}`,
  sub: (r) => `${fmx(r.qty)} компл. · ${r.wh} · ${r.lines.length} комплектующих`,
  lead,

  fields: [
    { k: 'kind', l: 'Операция', t: 'select', seg: true, opts: ['Сборка', 'Разборка'], def: 'Сборка', fixed: isDone },
    { k: 'n', l: 'Комплект', req: true, max: 80, fixed: isDone },
    { k: 'qty', l: 'Количество', t: 'number', req: true, min: 1, def: 10, check: whole, fixed: isDone },
    { k: 'wh', l: 'Склад', t: 'select', opts: WH, def: 'Москва', fixed: isDone },
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0), fixed: isDone },
    {
      k: 'lines',
      l: 'Комплектующие',
      t: 'lines',
      cat: 'sku',
      price: 'cost',
      req: true,
      w: 2,
      hint: 'На все комплекты вместе',
      fixed: isDone,
    },
    { k: 'st', l: 'Статус', t: 'select', opts: KIT_ST, ro: true },
    { k: 'goods', ...MOVED },
  ],

  cols: [
    { k: 'n', w: 300, r: (r) => named(lead(r, 30), r.n, `${r.kind} · ${r.id}`) },
    { k: 'qty', l: 'Кол-во', num: true },
    'wh',
    'date',
    'st',
  ],

  status: {
    k: 'st',
    hideField: true,
    next: {},
    // A shortfall replaces the success text, so the user isn't told that all went well when part
    // of the components was missing.
    after(r, _, __, quiet) {
      if (isDone(r) && !quiet) tellPosted(r, isTakenApart(r), SUCCESS[r.kind]);
    },
  },
  acts: [
    {
      l: 'Выполнить',
      icon: 'layers',
      cls: 'pri',
      primary: true,
      when: (r) => !isDone(r),
      // The lines are passed on as they stand, without multiplying by qty, because they hold the
      // amounts for all kits together. If none of the goods can be moved, post only shows a
      // warning and the document stays open.
      run: (r) => post('kit', r, isTakenApart(r)),
    },
  ],

  // Counts r.goods, what was really moved, rather than the lines that were asked for. If 100 were
  // wanted and 86 were there, assembling is recorded as 86 going out. Until the document is done
  // there are no movements.
  adds: (r) => (isDone(r) ? moves(r.goods, isTakenApart(r) ? 1 : -1, `${r.kind} ${r.id}`) : []),

  overview: (r) => undoneNote(r, isTakenApart(r)),

  began: 'date',
  ev: 'ops',
  anew: ['date'],
  file: 'комплекты',
});
