/*
 * Registers documents with `ent`: their form, table, views, numbering and actions, all over the
 * shared `DOCS` list. The status ties these together, since it colours the tile, fills the views
 * and decides which actions are offered. Sending for signature is a plain move to `review`,
 * whereas signing opens the dialog of `signDoc`, which sets `signed` itself after the PIN has been
 * accepted.
 */
import { DOC_ST, DOCS, type Doc } from '#data';
import { dateStr, type Markup, named, type Tone, tile } from '#kit';
import { ent, saveFile, unused } from '#records';
import { docPaper } from '../printing/register-document.ts';
import { signDoc } from './signing.ts';

/** The types of documents, each with the beginning of its numbers. */
const TYPES: Record<string, string | undefined> = {
  Договор: 'ДГ-',
  Акт: 'АКТ-',
  УПД: 'УПД-',
  'Доп. соглашение': 'ДС-',
  Доверенность: 'ДВ-',
  Накладная: 'Д-',
};

/** The types that a document may be of, and its own where that is another one. */
const docTOpts = ({ type }: Doc): string[] => [...new Set([...Object.keys(TYPES), type])].filter(Boolean);

/**
 * Statuses that are missing here get the `mute` tone in `lead`.
 */
const TONE: Partial<Record<Doc['st'], Tone>> = { signed: 'ok', sign: 'warn' };

const lead = (r: Doc, size: number): Markup => tile(r.type === 'УПД' ? 'receipt' : 'file', TONE[r.st] ?? 'mute', size);

ent<Doc>({
  type: 'doc',
  one: 'Документ',
  many: 'Документы',
  forms: ['документ', 'документа', 'документов'],
  g: 'm',
  icon: 'file',
  route: 'finance',
  tab: 'docs',
  source: 'Документы и почта',

  rows: () => DOCS,
  // The count runs over documents of all types, so numbers within one type have gaps: with 15
  // documents in the list, a new act asks for АКТ-135. A type without a prefix falls back to 'Д-'.
  // The length alone can repeat after a removal, which is why the number goes through `unused`.
  newId: (r) => unused(`${TYPES[r.type] ?? 'Д-'}${120 + DOCS.length}`),
  tk: 'n',
  sub: (r) => `${r.id} · ${r.cp}`,
  lead,

  fields: [
    { k: 'n', l: 'Название', req: true, max: 140, w: 2 },
    { k: 'type', l: 'Тип', t: 'select', opts: docTOpts, def: 'Договор', req: true },
    { k: 'cp', l: 'Контрагент', t: 'ref', ref: 'company', vkey: 'n', create: true, req: true },
    { k: 'sum', l: 'Сумма', t: 'money', min: 0 },
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0) },
    { k: 'st', l: 'Статус', t: 'select', opts: DOC_ST, def: 'draft' },
  ],

  cols: [{ k: 'n', r: (r) => named(lead(r, 30), r.n, `${r.id}, ${r.type}`) }, 'cp', { k: 'st', w: 168 }, 'sum', 'date'],
  sort: { k: 'date', dir: 'desc' },
  views: [
    { id: 'sign', l: 'Ждут подписи', icon: 'signature', f: (r) => r.st === 'sign' },
    { id: 'rev', l: 'На согласовании', f: (r) => r.st === 'review' },
  ],

  status: { k: 'st' },
  acts: [
    {
      l: 'Подписать ЭЦП',
      icon: 'signature',
      cls: 'pri',
      primary: true,
      // A draft can be signed at once, without passing through `review`.
      when: (r) => ['sign', 'review', 'draft'].includes(r.st),
      run: signDoc,
    },
    {
      l: 'Отправить на подпись',
      icon: 'send',
      primary: true,
      when: (r) => r.st === 'draft',
      to: 'review',
    },
    { l: 'Скачать', icon: 'download', perm: 'view', run: (r) => saveFile(`${r.id}.html`, docPaper(r)) },
  ],

  began: 'date',
  files: [(r) => `${r.id}.pdf`],
  anew: ['date'],
  file: 'документы',
});
