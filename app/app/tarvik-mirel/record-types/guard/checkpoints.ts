import { type Patrol, type PatrolPoint, patrolProgress } from '#data';
import { hhmm, html, item, type Markup, type Said, tile } from '#kit';
import { xAsk, xEnter, xGet, xLog, xSetStatus } from '#records';

const WHY = ['Нет доступа в помещение', 'Опасная ситуация', 'Неисправна метка', 'Другое'];

const isAhead = ({ ok, miss }: PatrolPoint): boolean => !ok && !miss;

/** Where the guard is going now. */
export const nextPoint = ({ pts }: Patrol): PatrolPoint | undefined => pts.find(isAhead);

/** What is said of a checkpoint that was passed or skipped, and of the round once none is ahead. */
export interface RoundWords {
  point(point: PatrolPoint, ahead: number): Said;
  /** Without that, it is the new status. */
  end?(isWhole: boolean): Said;
}

const WORDS: RoundWords = {
  point: ({ t, miss }, ahead) =>
    miss ? ['Точка пропущена, начальник охраны увидит причину', 'warn'] : [`Точка «${t}» отмечена. Осталось ${ahead}`],
};

/** Notes what has become of the next checkpoint. The last one ends the round. */
function pass({ id }: Patrol, outcome: Partial<PatrolPoint>, { point, end }: RoundWords): void {
  const r = xGet('patrol', id);
  const next = r && nextPoint(r);
  if (!next) return;
  const now = { ...next, ...outcome };
  const pts = r.pts.with(r.pts.indexOf(next), now);
  const ahead = pts.filter(isAhead).length;
  if (ahead) {
    const [message, kind] = point(now, ahead);
    xEnter('patrol', id, { pts }, () => message, kind);
  } else {
    const isWhole = !pts.some(({ miss }) => miss);
    xSetStatus('patrol', id, isWhole ? 'done' : 'partial', { extra: { pts }, said: end?.(isWhole) });
  }
  if (now.ok) xLog('patrol', id, `Отмечена точка «${now.t}»`);
  if (!ahead) xLog('patrol', id, `Обход завершён: ${patrolProgress(pts)}`);
}

export const markPoint = (r: Patrol, words = WORDS): void => pass(r, { ok: true, tm: hhmm(new Date()) }, words);

export const missPoint = (r: Patrol, miss: string, words = WORDS): void => pass(r, { miss }, words);

export function skipPoint(r: Patrol): void {
  const next = nextPoint(r);
  if (!next) return;
  xAsk({
    title: 'Пропустить точку маршрута',
    sub: next.t,
    ok: 'Пропустить',
    fields: [{ k: 'miss', l: 'Причина', t: 'select', opts: WHY, req: true, def: WHY[0] }],
    onOk: ({ miss }) => missPoint(r, miss),
  });
}

/** The checkpoints in order, with what has become of each. */
export const route = ({ pts }: Patrol): Markup => html`<section aria-label="Маршрут, пройдено ${patrolProgress(pts)}">
  ${pts.map(({ t, tm, ok, miss }, i) => {
    const mark = ok
      ? tile('check', 'ok', 24)
      : miss
        ? tile('x', 'err', 24)
        : html`<span class="tile mute" style="--size:24px">${i + 1}</span>`;
    return item(html`${mark}<div><b>${t}</b>${miss && html`<small>${miss}</small>`}</div><time>${tm}</time>`);
  })}
</section>`;
