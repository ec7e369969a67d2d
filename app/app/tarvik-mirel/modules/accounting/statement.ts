import { BANK_STMT, type BankLine, INV_ST, type Invoice, JOURNAL, type JournalEntry, owed } from '#data';
import {
  A,
  btn,
  dDiff,
  fmtD,
  html,
  ic,
  inFull,
  labelOf,
  type Markup,
  nameHTML,
  note,
  panel,
  pill,
  signed,
  tableHTML,
  toast,
} from '#kit';
import { post } from '#record-types/accounting/posting.ts';
import { marked, unmark } from '#record-types/finance/invoice-paid.ts';
import { can, guard, inTrash, undoToast, xDelete, xGet, xNew, xUpdate } from '#records';
import { refresh } from '#shell';

/** The posting of a line. One that was reversed or deleted leaves it as open as before. */
const entryOf = ({ id }: BankLine): JournalEntry | undefined =>
  JOURNAL.find(({ line, st }) => line === id && st !== 'storno');

/** A booked line keeps its day, as its entry does. */
const dayOf = (line: BankLine): string => entryOf(line)?.date ?? line.date;

const stateOf = (line: BankLine): BankLine['st'] => (entryOf(line) ? 'match' : line.st);

const inState = (state: BankLine['st']): number => BANK_STMT.filter((line) => stateOf(line) === state).length;

export const suggestedMatches = (): number => inState('sugg');

export const toMatch = (): number => BANK_STMT.length - inState('match');

function amount({ sum }: BankLine): Markup {
  const text = `${sum > 0 ? '+' : '−'}${inFull(Math.abs(sum))}`;
  return html`<b>${sum > 0 ? signed(sum, text) : text}</b>`;
}

function document(line: BankLine): Markup {
  const { doc } = line;
  const st = stateOf(line);
  if (st === 'match') return pill(doc || entryOf(line)?.id, 'ok', 'nd');
  if (st === 'sugg') return pill(`Похоже: ${doc || 'наличные курьеров'}`, 'warn', 'nd');
  return html`<span class="muted">не найден</span>`;
}

function action(line: BankLine): Markup | false {
  const { id, cp } = line;
  const st = stateOf(line);
  if (st === 'match') return ic('check');
  const use = { data: { id, once: 1 }, about: cp };
  return (
    can('jentry', 'create') &&
    (st === 'sugg'
      ? btn('Подтвердить', { cls: 'sm pri', a: 'bsOk', ...use })
      : btn('Создать проводку', { cls: 'sm', a: 'bsNew', ...use }))
  );
}

export const statement = (): Markup => html`<div class="stack">
  ${note(
    'spark',
    html`<b>Mirel</b> сопоставил ${inState('match')} из ${BANK_STMT.length} операций со счетами и платёжками.${suggestedMatches() > 0 && ` Для ${suggestedMatches()} есть предложения — проверьте и подтвердите.`}`,
    'info',
  )}
  ${panel(
    'Выписка СберБизнес и Т-Банк',
    tableHTML(
      [
        { l: 'Дата', r: (line) => fmtD(dayOf(line), { rel: true }) },
        { l: 'Контрагент и назначение', r: ({ cp, purp }) => nameHTML(cp, purp), cls: 'cut' },
        { l: 'Сумма', r: amount, num: true },
        { l: 'Документ', r: document },
        { l: '', r: action },
      ],
      BANK_STMT.toSorted((a, b) => dDiff(dayOf(b))! - dDiff(dayOf(a))!),
    ),
    { flush: true },
  )}
</div>`;

const lineOf = ({ dataset: { id } }: HTMLElement): BankLine | undefined => BANK_STMT.find((line) => line.id === id);

/** Whether it is the money that somebody has marked as paid before, so that it doesn't count twice. */
const isKnown = (r: Invoice | undefined, sum: number): boolean =>
  !!r && (marked(r) === sum || (r.st === 'paid' && marked(r) > sum));

/** What the payment of an invoice has led to. */
function outcome(r: Invoice | null, isMarked: boolean): string {
  if (!r) return '';
  if (isMarked) return `. В счёте ${r.id} эта оплата уже отмечена`;
  if (r.st === 'paid') return `. Счёт ${r.id} отмечен оплаченным`;
  if (r.st === 'part') return `. Счёт ${r.id} оплачен частично: осталось ${inFull(owed(r))}`;
  return `. Деньги учтены в счёте ${r.id}, его статус: ${labelOf(INV_ST, r.st)}`;
}

/** Books a line as the assistant suggests. Its invoice is paid by it, or a part of that. Returns what has come of it. */
function bookSuggested(line: BankLine): { entry: JournalEntry; told: string; takeBack(): void } {
  const { id, date, cp, doc } = line;
  const [isIn, sum] = [line.sum > 0, Math.abs(line.sum)];
  const inv = isIn && doc ? doc : undefined;
  const invoice = xGet('invoice', inv);
  const deleted = inTrash('invoice', inv)?.r as Invoice | undefined;
  const isMarked = isKnown(invoice ?? deleted, sum);
  const before = invoice?.payAmt;
  if (invoice && isMarked) unmark(invoice, sum);
  const entry = post({
    date,
    desc: `${isIn ? 'Поступление от' : 'Оплата'} ${cp}${doc && ` по ${doc}`}`,
    dt: isIn ? '51' : '60',
    kt: isIn ? (inv ? '62' : '71') : '51',
    sum,
    src: 'Банк',
    biz: 'all',
    inv: isMarked && !invoice ? undefined : inv,
    line: id,
  });
  return {
    entry,
    told: outcome(invoice, isMarked),
    takeBack() {
      xDelete('jentry', entry.id, { quiet: true });
      if (isMarked) xUpdate('invoice', inv, { payAmt: before });
    },
  };
}

A.bsOk = (button) => {
  const line = lineOf(button);
  if (!line || stateOf(line) !== 'sugg' || !guard('jentry', 'create')) return;
  const { entry, told, takeBack } = bookSuggested(line);
  refresh();
  undoToast(`Операция разнесена, проводка ${entry.id}${told}`, () => {
    takeBack();
    refresh();
    toast('Изменения отменены', 'info');
  });
};

/** The entry that a line of which nothing is known usually leads to. */
function usualEntry({ id, date, purp, sum }: BankLine) {
  const [dt, kt] = sum > 0 ? ['51', '90.01'] : ['26', '51'];
  return { date, desc: purp, sum: Math.abs(sum), dt, kt, src: 'Банк', line: id } as const;
}

/** Opens the form of an entry for such a line. */
A.bsNew = (button) => {
  const line = lineOf(button);
  if (line && stateOf(line) === 'new') xNew('jentry', usualEntry(line), { single: true, after: refresh });
};

/** Books all lines that are still open. */
export function bookStatement(): void {
  for (const line of BANK_STMT) {
    const st = stateOf(line);
    if (st === 'sugg') bookSuggested(line);
    if (st === 'new') post({ ...usualEntry(line), biz: 'all' });
  }
}
