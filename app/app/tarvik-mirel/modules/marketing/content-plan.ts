/*
 * Draws the week's content plan and registers the action that starts a new post for a day. The
 * posts in WEEK are tied to weekdays, not to dates, so the same ones are laid over whichever week
 * today falls in. Each day's button hands its date to planPost, which decides whether the new post
 * begins as scheduled.
 */
import { BIZ_BY, deal } from '#data';
import { A, addDays, dateStr, dDiff, html, item, type Markup, panel, pill, seg, spokenDay, tag, today0 } from '#kit';
import { createButton, xBusinesses, xNew, xWide } from '#records';
import { link } from '#shell';

type Post = [channel: string, title: string, biz: string];

/**
 * Must hold seven rows from Monday on: the index of a row is its distance from Monday, and the
 * heading reads the seventh date. A row with no posts, like the last, still gives a day with its
 * button.
 */
const WEEK: [day: string, ...posts: Post[]][] = [
  ['Пн', ['ВКонтакте', 'Тыквенный раф', 'cafe']],
  ['Вт', ['Сайт', 'Статья о доставке', 'retail'], ['Email', 'Подборка недели', 'retail']],
  ['Ср', ['VK Клипы', 'Распаковка TWS Pro', 'retail']],
  ['Чт', ['Telegram Ads', `Кейс ${deal('D-1057').co}`, 'logistics']],
  ['Пт', ['ВКонтакте', 'Пятничный розыгрыш', 'retail'], ['Push', 'Скидка 15% на дом', 'retail']],
  ['Сб', ['YouTube', 'Обзор Tarvik Mirel 3.0', 'tech']],
  ['Вс'],
];

/** "19–25 октября", or "28 декабря – 3 января". */
function span(from: Date, to: Date): string {
  // Within one month the first date shrinks to its number, since the last one already names the
  // month; across two months both are spelled out.
  const [first, last] = [from, to].map(spokenDay);
  return from.getMonth() === to.getMonth() ? `${from.getDate()}–${last}` : `${first} – ${last}`;
}

const card = ([channel, title, biz]: Post): Markup =>
  item(html`<div>${tag(channel)}<b>${title}</b><small>${BIZ_BY[biz]?.name}</small></div>`, link('cms'));

/** Whether the user hears of the business that a post is for. */
const isSeen = ([, , biz]: Post): boolean => xWide('campaign') || xBusinesses().some(({ id }) => id === biz);

/** A post for a day to come is planned for it; one for a day that has gone begins as any other. */
A.planPost = ({ dataset: { day } }) => xNew('post', (dDiff(day) ?? -1) >= 0 ? { st: 'sched', date: day } : {});

export function contentPlan(): Markup {
  const today = today0();
  /** Days since Monday. */
  const passed = (today.getDay() + 6) % 7;
  // On a Wednesday getDay() is 3, so passed is (3 + 6) % 7 = 2 and the offsets run from -2 to 4.
  // On a Sunday it is 6, which keeps Sunday at the end of its week instead of the start of the
  // next.
  const dates = WEEK.map((_, i) => addDays(today, i - passed));
  // The offset i - passed counts from today: 0 marks today, and the same number gives the button
  // its date. Posts for businesses that the user doesn't hear of are dropped, but the day itself
  // stays.
  const days = WEEK.map(
    ([day, ...posts], i) => html`<section>
      <header><h4>${day} ${dates[i].getDate()}</h4>${i === passed && pill('Сегодня', 'acc')}</header>
      ${posts.filter(isSeen).map(card)}
      ${createButton('post', 'Пост', { cls: 'ghost sm', a: 'planPost', data: { day: dateStr(i - passed) }, about: spokenDay(dates[i]) })}
    </section>`,
  );
  const periods = [
    ['w', 'Неделя'],
    ['m', 'Месяц'],
  ] as const;
  return panel('Контент-план на неделю', html`<div class="week">${days}</div>`, {
    sub: span(dates[0], dates[6]),
    acts: seg(periods, 'w', 'segv', undefined, 'Период'),
  });
}
