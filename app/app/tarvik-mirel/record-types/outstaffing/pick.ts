/*
 * Fills the open places of an order with workers who are free. The window shows them sorted, with
 * the likely choice ticked, and hands on only ids. Confirming reads the ticks, looks the order and
 * the workers up anew, and gives those still free to `assign`, which marks them busy, plans their
 * first shifts and counts the places.
 */
import { OS_WORKERS, type StaffOrder, type StaffWorker } from '#data';
import { $$, A, av, btn, closeModal, count, empty, fmtD, fmx, fnum, html, ic, type Markup, note, openModal, toast, topModal } from '#kit';
import { guard, xGet } from '#records';
import { isShort } from './assignment.ts';
import { assign } from './planning.ts';

const line = ({ id, n, pos, city, med, r }: StaffWorker, isChosen: boolean): Markup => html`<label class="item">
  <input type="checkbox" value="${id}"${isChosen && html` checked`}>${av(n, 32)}
  <div><b>${n}</b><small>${pos}, ${city} · медкнижка до ${fmtD(med)}</small></div>
  <span class="row">${ic('star', 14)}<span class="num">${fnum(r, 1)}</span></span>
</label>`;

/** Lets a manager choose who works for a client. Those who suit the order best come first and are chosen already. */
export function osPick(order: StaffOrder): void {
  const { id, pos, cl, obj, qty, filled } = order;
  const need = qty - filled;
  const suits = (worker: StaffWorker) => worker.pos === pos;
  // A match counts as 1, so the wanted position comes first, and the higher rating decides between
  // equals. The filter has made a new array, so sorting leaves OS_WORKERS in its order.
  const free = OS_WORKERS.filter(({ st }) => st === 'free').sort((a, b) => Number(suits(b)) - Number(suits(a)) || b.r - a.r);
  // With 3 needed and 2 who suit, 2 are ticked. As those stand at the top, ticking the first
  // `chosen` lines never reaches a worker of another position.
  const chosen = Math.min(need, free.filter(suits).length);
  openModal({
    title: 'Подбор исполнителей',
    sub: `${pos} × ${fmx(need)} для ${cl}, ${obj}`,
    noFocus: true,
    body: html`<div class="stack">
      ${note('spark', `Mirel отсортировал свободных исполнителей: сначала нужная должность и высокий рейтинг. Отмечено ${fmx(chosen)}.`)}
      <div>${
        free.length
          ? free.map((worker, i) => line(worker, i < chosen))
          : empty('users', 'Свободных исполнителей нет', 'Разместите вакансию или снимите кого-то с менее срочной заявки')
      }</div>
    </div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Назначить и отправить приглашения', { cls: 'pri', a: 'osPickOk', data: { id } })}`,
  });
}

A.osPickOk = ({ dataset: { id } }) => {
  // Read before the window closes, as the ticks exist only in its inputs.
  const ids = $$<HTMLInputElement>('.body :checked', topModal()).map(({ value }) => value);
  if (!ids.length) return toast('Отметьте хотя бы одного исполнителя', 'warn');
  closeModal(true);
  const order = xGet('osorder', id);
  if (!guard('osorder', 'edit', order)) return;
  // Another window may have been quicker.
  const workers = ids.map((one) => xGet('osworker', one)).filter((worker) => worker?.st === 'free') as StaffWorker[];
  if (!order || !isShort(order)) toast('Заявке больше не нужны исполнители', 'warn');
  else if (workers.length) {
    assign(order, workers);
    const invited = count(workers.length, 'исполнитель получил', 'исполнителя получили', 'исполнителей получили');
    toast(`${invited} приглашение в приложении Tarvik Staff`);
  } else toast('Этих исполнителей уже назначили на другую заявку', 'warn');
};
