/*
 * Registers the electronic document as a record type: its form, list, saved views, status steps
 * and actions. Small predicates over a row's state and direction decide which fields lock, which
 * views match and which actions show. The status field is read-only in the form; the step table
 * moves a document from sent to dlv to need, or from clar back to need, and signing, rejecting,
 * resending and annulling go through the functions of actions.ts. It exports nothing: importing it
 * for the call to ent is what makes the type known.
 */
import { counterparties, EDO_OPERATORS, EDOC_KINDS, EDOC_ST, EDOCS, type EDocument, isToSign } from '#data';
import { dateStr, fmtD, money, named, type Tone } from '#kit';
import { ent, lic } from '#records';
import { annul, askAgain, reject, resend, saleResent, sign } from './actions.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    /**
     * The key has to equal the type name given to ent below, since it ties that name to the shape
     * of its rows.
     */
    edoc: EDocument;
  }
}

/**
 * Partial on purpose of the lookup in lead: a state without an entry, such as sent or annul, gets
 * the tone 'acc', and a new state compiles without being added here.
 */
const TONE: Partial<Record<EDocument['st'], Tone>> = { need: 'warn', clar: 'warn', rej: 'err', signed: 'ok' };

const lead = lic<EDocument>(
  ({ st }) => TONE[st] ?? 'acc',
  ({ dir }) => (dir === 'in' ? 'inbox' : 'send'),
);

/**
 * Ignores the direction, so an outgoing document in need can be signed or rejected too; asking for
 * clarification adds the check for incoming itself.
 */
const waits = ({ st }: EDocument): boolean => st === 'need';

const isIncoming = ({ dir }: EDocument): boolean => dir === 'in';

/** What both sides have signed stays as it is. */
const fixed = ({ st }: EDocument): boolean => st === 'signed' || st === 'annul';

ent<EDocument>({
  type: 'edoc',
  one: 'Документ ЭДО',
  many: 'Документы ЭДО',
  acc: 'документ',
  forms: ['документ', 'документа', 'документов'],
  g: 'm',
  nw: 'Новый документ ЭДО',
  icon: 'signature',
  route: 'gov',
  tab: 'edo',
  noImport: true,

  rows: () => EDOCS,
  newId: 'ЭД-',
  title: ({ kind, cp }) => `${kind}, ${cp}`,
  // A false part is filtered out before joining, so a partner outside KZ leaves no dangling
  // separator. With jur 'KZ' the line has four parts, otherwise three.
  sub: ({ dir, op, date, jur }) =>
    [dir === 'in' ? 'Входящий' : 'Исходящий', op, fmtD(date, { rel: true }), jur === 'KZ' && 'партнёр в Казахстане']
      .filter(Boolean)
      .join(' · '),
  lead,
  blank: { why: '', st: 'sent' },

  fields: [
    {
      k: 'dir',
      l: 'Направление',
      t: 'select',
      seg: true,
      opts: [
        ['out', 'Исходящий', 'info'],
        ['in', 'Входящий', 'acc'],
      ],
      def: 'out',
      fixed,
    },
    { k: 'kind', l: 'Документ', t: 'select', opts: EDOC_KINDS, def: 'Акт сверки', fixed },
    {
      k: 'cp',
      l: 'Контрагент',
      t: 'select',
      opts: counterparties,
      ref: 'company',
      orRef: 'supplier',
      vkey: 'n',
      req: true,
      fixed,
    },
    { k: 'sum', l: 'Сумма', t: 'money', min: 0, def: 0, sum: false, fmt: (sum) => (sum ? money(sum) : '—'), fixed },
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0), fixed },
    { k: 'op', l: 'Оператор', t: 'select', opts: EDO_OPERATORS, def: 'Контур.Диадок', fixed },
    { k: 'ref', l: 'Основание', max: 20, fixed },
    {
      k: 'jur',
      l: 'Страна',
      t: 'select',
      seg: true,
      opts: [
        ['RU', 'Россия'],
        ['KZ', 'Казахстан (партнёр)'],
      ],
      def: 'RU',
      fixed,
    },
    { k: 'why', l: 'Комментарий контрагента', ro: true, when: ({ why }) => !!why },
    { k: 'st', l: 'Статус', t: 'select', opts: EDOC_ST, def: 'sent', ro: true },
  ],

  searchPh: 'Документ, контрагент или номер',
  cols: [
    { k: 'id', l: 'Документ', w: 320, r: (r) => named(lead(r, 28), r.kind, `${r.cp} · ${r.id}`) },
    'op',
    'date',
    'sum',
    'st',
  ],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'wait', l: 'Ждут подписи', icon: 'signature', f: isToSign },
    { id: 'in', l: 'Входящие', f: isIncoming },
    { id: 'out', l: 'Исходящие', f: (r) => !isIncoming(r) },
    { id: 'rej', l: 'Отклонённые', f: ({ st }) => st === 'rej' },
  ],

  status: {
    k: 'st',
    hideField: true,
    // The rest tells the counterparty something, which is for the actions to do.
    next: { sent: ['dlv'], dlv: ['need'], clar: ['need'] },
    after: saleResent,
  },
  acts: [
    { l: 'Подписать', icon: 'signature', cls: 'pri', primary: true, when: waits, run: sign },
    { l: 'Отклонить', icon: 'x', when: waits, run: reject },
    { l: 'Запросить уточнение', icon: 'msg', when: (r) => waits(r) && isIncoming(r), run: askAgain },
    {
      l: 'Отправить исправленный',
      icon: 'send',
      primary: true,
      // A rejected incoming document gets no action here, because the other actions need the state
      // need or signed.
      when: (r) => r.st === 'rej' && !isIncoming(r),
      run: resend,
    },
    { l: 'Аннулировать', icon: 'ban', danger: true, when: ({ st }) => st === 'signed', run: annul },
  ],

  ev: 'ops',
  began: 'date',
  anew: ['date'],
  file: 'эдо',
});
