import { GP_ST, type GuardIncident, type GuardPost, type Patrol, PT_ST, passedPoints, SI_ST } from '#data';
import {
  avs,
  btn,
  type Data,
  data,
  dDiff,
  empty,
  groupBy,
  html,
  item,
  kpi,
  type Markup,
  named,
  note,
  panel,
  pillOf,
  plural,
  sum,
  tile,
} from '#kit';
import { hasCome } from '#record-types/guard/duty.ts';
import { gpostN } from '#record-types/guard/post-name.ts';
import { isCurrent, isToday } from '#record-types/today.ts';
import { xLead, xRows } from '#records';
import { latestPasses, onAir } from './turnstiles.ts';

const opens = (t: string, id: string): Data => ({ a: 'xOpenRef', t, id });

/** What is wrong on a post in alarm. */
function alarm({ id, n }: GuardPost): Markup {
  const cause = xRows('sinc').find(({ post, st }) => post === id && st !== 'closed');
  const open = btn('Открыть пост', { cls: 'sm', data: opens('gpost', id), about: n });
  return note(
    'siren',
    html`<div class="row"><span class="grow"><b>Тревога: ${n}.</b> ${cause?.t ?? 'Требуется проверка'}</span>${open}</div>`,
    'err',
  );
}

/** A post in the colour of its state, with those who stand there, or else when somebody comes. */
function postTile(r: GuardPost, guards: string[], next?: string): Markup {
  const tone = GP_ST.find(([id]) => id === r.st)?.[2] ?? 'ok';
  const nobody = next ? html`<span class="muted">с ${next}</span>` : html`<span class="toned err">никого</span>`;
  return html`<button type="button" class="post ${tone}"${data(opens('gpost', r.id))}>
    ${named(tile('shield', tone), r.n, r.obj)}
    <span class="ends">${guards.length ? avs(guards, 24) : nobody}<b class="num">${guards.length}/${r.need}</b></span>
  </button>`;
}

const incident = (r: GuardIncident): Markup =>
  item(
    html`${xLead('sinc', r)}<div><b>${r.t}</b><small>${gpostN(r.post)} · ${r.at}</small></div>${pillOf(SI_ST, r.st)}`,
    opens('sinc', r.id),
  );

const patrol = (r: Patrol): Markup =>
  item(
    html`${xLead('patrol', r)}<div><b>${gpostN(r.post)}</b><small>${r.at} · ${r.who}</small></div>
      <span class="num">${passedPoints(r.pts)}/${r.pts.length}</span>${pillOf(PT_ST, r.st)}`,
    opens('patrol', r.id),
  );

export const noPosts = (): Markup => empty('shield', 'Постов пока нет', 'Добавьте первый на вкладке «Посты»');

export function overview(): Markup {
  const posts = xRows('gpost');
  const shifts = xRows('gshift').filter(isCurrent);
  const onDuty = shifts.filter(hasCome);
  const byPost = groupBy(onDuty, ({ post }) => post);
  const next = new Map(shifts.filter(({ st }) => st === 'plan').map(({ post, from }) => [post, from]));
  const missing = shifts.filter(({ st }) => st === 'miss').length;
  const patrols = xRows('patrol').filter(({ at }) => dDiff(at) === 0);
  const incidents = xRows('sinc');
  const visitors = xRows('visitor');
  const awaited = visitors.filter((r) => r.st === 'plan' && isToday(r)).length;
  const count = <T extends { st: string }>(rows: readonly T[], st: T['st']) => rows.filter((r) => r.st === st).length;
  return html`
    ${posts.filter(({ st }) => st === 'alarm').map(alarm)}
    <div class="kpis">
      ${kpi({
        label: 'На постах сейчас',
        value: `${onDuty.length} из ${sum(posts.map(({ need }) => need))}`,
        dl: missing ? `${missing} ${plural(missing, 'не вышел', 'не вышли', 'не вышли')}` : 'все на месте',
        icon: 'users',
      })}
      ${kpi({
        label: 'Обходы сегодня',
        value: `${count(patrols, 'done')} из ${patrols.length}`,
        dl: count(patrols, 'partial') ? 'есть пропущенные точки' : 'по графику',
        icon: 'mappin',
      })}
      ${kpi({ label: 'Открытые происшествия', value: incidents.length - count(incidents, 'closed'), icon: 'alert' })}
      ${kpi({
        label: 'Гостей на объектах',
        value: count(visitors, 'in'),
        dl: `${awaited} ожидается сегодня`,
        icon: 'idcard',
      })}
    </div>
    <div class="grid">
      ${panel(
        'Посты',
        posts.length
          ? html`<div class="cards posts" style="--min:200px">${posts.map((r) => postTile(r, byPost.get(r.id)?.map(({ who }) => who) ?? [], next.get(r.id)))}</div>`
          : noPosts(),
        { cls: 'c8', sub: 'Цвет поста — его состояние. Нажмите, чтобы открыть' },
      )}
      ${panel('СКУД в реальном времени', html`<div id="gAccess">${latestPasses()}</div>`, { cls: 'c4', acts: onAir, flush: true })}
      ${panel('Последние происшествия', incidents.length ? incidents.slice(0, 4).map(incident) : empty('check', 'Происшествий нет'), { cls: 'c6', flush: true })}
      ${panel('Обходы сегодня', patrols.length ? patrols.map(patrol) : empty('mappin', 'На сегодня обходов нет'), { cls: 'c6', flush: true })}
    </div>`;
}
