/*
 * Records why a delivery couldn't be handed over, or moves it to other hours. 'crFail' opens a
 * sheet with reasons and 'crFailOk' reads the chosen one; the reason `MOVED` goes on to the menu
 * of hours that 'crMove' opens directly, and 'crMoveOk' carries out the choice. All four are
 * registered through `onDelivery`, so each tap finds the delivery on the route anew.
 */
import { type Delivery, ME } from '#data';
import { $, btn, closeModal, dateStr, html, menuHTML, openModal, openPop, toast, topModal } from '#kit';
import { askForCourier } from '#record-types/delivery/assignment.ts';
import { guard, minuteNow, tmMin, xLog, xNotify, xUpdate } from '#records';
import { mBtn } from '../../shell/parts.ts';
import { advance } from './advance.ts';
import { onDelivery } from './own.ts';

/**
 * It is both an entry in the list and what 'crFailOk' compares with, so the two have to stay the
 * same string.
 */
const MOVED = 'Перенос по просьбе клиента';

const CR_FAIL = [
  'Клиент не отвечает и не открывает',
  'Неверный или неполный адрес',
  'Клиент отказался от заказа',
  MOVED,
  'Повреждена упаковка',
];

onDelivery('crFail', ({ id, addr }) => {
  // The sheet for handing over has a button that leads here, so it may still be open and has to go
  // first.
  closeModal(true);
  openModal({
    title: 'Не удалось вручить',
    sub: `${id}, ${addr}. Диспетчер увидит причину сразу`,
    size: 'sm',
    body: html`<div class="stack">
      <div class="opts" role="radiogroup" aria-label="Причина">${CR_FAIL.map(
        (reason, i) =>
          html`<label class="opt"><input type="radio" name="crFail" value="${reason}"${!i && html` checked`}>${reason}</label>`,
      )}</div>
      <div class="row fill" data-t="delivery" data-id="${id}">
        ${btn('Сфотографировать дверь или упаковку', { icon: 'camera', a: 'xdAttach' })}<input type="file" accept="image/*" capture="environment" hidden data-ch="xdUpload">
      </div>
    </div>`,
    foot: mBtn('Отправить диспетчеру', { a: 'crFailOk', id }, 'pri dangerfill'),
  });
});

onDelivery('crFailOk', (r) => {
  // This has to be read before the sheet closes. The first reason is checked from the start, so
  // there is one to find.
  const reason = $<HTMLInputElement>('[name=crFail]:checked', topModal())!.value;
  closeModal(true);
  if (reason === MOVED) return askMove(r);
  const { id } = r;
  advance(r, 'fail', `Не вручено: ${reason}`, {
    skipNeed: true,
    extra: { fail: reason },
    said: ['Отмечено. Диспетчер свяжется с клиентом, заказ верните на склад', 'info'],
  });
  // `advance` can leave the status as it was, and then the office gets no notice of a failure.
  if (r.st !== 'fail') return;
  xNotify({
    ic: 'alert',
    sev: 'warn',
    t: `Не вручено: ${id}`,
    d: `${reason}, курьер ${ME.name}`,
    route: 'delivery',
    rec: ['delivery', id],
    st: r.st,
  });
});

/**
 * The code splits these texts, so their form matters: «Сегодня, 18:00–20:00» gives the day before
 * the comma, the slot after it, and 20:00 after the en dash as the end that `isAhead` compares
 * with the clock. A hyphen instead of the dash would leave no end to read.
 */
const TIMES = ['Сегодня, 18:00–20:00', 'Сегодня, 20:00–22:00', 'Завтра, 10:00–12:00', 'Завтра, 14:00–16:00'];

/** Whether those hours aren't over yet. */
const isAhead = (time: string): boolean => time.startsWith('Завтра') || minuteNow() < tmMin(time.split('–')[1])!;

/**
 * The hours of tomorrow pass the filter at any time, so the menu has at least those two even late
 * in the evening.
 */
function askMove({ id }: Delivery): void {
  const about = html`<b>Перенести доставку</b><p>Клиент получит SMS с новым интервалом</p>`;
  const times = TIMES.filter(isAhead).map((label) => ({ label, icon: 'clock', a: 'crMoveOk', data: { id, v: label } }));
  // The button that has led here has the focus again.
  openPop(document.activeElement as HTMLElement, menuHTML([{ head: about }, ...times]));
}

onDelivery('crMove', askMove);

onDelivery('crMoveOk', (r, { dataset: { v = '' } }) => {
  const [day, slot] = v.split(', ');
  const how = `Перенос: ${v}`;
  const text = `Перенесено на ${v.toLowerCase()}. Клиент получил SMS`;
  // Tomorrow's courier is for the dispatcher to choose.
  if (day === 'Завтра') {
    // The new date and hours go along with the change to 'new'. Another courier is asked for only
    // once that change has really happened.
    advance(r, 'new', how, { extra: { slot, date: dateStr(1) }, said: [text] });
    if (r.st === 'new') askForCourier(r);
    return;
  }
  // Moving within today keeps the status and doesn't go through `advance`, so the right to edit is
  // checked here, before anything is written, logged or said.
  if (!guard('delivery', 'edit', r)) return;
  // When the courier would have been there says nothing of the new hours.
  xUpdate('delivery', r.id, { slot, date: dateStr(0), eta: '' });
  xLog('delivery', r.id, how);
  toast(text);
});
