import type { Delivery } from '#data';
import {
  $,
  A,
  closeModal,
  eachUser,
  field,
  hashStr,
  html,
  inFull,
  inp,
  type Markup,
  openModal,
  panes,
  parseNum,
  patch,
  qrSVG,
  toast,
  topModal,
  validate,
} from '#kit';
import { mBtn } from '../../shell/parts.ts';
import { advance } from './advance.ts';
import { onDelivery } from './own.ts';

/** The code that the recipient has got: four digits, always the same for a delivery. */
export const dvCode = ({ id }: Delivery): string => String(1000 + (hashStr(`${id}вручение`) % 9000));

/** So many wrong codes are counted, by the delivery. */
const TRIES = 3;
const wrong = new Map<string, number>();
eachUser(() => wrong.clear());

const byQr = ({ id }: Delivery): Markup => html`<div class="row">
  ${qrSVG(`pay-${id}`, 96)}
  <p class="grow">Клиент сканирует QR в приложении своего банка (СБП). Оплата подтвердится автоматически, чек по 54-ФЗ придёт ему по SMS</p>
</div>`;

const inCash = ({ cod }: Delivery): Markup => html`<div>
  ${field('Получено от клиента, ₽', inp('crCash', '', '', 'text', html`inputmode="numeric" autocomplete="off" data-in="crCash" data-due="${cod}"`))}
  <p class="muted" id="crChange" role="status">Сдача появится здесь</p>
</div>`;

function ways(r: Delivery): Markup {
  if (r.pay === 'Только наличные') return inCash(r);
  if (r.pay === 'Только QR по СБП') return byQr(r);
  return panes([
    ['QR по СБП', byQr(r)],
    ['Наличные', inCash(r)],
  ]);
}

function payment(r: Delivery): Markup {
  return html`<div class="ends"><span>К оплате</span><b class="value">${inFull(r.cod)}</b></div>
    ${ways(r)}`;
}

/** The recipient names the code from the SMS, and pays what is due. */
export function crHandover(r: Delivery): void {
  const { id, cust, cod } = r;
  openModal({
    title: `Вручение ${id}`,
    sub: `Попросите у ${cust} код из SMS. Демо-код: ${dvCode(r)}`,
    size: 'sm',
    data: cod,
    body: html`<div class="stack">
      ${field('Код из SMS', inp('crCode', 'Код из 4 цифр', '', 'text', html`inputmode="numeric" maxlength="4" autocomplete="one-time-code"`))}
      ${cod > 0 && payment(r)}
    </div>`,
    foot: html`${mBtn('Клиента нет на месте', { a: 'crFail', id }, 'ghost')}${mBtn('Вручено', { a: 'crDone', id, once: 1 }, 'okfill', 'check')}`,
  });
}

/** What the courier has got from the recipient in notes; nothing where it is paid by QR, or has been before. */
function received(): number | undefined {
  const input = $<HTMLInputElement>('#crCash', topModal());
  return input?.closest('[data-pane][hidden]') || !input ? undefined : Math.max(0, parseNum(input.value) || 0);
}

A.crCash = ({ dataset: { due } }) => {
  const change = received()! - Number(due);
  const said =
    change < 0 ? html`<span class="toned err">Не хватает ${inFull(-change)}</span>` : `Сдача: ${inFull(change)}`;
  patch($('#crChange')!, html`${said}`);
};

/** Whether the code is right. Any number of them can be tried. */
function isRight(r: Delivery): boolean {
  const left = TRIES - 1 - (wrong.get(r.id) ?? 0);
  const message = left > 0 ? `Неверный код. Осталось попыток: ${left}` : 'Попытки закончились. Позвоните диспетчеру';
  const isDone = validate(topModal()!, [['crCode', message, (code) => code === dvCode(r)]]);
  if (isDone) return true;
  wrong.set(r.id, TRIES - left);
  // What is typed next takes its place.
  $<HTMLInputElement>('#crCode')!.select();
  return false;
}

function finish(r: Delivery): void {
  const { id, cod } = r;
  // The office may have changed what is due since the sheet was opened.
  if (topModal()?.data !== cod) {
    closeModal(true);
    crHandover(r);
    return void toast('Сумма к оплате изменилась', 'warn');
  }
  if (!isRight(r)) return;
  const cash = cod > 0 ? received() : undefined;
  if (cash !== undefined && cash < cod) {
    $('#crCash')!.focus();
    return void toast('Получено меньше суммы заказа', 'warn');
  }
  const paidBy = cash !== undefined ? 'наличными' : cod > 0 ? 'QR по СБП' : undefined;
  closeModal(true);
  advance(r, 'done', `Вручено по коду из SMS${paidBy ? `, оплата ${paidBy}` : ''}`, {
    extra: { pod: 'Код из SMS', paidBy },
    said: [`Доставка ${id} вручена${cash === undefined ? '' : `, наличные ${inFull(cod)}`}`],
    undone: 'Вручение отменено',
  });
}

onDelivery('crDone', finish, 'route');
