/*
 * Lists the notices in two groups, today's and earlier ones, and leads from each to its source.
 * Rows carry only the id of a notice; A.mNotif looks it up again, marks it read and redraws before
 * it moves on. Marking alone doesn't update the screen, so both actions call mRender after it.
 */
import type { Notice } from '#data';
import { A, age, DAY, empty, html, ibtn, item, type Markup, tile, toast, today0 } from '#kit';
import { xOpen, xSeen } from '#records';
import { markRead, notices } from '#shell';
import { eventRow } from '#shell/live/event-row.ts';
import { mGoModule } from '../../shell/modules.ts';
import { mNav, mSec } from '../../shell/parts.ts';
import { mRender } from '../../shell/render.ts';
import { MS } from '../../shell/screens.ts';

/** What has just happened is new after midnight, too. */
const isOfToday = ({ at }: Notice): boolean => at >= Math.min(today0().getTime(), Date.now() - DAY / 24);

const use = ({ id }: Notice) => ({ a: 'mNotif', id });

/** A notification with how long ago it came. It leads to what it is about. */
export const fresh = (notice: Notice): Markup =>
  eventRow(notice, age(notice.at), use(notice), notice.unread ? 'unread' : '');

const old = (notice: Notice): Markup =>
  item(html`${tile(notice.ic, 'mute')}<div><b>${notice.t}</b><small>${notice.d}</small></div>`, use(notice), 'event');

MS.notifs = {
  title: 'Уведомления',
  desc: 'Все уведомления с переходом к источнику.',
  hints: ['Переход по нажатию', 'Прочитать все'],
  render() {
    const all = notices();
    // At 00:20 the limit is 23:20 of the day before, so a notice from 23:40 still stands under
    // today.
    const today = all.filter(isOfToday);
    const before = all.filter((notice) => !isOfToday(notice));
    return html`${mNav('Уведомления', ibtn('check2', 'mReadAll', 'Прочитать все'))}
      ${mSec('Сегодня', today.map(fresh))}
      ${mSec('Ранее', before.map(old))}
      ${!all.length && empty('bell', 'Здесь пусто', 'Новые уведомления появятся здесь')}`;
  },
};

A.mReadAll = () => {
  markRead(notices());
  mRender();
  toast('Все прочитаны');
};

A.mNotif = ({ dataset }) => {
  const notice = notices().find(({ id }) => id === dataset.id);
  // A notice that has left the list since the row was drawn is ignored.
  if (!notice) return;
  markRead([notice]);
  mRender();
  const { rec, route, tab } = notice;
  // The record opens only if the user can see it; otherwise the press leads to the section named
  // in the notice.
  if (rec && xSeen(...rec)) xOpen(...rec);
  else mGoModule(route, tab);
};
