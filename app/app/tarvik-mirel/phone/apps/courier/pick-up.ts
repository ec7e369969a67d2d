/*
 * Counts the scanned pieces of a delivery and marks it as picked up after the last one. The open
 * sheet holds the count in its `data`: `pickUp` sets it to 0, and each `scan` adds one, so closing
 * the sheet forgets it.
 */
import type { Delivery } from '#data';
import { $, btn, closeModal, html, ic, openModal, patch, toast, topModal } from '#kit';
import { advance } from './advance.ts';
import { onDelivery, pieces } from './own.ts';

const counted = (n: number, { items }: Delivery): string => `Отсканировано ${n} из ${items}`;

/** The courier scans each piece of a delivery in the warehouse, beginning anew whenever the sheet opens. */
export function pickUp(r: Delivery): void {
  const { id } = r;
  openModal({
    title: `Забрать ${id}`,
    sub: `Отсканируйте штрихкод на каждом месте: ${pieces(r)}`,
    size: 'sm',
    data: 0,
    body: html`<figure class="m-finder">
      <div><article><b>${id}</b>${ic('barcode', 112)}</article></div>
      <figcaption role="status">${counted(0, r)}</figcaption>
    </figure>`,
    foot: btn('Сканировать', { cls: 'pri', icon: 'scan', a: 'crScan', data: { id, every: 1 } }),
  });
}

function scan(r: Delivery): void {
  const sheet = topModal();
  if (!sheet) return;
  const n = Number(sheet.data) + 1;
  sheet.data = n;
  patch($('figcaption', sheet)!, html`${counted(n, r)}`);
  // With 3 pieces, the first two scans end here with a message; the third closes the sheet and
  // moves the delivery on to 'picked'.
  if (n < r.items) return void toast(`Место ${n} из ${r.items} отсканировано`, 'info');
  closeModal(true);
  advance(r, 'picked', `Курьер забрал заказ со склада, мест: ${r.items}`, {
    said: ['Заказ у вас. Когда поедете — нажмите «Выехал к клиенту»'],
  });
}

// Once the delivery has left 'assigned', a further scan isn't counted: the sheet closes and a
// message names the status.
onDelivery('crScan', scan, 'assigned');
