/*
 * Draws the notification settings: a table with one row per event and one switch per channel, and
 * the quiet hours below it. Everything is wrapped in aboutItem under a key with the user's id, so
 * each user has a key of their own.
 */
import { ME, NOTIF_EV, type NotifEvent } from '#data';
import { aboutItem, btn, type Column, html, type Markup, panel, says, tableHTML } from '#kit';
import { timeChoice } from './times.ts';

const channel = (l: string, isOn: (event: NotifEvent) => boolean): Column<NotifEvent> => ({
  l,
  w: 120,
  // The row number makes the field names differ within a channel: Push0, Push1 and so on. The
  // label for screen readers joins channel and event, as the column header alone wouldn't tell the
  // rows apart.
  r(event, i) {
    const name = `${l}: ${event.n}`;
    return html`<input type="checkbox" role="switch" class="sw" name="${l}${i}" aria-label="${name}"${isOn(event) && html` checked`}>`;
  },
});

const always = () => true;

const channels = (): Markup =>
  tableHTML(
    [
      { l: 'Событие', k: 'n' },
      channel('В приложении', always),
      channel('Push', always),
      channel('Почта', ({ mail }) => mail),
      channel('Telegram', ({ tg }) => tg),
    ],
    NOTIF_EV,
    { cls: 'even' },
  );

export const notifications = (): Markup =>
  aboutItem(
    `notifications-${ME.id}`,
    html`<div class="stack">
      ${panel('Куда присылать уведомления', channels(), { flush: true })}
      ${panel(
        'Тихие часы',
        html`<div class="row">
          ${timeChoice('quietFrom', '23:00', 'Начало тихих часов')} — ${timeChoice('quietTo', '07:30', 'Конец тихих часов')}
        </div>`,
        { sub: 'Только срочное: инциденты и риск-лимиты' },
      )}
      <div>${btn('Сохранить', { cls: 'pri', data: says('Настройки уведомлений сохранены') })}</div>
    </div>`,
    html`kept`,
  );
