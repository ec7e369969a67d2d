/*
 * Lists the rates, limits and bases that `TAX.ru()` returns, rates as percentages and amounts in
 * roubles.
 */
import { TAX } from '#data';
import { type Markup, panel, RUB, RUBN, stats } from '#kit';

/** What the estimates and the calculator count with. */
export function norms(): Markup {
  // Read at each call, so the year in the title and the figures come from one set.
  const { year, vat, usn5r, usn7r, usnVatFree, usnLim, psnLim, profit, base, mrot } = TAX.ru();
  return panel(
    `Нормы ${year} года в расчётах`,
    stats([
      ['НДС', `${vat}%`],
      ['НДС на УСН', `${usn5r}% или ${usn7r}%`],
      ['Порог НДС на УСН', RUBN(usnVatFree)],
      ['Лимит УСН', RUBN(usnLim)],
      ['Лимит патента', RUBN(psnLim)],
      ['Налог на прибыль', `${profit}%`],
      ['База по взносам', RUB(base)],
      ['МРОТ', RUB(mrot)],
    ]),
  );
}
