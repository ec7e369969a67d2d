/*
 * Offline mode is a flag and a counter in `XS`: creating, changing and deleting records raise the
 * counter, the bar shows it, and two actions switch the mode and reset it.
 */
import { A, btn, count, html, ic, type Markup, toast } from '#kit';
import { refresh } from '#shell';
import { XS } from './state.ts';

/** Counts a change that waits for the connection. */
export function xQueue(): void {
  // While online nothing is counted, so the number covers one offline spell.
  if (XS.offline) XS.queue++;
}

/** The bar over every screen while the connection is (as if) lost. */
export const xNetBar = (): Markup | undefined =>
  XS.offline
    ? html`<div class="band warn" role="status">
        ${ic('wifi')}
        <span>
          <b>Нет соединения.</b> Работаете офлайн, ${
            XS.queue
              ? `${count(XS.queue, 'изменение ждёт', 'изменения ждут', 'изменений ждут')} отправки`
              : 'изменения сохранятся на устройстве'
          }
        </span>
        ${btn('Подключиться', { cls: 'sm', a: 'xOnline' })}
      </div>`
    : undefined;

A.xOffline = () => {
  XS.offline = true;
  XS.queue = 0;
  refresh();
  toast('Режим офлайн: изменения сохраняются на устройстве и отправятся при подключении', 'info');
};

A.xOnline = () => {
  // Read before the reset below, or the message would lose its number: after three changes it ends
  // with "Отправлено 3 изменения", after none that part is left out.
  const sent = XS.queue;
  XS.offline = false;
  XS.queue = 0;
  refresh();
  const changes = count(sent, 'изменение', 'изменения', 'изменений');
  toast(`Соединение восстановлено${sent ? `. Отправлено ${changes}` : ''}`);
};
