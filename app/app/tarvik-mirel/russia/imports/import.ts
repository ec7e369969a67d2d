/*
 * Describes imports from the EAEU to the record system and carries each through its paperwork. On
 * saving, prep() works out the sum and the VAT from the lines; send() then files the statement, a
 * delayed accept() stamps it for the tax service, report() files the statistical form, and payVat
 * from the neighbouring module pays the tax. These strands move independently in zv, stat and pay.
 * Running ent() at load makes the type known.
 */
import {
  type Import,
  type ImportLine,
  RUFX,
  RUIMP,
  RUIMP_PAY,
  RUIMP_STAT,
  RUIMP_ZV,
  ruOrg,
  ruOrgN,
  TAX,
  xLinesNet,
} from '#data';
import {
  addDays,
  dateStr,
  dDiff,
  dStore,
  fmtD,
  html,
  monthDay,
  named,
  parseRu,
  pill,
  RUB,
  RUBS,
  toast,
  today0,
} from '#kit';
import { ent, lic, xEnter, xUpdate } from '#records';
import { isPaidHere, owesVat, payVat } from './vat-payment.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    ruimp: Import;
  }
}

/** Until when the VAT has to be paid and the statement to be sent. Weekends don't put it off. */
export function ruVatDue({ date }: Import): string {
  // Goods accepted on 5 March are due on 20 April: one month on, day 20. A date that can't be
  // parsed gives 20 days from today instead, so callers get a deadline in either case.
  const accepted = parseRu(date);
  return dStore(accepted ? monthDay(accepted, 1, 20) : addDays(today0(), 20));
}

/** The lines of goods whose batches the state traces. */
export const tracedLines = ({ lines }: Import): ImportLine[] => lines.filter(({ rnpt }) => rnpt);

/** Whether nothing is left to do by the deadline. */
const isDone = ({ zv, pay }: Import): boolean => zv !== 'draft' && pay === 'paid';

/**
 * Stricter than isDone: a statement that is sent but not yet accepted ends the deadline, while the
 * icon keeps its warning until the tax service has answered.
 */
const lead = lic<Import>(({ zv, pay }) => (zv === 'accepted' && pay === 'paid' ? 'ok' : 'warn'), 'truck');

/** The contract under which a company imports, unless somebody names another one. */
const contractOf = (org: string): string => RUFX.find((r) => r.org === org)?.id ?? '';

ent<Import>({
  type: 'ruimp',
  one: 'Импорт из ЕАЭС',
  acc: 'импорт',
  many: 'Импорт из ЕАЭС',
  forms: ['поставка', 'поставки', 'поставок'],
  g: 'm',
  nw: 'Новый импорт из ЕАЭС',
  icon: 'truck',
  route: 'ru',
  tab: 'eaeu',

  rows: () => RUIMP,
  newId: 'ИМ-',
  title: ({ id, sup }) => `${id}, ${sup}`,
  sub: ({ org, sum, vat }) => `${ruOrgN(org)} · ${RUBS(sum)} · НДС ${RUBS(vat)}`,
  lead,

  fields: [
    { k: 'sup', l: 'Поставщик из ЕАЭС', req: true, max: 80 },
    {
      k: 'org',
      l: 'Импортёр',
      t: 'ref',
      ref: 'rulegal',
      req: true,
      def: () => ruOrg().id,
      // A change of importer replaces the contract too, because the filter on fx admits only
      // contracts of the same company. A company without one gets an empty reference.
      brings: (org) => ({ fx: contractOf(org) }),
    },
    {
      k: 'fx',
      l: 'Валютный контракт',
      t: 'ref',
      ref: 'rufx',
      def: ({ org }) => contractOf(org),
      filter: ({ org }: { org: string }, r) => org === r.org,
    },
    { k: 'date', l: 'Товары приняты к учёту', t: 'date', def: () => dateStr(0) },
    { k: 'lines', l: 'Товары', t: 'lines', price: 'net', req: true, w: 2, fixed: isPaidHere },
    { k: 'sum', l: 'Стоимость, ₽', t: 'number', calc: true, fmt: RUB },
    { k: 'vat', l: 'НДС при ввозе, ₽', t: 'number', calc: true, fmt: (vat, r) => `${RUB(vat)} (${rateOf(r)}%)` },
    { k: 'zv', l: 'Заявление о ввозе', t: 'select', opts: RUIMP_ZV, def: 'draft' },
    { k: 'stat', l: 'Статистическая форма', t: 'select', opts: RUIMP_STAT, def: 'due' },
    { k: 'pay', l: 'НДС уплачен', t: 'select', opts: RUIMP_PAY, def: 'due', fixed: isPaidHere },
    { k: 'enp', l: 'Платёж', t: 'ref', ref: 'payment', ro: true, when: (r) => !!r.enp },
  ],

  searchPh: 'Номер, поставщик или товар',
  cols: [
    {
      k: 'id',
      l: 'Поставка',
      w: 220,
      r: (r) => named(lead(r, 28), r.sup, `${r.id} · ${fmtD(r.date)} · ${ruOrgN(r.org)}`),
    },
    { k: 'sum', l: 'Стоимость', w: 88, num: true, r: ({ sum }) => RUBS(sum) },
    {
      k: 'vat',
      // A getter, so that the heading follows the current rate instead of keeping the one at load.
      // The amounts below it use the rate of their own acceptance date and may differ from it.
      get l() {
        return `НДС ${TAX.ru().vat}%`;
      },
      w: 84,
      num: true,
      r: ({ vat }) => RUBS(vat),
    },
    {
      k: 'due',
      l: 'Срок НДС и заявления',
      w: 148,
      r: (r) => (isDone(r) ? html`<span class="muted">исполнено</span>` : fmtD(ruVatDue(r), { rel: true })),
      // Finished imports sort as infinitely far off, behind those that still have a deadline. The
      // others sort by days, not by the text in the cell.
      sv: (r) => (isDone(r) ? Infinity : dDiff(ruVatDue(r))!),
    },
    {
      k: 'traced',
      l: 'Прослеживаемые',
      w: 116,
      r: (r) => (tracedLines(r).length ? html`${pill(tracedLines(r).length, 'info', 'nd')} с РНПТ` : '—'),
      sv: (r) => tracedLines(r).length,
    },
    { k: 'zv', w: 152 },
    { k: 'stat', l: 'Статформа', w: 128 },
    { k: 'pay', w: 100 },
  ],

  status: { k: 'zv' },
  acts: [
    {
      l: 'Отправить заявление о ввозе',
      icon: 'send',
      cls: 'pri',
      primary: true,
      when: ({ zv }) => zv === 'draft',
      run: send,
    },
    { l: 'Подать статформу', icon: 'file', when: ({ stat }) => stat === 'due', run: report },
    { l: 'Уплатить НДС через ЕНП', icon: 'coins', makes: 'payment', when: owesVat, run: payVat },
  ],

  // Keeps the calculated fields in step with the lines and the date. The VAT is worked out anew
  // each time, so a changed acceptance date alone can change it through rateOf.
  prep(r, _, changes) {
    // Present only if the lines were edited. Its `from` holds the earlier lines, the one place
    // from which batch numbers missing in the new ones can be taken.
    const lines = changes.find(({ k }) => k === 'lines');
    if (lines) {
      r.lines = withBatches(r.lines, lines.from as ImportLine[]);
      // The change entry has to show the lines as they are stored, including the batch numbers
      // just put back.
      lines.to = r.lines;
    }
    // The sum comes first because the VAT is taken from it.
    r.sum = xLinesNet(r.lines);
    r.vat = TAX.vatOn(r.sum, rateOf(r));
  },
  later: { accept: { ms: 2500, when: ({ zv }) => zv === 'sent', run: accept } },
  vatOf: rateOf,

  began: 'date',
  anew: ['date', 'stat', 'pay'],
  // The goods of another delivery are another batch.
  dup(copy) {
    // Leaves out rnpt and copies the remaining fields into new objects, so the original's lines
    // keep their numbers.
    copy.lines = copy.lines.map(({ rnpt, ...line }) => line);
  },
  file: 'импорт из ЕАЭС',
});

/** The VAT rate of the day on which the goods were accepted. */
function rateOf({ date }: Import): number {
  // Taken from the acceptance date and not from today, so an old import keeps its rate when the
  // current one changes.
  return TAX.ru(date).vat;
}

/** The lines as somebody has entered them, with the batch numbers that the same goods had before. */
const withBatches = (lines: ImportLine[], before: ImportLine[] = []): ImportLine[] =>
  lines.map((line) => {
    // A number on the line itself wins; otherwise the first earlier line with the same n lends its
    // own. If "Сироп" had number X and is entered again without one, it gets X back, while a
    // renamed line gets none. A new record has no earlier lines, hence the empty default.
    const rnpt = line.rnpt ?? before.find(({ n }) => n === line.n)?.rnpt;
    return rnpt ? { ...line, rnpt } : line;
  });

/**
 * Setting 'sent' withdraws the button, which needs a draft, and meets the condition under which
 * accept() runs 2.5 seconds later.
 */
function send({ id }: Import): void {
  const said = 'Заявление о ввозе товаров и декларация по косвенным налогам отправлены в ФНС';
  xEnter('ruimp', id, { zv: 'sent' }, () => said);
}

function accept({ id }: Import): void {
  // Written in the name of the tax service, since no user takes this step.
  xUpdate('ruimp', id, { zv: 'accepted' }, { who: 'ФНС' });
  toast(`ФНС поставила отметку на заявлении ${id}`);
}

/**
 * The form has no part in isDone, so the deadline column can read as fulfilled while the form is
 * still due.
 */
function report({ id }: Import): void {
  const said = 'Статистическая форма учёта перемещения товаров подана в ФТС';
  xEnter('ruimp', id, { stat: 'sent' }, () => said);
}
