/*
 * Turns the key figures of the dashboard, finance and sales screens into lines of text for the
 * language model. The figures come from the same functions that those modules export, and tell
 * flattens them to plain text. The lines are functions, so they're worked out anew for every
 * question.
 */
import { delta, html, type KeyFigure, money, plainText, S } from '#kit';
import { dealFigures } from '#modules/crm/pipeline.ts';
import { PERIOD } from '#modules/dashboard/period.ts';
import { revenueFigure } from '#modules/dashboard/widgets/figures.ts';
import { moneyFigures } from '#modules/finance/overview.ts';
import { xBusinesses } from '#records';
import { type ContextLine, ofBiz } from './lines.ts';

/** Key figures as their screen shows them: "Выручка за январь 2,73 млрд ₽ (+11,8% к прошлому периоду)". */
const tell = (figures: readonly KeyFigure[]): string =>
  plainText(
    figures.map(({ label, value, d, good, unit, dl }, i) => {
      // A change of 0 is still told; only null or undefined leaves it out.
      const change = d != null && html`${delta(d, good, unit)} `;
      return html`${i > 0 && '; '}${label} ${value}${(change || dl) && html` (${change}${dl})`}`;
    }),
  );

export const figureLines: ContextLine[] = [
  {
    text: () =>
      `Холдинг Tarvik Group: ${xBusinesses()
        .map(({ name }) => name)
        .join(', ')}.`,
  },
  {
    modules: ['dashboard', 'holding', 'bi'],
    text() {
      const [, label, part] = PERIOD()[S.dashPeriod];
      // part scales a business's rev to the chosen period: a rev of 300 with a part of 0.5 is told
      // as 150. The closing sentence keeps the model from mixing this up with the monthly figure.
      const each = xBusinesses().map(({ name, rev }) => `${name} ${money(rev * part)}`);
      return `${tell([revenueFigure()])}${ofBiz()}. Выручка ${label} по бизнесам: ${each.join(', ')}. Это то, что уже заработано, а «Выручка в месяц» у записей biz — обычный полный месяц.`;
    },
  },
  { type: 'payment', text: () => `Финансы: ${tell(moneyFigures())}.` },
  { type: 'deal', text: () => `Воронка продаж${ofBiz()}: ${tell(dealFigures())}.` },
];
