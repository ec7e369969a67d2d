/*
 * Handles the buttons that restart, switch off and resize a server. `forServer` wraps the three
 * that start from a button: it takes the server id from the data of that button, checks the right,
 * and only then lets a dialog open. What follows a confirmation sits in `onOk`, or in
 * `A.srvResizeOk` for the resize dialog.
 */
import { isRunning } from '#data';
import { A, btn, closeModal, confirmBox, html, mobileOn, openModal, optsHTML, toast, untilNextUser } from '#kit';
import { guard, xAudit, xGet, xLog } from '#records';

/** Does something with the server that the button names, if the person may change it. */
const forServer =
  (act: (id: string) => void) =>
  ({ dataset: { id = '' } }: HTMLElement) => {
    // The right is checked for this very record and before any dialog opens, so whoever may not
    // edit the server never gets to confirm.
    if (guard('server', 'edit', xGet('server', id))) act(id);
  };

/** Says how a server is once it had the time to restart. */
function greet(id: string): void {
  // Looked up again after the wait, since the server may have been removed in the meantime; then
  // nothing is said.
  const server = xGet('server', id);
  if (!server) return;
  if (isRunning(server)) toast(`${id} снова в работе`);
  else toast(`${id} не отвечает`, 'err');
}

A.srvReboot = forServer((id) =>
  confirmBox({
    title: `Перезагрузить ${id}?`,
    text: 'Сервер будет недоступен 1–2 минуты. Трафик временно уйдёт на другие узлы.',
    ok: 'Перезагрузить',
    onOk() {
      xLog('server', id, { k: 'act', text: mobileOn() ? 'Перезагрузка с телефона' : 'Перезагрузка' });
      xAudit('Перезагрузил сервер', id, 'warn');
      toast(`${id} перезагружается`, 'info');
      // The id is passed as the extra argument of the timer, which hands it on to the wrapped
      // `greet` 2.6 seconds later.
      setTimeout(untilNextUser(greet), 2600, id);
    },
  }),
);

A.srvOff = forServer((id) =>
  confirmBox({
    title: `Выключить ${id}?`,
    text: 'Сервисы на этом сервере остановятся. Действие записывается в аудит.',
    ok: 'Выключить',
    danger: true,
    onOk() {
      xAudit('Выключил сервер', id, 'warn');
      toast(`${id} выключен`, 'warn');
    },
  }),
);

A.srvResize = forServer((id) =>
  openModal({
    title: `Размер сервера ${id}`,
    body: optsHTML(
      'srvSize',
      [
        ['4', '4 vCPU, 16 ГБ', '120 $ в месяц'],
        ['8', '8 vCPU, 32 ГБ', '240 $ в месяц'],
        ['16', '16 vCPU, 64 ГБ', '480 $ в месяц'],
        ['32', '32 vCPU, 128 ГБ', '960 $ в месяц'],
      ],
      '8',
    ),
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Изменить размер', { cls: 'pri', a: 'srvResizeOk' })}`,
  }),
);

A.srvResizeOk = () => {
  closeModal();
  // Names the next 03:00 by the clock of the browser: at 02:59 that is still today, from 03:00 on
  // it is tomorrow.
  const day = new Date().getHours() < 3 ? 'сегодня' : 'завтра';
  toast(`Размер будет изменён в окно обслуживания ${day} в 03:00`);
};
