import { type LineItem, lineSum, TAX, type VatRate, xLinesNet } from '#data';
import { APP, fmx, html, type Markup, raw, rub } from '#kit';
import style from './paper.css?raw';

interface Amounts {
  /** The prices include VAT. */
  incl?: boolean;
  /** What was paid of it, as long as more is to come. */
  paid?: number;
  /** By which law there is no VAT. */
  noVat?: string;
}

/** What is to be paid, with the VAT that comes on top of the prices or is in them. */
function totalHTML(net: number, vat: VatRate, { incl, paid, noVat }: Amounts): Markup {
  const total = html`Итого: ${rub(net)}`;
  if (TAX.rate(vat) === null) return total;
  const label = TAX.vatLabel(vat);
  const tax = (amount: number) =>
    String(vat) === '0' ? [label, noVat].filter(Boolean).join(': ') : `${incl ? 'в т. ч. ' : ''}${label}: ${rub(amount)}`;
  const all = incl ? net : TAX.gross(net, vat);
  const gross = !incl && html`<br><b>${paid ? 'Всего' : 'Всего к оплате'}: ${rub(all)}</b>`;
  const rest = paid && html`<br>Оплачено: ${rub(paid)}<br><b>Осталось оплатить: ${rub(Math.max(0, TAX.r2(all - paid)))}</b>`;
  return html`${total}<br>${tax(incl ? TAX.vatIn(net, vat) : TAX.vatOn(net, vat))}${gross}${rest}`;
}

const linesHTML = (lines: readonly LineItem[], total: Markup): Markup => html`<table>
<thead><tr><th>№</th><th>Наименование</th><th class="num">Кол-во</th><th class="num">Цена</th><th class="num">Сумма</th></tr></thead>
<tbody>${lines.map(
  (line, i) =>
    html`<tr><td>${i + 1}</td><td>${line.n}</td><td class="num">${fmx(line.q, 6)}</td><td class="num">${rub(line.p)}</td><td class="num">${rub(lineSum(line))}</td></tr>`,
)}</tbody>
</table>
<p class="total">${total}</p>`;

/**
 * A document for printing: its title, what it is about as names and values, and the line items, if it has any, with the total.
 * It is a page of its own that opens in any browser, to be handed to `saveFile` with a name that ends in ".html".
 */
export function xDocHTML(
  title: string,
  facts: readonly (readonly [name: string, value: string | number | null | undefined])[],
  lines?: readonly LineItem[],
  vat?: VatRate,
  amounts: Amounts = {},
): string {
  const now = new Date().toLocaleString('ru-RU');
  return html`<!doctype html>
<html lang="ru">
<head>
<meta charset="utf-8">
<title>${title}</title>
<style>${raw(style)}</style>
</head>
<body>
<h1>${title}</h1>
<dl>${facts.map(([name, value]) => html`<dt>${name}</dt><dd>${value || '—'}</dd>`)}</dl>
${lines && linesHTML(lines, totalHTML(xLinesNet(lines), vat, amounts))}
<footer>Сформировано в ${APP.name} ${now}. Демонстрационный документ.</footer>
</body>
</html>`.text;
}
