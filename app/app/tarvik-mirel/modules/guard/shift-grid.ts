/*
 * Draws a table of posts against four days, from yesterday to the day after tomorrow. Shifts are
 * grouped once by post and day, and each column looks up its own cells. A filled cell opens its
 * shifts, while an empty one offers a button whose `gsAdd` action starts a new shift with post and
 * date filled in.
 */
import { GS_ST, type GuardPost, type GuardShift } from '#data';
import { A, data, dateStr, dDiff, fmtD, groupBy, html, type Markup, nameHTML, panel, tableHTML } from '#kit';
import { createButton, opens, tmSpan, xNew, xRows } from '#records';
import { noPosts } from './overview.ts';

/** The days that the grid shows, counted from today. */
const DAYS = [-1, 0, 1, 2];

const headOf = (day: number): string => ({ '-1': 'Вчера', '0': 'Сегодня' })[day] ?? fmtD(dateStr(day));

/** "Виктор П." */
function shortName(who: string): string {
  // Only the first two words count, and a single word is returned whole.
  const [given, family] = who.split(' ');
  return family ? `${given} ${family[0]}.` : given;
}

function shiftButton(r: GuardShift, place: string): Markup {
  // The `!` holds only while `GS_ST` lists each state a shift can have; an unlisted one would
  // throw here.
  const [, label, tone] = GS_ST.find(([id]) => id === r.st)!;
  const look = r.st === 'plan' ? 'mute' : tone;
  return html`<button type="button" class="shift ${look}" title="${r.who}: ${label}"${data(opens('gshift', r.id))}>
    <b>${shortName(r.who)}</b> <small>${tmSpan(r)}</small><span class="heard">, ${place}</span>
  </button>`;
}

/** Who stands where, from yesterday on. */
export function shiftGrid(): Markup {
  // Keys look like "p1 1" for tomorrow at post `p1`. The lookup in `column` must build them the
  // same way.
  const cells = groupBy(xRows('gshift'), ({ post, date }) => `${post} ${dDiff(date)}`);
  const column = (day: number) => ({
    l: headOf(day),
    r({ id, n }: GuardPost) {
      const shifts = cells.get(`${id} ${day}`);
      const place = `${n}, ${headOf(day).toLowerCase()}`;
      if (shifts) return shifts.map((shift) => shiftButton(shift, place));
      const use = { a: 'gsAdd', data: { post: id, d: day }, about: place };
      return createButton('gshift', 'Назначить', { cls: 'ghost sm', ...use });
    },
  });
  const post = { l: 'Пост', r: (r: GuardPost) => nameHTML(r.n, `${r.type}, ${r.need} чел.`) };
  const posts = xRows('gpost');
  // A function, so that no table is built when there are no posts.
  const table = () => tableHTML([post, ...DAYS.map(column)], posts, { cls: 'pinned shifts', sheet: true });
  return panel('График на 4 дня', posts.length ? table() : noPosts(), {
    flush: true,
    sub: 'Красным — невыход, жёлтым — опоздание. Нажмите на смену, чтобы открыть',
  });
}

A.gsAdd = ({ dataset: { post, d } }) => xNew('gshift', { post, date: dateStr(Number(d)) });
