import { DISP, type Dispensed, TAX } from '#data';
import { fmx, hhmm, html, inFull, type Markup, money, panel, tableHTML } from '#kit';

/** The rate of the VAT on medicines, percent; in so many years. */
export const medicineVat = (years = 0): number => TAX.ru(new Date(new Date().getFullYear() + years, 0, 1)).vatLow;

function about(): string {
  const [now, next] = [medicineVat(), medicineVat(1)];
  const change = next === now ? '' : `, с ${new Date().getFullYear() + 1} года — ${next}%`;
  return `Каждая продажа выводит коды из оборота в «Честном знаке» (МДЛП). НДС на лекарства — ${now}% (пониженная ставка, п. 2 ст. 164 НК РФ${change})`;
}

/** What was sold, with the VAT in it. */
export const journal = (): Markup =>
  panel(
    'Журнал отпуска',
    tableHTML<Dispensed>(
      [
        { l: 'Время', r: ({ at }) => hhmm(at) },
        { l: 'Препарат', k: 'n' },
        { l: 'Серия', k: 'ser' },
        { l: 'Кол-во', num: true, r: ({ q }) => fmx(q) },
        { l: 'Рецепт', r: ({ rx }) => html`<span class="num ${!rx && 'muted'}">${rx ?? 'без рецепта'}</span>` },
        { l: 'Сумма', num: true, r: ({ sum }) => inFull(sum) },
        {
          l: 'в т. ч. НДС',
          num: true,
          r: ({ sum, vat = medicineVat() }) => money(TAX.vatIn(sum, vat), { full: true }),
        },
      ],
      DISP,
    ),
    { sub: about(), flush: true },
  );
