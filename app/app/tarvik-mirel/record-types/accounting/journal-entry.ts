/*
 * Keeps the journal of double entries, where a row books one sum to a debit and a credit account.
 * A row moves between draft and posted, and a reversal closes it for good as storno. While posted
 * it also counts as a payment on its invoice through adds, and movePayment carries a changed date
 * over to that invoice. The reversal asks for a reason, books the opposite entry through post and
 * stores its id in back, which noDelete reads to keep both rows in the journal.
 */
import { COA_N, COA_OPTS, JE_ST, JOURNAL, type JournalEntry } from '#data';
import { dateStr, fmtD, html, ic, inFull, type Markup, money, nameHTML, type Piece, S, type Tone, toast } from '#kit';
import { type Change, ent, lic, xAsk, xGet, xUpdate } from '#records';
import { post } from './posting.ts';

/** The most characters that an entry says of itself. */
const LONGEST = 200;

const SOURCES = ['Ручная', 'Банк', 'Касса', 'Склад', 'Зарплата', '1С'];

/**
 * A draft has no tone here, so its icon falls back to mute.
 */
const TONE: Partial<Record<JournalEntry['st'], Tone>> = { posted: 'ok', storno: 'err' };

const account = (number: string): Markup => html`<span class="code" title="${COA_N[number]}">${number}</span>`;

/** A part of an entry, large, in its panel. */
const part = (label: string, value: Piece, about: Piece, cls = ''): Markup =>
  html`<div class="${cls}"><span class="muted">${label}</span><div class="value">${value}</div><span class="muted">${about}</span></div>`;

const side = (label: string, number: string): Markup => part(label, html`<span class="code">${number}</span>`, COA_N[number], 'grow');

ent<JournalEntry>({
  type: 'jentry',
  one: 'Проводка',
  many: 'Журнал проводок',
  acc: 'проводку',
  forms: ['проводка', 'проводки', 'проводок'],
  icon: 'listol',
  route: 'accounting',
  tab: 'journal',

  // One without the other would leave the books and the documents apart.
  noDelete: ({ id, st }) => st === 'storno' || JOURNAL.some(({ back }) => back === id),
  noDeleteMsg: 'Сторнированную проводку и обратную к ней не удаляют',

  rows: () => JOURNAL,
  newId: 'БП-',
  blank: { src: 'Ручная', biz: 'all', st: 'draft' },
  tk: 'desc',
  sub: (r) => `${r.id} · Дт ${r.dt} — Кт ${r.kt} · ${money(r.sum)}`,
  lead: lic((r) => TONE[r.st] ?? 'mute', 'listol'),
  bizK: 'biz',

  fields: [
    { k: 'date', l: 'Дата', t: 'date', req: true, def: () => dateStr(0) },
    { k: 'biz', l: 'Бизнес', t: 'biz', def: () => S.biz },
    { k: 'desc', l: 'Содержание операции', req: true, max: LONGEST, w: 2 },
    { k: 'dt', l: 'Дебет', t: 'select', opts: COA_OPTS, req: true, def: '26' },
    {
      k: 'kt',
      l: 'Кредит',
      t: 'select',
      opts: COA_OPTS,
      req: true,
      def: '60',
      // Compares with the debit chosen in the same row; undefined means no objection. Debit 26
      // with credit 26 is refused, 26 with 60 passes.
      check: (kt, { dt }) => (kt === dt ? 'Дебет и кредит не могут совпадать' : undefined),
    },
    { k: 'sum', l: 'Сумма', t: 'money', req: true, min: 1, fmt: inFull },
    { k: 'src', l: 'Источник', t: 'select', opts: SOURCES, def: 'Ручная' },
    { k: 'st', l: 'Статус', t: 'select', opts: JE_ST, def: 'draft', ro: true },
    { k: 'line', l: 'Строка выписки', uniq: true, inner: true },
  ],

  cols: [
    { k: 'date', w: 136 },
    { k: 'desc', w: 280, r: (r) => nameHTML(r.desc, `${r.id} · ${r.src}`) },
    { k: 'dt', w: 88, r: (r) => account(r.dt) },
    { k: 'kt', w: 88, r: (r) => account(r.kt) },
    'sum',
    'st',
    { k: 'id', l: 'Номер', hide: true },
  ],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'draft', l: 'Черновики', f: (r) => r.st === 'draft' },
    { id: 'bank', l: 'Из банка', f: (r) => r.src === 'Банк' },
  ],

  // A reversed one stays so: its opposite stands in the journal.
  status: { k: 'st', next: { draft: ['posted'], posted: ['draft'], storno: [] } },
  acts: [
    { l: 'Провести', icon: 'check2', cls: 'okfill', primary: true, when: (r) => r.st === 'draft', to: 'posted' },
    { l: 'Сторнировать', icon: 'undo', danger: true, makes: 'jentry', when: (r) => r.st === 'posted', run: reverse },
  ],

  overview: (r) => html`<div class="row">
    ${side('Дебет', r.dt)}${ic('arrowr')}${side('Кредит', r.kt)}
    ${part('Сумма', inFull(r.sum), fmtD(r.date, { rel: true }))}
  </div>`,

  prep(r) {
    // The document that it books may say more.
    r.desc = r.desc.slice(0, LONGEST);
  },
  // Only a posted entry counts towards its invoice: one of 5 000 contributes 5 000 to payAmt,
  // while a draft or a reversed one contributes nothing.
  adds: ({ st, inv, sum }) => (st === 'posted' ? [['invoice', inv, { payAmt: sum }]] : []),
  onUpdate: movePayment,

  ev: 'fin',
  began: 'date',
  anew: ['date'],
  file: 'проводки',
});

/** An invoice was paid on the day that its entry has. */
function movePayment({ inv, date, st }: JournalEntry, changes: readonly Change[]): void {
  // Stays undefined when the update did not touch the date, and then nothing below happens.
  const before = changes.find(({ k }) => k === 'date')?.from;
  // The invoice follows only if its payment day was the old day of this entry. When an entry moves
  // from the 3rd to the 5th, an invoice paid on the 3rd moves along, but one marked as paid on the
  // 4th keeps its day.
  if (before && st === 'posted' && xGet('invoice', inv)?.paid === before) xUpdate('invoice', inv, { paid: date });
}

/** Books the opposite of an entry. Both stay in the journal. */
function reverse({ id, desc }: JournalEntry): void {
  xAsk({
    title: 'Сторнировать проводку?',
    sub: desc,
    text: 'Будет создана обратная проводка на ту же сумму, исходная останется в журнале.',
    danger: true,
    ok: 'Сторнировать',
    fields: [{ k: 'why', l: 'Причина', t: 'textarea', req: true }],
    onOk({ why }) {
      // Read again, because the entry may have been unposted, reversed or deleted while the dialog
      // was open.
      const r = xGet('jentry', id);
      if (r?.st !== 'posted') return toast('Проводка уже не проведена', 'warn');
      const { dt, kt, sum, biz } = r;
      // The accounts change places and the sum stays positive: 1 000 on Дт 26 Кт 60 is offset by 1
      // 000 on Дт 60 Кт 26, dated today rather than on the day of the original.
      const { id: back } = post({ date: dateStr(0), desc: `Сторно ${id}: ${why}`, dt: kt, kt: dt, sum, src: 'Ручная', biz });
      // Has to follow post, since back needs the id of the new entry. With the storno status adds
      // no longer returns the payment, and clearing line gives up a value that is declared uniq.
      xUpdate('jentry', id, { st: 'storno', back, line: undefined });
      toast(`Создана обратная проводка ${back}`);
    },
  });
}
