/*
 * Lists the supplier's purchase orders as panels with their lines, what is still awaited, and the
 * next step to take. Confirming and shipping each have their own test of the order, and one that
 * meets neither shows only the download button.
 */
import type { PurchaseOrder } from '#data';
import { type ButtonOptions, empty, fmtD, fmx, html, ibtn, inFull, type Markup, panel } from '#kit';
import { stillAwaited } from '#record-types/supply/awaited.ts';
import { changeButton } from '#records';
import { vdOrders, wantsConfirming, wantsShipping } from '#roles/supplier/dealings.ts';
import { orderStatus } from '#roles/supplier/orders.ts';
import { mHead } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

function order(r: PurchaseOrder): Markup {
  const { id, sum, lines, wh, eta } = r;
  const rest = stillAwaited(r);
  // The passed options are spread last, so a step may override the shared class or data. Both
  // steps rely on the shared id to tell their action which order is meant.
  const step = (label: string, use: ButtonOptions) =>
    changeButton('vendor', label, { cls: 'wide pri', data: { id }, about: id, ...use });
  return panel(
    `${id} · ${inFull(sum)}`,
    html`<div class="stack">
      <p>${lines.map(({ n, q }) => `${n}\u00a0×\u00a0${fmx(q, 2)}`).join('; ')}</p>
      ${rest && html`<p class="toned warn">Ждём ещё: ${rest}</p>`}
      <div class="row">
        <p class="muted grow">Склад ${wh} · до ${fmtD(eta)} · без\u00a0НДС</p>
        ${ibtn('download', 'vdPoDl', 'Скачать заказ', { data: { id, once: 1 }, about: id })}
      </div>
      ${wantsConfirming(r) && step('Подтвердить', { a: 'vdConf' })}
      ${wantsShipping(r) && step('Отгрузить', { a: 'vdShip', icon: 'truck' })}
    </div>`,
    { acts: orderStatus(r) },
  );
}

MS.v_po = {
  title: 'Заказы',
  app: 'vendor',
  tab: 'v_po',
  desc: 'Заказы Tarvik Group: подтверждение, отгрузка с данными машины и накладной, скачивание.',
  hints: ['Подтвердить', 'Отгрузить'],
  mod: 'vendor',
  type: 'po',
  render() {
    const rows = vdOrders();
    return html`${mHead('Заказы Tarvik Group')}
      ${rows.length ? rows.map(order) : empty('truck', 'Заказов нет', 'Новые заказы Tarvik Group появятся здесь')}`;
  },
};
