import type { Sale } from '#data';
import { A, btn, confirmBox, fmx, html, money, note, openModal, stats, toast } from '#kit';
import { short } from '#record-types/stock/goods.ts';
import { guard, xGet } from '#records';
import { trCredit } from '../agreements/credit.ts';
import { divide, ship } from './shipment.ts';

/** Says why nothing goes to the buyer, and offers to ask the finance department for an exception. */
function explainBlock({ id, cp, sum }: Sale): void {
  const { ag, debt, lim, why } = trCredit(cp);
  const reason = ag ? `По соглашению «${ag.n}» ${why}` : `Без соглашения: ${why}`;
  openModal({
    title: 'Отгрузка заблокирована',
    sub: `${cp} · ${id}`,
    size: 'sm',
    body: html`<div class="stack">${note('alert', `${reason}. Отгрузить можно после оплаты или по исключению, которое согласует финансовый директор.`, 'err')}${stats(
      [
        ['Задолженность', money(debt)],
        ['Лимит', lim ? money(lim) : '—'],
        ['Эта отгрузка', money(sum)],
      ],
    )}</div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Запросить исключение', { cls: 'pri', a: 'trExc', data: { cp, id } })}`,
  });
}

/** Asks whether a part may go now. */
function askForPart(sale: Sale): void {
  const missing = short(sale.wh, sale.lines).map(
    ({ n, q, has }) => html`${n}: нужно ${fmx(q, 2)}, на складе ${fmx(has, 2)}<br>`,
  );
  confirmBox({
    title: 'Не хватает остатка',
    text: html`${missing}<br>Отгрузить то, что есть, а остальное поставить в резерв под поступление?`,
    ok: 'Отгрузить частично',
    onOk() {
      // Another window may have shipped it meanwhile.
      const now = xGet('sale', sale.id);
      if (now?.st === 'draft') ship(now);
    },
  });
}

/** Ships a sale, once the buyer's credit and the stock allow it. */
export function postSale({ id }: { id?: string }): void {
  const sale = xGet('sale', id);
  if (sale?.st !== 'draft' || !guard('sale', 'edit', sale)) return;
  const [now, later] = divide(sale);
  if (!sale.exc && trCredit(sale.cp).block) explainBlock(sale);
  else if (!now.length) toast('Отгружать нечего: этих товаров нет на складе', 'warn');
  else if (later.length) askForPart(sale);
  else ship(sale);
}

A.trShip = ({ dataset }) => postSale(dataset);
