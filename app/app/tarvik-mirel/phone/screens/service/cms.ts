/*
 * Lists posts and lets a user publish a waiting one straight from the list. A waiting post gets a
 * button below its row, which runs the type's own action by its position k. That position is
 * looked up once, at load, by the action's label, so the post type must already be registered with
 * its actions, and the label must match exactly.
 */
import { POST_ST, type Post } from '#data';
import { btn, html, type Markup, pillOf } from '#kit';
import { can, drawRuns, ENT, longList, opens, xShown } from '#records';
import { mNav, mNew, mNone, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/** The type's own step that publishes a post. */
const PUBLISH = ENT.post!.acts!.findIndex(({ l }) => l === 'Опубликовать');

/**
 * Both must hold: the post is in review, and this user may edit this very post. Otherwise it is a
 * plain row with no button.
 */
const waits = (r: Post): boolean => r.st === 'review' && can('post', 'edit', r);

const row = (r: Post): Markup =>
  mRow({
    title: r.t,
    sub: `${r.site}, ${r.lang.join(', ')}`,
    status: pillOf(POST_ST, r.st),
    use: opens('post', r.id),
  });

/** A post that waits for the user's decision, with the button for it below. */
const waiting = (r: Post): Markup =>
  html`${row(r)}<div class="m-act">${btn('Опубликовать', { cls: 'okfill', icon: 'send', a: 'xActRun', data: { t: 'post', id: r.id, k: PUBLISH }, about: r.t })}</div>`;

const posts = () => longList(xShown('post'), (r) => (waits(r) ? waiting(r) : row(r)));

MS.cms = {
  title: 'Сайты',
  desc: 'Публикации на сайтах с публикацией в один тап.',
  hints: ['Статусы', 'Публикация'],
  mod: 'cms',
  render() {
    const { items, frame } = posts();
    return html`
      ${mNav('Сайты и контент', mNew('post', 'Новая публикация'))}
      ${mSec('Публикации', items.length ? frame : mNone('post'))}
      ${mxLinks(['post', 'site'])}`;
  },
  // The list is built again here to fill the frame that render placed.
  mount: (body) => drawRuns(body, posts()),
};
