import { BANK_STMT, type BankLine, owed } from '#data';
import {
  A,
  btn,
  fmtD,
  html,
  ic,
  inFull,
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
import { can, guard, undoToast, xDelete, xGet, xNew } from '#records';
import { refresh } from '#shell';

/** A line whose posting was reversed or deleted is as open as before. */
const stateOf = ({ st, entry }: BankLine): BankLine['st'] =>
  entry && entry.st !== 'storno' && xGet('jentry', entry.id) === entry ? 'match' : st;

const inState = (state: BankLine['st']): number => BANK_STMT.filter((line) => stateOf(line) === state).length;

export const suggested = (): number => inState('sugg');

export const toMatch = (): number => BANK_STMT.length - inState('match');

function amount({ sum }: BankLine): Markup {
  const text = `${sum > 0 ? '+' : '−'}${inFull(Math.abs(sum))}`;
  return html`<b>${sum > 0 ? signed(sum, text) : text}</b>`;
}

function document(line: BankLine): Markup {
  const { doc, entry } = line;
  const st = stateOf(line);
  if (st === 'match') return pill(doc || entry?.id, 'ok', 'nd');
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
    html`<b>Mirel</b> сопоставил ${inState('match')} из ${BANK_STMT.length} операций со счетами и платёжками.${suggested() > 0 && ` Для ${suggested()} есть предложения — проверьте и подтвердите.`}`,
    'info',
  )}
  ${panel(
    'Выписка СберБизнес и Т-Банк',
    tableHTML(
      [
        { l: 'Дата', r: ({ date }) => fmtD(date, { rel: true }) },
        { l: 'Контрагент и назначение', r: ({ cp, purp }) => nameHTML(cp, purp), cls: 'cut' },
        { l: 'Сумма', r: amount, num: true },
        { l: 'Документ', r: document },
        { l: '', r: action },
      ],
      BANK_STMT,
    ),
    { flush: true },
  )}
</div>`;

const lineOf = ({ dataset: { id } }: HTMLElement): BankLine | undefined => BANK_STMT.find((line) => line.id === id);

/** Books a line as the assistant suggests. An invoice that it covers is paid. */
A.bsOk = (button) => {
  const line = lineOf(button);
  if (!line || stateOf(line) !== 'sugg' || !guard('jentry', 'create')) return;
  const { date, cp, doc } = line;
  const [isIn, sum] = [line.sum > 0, Math.abs(line.sum)];
  const invoice = isIn && doc ? xGet('invoice', doc) : null;
  const isCovered = !!invoice && owed(invoice) > 0 && sum >= owed(invoice);
  const entry = post({
    date,
    desc: `${isIn ? 'Поступление от' : 'Оплата'} ${cp}${doc && ` по ${doc}`}`,
    dt: isIn ? '51' : '60',
    kt: isIn ? (invoice ? '62' : '71') : '51',
    sum,
    src: 'Банк',
    biz: 'all',
    inv: isCovered ? doc : undefined,
  });
  line.entry = entry;
  refresh();
  undoToast(`Операция разнесена, проводка ${entry.id}${isCovered ? `. Счёт ${doc} отмечен оплаченным` : ''}`, () => {
    xDelete('jentry', entry.id, { quiet: true });
    refresh();
    toast('Изменения отменены', 'info');
  });
};

/** Opens the form of an entry for a line of which nothing is known. */
A.bsNew = (button) => {
  const line = lineOf(button);
  if (!line || stateOf(line) !== 'new') return;
  const { date, purp, sum } = line;
  const [dt, kt] = sum > 0 ? ['51', '90.01'] : ['26', '51'];
  xNew(
    'jentry',
    { date, desc: purp, sum: Math.abs(sum), dt, kt, src: 'Банк' },
    {
      single: true,
      after({ id }) {
        line.entry = xGet('jentry', id)!;
        refresh();
      },
    },
  );
};
