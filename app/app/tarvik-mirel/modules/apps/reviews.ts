/*
 * Draws the store reviews beside the average ratings of the apps. Both panels start from the same
 * `xRows('app')`, so an app missing there loses its reviews as well as its rating. `reviews` pairs
 * a review with its app, and `review` turns the pair into an item.
 */
import { MOODS, REVIEWS, type Review } from '#data';
import { av, btn, empty, html, item, type Markup, named, panel, pillOf, says, stars } from '#kit';
import { createButton, xLead, xRows } from '#records';
import { ratingOf } from './figures.ts';

const review = ({ u, s, p, t, m }: Review, app: string): Markup =>
  item(html`${av(u, 32)}<div class="stack">
    <div class="row"><b>${u}</b>${stars(s)}<span class="muted">${app}, ${p}</span></div>
    <p>${t}</p>
    <div class="row">
      ${pillOf(MOODS, m)}
      ${btn('Ответ от Mirel', { cls: 'sm', icon: 'spark', data: says('Mirel подготовил ответ, он ждёт вашей проверки', 'info') })}
      ${m === 'neg' && createButton('task', 'Создать задачу', { cls: 'sm', icon: 'listtodo', a: 'newTask' })}
    </div>
  </div>`);

export function reviews(): Markup {
  const apps = xRows('app');
  // A review without its app becomes an empty array, which flatMap drops: three reviews, one for a
  // missing app, leave two. The note about no reviews goes by what is left.
  const written = REVIEWS.flatMap((one) => {
    const app = apps.find(({ id }) => id === one.a);
    return app ? [review(one, app.n)] : [];
  });
  // Null stands for no rating yet; a rating of 0 would stay in.
  const rated = apps.filter(({ rating }) => rating !== null);
  return html`<div class="grid">
    ${panel('Отзывы в сторах', written.length ? written : empty('star', 'Отзывов пока нет'), { cls: 'c8 reviews', flush: true })}
    ${
      rated.length > 0 &&
      panel(
        'Средний рейтинг',
        rated.map((app) => item(html`${named(xLead('app', app, 28), app.n)}<b class="num">${ratingOf(app)}</b>`)),
        { cls: 'c4 short', flush: true },
      )
    }
  </div>`;
}
