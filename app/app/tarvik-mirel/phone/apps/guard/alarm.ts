/*
 * Raises the guard's alarm after a confirmation and opens the form for an ordinary incident. The
 * alarm tries to record the incident, then sends the notice, then tells the guard. A failed record
 * stops neither of the last two.
 */
import { A, btn, confirmBox, html, type Markup, toast, verb } from '#kit';
import { alarmPost } from '#record-types/guard/post.ts';
import { xNew, xNotify } from '#records';
import { attempt } from '#records/engine/attempt.ts';
import { gMe, gPost } from './own.ts';

/** Calls for help from wherever on the screen the thumb is. */
export const sosButton = (): Markup =>
  btn(html`<span><b>Тревога</b><small>Мобильная группа и начальник охраны</small></span>`, {
    cls: 'wide dangerfill m-sos',
    icon: 'siren',
    is: 28,
    a: 'gSos',
  });

A.gSos = () =>
  confirmBox({
    title: 'Поднять тревогу?',
    text: 'Мобильная группа выедет на пост, начальник охраны получит звонок, камеры поста начнут запись. Ложный вызов фиксируется в журнале.',
    ok: 'Поднять тревогу',
    danger: true,
    onOk: alarm,
  });

/** Help is on its way also when nothing can be written down about it. */
function alarm(): void {
  const post = gPost();
  if (!post) return;
  // The result is kept only to learn whether the record was made. If it is empty, a second message
  // after the first asks the guard to report the incident by hand.
  const incident = attempt(() => alarmPost(post.id, `Тревожная кнопка: ${post.n}`, { quiet: true, silent: true }));
  const who = gMe();
  // The notice is built from the post and not from the incident, so it is complete even when there
  // is no incident to point to.
  xNotify({
    ic: 'siren',
    sev: 'err',
    kind: 'imp',
    t: `Тревога: ${post.n}`,
    d: `${verb(who, 'Нажал', 'Нажала')} ${who}`,
    route: 'guard',
    rec: ['gpost', post.id],
  });
  toast('Тревога передана. Мобильная группа выехала, будет через 6 минут', 'err');
  if (!incident) toast('Происшествие не записалось. Сообщите о нём сами: «Происшествие»', 'warn');
}

// Fills in the guard and their post beforehand; if there is no post, the form still opens without
// one.
A.gInc = () => xNew('sinc', { post: gPost()?.id, who: gMe() });
