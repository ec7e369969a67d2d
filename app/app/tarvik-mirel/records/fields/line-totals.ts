import { type LineItem, TAX, type VatRate, xLinesNet } from '#data';
import { html, type Markup, rub } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';

/** The VAT rate of a record's lines, none while there is none, and whether their prices include it. */
export function xVatInfo(type: string, r: Row): [vat: VatRate, included: boolean] {
  const d = ENT[type];
  // A field of that name that isn't chosen from a list holds an amount.
  if (d?.F.vat?.t === 'select') return [r.vat as VatRate, !!r.incl];
  const included = typeof d?.inclVat === 'function' ? d.inclVat(r) : !!d?.inclVat;
  return [d?.vatOf?.(r), included];
}

/** What line items come to, with the VAT that is in it or on top. */
export function xLinesTotHTML(items: readonly LineItem[], vat: VatRate, included: boolean): Markup {
  const net = xLinesNet(items);
  if (TAX.rate(vat) === null) return html`Итого <b>${rub(net)}</b>`;
  if (String(vat) === '0') return html`Без НДС · Итого <b>${rub(net)}</b>`;
  const label = TAX.vatLabel(vat);
  return included
    ? html`Итого <b>${rub(net)}</b> · в т. ч. ${label} ${rub(TAX.vatIn(net, vat))}`
    : html`Без НДС ${rub(net)} · ${label} ${rub(TAX.vatOn(net, vat))} · Итого <b>${rub(TAX.gross(net, vat))}</b>`;
}
