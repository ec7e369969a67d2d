/*
 * Renders the accounting start page: key figures on top, then the panel of waiting work beside a
 * short view of the month's closing. The closing figures come from month-close.ts and are used
 * both in the figures and in the bar, so the two agree. Figures that don't apply evaluate to a
 * falsy value and are left out.
 */
import { balance, CLOSE_STEPS, isOverdue, owed } from '#data';
import { APP, btn, count, html, ic, item, kpi, type Markup, money, panel, sum } from '#kit';
import { can, xRows, xShown } from '#records';
import { link } from '#shell';
import { attention } from './attention.ts';
import { closeBar, closed, closing, doneSteps } from './month-close.ts';

function receivables(): Markup {
  // One list feeds both the debt total and the overdue count, so they describe the same invoices.
  const invoices = xShown('invoice');
  return kpi({
    label: 'Дебиторская задолженность',
    value: money(sum(invoices.map(owed))),
    dl: `${invoices.filter(isOverdue).length} просрочено`,
    icon: 'arrowd',
  });
}

/** The VAT of the declaration that is due next. */
function vat(): Markup | undefined {
  const declaration = xRows('taxrep').find(({ id }) => id === 'tx1');
  // Without that declaration there is no VAT figure, and the other figures move up.
  if (!declaration) return;
  const { sum, period } = declaration;
  // The period loses its trailing year: "3 квартал 2026" would read "3 квартал". A period that
  // doesn't end in a space and four digits stays whole.
  return kpi({ label: 'НДС к уплате', value: money(sum), dl: `за ${period.replace(/ \d{4}$/, '')}`, icon: 'percent' });
}

function figures(): Markup {
  // With 8 steps of which 6 are done, 2 are left and the figure above reads 75%.
  const left = CLOSE_STEPS.length - doneSteps();
  return html`<div class="kpis">
    ${can('bank', 'view') && kpi({ label: 'Деньги на счетах', value: money(balance(APP.cur)), icon: 'bank' })}
    ${can('invoice', 'view') && receivables()}
    ${vat()}
    ${kpi({ label: closing(), value: `${closed()}%`, dl: count(left, 'шаг остался', 'шага осталось', 'шагов осталось'), icon: 'calcheck' })}
  </div>`;
}

/**
 * Lists at most the first six steps, while the bar counts them all, so it can stay below 100%
 * although each listed step is ticked.
 */
const monthClose = (): Markup =>
  panel(
    'Закрытие месяца',
    html`<div class="stack">${closeBar()}<div>${CLOSE_STEPS.slice(0, 6).map(({ t, who, d }) =>
      item(html`<span class="toned ${d ? 'ok' : 'mute'}">${ic(d ? 'check' : 'clock')}</span>
        <div>${d ? t : html`<b>${t}</b>`}<small>${who}</small></div>`),
    )}</div></div>`,
    { cls: 'c6', acts: btn('Все шаги', { cls: 'ghost sm', after: 'arrowr', data: link('accounting', 'close') }) },
  );

export const overview = (): Markup => html`<div class="stack">
  ${figures()}
  <div class="grid">${attention()}${monthClose()}</div>
</div>`;
