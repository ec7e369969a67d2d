/*
 * Draws the timetable of the posts and puts waiting cars on them. Slots come from plan.ts and are
 * joined with their orders by id; the order holds the status, the slot holds post, date, time and
 * duration. A click on free time leads to A.awoPlace, which asks for an order and a duration, and
 * then to put, which checks, stores, redraws and offers an undo. S.vxDay, the chosen day counted
 * from today, decides what the grid shows and which date a new slot gets.
 */
import { AWO_ST, BAYS, type BaySlot, type WorkOrder } from '#data';
import { A, dateStr, dDiff, fmtD, html, labelOf, type Markup, S, sum, type Tone, toast } from '#kit';
import { isToday } from '#record-types/today.ts';
import { can, createHere, guard, opens, undoToast, xAsk, xGet, xRows, xUpdate } from '#records';
import { refresh } from '#shell';
import { vxGrid } from '../engine/time-grid.ts';
import { dayChoice } from '../engine/timetable.ts';
import { figures } from '../engine/vmod.ts';
import { leaveBay, placed, rivalOf, slotOf, takeBay } from './plan.ts';

/**
 * Orders that are new or await approval have no entry, so they come without a tone in the grid.
 */
const TONE: Partial<Record<WorkOrder['st'], Tone>> = { done: 'ok', work: 'acc' };

/** The cars that wait for a post. */
const waiting = (): WorkOrder[] => xRows('awo').filter(({ id, st }) => st !== 'done' && !slotOf(id));

/** The cars on the posts of the service, by days. */
export function autoBays(): Markup {
  // Slots outlive deleted orders, so a slot without an order is dropped here; the code below can
  // rely on r.
  const all = placed().flatMap((slot) => {
    const r = xGet('awo', slot.awo);
    return r ? [{ ...slot, r }] : [];
  });
  // The figures are about today whichever day the grid shows. Cars that are done still count
  // towards the hours, but not towards the occupied posts.
  const today = all.filter(isToday);
  const next = waiting();
  // Past days can be looked at, but nothing can be placed there: the grid gets no action for free
  // time then.
  const mayPlace = can('awo', 'edit') && S.vxDay >= 0;
  return html`
    ${figures([
      ['На подъёмниках', today.filter(({ r }) => r.st !== 'done').length, `из ${BAYS.length} постов`, 'car'],
      [
        'Ждут постановки',
        next.length,
        html`<span class="clamp">${next.map(({ car }) => car).join(', ') || '—'}</span>`,
        'clock',
      ],
      ['Нормо-часов сегодня', Math.round(sum(today.map(({ dur }) => dur)) / 60), 'по графику', 'wrench'],
    ])}
    <div class="row">
      ${dayChoice()}
      ${mayPlace && html`<small class="muted">Нажмите на свободное время, чтобы поставить машину на пост</small>`}
    </div>
    ${vxGrid({
      cols: BAYS.map((bay) => ({ k: bay, l: bay })),
      from: 9,
      to: 20,
      step: 30,
      now: S.vxDay === 0,
      empty: mayPlace && 'awoPlace',
      items: all
        .filter(({ date }) => dDiff(date) === S.vxDay)
        .map(({ r, bay, tm, dur }) => {
          const at = { col: bay, tm, dur };
          // Whoever may not see the order still sees that the post is taken.
          if (!can('awo', 'view', r)) return { ...at, t: 'Занято' };
          return {
            ...at,
            t: `${r.car} · ${r.plate}`,
            s: `${r.works} · ${r.master}`,
            tone: TONE[r.st],
            st: labelOf(AWO_ST, r.st),
            use: opens('awo', r.id),
          };
        }),
    })}`;
}

/** "в 12:00", "завтра в 12:00" */
const spoken = (date: string, tm: string): string =>
  `${isToday({ date }) ? '' : `${fmtD(date, { rel: true })} `}в ${tm}`;

/** What to say when another car has the post at some of that time. */
function taken(slot: BaySlot): string | undefined {
  // Slots that merely touch don't collide. If a car has the post at 12:00 for 60 minutes, another
  // may start at 13:00 but not at 12:30. A car's own slot is never its rival, so it can be moved
  // within its time.
  const rival = rivalOf(slot);
  return rival && `Пост занят: ${rival.awo}`;
}

A.awoPlace = ({ dataset: { col: bay = '', tm = '' } }) => {
  const orders = waiting();
  // With no car waiting there is nothing to choose from, so the click goes on to creating an
  // order.
  if (!orders.length) return createHere('awo');
  const date = dateStr(S.vxDay);
  xAsk({
    title: `Поставить на ${bay}`,
    sub: `Начало ${spoken(date, tm)}`,
    ok: 'Поставить',
    fields: [
      {
        k: 'w',
        l: 'Заказ-наряд',
        t: 'select',
        opts: orders.map(({ id, car, works }) => [id, `${id} · ${car} · ${works}`]),
        req: true,
        def: orders[0].id,
      },
      {
        k: 'd',
        l: 'Длительность, мин',
        t: 'number',
        min: 15,
        max: 480,
        def: 60,
        // Depends on the chosen order too, since rivals are told apart by order id. Post, date and
        // start are fixed by the click.
        check: (dur, { w }) => taken({ awo: w, bay, date, tm, dur }),
      },
    ],
    onOk: ({ w, d }) => put({ awo: w, bay, date, tm, dur: d || 60 }),
  });
};

/** Puts the car of an order on a post. What the client hasn't agreed to yet is sent for approval. */
function put(slot: BaySlot): void {
  const { awo, bay, date, tm } = slot;
  const r = xGet('awo', awo);
  // The order may have been deleted, or the right to edit it withdrawn, while the dialog was open.
  if (!r || !guard('awo', 'edit', r)) return;
  // Without a duration, nothing was checked.
  const wrong = taken(slot);
  if (wrong) return void toast(wrong, 'warn');
  takeBay(slot);
  // Noted before the update below, because the undo must know the status from before the car was
  // placed.
  const isNew = r.st === 'new';
  if (isNew) xUpdate('awo', awo, { st: 'agree' });
  refresh();
  undoToast(`${awo} поставлен на ${bay} ${spoken(date, tm)}`, () => {
    leaveBay(r);
    // Goes back to 'new' only from 'agree', so a status that somebody has set in the meantime
    // stays. This relies on r showing the current status: it still read 'new' when it was fetched.
    if (isNew && r.st === 'agree') xUpdate('awo', awo, { st: 'new' });
    refresh();
  });
}
