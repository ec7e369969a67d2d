/*
 * Registers patrol rounds with ent. A round copies the checkpoints of its post when it is created,
 * and markPoint and skipPoint then work through them one by one until the last one ends it. prep
 * keeps the checkpoints, the starting moment and the progress figure in step with each other,
 * while now and afterwards derive what becomes of rounds whose time is over, both by isPast.
 */
import { type GuardPost, gpostN, PATROL_PTS, PATROLS, type Patrol, type PatrolPoint, PT_ST, patrolProgress } from '#data';
import { dDiff, named } from '#kit';
import { ent, isChanged, lic, momentOf, xLead } from '#records';
import { markPoint, nextPoint, route, skipPoint } from './checkpoints.ts';
import { GUARD_FIELD } from './guards.ts';

/** For posts without a route of their own. */
const ANY_PTS = ['Точка 1', 'Точка 2', 'Точка 3'];

/**
 * Makes new objects on each call, so rounds of the same post never share a checkpoint's state.
 */
const pointsOf = (post: string): PatrolPoint[] => (PATROL_PTS[post] ?? ANY_PTS).map((t) => ({ t, tm: '', ok: false }));

function nextHour(): string {
  // At 08:15 this gives «сегодня, 09:00»; at 23:40 the hour comes to 24, which is tomorrow's
  // midnight.
  const hour = new Date().getHours() + 1;
  return hour < 24 ? `сегодня, ${String(hour).padStart(2, '0')}:00` : 'завтра, 00:00';
}

/** So long a round may take, in milliseconds: then the next one begins. */
const LONGEST = 2 * 3_600_000;

/** Whether the day of a round is over. One that has begun before midnight goes on after it. */
export const isPast = ({ at, begun = momentOf(at)! }: Patrol): boolean => Number(dDiff(at)) < 0 && begun + LONGEST < Date.now();

const isWalked = ({ st }: Patrol): boolean => st === 'run';

ent<Patrol>({
  type: 'patrol',
  one: 'Обход',
  many: 'Обходы',
  forms: ['обход', 'обхода', 'обходов'],
  g: 'm',
  icon: 'mappin',
  route: 'guard',
  tab: 'patrols',
  noImport: true,

  rows: () => PATROLS,
  newId: 'ОБ-',
  title: (r) => `Обход ${gpostN(r.post)}`,
  sub: (r) => `${r.at} · ${r.who} · ${r.n} точек`,
  lead: lic((r) => (r.st === 'done' ? 'ok' : r.st === 'partial' || r.st === 'miss' ? 'warn' : 'acc'), 'mappin'),
  owner: (r) => r.who,

  fields: [
    {
      k: 'post',
      l: 'Пост',
      t: 'ref',
      ref: 'gpost',
      filter: ({ id }: GuardPost) => !!PATROL_PTS[id],
      req: true,
      // Its checkpoints are those of the post.
      fixed: (r) => r.st !== 'plan',
    },
    GUARD_FIELD,
    { k: 'at', l: 'Время начала', moment: true, def: nextHour },
    // Who has passed a checkpoint has set off.
    { k: 'st', l: 'Статус', t: 'select', opts: PT_ST, ro: true, fixed: (r) => isWalked(r) && nextPoint(r) !== r.pts[0] },
    { k: 'n', l: 'Пройдено точек', ro: true },
  ],

  cols: [
    { k: 'route', l: 'Маршрут', w: 240, r: (r) => named(xLead('patrol', r, 28), gpostN(r.post), r.id), sv: (r) => gpostN(r.post) },
    { k: 'who', w: 160 },
    'at',
    'n',
    'st',
  ],

  status: {
    k: 'st',
    hideField: true,
    // A round that is past can't be planned or started again, only ended. 'miss' isn't offered,
    // since now sets it by the clock.
    next: (r) => (isPast(r) ? ['done', 'partial'] : ['plan', 'run', 'done', 'partial']),
  },
  acts: [
    { l: 'Начать обход', icon: 'play', primary: true, when: (r) => r.st === 'plan', to: 'run' },
    { l: 'Отметить точку', icon: 'scan', cls: 'okfill', primary: true, when: isWalked, run: (r) => markPoint(r) },
    { l: 'Пропустить точку', icon: 'x', when: isWalked, run: skipPoint },
  ],

  prep(r, mode, changes) {
    if (mode === 'create') r.st = 'plan';
    // Another post means another route, so marks made so far are dropped, unless the same change
    // brings its own checkpoints.
    if (mode === 'create' || (isChanged(changes, 'post') && !isChanged(changes, 'pts'))) r.pts = pointsOf(r.post);
    // isPast measures from this moment once it is known: a round begun at 23:50 goes on until
    // 01:50.
    if (r.st === 'run' && isChanged(changes, 'st')) r.begun = Date.now();
    // Comes last because it counts the checkpoints that may just have been replaced.
    r.n = patrolProgress(r.pts);
  },

  afterwards(r) {
    if (!isPast(r) || (r.st !== 'plan' && r.st !== 'run')) return {};
    // The progress is worked out from this new list, as the one in r still shows the old state.
    const pts = r.pts.map((point) => ({ ...point, ok: true }));
    return { st: 'done', pts, n: patrolProgress(pts) };
  },
  clash: (r, other) => r.post === other.post && r.at === other.at,

  now(r) {
    if (r.st === 'run' && isPast(r)) return { st: 'partial' };
    // Works in both directions: a missed round that is moved to a later time is planned again.
    // Rounds that are 'done' or 'partial' keep their status.
    return r.st === 'plan' || r.st === 'miss' ? { st: isPast(r) ? 'miss' : 'plan' } : {};
  },

  overview: route,
  anew: ['at'],
  file: 'обходы',
});
