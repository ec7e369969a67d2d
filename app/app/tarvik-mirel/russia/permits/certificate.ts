/*
 * Describes certificates and declarations of conformity to the record system. The stored status
 * says only whether the register lists a document as valid or stopped; what users see comes from
 * certSt. isBarred, shared with the certificates tab, picks out those that block sales. Its one
 * action, lookUp(), notes the day of the check and reports the result in a toast.
 */
import { CERT_KINDS, CERT_ST, type Certificate, RUCERT } from '#data';
import { dateStr, fmtD, html, named, pillOf, toast } from '#kit';
import { certSt, isBarred } from '#record-types/stock/certificates.ts';
import { isOver } from '#record-types/today.ts';
import { ent, lic, xUpdate } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    rucert: Certificate;
  }
}

/**
 * Finds the row of CERT_ST for the computed status, not for the stored st. The assertion needs a
 * row there for each status that certSt can return; a new status without one would break the icon
 * and the sorting.
 */
const state = (r: Certificate) => CERT_ST.find(([st]) => st === certSt(r))!;
/**
 * The third element of the row is its tone.
 */
const lead = lic<Certificate>((r) => state(r)[2]!, 'award');

ent<Certificate>({
  type: 'rucert',
  one: 'Документ о соответствии',
  acc: 'документ',
  many: 'Сертификаты и декларации',
  forms: ['документ', 'документа', 'документов'],
  g: 'm',
  nw: 'Новый сертификат или декларация',
  icon: 'award',
  route: 'ru',
  tab: 'certs',

  rows: () => RUCERT,
  newId: 'ДС-00',
  tk: 'n',
  sub: ({ kind, num }) => `${kind} · ${num}`,
  lead,

  fields: [
    { k: 'n', l: 'Товар или группа', req: true, max: 80 },
    { k: 'kind', l: 'Вид', t: 'select', opts: CERT_KINDS, def: CERT_KINDS[0] },
    { k: 'num', l: 'Номер', req: true, max: 40 },
    { k: 'to', l: 'Действует до', t: 'date', req: true, due: true, doneIf: (r) => certSt(r) === 'replaced' },
    { k: 'chk', l: 'Проверен в реестре', t: 'date', ro: true },
    {
      k: 'st',
      l: 'Статус в реестре',
      t: 'select',
      opts: [
        ['valid', 'Действует', 'ok'],
        ['stopped', 'Прекращён', 'err'],
      ],
      def: 'valid',
      // Ignores the stored value and shows the computed status, so a document stored as valid can
      // still appear as expiring.
      fmt: (_, r) => pillOf(CERT_ST, certSt(r)),
      col: false,
      grp: false,
    },
  ],

  searchPh: 'Товар или номер документа',
  cols: [
    { k: 'n', l: 'Товар', w: 288, r: (r) => named(lead(r, 28), r.n, r.kind) },
    { k: 'num', w: 248, r: ({ num }) => html`<span class="num">${num}</span>` },
    'to',
    {
      k: 'state',
      l: 'Состояние',
      w: 272,
      state: true,
      r: (r) => pillOf(CERT_ST, certSt(r)),
      // Sorts by position in CERT_ST, so the order of that list decides, not the wording. indexOf
      // works because state() returns the very element of the list.
      sv: (r) => CERT_ST.indexOf(state(r)),
    },
    'chk',
  ],
  views: [
    { id: 'barred', l: 'Продажа заблокирована', icon: 'ban', f: isBarred },
    { id: 'soon', l: 'Истекают', f: (r) => certSt(r) === 'soon' },
  ],

  acts: [{ l: 'Проверить в реестре Росаккредитации', icon: 'search', primary: true, run: lookUp }],

  anew: ['num', 'to', 'st'],
  // The next document is for the same goods.
  dup(copy, { n }) {
    copy.n = n;
  },
  file: 'сертификаты',
});

function lookUp(r: Certificate): void {
  // The day is noted whatever the outcome, as it tells when somebody looked and not what was
  // found.
  xUpdate('rucert', r.id, { chk: dateStr(0) }, { quiet: true });
  // Being stopped takes precedence over the date. A document stored as valid whose `to` has passed
  // gives "закончилось" with that day; one still running gives false, which leads to the plain
  // message below.
  const over = r.st === 'stopped' ? 'прекращено' : isOver(r.to) && `закончилось ${fmtD(r.to)}`;
  if (!over) toast(`${r.num}: действует до ${fmtD(r.to)}`);
  else toast(`${r.num}: действие ${over}${isBarred(r) ? ' — товар снят с продажи на кассах и в B2B' : ''}`, 'warn');
}
