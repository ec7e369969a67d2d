/*
 * Lets the user order one item from its supplier in a small sheet, from the advised quantity to a
 * new po record. No draft is kept in the module: the sku is stored as the sheet's data and the
 * quantity stands in its input, and sheet() reads both anew for each action. The handlers other
 * than mOrderSup therefore need the sheet to be open.
 */
import { poAmounts, poVat, RU_EAEU, type Sku, supCountry, TAX } from '#data';
import {
  $,
  A,
  btn,
  closeModal,
  count,
  field,
  fmx,
  html,
  ibtn,
  inFull,
  type Markup,
  money,
  note,
  openModal,
  parseNum,
  patch,
  toast,
  topModal,
  validate,
} from '#kit';
import { arrivalFrom, orderItem, toOrder } from '#record-types/stock/reorder.ts';
import { enterNew, guard, xGet, xOpen, xSeen } from '#records';
import { onItsWay } from '#trade/needs/needed.ts';

/** An order of so many of one item. */
const orderOf = (item: Sku, q: number) => ({ sup: item.sup ?? '', lines: [{ ...toOrder(item), q }] });

/** What the goods cost, and what has to be paid for them. */
function amounts(item: Sku, q: number): Markup {
  // Net, total and VAT come from the same order, so they belong together. A VAT of zero, or one
  // that Number cannot read, is shown as "без НДС".
  const order = orderOf(item, q);
  const { sum: net, total } = poAmounts(order);
  const vat = poVat(order);
  return html`
    <p class="row"><span class="grow">Сумма по закупочной цене</span><span class="num">${inFull(net)}</span></p>
    <p class="row"><span class="grow">К оплате, ${Number(vat) ? `с ${TAX.vatLabel(vat)}` : 'без НДС'}</span><b class="num">${inFull(total)}</b></p>`;
}

/** Who charges no VAT here, and to whom it is paid instead. */
function abroad({ sup }: Sku): Markup | false {
  const country = supCountry(sup);
  // Only picks the wording. A supplier from China gets "на таможне"; for one from Russia, or with
  // no known country, the whole note is left out below.
  const where = [...RU_EAEU, 'Киргизия'].includes(country)
    ? 'в ФНС, с заявлением о ввозе товаров из ЕАЭС'
    : 'на таможне';
  return (
    !!country &&
    country !== 'Россия' &&
    html`<p class="muted">Поставщик не из России: НДС он не выставляет, НДС при ввозе платим сами — ${where}</p>`
  );
}

/** How much the assistant would order, how long that will do with what there is, and what is on its way already. */
function advice(item: Sku): Markup {
  const { q } = toOrder(item);
  const { qty, sold, unit = 'шт.' } = item;
  // With 10 in stock, 20 advised and 4 sold a day, this is 30 / 4, rounded down to 7 days. Without
  // sales, or with less than one full day, the phrase is dropped.
  const days = sold && Math.floor((qty + q) / sold);
  const lasts = days ? ` — запас на ${count(days, 'день', 'дня', 'дней')} продаж` : '';
  const more = onItsWay(item);
  return note(
    'spark',
    `Mirel советует ${fmx(q)} ${unit}${lasts}.${more ? ` Уже заказано ${fmx(more, 2)} ${unit}` : ''}`,
    'acc',
  );
}

A.mOrderSup = ({ dataset: { v } }) => {
  // The button may have been drawn earlier, so both the item and the right to order are checked
  // again on the press.
  const item = xSeen('sku', v);
  if (!item || !guard('po', 'create')) return;
  const { n, sup, unit = 'шт.' } = item;
  // Somebody has to choose who delivers it.
  if (!sup) return orderItem(item);
  const { q } = toOrder(item);
  openModal({
    title: 'Заказ поставщику',
    sub: `${n}, ${sup}`,
    size: 'sm',
    noFocus: true,
    data: item.sku,
    body: html`<div class="stack">
      ${field(
        `Количество, ${unit}`,
        html`<div class="quantity">
          ${ibtn('minus', 'mQty', 'Меньше', { data: { d: -1 } })}
          <input class="inp num" id="mQty" value="${q}" inputmode="numeric" maxlength="7" autocomplete="off" data-in="mQtyIn">
          ${ibtn('plus', 'mQty', 'Больше', { data: { d: 1 } })}
        </div>`,
      )}
      <div id="mAmounts">${amounts(item, q)}</div>
      ${abroad(item)}${advice(item)}
    </div>`,
    foot: btn('Отправить на согласование', { cls: 'pri', a: 'mOrderSupOk' }),
  });
};

/** The item that the sheet is about, the field with the quantity, and what stands there. */
function sheet() {
  const root = topModal()!;
  const input = $<HTMLInputElement>('#mQty', root)!;
  // Makes a whole number from whatever was typed: 2.6 becomes 3, while -5 and unreadable text
  // become 0. The item is looked up again and may be gone, so callers check it.
  return { root, input, item: xGet('sku', root.data), q: Math.max(0, Math.round(parseNum(input.value) || 0)) };
}

A.mQtyIn = () => {
  const { root, item, q } = sheet();
  if (item) patch($('#mAmounts', root)!, amounts(item, q));
};

A.mQty = ({ dataset: { d } }, event) => {
  const { input, q } = sheet();
  // The buttons never go below 1, though typing can leave 0. From an empty field, both give 1.
  input.value = String(Math.max(1, q + Number(d)));
  // Setting a value from code fires no input event, so the amounts have to be renewed by hand.
  A.mQtyIn!(input, event);
};

A.mOrderSupOk = () => {
  const { root, item, q } = sheet();
  // Here a quantity of 0 is refused, so typing may pass through an empty field.
  if (!item || !validate(root, [['mQty', 'Укажите, сколько заказать', () => q > 0]])) return;
  closeModal(true);
  // The sheet is closed by now, which is why item and q were read before. The total in the message
  // comes from the stored record, not from the sheet.
  enterNew(
    'po',
    {
      ...orderOf(item, q),
      wh: item.wh || 'Москва',
      eta: arrivalFrom(item.sup),
      st: 'appr',
      note: 'Создано с телефона по рекомендации Mirel',
    },
    { src: 'mobile' },
    ({ id, total }) =>
      toast(`${id} на ${money(Number(total))} отправлен на согласование`, 'ok', {
        label: 'Открыть',
        fn: () => xOpen('po', id),
      }),
  );
};
