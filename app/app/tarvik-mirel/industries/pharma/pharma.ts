/*
 * Registers the pharmacy module: a batch of medicine as a record, with key figures, a stock chart,
 * a hint and a tab for the sale counter. The status of a batch isn't entered by people but follows
 * from its expiry date, and the tones and the write-off action go by the same expiryOf. The
 * counter comes from counter.ts, which also brings in the handlers for scanning and selling.
 */
import { BATCHES, expiryOf, type MedicineBatch, PH_ST } from '#data';
import { fmtD, fmx, inStatus, late, named } from '#kit';
import { forViewers, lic, whole } from '#records';
import { vmod } from '../engine/vmod.ts';
import { expiryTone } from './stock.ts';
import { writeOff } from './write-off.ts';

// Loaded for its effect alone: it registers the assistant's topic on expired medicines.
late(() => import('./answers.ts'));
const { saleCounter } = late(() => import('./counter.ts'));

/**
 * Makes 'batch' a known record type, so that xRows('batch') and the like give MedicineBatch. The
 * key has to match the type of the entity below.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    batch: MedicineBatch;
  }
}

/**
 * The counter colours its tile by the same expiryTone, so a batch looks equally urgent in both
 * places.
 */
const lead = lic(expiryTone, 'pill');

vmod<MedicineBatch>({
  id: 'pharma',
  about: 'Партии лекарств, сроки годности и маркировка «Честный знак»',
  n: 'Аптека: партии и сроки',
  icon: 'pill',
  createL: 'Партию лекарств',
  kw: 'аптека лекарства партии сроки годности рецепты маркировка',
  listL: 'Партии',
  sub: 'Партии лекарств, сроки годности, маркировка и рецептурный отпуск',
  help: 'Партии лекарств со сроками годности, маркировка в «Честном знаке» (МДЛП), рецептурный отпуск, перемещение партий с истекающим сроком.',

  ent: {
    type: 'batch',
    one: 'Партия',
    many: 'Партии лекарств',
    acc: 'партию',
    forms: ['партия', 'партии', 'партий'],
    icon: 'pill',
    rows: () => BATCHES,
    newId: 'ПТ-',
    tk: 'n',
    sub: ({ ser, exp }) => `Серия ${ser} · годен до ${fmtD(exp)}`,
    lead,
    fields: [
      { k: 'n', l: 'Препарат', req: true, max: 80 },
      { k: 'ser', l: 'Серия', req: true, max: 20 },
      { k: 'exp', l: 'Годен до', t: 'date', req: true },
      {
        k: 'q',
        l: 'Остаток',
        t: 'number',
        unit: 'уп.',
        min: 0,
        def: 0,
        check: whole,
      },
      { k: 'st', l: 'Статус', t: 'select', opts: PH_ST, def: 'ok', ro: true },
    ],
    cols: [
      { k: 'n', w: 240, r: (r) => named(lead(r, 28), r.n, `Серия ${r.ser}`) },
      'exp',
      { k: 'q', l: 'Остаток', num: true, r: ({ q }) => `${fmx(q)} уп.` },
      'st',
    ],
    sort: { k: 'exp', dir: 'asc' },
    acts: [
      {
        l: 'Списать просроченное',
        icon: 'trash',
        cls: 'dangerfill',
        primary: true,
        // The same condition as in expiredStock: once a batch is written off, its quantity is 0
        // and the action goes away, though the record stays.
        when: (r) => expiryOf(r) === 'expired' && r.q > 0,
        run: writeOff,
      },
    ],
    // Time alone can change the status, so it is worked out from the date instead of being trusted
    // as stored. This is also why the field is read-only.
    now: (r) => ({ st: expiryOf(r) }),
    // A copy is the next delivery of the same medicine.
    anew: ['ser', 'exp'],
    dupForm: true,
    file: 'партии_лекарств',
  },

  // The two counts by status rest on st, which now keeps in step with the expiry dates.
  kpis: (rows) => [
    ['Партий', rows.length, 'на складе', 'pill'],
    ['Истекают за 60 дней', inStatus(rows, 'soon'), 'переместите в точки со спросом', 'alert'],
    ['Просрочено', inStatus(rows, 'expired'), 'к списанию', 'trash'],
    ['Маркировка', '100%', 'коды в «Честном знаке»', 'barcode'],
  ],
  mirel: () =>
    'амоксициллин серии А-11872 истекает через 18 дней. В аптеке на Пятницкой его продают втрое быстрее: переместите 40 упаковок.',
  statT: 'Остаток по партиям',
  statS: 'Упаковки',
  // One entry for each batch, so a medicine with two batches appears twice.
  stats: (rows) => rows.map(({ n, q }) => ({ l: n, v: q })),

  work: [['disp', 'Отпуск и сроки', forViewers('batch', saleCounter)]],
});
