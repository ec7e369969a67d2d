/*
 * Builds the first tab of the guard section from posts, shifts, patrols and incidents. `overview`
 * narrows shifts and patrols to the current ones, then hands the same rows to the figures and the
 * post tiles, so that both count the same people. Alarms come first, one note for each post in
 * that state. The element `gAccess` must keep its id, because the live hook in `turnstiles.ts`
 * finds it by that id to refresh the passes.
 */
import {
  GP_ST,
  type GuardIncident,
  type GuardPost,
  type GuardShift,
  gpostN,
  type Patrol,
  PT_ST,
  passedPoints,
} from '#data';
import {
  avs,
  btn,
  data,
  dDiff,
  empty,
  groupBy,
  html,
  inStatus,
  item,
  kpi,
  type Markup,
  named,
  note,
  onAir,
  panel,
  pillOf,
  plural,
  sum,
  tile,
} from '#kit';
import { hasCome, nextArrivals } from '#record-types/guard/shift.ts';
import { isCurrent } from '#record-types/today.ts';
import { opens, xLead, xLine, xRows } from '#records';
import { latestPasses } from './turnstiles.ts';

/** What is wrong on a post in alarm: a grave incident rather than a later one. */
function alarm({ id, n }: GuardPost): Markup {
  // Anything but `closed` counts as unsolved, as in the figure of open incidents below.
  const unsolved = xRows('sinc').filter(({ post, st }) => post === id && st !== 'closed');
  // The first incident with severity `err` wins, wherever it stands in the list; without one, the
  // first unsolved is taken. With none at all `cause` is undefined, and the note falls back to a
  // general text.
  const cause = unsolved.find(({ sev }) => sev === 'err') ?? unsolved[0];
  const open = btn('Открыть пост', { cls: 'sm', data: opens('gpost', id), about: n });
  return note('siren', html`<b>Тревога: ${n}.</b> ${cause?.t ?? 'Требуется проверка'}`, 'err', open);
}

/** A post in the colour of its state, with those who stand there, or else when somebody comes. */
function postTile(r: GuardPost, guards: string[], next?: string): Markup {
  // The rows of `GP_ST` hold the state first and the tone third. A state that is not listed there
  // is shown as `ok`.
  const tone = GP_ST.find(([id]) => id === r.st)?.[2] ?? 'ok';
  // Used only when no guard has come: the time of the next arrival if there is one, otherwise a
  // red warning.
  const nobody = next ? html`<span class="muted">с ${next}</span>` : html`<span class="toned err">никого</span>`;
  return html`<button type="button" class="post ${tone}"${data(opens('gpost', r.id))}>
    ${named(tile('shield', tone), r.n, r.obj)}
    <span class="ends">${guards.length ? avs(guards, 24) : nobody}<b class="num">${guards.length}/${r.need}</b></span>
  </button>`;
}

const incident = (r: GuardIncident): Markup => xLine('sinc', r, `${gpostN(r.post)} · ${r.at}`);

const patrol = (r: Patrol): Markup =>
  item(
    html`${xLead('patrol', r)}<div><b>${gpostN(r.post)}</b><small>${r.at} · ${r.who}</small></div>
      <span class="num">${passedPoints(r.pts)}/${r.pts.length}</span>${pillOf(PT_ST, r.st)}`,
    opens('patrol', r.id),
  );

export const noPosts = (): Markup => empty('shield', 'Постов пока нет', 'Добавьте первый на вкладке «Посты»');

/**
 * The first figure sets shifts whose guard has come against the sum of `need` over the posts: 4
 * such shifts, with posts that need 2 and 3, read "4 из 5".
 */
function figures(posts: readonly GuardPost[], shifts: readonly GuardShift[], patrols: readonly Patrol[]): Markup {
  const missing = inStatus(shifts, 'miss');
  const visitors = xRows('visitor');
  // Planned visits for other days are left out, since the label speaks of today.
  const awaited = visitors.filter((r) => r.st === 'plan' && isCurrent(r)).length;
  return html`<div class="kpis">
    ${kpi({
      label: 'На постах сейчас',
      value: `${shifts.filter(hasCome).length} из ${sum(posts.map(({ need }) => need))}`,
      dl: missing ? `${missing} ${plural(missing, 'не вышел', 'не вышли', 'не вышли')}` : 'все на месте',
      icon: 'users',
    })}
    ${kpi({
      label: 'Обходы сегодня',
      value: `${inStatus(patrols, 'done')} из ${patrols.length}`,
      dl: inStatus(patrols, 'partial') ? 'есть пропущенные точки' : 'по графику',
      icon: 'mappin',
    })}
    ${kpi({ label: 'Открытые происшествия', value: xRows('sinc').filter(({ st }) => st !== 'closed').length, icon: 'alert' })}
    ${kpi({ label: 'Гостей на объектах', value: inStatus(visitors, 'in'), dl: `${awaited} ожидается сегодня`, icon: 'idcard' })}
  </div>`;
}

function postTiles(posts: readonly GuardPost[], shifts: readonly GuardShift[]): Markup {
  // Posts where nobody has come have no entry in this map, hence the empty list as a fallback
  // below.
  const onDuty = groupBy(shifts.filter(hasCome), ({ post }) => post);
  const next = nextArrivals(shifts);
  return html`<div class="cards posts" style="--min:200px">${posts.map((r) =>
    postTile(r, onDuty.get(r.id)?.map(({ who }) => who) ?? [], next.get(r.id)),
  )}</div>`;
}

export function overview(): Markup {
  const posts = xRows('gpost');
  const shifts = xRows('gshift').filter(isCurrent);
  // `dDiff` counts days from today, so 0 keeps today's patrols alone.
  const patrols = xRows('patrol').filter(({ at }) => dDiff(at) === 0);
  const incidents = xRows('sinc');
  // The incidents panel takes the first four rows in the order `xRows` gives; nothing is sorted
  // here.
  return html`
    ${posts.filter(({ st }) => st === 'alarm').map(alarm)}
    ${figures(posts, shifts, patrols)}
    <div class="grid">
      ${panel('Посты', posts.length ? postTiles(posts, shifts) : noPosts(), { cls: 'c8', sub: 'Цвет поста — его состояние. Нажмите, чтобы открыть' })}
      ${panel('СКУД в реальном времени', html`<div id="gAccess">${latestPasses()}</div>`, { cls: 'c4', acts: onAir, flush: true })}
      ${panel('Последние происшествия', incidents.length ? incidents.slice(0, 4).map(incident) : empty('check', 'Происшествий нет'), { cls: 'c6', flush: true })}
      ${panel('Обходы сегодня', patrols.length ? patrols.map(patrol) : empty('mappin', 'На сегодня обходов нет'), { cls: 'c6', flush: true })}
    </div>`;
}
