/*
 * Shows the personal income tax on a yearly income, band by band, and counts it again when the
 * amount is edited. The income lives in a variable of this module: the input handler stores a
 * valid amount and calls `refresh`, and `calculator` reads it while drawing.
 */
import { scale } from '#assistant/context/taxes.ts';
import { TAX } from '#data';
import {
  A,
  eachUser,
  field,
  fmtInt,
  html,
  inp,
  type Markup,
  note,
  panel,
  parseMoney,
  RUB,
  tableHTML,
  validate,
} from '#kit';
import { refresh } from '#shell';

/** What an employee earns in a year, in roubles. */
let income: number;
// Sets the starting amount through `eachUser`, so that it is tied to a user and not just to the
// module's loading.
eachUser(() => {
  income = 3_600_000;
});

export function calculator(): Markup {
  const { t, parts } = TAX.ruNdfl(income);
  // `data-ch` names the handler, so it must match the key under `A` below.
  const use = html`inputmode="decimal" autocomplete="off" data-ch="ruNdflIn"`;
  return panel(
    'Калькулятор НДФЛ: прогрессивная шкала',
    html`<div class="stack">
      ${field('Доход сотрудника за год, ₽', inp('ruIncome', '0', fmtInt(income), 'text', use))}
      ${tableHTML(
        [
          { l: 'Ставка', r: ([rate]) => `${rate}%` },
          { l: 'Часть дохода', r: ([, part]) => RUB(part), num: true },
          { l: 'Налог', r: ([, , tax]) => RUB(tax), num: true },
        ],
        parts,
      )}
      <div class="ends"><span>НДФЛ за год</span><b class="num">${RUB(t)}</b></div>
      ${note('info', `${scale(TAX.ru()).replace(/\s₽/g, '')}. Граждане ЕАЭС платят по этой же шкале с первого дня работы.`)}
    </div>`,
  );
}

A.ruNdflIn = (input: HTMLInputElement) => {
  // An empty field counts as 0; anything that does not come out as a safe integer from 0 up is
  // refused.
  const typed = input.value.trim() ? Math.round(parseMoney(input.value)) : 0;
  const isRight = Number.isSafeInteger(typed) && typed >= 0;
  const place = input.parentElement!;
  validate(place, [[input.id, 'Введите сумму, например 3,6 млн', () => isRight]]);
  // What is wrong stays there to be mended, whatever else changes on the screen.
  place.toggleAttribute('data-busy', !isRight);
  // Leaves `income` alone, so the table keeps the last valid amount.
  if (!isRight) return;
  income = typed;
  input.value = fmtInt(income);
  refresh();
};
