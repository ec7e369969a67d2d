import { type Deal, INVOICES, type LineItem, lineSum, TAX, xLinesNet } from '#data';
import { html, type Markup, money, note, tableHTML } from '#kit';
import { xNew } from '#records';

/** What a client gets for the amount of a deal; prices are without VAT. */
export const dealItems = ({ amt }: Deal): LineItem[] => [
  { n: 'Внедрение и настройка', q: 1, p: 0.45 * amt },
  { n: 'Лицензии, 12 месяцев', q: 1, p: 0.35 * amt },
  { n: 'Обучение команды', q: 2, p: 0.1 * amt },
];

/** What the invoice for a deal starts with. */
export const dealInv = (deal: Deal) => ({
  cl: deal.co,
  deal: deal.id,
  biz: deal.biz,
  vat: TAX.vatOfBiz(deal.biz),
  lines: dealItems(deal).map((item) => ({ ...item, p: TAX.r2(item.p) })),
});

/** Whether the deal is won and the client has no valid invoice for it yet. */
export const isToBill = ({ id, stage }: Deal): boolean =>
  stage === 'won' && !INVOICES.some(({ deal, st }) => deal === id && st !== 'cancel');

/** Bills the client. */
export const invoiceDeal = (deal: Deal) => xNew('invoice', dealInv(deal));

const full = (amount: number): string => money(amount, { full: true });

/** The tab of the record panel that says what is sold. */
export const offerTab = (deal: Deal): Markup => html`<div class="stack">
  ${tableHTML(
    [
      { l: 'Позиция', k: 'n' },
      { l: 'Кол-во', k: 'q', num: true },
      { l: 'Цена', r: ({ p }) => full(p), num: true },
      { l: 'Сумма', r: (item) => full(lineSum(item)), num: true },
    ],
    dealItems(deal),
    { cls: 'dense' },
  )}
  <div class="row"><span class="grow">Итого без НДС</span><b class="num">${full(xLinesNet(dealItems(deal)))}</b></div>
  ${note('spark', 'Состав подтягивается из КП. Чтобы изменить позиции, попросите Mirel пересчитать КП во вкладке «Файлы».')}
</div>`;
