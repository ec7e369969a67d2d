/*
 * Keeps the journal of medicines handed out and draws it with the VAT of each sale. New sales are
 * stored in kept and laid over the demo data in DISP, which both the table and the check for used
 * prescriptions read. That is why noteSale has to be the way in for a sale.
 */
import { DISP, type Dispensed, TAX } from '#data';
import { fmx, html, inFull, type Markup, money, panel, tableHTML, timeOf } from '#kit';
import { demoValue, layOver } from '#records';

/** What people have sold. */
const kept = demoValue<Dispensed[]>('dispensed', []);
/**
 * Sorted by time with the latest first, whichever of the two sources a sale comes from.
 */
const lay = layOver(DISP, (demo) => [...kept.get(), ...demo].sort((a, b) => b.at - a.at));

export function noteSale(sale: Dispensed): void {
  kept.set([sale, ...kept.get()]);
  // Brings the new sale into DISP. Without this step the table would lack it, and its prescription
  // could be used again.
  lay();
}

/** Whether a medicine was handed out on that prescription already. */
export const isUsed = (prescription: string): boolean =>
  DISP.some(({ rx }) => rx?.toUpperCase() === prescription.toUpperCase());

/** The rate of the VAT on medicines that day, percent. */
const vatOn = (day: Date): number => TAX.ru(day).vatLow;

function about(): string {
  const today = new Date();
  // This is next year. Its rate is looked up for 1 January, and the text mentions it only if it
  // differs from today's.
  const year = today.getFullYear() + 1;
  const [now, next] = [vatOn(today), vatOn(new Date(year, 0, 1))];
  const change = next === now ? '' : `, с ${year} года — ${next}%`;
  return `Каждая продажа выводит коды из оборота в «Честном знаке» (МДЛП). НДС на лекарства — ${now}% (пониженная ставка, п.\u00a02 ст.\u00a0164 НК\u00a0РФ${change})`;
}

/** What was sold, with the VAT in it. */
export const journal = (): Markup =>
  panel(
    'Журнал отпуска',
    tableHTML<Dispensed>(
      [
        { l: 'Время', r: ({ at }) => html`<span class="num">${timeOf(at)}</span>` },
        { l: 'Препарат', k: 'n' },
        { l: 'Серия', k: 'ser' },
        { l: 'Кол-во', num: true, r: ({ q }) => fmx(q) },
        { l: 'Рецепт', r: ({ rx }) => html`<span class="num ${!rx && 'muted'}">${rx ?? 'без рецепта'}</span>` },
        { l: 'Сумма', num: true, r: ({ sum }) => inFull(sum) },
        {
          l: 'в т. ч. НДС',
          num: true,
          // Takes the rate of the day of the sale, not today's, so that older rows keep their VAT
          // when the rate changes.
          r: ({ sum, at }) => money(TAX.vatIn(sum, vatOn(new Date(at))), { full: true }),
        },
      ],
      DISP,
    ),
    { sub: about(), flush: true },
  );
