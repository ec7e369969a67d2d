/*
 * Shows the bell with its unread count and the popover with the list behind it, both drawn from
 * the shared NOTIFS through one filter of what the user may hear. Reading changes the notices
 * themselves, after which the bell is redrawn; the popover is drawn again by the handlers that
 * keep it on screen.
 */
import { NOTIFS, type Notice } from '#data';
import { $, A, age, btn, empty, html, ic, type Markup, open, openPop, patch, run, seg, setPop, toast } from '#kit';
import { engine } from '../engine.ts';
import { eventRow } from '../live/event-row.ts';
import { mayHear } from '../live/feed.ts';
import { link } from '../router/link.ts';
import { MODS } from '../router/modules.ts';

const FILTERS = [
  ['all', 'Все'],
  ['imp', 'Важные'],
  ['men', 'Упоминания'],
  ['sys', 'Системные'],
] as const;

/** The notifications that the user may hear of, the newest first. */
export const notices = (): Notice[] => NOTIFS.filter(mayHear);

export const unread = (): number => notices().filter((notice) => notice.unread).length;

export function bellHTML(): Markup {
  const n = unread();
  // Up to 99 the number stands as it is; from 100 on the badge shows 99+, while the label keeps
  // the exact number. At 0 both are left out.
  return html`<button type="button" class="btn icon ghost" data-a="notifs" aria-haspopup="dialog" title="Уведомления" aria-label="Уведомления${n > 0 && `, непрочитанных: ${n}`}">
    ${ic('bell', 18)}${n > 0 && html`<i>${n > 99 ? '99+' : n}</i>`}
  </button>`;
}

/** Shows the present number of unread notifications on the bell. */
export function updBell(): void {
  const bell = $('#bell');
  if (bell) patch(bell, bellHTML());
}

const notifHTML = (filter: string): Markup => {
  const shown = notices().filter(({ kind }) => filter === 'all' || kind === filter);
  // Undefined while there is no such tab, and then the footer is left out.
  const settings = link('settings', 'notif');
  return html`<section class="notices">
    <header><h2>Уведомления</h2>${btn('Прочитать все', { cls: 'ghost sm', a: 'notifRead', data: { keep: 1 } })}</header>
    ${seg(FILTERS, filter, 'notifFilter', { keep: 1 })}
    <div class="list">${
      shown.length
        ? shown.map((notice) =>
            eventRow(
              notice,
              age(notice.at),
              { a: 'openNotif', id: notice.id, r: notice.route, t: notice.tab },
              notice.unread ? 'unread' : '',
            ),
          )
        : empty('bell', 'Здесь пусто', 'Новые уведомления появятся здесь')
    }</div>
    ${settings && html`<footer>${btn('Настроить уведомления', { cls: 'ghost sm', data: settings })}</footer>`}
  </section>`;
};

/** The user has seen these notifications. */
export const markRead = open((notices: readonly Notice[]): void => {
  // These objects belong to NOTIFS, so the next count sees the change; updBell must come after it.
  for (const notice of notices) notice.unread = false;
  updBell();
});

A.notifs = (el) => openPop(el, notifHTML('all'), { w: 400, align: 'right' });

A.notifFilter = (el) => setPop(notifHTML(el.dataset.v ?? 'all'));

A.notifRead = () => {
  markRead(notices());
  setPop(notifHTML('all'));
  toast('Все уведомления прочитаны');
};

A.openNotif = (el) => {
  const notice = NOTIFS.find(({ id }) => id === el.dataset.id);
  if (notice) markRead([notice]);
  // Going to the module comes before opening the record, since on the desktop it calls closeAll.
  if (MODS[el.dataset.r ?? '']) run('go', el);
  // The search above went through the whole of NOTIFS, so the right to hear of it is checked here.
  if (notice?.rec && mayHear(notice)) engine.now?.openRecord(...notice.rec);
};
