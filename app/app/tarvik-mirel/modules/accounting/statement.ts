import { BANK_STMT, type BankLine, owed } from '#data';
import {
  A,
  btn,
  fmtD,
  html,
  ic,
  type Markup,
  money,
  nameHTML,
  note,
  panel,
  pill,
  signed,
  tableHTML,
  toast,
} from '#kit';
import { post } from '#record-types/accounting/posting.ts';
import { can, guard, xGet, xNew, xUpdate } from '#records';
import { refresh } from '#shell';

export const toMatch = (): BankLine[] => BANK_STMT.filter(({ st }) => st !== 'match');

export const suggested = (): number => BANK_STMT.filter(({ st }) => st === 'sugg').length;

function amount({ sum }: BankLine): Markup {
  const text = `${sum > 0 ? '+' : '−'}${money(Math.abs(sum), { full: true })}`;
  return html`<b>${sum > 0 ? signed(sum, text) : text}</b>`;
}

function document({ st, doc }: BankLine): Markup {
  if (st === 'match') return pill(doc, 'ok', 'nd');
  if (st === 'sugg') return pill(`Похоже: ${doc || 'наличные курьеров'}`, 'warn', 'nd');
  return html`<span class="muted">не найден</span>`;
}

function action({ id, st, cp }: BankLine): Markup | false {
  if (st === 'match') return ic('check');
  const use = { data: { id, once: 1 }, about: cp };
  return (
    can('jentry', 'create') &&
    (st === 'sugg'
      ? btn('Подтвердить', { cls: 'sm pri', a: 'bsOk', ...use })
      : btn('Создать проводку', { cls: 'sm', a: 'bsNew', ...use }))
  );
}

export const statement = (lines: readonly BankLine[]): Markup => html`<div class="stack">
  ${note(
    'spark',
    html`<b>Mirel</b> сопоставил ${lines.length - toMatch().length} из ${lines.length} операций со счетами и платёжками. Для ${suggested()} есть предложения — проверьте и подтвердите.`,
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
      lines,
    ),
    { flush: true },
  )}
</div>`;

const lineOf = ({ dataset: { id } }: HTMLElement): BankLine | undefined => BANK_STMT.find((line) => line.id === id);

/** Books a line as the assistant suggests. An invoice that it covers is paid. */
A.bsOk = (button) => {
  const line = lineOf(button);
  if (line?.st !== 'sugg' || !guard('jentry', 'create')) return;
  const { date, cp, doc } = line;
  const [isIn, sum] = [line.sum > 0, Math.abs(line.sum)];
  const invoice = doc ? xGet('invoice', doc) : null;
  const entry = post({
    date,
    desc: `${isIn ? 'Поступление от' : 'Оплата'} ${cp}${doc && ` по ${doc}`}`,
    dt: isIn ? '51' : '60',
    kt: isIn ? (invoice ? '62' : '71') : '51',
    sum,
    src: 'Банк',
    biz: 'all',
  });
  line.st = 'match';
  line.doc ||= entry.id;
  const isCovered = isIn && invoice && owed(invoice) > 0 && sum >= owed(invoice);
  if (isCovered) xUpdate('invoice', doc, { st: 'paid', payDay: date, payNow: sum });
  refresh();
  toast(`Операция разнесена, проводка ${entry.id}${isCovered ? `. Счёт ${doc} отмечен оплаченным` : ''}`);
};

/** Opens the form of an entry for a line of which nothing is known. */
A.bsNew = (button) => {
  const line = lineOf(button);
  if (line?.st !== 'new') return;
  const { date, purp, sum } = line;
  const [dt, kt] = sum > 0 ? ['51', '90.01'] : ['26', '51'];
  xNew(
    'jentry',
    { date, desc: purp, sum: Math.abs(sum), dt, kt, src: 'Банк' },
    {
      single: true,
      after({ id }) {
        line.st = 'match';
        line.doc = String(id);
        refresh();
      },
    },
  );
};
