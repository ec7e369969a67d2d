import { type Patrol, type PatrolPoint, patrolProgress } from '#data';
import { hhmm, html, item, type Markup, tile, toast } from '#kit';
import { xAsk, xEnter, xGet, xLog, xSetStatus, xUpdate } from '#records';

const WHY = ['Нет доступа в помещение', 'Опасная ситуация', 'Неисправна метка', 'Другое'];

const isAhead = ({ ok, miss }: PatrolPoint): boolean => !ok && !miss;

/** Where the guard is going now. */
const nextPoint = ({ pts }: Patrol): PatrolPoint | undefined => pts.find(isAhead);

/** What has become of the next checkpoint. The last one ends the round, and `keep` stores any other. */
function pass(id: string, outcome: Partial<PatrolPoint>, keep: (pts: PatrolPoint[], name: string, ahead: number) => void): void {
  const r = xGet('patrol', id);
  const next = r && nextPoint(r);
  if (!next) return;
  const pts = r.pts.map((point) => (point === next ? { ...point, ...outcome } : point));
  const ahead = pts.filter(isAhead).length;
  if (ahead) keep(pts, next.t, ahead);
  else xSetStatus('patrol', id, pts.some(({ miss }) => miss) ? 'partial' : 'done', { extra: { pts } });
  if (outcome.ok) xLog('patrol', id, `Отмечена точка «${next.t}»`);
}

export const markPoint = ({ id }: Patrol): void =>
  pass(id, { ok: true, tm: hhmm(new Date()) }, (pts, name, ahead) =>
    xEnter('patrol', id, { pts }, () => `Точка «${name}» отмечена. Осталось ${ahead}`),
  );

export function skipPoint(r: Patrol): void {
  const next = nextPoint(r);
  if (!next) return;
  xAsk({
    title: 'Пропустить точку маршрута',
    sub: next.t,
    ok: 'Пропустить',
    fields: [{ k: 'miss', l: 'Причина', t: 'select', opts: WHY, req: true, def: WHY[0] }],
    onOk: ({ miss }) =>
      pass(r.id, { miss }, (pts) => {
        xUpdate('patrol', r.id, { pts });
        toast('Точка пропущена, начальник охраны увидит причину', 'warn');
      }),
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
