/*
 * Draws the screen of the Russian companies: totals, a note of what needs attention, a card for
 * each company and the view of the record type `rulegal`. All but the last are worked out from one
 * list of working companies, taken anew on each drawing. `ruCheck` supplies the findings and
 * `ruTax` the payments, so nothing is stored here. The cards' second button leads back into this
 * module through the action `ruUpd`.
 */
import { isSimplified, isTrader, type OwnCompany, RU_REG, TAX, workingCompanies } from '#data';
import {
  A,
  btn,
  count,
  fmtD,
  fmx,
  html,
  ic,
  kpi,
  type Markup,
  measure,
  named,
  note,
  panel,
  percentOf,
  pill,
  RUB,
  RUBN,
  RUBS,
  stats,
  sum,
  tile,
} from '#kit';
import { opens, xView } from '#records';
import type { Finding } from '../findings.ts';
import { findingsOf, ruCheck } from './checks.ts';
import { ruTax } from './estimate.ts';
import { ruUpdTry } from './trial-document.ts';

function figures(all: readonly OwnCompany[]): Markup {
  const traders = all.filter(isTrader).length;
  // `month` is a monthly sum, but `vat` covers a quarter, so a third of it counts. With 300 000 a
  // month and 600 000 of VAT a quarter, 500 000 is due. The tax of the regime, `main`, is not part
  // of this figure.
  const due = sum(all.map(ruTax).map(({ month, vat }) => month + vat / 3));
  const found = all.flatMap(ruCheck);
  const urgent = found.filter(([tone]) => tone === 'err').length;
  return html`<div class="kpis">
    ${kpi({ label: 'ООО и ИП в России', value: all.length, dl: `${all.length - traders} ООО · ${traders} ИП`, icon: 'building' })}
    ${kpi({ label: 'Доход с начала года', value: RUBS(sum(all.map(({ inc }) => inc))), dl: 'по всем юрлицам', icon: 'coins' })}
    ${kpi({ label: 'Единый налоговый платёж', value: RUBS(due), dl: 'оценка на 28-е число', icon: 'bank' })}
    ${kpi({ label: 'Замечаний по режимам', value: found.length, dl: count(urgent, 'срочное', 'срочных', 'срочных'), icon: 'alert' })}
  </div>`;
}

/** What Mirel has noticed about all of them, the urgent first. */
function watched(all: readonly OwnCompany[]): Markup | false {
  // The cards show the same findings company by company. Here they are mixed and sorted, so each
  // line needs the name.
  const lines = findingsOf(all).map(
    ({ r, finding: [tone, text] }) => html`<li class="${tone === 'err' && 'toned err'}"><b>${r.n}</b>: ${text}</li>`,
  );
  return (
    lines.length > 0 &&
    note('spark', html`<b>Mirel следит за порогами и сроками:</b><ul class="findings">${lines}</ul>`, 'acc')
  );
}

/** How much of a yearly limit has been earned. */
function ruBar(label: string, income: number, limit: number): Markup {
  // Capped, so that a bar never goes beyond its end. The tone follows the rounded share: 48 of 60
  // million is 80%, which is already a warning.
  const used = Math.min(100, Math.round(percentOf(income, limit)));
  return measure(label, `${RUBS(income)} из ${RUBN(limit)}`, used, used >= 100 ? 'err' : used >= 80 ? 'warn' : 'mute');
}

/** The limit that the company comes to first, or what it pays where there is none. */
function limitOf(r: OwnCompany): Markup {
  const { usnVatFree, usnLim, psnLim, profit } = TAX.ru();
  if (r.reg === 'psn') return ruBar('Лимит дохода по патенту', r.inc, psnLim);
  // `vat` is kept as text, and '0' would count as true, hence `Number`. A company without VAT is
  // measured against the threshold at which VAT begins; once it pays VAT, only the limit of the
  // regime is left to watch.
  if (isSimplified(r))
    return Number(r.vat) ? ruBar('Лимит УСН', r.inc, usnLim) : ruBar('Порог НДС на УСН', r.inc, usnVatFree);
  // A sole trader on the general system pays personal income tax instead, so the profit tax is
  // left out for them.
  const tax = r.reg === 'osno' && !isTrader(r) && `Налог на прибыль ${profit}%, `;
  return html`<p class="muted">${tax}${TAX.ruVatL(r)}, доход ${RUBS(r.inc)}</p>`;
}

function staffOf(r: OwnCompany): string {
  const { psnStaff, usnStaff } = TAX.ru();
  // For other regimes this is false, and the number of workers stands alone.
  const limit = r.reg === 'psn' ? psnStaff : isSimplified(r) && usnStaff;
  return `${fmx(r.staff)}${limit ? ` из ${limit}` : ''}`;
}

const finding = ([tone, text]: Finding): Markup =>
  html`<li class="${tone === 'err' && 'toned err'}">${ic(tone === 'err' ? 'alert' : 'info', 14)}<span>${text}</span></li>`;

function card(r: OwnCompany): Markup {
  // Sole traders have no КПП, so theirs ends with the ИНН.
  const numbers = html`ИНН ${r.inn}${r.kpp && ` · КПП ${r.kpp}`}`;
  const found = ruCheck(r);
  return panel(
    null,
    html`<div class="stack company">
      ${named(tile(isTrader(r) ? 'user' : 'building', 'acc', 36), r.n, numbers)}
      <div class="row">
        ${pill(RU_REG()[r.reg], 'info', 'nd')}${pill(TAX.ruVatL(r), TAX.ruVat(r) ? 'acc' : 'mute', 'nd')}${r.mspLow && pill('Взносы МСП', 'ok', 'nd')}
      </div>
      ${r.what && html`<p class="muted">${r.what}</p>`}
      ${limitOf(r)}
      ${stats([
        ['Работников', staffOf(r)],
        ['УКЭП до', r.ukep ? fmtD(r.ukep) : '—'],
        ['МЧД', r.mchd],
        ['ЕНС', RUB(r.ens), r.ens < 0 ? 'err' : undefined],
      ])}
      ${found.length > 0 && html`<ul class="findings">${found.map(finding)}</ul>`}
    </div>`,
    {
      foot: html`${btn('Карточка', { cls: 'sm', data: opens('rulegal', r.id), about: r.n })}
        ${btn('Пробный УПД', { cls: 'sm', icon: 'receipt', a: 'ruUpd', data: { id: r.id }, about: r.n })}`,
    },
  );
}

// The id comes from the `data` of the button in `card`. The company is looked up again on the
// click, and nothing happens if it is no longer among the working ones.
A.ruUpd = ({ dataset: { id } }) => {
  const r = workingCompanies().find((r) => r.id === id);
  if (r) ruUpdTry(r);
};

export function companies(): Markup {
  const all = workingCompanies();
  return html`${figures(all)}${watched(all)}
    <div class="cards" style="--min:340px">${all.map(card)}</div>
    ${xView('rulegal')}`;
}
