/*
 * Answers questions about guests, guard posts, cameras and incidents. The function guests splits
 * visitor passes into people inside and people expected, grouped by day. The function posts
 * compares the guards on duty with the number that the posts need, now or on a day named in the
 * question. Two topics share its answer through onPosts; the topics on cameras and incidents build
 * theirs in place.
 */
import { CAMS, gpostN, ME, SI_ST, type Visitor } from '#data';
import { count, dDiff, dStore, groupBy, html, labelOf, type Markup, sameDay, spokenDay, sum, today0 } from '#kit';
import { hasCome, nextArrivals } from '#record-types/guard/shift.ts';
import { isCurrent } from '#record-types/today.ts';
import { xRows } from '#records';
import { forPeople } from '../../context/visible.ts';
import { list, recordLink, until } from '../../wording/parts.ts';
import { finder } from '../../wording/words.ts';
import { OF_BUSINESS } from '../business.ts';
import { isAboutMe } from '../departments/colleagues.ts';
import { dayIn } from '../times.ts';
import type { Topic } from '../topics.ts';

/**
 * Name and company go through forPeople together, while the times and the host stay outside it.
 */
const guest = ({ id, n, co, host, from, to }: Visitor): Markup =>
  html`${forPeople(html`${recordLink('visitor', id, n)}${co && `, ${co}`}`)}: ${from}–${to}, к кому: ${host}`;

const isTomorrow = finder('завтра');

function guests(question: string): Markup {
  const own = isAboutMe(question);
  // Narrowing to the user's own guests comes first, so that every count and list below respects
  // it.
  const passes = xRows('visitor').filter(({ host }) => !own || host === ME.name);
  const inside = passes.filter(({ st }) => st === 'in');
  // A pass without a usable date gets -1 and drops out with the past ones, which is what allows
  // the `!` in the sort. Guests are ordered by day and then by start time, before they are
  // grouped. The times are compared as text, which follows the clock as long as hours have two
  // digits.
  const awaited = passes
    .filter(({ st, date }) => st === 'plan' && (dDiff(date) ?? -1) >= 0)
    .sort((a, b) => dDiff(a.date)! - dDiff(b.date)! || a.from.localeCompare(b.from));
  const days = groupBy(
    isTomorrow(question) ? awaited.filter(({ date }) => dDiff(date) === 1) : awaited,
    ({ date }) => date,
  );
  // Distances 0 and 1 have their own words; for any other day the lookup gives undefined and until
  // words the date.
  const day = (date: string) => ({ 0: 'Сегодня', 1: 'Завтра' })[dDiff(date)!] ?? until(date);
  // For a question about tomorrow the people inside are still counted in the sentence but not
  // listed. "None expected" depends on the days left after that filter, so it then speaks of
  // tomorrow alone.
  return html`<p>${inside.length ? `Сейчас ${own ? 'у вас' : 'на объектах'} ${count(inside.length, 'гость', 'гостя', 'гостей')}` : 'Гостей сейчас нет'}${days.size ? '.' : ', новых не ждём.'}</p>
    ${!isTomorrow(question) && list(inside.map(guest))}
    ${[...days].map(([date, some]) => html`<p>${day(date)} придут:</p>${list(some.map(guest))}`)}`;
}

/** Who stands on which post now, with the same figures as the overview of the guards, or is to stand there another day. */
function posts(question: string): Markup {
  const all = xRows('gpost');
  const day = dayIn(question) ?? today0();
  // The dates are turned into numbers because `===` on two Date objects compares identity, not
  // time.
  const isNow = +day === +today0();
  const shifts = xRows('gshift').filter((r) => (isNow ? isCurrent(r) : sameDay(r.date, dStore(day))));
  // Only another day ends here. Today without shifts goes on, so that the posts are still listed
  // with nobody on them.
  if (!isNow && !shifts.length) return html`<p>На ${spokenDay(day)} смены охраны ещё не назначены.</p>`;
  // For now only guards who have come count; for another day everyone scheduled does, since nobody
  // can be expected to have come yet.
  const onDuty = isNow ? shifts.filter(hasCome) : shifts;
  const missing = shifts.filter(({ st }) => st === 'miss');
  const byPost = groupBy(onDuty, ({ post }) => post);
  const next = nextArrivals(shifts);
  // Gives undefined, not an empty text, for a post without guards. The `??` in the list needs this
  // to go on to the next arrival and then to "nobody".
  const names = (post: string) =>
    byPost
      .get(post)
      ?.map(({ who }) => who)
      .join(', ');
  // Needs of 2, 1 and 3 with four guards on duty read as 4 of 6. All posts are listed, including
  // those without a shift.
  return html`<p>${isNow ? 'На постах сейчас' : `${spokenDay(day)} на постах`} <b>${onDuty.length} из ${sum(all.map(({ need }) => need))}</b>${
    missing.length > 0 && html`, не вышли: ${missing.map(({ who }) => who).join(', ')}`
  }.</p>
    ${list(all.map(({ id, n }) => html`${recordLink('gpost', id, n)}: ${names(id) ?? (next.has(id) ? `с ${next.get(id)}` : html`<b>никого</b>`)}`))}`;
}

const onPosts = {
  module: 'guard',
  answer: (question) => ({
    html: posts(question),
    acts: [
      ['Открыть охрану', 'go:guard'],
      ['График смен', 'go:guard.shifts'],
    ],
  }),
} satisfies Partial<Topic>;

/**
 * The trigger words with `\s` are written with String.raw, as a plain string would turn `\s` into
 * the letter s.
 */
export const aboutGuard: Topic[] = [
  {
    words: String.raw`гость гости гостя гостей гостям посетител визит. визита. визиты. визитов. пропуск. пропуска. пропусков кто\sпридет кто\sпридут ко\sмне`,
    module: 'guard',
    type: 'visitor',
    answer: (question) => ({ html: guests(question), acts: [['Пропуска и гости', 'go:guard.visitors']] }),
  },
  {
    words: 'камера. камеры. камер. видеонаблюд',
    module: 'guard',
    answer() {
      const off = CAMS.filter(({ on }) => !on);
      // The working cameras are the total less those that are off: 20 with 2 off gives 18 of 20,
      // followed by the names of the two.
      return {
        html: html`<p>Работают <b>${CAMS.length - off.length} из ${CAMS.length}</b> камер${off.length > 0 && `, нет сигнала: ${off.map(({ n }) => n).join(', ')}`}.</p>`,
        acts: [['Открыть видео', 'go:guard.video']],
      };
    },
  },
  {
    words: 'происшеств тревог',
    module: 'guard',
    answer() {
      // Every state other than closed counts as open, so a newly added state would show up here at
      // once.
      const open = xRows('sinc').filter(({ st }) => st !== 'closed');
      return {
        html: open.length
          ? html`<p>Открытых происшествий: <b>${open.length}</b>.</p>
              ${list(open.map(({ id, t, post, st, at }) => html`${recordLink('sinc', id, t)}: ${gpostN(post)}, ${at}, ${labelOf(SI_ST, st).toLowerCase()}`))}`
          : html`<p>Открытых происшествий нет.</p>`,
        acts: [['Открыть происшествия', 'go:guard.incidents']],
      };
    },
  },
  { ...onPosts, words: 'посту. постах постов. дежурит дежурят проходн' },
  {
    ...onPosts,
    words: 'охранник охраня охрана. охране. охраны. охрану.',
    unless: `${OF_BUSINESS} людей. человек. сотрудник`,
  },
];
